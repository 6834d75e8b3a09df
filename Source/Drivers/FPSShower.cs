using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk;

/// <summary>Shows the frame rate in the lower left corner, over everything else.</summary>
public class FPSShower : SceneComponent
{
    private const string FontKey = "ded87e369c29f4a4387ff397ff0f0449";
    private const string Format = "FPS: {0}";
    private const int RefreshMilliseconds = 500;

    /// <summary>The smoothed rate of single frames.</summary>
    public float fps;

    /// <summary>The rate since the last refresh but one.</summary>
    public float avg_fps;

    /// <summary>Off: the label follows every frame, smoothed.</summary>
    public bool use_avg_fps = true;

    /// <summary>None until the font has come.</summary>
    private Text? text;

    /// <summary>Labels of the usual rates, so that a refresh makes no garbage.</summary>
    private string[] pre_gen = [];
    private AssetHandle<Font> _font;
    private int _frame_count;
    private long _refreshed_at;

    protected override void Start()
    {
        _font = AssetSystem.Load<Font>(FontKey);
        _font.OnCompleted(Show);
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

    protected override void OnDestroy()
    {
        _font.Release();
        if (text != null)
            DestroyImmediate(text.Transform.Parent!.GameObject);
    }

    private void Show(AssetHandle<Font> font)
    {
        if (font.Result is not { } loaded)
            return;
        _frame_count = Time.FrameCount;
        _refreshed_at = SteadyClock.Ticks;

        var root = new GameObject("FpsShowerUI", typeof(Canvas), typeof(CanvasScaler));
        DontDestroyOnLoad(root);
        Canvas canvas = root.GetComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        canvas.OverrideSorting = true;
        canvas.SortingOrder = 9999;

        var label = new GameObject("Text", typeof(Text));
        var place = (RectTransform)label.Transform;
        place.SetParent(root.Transform, worldPositionStays: false);
        place.Pivot = place.AnchorMin = place.AnchorMax = Vector2.Zero;
        place.SizeDelta = new Vector2(150, 40);
        place.AnchoredPosition = new Vector2(60, 5);

        text = label.GetComponent<Text>()!;
        text.Font = loaded;
        text.FontSize = 22;
        text.Color = Color.White;
        text.Content = "FPS: 1234";
        pre_gen = [.. Enumerable.Range(0, 128).Select(static rate => string.Format(Format, rate))];
    }

    private void ShowAverage()
    {
        double elapsed = (SteadyClock.Ticks - _refreshed_at) / (double)TimeSpan.TicksPerMillisecond;
        if (elapsed <= RefreshMilliseconds)
            return;
        avg_fps = (float)((Time.FrameCount - _frame_count) * 1000 / elapsed);
        ShowRate(avg_fps);
        _frame_count = Time.FrameCount;
        _refreshed_at = SteadyClock.Ticks;
    }

    private void ShowSmoothed()
    {
        if (Time.DeltaTime <= 0)
            return;
        fps = fps * 0.9f + 1 / Time.DeltaTime * 0.1f;
        ShowRate(fps);
    }

    private void ShowRate(float rate)
    {
        int whole = (int)MathF.Ceiling(rate);
        text!.Content = whole < pre_gen.Length ? pre_gen[whole] : string.Format(Format, whole);
    }
}
