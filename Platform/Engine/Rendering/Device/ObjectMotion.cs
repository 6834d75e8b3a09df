using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// What shaders get of an object's last frame, in a storage block beside the instances (Engine/motion.glsl). All zeros stand
/// for an object at rest.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct InstanceMotion
{
    internal const string BlockName = "eng_Motions";

    /// <summary>The columns of the last world matrix less those of the present one.</summary>
    internal Vector4 X;
    internal Vector4 Y;
    internal Vector4 Z;

    /// <summary>X is 1 for an object that shows no motion, not even the camera's.</summary>
    internal Vector4 Flags;
}

/// <summary>
/// Where the scene's renderers stood in the last frame. Only frames that draw motion look at the renderers at all, so the first
/// of a row of such frames finds everything at rest.
/// </summary>
internal static class ObjectMotion
{
    private static Poses[] _poses = [];
    private static int _frame = 2;
    private static int _trackedFrame;

    private struct Poses
    {
        internal int RendererId;
        internal Matrix4x4 Last;
        internal Matrix4x4 Now;
    }

    internal static void BeginFrame() => _frame++;

    /// <summary>Takes this frame's poses, once.</summary>
    internal static void Track()
    {
        Span<SceneRecord> records = SceneRenderers.Records;
        if (_poses.Length < records.Length)
            Array.Resize(ref _poses, records.Length * 2);
        if (_trackedFrame == _frame)
            return;
        bool knowsLastFrame = _trackedFrame == _frame - 1;
        _trackedFrame = _frame;
        for (int i = 0; i < records.Length; i++)
        {
            ref Poses poses = ref _poses[i];
            Renderer? renderer = records[i].Renderer;
            if (renderer == null)
            {
                poses = default;
                continue;
            }

            // A skinned mesh moves as a whole, with its root bone.
            Matrix4x4 now = renderer.BoundsTransform.LocalToWorld;
            poses.Last = knowsLastFrame && poses.RendererId == renderer.InstanceId ? poses.Now : now;
            poses.Now = now;
            poses.RendererId = renderer.InstanceId;
        }
    }

    /// <summary>The object at a place moves otherwise in the picture than the camera's own motion tells.</summary>
    internal static bool DiffersFromCamera(int place, Renderer? renderer) => renderer != null && renderer.MotionVectorGenerationMode switch
    {
        MotionVectorGenerationMode.Object => _poses[place].Last != _poses[place].Now,
        MotionVectorGenerationMode.ForceNoMotion => true,
        _ => false,
    };

    internal static InstanceMotion Of(int place, in SceneRecord record)
    {
        Renderer renderer = record.Renderer!;
        if (renderer.MotionVectorGenerationMode == MotionVectorGenerationMode.ForceNoMotion)
            return new InstanceMotion { Flags = Vector4.UnitX };

        Matrix4x4 last = _poses[place].Last;
        if (record.MovesVertices)
        {
            if (renderer.HasWorldVertices || !Matrix4x4.Invert(_poses[place].Now, out Matrix4x4 toRootBone))
                return default;
            last = renderer.LocalToWorld * toRootBone * last;
        }
        var then = new InstanceData();
        then.SetWorld(last);
        return new InstanceMotion { X = then.X - record.Instance.X, Y = then.Y - record.Instance.Y, Z = then.Z - record.Instance.Z };
    }
}
