namespace Engine;

/// <summary>Objects that end with the current frame, in the order in which they were asked to.</summary>
internal static class DestructionQueue
{
    private static readonly List<EngineObject> Pending = [];

    internal static void Add(EngineObject target) => Pending.Add(target);

    /// <summary>Callbacks that run here may add more: those end in the same frame. One that cannot end does not keep the others.</summary>
    internal static void Flush()
    {
        for (int i = 0; i < Pending.Count; i++)
        {
            try
            {
                EngineObject.DestroyImmediate(Pending[i]);
            }
            catch (Exception error)
            {
                Log.Exception(error, Pending[i]);
            }
        }
        Pending.Clear();
    }
}
