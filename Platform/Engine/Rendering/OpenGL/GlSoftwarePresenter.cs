using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// Brings a picture into a window of its own size, for a software driver. Such a driver copies memory where source and
/// window are laid out alike (blue first, top row first) and otherwise runs a shader over every pixel, which costs it
/// several times as much. So the picture is laid out like the window first.
/// </summary>
internal sealed unsafe class GlSoftwarePresenter(GL gl) : IDisposable
{
    /// <summary>So many pixels are fetched at a time: they stay in the processor's cache until they are handed back.</summary>
    private const int BandPixels = 16 * 1024;

    private uint _texture;
    private uint _framebuffer;
    private (int Width, int Height) _size;
    private uint[] _fetched = [];
    private uint[] _turned = [];

    /// <summary>Leaves texture unit 0 without its flat texture when the size has changed, and answers true then.</summary>
    internal bool Resize(int width, int height)
    {
        if (_size == (width, height))
            return false;
        Dispose();
        _size = (width, height);
        _fetched = new uint[Math.Max(BandPixels, width)];
        _turned = new uint[_fetched.Length];

        // Only a format without sizes lets the driver take the order of the channels from the caller.
        _texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba, (uint)width, (uint)height, 0, PixelFormat.Bgra, PixelType.UnsignedByte, null);
        gl.BindTexture(TextureTarget.Texture2D, 0);
        _framebuffer = gl.CreateFramebuffer();
        gl.NamedFramebufferTexture(_framebuffer, FramebufferAttachment.ColorAttachment0, _texture, 0);
        return true;
    }

    /// <param name="picture">A texture of four bytes a pixel, of the size that was set.</param>
    internal void Present(uint picture)
    {
        (int width, int height) = _size;
        int bandRows = _fetched.Length / width;
        fixed (uint* fetched = _fetched, turned = _turned)
        {
            for (int y = 0; y < height; y += bandRows)
            {
                int rows = Math.Min(bandRows, height - y);
                gl.GetTextureSubImage(
                    picture, 0, 0, y, 0, (uint)width, (uint)rows, 1, PixelFormat.Rgba, PixelType.UnsignedByte, (uint)(_fetched.Length * sizeof(uint)), fetched);
                for (int row = 0; row < rows; row++)
                    SwapRedAndBlue(_fetched.AsSpan(row * width, width), _turned.AsSpan((rows - 1 - row) * width, width));
                gl.TextureSubImage2D(_texture, 0, 0, height - y - rows, (uint)width, (uint)rows, PixelFormat.Bgra, PixelType.UnsignedByte, turned);
            }
        }
        gl.BlitNamedFramebuffer(_framebuffer, 0, 0, 0, width, height, 0, height, width, 0, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(_framebuffer);
        gl.DeleteTexture(_texture);
        (_framebuffer, _texture, _size) = (0, 0, default);
    }

    private static void SwapRedAndBlue(ReadOnlySpan<uint> from, Span<uint> to)
    {
        Vector128<byte> order = Vector128.Create((byte)2, 1, 0, 3, 6, 5, 4, 7, 10, 9, 8, 11, 14, 13, 12, 15);
        ReadOnlySpan<Vector128<byte>> fromFours = MemoryMarshal.Cast<uint, Vector128<byte>>(from);
        Span<Vector128<byte>> toFours = MemoryMarshal.Cast<uint, Vector128<byte>>(to);
        for (int i = 0; i < fromFours.Length; i++)
            toFours[i] = Vector128.ShuffleNative(fromFours[i], order);
        for (int i = fromFours.Length * 4; i < from.Length; i++)
            to[i] = from[i] & 0xFF00FF00 | from[i] >> 16 & 0xFF | (from[i] & 0xFF) << 16;
    }
}
