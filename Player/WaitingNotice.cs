/*
 * Puts a text on the screen once two seconds have passed without an EngineBridge instance.
 * LaunchScene adds the component to an object of its own; Update then either destroys that object
 * as soon as the instance is there or calls Show, once. OnDestroy gives the font back.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Tulk;

namespace Player;

/// <summary>
/// Until the platform services are ready there is no script, and nobody else who could say why the window stays empty.
/// A panel of the device side covers the notice.
/// </summary>
internal sealed class WaitingNotice : SceneComponent
{
    private const string FontKey = "ded87e369c29f4a4387ff397ff0f0449";
    private const string Message = "Waiting for the platform services.\nThe game starts as soon as they are ready.";
    private const float QuietSeconds = 2;

    private AssetHandle<Font> _font;
    private float _waited;
    private bool _isShown;

    protected override void Update()
    {
        _waited += Time.UnscaledDeltaTime;
        if (EngineBridge.GetInstance() != null)
            Destroy(GameObject);
        else if (!_isShown && _waited >= QuietSeconds)
            Show();
    }

    /// <summary>
    /// The notice may end before Show has run; the handle is then still at its default value.
    /// </summary>
    protected override void OnDestroy() => _font.Release();

    private void Show()
    {
        // Set first, so that a load that throws is not tried again in each later frame.
        _isShown = true;
        Log.Info(Message.ReplaceLineEndings(" "));
        _font = AssetSystem.LoadNow<Font>(FontKey);

        var screen = new GameObject("Screen", typeof(Canvas), typeof(CanvasScaler));
        // As children of this object, the screen and its text go away when Update destroys it.
        screen.Transform.SetParent(Transform, worldPositionStays: false);
        screen.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        CanvasScaler scaler = screen.GetComponent<CanvasScaler>()!;
        scaler.UiScaleMode = UIScaleMode.ScaleWithScreenSize;
        scaler.ReferenceResolution = new Vector2(1024, 576);
        scaler.ScreenMatchMode = ScreenMatchMode.Expand;

        Text text = new GameObject("Text").AddComponent<Text>()!;
        text.Transform.SetParent(screen.Transform, worldPositionStays: false);
        text.RectTransform!.Stretch();
        text.Font = _font.Result;
        text.FontSize = 20;
        text.Color = Color.White;
        text.Alignment = TextAnchor.MiddleCenter;
        text.Content = Message;
    }
}
