using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// Keeps a software driver from writing into freed memory. Its drawing thread reports work as done while it still holds the
/// lock of the work's fence. Where the machine is so busy that the thread pauses right there, the driver could free the fence
/// on our thread before the lock is released. A sync object holds the fence until a thousand others have followed.
/// </summary>
internal sealed class GlFenceKeeper(GL gl) : IDisposable
{
    private readonly nint[] _kept = new nint[1024];
    private int _next;

    /// <summary>Belongs right before a step that makes the driver start on all it was given: it starts here instead.</summary>
    internal void Keep()
    {
        ref nint oldest = ref _kept[_next];
        _next = (_next + 1) % _kept.Length;
        if (oldest != 0)
            gl.DeleteSync(oldest);
        oldest = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }

    public void Dispose()
    {
        foreach (nint fence in _kept)
        {
            if (fence != 0)
                gl.DeleteSync(fence);
        }
        Array.Clear(_kept);
    }
}
