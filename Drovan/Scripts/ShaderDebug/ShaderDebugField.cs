/*
 * Shows one entry of the debug id tree as a list row and writes clicks back to that entry.
 * Initialize wires the pointer events and the favourite toggle, and SetContent then fills the row
 * anew whenever it stands for another entry. Expansion and favourite state live in the FieldData,
 * so they outlast the reuse of a row; the callbacks given to Initialize tell the owner that its
 * lists need another look. A skin is applied when it or its version changes.
 */
using System.Numerics;
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>A row of the menu or of the favourites.</summary>
public sealed class ShaderDebugField : RecycledListItem
{
    /// <summary>What is indented.</summary>
    public RectTransform contentTransform = null!;

    public Text nameText = null!;

    /// <summary>On the row's background.</summary>
    public PointerEventListener clickListener = null!;

    public PointerEventListener expandToggle = null!;
    public Graphic expandArrow = null!;
    public Toggle favoriteToggle = null!;
    public Graphic? favoriteToggleBackground;

    private RectTransform? rectTransform;
    private Image? background;
    private UISkin? m_skin;
    private int m_skinVersion;
    private bool m_isSelected;
    private ExpandedState m_isExpanded;
    private Action? onToggle;
    private Action? onFavorite;
    private bool favoriteMode;

    public enum ExpandedState
    {
        Collapsed = 0,
        Expanded = 1,
        ArrowHidden = 2,
    }

    public ShaderDebugData.FieldData? Data { get; private set; }

    public UISkin? Skin
    {
        get => m_skin;
        set
        {
            // Take stores the skin before ApplySkin runs, which the IsSelected setter called there
            // relies on. A null skin is ignored and the old one stays.
            if (UISkin.Take(value, ref m_skin, ref m_skinVersion))
                ApplySkin(value!);
        }
    }

    public bool IsSelected
    {
        get => m_isSelected;
        set
        {
            m_isSelected = value;
            // Without a skin only the flag is kept; ApplySkin paints it later.
            if (Skin == null)
                return;
            background.Paint(value ? Skin.SelectedItemBackgroundColor : Skin.BackgroundColor);
            nameText.Paint(value ? Skin.SelectedItemTextColor : Skin.TextColor);
        }
    }

    public ExpandedState IsExpanded
    {
        get => m_isExpanded;
        set
        {
            // A new row counts as Collapsed, so setting Collapsed first changes nothing and the
            // layout has to show the arrow unturned.
            if (m_isExpanded == value)
                return;
            m_isExpanded = value;
            expandToggle.GameObject.SetActive(value != ExpandedState.ArrowHidden);
            expandArrow.Transform.LocalRotation = Rotation.FromEuler(new Vector3(0, 0, value == ExpandedState.Expanded ? -90 : 0));
        }
    }

    /// <param name="favoriteMode">The row belongs to the favourites.</param>
    public void Initialize(Action? onToggle, Action? onFavorite, bool favoriteMode)
    {
        (this.onToggle, this.onFavorite, this.favoriteMode) = (onToggle, onFavorite, favoriteMode);
        background = clickListener.GetComponent<Image>();
        // Handlers add up, so a second Initialize on the same row would flip the entry twice per
        // click.
        expandToggle.PointerClick += _ => ToggleExpandedState();
        clickListener.PointerClick += _ => OnClick();
        favoriteToggle.ValueChanged.Add(SetFavorite);
    }

    public void SetContent(ShaderDebugData.FieldData data)
    {
        Data = data;
        // Set the skin first, as without one the indent is 0. Depth 2 with an IndentAmount of 12
        // gives 24.
        Indent(Skin != null ? data.Depth * Skin.IndentAmount : 0);
        favoriteToggle.GameObject.SetActive(!data.CanExpanded);
        // With a notification, reusing a row would run SetFavorite for the new entry and save the
        // favourites while scrolling.
        favoriteToggle.SetIsOnWithoutNotify(data.IsFavorited);
        nameText.Content = data.Name;
    }

    /// <summary>Shows another text, from the left edge.</summary>
    public void RefreshName(string name)
    {
        // Data is left as it was, so clicks still act on the entry set last.
        Indent(0);
        nameText.Content = name;
    }

    public void Refresh() => IsExpanded = Data switch
    {
        { CanExpanded: true, IsExpanded: true } => ExpandedState.Expanded,
        { CanExpanded: true } => ExpandedState.Collapsed,
        _ => ExpandedState.ArrowHidden,
    };

    public void ToggleExpandedState()
    {
        if (Data is null)
            return;
        // Only the entry changes here; the arrow follows when Refresh next reads it.
        Data.IsExpanded = !Data.IsExpanded;
        onToggle?.Invoke();
    }

    private void Indent(float amount) => contentTransform.OffsetMin = contentTransform.OffsetMin with { X = amount };

    private void SetFavorite(bool isFavorite)
    {
        if (Data is null || ShaderDebugRuntimeTool.shaderDebugData is not { } shared)
            return;
        if (isFavorite)
            shared.Favorites.Add(Data);
        else
            shared.Favorites.Remove(Data);
        Data.IsFavorited = isFavorite;
        onFavorite?.Invoke(); // before the file, which may fail
        shared.SaveFavoriteInfo();
    }

    private void ApplySkin(UISkin skin)
    {
        if (rectTransform == null)
            rectTransform = RectTransform!;
        rectTransform.SizeDelta = rectTransform.SizeDelta with { Y = skin.LineHeight };
        nameText.SetSkinText(skin);
        expandArrow.Paint(skin.ExpandArrowColor);
        RectTransform name = nameText.RectTransform!;
        // Leaves room for the arrow: a spacing of 6 and a line height of 24 start the name at 6 +
        // 18 = 24. Favourites start at 0.
        name.OffsetMin = name.OffsetMin with { X = favoriteMode ? 0 : skin.ExpandArrowSpacing + 0.75f * skin.LineHeight };
        ((RectTransform)expandToggle.Transform).SizeDelta = new Vector2(skin.LineHeight);
        favoriteToggleBackground.Paint(skin.ToggleCheckmarkColor);
        favoriteToggle.TargetGraphic.Paint(skin.ExpandArrowColor);
        // Runs the setter again to paint the selection colours, and comes last because SetSkinText
        // has just put the plain text colour on the name.
        IsSelected = m_isSelected;
    }
}
