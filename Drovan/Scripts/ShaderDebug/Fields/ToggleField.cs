/*
 * Shows a check box whose listeners hang directly on the toggle's own event, so a click reaches
 * them without passing through Value.
 */
using Engine.UI;

namespace Drovan.ShaderDebugging;

public sealed class ToggleField : RuntimeField
{
    public Image? toggleBackground;
    public Toggle input = null!;

    public void AddListener(Action<bool> action) => input.ValueChanged.Add(action);

    protected override void OnSkinChanged(UISkin skin)
    {
        base.OnSkinChanged(skin);
        toggleBackground.Paint(skin.ButtonBackgroundColor);
        input.Graphic.Paint(skin.ToggleCheckmarkColor);
    }
}
