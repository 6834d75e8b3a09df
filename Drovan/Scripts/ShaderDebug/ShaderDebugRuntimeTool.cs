/*
 * Connects the controls of the window to the static state of ShaderDebug and fills the list from
 * the tree of debug ids. Awake leads to Initialize, which hands over the assets, builds the tree,
 * shows it and then wires the controls. From there on, control callbacks write to ShaderDebug,
 * while row callbacks change the tree or the favourites and mark lists dirty. The selection is
 * kept in Rows, and the favourites window is marked along with this one when it changes.
 */
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>The main window of the shader debug panel: the menu of debug ids, and the controls of the output.</summary>
public sealed class ShaderDebugRuntimeTool : DebugListWindow
{
    // By RangeType.
    private static readonly (float Min, float Max)[] RangeLimits = [(0, 1), (0, 10), (0, 100), (0, 100_000), (-20, 20), (-100, 100), (-100_000, 100_000)];
    /// <summary>
    /// Entry i names the limits at i in RangeLimits, so both arrays and RangeType have to grow
    /// together. Index 4 reads ±20 and stands for -20 to 20.
    /// </summary>
    private static readonly string[] RangeLables = ["0~1", "10", "100", "100000", "±20", "±100", "±100000"];

    public Image? background;
    public FavoriteRuntime favoriteRuntime = null!;
    public ToggleField debugOutputToggle = null!;

    /// <summary>Has no effect, and may be left out.</summary>
    public ToggleField? closePostProcessToggle;

    public TextLayout selectedOutputText = null!;
    public EnumField colorMode = null!;
    public EnumField numRange = null!;
    public RGBAField rgbaMode = null!;
    public ColorCardLayout colorCardLayout = null!;
    public MinMaxSliderField minMaxSliderField = null!;

    // Read in place of the two files of ShaderDebugEnv.
    public TextAsset? autoGenAsset;
    public TextAsset? debugFavoriteAsset;

    /// <summary>
    /// Holds the choice for the numRange binding only; the slider gets its limits from the Changed
    /// callback.
    /// </summary>
    private RangeType rangeType;

    public enum RangeType
    {
        Range0_1 = 0,
        Range0_10 = 1,
        Range0_100 = 2,
        Range0_100000 = 3,
        Range20 = 4,
        Range100 = 5,
        Range100000 = 6,
    }

    /// <summary>Of the panel that woke last.</summary>
    public static ShaderDebugData? shaderDebugData { get; private set; }

    public void Initialize()
    {
        // Once Rows exists a further call does nothing, which keeps listeners from being added
        // twice.
        if (Rows is not null)
            return;
        // Both assets are handed over before InitIfNeed and BuildTree; one that is not set leaves
        // the value in ShaderDebug alone.
        if (autoGenAsset != null)
            ShaderDebug.autoGenAsset = autoGenAsset;
        if (debugFavoriteAsset != null)
            ShaderDebug.debugFavoriteAsset = debugFavoriteAsset;
        ShaderDebug.InitIfNeed();
        shaderDebugData = new ShaderDebugData();
        shaderDebugData.BuildTree();
        Show(shaderDebugData);

        SkinFields();
        debugOutputToggle.AddListener(ShaderDebug.Enable);
        // Selects the id that is already being shown; an id without an entry in the tree selects
        // nothing.
        if (shaderDebugData.GetDataFromID(ShaderDebug.GetId()) is { } shown)
            Select(shown);
        rgbaMode.Initialize();
        rgbaMode.Mask = ShaderDebug.GetRGBAMask();
        WireViewMode();
        WireRange();
    }

    public void SetSelectedText(ShaderDebugData.FieldData entry)
    {
        selectedOutputText.SetText($"{entry.Id}:{entry.Name}");
        MarkListDirty();
    }

    internal void MarkBothListsDirty()
    {
        MarkListDirty();
        favoriteRuntime.MarkListDirty();
    }

    protected internal override void Select(ShaderDebugData.FieldData entry)
    {
        // Needs Rows, so it may run only after Show. SetSelectedText marks this list dirty, which
        // leaves just the favourites to mark.
        Rows!.selectedData = entry;
        SetSelectedText(entry);
        favoriteRuntime.MarkListDirty();
    }

    protected override void Awake()
    {
        base.Awake();
        Initialize();
        // Comes after Initialize, which creates the shared data. A selection made there has
        // already called MarkListDirty on the favourites, so that method must work this early.
        favoriteRuntime.Initialize();
    }

    protected override void OnDisable() => ShaderDebug.Enable(false);

    protected override int CountRows(ShaderDebugData rows) => rows.tree.Height;

    /// <summary>
    /// Expanding a row concerns this list alone, but a changed favourite shows in both, hence the
    /// two different callbacks.
    /// </summary>
    protected override void InitializeRow(ShaderDebugField row) => row.Initialize(OnRowToggled, MarkBothListsDirty, favoriteMode: false);

    protected override void ShowRow(ShaderDebugField row, ShaderDebugData rows) => row.SetContent(rows.GetDataAtIndex(row.Position));

    protected override void RefreshSkin(UISkin skin)
    {
        background.Paint(skin.BackgroundColor);
        SkinFields();
        base.RefreshSkin(skin);
    }

    private void SkinFields()
    {
        // A new control has to be added here to receive the skin. Missing ones are skipped.
        RuntimeField?[] fields = [debugOutputToggle, closePostProcessToggle, selectedOutputText, colorMode, rgbaMode, numRange, colorCardLayout, minMaxSliderField];
        foreach (RuntimeField? field in fields)
        {
            if (field != null)
                field.Skin = Skin;
        }
    }

    private void WireViewMode()
    {
        colorMode.DisplayNames = ShaderDebug.ViewModeNames;
        colorMode.BindTo(typeof(ShaderDebug.ViewMode), "Display mode", static () => ShaderDebug.GetViewMode(), null);
        colorMode.Changed = index =>
        {
            // The index is cast straight to ViewMode, so the display names must follow the values
            // of the enum, from 0 without gaps. The binding above has no setter because the mode
            // is written here.
            ShaderDebug.SetViewMode((ShaderDebug.ViewMode)index);
            ShowLegendIfNeeded();
        };
        colorMode.Initialize();
        ShowLegendIfNeeded();
    }

    private void WireRange()
    {
        numRange.DisplayNames = RangeLables;
        numRange.BindTo(typeof(RangeType), "Value range", () => rangeType, value => rangeType = (RangeType)value!);
        numRange.Changed = index => minMaxSliderField.SetLimite(RangeLimits[index].Min, RangeLimits[index].Max);
        numRange.Initialize();

        colorCardLayout.SetValue(ShaderDebug.GetPseudoColorLabels());
        // The limits 0 to 1 match the initial rangeType, Range0_1, and are set before the values
        // that have to lie within them.
        minMaxSliderField.SetLimite(0, 1);
        minMaxSliderField.SetValue(0, 1);
        minMaxSliderField.Init((min, max) =>
        {
            // The range is set first, so that the labels read next belong to it.
            ShaderDebug.SetViewRange(min, max);
            colorCardLayout.SetValue(ShaderDebug.GetPseudoColorLabels());
        });
    }

    private void ShowLegendIfNeeded() => colorCardLayout.GameObject.SetActive(ShaderDebug.GetViewMode() != ShaderDebug.ViewMode.Normal);

    private void OnRowToggled()
    {
        // The row has already flipped its entry. The tree is updated before the list is marked,
        // because CountRows reads the tree's height.
        Rows!.UpdateTree();
        MarkListDirty();
    }
}
