namespace Engine;

/// <summary>Objects that end with the current frame, in the order in which they were asked to.</summary>
internal static class DestructionQueue
{
    private static readonly List<EngineObject> Pending = [];

    internal static void Add(EngineObject target) => Pending.Add(target);

    /// <summary>Callbacks that run here may add more: those end in the same frame.</summary>
    internal static void Flush()
    {
        for (int i = 0; i < Pending.Count; i++)
            EngineObject.DestroyImmediate(Pending[i]);
        Pending.Clear();
    }
}
