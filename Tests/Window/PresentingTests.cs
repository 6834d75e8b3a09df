/*
 * Uploads random pixels to a picture, presents it in an offscreen window and reads the window
 * back, expecting the same pixels in the same order. Both transfers start at the bottom row, so a
 * flipped, shifted or skewed copy fails.
 */
using Engine;
using Engine.Rendering;
using Engine.Rendering.OpenGL;
using Silk.NET.OpenGL;
using Tests.Rendering;
using Xunit;

namespace Tests.Window;

public sealed class PresentingTests : IDisposable
{
    /// <summary>
    /// Read before the test body makes its device, because field initialisers run first.
    /// </summary>
    private readonly GraphicsCapabilities _withoutDevice = GraphicsCapabilities.Current;

    public void Dispose() => GraphicsCapabilities.Current = _withoutDevice;

    [Theory]
    [InlineData(64, 32)]
    [InlineData(203, 251)] // rows that are no multiple of four pixels, and more of them than are copied at a time
    public void The_window_shows_every_pixel_of_the_picture_in_its_place(int width, int height)
    {
        // Disposal runs in reverse order, so the device goes while the window and its context
        // still exist.
        using var window = new GameWindow(new WindowOptions { Width = width, Height = height, Offscreen = true });
        using var gl = GL.GetApi(window.GetProcAddress);
        using var device = new OpenGLDevice(window.GetProcAddress);

        foreach (int shown in (int[])[width / 2, width]) // as if the window had grown
        {
            // Seeding with the width makes a failure repeatable and gives the two passes different
            // pictures.
            var random = new Random(shown);
            Color32[] pixels = [.. Enumerable.Range(0, shown * height).Select(_ => new Color32(Next(), Next(), Next()))];
            RenderTexture picture = Pictures.Target(shown, height);
            // The upload below writes into this storage, so it has to exist first.
            device.EnsureStorage(picture);
            gl.TextureSubImage2D<Color32>(((GlTexture)picture.Storage!).Color, 0, 0, 0, (uint)shown, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);

            device.Present(picture, shown, height);
            EngineObject.DestroyImmediate(picture);

            var seen = new Color32[pixels.Length];
            gl.ReadPixels(0, 0, (uint)shown, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, seen.AsSpan());
            Assert.Equal(GLEnum.NoError, gl.GetError());
            Assert.Equal(pixels, seen);

            byte Next() => (byte)random.Next(256);
        }
    }
}
