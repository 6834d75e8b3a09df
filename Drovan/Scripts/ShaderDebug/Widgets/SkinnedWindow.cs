using Engine;

namespace Drovan.ShaderDebugging;

/// <summary>A window that follows its skin.</summary>
public abstract class SkinnedWindow : SceneComponent
{
    public UISkin? Skin;

    private UISkin? _applied;
    private int _appliedVersion;

    /// <summary>Switching it off and on wakes everything in the window, which is wired right after this.</summary>
    protected override void Awake()
    {
        _applied = null;
        GameObject.SetActive(false);
        GameObject.SetActive(true);
    }

    protected override void Update()
    {
        if (UISkin.Take(Skin, ref _applied, ref _appliedVersion))
            RefreshSkin(Skin!);
    }

    protected abstract void RefreshSkin(UISkin skin);
}
