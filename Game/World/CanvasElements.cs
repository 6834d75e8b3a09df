using System.Numerics;
using Game.Client;
using Tulk;

namespace Game.World;

/// <summary>Elements of a canvas, by the objects that carry them.</summary>
internal sealed class Label(SceneObject element)
{
    private readonly int _text = element.Get(ComponentType.Text).Handle;

    /// <summary>What was shown last.</summary>
    public string Text { get; private set; } = "";

    public void Show(string text)
    {
        if (Text == text)
            return;
        Text = text;
        Call.To(MethodSigCS.Text_SetText).With(_text).WithInline(text).Send();
    }
}

internal sealed class Picture(SceneObject element)
{
    private readonly int _image = element.Get(ComponentType.Image).Handle;
    private float _shown = -1;

    /// <summary>From 0, empty, to 1.</summary>
    public void Fill(float amount)
    {
        if (_shown == amount)
            return;
        _shown = amount;
        Call.To(MethodSigCS.Image_SetFillAmount).With(_image).With(amount).Send();
    }

    /// <summary>Red, green, blue, alpha.</summary>
    public void Tint(Vector4 color) => Call.To(MethodSigCS.Graphic_SetColor).With(_image).With(color).Send();
}

/// <summary>An element that comes and goes. Its template has it switched off.</summary>
internal sealed class Switch(SceneObject element)
{
    public SceneObject Element => element;

    public bool IsOn { get; private set; }

    public void Set(bool isOn)
    {
        if (IsOn != isOn)
            element.SetActive(IsOn = isOn);
    }
}

internal static class Canvases
{
    /// <summary>Puts an element over a point of the scene: on a canvas over the screen, places in the world are pixels.</summary>
    public static void HangAt(this SceneObject element, Vector3 point, Calls.Camera camera)
    {
        Calls.Transform place = element.Transform;
        place.Position = camera.WorldToScreenPoint(point) with { Z = 0 };
    }
}

/// <summary>The controls on the objects of a canvas.</summary>
internal static class Controls
{
    public static Calls.Button AsButton(this SceneObject element) => new(element.Get(ComponentType.Button).Handle);

    public static Calls.Toggle AsToggle(this SceneObject element) => new(element.Get(ComponentType.Toggle).Handle);

    public static Calls.Dropdown AsDropdown(this SceneObject element) => new(element.Get(ComponentType.Dropdown).Handle);

    public static Calls.InputField AsInputField(this SceneObject element) => new(element.Get(ComponentType.InputField).Handle);
}
