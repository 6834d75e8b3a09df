using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Tulk;

namespace Game.Client;

/// <summary>
/// The shared stack as the script sees it: one message, in memory that belongs to the native bridge. Main thread only,
/// like everything that crosses the bridge.
/// </summary>
internal static unsafe class Wire
{
    private static BridgeApi* s_api;
    private static BridgeStack* s_stack;
    private static IScript? s_script;

    /// <summary>Counts messages, so that a reader or writer notices when its message has been replaced.</summary>
    internal static int Serial { get; private set; }

    internal static ReadOnlySpan<byte> Message => new(s_stack->Bytes, s_stack->Length);

    /// <summary>Whether a message for the script has come since it last handed control over.</summary>
    internal static bool HasAnswer => s_stack->Position == 0;

    /// <summary>Returns the entry point that the system calls from now on.</summary>
    internal static nint Connect(BridgeApi* api, IScript script)
    {
        s_api = api;
        s_stack = api->Stack;
        s_script = script;
        return (nint)(delegate* unmanaged<void>)&Serve;
    }

    internal static void Begin()
    {
        Serial++;
        s_stack->Length = 0;
    }

    internal static void Write<T>(T value) where T : unmanaged => Unsafe.WriteUnaligned(Extend(sizeof(T)), value);

    internal static void Write(ReadOnlySpan<byte> bytes) => bytes.CopyTo(new Span<byte>(Extend(bytes.Length), bytes.Length));

    internal static void WriteCompact(long value)
    {
        Span<byte> code = stackalloc byte[DynamicInteger.MaxBytes];
        Write(code[..DynamicInteger.Encode(value, code)]);
    }

    /// <summary>Sends the message and comes back when it has been handled.</summary>
    internal static void Send()
    {
        s_stack->Position = -1;
        s_api->Call();
        Serial++;
    }

    [UnmanagedCallersOnly]
    private static void Serve()
    {
        Serial++;
        CallMemory.Mark memory = CallMemory.Top;
        long? answer = null;
        try
        {
            var message = new MessageReader(Message, Serial);
            answer = s_script!.Handle(message.Read<MethodSigScript>(), ref message);
        }
        catch (Exception error)
        {
            s_script!.Report(error);
        }

        CallMemory.Release(memory); // calls that broke off have left theirs
        Begin();
        if (answer != null)
            Write(answer.Value);

        // The system may be in the middle of a call of ours: it has not answered that yet.
        s_stack->Position = -1;
    }

    private static byte* Extend(int size)
    {
        int start = s_stack->Length;
        int end = checked(start + size);
        if (end > s_stack->Capacity)
            s_api->Reserve(end);

        s_stack->Length = end;
        return s_stack->Bytes + start;
    }
}
