using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

public sealed class MeshColliderTests : PhysicsTest
{
    private readonly Mesh _mesh = new();

    /// <summary>A square of 10 x 10 metres, looking up, of 2 x 10 x 10 triangles; higher by a ramp from x = 3 on.</summary>
    private MeshCollider AddGround(float ramp = 0)
    {
        var vertices = new List<Vector3>();
        var coordinates = new List<Vector2>();
        var indices = new List<int>();
        for (int z = 0; z <= 10; z++)
        {
            for (int x = 0; x <= 10; x++)
            {
                vertices.Add(new Vector3(x - 5, MathF.Max(x - 8, 0) * ramp, z - 5));
                coordinates.Add(new Vector2(x, z) / 10);
                if (x == 10 || z == 10)
                    continue;
                int first = z * 11 + x;
                indices.AddRange([first, first + 11, first + 1, first + 1, first + 11, first + 12]);
            }
        }
        _mesh.SetVertices([.. vertices]);
        _mesh.SetTexCoords(0, [.. coordinates]);
        _mesh.SetIndices([.. indices]);
        var ground = Add("ground", Vector3.Zero).AddComponent<MeshCollider>()!;
        ground.SharedMesh = _mesh;
        return ground;
    }

    [Fact]
    public void A_hit_tells_where_on_the_mesh_it_is()
    {
        MeshCollider ground = AddGround();
        ground.Transform.LocalScale = new Vector3(2);
        Assert.True(Scene.Raycast(new Vector3(3, 5, -4.5f), -Vector3.UnitY, out RaycastHit hit));
        AssertNear(5, hit.Distance);
        AssertNear(Vector3.UnitY, hit.Normal);
        AssertNear(0.65f, hit.TextureCoordinate.X);
        AssertNear(0.275f, hit.TextureCoordinate.Y);
        Assert.Equal(2u * (2 * 10 + 6), hit.FaceIndex & ~1u);

        Assert.False(Scene.Raycast(new Vector3(3, -5, -4.5f), Vector3.UnitY, out _)); // from behind
        Assert.True(Scene.SphereCast(new Vector3(0, 5, 0), 1, -Vector3.UnitY, out RaycastHit swept));
        AssertNear(4, swept.Distance);
        AssertNear(Vector3.UnitY, swept.Normal);
        AssertNear(new Vector3(0, 0, 0), ground.ClosestPoint(new Vector3(0, 3, 0)));
        Assert.Single(Scene.OverlapSphere(new Vector3(0, 0.5f, 0), 1));

        ground.SharedMesh = null;
        Assert.False(Scene.Raycast(new Vector3(3, 5, -4.5f), -Vector3.UnitY, out _));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Things_slide_over_the_edges_between_triangles(bool isBox)
    {
        AddGround();
        Collider slider = isBox ? AddBox(new Vector3(-4, 0.5f, 0.2f), Vector3.One) : AddSphere(new Vector3(-4, 0.5f, 0.2f), 0.5f);
        var body = slider.GameObject.AddComponent<Rigidbody>()!;
        body.Velocity = new Vector3(6, 0, 0);
        float highest = 0;
        for (int i = 0; i < 60; i++)
        {
            Step(1);
            highest = MathF.Max(highest, body.Position.Y);
            Assert.True(body.Position.Y > 0.48f);
        }
        AssertNear(0.5f, highest, 0.01f);
        AssertNear(0.2f, body.Position.Z, 0.05f);
        Assert.True(body.Position.X > -1.5f);
    }

    [Fact]
    public void A_convex_mesh_falls_and_rests_like_a_solid()
    {
        AddGround();
        var mesh = new Mesh();
        mesh.SetVertices([new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1), new(0, 1, 0)]);
        mesh.SetIndices([0, 4, 1, 1, 4, 2, 2, 4, 3, 3, 4, 0, 0, 1, 2, 0, 2, 3]);
        var pyramid = Add("pyramid", new Vector3(0.3f, 1, 0.3f)).AddComponent<MeshCollider>()!;
        pyramid.Convex = true;
        pyramid.SharedMesh = mesh;
        var body = pyramid.GameObject.AddComponent<Rigidbody>()!;
        AssertNear(new Vector3(0, 0.25f, 0), body.CenterOfMass);
        Step(120);
        Assert.True(body.IsSleeping);
        AssertNear(0, body.Position.Y, 0.01f);
        AssertNear(Vector3.UnitY, body.Transform.Up, 0.01f);
    }

    [Fact]
    public void A_character_walks_over_a_mesh()
    {
        AddGround(ramp: 0.5f);
        var character = Add("character", new Vector3(0.1f, 1.08f, 0.1f)).AddComponent<CharacterController>()!;
        for (int i = 0; i < 90; i++)
            character.Move(new Vector3(0.05f, -0.03f, 0));
        Assert.True(character.IsGrounded);
        AssertNear(4.6f, character.Transform.Position.X, 0.02f);
        AssertNear(1.08f + 0.8f, character.Transform.Position.Y, 0.1f);
    }
}
