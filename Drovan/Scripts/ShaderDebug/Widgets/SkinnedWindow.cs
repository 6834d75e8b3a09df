using Engine;

namespace Drovan.ShaderDebugging;

/// <summary>A window that follows its skin.</summary>
public abstract class SkinnedWindow : SceneComponent
{
    public UISkin? Skin;

    private AppliedSkin _applied;

    /// <summary>Switching it off and on wakes everything in the window, which is wired right after this.</summary>
    protected override void Awake()
    {
        _applied = default;
        GameObject.SetActive(false);
        GameObject.SetActive(true);
    }

    protected override void Update()
    {
        if (_applied.Take(Skin))
            RefreshSkin(Skin!);
    }

    protected abstract void RefreshSkin(UISkin skin);
}
