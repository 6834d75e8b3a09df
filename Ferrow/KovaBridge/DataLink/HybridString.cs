namespace Ferrow;

/// <summary>
/// A text on its way into a packet, as ordinary text or as a native string that exists already. It is handed over once.
/// Copies share the text, but each has its own note of whether it was taken.
/// </summary>
public struct HybridString(object? value)
{
    private object? _value = value;
    private bool _taken;

    public readonly bool IsNull => _value is null;

    public readonly bool Taken => _taken;

    public static HybridString AsString(string? text) => new(text);

    /// <summary>Copies UTF-16 text into a native string that no frame disposes.</summary>
    public static HybridString AsDataLinkFromSpan(nint text, int count)
    {
        DataLinkString? value = null;
        ScopedFrame.Block(() => value = DataLinkValue.StringUnicode(text, count), 0);
        return new HybridString(value);
    }

    /// <summary>The same from UTF-8 text that ends with a NUL.</summary>
    public static HybridString AsDataLinkFromUTF8(nint text)
    {
        DataLinkString? value = null;
        ScopedFrame.Block(() => value = DataLinkValue.StringUTF8(text), 0);
        return new HybridString(value);
    }

    public readonly bool TryGetString(out string? text) => (text = _value as string) is not null;

    public readonly bool TryGetDataLink(out DataLinkString? text) => (text = _value as DataLinkString) is not null;

    /// <summary>
    /// The text as a native string in the current frame, or null when there is nothing (left) to take. A held native
    /// string is released by this, for the copies as well.
    /// </summary>
    public DataLinkString? TakeDataLink()
    {
        DataLinkString? result;
        switch (_value)
        {
            case string text:
                result = DataLinkValue.String(text);
                break;
            case DataLinkString held:
                result = (DataLinkString?)held.ShallowCopy();
                held.Dispose();
                break;
            default:
                return null;
        }
        _value = null;
        _taken = true;
        return result;
    }

    public override readonly string ToString() => _value?.ToString() ?? "null";
}
