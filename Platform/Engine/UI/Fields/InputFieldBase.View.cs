using System.Numerics;
using System.Text;

namespace Engine.UI;

public abstract partial class InputFieldBase : ILayoutElement
{
    public const float DefaultBlinkRate = 0.85f;
    public static readonly Color DefaultSelectionColor = new(0.658f, 0.807f, 1, 0.752f);

    /// <summary>Blinks a second; 0 for a steady caret.</summary>
    public float CaretBlinkRate = DefaultBlinkRate;
    public int CaretWidth = 1;

    /// <summary>Without it the caret has the colour of the text.</summary>
    public bool CustomCaretColor;
    public Color SelectionColor = DefaultSelectionColor;

    private readonly CaretMap _map = new();
    private readonly FieldWindow _window = new();
    private readonly List<(Rect Area, Color Color)> _marks = [];
    [Serialized] private Color _caretColor = new(0.2f, 0.2f, 0.2f);
    [Serialized] private char _asteriskChar = '*';
    [Serialized] private Graphic? _placeholder;
    private CaretGraphic? _caretGraphic;

    /// <summary>What the label shows: the text with what is being composed, or a sign for each character of a password.</summary>
    private string _shown = "";
    private bool _followsCaret;

    /// <summary>The caret stands where a line wraps, and is shown at the end of that line.</summary>
    private bool _caretEndsLine;
    private double _changedAt;

    /// <summary>Seen while the field is empty.</summary>
    public Graphic? Placeholder
    {
        get => _placeholder != null ? _placeholder : null;
        set => ChangeLook(ref _placeholder, value);
    }

    /// <summary>The colour that the caret has; one that is set counts with <see cref="CustomCaretColor"/>.</summary>
    public Color CaretColor
    {
        get => CustomCaretColor || Label == null ? _caretColor : Label.Color;
        set => _caretColor = value;
    }

    public char AsteriskChar
    {
        get => _asteriskChar;
        set => ChangeLook(ref _asteriskChar, value);
    }

    public float MinWidth => 0;

    public float PreferredWidth => Label != null ? ((ILabel)Label).PreferredWidth : 0;

    public float FlexibleWidth => -1;

    public float MinHeight => 0;

    public float PreferredHeight => Label != null ? ((ILabel)Label).PreferredHeight : 0;

    public float FlexibleHeight => -1;

    public int LayoutPriority => 0;

    /// <summary>The text that shows the field's: an <see cref="ILabel"/>.</summary>
    private protected abstract Graphic? Label { get; }

    private protected virtual RectTransform? Viewport => null;

    /// <summary>How far several lines are scrolled down, how far they can be, and the heights of the window and of one line.</summary>
    private protected (float Down, float Most, float Window, float Line) Scrolling
    {
        get
        {
            if (!MultiLine || !RefreshMap())
                return default;
            (float least, float greatest) = _window.Range(TextBounds);
            return (_window.Offset.Y - least, greatest - least, _window.Area.Height, _map.At(_map.Locate(0)).Height);
        }
    }

    private Rect TextBounds => _map.Bounds with { Width = _map.Bounds.Width + CaretStroke };

    /// <summary>At least a pixel, on a canvas of any scale.</summary>
    private float CaretStroke => Math.Max(CaretWidth, 1 / (Label!.Canvas != null ? Label.Canvas.ScaleFactor : 1));

    private LinePlace ShownCaret
    {
        get
        {
            LinePlace place = _map.Locate(ToShown(_caret) + Masked(_composition).Length);
            return _caretEndsLine && place.Line > 0 && _map.EndOf(place.Line - 1).Index == place.Index ? _map.EndOf(place.Line - 1) : place;
        }
    }

    public void CalculateLayoutInputHorizontal()
    {
    }

    public void CalculateLayoutInputVertical()
    {
    }

    /// <summary>Brings label, scrolling and caret up to date now, not in the late update.</summary>
    public void ForceLabelUpdate()
    {
        ShowChange();
        UpdateView();
    }

    private protected void ChangeLook<T>(ref T field, T value)
    {
        field = value;
        RemoveCaret();
        ShowChange();
    }

    private protected void ScrollDownTo(float down)
    {
        if (MultiLine && RefreshMap())
            _window.ScrollTo(_window.Range(TextBounds).Least + down, TextBounds);
    }

    private void ShowChange()
    {
        if (this == null || IsBeingLoaded)
            return;
        _shown = Masked(_text.Insert(_caret, _composition));
        (_followsCaret, _changedAt) = (true, Time.UnscaledNow);
        if (Placeholder != null)
            Placeholder.Enabled = _shown.Length == 0;
        if (Label == null)
            return;
        var label = (ILabel)Label;
        label.PrepareForEditing(wraps: MultiLine);
        if (label.Content != _shown)
        {
            label.Content = _shown;
            if (IsActiveAndEnabled)
                LayoutRebuild.Mark(RectTransform);
        }
        if (this != null && !Enabled)
            UpdateView(); // no late update will
    }

    /// <summary>False when there is no label that shows anything.</summary>
    private bool RefreshMap()
    {
        if (this == null || HasEnded || Enabled && !IsActiveAndEnabled)
            return false;
        _window.Attach(Label, Viewport, MultiLine ? 1 : 0);
        _followsCaret |= _map.Update(Label, _shown);
        return _map.IsValid;
    }

    private void UpdateView()
    {
        if (!RefreshMap())
            return;

        // A line that nobody edits shows its start.
        float offset = IsFocused && _followsCaret ? _window.OffsetFor(_map.At(ShownCaret) with { Width = CaretStroke })
            : IsFocused || MultiLine ? _window.Offset[_window.Axis]
            : float.MaxValue;
        _followsCaret = false;
        _window.ScrollTo(offset, TextBounds);
        if (IsFocused && Label != null)
            ShowCaret(Label);
    }

    private void ShowCaret(Graphic label)
    {
        _marks.Clear();
        Rect caret = _map.At(ShownCaret) with { Width = CaretStroke };
        if (MultiLine)
            caret.X = Math.Min(caret.X, _window.Area.XMax - CaretStroke); // spaces at the end of a line do not wrap
        double blinks = (Time.UnscaledNow - _changedAt) * CaretBlinkRate;
        if (!Selection.IsEmpty)
            MarkStretch(ToShown(Selection.Start), ToShown(Selection.End), SelectionColor, float.MaxValue);
        else if (!ReadOnly && !(blinks % 1 >= 0.5))
            _marks.Add((_window.Show(caret), CaretColor));
        if (_composition.Length > 0)
            MarkStretch(ToShown(_caret), ShownCaret.Index, CaretColor, CaretStroke);

        if (_caretGraphic == null)
            _caretGraphic = CaretGraphic.Create(label);
        _caretGraphic.Show(label, _marks);

        Vector3 world = label.Transform.TransformPoint(new Vector3(caret.Min + _window.Offset, 0));
        Camera? camera = label.Canvas != null && !label.Canvas.RootCanvas.IsOverlay ? label.Canvas.RootCanvas.WorldCamera : null;
        Input.CompositionCursorPosition = (camera != null ? camera.WorldToScreenPoint(world) : world).AsVector2();
    }

    /// <param name="height">From the bottom of each line, at most its whole height.</param>
    private void MarkStretch(int start, int end, Color color, float height)
    {
        for (int line = _map.Locate(start).Line; line <= _map.Locate(end).Line; line++)
        {
            Rect stretch = _map.Stretch(line, start, end);
            Rect seen = _window.Show(stretch with { Height = Math.Min(height, stretch.Height) });
            if (seen is { Width: > 0, Height: > 0 })
                _marks.Add((seen, color));
        }
    }

    private void RemoveCaret()
    {
        if (_caretGraphic != null)
        {
            _caretGraphic.Enabled = false;
            Destroy(_caretGraphic.GameObject);
        }
        _caretGraphic = null;
    }

    private void MoveCaret(LinePlace place, bool extends)
    {
        bool endsLine = _map.Locate(place.Index) != place;
        Apply(Selection.MoveTo(FromShown(place.Index), extends));
        _caretEndsLine = endsLine;
    }

    private void MoveToEndOfLine(int direction, bool extends)
    {
        if (RefreshMap())
            MoveCaret(direction < 0 ? _map.StartOf(ShownCaret.Line) : _map.EndOf(ShownCaret.Line), extends);
        else
            Apply(Selection.MoveTo(EndOfText(direction), extends));
    }

    private void MoveToNextLine(int direction, bool extends)
    {
        int line = RefreshMap() ? ShownCaret.Line + direction : -1;
        if (line >= 0 && line < _map.LineCount)
            MoveCaret(_map.NearestIn(line, _map.At(ShownCaret).X), extends);
        else
            Apply(Selection.MoveTo(EndOfText(direction), extends));
    }

    private string Masked(string text) => IsSecret ? new string(_asteriskChar, CountCharacters(text)) : text;

    private int ToShown(int place) => IsSecret ? CountCharacters(_text.AsSpan(0, place)) : place;

    private int FromShown(int shownPlace)
    {
        int place = IsSecret ? 0 : shownPlace;
        for (int i = 0; IsSecret && i < shownPlace; i++)
            place = Selection.Step(place, 1);
        return place;
    }

    private static int CountCharacters(ReadOnlySpan<char> text)
    {
        int count = 0;
        foreach (Rune _ in text.EnumerateRunes())
            count++;
        return count;
    }
}
