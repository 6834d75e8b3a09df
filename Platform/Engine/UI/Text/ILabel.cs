namespace Engine.UI;

/// <summary>What controls need of a text, whichever kind it is.</summary>
internal interface ILabel : ILayoutElement
{
    string Content { get; set; }

    TextAnchor Alignment { get; }

    /// <summary>From now on every character is shown as it is and in one size, also beyond the rectangle.</summary>
    void PrepareForEditing(bool wraps);

    /// <summary>How the text is laid out in its rectangle. False without a font.</summary>
    bool TryGetLayoutSettings(out TextLayoutSettings settings);
}
