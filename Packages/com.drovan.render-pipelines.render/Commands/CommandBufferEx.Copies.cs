/*
 * Records transfers on the wrapped command buffer: uploads from spans, copies, mip generation,
 * resolves, and readbacks that answer through a callback. Texture copies and resolves first report
 * their destination to RenderTargetComparer, which the binding of render targets asks when it
 * picks load actions. The ranged upload slices its source first, so a range outside the span
 * throws before anything is recorded. The buffer readback takes size before offset, while cmd
 * takes offset first, so take care when changing either call.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Data into, between and out of buffers and textures, in order with the draws.</summary>
public sealed partial class CommandBufferEx
{
    /// <summary>
    /// T must be unmanaged, free of references, because its memory goes to the buffer as plain
    /// bytes.
    /// </summary>
    public void SetBufferData<T>(GraphicsBuffer buffer, ReadOnlySpan<T> data) where T : unmanaged => cmd.SetBufferData(buffer, data);

    /// <summary>Starts and count are in elements.</summary>
    public void SetBufferData<T>(GraphicsBuffer buffer, ReadOnlySpan<T> data, int managedBufferStartIndex, int graphicsBufferStartIndex, int count)
        where T : unmanaged =>
        cmd.SetBufferData(buffer, data.Slice(managedBufferStartIndex, count), graphicsBufferStartIndex);

    public void CopyBuffer(GraphicsBuffer source, GraphicsBuffer dest) => cmd.CopyBuffer(source, dest);

    public void CopyTexture(RenderTargetIdentifier src, RenderTargetIdentifier dst)
    {
        // Without this record a later bind of dst could pass for its first use, and on devices
        // that do not load by default the copied content could be lost.
        RenderTargetComparer.RecordWrite(dst);
        cmd.CopyTexture(src, dst);
    }

    /// <summary>
    /// Fills in a zero rectangle and a zero place, and leaves the record of the write to the
    /// overload below.
    /// </summary>
    public void CopyTexture(RenderTargetIdentifier src, int srcElement, int srcMip, RenderTargetIdentifier dst, int dstElement, int dstMip) =>
        CopyTexture(src, srcElement, srcMip, default, dst, dstElement, dstMip, default);

    public void CopyTexture(
        RenderTargetIdentifier src, int srcElement, int srcMip, RectInt region,
        RenderTargetIdentifier dst, int dstElement, int dstMip, Vector2Int dstPlace)
    {
        // Only the identifier is recorded, not the region, so a copy of a few pixels marks dst
        // just as a full copy does.
        RenderTargetComparer.RecordWrite(dst);
        cmd.CopyTexture(src, srcElement, srcMip, region, dst, dstElement, dstMip, dstPlace);
    }

    public void GenerateMips(RenderTargetIdentifier rt) => cmd.GenerateMips(rt);

    public void ResolveAntiAliasedSurface(RenderTargetIdentifier rt, RenderTargetIdentifier target)
    {
        // The target alone is recorded, since rt is only read here.
        RenderTargetComparer.RecordWrite(target);
        cmd.ResolveAntiAliasedSurface(rt, target);
    }

    public void IncrementUpdateCount(RenderTargetIdentifier dest) => cmd.IncrementUpdateCount(dest);

    /// <summary>The callback gets the data in a later frame.</summary>
    public void RequestAsyncReadback(GraphicsBuffer src, Action<AsyncReadback> callback) => cmd.RequestAsyncReadback(src, callback);

    /// <summary>Size and offset are in bytes.</summary>
    public void RequestAsyncReadback(GraphicsBuffer src, int size, int offset, Action<AsyncReadback> callback) =>
        cmd.RequestAsyncReadback(src, offset, size, callback);

    public void RequestAsyncReadback(RenderTargetIdentifier src, int mipIndex, Action<AsyncReadback> callback) =>
        cmd.RequestAsyncReadback(src, mipIndex, callback);

    /// <summary>
    /// Reads mip 0, the level of full size.
    /// </summary>
    public void RequestAsyncReadback(Texture src, Action<AsyncReadback> callback) => cmd.RequestAsyncReadback(src, 0, callback);

    /// <summary>The pixels come converted to another format.</summary>
    public void RequestAsyncReadback(Texture src, int mipIndex, GraphicsFormat dstFormat, Action<AsyncReadback> callback) =>
        RequestAsyncReadback(src, mipIndex, new RectInt(0, 0, Math.Max(1, src.Width >> mipIndex), Math.Max(1, src.Height >> mipIndex)), 0, dstFormat, callback);

    /// <summary>A region of one layer, face or slice.</summary>
    public void RequestAsyncReadback(Texture src, int mipIndex, RectInt region, int element, Action<AsyncReadback> callback) =>
        RequestAsyncReadback(src, mipIndex, region, element, src.GraphicsFormat, callback);

    /// <summary>
    /// The two overloads above end here. The one without a region asks for the whole mip and keeps
    /// each side at 1 or more: mip 7 of a 256 by 64 texture is 2 by 1, as 64 shifted by 7 would
    /// give 0.
    /// </summary>
    public void RequestAsyncReadback(Texture src, int mipIndex, RectInt region, int element, GraphicsFormat dstFormat, Action<AsyncReadback> callback) =>
        cmd.RequestAsyncReadback(src, mipIndex, region, element, dstFormat, callback);

    public void WaitAllAsyncReadbackRequests() => cmd.WaitAllAsyncReadbackRequests();
}
