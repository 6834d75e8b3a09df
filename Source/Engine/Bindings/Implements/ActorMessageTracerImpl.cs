namespace Tulk.Impl;

/// <summary>The script's traces of an actor. Calls for a tracer that is missing do nothing.</summary>
public static partial class ActorMessageTracerImpl
{
    public static partial void Bind();

    /// handle tracer, int actor, bool save to file
    private static void ActorMessageTracer_Initialize(MemoryStore store)
    {
        var tracer = store.ReadUnityObject<ActorMessageTracer>();
        int actor = store.Read<int>();
        bool saveToFile = store.Read<bool>();
        if (tracer == null)
            return;
        tracer.actor_id = actor;
        tracer.save_to_file = saveToFile;
    }

    /// handle tracer, text message
    private static void ActorMessageTracer_Push(MemoryStore store)
    {
        var tracer = store.ReadUnityObject<ActorMessageTracer>();
        string message = store.ReadStringByPointer();
        if (tracer != null)
            tracer.Push(message);
    }
}
