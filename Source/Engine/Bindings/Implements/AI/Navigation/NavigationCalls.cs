namespace Tulk.Impl;

/// <summary>What the calls of navigation share.</summary>
internal static class NavigationCalls
{
    /// <summary>A missing path fails the call.</summary>
    internal static Engine.Navigation.NavMeshPath ReadPath(MemoryStore store) => store.ReadManagedObject<NavMeshPath>()!.path;

    internal static LongPtr ReadNewTwin(MemoryStore store) => store.Read<LongPtr>() is var twin && twin != 0 ? twin : throw new NullReferenceException("handle");

    /// <summary>Writes as many of the elements as the script has room for, and answers their number.</summary>
    internal static void CopyOut<T>(ReadOnlySpan<T> elements, Span<T> room, UnmanagedBuffer<T> scratch) where T : unmanaged
    {
        int count = Math.Min(elements.Length, room.Length);
        Span<T> copy = scratch.Request(count).AsSpan(0, count);
        elements[..count].CopyTo(copy);
        copy.CopyTo(room);
        SharedInvokeStack.Return(count);
    }

    internal static void Return<T>(T value, bool flag) where T : unmanaged
    {
        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(value);
        answer.Write(flag);
        SharedInvokeStack.Push();
    }
}
