/*
 * Moves vertices on the processor and measures how far they can go. Apply copies the source mesh
 * into a SkinnedVertices, adds blend shape frames to that copy in place and then transforms it by
 * the bones, so the source stays as it was. MeasureBones draws boxes from the vertices that a bone
 * holds, MeasureBlendShapes from the same frames that Apply would add. Both blend shape paths get
 * their frames from MixFrames, which fills one static list, so they must not run on several
 * threads at once.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>Moves the vertices of a mesh by its blend shapes and then by its bones.</summary>
internal static class MeshSkinning
{
    /// <summary>
    /// Holds the answer of the last MixFrames call; the next call empties it, so a caller must be
    /// done with it by then.
    /// </summary>
    private static readonly List<(BlendShapeFrame Frame, float Factor)> Mix = [];

    /// <param name="bones">For each bone of the mesh what leads from the mesh's space to where the bone has it now.</param>
    /// <param name="target">Gets the moved vertices; it has as many as the source.</param>
    internal static void Apply(Mesh source, ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> blendWeights, SkinQuality quality, SkinnedVertices target)
    {
        // Has to come first: the later steps add to and transform what stands in the target, so
        // without a fresh copy the movement would pile up from call to call.
        target.CopyFrom(source);
        // Shapes go before bones because their deltas are in the mesh's own space, which the bones
        // then carry along.
        ApplyBlendShapes(source, blendWeights, target);
        if (!source.BoneWeights.IsEmpty && !bones.IsEmpty)
            ApplyBones(source.BoneWeights, bones, quality, target);
    }

    /// <summary>For each bone that has weight the box around its vertices.</summary>
    internal static (int Bone, Bounds Box)[] MeasureBones(ReadOnlySpan<Vector3> positions, ReadOnlySpan<BoneWeight> weights)
    {
        var boxes = new Dictionary<int, (Vector3 Min, Vector3 Max)>();
        for (int i = 0; i < weights.Length; i++)
        {
            for (int place = 0; place < 4; place++)
            {
                if (weights[i].Weights[place] == 0)
                    continue;
                // The reference into the dictionary is good only until the next entry is added, so
                // it is used up at once.
                ref (Vector3 Min, Vector3 Max) box = ref CollectionsMarshal.GetValueRefOrAddDefault(boxes, BoneAt(weights[i], place), out bool isKnown);
                // A new entry starts as zeros, so the first vertex sets both corners; merging with
                // the zeros would stretch the box to the origin.
                box = isKnown ? (Vector3.Min(box.Min, positions[i]), Vector3.Max(box.Max, positions[i])) : (positions[i], positions[i]);
            }
        }
        return [.. boxes.Select(static each => (each.Key, Bounds.FromMinMax(each.Value.Min, each.Value.Max)))];
    }

    /// <summary>A box that holds the step which blend shapes have any vertex take.</summary>
    internal static (Vector3 Min, Vector3 Max) MeasureBlendShapes(Mesh source, ReadOnlySpan<float> weights)
    {
        Vector3 min = default, max = default;
        // Frames add up, so their scaled boxes do too. A negative factor swaps the corners, hence
        // the Min and Max: a reach from -1 to 2 at -0.5 gives 0.5 and -1, which counts as -1 to
        // 0.5.
        foreach ((BlendShapeFrame frame, float factor) in MixFrames(source, weights))
        {
            (Vector3 one, Vector3 other) = (frame.Reach.Min * factor, frame.Reach.Max * factor);
            (min, max) = (min + Vector3.Min(one, other), max + Vector3.Max(one, other));
        }
        return (min, max);
    }

    private static void ApplyBlendShapes(Mesh source, ReadOnlySpan<float> weights, SkinnedVertices target)
    {
        foreach ((BlendShapeFrame frame, float factor) in MixFrames(source, weights))
        {
            AddScaled(frame.DeltaVertices, factor, target.Positions);
            AddScaled(frame.DeltaNormals, factor, target.Normals);
            // Adds 0 to W, so the side that it holds survives.
            for (int i = 0; i < Math.Min(frame.DeltaTangents.Length, target.Tangents.Length); i++)
                target.Tangents[i] += new Vector4(frame.DeltaTangents[i] * factor, 0);
        }
    }

    /// <summary>The frames that the shapes consist of at their weights, in a list that is used again.</summary>
    private static List<(BlendShapeFrame Frame, float Factor)> MixFrames(Mesh source, ReadOnlySpan<float> weights)
    {
        Mix.Clear();
        // Weights beyond the shapes are ignored, and shapes beyond the weights stay at rest.
        for (int i = 0; i < Math.Min(weights.Length, source.BlendShapes.Count); i++)
        {
            if (weights[i] == 0)
                continue;
            IReadOnlyList<BlendShapeFrame> frames = source.BlendShapes[i].Frames;

            // Between the two frames around the weight; before the first one lies the mesh itself, at weight 0.
            int next = 0;
            // Stops at the last frame even when the weight lies above it, so that the index stays
            // valid and the last pair is extended.
            while (next < frames.Count - 1 && frames[next].Weight < weights[i])
                next++;
            float before = next == 0 ? 0 : frames[next - 1].Weight;
            // With frames at 50 and 100, a weight of 75 gives a part of 0.5 and half of each
            // frame; 25 gives half of the first alone. A weight of 120 gives 1.4 of the second and
            // -0.4 of the first, as nothing is clamped.
            float part = (weights[i] - before) / (frames[next].Weight - before);
            if (next > 0)
                Mix.Add((frames[next - 1], 1 - part));
            Mix.Add((frames[next], part));
        }
        return Mix;
    }

    private static void AddScaled(Vector3[] deltas, float factor, Span<Vector3> values)
    {
        for (int i = 0; i < Math.Min(deltas.Length, values.Length); i++)
            values[i] += deltas[i] * factor;
    }

    private static void ApplyBones(ReadOnlySpan<BoneWeight> weights, ReadOnlySpan<Matrix4x4> bones, SkinQuality quality, SkinnedVertices target)
    {
        // Looked up once for all vertices: one stretching bone sends the whole mesh down the other
        // path.
        if (quality is SkinQuality.Bone1 or SkinQuality.Bone2 || AnyStretches(bones))
        {
            ApplyUnusualBones(weights, bones, quality, target);
            return;
        }
        Span<Vector3> positions = target.Positions;
        Span<Vector3> normals = target.Normals;
        Span<Vector4> tangents = target.Tangents;
        for (int i = 0; i < weights.Length; i++)
        {
            Matrix4x4 matrix = Blend(weights[i], bones);
            positions[i] = Vector3.Transform(positions[i], matrix);
            // A mesh without normals or tangents has empty spans here, which these tests skip.
            if (i < normals.Length)
                normals[i] = Vector3.TransformNormal(normals[i], matrix);
            if (i < tangents.Length)
                tangents[i] = TransformTangent(tangents[i], matrix);
        }
    }

    /// <summary>Fewer than four to a vertex, or such as stretch. In one loop with the others these would cost three times as much.</summary>
    private static void ApplyUnusualBones(ReadOnlySpan<BoneWeight> weights, ReadOnlySpan<Matrix4x4> bones, SkinQuality quality, SkinnedVertices target)
    {
        Span<Vector3> positions = target.Positions;
        Span<Vector3> normals = target.Normals;
        Span<Vector4> tangents = target.Tangents;
        bool stretches = AnyStretches(bones);
        for (int i = 0; i < weights.Length; i++)
        {
            Matrix4x4 matrix = quality is SkinQuality.Bone1 or SkinQuality.Bone2 ? BlendHeaviest(weights[i], bones, quality) : Blend(weights[i], bones);
            positions[i] = Vector3.Transform(positions[i], matrix);
            if (i < normals.Length)
                normals[i] = stretches ? StretchNormal(normals[i], matrix) : Vector3.TransformNormal(normals[i], matrix);
            if (i < tangents.Length)
                tangents[i] = TransformTangent(tangents[i], matrix);
        }
    }

    /// <summary>
    /// A tangent lies in the surface and so follows the matrix even when it stretches, unlike a
    /// normal. W is a sign, not a direction, and is passed on.
    /// </summary>
    private static Vector4 TransformTangent(Vector4 tangent, Matrix4x4 matrix) => new(Vector3.TransformNormal(tangent.AsVector3(), matrix), tangent.W);

    /// <summary>Some bone scales one direction more than another.</summary>
    private static bool AnyStretches(ReadOnlySpan<Matrix4x4> bones)
    {
        foreach (ref readonly Matrix4x4 bone in bones)
        {
            (Vector3 x, Vector3 y, Vector3 z) = (bone.X.AsVector3(), bone.Y.AsVector3(), bone.Z.AsVector3());
            float size = x.LengthSquared();
            // Sums how far the axes differ in squared length and how far they are from right
            // angles. Measured against the size, an even scale of 2 passes as not stretching,
            // while scales of 1, 1 and 1.1 give 0.21, well over 0.01.
            float uneven = MathF.Abs(y.LengthSquared() - size) + MathF.Abs(z.LengthSquared() - size)
                + MathF.Abs(Vector3.Dot(x, y)) + MathF.Abs(Vector3.Dot(y, z)) + MathF.Abs(Vector3.Dot(z, x));
            if (uneven > 0.01f * size)
                return true;
        }
        return false;
    }

    /// <summary>Keeps a normal upright on its surface. A surface that has shrunk to nothing keeps the normal that it had.</summary>
    private static Vector3 StretchNormal(Vector3 normal, in Matrix4x4 matrix)
    {
        (Vector3 x, Vector3 y, Vector3 z) = (matrix.X.AsVector3(), matrix.Y.AsVector3(), matrix.Z.AsVector3());
        // The cross products form the inverse transpose times the determinant, without a division
        // that a flat matrix would break. Scaling x by 2 turns the direction (1, 1, 0) into (1, 2,
        // 0), still at right angles to the surface line (1, -1, 0), which became (2, -1, 0).
        Vector3 upright = normal.X * Vector3.Cross(y, z) + normal.Y * Vector3.Cross(z, x) + normal.Z * Vector3.Cross(x, y);
        float length = upright.Length();
        // The sign of the determinant is taken out again, or a mirroring bone would turn the
        // normal inwards. The result has length 1.
        return length > 0 ? upright / MathF.CopySign(length, Vector3.Dot(x, Vector3.Cross(y, z))) : normal;
    }

    /// <summary>One bone or two: the heaviest, wherever they stand.</summary>
    private static Matrix4x4 BlendHeaviest(in BoneWeight weight, ReadOnlySpan<Matrix4x4> bones, SkinQuality quality)
    {
        // Keeps the two best places in one pass. Weights of 0.1, 0.2, 0.6 and 0.1 start with
        // places 1 and 0 and end with 2 and 1.
        Vector4 factors = weight.Weights;
        (int first, int second) = factors.Y > factors.X ? (1, 0) : (0, 1);
        for (int place = 2; place < 4; place++)
        {
            if (factors[place] > factors[first])
                (first, second) = (place, first);
            else if (factors[place] > factors[second])
                second = place;
        }
        Matrix4x4 heaviest = At(bones, BoneAt(weight, first));
        // The two weights are scaled to add up to 1 again, so dropping the others does not pull
        // the vertex to the origin: 0.6 and 0.2 give a share of 0.25 to the second. Leaving early
        // at 0 also avoids 0 / 0.
        return quality == SkinQuality.Bone1 || factors[second] <= 0
            ? heaviest
            : Matrix4x4.Lerp(heaviest, At(bones, BoneAt(weight, second)), factors[second] / (factors[first] + factors[second]));
    }

    private static int BoneAt(in BoneWeight weight, int place) => place switch { 0 => weight.Bone0, 1 => weight.Bone1, 2 => weight.Bone2, _ => weight.Bone3 };

    private static Matrix4x4 Blend(in BoneWeight weight, ReadOnlySpan<Matrix4x4> bones)
    {
        Vector4 factors = weight.Weights;
        // Nothing evens out the weights here, so they must add up to 1; a sum of 0.5 would halve
        // the moved position.
        Matrix4x4 result = At(bones, weight.Bone0) * factors.X;
        if (factors.Y != 0)
            result += At(bones, weight.Bone1) * factors.Y;
        if (factors.Z != 0)
            result += At(bones, weight.Bone2) * factors.Z;
        if (factors.W != 0)
            result += At(bones, weight.Bone3) * factors.W;
        return result;
    }

    /// <summary>A bone that the mesh does not have moves nothing.</summary>
    private static Matrix4x4 At(ReadOnlySpan<Matrix4x4> bones, int bone) => (uint)bone < (uint)bones.Length ? bones[bone] : Matrix4x4.Identity;
}

/// <summary>Vertices on their way through the skinning, in memory that is kept.</summary>
internal sealed class SkinnedVertices
{
    /// <summary>
    /// The arrays only grow and may be longer than the current mesh needs; the counts tell how much
    /// of them is valid.
    /// </summary>
    private Vector3[] _positions = [];
    private Vector3[] _normals = [];
    private Vector4[] _tangents = [];
    private int _positionCount;
    private int _normalCount;
    private int _tangentCount;

    /// <summary>
    /// To be fetched anew after CopyFrom, which may replace the array behind it.
    /// </summary>
    internal Span<Vector3> Positions => _positions.AsSpan(0, _positionCount);

    internal Span<Vector3> Normals => _normals.AsSpan(0, _normalCount);

    internal Span<Vector4> Tangents => _tangents.AsSpan(0, _tangentCount);

    internal void CopyFrom(Mesh source)
    {
        // An attribute that the source lacks gets a count of 0, whatever an earlier mesh left in
        // the array.
        Copy(source.Vertices, ref _positions, out _positionCount);
        Copy(source.Normals, ref _normals, out _normalCount);
        Copy(source.Tangents, ref _tangents, out _tangentCount);
    }

    internal void CopyTo(Mesh target)
    {
        // Attributes that the source lacked are handed over as empty spans.
        target.SetVertices(Positions);
        target.SetNormals(Normals);
        target.SetTangents(Tangents);
    }

    private static void Copy<T>(ReadOnlySpan<T> source, ref T[] target, out int count)
    {
        // The old content need not be kept, since the copy below overwrites all that the count
        // covers.
        if (target.Length < source.Length)
            target = new T[source.Length];
        source.CopyTo(target);
        count = source.Length;
    }
}
