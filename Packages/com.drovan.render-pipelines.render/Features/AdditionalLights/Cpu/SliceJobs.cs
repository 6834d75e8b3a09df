using System.Numerics;
using System.Runtime.Intrinsics;
using Engine;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Takes the sorted lights apart into what the tests of the slices read.</summary>
public struct LightExtractionJob : IParallelJob
{
    public NativeArray<LightBuffer> lights;
    public NativeArray<LightType> lightTypes;
    public NativeArray<float> radiuses;
    public NativeArray<Vector3> directions;
    public NativeArray<Vector3> positions;
    public NativeArray<float> coneRadiuses;

    public readonly void Execute(int index)
    {
        ref readonly LightBuffer light = ref lights[index];
        var type = (LightType)light.lightType;
        lightTypes[index] = type == LightType.Spot && !light.IsCone ? LightType.Point : type;
        radiuses[index] = light.range;
        directions[index] = light.lightDir;
        positions[index] = light.lightPos;
        coneRadiuses[index] = light.range * MathF.Tan(float.DegreesToRadians(light.spotAngle / 2));
    }
}

/// <summary>Finds the lights that touch each column, or each row, of the view: a bit for each sorted light.</summary>
public struct SliceCullingJob : IParallelJob
{
    /// <summary>The share of the view that one slice takes.</summary>
    public float scale;

    public Vector3 viewOrigin;
    public Vector3 viewForward;

    /// <summary>Across the slices and along them, to the edge of the view at depth 1.</summary>
    public Vector3 viewRight;
    public Vector3 viewUp;

    public NativeArray<LightType> lightTypes;
    public NativeArray<float> radiuses;
    public NativeArray<Vector3> directions;
    public NativeArray<Vector3> positions;
    public NativeArray<float> coneRadiuses;
    public int lightsPerTile;

    /// <summary>Zeros to begin with.</summary>
    public NativeArray<uint> sliceLightMasks;

    public readonly record struct Plane(Vector3 normal, float distanceToOrigin);

    public readonly record struct Sphere(Vector3 center, float radius);

    public readonly record struct Cone(Vector3 tip, Vector3 direction, float height, float radius);

    public static Plane ComputePlane(Vector3 p0, Vector3 p1, Vector3 p2)
    {
        Vector3 normal = Vector3.Normalize(Vector3.Cross(p1 - p0, p2 - p0));
        return new Plane(normal, Vector3.Dot(normal, p0));
    }

    public static bool SphereBehindPlane(in Sphere sphere, in Plane plane) =>
        Vector3.Dot(sphere.center, plane.normal) - plane.distanceToOrigin < -sphere.radius;

    public static bool PointBehindPlane(Vector3 p, in Plane plane) => Vector3.Dot(p, plane.normal) - plane.distanceToOrigin < 0;

    /// <summary>It is when its tip is, and the point of its base that lies furthest along the plane's normal.</summary>
    public static bool ConeBehindPlane(in Cone cone, in Plane plane)
    {
        if (!PointBehindPlane(cone.tip, plane))
            return false;
        Vector3 across = Vector3.Cross(Vector3.Cross(plane.normal, cone.direction), cone.direction);
        Vector3 toRim = -across / MathF.Max(across.Length(), 1e-6f);
        return PointBehindPlane(cone.tip + cone.direction * cone.height + toRim * cone.radius, plane);
    }

    public readonly void Execute(int index)
    {
        Vector3 start = viewForward + (2 * scale * index - 1) * viewRight;
        Vector3 end = viewForward + (2 * scale * (index + 1) - 1) * viewRight;
        Plane left = ThroughEye(start + viewUp, start - viewUp);
        Plane right = ThroughEye(end - viewUp, end + viewUp);

        Span<uint> mask = sliceLightMasks.AsSpan().Slice(index * (lightsPerTile / 32), lightsPerTile / 32);
        int count = Math.Min(lightTypes.Length, lightsPerTile);
        for (int light = 0; light < count; light++)
        {
            if (ContainsLight(left, right, light))
                mask[light / 32] |= 1u << light % 32;
        }
    }

    /// <summary>Both normals point into the slice.</summary>
    public readonly bool ContainsLight(in Plane leftPlane, in Plane rightPlane, int lightIndex)
    {
        var sphere = new Sphere(positions[lightIndex], radiuses[lightIndex]);
        if (SphereBehindPlane(sphere, leftPlane) || SphereBehindPlane(sphere, rightPlane))
            return false;
        if (lightTypes[lightIndex] != LightType.Spot)
            return true;
        var cone = new Cone(sphere.center, directions[lightIndex], sphere.radius, coneRadiuses[lightIndex]);
        return !ConeBehindPlane(cone, leftPlane) && !ConeBehindPlane(cone, rightPlane);
    }

    /// <summary>From directions and not from points, which lose their precision far from the world's origin.</summary>
    private readonly Plane ThroughEye(Vector3 first, Vector3 second)
    {
        Vector3 normal = ComputePlane(Vector3.Zero, first, second).normal;
        return new Plane(normal, Vector3.Dot(normal, viewOrigin));
    }
}

/// <summary>A tile has the lights that touch both its row and its column. One item a row.</summary>
public struct SliceCombineJob : IParallelJob
{
    public Vector2Int tileResolution;
    public int wordsPerTile;

    /// <summary>Of the rows.</summary>
    public NativeArray<uint> sliceLightMasksH;

    /// <summary>Of the columns.</summary>
    public NativeArray<uint> sliceLightMasksV;

    /// <summary>Tile after tile, in rows from the bottom up, where a tile has a multiple of four words.</summary>
    public NativeArray<Vector128<uint>> lightMasks;

    /// <summary>The same where it has one.</summary>
    public NativeArray<uint> lightMasks1;

    public readonly void Execute(int idY)
    {
        int row = idY * wordsPerTile;
        for (int x = 0; x < tileResolution.X; x++)
        {
            (int tile, int column) = (idY * tileResolution.X + x, x * wordsPerTile);
            if (wordsPerTile == 1)
            {
                lightMasks1[tile] = GetMask(row, column, 0, 0);
                continue;
            }
            for (int word = 0; word < wordsPerTile; word += 4)
            {
                lightMasks[(tile * wordsPerTile + word) / 4] = Vector128.Create(
                    GetMask(row, column, word, 0), GetMask(row, column, word, 1), GetMask(row, column, word, 2), GetMask(row, column, word, 3));
            }
        }
    }

    public readonly uint GetMask(int baseIndexH, int baseIndexV, int wordIndex, int offset) =>
        sliceLightMasksH[baseIndexH + wordIndex + offset] & sliceLightMasksV[baseIndexV + wordIndex + offset];
}
