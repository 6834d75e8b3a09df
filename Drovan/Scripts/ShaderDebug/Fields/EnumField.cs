using System.Reflection;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>Chooses a value of an enumeration from a list that drops down.</summary>
public sealed class EnumField : RuntimeField
{
    public Dropdown input = null!;
    public Image? listBackground;

    private Array _values = Array.Empty<object>();

    /// <summary>Shown in place of the values' own names. Counts when the field is bound.</summary>
    public string[]? DisplayNames { get; set; }

    /// <summary>With the index of the choice, once the field is initialised.</summary>
    public Action<int>? Changed { get; set; }

    public override void Initialize() => input.ValueChanged.Add(index =>
    {
        Value = _values.GetValue(index);
        Changed?.Invoke(index);
    });

    public override bool SupportsType(Type type) => type.IsEnum;

    protected override void OnBound(MemberInfo? variable)
    {
        _values = Enum.GetValues(BoundVariableType!);
        input.Options = [.. (DisplayNames ?? Enum.GetNames(BoundVariableType!)).Take(_values.Length).Select(static name => new DropdownOption { Text = name })];
        input.SetValueWithoutNotify(Math.Max(0, Array.IndexOf(_values, ReadVariable())));
    }

    protected override void OnSkinChanged(UISkin skin)
    {
        base.OnSkinChanged(skin);
        input.TargetGraphic.Paint(skin.ButtonBackgroundColor);
        input.CaptionText.SetSkinInputFieldText(skin);
        input.ItemText.SetSkinInputFieldText(skin);
        listBackground.Paint(skin.BackgroundColor.Tint(0.075f));
    }
}
