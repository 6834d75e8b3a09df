using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Idle wrappers. One that is taken holds a fresh engine buffer, one that is idle holds none.</summary>
public static class CommandBufferExPool
{
    private static readonly Stack<CommandBufferEx> s_Pool = [];

    public static CommandBufferEx Get() => Get(name: "", isAsyncCompute: false);

    public static CommandBufferEx Get(bool isAsyncCompute) => Get(name: "", isAsyncCompute);

    public static CommandBufferEx Get(string name) => Get(name, isAsyncCompute: false);

    public static CommandBufferEx Get(string name, bool isAsyncCompute)
    {
        if (!s_Pool.TryPop(out CommandBufferEx? buffer))
            buffer = new CommandBufferEx();
        buffer.GetCommandBuffer(name);
        if (isAsyncCompute)
            buffer.SetExecutionFlags(CommandBufferExecutionFlags.AsyncCompute);
        return buffer;
    }

    /// <summary>Takes a wrapper back, each once.</summary>
    public static void Release(CommandBufferEx buffer)
    {
        buffer.Teardown();
        s_Pool.Push(buffer);
    }
}
