namespace Engine.Rendering;

/// <summary>
/// The picture that the window shows: a texture of ours, as large as the screen's logical resolution, that is stretched
/// over the window when a frame is presented.
/// </summary>
public static class BackBuffer
{
    private static RenderTexture? _texture;
    private static RenderTexture? _colors;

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

    /// <summary>
    /// The picture's colours alone, as a texture of the given kind: what is drawn into that needs no copy to be shown. Null
    /// unless the kind has the picture's size and four bytes a pixel, plain or encoded, and nothing else.
    /// </summary>
    public static RenderTexture? ColorsAs(in RenderTextureDescriptor kind)
    {
        RenderTexture whole = Texture;
        if ((kind.Width, kind.Height) != (whole.Width, whole.Height) || kind.GraphicsFormat.ToLinear() != whole.GraphicsFormat
            || kind is not { Dimension: TextureDimension.Texture2D, MsaaSamples: 1, UseMipMap: false, DepthStencilFormat: GraphicsFormat.None })
            return null;
        var descriptor = new RenderTextureDescriptor(kind.Width, kind.Height, kind.GraphicsFormat);
        if (_colors == null || _colors.Viewed != whole || _colors.Descriptor != descriptor)
        {
            EngineObject.DestroyImmediate(_colors);
            _colors = new RenderTexture(descriptor) { Name = "Colours of the back buffer", HideFlags = HideFlags.HideAndDontSave, Viewed = whole };
        }
        return _colors;
    }
}
