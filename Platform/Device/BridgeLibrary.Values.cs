/*
 * Exports the value functions that native callers use to build, read and compare values through
 * handles. Most methods only convert between native and managed types and pass the work to
 * ValueTable, which holds the values and counts their references. Two kinds of result leave here
 * and end differently: handles go back through dlink_release, raw text through dlink_raw_free.
 * Keys pass through Key and UTF-8 results through CopyUtf8. An exception that leaves one of these
 * exports ends the process, so failures have to become a result such as 0 or null.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.InteropServices.Marshalling;
using System.Text;
using System.Text.Json;
using Device.Values;
using Engine.Json;

namespace Device;

/// <summary>
/// The value functions of the library. A handle that comes back is a new reference of the receiver's; containers hold
/// references of their own. Text that comes back is a copy, freed with <see cref="dlink_raw_free"/>.
/// </summary>
internal static unsafe partial class BridgeLibrary
{
    [UnmanagedCallersOnly]
    private static nint dlink_retain(nint value) => ValueTable.Retain(value);

    [UnmanagedCallersOnly]
    private static void dlink_release(nint value) => ValueTable.Release(value);

    /// <summary>
    /// The number of the ValueKind member goes straight to the native side, so renumbering that
    /// enum changes what callers see.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int dlink_get_type(nint value) => (int)ValueTable.GetKind(value);

    [UnmanagedCallersOnly]
    private static nint dlink_new_null() => ValueTable.NewScalar(ValueKind.Null, 0);

    /// <summary>
    /// Any nonzero input is stored as 1, so 5 and 1 make the same value.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_boolean(int value) => ValueTable.NewScalar(ValueKind.Boolean, value != 0 ? 1 : 0);

    [UnmanagedCallersOnly]
    private static int dlink_get_boolean(nint value) => (int)ValueTable.GetNumber(value, ValueKind.Boolean);

    [UnmanagedCallersOnly]
    private static nint dlink_new_int64(long value) => ValueTable.NewScalar(ValueKind.Int64, value);

    [UnmanagedCallersOnly]
    private static long dlink_get_int64(nint value) => ValueTable.GetNumber(value, ValueKind.Int64);

    /// <summary>
    /// The table keeps scalars as 64-bit integers, so the double travels as its bit pattern and not
    /// as a rounded number; dlink_get_double turns the same bits back without loss.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_double(double value) => ValueTable.NewScalar(ValueKind.Double, BitConverter.DoubleToInt64Bits(value));

    [UnmanagedCallersOnly]
    private static double dlink_get_double(nint value) => BitConverter.Int64BitsToDouble(ValueTable.GetNumber(value, ValueKind.Double));

    /// <summary>
    /// Reads up to the first zero character; a null pointer gives an empty text.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_string(char* text) => ValueTable.NewText(new string(text));

    /// <summary>
    /// Needs no terminator, and zero characters inside the span are kept. The caller must vouch for
    /// count readable characters, and a negative count throws.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_string_from_span(char* text, int count) => ValueTable.NewText(new string(text, 0, count));

    /// <summary>
    /// The marshaller returns null for a null pointer, which is stored as an empty text.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_string_utf8(byte* text) => ValueTable.NewText(Utf8StringMarshaller.ConvertToManaged(text) ?? "");

    [UnmanagedCallersOnly]
    private static char* dlink_get_string(nint value)
    {
        if (ValueTable.GetText(value) is not { } text)
            return null;
        // One element more than the text, for the terminator: "ab" takes 3 elements of 2 bytes, so
        // 6 bytes.
        var copy = (char*)NativeMemory.Alloc((nuint)text.Length + 1, sizeof(char));
        text.CopyTo(new Span<char>(copy, text.Length));
        // The allocated memory is not cleared, so the end has to be written by hand.
        copy[text.Length] = '\0';
        return copy;
    }

    [UnmanagedCallersOnly]
    private static byte* dlink_get_string_utf8(nint value) => ValueTable.GetText(value) is { } text ? CopyUtf8(text) : null;

    /// <summary>
    /// Takes only pointers that NativeMemory.Alloc gave out here, in dlink_get_string or CopyUtf8.
    /// Null is allowed and does nothing.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void dlink_raw_free(void* memory) => NativeMemory.Free(memory);

    /// <summary>The capacity is only a hint, and not needed here.</summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_array(int capacity) => ValueTable.NewArray();

    [UnmanagedCallersOnly]
    private static void dlink_array_add_value(nint array, nint value) => ValueTable.Append(array, value);

    [UnmanagedCallersOnly]
    private static int dlink_array_get_size(nint array) => ValueTable.GetCount(array);

    [UnmanagedCallersOnly]
    private static nint dlink_array_get_value(nint array, int index) => ValueTable.GetItem(array, index);

    /// <summary>The capacity is only a hint, and not needed here.</summary>
    [UnmanagedCallersOnly]
    private static nint dlink_new_dictionary(int capacity) => ValueTable.NewDictionary();

    [UnmanagedCallersOnly]
    private static void dlink_dictionary_set_value(nint dictionary, char* key, nint value) => ValueTable.SetMember(dictionary, Key(key), value);

    [UnmanagedCallersOnly]
    private static nint dlink_dictionary_get_value(nint dictionary, char* key) => ValueTable.GetMember(dictionary, Key(key));

    [UnmanagedCallersOnly]
    private static int dlink_dictionary_get_size(nint dictionary) => ValueTable.GetCount(dictionary);

    /// <summary>The callback runs outside the table's lock and may do everything. Its value is lent for the call.</summary>
    [UnmanagedCallersOnly]
    private static void dlink_dictionary_enumerate(nint dictionary, nint context, delegate* unmanaged<nint, char*, nint, int> callback)
    {
        foreach ((string key, nint value) in ValueTable.GetMembers(dictionary))
        {
            // The key is pinned only for the call, so a callback that wants to keep it must copy
            // it. The number the callback returns is ignored and cannot end the loop early.
            fixed (char* text = key)
                callback(context, text, value);
            // GetMembers hands over a reference for each value, which is given back here; a
            // callback that keeps the value must retain it first.
            ValueTable.Release(value);
        }
    }

    /// <summary>
    /// The argument is the handle of a text value, not a pointer to characters. Both a value
    /// without text and malformed JSON come back as 0.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_json_parse(nint text)
    {
        try
        {
            return ValueTable.GetText(text) is { } json ? ValueTable.Build(JsonValue.Parse(json)) : 0;
        }
        catch (JsonException)
        {
            return 0;
        }
    }

    /// <summary>
    /// The kind is tested first, so an unknown handle gives 0 without reaching ToJson. The result
    /// is a text value, to be released as a handle and not with dlink_raw_free.
    /// </summary>
    [UnmanagedCallersOnly]
    private static nint dlink_json_stringify(nint value, int beautify) =>
        ValueTable.GetKind(value) != ValueKind.Unknown && ValueTable.ToJson(value, beautify != 0) is { } json ? ValueTable.NewText(json) : 0;

    [UnmanagedCallersOnly]
    private static byte* dlink_dump_refs() => CopyUtf8(ValueTable.Dump());

    [UnmanagedCallersOnly]
    private static int dlink_same(nint a, nint b) => a == b ? 1 : 0;

    /// <summary>
    /// The same handle twice is equal without a look at the content. Otherwise the JSON texts
    /// decide, so two separate values that have no JSON form are unequal.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int dlink_equal(nint a, nint b) => a == b || ValueTable.ToJson(a) is { } json && json == ValueTable.ToJson(b) ? 1 : 0;

    /// <summary>Switches the log lines about values that are used after their end. They are on at start.</summary>
    [UnmanagedCallersOnly]
    private static void dlink_set_debug(int enabled) => ValueTable.ReportsMisuse = enabled != 0;

    /// <summary>
    /// The span ends at the first zero character, and a null pointer gives an empty span.
    /// </summary>
    private static string Key(char* key) => KeyCache.Get(MemoryMarshal.CreateReadOnlySpanFromNullTerminated(key));

    private static byte* CopyUtf8(string text)
    {
        // Counts bytes and not characters: "é" is one character but 2 bytes, so 3 are allocated
        // with the terminator.
        int length = Encoding.UTF8.GetByteCount(text);
        var copy = (byte*)NativeMemory.Alloc((nuint)length + 1);
        Encoding.UTF8.GetBytes(text, new Span<byte>(copy, length));
        copy[length] = 0;
        return copy;
    }
}
