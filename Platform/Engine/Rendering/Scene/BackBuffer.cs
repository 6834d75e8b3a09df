namespace Engine.Rendering;

/// <summary>
/// The picture that the window shows: a texture of ours, as large as the screen's logical resolution, that is stretched
/// over the window when a frame is presented.
/// </summary>
public static class BackBuffer
{
    private static RenderTexture? _texture;

    public static int Width { get; internal set; } = 1280;

    public static int Height { get; internal set; } = 720;

    /// <summary>With a depth buffer. It starts anew when the screen's size has changed.</summary>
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
            if (_texture.Width != Width || _texture.Height != Height)
            {
                _texture.Release();
                _texture.Descriptor = _texture.Descriptor with { Width = Width, Height = Height };
            }
            return _texture;
        }
    }
}
