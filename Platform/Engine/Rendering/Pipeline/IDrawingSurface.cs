namespace Engine.Rendering;

/// <summary>What shows the finished pictures, and has the OpenGL context: a window.</summary>
public interface IDrawingSurface
{
    (int Width, int Height) PixelSize { get; }

    nint GetProcAddress(string name);

    void SwapBuffers();
}
