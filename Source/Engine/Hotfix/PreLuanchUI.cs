using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk;

/// <summary>
/// What the player sees while a build with a hot-update profile starts: the launch scene's loading view, and when something
/// is wrong its confirmation view, whose button quits.
/// </summary>
public sealed partial class PreLuanchUI
{
    private const string layerName = "PreLuanchUILayer";
    private const int viewConfirmOrder = 7;
    private const string viewConfirmName = "View_Confirm";
    private const string jumpLoadingName = "View_JumpLoading";
    private const string networkErrorMsg = "No network detected. Please enable your network and restart the game.";
    private const string versionErrorMsg = "Please update the game and download the latest version.";

    private GameObject? go_layer;
    private GameObject? go_view_confirm;
    private GameObject? go_jump_loading;

    /// <summary>The view was found and moved into the overlay.</summary>
    private bool viewConfirmLoaded;

    public static bool enableHotfix { get; private set; }

    /// <summary>The screen has been taken down and shows no view any more.</summary>
    public static bool outsideLuanchBridge { get; private set; }

    /// <summary>An error view has been shown; it stays for the rest of the run.</summary>
    public static bool triggerOnce { get; internal set; }

    public void Init()
    {
        enableHotfix = HotfixManager.SupportHotfix();
        outsideLuanchBridge = false;
        if (!enableHotfix)
            return;
        CreateViewComfirmUI();
        _OnStart();
    }

    /// <summary>Shows or hides the no-network view.</summary>
    public void EnableViewConfirm(bool enable)
    {
        if (IsRefused() || ViewOrTell() is not { } view)
            return;
        _SetTextInput(networkErrorMsg);
        go_layer.Alive()?.SetActive(enable);
        view.SetActive(enable);
        Log.Info($"[preLuanchUI] go_view_confirm.SetActive {enable}");
    }

    /// <summary>Asks the player to update, unless an error has been shown before.</summary>
    public void EnableViewConfirm_VersionCheck()
    {
        if (IsRefused() || triggerOnce)
            return;
        triggerOnce = true;
        ShowVersionCheck(true);
    }

    public void ShowVersionCheck(bool enable)
    {
        if (ViewOrTell() is not { } view)
            return;
        if (go_layer == null)
        {
            Log.Info("[preLuanchUI] version check go_layer is null");
            return;
        }
        go_layer.SetActive(enable);
        view.SetActive(enable);
        _SetTextInput(versionErrorMsg);
        PutOnLayer(view, go_layer);
        Log.Info($"[preLuanchUI] version check go_view_confirm.SetActive {enable}");
    }

    /// <summary>Takes the screen down.</summary>
    public void ResetViewConfirm()
    {
        outsideLuanchBridge = true;
        if (!enableHotfix)
            return;
        go_layer.Alive()?.SetActive(true);
        if (go_view_confirm == null)
            go_view_confirm = GameObject.Find($"{layerName}/{viewConfirmName}");
        if (go_view_confirm == null)
        {
            Log.Error($"[preLuanchUI] {viewConfirmName} in ResetViewConfirm not found");
            return;
        }

        go_view_confirm.SetActive(true);
        _RemoveViewConfirmButtonClickEvent();
        _SetActiveCancelBtn(true);
        _ResetTextInput();
        if (go_layer == null)
            return;
        EngineObject.DestroyImmediate(go_layer); // at the frame's end the view would have been drawn once
        Log.Error($"[preLuanchUI] Destroy {layerName} ");
    }

    private void CreateViewComfirmUI()
    {
        go_layer = CreateLayer();
        go_view_confirm = GameObject.Find(viewConfirmName);
        if (go_view_confirm == null)
        {
            Log.Error($"[preLuanchUI] {viewConfirmName} in CreateViewComfirmUI not found");
            return;
        }

        PutOnLayer(go_view_confirm, go_layer);
        Log.Error($"[preLuanchUI] {viewConfirmName} Loaded");
        viewConfirmLoaded = true;
        go_layer.SetActive(false);
        KeepInFront(go_view_confirm);

        _AddViewConfirmButtonClickEvent();
        _SetActiveCancelBtn(false);
        _RecordTextInput();
        _SetTextInput(networkErrorMsg);
    }

    private void _OnStart()
    {
        _EnableJumpLoading();
        if (go_view_confirm == null)
            go_view_confirm = GameObject.Find(viewConfirmName);
        if (go_view_confirm == null)
            Log.Error($"[preLuanchUI] {viewConfirmName} not found");
        else
            go_view_confirm.SetActive(true);
    }

    /// <summary>The view has to be active to be found: what hides it under other profiles is that its canvas is off.</summary>
    private void _EnableJumpLoading()
    {
        go_jump_loading = GameObject.Find(jumpLoadingName);
        if (go_jump_loading == null)
        {
            Log.Error($"[preLuanchUI] {jumpLoadingName} not found");
            return;
        }
        go_jump_loading.SetActive(true);
        if (go_jump_loading.GetComponent<Canvas>() is { } canvas)
            canvas.Enabled = true;
        Log.Info($"[preLuanchUI] Enable {jumpLoadingName}");
    }

    private static GameObject CreateLayer()
    {
        var layer = new GameObject(layerName, typeof(Canvas), typeof(CanvasScaler));
        EngineObject.DontDestroyOnLoad(layer);
        Canvas canvas = layer.GetComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        canvas.SortingOrder = viewConfirmOrder;

        CanvasScaler scaler = layer.GetComponent<CanvasScaler>()!;
        scaler.UiScaleMode = UIScaleMode.ScaleWithScreenSize;
        scaler.ReferenceResolution = new Vector2(1920, 1080);
        scaler.ScreenMatchMode = ScreenMatchMode.Expand;
        scaler.ReferencePixelsPerUnit = 100;

        layer.AddComponent<GraphicRaycaster>();
        Log.Info("[preLuanchUI] GraphicRaycaster added");
        return layer;
    }

    private static void PutOnLayer(GameObject view, GameObject layer)
    {
        view.Transform.SetParent(layer.Transform, worldPositionStays: false);
        if (view.Transform is RectTransform place)
            place.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>The script is not told of an error and goes on: whatever it shows, the view stays above it and gets the clicks.</summary>
    private static void KeepInFront(GameObject view)
    {
        Canvas canvas = view.GetComponent<Canvas>() ?? view.AddComponent<Canvas>()!;
        canvas.OverrideSorting = true;
        canvas.SortingOrder = short.MaxValue;
        view.AddComponent<ModalCanvas>();
    }

    private static bool IsRefused()
    {
        if (outsideLuanchBridge)
            Log.Warning("[preLuanchUI] not valid now");
        return outsideLuanchBridge;
    }

    private GameObject? ViewOrTell()
    {
        if (go_view_confirm != null)
            return go_view_confirm;
        if (!viewConfirmLoaded)
            Log.Info($"[preLuanchUI] {viewConfirmName} not loaded yet");
        Log.Info($"[preLuanchUI] {viewConfirmName} not found");
        return null;
    }
}
