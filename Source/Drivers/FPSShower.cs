using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk;

/// <summary>Shows the frame rate in the lower left corner, over everything else, once its font is there.</summary>
public class FPSShower : SceneComponent
{
    internal const string Font = "ded87e369c29f4a4387ff397ff0f0449";
    internal const int SortingOrder = 9999;
    private const string Label = "FPS: {0}";

    /// <summary>The smoothed rate.</summary>
    private float fps;
    private Text? text;
    private AssetHandle<Font> _font;

    /// <summary>Labels of the common rates, so that showing them makes no new string.</summary>
    private string[] pre_gen = [];
    private float avg_fps;

    /// <summary>The frame in which the label was brought up to date.</summary>
    private int _frame_count;

    /// <summary>An average over half a second, or a rate that is smoothed from frame to frame.</summary>
    private bool use_avg_fps = true;

    /// <summary>When that was, in ticks of the steady clock.</summary>
    private long _stopwatch;

    protected override void Start()
    {
        _font = AssetSystem.Load<Font>(Font);
        _font.OnCompleted(ShowWith);
    }

    protected override void Update()
    {
        if (text == null)
            return;
        if (use_avg_fps)
            ShowAverage();
        else
            ShowSmoothed();
    }

    /// <summary>A font that is still on its way then shows nothing any more.</summary>
    protected override void OnDestroy()
    {
        if (text != null)
            DestroyImmediate(text.Transform.Root.GameObject);
        _font.Release();
    }

    private void ShowWith(AssetHandle<Font> load)
    {
        if (load.Result is not { } font)
            return;

        _frame_count = Time.FrameCount;
        _stopwatch = SteadyClock.Ticks;

        var screen = new GameObject("FpsShowerUI", typeof(Canvas), typeof(CanvasScaler));
        DontDestroyOnLoad(screen);
        Canvas canvas = screen.GetComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        canvas.OverrideSorting = true;
        canvas.SortingOrder = SortingOrder;

        text = new GameObject("Text").AddComponent<Text>()!;
        text.Transform.SetParent(screen.Transform, worldPositionStays: false);
        text.Content = "FPS: 1234";
        text.Font = font;
        text.FontSize = 22;
        text.Color = Color.White;
        RectTransform place = text.RectTransform!;
        place.Pivot = place.AnchorMin = place.AnchorMax = Vector2.Zero;
        place.SizeDelta = new Vector2(150, 40);
        place.AnchoredPosition = new Vector2(60, 5);

        pre_gen = [.. Enumerable.Range(0, 128).Select(static rate => string.Format(Label, rate))];
    }

    private void ShowAverage()
    {
        double elapsed = TimeSpan.FromTicks(SteadyClock.Ticks - _stopwatch).TotalMilliseconds;
        if (elapsed <= 500)
            return;
        avg_fps = (float)((Time.FrameCount - _frame_count) * 1000 / elapsed);
        Show(avg_fps);
        _frame_count = Time.FrameCount;
        _stopwatch = SteadyClock.Ticks;
    }

    private void ShowSmoothed()
    {
        if (Time.UnscaledDeltaTime <= 0)
            return;
        fps = fps * 0.9f + 1 / Time.UnscaledDeltaTime * 0.1f;
        Show(fps);
    }

    private void Show(float rate)
    {
        int number = (int)MathF.Ceiling(rate);
        text!.Content = number < pre_gen.Length ? pre_gen[number] : string.Format(Label, number);
    }
}
