using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A view of the scene. Looks along its transform's forward direction.</summary>
[SingleComponent]
public sealed partial class Camera : Behaviour
{
    private const string MainCameraTag = "MainCamera";
    private const int LayerCount = 32;
    private static readonly List<Camera> Active = [];

    [Serialized] private Matrix4x4 _ownProjection;
    [Serialized] private bool _hasOwnProjection;
    [Serialized] private Matrix4x4 _ownView;
    [Serialized] private bool _hasOwnView;
    [Serialized] private float _ownAspect;
    [Serialized] private float[]? _layerCullDistances;

    /// <summary>The first enabled camera with the tag "MainCamera", or null.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (Camera camera in Active)
            {
                if (camera.GameObject.Tag == MainCameraTag)
                    return camera;
            }
            return null;
        }
    }

    /// <summary>The camera that is being drawn, or null.</summary>
    public static Camera? Current { get; internal set; }

    /// <summary>The enabled cameras, in order of enabling.</summary>
    public static IReadOnlyList<Camera> All => Active;

    [field: Serialized]
    public CameraType CameraType { get; set; } = CameraType.Game;

    /// <summary>Cameras are drawn in ascending order.</summary>
    [field: Serialized]
    public float Depth { get; set; }

    [field: Serialized]
    public CameraClearMode ClearMode { get; set; } = CameraClearMode.Skybox;

    /// <summary>Seen where there is no sky. With less alpha the camera's texture has a hole there, if it has an alpha channel.</summary>
    [field: Serialized]
    public Color BackgroundColor { get; set; } = new(0.19f, 0.3f, 0.47f);

    /// <summary>The layers whose objects the camera sees.</summary>
    [field: Serialized]
    public int CullingMask { get; set; } = -1;

    /// <summary>Vertical, in degrees.</summary>
    [field: Serialized]
    public float FieldOfView { get; set; } = 60;

    [field: Serialized]
    public float NearClipPlane { get; set; } = 0.3f;

    [field: Serialized]
    public float FarClipPlane { get; set; } = 1000;

    /// <summary>
    /// For each of the 32 layers, how far along the view its objects are seen and throw shadows; 0 leaves it to the far plane.
    /// A copy.
    /// </summary>
    public float[] LayerCullDistances
    {
        get => _layerCullDistances is null ? new float[LayerCount] : [.. _layerCullDistances];
        set
        {
            ArgumentOutOfRangeException.ThrowIfNotEqual(value.Length, LayerCount);
            _layerCullDistances = Array.Exists(value, static distance => distance > 0) ? [.. value] : null;
        }
    }

    /// <summary>Empty when no layer has a distance.</summary>
    internal ReadOnlySpan<float> OwnCullDistances => _layerCullDistances;

    [field: Serialized]
    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    [field: Serialized]
    public float OrthographicSize { get; set; } = 5;

    [field: Serialized]
    public bool AllowHdr { get; set; } = true;

    [field: Serialized]
    public bool AllowMsaa { get; set; } = true;

    [field: Serialized]
    public bool AllowDynamicResolution { get; set; }

    [field: Serialized]
    public OpaqueSortMode OpaqueSortMode { get; set; }

    [field: Serialized]
    public DepthTextureMode DepthTextureMode { get; set; }

    [field: Serialized]
    public bool UseOcclusionCulling { get; set; } = true;

    /// <summary>Draws into this texture in place of the window.</summary>
    [field: Serialized]
    public RenderTexture? TargetTexture { get; set; }

    /// <summary>The texture that a render pipeline fills for this camera whatever its target is. Pixels count in it then.</summary>
    public RenderTexture? PipelineTarget { get; set; }

    /// <summary>The part of the target that the camera fills, from 0 to 1, from the lower left corner.</summary>
    [field: Serialized]
    public Rect Rect { get; set; } = new(0, 0, 1, 1);

    /// <summary>The same in pixels. Setting it sets <see cref="Rect"/>.</summary>
    public Rect PixelRect
    {
        get
        {
            (int width, int height) = TargetSize;
            float left = MathF.Round(Math.Clamp(Rect.X, 0, 1) * width);
            float bottom = MathF.Round(Math.Clamp(Rect.Y, 0, 1) * height);
            float right = MathF.Round(Math.Clamp(Rect.XMax, 0, 1) * width);
            float top = MathF.Round(Math.Clamp(Rect.YMax, 0, 1) * height);
            return new Rect(left, bottom, right - left, top - bottom);
        }
        set
        {
            (int width, int height) = TargetSize;
            Rect = new Rect(value.X / width, value.Y / height, value.Width / width, value.Height / height);
        }
    }

    public int PixelWidth => (int)PixelRect.Width;

    public int PixelHeight => (int)PixelRect.Height;

    /// <summary>Width by height. Setting it holds until 0 is set.</summary>
    public float Aspect
    {
        get => _ownAspect > 0 ? _ownAspect : PixelRect is { Height: > 0 } pixels ? pixels.Width / pixels.Height : 1;
        set => _ownAspect = value;
    }

    /// <summary>From the world into the camera's space, which looks along negative z. Setting it holds for good.</summary>
    public Matrix4x4 WorldToCamera
    {
        get
        {
            if (_hasOwnView)
                return _ownView;
            Matrix4x4 turned = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * turned * Matrix4x4.CreateScale(1, 1, -1);
        }
        set
        {
            _ownView = value;
            _hasOwnView = true;
        }
    }

    public Matrix4x4 CameraToWorld => Matrix4x4.Invert(WorldToCamera, out Matrix4x4 inverse) ? inverse : Matrix4x4.Identity;

    /// <summary>From the camera's space into clip space with depths from -1 to 1. Setting it holds for good.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (_hasOwnProjection)
                return _ownProjection;
            return Orthographic
                ? Projections.Orthographic(OrthographicSize * Aspect * 2, OrthographicSize * 2, NearClipPlane, FarClipPlane)
                : Projections.Perspective(FieldOfView, Aspect, NearClipPlane, FarClipPlane);
        }
        set
        {
            _ownProjection = value;
            _hasOwnProjection = true;
        }
    }

    /// <summary>A script has set the view or the projection: pose, field of view and clip planes may tell nothing of them.</summary>
    public bool HasOwnMatrices => _hasOwnProjection || _hasOwnView;

    private (int Width, int Height) TargetSize
    {
        get
        {
            RenderTexture? texture = PipelineTarget != null ? PipelineTarget : TargetTexture;
            return texture != null ? (texture.Width, texture.Height) : (BackBuffer.Width, BackBuffer.Height);
        }
    }

    /// <summary>Draws this camera alone, now, whether it is enabled or not. Not while a frame is being drawn.</summary>
    public void Render() => RenderPipelineHost.RenderAlone(this);

    /// <summary>From 0 to 1 over the camera's part of the picture; z is the distance along the view.</summary>
    public Vector3 WorldToViewportPoint(Vector3 world)
    {
        var inCamera = Vector3.Transform(world, WorldToCamera);
        var clip = Vector4.Transform(inCamera, Projection);
        float w = clip.W != 0 ? clip.W : 1;
        return new Vector3(clip.X / w * 0.5f + 0.5f, clip.Y / w * 0.5f + 0.5f, -inCamera.Z);
    }

    public Vector3 ViewportToWorldPoint(Vector3 viewport)
    {
        // The place on the near plane, then along the ray to the wanted distance.
        Ray ray = ViewportPointToRay(new Vector2(viewport.X, viewport.Y));
        Vector3 start = Vector3.Transform(ray.Origin, WorldToCamera);
        Vector3 direction = Vector3.TransformNormal(ray.Direction, WorldToCamera);
        return ray.Origin + ray.Direction * ((-viewport.Z - start.Z) / direction.Z);
    }

    public Vector3 WorldToScreenPoint(Vector3 world)
    {
        Vector3 viewport = WorldToViewportPoint(world);
        Rect pixels = PixelRect;
        return new Vector3(pixels.X + viewport.X * pixels.Width, pixels.Y + viewport.Y * pixels.Height, viewport.Z);
    }

    public Vector3 ScreenToWorldPoint(Vector3 screen)
    {
        Vector2 viewport = ScreenToViewportPoint(new Vector2(screen.X, screen.Y));
        return ViewportToWorldPoint(new Vector3(viewport, screen.Z));
    }

    public Vector2 ScreenToViewportPoint(Vector2 screen)
    {
        Rect pixels = PixelRect;
        return (screen - pixels.Min) / pixels.Size;
    }

    public Vector2 ViewportToScreenPoint(Vector2 viewport) => PixelRect.Min + viewport * PixelRect.Size;

    /// <summary>From the near plane through a point of the screen, in pixels.</summary>
    public Ray ScreenPointToRay(Vector2 screen) => ViewportPointToRay(ScreenToViewportPoint(screen));

    public Ray ViewportPointToRay(Vector2 viewport)
    {
        // In the camera's own space: far from the origin, the world's large numbers would round the direction away.
        Matrix4x4.Invert(Projection, out Matrix4x4 toCamera);
        Vector2 clip = viewport * 2 - Vector2.One;
        Vector3 near = Unproject(new Vector3(clip, -1), toCamera);
        Vector3 further = Unproject(new Vector3(clip, 0), toCamera); // a very distant far plane is rounded to infinity
        Matrix4x4 toWorld = CameraToWorld;
        return new Ray(Vector3.Transform(near, toWorld), Vector3.Normalize(Vector3.TransformNormal(further - near, toWorld)));
    }

    protected override void OnEnable() => Active.Add(this);

    protected override void OnDisable() => Active.Remove(this);

    private static Vector3 Unproject(Vector3 clip, in Matrix4x4 toCamera)
    {
        var point = Vector4.Transform(clip, toCamera);
        return new Vector3(point.X, point.Y, point.Z) / point.W;
    }
}
