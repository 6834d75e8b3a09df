namespace Engine.Rendering;

/// <summary>Targets that need no texture object.</summary>
public enum BuiltinRenderTarget
{
    /// <summary>
    /// The target texture of the camera that is drawn, or else the window's picture. Under this name the window takes the
    /// colours of a linear project as they are: it blends them and encodes them to sRGB by itself.
    /// </summary>
    CameraTarget = 1,

    /// <summary>What is bound already.</summary>
    CurrentActive = 2,
}

/// <summary>What an identifier refers to.</summary>
public enum RenderTargetKind
{
    /// <summary>No target at all.</summary>
    None = 0,
    Builtin,
    Texture,

    /// <summary>The global texture that stands under a property id when the command runs.</summary>
    Property,
}

/// <summary>
/// Names a texture, and a place in it, for commands. The default names none. Equal when all fields are equal.
/// </summary>
public readonly record struct RenderTargetIdentifier(
    RenderTargetKind Kind,
    int PropertyId,
    int TextureId,
    nint BufferPointer,
    int MipLevel,
    CubemapFace CubeFace,
    int DepthSlice)
{
    /// <summary>All layers of an array or all slices of a volume.</summary>
    public const int AllDepthSlices = -1;

    public RenderTargetIdentifier(BuiltinRenderTarget target)
        : this(RenderTargetKind.Builtin, (int)target, 0, 0, 0, CubemapFace.Unknown, 0)
    {
    }

    /// <summary>A destroyed texture, or none, gives no target.</summary>
    public RenderTargetIdentifier(Texture? texture, int mipLevel = 0, CubemapFace cubeFace = CubemapFace.Unknown, int depthSlice = 0)
        : this(
            texture != null ? RenderTargetKind.Texture : RenderTargetKind.None,
            0,
            texture != null ? texture.InstanceId : 0,
            0,
            texture != null ? mipLevel : 0,
            texture != null ? cubeFace : default,
            texture != null ? depthSlice : 0)
    {
    }

    public RenderTargetIdentifier(int propertyId, int mipLevel = 0, CubemapFace cubeFace = CubemapFace.Unknown, int depthSlice = 0)
        : this(RenderTargetKind.Property, propertyId, 0, 0, mipLevel, cubeFace, depthSlice)
    {
    }

    public RenderTargetIdentifier(RenderTargetIdentifier target, int mipLevel, CubemapFace cubeFace = CubemapFace.Unknown, int depthSlice = 0)
        : this(target.Kind, target.PropertyId, target.TextureId, target.BufferPointer, mipLevel, cubeFace, depthSlice)
    {
    }

    public static implicit operator RenderTargetIdentifier(Texture? texture) => new(texture);

    public static implicit operator RenderTargetIdentifier(BuiltinRenderTarget target) => new(target);

    public static implicit operator RenderTargetIdentifier(int propertyId) => new(propertyId);

    public override string ToString()
    {
        string place = (MipLevel, CubeFace, DepthSlice) switch
        {
            (0, CubemapFace.Unknown, 0) => "",
            _ => $" (level {MipLevel}, face {CubeFace}, slice {DepthSlice})",
        };
        return Kind switch
        {
            RenderTargetKind.None => "none",
            RenderTargetKind.Builtin => (BuiltinRenderTarget)PropertyId + place,
            RenderTargetKind.Property => Shader.PropertyName(PropertyId) + place,
            _ => (EngineObject.FindByInstanceId(TextureId) is { } texture ? texture.Name : "a destroyed texture") + place,
        };
    }
}
