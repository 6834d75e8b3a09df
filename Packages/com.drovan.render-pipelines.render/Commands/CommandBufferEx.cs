using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The one object through which passes record work. It wraps an engine command buffer, drops repeated target binds,
/// tells shaders how much of a texture is in use, and keeps profiling samples nested.
/// </summary>
/// <remarks>Wrappers come from <see cref="CommandBufferExPool"/>; an idle one holds no engine buffer. Main thread only.</remarks>
public sealed partial class CommandBufferEx
{
    internal CommandBuffer cmd = null!;

    /// <summary>The commands go to the asynchronous compute queue.</summary>
    public bool isAsyncCompute { get; private set; }

    public string name => cmd.Name;

    public void GetCommandBuffer() => cmd = CommandBuffer.Get();

    public void GetCommandBuffer(string name) => cmd = CommandBuffer.Get(name);

    public void ReleaseCommandBuffer() => cmd.Release();

    /// <summary>Gives the engine buffer back and forgets it.</summary>
    public void Teardown()
    {
        ReleaseCommandBuffer();
        cmd = null!;
        isAsyncCompute = false;
    }

    public void SetExecutionFlags(CommandBufferExecutionFlags flags)
    {
        cmd.SetExecutionFlags(flags);
        isAsyncCompute = (flags & CommandBufferExecutionFlags.AsyncCompute) != 0;
    }

    /// <summary>Drops the commands; a buffer of the compute queue stays one.</summary>
    public void Clear()
    {
        cmd.Clear();
        if (isAsyncCompute)
            cmd.SetExecutionFlags(CommandBufferExecutionFlags.AsyncCompute);
    }

    public void ExecuteCommandBuffer(RenderContext context) => context.Execute(cmd);

    public void ExecuteCommandBufferAsync(RenderContext context) => context.ExecuteAsync(cmd);

    public void BeginSample(string name)
    {
        cmd.BeginSample(name);
        SamplerStack.Push(name);
    }

    /// <summary>Closes the innermost sample. One of another name is an error, raised after the command was recorded.</summary>
    public void EndSample(string name)
    {
        cmd.EndSample(name);
        SamplerStack.Pop(name);
    }

    /// <summary>Opens the samples again that <see cref="EndSampleEarlySubmit"/> has closed.</summary>
    public void BeginSampleEarlySubmit()
    {
        while (SamplerStack.StashCount > 0)
            BeginSample(SamplerStack.Restore());
    }

    /// <summary>Closes all open samples, since none may span a submission.</summary>
    public void EndSampleEarlySubmit()
    {
        while (!SamplerStack.IsEmpty())
        {
            string innermost = SamplerStack.Pop();
            SamplerStack.Stash(innermost);
            cmd.EndSample(innermost);
        }
    }

    public GraphicsFence CreateAsyncGraphicsFence() => cmd.CreateGraphicsFence();

    public void WaitOnAsyncGraphicsFence(GraphicsFence fence) => cmd.WaitOnGraphicsFence(fence);
}
