/*
 * Builds the picture of one open panel entirely in code. Create makes the screen object with its
 * canvas and scaler, adds this component and has Build fill it before returning. A click only
 * calls the given callback: Panels decides what the button does and destroys the object, and that
 * in turn releases the font.
 */
using System.Numerics;
using Engine;
using Engine.UI;

namespace Device.Services;

/// <summary>Draws a panel: a card with title, text and a row of buttons, over a backdrop that dims the game.</summary>
internal sealed class PanelView : SceneComponent
{
    private const string FontKey = "ded87e369c29f4a4387ff397ff0f0449";

    /// <summary>Only an error of the launch, after which nothing but quitting is left, lies higher.</summary>
    private const int AboveTheGame = short.MaxValue - 1;
    private const float CardWidth = 560;

    /// <summary>The script chooses the title and address of a web view: more would push the buttons off the screen.</summary>
    private const int LongestText = 160;

    private static readonly Color Backdrop = new(0, 0, 0, 0.6f);
    private static readonly Color Card = new(0.13f, 0.15f, 0.19f, 1);
    private static readonly Color QuietText = new(0.76f, 0.79f, 0.84f, 1);
    private static readonly Color FirstButton = new(0.2f, 0.47f, 0.9f, 1);
    private static readonly Color OtherButton = new(0.29f, 0.32f, 0.39f, 1);

    /// <summary>
    /// One handle for each view. Build must load it before the first AddText, and OnDestroy gives
    /// it back.
    /// </summary>
    private AssetHandle<Font> _font;

    /// <summary>The objects are named "Panel NAME", and after their labels.</summary>
    internal static GameObject Create(Panel panel, Action<PanelButton> pressed)
    {
        var screen = new GameObject("Panel " + panel.Name, typeof(Canvas), typeof(CanvasScaler), typeof(ModalCanvas));
        // The panel outlives a change of scene, so it stays until Panels destroys it.
        DontDestroyOnLoad(screen);
        Canvas canvas = screen.GetComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        canvas.SortingOrder = AboveTheGame;
        CanvasScaler scaler = screen.GetComponent<CanvasScaler>()!;
        scaler.UiScaleMode = UIScaleMode.ScaleWithScreenSize;
        // Sizes in this class are in units of this resolution. On a screen of 2048 by 1152 the
        // scale is 2, and the card of 560 units is 1120 pixels wide.
        scaler.ReferenceResolution = new Vector2(1024, 576);
        scaler.ScreenMatchMode = ScreenMatchMode.Expand;

        screen.AddComponent<PanelView>()!.Build(panel, pressed);
        return screen;
    }

    protected override void OnDestroy() => _font.Release();

    private static T Add<T>(string name, Component parent) where T : Component
    {
        var element = new GameObject(name, typeof(RectTransform));
        // The element keeps its local values under the new parent, so the scale of the canvas
        // applies to it instead of being compensated.
        element.Transform.SetParent(parent.Transform, worldPositionStays: false);
        return element.AddComponent<T>()!;
    }

    private static Image AddImage(string name, Component parent, Color color)
    {
        Image image = Add<Image>(name, parent);
        image.Color = color;
        return image;
    }

    private void Build(Panel panel, Action<PanelButton> pressed)
    {
        _font = AssetSystem.LoadNow<Font>(FontKey);
        // Added before the card, because later siblings are drawn over earlier ones.
        AddImage("Backdrop", this, Backdrop).RectTransform!.Stretch();

        Image card = AddImage("Card", this, Card);
        // The height of 0 is only a start: the fitter below sets it from the title, text and
        // buttons. The width stays fixed, which leaves 560 - 32 - 32 = 496 units for the content.
        card.RectTransform!.SizeDelta = new Vector2(CardWidth, 0);
        card.GameObject.AddComponent<ContentSizeFitter>()!.VerticalFit = FitMode.PreferredSize;
        VerticalLayoutGroup column = card.GameObject.AddComponent<VerticalLayoutGroup>()!;
        column.Padding = new RectOffset { Left = 32, Right = 32, Top = 28, Bottom = 32 };
        column.Spacing = 20;
        column.ChildControlWidth = column.ChildControlHeight = true;
        column.ChildForceExpandHeight = false;
        AddText(card, panel.Title, 28, Color.White);
        AddText(card, panel.Text, 18, QuietText);

        HorizontalLayoutGroup row = Add<HorizontalLayoutGroup>("Buttons", card);
        row.Spacing = 16;
        row.ChildControlWidth = row.ChildControlHeight = true;
        foreach (PanelButton button in panel.Buttons)
        {
            // Compared by reference because PanelButton is a record: by value, a second button
            // with equal contents would take the first one's colour too.
            Image face = AddImage(button.Label, row, ReferenceEquals(button, panel.Buttons[0]) ? FirstButton : OtherButton);
            face.GameObject.AddComponent<LayoutElement>()!.PreferredHeight = 48;
            Button control = face.GameObject.AddComponent<Button>()!;
            control.TargetGraphic = face;
            // Each turn of the loop has its own variable, so each control reports its own button.
            control.Clicked.Add(() => pressed(button));
            AddText(face, button.Label, 18, Color.White).RectTransform!.Stretch();
        }
    }

    private Text AddText(Component parent, string content, int size, Color color)
    {
        Text text = Add<Text>("Text", parent);
        text.Font = _font.Result;
        text.FontSize = size;
        text.Color = color;
        text.Alignment = TextAnchor.MiddleCenter;
        // Titles and addresses come from outside, so markup in them is shown as plain characters.
        text.SupportsRichText = false;
        // A text of 200 characters ends up as 160 and an ellipsis. Line breaks turn into spaces,
        // so a text has no line breaks of its own, though it may still wrap.
        text.Content = (content.Length > LongestText ? content[..LongestText] + "…" : content).ReplaceLineEndings(" ");
        return text;
    }
}
