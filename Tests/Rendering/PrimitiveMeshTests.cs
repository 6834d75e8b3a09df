/*
 * Checks the meshes of the primitive kinds listed in the test data. The size of the bounds must
 * match, and then the index list is walked three at a time to compare the side each triangle faces
 * with the normals at its corners.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class PrimitiveMeshTests
{
    [Theory]
    [InlineData(PrimitiveKind.Cube, 1, 1, 1)]
    [InlineData(PrimitiveKind.Sphere, 1, 1, 1)]
    [InlineData(PrimitiveKind.Capsule, 1, 2, 1)]
    [InlineData(PrimitiveKind.Cylinder, 1, 2, 1)]
    [InlineData(PrimitiveKind.Plane, 10, 0, 10)]
    [InlineData(PrimitiveKind.Quad, 1, 1, 0)]
    public void Triangles_face_the_way_their_normals_point(PrimitiveKind kind, float width, float height, float depth)
    {
        Mesh mesh = PrimitiveMeshes.Get(kind);
        // Plane and Quad have one side of zero length, so this also proves that they are flat.
        Assert.True((new Vector3(width, height, depth) - mesh.Bounds.Size).Length() < 0.001f, mesh.Bounds.ToString());
        ReadOnlySpan<int> indices = mesh.Indices;
        for (int i = 0; i < indices.Length; i += 3)
        {
            Vector3 a = mesh.Vertices[indices[i]];
            Vector3 b = mesh.Vertices[indices[i + 1]];
            Vector3 c = mesh.Vertices[indices[i + 2]];

            // Clockwise as seen from the front, in a left-handed world.
            Vector3 front = Vector3.Cross(b - a, c - a);
            // The cross product is twice the triangle's area in length. A collapsed triangle gives
            // nearly zero, and its dot product below could not be relied on to be positive.
            if (front.LengthSquared() < 1e-10f)
                continue; // at the poles
            // Only the sign of the dot product counts, so the sum serves without being divided by
            // three.
            Vector3 normal = mesh.Normals[indices[i]] + mesh.Normals[indices[i + 1]] + mesh.Normals[indices[i + 2]];
            Assert.True(Vector3.Dot(front, normal) > 0, $"triangle {i / 3} of {kind} looks inward");
            Vector4 tangent = mesh.Tangents[indices[i]];
            Assert.True(MathF.Abs(Vector3.Dot(new Vector3(tangent.X, tangent.Y, tangent.Z), mesh.Normals[indices[i]])) < 0.01f);
        }
    }
}
