using Engine;
using Silk.NET.OpenGL;
using Xunit;

namespace Tests.Window;

public class GameWindowTests
{
    [Fact]
    public void An_offscreen_window_draws_with_a_core_context()
    {
        using var window = new GameWindow(new WindowOptions { Width = 64, Height = 32, Offscreen = true });
        using var gl = GL.GetApi(window.GetProcAddress);

        Assert.StartsWith("4.5", gl.GetStringS(StringName.Version));
        Assert.Equal((64, 32), window.PixelSize);

        gl.ClearColor(1, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        byte[] pixel = new byte[4];
        gl.ReadPixels(63, 31, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, pixel.AsSpan());
        Assert.Equal([255, 0, 0, 255], pixel);
    }
}
