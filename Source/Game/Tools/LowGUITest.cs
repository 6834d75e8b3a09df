using System.Numerics;
using Engine;
using Engine.UI;
using Tulk;

namespace Game;

/// <summary>Five buttons in the lower left corner that hide and show groups of objects, to see what each costs a slow device.</summary>
public sealed class LowGUITest : SceneComponent
{
    private const float BoxWidth = 200;
    private const float ButtonHeight = 40;
    private const float Margin = 5;
    private const float RowHeight = ButtonHeight + 2 * Margin;
    private const float BoxHeight = 6 * RowHeight;

    public GameObject? role;
    public GameObject? solider1;
    public GameObject? solider2;
    public GameObject? effect;
    public GameObject? tran;

    /// <summary>Not below this object, whose copies would else have two.</summary>
    private GameObject? _panel;
    private AssetHandle<Font> _font;

    /// <summary>Flips the object's own switch.</summary>
    /// <param name="name">For the warning that there is no such object.</param>
    public void SwitchVisibility(GameObject? target, string name = "object to toggle")
    {
        if (!this.Lacks(target, name))
            target.SetActive(!target.ActiveSelf);
    }

    protected override void Start()
    {
        _panel = new GameObject("LowGUITestUI", typeof(Canvas), typeof(GraphicRaycaster));
        DontDestroyOnLoad(_panel);
        Canvas canvas = _panel.GetComponent<Canvas>()!;
        (canvas.RenderMode, canvas.SortingOrder) = (CanvasRenderMode.ScreenSpaceOverlay, FPSShower.SortingOrder - 1);

        var box = Add<Image>("Box", _panel.Transform, new Rect(0, 0, BoxWidth, BoxHeight));
        box.Color = new Color(0, 0, 0, 0.5f);
        Text[] labels =
        [
            AddButton(box, "显隐角色", () => SwitchVisibility(role, nameof(role))),
            AddButton(box, "显隐小兵1", () => SwitchVisibility(solider1, nameof(solider1))),
            AddButton(box, "显隐小兵2", () => SwitchVisibility(solider2, nameof(solider2))),
            AddButton(box, "显隐特效", () => SwitchVisibility(effect, nameof(effect))),
            AddButton(box, "显隐半透", () => SwitchVisibility(tran, nameof(tran))),
        ];
        _font = AssetSystem.Load<Font>(FPSShower.Font);
        _font.OnCompleted(load =>
        {
            foreach (Text label in labels.Where(static label => label != null))
                label.Font = load.Result;
        });
    }

    /// <summary>A scene for artists often has no user interface of its own.</summary>
    protected override void Update()
    {
        if (_panel != null && EventSystem.Current == null)
            _panel.AddComponent<EventSystem>();
    }

    protected override void OnEnable() => _panel.Alive()?.SetActive(true);

    protected override void OnDisable() => _panel.Alive()?.SetActive(false);

    protected override void OnDestroy()
    {
        DestroyImmediate(_panel);
        _font.Release();
    }

    /// <summary>Below those that the box has.</summary>
    /// <returns>Its label.</returns>
    private static Text AddButton(Image box, string caption, Action clicked)
    {
        float top = BoxHeight - box.Transform.ChildCount * RowHeight - Margin;
        var place = new Rect(Margin, top - ButtonHeight, BoxWidth - 2 * Margin, ButtonHeight);
        var face = Add<Image>(caption, box.Transform, place);
        face.Color = new Color(0.35f, 0.35f, 0.35f);
        Button button = face.GameObject.AddComponent<Button>()!;
        button.TargetGraphic = face;
        button.Navigation = button.Navigation with { Mode = NavigationMode.None }; // the keys stay with the other tools
        button.Clicked.Add(clicked);

        var label = Add<Text>("Label", face.Transform, new Rect(0, 0, place.Width, place.Height));
        (label.Content, label.FontSize, label.Alignment, label.Color) = (caption, 14, TextAnchor.MiddleCenter, Color.White);
        return label;
    }

    /// <param name="place">From the parent's lower left corner.</param>
    private static T Add<T>(string name, Transform parent, Rect place) where T : Graphic
    {
        T graphic = new GameObject(name).AddComponent<T>()!;
        RectTransform rect = graphic.RectTransform!;
        rect.SetParent(parent, worldPositionStays: false);
        rect.SetAnchors(Vector2.Zero, Vector2.Zero);
        (rect.SizeDelta, rect.AnchoredPosition) = (place.Size, place.Center);
        return graphic;
    }
}
