using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What the pipeline knows about a camera in this frame. The camera's component refills it every frame.</summary>
public sealed class CameraData
{
    public CameraType cameraType;
    public CameraRenderType renderType;
    public Camera camera = null!;

    /// <summary>The component's own target, not that of the engine's camera.</summary>
    public RenderTexture? targetTexture;

    public DynamicResolutionSettings dynamicResolutionSettings;
    public bool forceRequiresDepthTexture;
    public bool forceRequiresOpaqueTexture;
    public bool postProcessEnabled;
    public VolumeStack? volumeStack;
    public Matrix4x4 viewMatrix;
    public Matrix4x4 projectionMatrix;

    /// <summary>The projection moved by a part of a pixel; only kept up while temporal anti-aliasing is on.</summary>
    public Matrix4x4 jitteredProjectionMatrix;

    /// <summary>From this frame's clip space to the last frame's.</summary>
    public Matrix4x4 clipToPrevClipMatrix;

    /// <summary>From 0 to 1.</summary>
    public Rect viewport;

    public Rect pixelViewport;
    public int actualWidth;
    public int actualHeight;
    public ulong featureFlags;
    public bool isBackBufferUnorm;

    /// <summary>No later camera of the stack goes on with this one's picture.</summary>
    public bool shouldRenderToBackBufferOrRT;

    /// <summary>The next camera draws the user interface over this picture in gamma space.</summary>
    public bool shouldModifyGamma;

    public bool followedByUIRenderer;
    public bool invertCulling;

    /// <summary>The size in whole pixels at which the picture is shown.</summary>
    internal Vector2 PixelSize => new(Math.Max(1, camera.PixelWidth), Math.Max(1, camera.PixelHeight));

    /// <summary>Where the finished picture goes.</summary>
    internal RenderTargetIdentifier Target => targetTexture != null ? targetTexture : BuiltinRenderTarget.CameraTarget;

    /// <summary>The window's plain bytes hold encoded colours; a texture tells by its format whether its own do.</summary>
    internal bool WantsEncodedColors =>
        targetTexture == null && camera.TargetTexture == null && GraphicsSettings.ColorSpace == ColorSpace.Linear;

    public void SetViewAndProjectionMatrix(in Matrix4x4 viewMatrix, in Matrix4x4 projectionMatrix)
    {
        this.viewMatrix = viewMatrix;
        this.projectionMatrix = projectionMatrix;
    }

    /// <summary>Unlike the test of the same name for drawing, this one is about pictures that are read.</summary>
    public bool IsCameraProjectionMatrixFlipped(bool renderingToBackBufferTarget) =>
        IsHandleYFlipped(renderingToBackBufferTarget) || targetTexture != null;

    /// <summary>Scale and offset of the source coordinates of a full-screen pass; the second form mirrors upside down.</summary>
    public Vector4 GetScaleBias(bool renderingToBackBufferTarget) =>
        IsCameraProjectionMatrixFlipped(renderingToBackBufferTarget) ? new Vector4(1, 1, 0, 0) : new Vector4(1, -1, 0, 1);

    public bool IsHandleYFlipped(bool renderingToBackBufferTarget) =>
        !GraphicsCapabilities.Current.TextureOriginAtTop
        || cameraType is CameraType.SceneView or CameraType.Preview
        || !renderingToBackBufferTarget;
}
