using Engine.Native;
using unsafe DictionaryEnumerator = delegate* unmanaged<nint, char*, nint, int>;

namespace Ferrow;

/// <summary>
/// The value functions of the device-side library. A handle that comes back is a new reference, which the receiver
/// releases; a container that gets a value takes a reference of its own. Any thread.
/// </summary>
internal static unsafe class DataLinkNative
{
    private static readonly NativeFunction _retain = new(DataLinkValue.dll, "dlink_retain");
    private static readonly NativeFunction _release = new(DataLinkValue.dll, "dlink_release");
    private static readonly NativeFunction _getType = new(DataLinkValue.dll, "dlink_get_type");
    private static readonly NativeFunction _newNull = new(DataLinkValue.dll, "dlink_new_null");
    private static readonly NativeFunction _newBoolean = new(DataLinkValue.dll, "dlink_new_boolean");
    private static readonly NativeFunction _getBoolean = new(DataLinkValue.dll, "dlink_get_boolean");
    private static readonly NativeFunction _newInt64 = new(DataLinkValue.dll, "dlink_new_int64");
    private static readonly NativeFunction _getInt64 = new(DataLinkValue.dll, "dlink_get_int64");
    private static readonly NativeFunction _newDouble = new(DataLinkValue.dll, "dlink_new_double");
    private static readonly NativeFunction _getDouble = new(DataLinkValue.dll, "dlink_get_double");
    private static readonly NativeFunction _newString = new(DataLinkValue.dll, "dlink_new_string");
    private static readonly NativeFunction _newStringFromSpan = new(DataLinkValue.dll, "dlink_new_string_from_span");
    private static readonly NativeFunction _newStringUtf8 = new(DataLinkValue.dll, "dlink_new_string_utf8");
    private static readonly NativeFunction _getString = new(DataLinkValue.dll, "dlink_get_string");
    private static readonly NativeFunction _getStringUtf8 = new(DataLinkValue.dll, "dlink_get_string_utf8");
    private static readonly NativeFunction _rawFree = new(DataLinkValue.dll, "dlink_raw_free");
    private static readonly NativeFunction _newArray = new(DataLinkValue.dll, "dlink_new_array");
    private static readonly NativeFunction _arrayAddValue = new(DataLinkValue.dll, "dlink_array_add_value");
    private static readonly NativeFunction _arrayGetSize = new(DataLinkValue.dll, "dlink_array_get_size");
    private static readonly NativeFunction _arrayGetValue = new(DataLinkValue.dll, "dlink_array_get_value");
    private static readonly NativeFunction _newDictionary = new(DataLinkValue.dll, "dlink_new_dictionary");
    private static readonly NativeFunction _dictionarySetValue = new(DataLinkValue.dll, "dlink_dictionary_set_value");
    private static readonly NativeFunction _dictionaryGetValue = new(DataLinkValue.dll, "dlink_dictionary_get_value");
    private static readonly NativeFunction _dictionaryGetSize = new(DataLinkValue.dll, "dlink_dictionary_get_size");
    private static readonly NativeFunction _dictionaryEnumerate = new(DataLinkValue.dll, "dlink_dictionary_enumerate");
    private static readonly NativeFunction _jsonParse = new(DataLinkValue.dll, "dlink_json_parse");
    private static readonly NativeFunction _jsonStringify = new(DataLinkValue.dll, "dlink_json_stringify");
    private static readonly NativeFunction _dumpRefs = new(DataLinkValue.dll, "dlink_dump_refs");
    private static readonly NativeFunction _same = new(DataLinkValue.dll, "dlink_same");
    private static readonly NativeFunction _equal = new(DataLinkValue.dll, "dlink_equal");
    private static readonly NativeFunction _setDebug = new(DataLinkValue.dll, "dlink_set_debug");

    internal static nint dlink_retain(nint value) =>
        ((delegate* unmanaged<nint, nint>)_retain.Address)(value);

    internal static void dlink_release(nint value) =>
        ((delegate* unmanaged<nint, void>)_release.Address)(value);

    internal static int dlink_get_type(nint value) =>
        ((delegate* unmanaged<nint, int>)_getType.Address)(value);

    internal static nint dlink_new_null() =>
        ((delegate* unmanaged<nint>)_newNull.Address)();

    internal static nint dlink_new_boolean(int value) =>
        ((delegate* unmanaged<int, nint>)_newBoolean.Address)(value);

    internal static int dlink_get_boolean(nint value) =>
        ((delegate* unmanaged<nint, int>)_getBoolean.Address)(value);

    internal static nint dlink_new_int64(long value) =>
        ((delegate* unmanaged<long, nint>)_newInt64.Address)(value);

    internal static long dlink_get_int64(nint value) =>
        ((delegate* unmanaged<nint, long>)_getInt64.Address)(value);

    internal static nint dlink_new_double(double value) =>
        ((delegate* unmanaged<double, nint>)_newDouble.Address)(value);

    internal static double dlink_get_double(nint value) =>
        ((delegate* unmanaged<nint, double>)_getDouble.Address)(value);

    internal static nint dlink_new_string(char* text) =>
        ((delegate* unmanaged<char*, nint>)_newString.Address)(text);

    internal static nint dlink_new_string_from_span(char* text, int count) =>
        ((delegate* unmanaged<char*, int, nint>)_newStringFromSpan.Address)(text, count);

    internal static nint dlink_new_string_utf8(byte* text) =>
        ((delegate* unmanaged<byte*, nint>)_newStringUtf8.Address)(text);

    internal static char* dlink_get_string(nint value) =>
        ((delegate* unmanaged<nint, char*>)_getString.Address)(value);

    internal static byte* dlink_get_string_utf8(nint value) =>
        ((delegate* unmanaged<nint, byte*>)_getStringUtf8.Address)(value);

    internal static void dlink_raw_free(void* memory) =>
        ((delegate* unmanaged<void*, void>)_rawFree.Address)(memory);

    internal static nint dlink_new_array(int capacity) =>
        ((delegate* unmanaged<int, nint>)_newArray.Address)(capacity);

    internal static void dlink_array_add_value(nint array, nint value) =>
        ((delegate* unmanaged<nint, nint, void>)_arrayAddValue.Address)(array, value);

    internal static int dlink_array_get_size(nint array) =>
        ((delegate* unmanaged<nint, int>)_arrayGetSize.Address)(array);

    internal static nint dlink_array_get_value(nint array, int index) =>
        ((delegate* unmanaged<nint, int, nint>)_arrayGetValue.Address)(array, index);

    internal static nint dlink_new_dictionary(int capacity) =>
        ((delegate* unmanaged<int, nint>)_newDictionary.Address)(capacity);

    internal static void dlink_dictionary_set_value(nint dictionary, char* key, nint value) =>
        ((delegate* unmanaged<nint, char*, nint, void>)_dictionarySetValue.Address)(dictionary, key, value);

    internal static nint dlink_dictionary_get_value(nint dictionary, char* key) =>
        ((delegate* unmanaged<nint, char*, nint>)_dictionaryGetValue.Address)(dictionary, key);

    internal static int dlink_dictionary_get_size(nint dictionary) =>
        ((delegate* unmanaged<nint, int>)_dictionaryGetSize.Address)(dictionary);

    /// <param name="callback">Gets the context, a key and its value, which is only lent.</param>
    internal static void dlink_dictionary_enumerate(nint dictionary, nint context, DictionaryEnumerator callback) =>
        ((delegate* unmanaged<nint, nint, DictionaryEnumerator, void>)_dictionaryEnumerate.Address)(dictionary, context, callback);

    internal static nint dlink_json_parse(nint text) =>
        ((delegate* unmanaged<nint, nint>)_jsonParse.Address)(text);

    internal static nint dlink_json_stringify(nint value, int beautify) =>
        ((delegate* unmanaged<nint, int, nint>)_jsonStringify.Address)(value, beautify);

    internal static byte* dlink_dump_refs() =>
        ((delegate* unmanaged<byte*>)_dumpRefs.Address)();

    internal static int dlink_same(nint a, nint b) =>
        ((delegate* unmanaged<nint, nint, int>)_same.Address)(a, b);

    internal static int dlink_equal(nint a, nint b) =>
        ((delegate* unmanaged<nint, nint, int>)_equal.Address)(a, b);

    internal static void dlink_set_debug(int enabled) =>
        ((delegate* unmanaged<int, void>)_setDebug.Address)(enabled);
}
