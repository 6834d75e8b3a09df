/*
 * Reads an answer by calling FetchBack, which clears the shared store and copies the native
 * message into it again, and then the store's matching Read. Two calls in a row therefore both
 * start at the first byte and see the same value. FetchBack also discards a message that was begun
 * but not pushed, and it throws when the native length exceeds the native capacity. Calls work
 * only on the thread that ran Setup, since the store is thread-static.
 */
namespace Tulk;

/// <summary>
/// The script's answer, read from its first byte by each form, so a form gives the first value only. An answer of
/// several values is read from the store that <see cref="FetchBack"/> gives.
/// </summary>
public static unsafe partial class SharedInvokeStack
{
    public static T Fetch<T>() where T : unmanaged => FetchBack().Read<T>();

    public static void Fetch<T>(ref T value) where T : unmanaged => FetchBack().Read(ref value);

    public static void Fetch(ref int value, bool dyanmic_size) => FetchBack().Read(ref value, dyanmic_size);

    public static void Fetch(ref long value, bool dyanmic_size) => FetchBack().Read(ref value, dyanmic_size);

    public static void Fetch(ref string? value, bool from_pointer = false) => FetchBack().Read(ref value, from_pointer);

    public static void Fetch(ref string?[]? value) => FetchBack().Read(ref value);

    public static void Fetch(byte[] buffer, int offset, int count) => FetchBack().Read(buffer, offset, count);

    public static void Fetch(byte* buffer, int buffer_size, int count) => FetchBack().Read(buffer, buffer_size, count);

    /// <summary>
    /// The target must be a store other than the shared one, which FetchBack has cleared and
    /// refilled by the time Read runs.
    /// </summary>
    public static void Fetch(MemoryStore tar) => FetchBack().Read(tar);

    /// <summary>
    /// By reference, so that a struct such as RaycastResultData is filled in the caller's variable
    /// and not in a copy.
    /// </summary>
    public static void Fetch<T>(ref T? value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(ref value, empty_marker);

    /// <summary>
    /// Fills an object that the caller already has. The class constraint keeps structs out, whose
    /// copy would be lost, and no constructor is required because nothing can be handed back
    /// through the parameter.
    /// </summary>
    public static void Fetch<T>(T value, bool empty_marker) where T : class, IStreamWR => FetchBack().Read(value, empty_marker);

    /// <summary>
    /// With ref the caller's variable can be replaced, by null or by an array of another length.
    /// </summary>
    public static void Fetch<T>(ref T[]? value) where T : unmanaged => FetchBack().Read(ref value);

    public static void Fetch<T>(ref List<T>? value) where T : unmanaged => FetchBack().Read(ref value);

    public static void Fetch<T>(ref Stack<T>? value) where T : unmanaged => FetchBack().Read(ref value);

    public static void Fetch<T>(ref Queue<T>? value) where T : unmanaged => FetchBack().Read(ref value);

    public static void Fetch<T>(ref HashSet<T>? value) where T : unmanaged => FetchBack().Read(ref value);

    /// <summary>
    /// Without ref the caller keeps its own array, whose length cannot change.
    /// </summary>
    public static void Fetch<T>(T[] value) where T : unmanaged => FetchBack().Read(value);

    public static void Fetch<T>(List<T> value) where T : unmanaged => FetchBack().Read(value);

    public static void Fetch<T>(Stack<T> value) where T : unmanaged => FetchBack().Read(value);

    public static void Fetch<T>(Queue<T> value) where T : unmanaged => FetchBack().Read(value);

    public static void Fetch<T>(HashSet<T> value) where T : unmanaged => FetchBack().Read(value);

    public static void Fetch<T>(ref T?[]? value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(ref value, empty_marker);

    public static void Fetch<T>(ref List<T?>? value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(ref value, empty_marker);

    public static void Fetch<T>(ref Stack<T?>? value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(ref value, empty_marker);

    public static void Fetch<T>(ref Queue<T?>? value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(ref value, empty_marker);

    public static void Fetch<T>(ref HashSet<T?>? value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(ref value, empty_marker);

    /// <summary>
    /// The caller's array stays in place here too, but its slots can be given new elements, hence
    /// the new() constraint.
    /// </summary>
    public static void Fetch<T>(T?[] value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(value, empty_marker);

    public static void Fetch<T>(List<T?> value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(value, empty_marker);

    public static void Fetch<T>(Stack<T?> value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(value, empty_marker);

    public static void Fetch<T>(Queue<T?> value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(value, empty_marker);

    public static void Fetch<T>(HashSet<T?> value, bool empty_marker) where T : IStreamWR, new() => FetchBack().Read(value, empty_marker);
}
