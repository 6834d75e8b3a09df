namespace Engine.Rendering;

/// <summary>
/// The window's picture: a texture of ours that is copied to the window when it is presented. Its size is the logical
/// resolution, which does not depend on the window's.
/// </summary>
public static class BackBuffer
{
    private static RenderTexture? _texture;

    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;

    /// <summary>Made on first use, with a depth buffer.</summary>
    public static RenderTexture Texture
    {
        get
        {
            if (_texture == null)
            {
                _texture = new RenderTexture(new RenderTextureDescriptor(Width, Height, GraphicsFormat.Rgba8UNorm, 24))
                {
                    Name = "Back buffer",
                    HideFlags = HideFlags.HideAndDontSave,
                };
            }
            return _texture;
        }
    }

    /// <summary>Takes effect at once; the picture starts anew.</summary>
    public static void SetSize(int width, int height)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        if (width == Width && height == Height)
            return;
        Width = width;
        Height = height;
        if (_texture == null)
            return;
        _texture.Release();
        _texture.Descriptor = _texture.Descriptor with { Width = width, Height = height };
    }
}
