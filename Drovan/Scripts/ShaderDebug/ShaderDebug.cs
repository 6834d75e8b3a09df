/*
 * Controls the debug output through a shader keyword and global shader values. Enable switches the
 * keyword, ShowId picks the value to show, and view mode, channel mask and range decide how it is
 * drawn. The getters ask the shader globals instead of keeping copies in C#. InitIfNeed prepares
 * all this once, loading the id list before it sets the parameters and marks the system as ready.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.ShaderDebugging;

/// <summary>
/// Makes lit surfaces show one of their values in place of their colour, by global shader values (Lit/debugOutput.glsl).
/// </summary>
public static partial class ShaderDebug
{
    private const string DebugKeyword = "DEBUG";
    /// <summary>
    /// The legend has two texts before the steps and one after, so 10 steps make 13, one for each
    /// colour in PseudoColorTable. Change both together.
    /// </summary>
    private const int LegendSteps = 10;

    public static readonly string[] ViewModeNames = ["普通", "伪色卡"];
    public static readonly string[] RendererDebugModeNames = ["无", "Overdraw", "贴图密度", "顶点密度"];

    /// <summary>Below the range, its start, ten steps to its end, above it.</summary>
    public static readonly Color[] PseudoColorTable =
        [.. "000 222 227 33a 79a 6ab 0f6 8f3 fe3 f90 f00 f5e fff".Split(' ').Select(RenderUtils.Hex2Color)];

    private static readonly int DebugId = Shader.PropertyToId("_DebugId");
    private static readonly int DebugViewMode = Shader.PropertyToId("_DebugViewMode");
    private static readonly int DebugViewRGBAMask = Shader.PropertyToId("_DebugViewRGBAMask");
    private static readonly int DebugViewMin = Shader.PropertyToId("_DebugViewMin");
    private static readonly int DebugViewMax = Shader.PropertyToId("_DebugViewMax");
    private static readonly int DebugSystemInited = Shader.PropertyToId("_DebugSystemInited");

    /// <summary>
    /// Null means that the texts must be built anew; SetViewRange sees to that.
    /// </summary>
    private static string[]? pseudoColorLabels;
    private static bool inited;

    public enum ViewMode
    {
        Normal = 0,
        PseudoColor = 1,
    }

    public enum RendererDebugMode
    {
        None = 0,
        Overdraw = 1,
        TexelDensity = 2,
        VertexDensity = 3,
    }

    /// <summary>With none chosen, red, green and blue are shown.</summary>
    [Flags]
    public enum RGBAMask
    {
        R = 1,
        G = 2,
        B = 4,
        A = 8,
        RGBA = R | G | B | A,
    }

    /// <summary>After every <see cref="Enable"/>, whether it has changed something or not.</summary>
    public static Action? onShaderDebugEnabledChanged { get; set; }

    /// <summary>
    /// Two marks must both stand, one in C# and one among the shader globals. If either is lost,
    /// InitIfNeed sets everything up again.
    /// </summary>
    public static bool IsInited() => inited && Shader.GetGlobalInteger(DebugSystemInited) != 0;

    public static void SetInited()
    {
        Shader.SetGlobalInteger(DebugSystemInited, 1);
        inited = true;
    }

    public static void InitIfNeed()
    {
        if (IsInited())
            return;
        // Throws when the list cannot be loaded; nothing is marked as ready then, so the next call
        // tries again.
        LoadIdFile();
        InitShaderParams();
        SetInited();
    }

    public static void InitShaderParams()
    {
        Shader.SetGlobalVectorArray(Shader.PropertyToId("_PseudoColorTable"), [.. PseudoColorTable.Select(static c => new Vector4(c.R, c.G, c.B, c.A))]);
        SetViewRange(0, 1);
    }

    public static void Enable(bool enable)
    {
        // Sets the parameters without marking the system as ready, so a later InitIfNeed still
        // loads the id list. Until then each call here puts the range back to 0 to 1.
        if (!IsInited())
            InitShaderParams();
        Shader.SetKeyword(new GlobalKeyword(DebugKeyword), enable);
        onShaderDebugEnabledChanged?.Invoke();
    }

    public static bool IsEnabled() => Shader.IsKeywordEnabled(DebugKeyword);

    public static void ShowId(int newId) => Shader.SetGlobalFloat(DebugId, newId);

    /// <summary>
    /// The id is kept as a float, which is exact for whole numbers up to 16777216. Rounding keeps
    /// the cast from cutting 6.9999 down to 6.
    /// </summary>
    public static int GetId() => (int)MathF.Round(Shader.GetGlobalFloat(DebugId));

    public static void SetViewMode(ViewMode mode) => Shader.SetGlobalFloat(DebugViewMode, (int)mode);

    public static ViewMode GetViewMode() => (ViewMode)Shader.GetGlobalInteger(DebugViewMode);

    public static void SetRGBAMask(RGBAMask mask) => Shader.SetGlobalInteger(DebugViewRGBAMask, (int)mask);

    public static RGBAMask GetRGBAMask() => (RGBAMask)Shader.GetGlobalInteger(DebugViewRGBAMask);

    /// <summary>The values that the pseudo-colours span.</summary>
    public static void SetViewRange(float min, float max)
    {
        // The legend's texts contain the old limits.
        pseudoColorLabels = null;
        Shader.SetGlobalFloat(DebugViewMin, min);
        Shader.SetGlobalFloat(DebugViewMax, max);
    }

    public static void GetViewRange(out float min, out float max) => (min, max) = (Shader.GetGlobalFloat(DebugViewMin), Shader.GetGlobalFloat(DebugViewMax));

    /// <summary>A text for each colour of the table.</summary>
    public static string[] GetPseudoColorLabels()
    {
        GetViewRange(out float min, out float max);
        float step = (max - min) / LegendSteps;
        // For 0 to 1 the step is 0.1, which gives <0, =0, 0.1, 0.2 and so on to 1, then >1. The
        // same array is returned until the range is set again, so callers must not change it.
        return pseudoColorLabels ??=
            [$"<{min}", $"={min}", .. Enumerable.Range(1, LegendSteps).Select(i => $"{min + step * i:0.###}"), $">{min + step * LegendSteps}"];
    }
}
