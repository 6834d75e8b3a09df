/*
 * Sends an answer in three steps: BeforePush clears the shared store and marks a message as begun,
 * Write fills the store, and Push copies it to the native stack and removes the mark. If Write
 * throws, Push is not reached: the native stack keeps its former message, and the mark stays until
 * a later push or fetch. Nothing that runs inside Write may call the script, since that call would
 * clear the half-filled store.
 */
namespace Tulk;

/// <summary>
/// What a handler answers: each form replaces the whole message, the call's arguments included, and takes the
/// arguments of the store's write form. An answer of several values is written after <see cref="BeforePush"/> and
/// ends with <see cref="Push"/>.
/// </summary>
public static unsafe partial class SharedInvokeStack
{
    public static void Return<T>(T value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    /// <summary>
    /// The second argument selects this form over the generic one, which accepts an int as well.
    /// </summary>
    public static void Return(int value, bool dyanmic_size)
    {
        BeforePush().Write(value, dyanmic_size);
        Push();
    }

    public static void Return(long value, bool dyanmic_size)
    {
        BeforePush().Write(value, dyanmic_size);
        Push();
    }

    public static void Return(string? value, bool force_ascii = false)
    {
        BeforePush().Write(value, force_ascii);
        Push();
    }

    public static void Return(string?[]? value, int count = -1)
    {
        BeforePush().Write(value, count);
        Push();
    }

    /// <summary>The bytes alone, without their count.</summary>
    public static void Return(byte[] src, int src_offset, int count)
    {
        // A count of 0 leaves the store empty, and Push then only sets the native position and
        // length to 0.
        BeforePush().Write(src, src_offset, count);
        Push();
    }

    /// <summary>Another store's bytes, without their count.</summary>
    public static void Return(MemoryStore src)
    {
        // The source must not be the shared store, which BeforePush has already cleared at this
        // point.
        BeforePush().Write(src);
        Push();
    }

    public static void Return<T>(T? value, bool empty_marker) where T : IStreamWR
    {
        BeforePush().Write(value, empty_marker);
        Push();
    }

    /// <summary>
    /// A span cannot be null: a null array converted to one arrives as empty. The array form below
    /// hands the null itself to the store.
    /// </summary>
    public static void Return<T>(ReadOnlySpan<T> value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    public static void Return<T>(T[]? value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    public static void Return<T>(List<T>? value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    public static void Return<T>(Stack<T>? value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    public static void Return<T>(Queue<T>? value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    public static void Return<T>(HashSet<T>? value) where T : unmanaged
    {
        BeforePush().Write(value);
        Push();
    }

    /// <summary>
    /// Elements can be null only where T is a class. For a struct, T? is plain T here, because the
    /// type parameter has no struct constraint.
    /// </summary>
    public static void Return<T>(T?[]? value, bool empty_marker) where T : IStreamWR
    {
        BeforePush().Write(value, empty_marker);
        Push();
    }

    public static void Return<T>(List<T?>? value, bool empty_marker) where T : IStreamWR
    {
        BeforePush().Write(value, empty_marker);
        Push();
    }

    public static void Return<T>(Stack<T?>? value, bool empty_marker) where T : IStreamWR
    {
        BeforePush().Write(value, empty_marker);
        Push();
    }

    public static void Return<T>(Queue<T?>? value, bool empty_marker) where T : IStreamWR
    {
        BeforePush().Write(value, empty_marker);
        Push();
    }

    public static void Return<T>(HashSet<T?>? value, bool empty_marker) where T : IStreamWR
    {
        BeforePush().Write(value, empty_marker);
        Push();
    }
}
