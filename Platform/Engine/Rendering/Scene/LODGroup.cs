using System.Numerics;

namespace Engine;

/// <summary>One level of detail: its renderers are drawn while the object covers at least a share of the picture's height.</summary>
public record struct LevelOfDetail(float ScreenHeight, Renderer?[] Renderers);

public enum LevelOfDetailFade
{
    None = 0,
    CrossFade = 1,
}

/// <summary>Shows one of several sets of renderers, by the size of the object in the picture.</summary>
[SingleComponent]
public sealed class LODGroup : Component
{
    private static readonly List<LODGroup> Active = [];

    [Serialized] private LevelOfDetail[] _levels = [];
    private int _forced = -1;

    /// <summary>Factor on the size that an object seems to have: above 1 the detailed levels last longer.</summary>
    public static float Bias { get; set; } = 1;

    /// <summary>Levels before this one are never used. 0 and less mean no limit.</summary>
    public static int MaximumLevel { get; set => field = Math.Max(value, 0); }

    /// <summary>Whether groups may fade between levels. Only stored: levels change at once.</summary>
    public static bool CrossFadeEnabled { get; set; } = true;

    public bool Enabled
    {
        get => EnabledFlag;
        set => EnabledFlag = value;
    }

    /// <summary>Only stored: levels change at once.</summary>
    [field: Serialized]
    public LevelOfDetailFade FadeMode { get; set; }

    /// <summary>The middle of what is measured, in the object's own space.</summary>
    [field: Serialized]
    public Vector3 LocalReferencePoint { get; set; }

    /// <summary>The longest side of the object in its own space.</summary>
    [field: Serialized]
    public float Size { get; set; } = 1;

    public int LevelCount => _levels.Length;

    internal static IReadOnlyList<LODGroup> All => Active;

    public void SetLevels(LevelOfDetail[] levels)
    {
        for (int i = 1; i < levels.Length; i++)
        {
            if (levels[i].ScreenHeight >= levels[i - 1].ScreenHeight)
                throw new ArgumentException($"Level {i} needs a smaller screen height than the level before it.", nameof(levels));
        }
        _levels = [.. levels];
        SceneRenderers.MarkLevelsChanged();
    }

    /// <summary>Shows one level whatever the size; -1 ends that.</summary>
    public void ForceLevel(int level) => _forced = level;

    protected override void OnEnable()
    {
        Active.Add(this);
        SceneRenderers.MarkLevelsChanged();
    }

    protected override void OnDisable()
    {
        Active.Remove(this);
        SceneRenderers.MarkLevelsChanged();
    }

    /// <summary>The level for an object that covers a share of the picture's height; the level count when it is too small.</summary>
    internal int ChooseLevel(float screenHeight)
    {
        if (_forced >= 0)
            return _forced;
        int level = Math.Min(MaximumLevel, _levels.Length - 1);
        while (level >= 0 && level < _levels.Length && screenHeight < _levels[level].ScreenHeight)
            level++;
        return level;
    }

    internal ReadOnlySpan<LevelOfDetail> Levels => _levels;

    /// <summary>The level for the camera that is being culled.</summary>
    internal int CurrentLevel { get; set; }
}
