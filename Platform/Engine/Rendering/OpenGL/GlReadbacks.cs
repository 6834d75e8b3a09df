/*
 * Brings buffer and texture data back to the processor in two steps. Each Read orders a copy into
 * a new buffer and queues it with a fence; Deliver, called later, takes passed copies from the
 * front of the queue, reads their bytes and completes their requests. Dispose frees whatever still
 * waits, without completing its request.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Data on the way back: each lies in a buffer of its own until the device has passed the copy.</summary>
internal sealed unsafe class GlReadbacks(GL gl) : IDisposable
{
    private readonly Queue<(AsyncReadback Request, uint Buffer, int ByteSize, int Width, int Height, nint Fence)> _waiting = new();

    internal void Read(AsyncReadback request, uint buffer, int byteOffset, int byteSize)
    {
        uint copy = Create(byteSize);
        gl.CopyNamedBufferSubData(buffer, copy, byteOffset, 0, (nuint)byteSize);
        Add(request, copy, byteSize, 0, 0);
    }

    internal void Read(AsyncReadback request, uint texture, int mipLevel, GlFormat format, int byteSize, int width, int height)
    {
        uint copy = Create(byteSize);
        // While a pack buffer is bound, the null pointer passed below means offset 0 in that
        // buffer. It is unbound afterwards, or later pixel reads would land in this copy too.
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, copy);
        gl.GetTextureImage(texture, mipLevel, format.Layout, format.Type, (uint)byteSize, null);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        Add(request, copy, byteSize, width, height);
    }

    /// <summary>Hands over what has come, in order of asking.</summary>
    internal void Deliver(bool wait)
    {
        const ulong second = 1_000_000_000;
        while (_waiting.TryPeek(out var next))
        {
            GLEnum state = gl.ClientWaitSync(next.Fence, SyncObjectMask.Bit, wait ? second : 0);
            if (state is not (GLEnum.AlreadySignaled or GLEnum.ConditionSatisfied))
            {
                // The same entry is asked for again, up to a second at a time.
                if (wait)
                    continue;
                // Later entries have later fences, so none of them needs a look.
                return;
            }
            _waiting.Dequeue();
            gl.DeleteSync(next.Fence);
            byte[] data = new byte[next.ByteSize];
            fixed (byte* bytes = data)
                gl.GetNamedBufferSubData(next.Buffer, 0, (nuint)data.Length, bytes);
            gl.DeleteBuffer(next.Buffer);
            next.Request.Complete(data, next.Width, next.Height);
        }
    }

    public void Dispose()
    {
        foreach (var waiting in _waiting)
        {
            gl.DeleteSync(waiting.Fence);
            gl.DeleteBuffer(waiting.Buffer);
        }
        _waiting.Clear();
    }

    private uint Create(int byteSize)
    {
        uint buffer = gl.CreateBuffer();
        gl.NamedBufferData(buffer, (nuint)byteSize, null, BufferUsageARB.StreamRead);
        return buffer;
    }

    /// <summary>
    /// The fence must follow the copy command, or it could signal before the data has arrived.
    /// </summary>
    private void Add(AsyncReadback request, uint buffer, int byteSize, int width, int height) =>
        _waiting.Enqueue((request, buffer, byteSize, width, height, gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None)));
}
