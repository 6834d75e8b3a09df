namespace Ferrow;

/// <summary>A JSON text to read, with the reading's one setting.</summary>
public sealed class JsonReader(string text)
{
    public JsonReader(TextReader reader) : this(reader.ReadToEnd())
    {
    }

    /// <summary>Whether names that the target type lacks are passed over. Else they are errors.</summary>
    public bool SkipNonMembers { get; set; } = true;

    internal string Text { get; } = text;
}
