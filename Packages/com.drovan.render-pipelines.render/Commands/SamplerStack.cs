namespace Drovan.Rendering;

/// <summary>
/// The profiling samples that are open, for all command buffers together: they must nest. An early submission closes
/// them and opens them again afterwards, so that none spans it.
/// </summary>
public static class SamplerStack
{
    private const string Mismatch = "Sampler does not match";

    /// <summary>The innermost on top.</summary>
    private static readonly Stack<string> s_Stack = [];

    /// <summary>Closed by an early submission; the outermost on top.</summary>
    private static readonly Stack<string> s_Stash = [];

    public static int StackCount => s_Stack.Count;

    public static int StashCount => s_Stash.Count;

    public static bool IsEmpty() => s_Stack.Count == 0;

    public static void Clear() => s_Stack.Clear();

    public static void Push(string name) => s_Stack.Push(name);

    public static string Pop() => s_Stack.Pop();

    /// <summary>Closes the innermost sample, which must have this name.</summary>
    public static void Pop(string name) => Take(s_Stack, name);

    public static void Stash(string name) => s_Stash.Push(name);

    public static string Restore() => s_Stash.Pop();

    public static void Restore(string name) => Take(s_Stash, name);

    /// <summary>Forgets what a frame that broke off has left open.</summary>
    internal static void DropAll()
    {
        s_Stack.Clear();
        s_Stash.Clear();
    }

    private static void Take(Stack<string> stack, string name)
    {
        if (stack.Peek() != name)
            throw new InvalidOperationException(Mismatch);
        stack.Pop();
    }
}
