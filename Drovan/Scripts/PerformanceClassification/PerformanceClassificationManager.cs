/*
 * Turns a performance level into engine state. A caller hands over a pack and then asks for a
 * level; DataOf finds the level's data by name, KeywordOf picks the shader keyword from its
 * shaderQuality, and the active custom settings run one after another. The manager itself keeps
 * the level and the pack, and a change to either reaches the engine only when one of the applying
 * methods runs.
 */
using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>
/// Holds the data pack in force, keeps exactly one keyword of shader quality on, and applies a level's custom settings.
/// A missing pack or level is warned of and changes nothing. Main thread only.
/// </summary>
public sealed class PerformanceClassificationManager
{
    /// <summary>
    /// The order is the meaning: stored shader qualities are indices into this array, and a new
    /// PerformanceClassificationData starts with the last one, now 3. The names also become part of
    /// the keywords.
    /// </summary>
    private static readonly string[] shaderLevels = ["Low", "Medium", "High", "PC"];
    private static PerformanceClassificationManager? instance;

    private PerformanceLevel curLevel = PerformanceLevel.VeryHigh;
    private PerformanceClassificationDataPack? packedData;

    /// <summary>After <see cref="ChangeLevelAndApply"/>.</summary>
    public event Action<PerformanceClassificationData>? ChangeLevel;

    internal static int ShaderLevelCount => shaderLevels.Length;

    public static PerformanceClassificationManager GetInstance() => instance ??= new PerformanceClassificationManager();

    /// <summary>
    /// "Medium" gives SHADERQUALITY_MEDIUM. The invariant form matters, as a Turkish culture would
    /// turn the "i" into a dotted capital and the keyword would match nothing.
    /// </summary>
    public static string ShaderLevelToKeyworld(string level) => "SHADERQUALITY_" + level.ToUpperInvariant();

    /// <summary>
    /// A copy, so that callers cannot change the array behind the keywords.
    /// </summary>
    public string[] ShaderLevelToArray() => [.. shaderLevels];

    public PerformanceClassificationDataPack? GetPerformanceDataPack() => packedData;

    /// <summary>What the last pack has applied stays.</summary>
    public void SetPerformanceDataPack(PerformanceClassificationDataPack? pack) => packedData = pack;

    public PerformanceLevel GetCurLevel() => curLevel;

    /// <summary>Applies nothing.</summary>
    public void ChangeToLevel(PerformanceLevel level) => curLevel = level;

    public void ChangeLevelAndApply(PerformanceLevel level)
    {
        // Looked up first, so that a level without data leaves the current one in force and raises
        // no event.
        if (DataOf(level) is not { } data)
            return;
        // Set before applying, so that settings and subscribers that ask for the current level get
        // the new one.
        curLevel = level;
        ApplyPerformanceData(data);
        ChangeLevel?.Invoke(data);
    }

    public void ApplyPerformanceData() => ApplyPerformanceData(curLevel);

    public void ApplyPerformanceData(PerformanceLevel level)
    {
        if (DataOf(level) is { } data)
            ApplyPerformanceData(data);
    }

    public void ApplyPerformanceData(PerformanceClassificationData data)
    {
        SetKeywordMutex(data.shaderQuality);
        ForActiveSettings(data, static setting => setting.ApplyCustomSetting());
    }

    /// <summary>
    /// Goes by the level that is current now: after a change of level it reverts the new level's
    /// settings, not those of the one before.
    /// </summary>
    public void RevertPerformanceData() => RevertPerformanceData(DataOf(curLevel));

    /// <summary>The keyword stays.</summary>
    public void RevertPerformanceData(PerformanceClassificationData? data)
    {
        if (data is not null)
            ForActiveSettings(data, static setting => setting.RevertCustomSetting());
    }

    /// <summary>
    /// The pack is tested here so that having none is no cause for a warning; a level missing from
    /// a pack still is.
    /// </summary>
    public PerformanceClassificationData? GetCurPerformanceData() => packedData != null ? DataOf(curLevel) : null;

    public void SetCurPerformanceData(PerformanceClassificationData data)
    {
        if (!HasPack())
            return;
        // The pack takes the caller's object itself, so later changes to it show in the pack.
        packedData!.leveledData[curLevel.ToString()] = data;
        // Its dictionary is renewed, so that adding or removing entries does not reach another
        // data object that shared the old one.
        data.customSettingObjs = new(data.customSettingObjs);
    }

    public CustomSetting? GetCurSpecificCustomSetting(string settingName) => GetCurPerformanceData()?.customSettingObjs.GetValueOrDefault(settingName);

    /// <param name="performanceLevel">An index into the shader levels; one beyond them is the last.</param>
    public void SetKeywordMutex(PerformanceLevel performanceLevel)
    {
        string wanted = KeywordOf(performanceLevel);
        // Each keyword is written, on or off, so the state before does not matter.
        foreach (string keyword in shaderLevels.Select(ShaderLevelToKeyworld))
            Shader.SetKeyword(new GlobalKeyword(keyword), keyword == wanted);
    }

    /// <summary>All platforms have the same keywords.</summary>
    public void SetKeywordMutex(TargetPlatform platform, PerformanceLevel performanceLevel) => SetKeywordMutex(performanceLevel);

    /// <summary>
    /// Derived from the data, not asked of the shaders, so after ChangeToLevel alone it can differ
    /// from the keyword that is on.
    /// </summary>
    public string? GetCurShaderLevelKeyword() => DataOf(curLevel) is { } data ? KeywordOf(data.shaderQuality) : null;

    /// <summary>There is a pack, with data for every level.</summary>
    public bool isValid() => packedData != null
        && Enum.GetNames<PerformanceLevel>().All(packedData.leveledData.ContainsKey)
        && packedData.leveledData.Values.All(static data => data is not null);

    /// <summary>
    /// The clamp keeps stored numbers inside the array: VeryHigh is 4, becomes 3 and gives
    /// SHADERQUALITY_PC, while a negative one gives SHADERQUALITY_LOW.
    /// </summary>
    private static string KeywordOf(PerformanceLevel quality) => ShaderLevelToKeyworld(shaderLevels[Math.Clamp((int)quality, 0, shaderLevels.Length - 1)]);

    /// <summary>One that fails does not leave the level half applied.</summary>
    private static void ForActiveSettings(PerformanceClassificationData data, Action<CustomSetting> use)
    {
        // A setting must not add or remove entries of this dictionary while it runs; the
        // enumeration would throw outside the try.
        foreach (CustomSetting? setting in data.customSettingObjs.Values)
        {
            if (setting == null || !setting.active)
                continue;
            try
            {
                use(setting);
            }
            catch (Exception error)
            {
                Log.Exception(error, setting);
            }
        }
    }

    private bool HasPack()
    {
        if (packedData == null)
            Log.Warning("PerformanceClassificationManager: There is no performance data pack.");
        return packedData != null;
    }

    private PerformanceClassificationData? DataOf(PerformanceLevel level)
    {
        if (!HasPack())
            return null;
        // The key is the member's name, "Medium" for 2. A number without a name becomes its digits
        // and is treated as a missing level.
        PerformanceClassificationData? data = packedData!.leveledData.GetValueOrDefault(level.ToString());
        if (data is null)
            Log.Warning($"PerformanceClassificationManager: The pack '{packedData.Name}' has no data for the level {level}.", packedData);
        return data;
    }
}
