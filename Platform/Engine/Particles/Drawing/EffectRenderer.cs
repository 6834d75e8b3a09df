using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A camera as flat things turn to it: its place and its axes in the world.</summary>
/// <param name="Zoom">What a unit at depth 1 takes of the way from the picture's middle to its edges.</param>
internal readonly record struct EffectView(Vector3 Eye, Vector3 Right, Vector3 Up, Vector3 Forward, bool IsOrthographic, Vector2 Zoom)
{
    internal static EffectView Of(Camera camera)
    {
        Matrix4x4 pose = camera.CameraToWorld; // a view looks against its z axis
        Matrix4x4 projection = camera.Projection;
        var zoom = Vector2.Abs(new Vector2(projection.M11, projection.M22));
        return new EffectView(pose.Translation, pose.X.AsVector3(), pose.Y.AsVector3(), -pose.Z.AsVector3(), camera.Orthographic, zoom);
    }

    /// <summary>The part of the picture, 0 to 1, that an upright rectangle covers which faces the camera.</summary>
    internal float Cover(Vector3 middle, Vector2 halfSize)
    {
        Vector3 way = middle - Eye;
        float depth = Vector3.Dot(way, Forward);
        if (!(depth > 0))
            return 0;
        Vector2 zoom = IsOrthographic ? Zoom : Zoom / depth, place = new(Vector3.Dot(way, Right), Vector3.Dot(way, Up));
        Vector2 seen = Vector2.MinNumber((place + halfSize) * zoom, Vector2.One) - Vector2.MaxNumber((place - halfSize) * zoom, -Vector2.One);
        return seen is { X: > 0, Y: > 0 } ? seen.X * seen.Y / 4 : 0;
    }

    /// <summary>Of any length.</summary>
    internal Vector3 ToEye(Vector3 point) => IsOrthographic ? -Forward : Eye - point;
}

/// <summary>
/// The base of renderers that make their triangles anew for each camera that draws them, in the world. Any unlit
/// material will do that takes the colours of vertices; without one they are drawn plainly. They throw no shadows at first.
/// </summary>
public abstract class EffectRenderer : Renderer
{
    private Mesh? _mesh;
    private EffectView? _builtFor;

    private protected EffectRenderer() => ShadowCastingMode = ShadowCastingMode.Off;

    internal sealed override bool MovesVertices => true;

    internal sealed override bool HasWorldVertices => true;

    internal sealed override Mesh DrawnMesh
    {
        get
        {
            if (_mesh == null)
                _mesh = new Mesh { Name = "Effect", IsDynamic = true, SubMeshCount = 1, HideFlags = HideFlags.HideAndDontSave };
            return _mesh;
        }
    }

    internal sealed override void UpdateVertices() => _builtFor = null;

    internal sealed override void FaceCamera(Camera camera)
    {
        EffectView view = EffectView.Of(camera);
        if (_builtFor == view)
            return;
        _builtFor = view;
        Build(DrawnMesh, view);
    }

    /// <summary>Rounded; what a byte cannot hold is cut off.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Color32 ToBytes(Vector4 color)
    {
        Vector4 scaled = Vector4.ClampNative(color, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        Vector128<byte> bytes = Vector128.ConvertToInt32Native(scaled.AsVector128()).AsByte();
        return Unsafe.BitCast<uint, Color32>(Vector128.Shuffle(bytes, Vector128.Create(0x0C080400u).AsByte()).AsUInt32().ToScalar());
    }

    protected override void OnDestroy() => DestroyImmediate(_mesh);

    /// <summary>Makes a material that renderers of a kind share, where the content has the shader.</summary>
    private protected static Material? PlainMaterial(ref Material? shared, bool isRound)
    {
        if (shared == null && Shader.Find("Effects/Unlit") is var shader && shader != null)
        {
            shared = new Material(shader) { HideFlags = HideFlags.HideAndDontSave };
            shared.SetFloat("_Round", isRound ? 1 : 0);
        }
        return shared;
    }

    private protected sealed override Bounds ComputeLocalBounds() => ComputeBounds().Transform(Transform.WorldToLocal);

    private protected abstract override Bounds ComputeBounds();

    private protected abstract void Build(Mesh mesh, in EffectView view);
}
