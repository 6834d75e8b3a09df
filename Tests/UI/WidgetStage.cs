using System.Numerics;
using Engine;
using Engine.UI;

namespace Tests.UI;

/// <summary>A canvas on the screen, and a person with mouse and keyboard before it. Every act takes whole frames.</summary>
internal sealed class WidgetStage : IDisposable
{
    internal WidgetStage(GameObject? canvas = null)
    {
        Canvas = canvas != null ? canvas : new GameObject("canvas", typeof(Canvas), typeof(GraphicRaycaster), typeof(EventSystem));
        Canvas.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        StartAfresh();
    }

    internal GameObject Canvas { get; }

    internal float FrameSeconds { get; set; } = 0.02f;

    internal GameObject? Selected => EventSystem.Current!.SelectedObject;

    public void Dispose()
    {
        EngineObject.DestroyImmediate(Canvas);
        StartAfresh();
    }

    /// <summary>The point of the screen that shows a part of a rectangle.</summary>
    internal static Vector2 PointOf(Component element, float x = 0.5f, float y = 0.5f)
    {
        var rect = (RectTransform)element.Transform;
        Vector3 point = rect.TransformPoint(new Vector3(rect.Rect.Min + rect.Rect.Size * new Vector2(x, y), 0));
        return new Vector2(point.X, point.Y);
    }

    /// <summary>A rectangle as it is seen from its parent's upper left corner, y down.</summary>
    internal static Rect PlaceOf(Component element)
    {
        var parent = (RectTransform)element.Transform.Parent!;
        Rect area = RectTools.BoundsIn(parent, (RectTransform)element.Transform);
        static float Round(float value) => MathF.Round(value, 2) + 0f;
        return new Rect(Round(area.X - parent.Rect.X), Round(parent.Rect.YMax - area.YMax), Round(area.Width), Round(area.Height));
    }

    /// <summary>An element at a place that counts from its parent's lower left corner.</summary>
    internal T Add<T>(Rect place, Component? parent = null, bool isSeen = false) where T : Component
    {
        var element = new GameObject(typeof(T).Name, isSeen ? typeof(Image) : typeof(RectTransform));
        var rect = (RectTransform)element.Transform;
        rect.SetParent(parent != null ? parent.Transform : Canvas.Transform, worldPositionStays: false);
        rect.SetAnchors(Vector2.Zero, Vector2.Zero);
        (rect.SizeDelta, rect.AnchoredPosition) = (place.Size, place.Center);
        return element.GetComponent<T>() ?? element.AddComponent<T>()!;
    }

    internal void Run(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            MainLoop.RunFrame(FrameSeconds);
    }

    internal void Wait(float seconds) => Run((int)MathF.Round(seconds / FrameSeconds));

    internal void MoveTo(Vector2 point) => Do(InputEvent.MouseMove(point, Vector2.Zero));

    internal void Press(Vector2 point) => Do(InputEvent.MouseMove(point, Vector2.Zero), InputEvent.MouseButton(0, pressed: true));

    internal void Release() => Do(InputEvent.MouseButton(0, pressed: false));

    internal void Click(Component element, float x = 0.5f, float y = 0.5f) => Click(PointOf(element, x, y));

    internal void Click(Vector2 point)
    {
        Press(point);
        Release();
    }

    internal void Drag(Vector2 from, Vector2 to)
    {
        Press(from);
        MoveTo(to);
        Release();
    }

    internal void Wheel(Vector2 point, float notches) => Do(InputEvent.MouseMove(point, Vector2.Zero), InputEvent.MouseWheel(new Vector2(0, notches)));

    /// <summary>Down and up within one frame, as at a low frame rate.</summary>
    internal void Hit(Key key, KeyModifiers modifiers = KeyModifiers.None) =>
        Do(InputEvent.Key(key, pressed: true, modifiers), InputEvent.Key(key, pressed: false, modifiers));

    internal void Type(string text) => Do(InputEvent.Text(text));

    internal void Do(params ReadOnlySpan<InputEvent> changes)
    {
        foreach (InputEvent change in changes)
            Engine.Input.Post(change);
        Run();
    }

    /// <summary>Nothing held, nothing copied and the pointer in a corner, whatever another test has left.</summary>
    private void StartAfresh()
    {
        Engine.Input.LetGo();
        Clipboard.Text = "";
        Do(InputEvent.MouseMove(Vector2.Zero, Vector2.Zero), InputEvent.Composition(""), InputEvent.Key(Key.LeftShift, pressed: false));
        Run();
    }
}
