/*
 * Checks where the shape module of a particle system places births and which way it sends them. A
 * table gives each shape a factory, a rule for single births and the share that must fall into a
 * part; one theory emits 4000 particles for an entry and checks both. Two more tests follow births
 * along an arc and from a mesh that changes while the system runs. The system and its particles
 * come from the base class.
 */
using System.Numerics;
using Engine;
using Engine.Particles;
using Xunit;

namespace Tests.Particles;

public sealed class ShapeTests : ParticleTest
{
    private const float Near = 2e-3f;

    /// <summary>For each shape: what holds for every birth, and a part of it with the share of births that it must get.</summary>
    private static readonly Dictionary<string, (Func<ShapeModule> Shape, Func<Vector3, Vector3, bool> Holds, Func<Vector3, bool> Part, float Share)> Cases = new()
    {
        ["ball"] = (() => new() { ShapeType = ParticleShapeType.Sphere, Radius = 2 }, (p, d) => p.Length() < 2 + Near && Along(p, d), p => p.Length() < 1, 1 / 8f),
        ["half shell"] = (
            () => new() { ShapeType = ParticleShapeType.Sphere, RadiusThickness = 0, Arc = 180 }, (p, _) => Is(p.Length(), 1) && p.Y > -Near, p => p.Z > 0.5f, 1 / 4f),
        ["cone"] = (() => new() { Angle = 30 }, (p, d) => Is(p.Z, 0) && Is(d.Z, MathF.Cos(p.Length() * MathF.PI / 6)), p => p.Length() < 0.5f, 1 / 4f),
        ["cone volume"] = (() => new() { ShapeType = ParticleShapeType.ConeVolume, Angle = 0, Length = 4 }, (p, _) => p.Z is > -Near and < 4 + Near, p => p.Z < 1, 1 / 4f),
        ["box"] = (
            () => new() { ShapeType = ParticleShapeType.Box, Scale = new(2, 4, 6), Position = new(0, 2, 0) },
            (p, d) => new Bounds(new(0, 2, 0), new(1, 2, 3 + Near)).Contains(p) && Is(d.Z, 1), p => p is { X: > 0, Y: < 1 }, 1 / 8f),
        ["box walls"] = (
            () => new() { ShapeType = ParticleShapeType.Box, Scale = new(2, 2, 8), BoxThickness = Vector3.Zero },
            (p, _) => Is(Numbers.Largest(p / new Vector3(1, 1, 4)), 1), p => MathF.Abs(p.Z) > 4 - Near, 8 / 72f),
        ["ring on the ground"] = (
            () => new() { ShapeType = ParticleShapeType.Circle, RadiusThickness = 0.5f, Rotation = new(90, 0, 0) },
            (p, d) => Is(p.Y, 0) && p.Length() > 0.5f - Near && Along(p, d), p => p.Length() < 0.75f, (0.5625f - 0.25f) / 0.75f),
        ["donut"] = (
            () => new() { ShapeType = ParticleShapeType.Donut, Radius = 3, DonutRadius = 0.5f, RadiusThickness = 0 },
            (p, _) => Is(float.Hypot(float.Hypot(p.X, p.Y) - 3, p.Z), 0.5f), p => p is { X: > 0, Z: > 0 }, 1 / 4f),
        ["edge in steps"] = (() => new() { ShapeType = ParticleShapeType.Edge, Radius = 2, RadiusSpread = 0.25f }, (p, d) => Is(p.X, MathF.Round(p.X)) && Is(d.Y, 1), p => Is(p.X, 1), 1 / 4f),
        ["all ways"] = (() => new() { Radius = 0, RandomDirectionAmount = 1, RandomPositionAmount = 2 }, (p, d) => p.Length() < 2 + Near && Is(d.Length(), 1), p => p.Length() < 1, 1 / 8f),
        ["outwards"] = (() => new() { ShapeType = ParticleShapeType.Box, SphericalDirectionAmount = 1 }, Along, p => p.X > 0, 1 / 2f),
        ["triangles"] = (() => OnMesh(ParticleMeshShapeType.Triangle), (p, d) => Is(p.Z, -0.5f) && Is(d.Z, -1), p => p.X < 0, 1 / 5f),
        ["edges"] = (() => OnMesh(ParticleMeshShapeType.Edge), (p, _) => Is(p.Y, 0) || Is(p.X, 0) || Is(p.X, -2) || Is(p.X + p.Y, 2) || Is(p.X + p.Y, -1), p => p.X < -0.5f, 1 / 3f),
        ["vertices of a part"] = (() => OnMesh(ParticleMeshShapeType.Vertex, part: 1), (p, _) => p.X > -Near && Is(p.X % 2, 0), p => p.Y > 1, 1 / 3f),
        ["part that is not there"] = (() => OnMesh(ParticleMeshShapeType.Triangle, part: 9), (p, d) => Is(p.Length(), 0) && Is(d.Z, 1), _ => true, 1),
        ["mesh renderer"] = (
            () => new() { ShapeType = ParticleShapeType.MeshRenderer, MeshRenderer = Above<MeshRenderer>(r => r.GameObject.AddComponent<MeshFilter>()!.SharedMesh = TwoTriangles()) },
            (p, _) => p.Y > 10 - Near, p => p.X < -0.5f, 1 / 2f),
        ["skinned mesh renderer"] = (
            () => new() { ShapeType = ParticleShapeType.SkinnedMeshRenderer, SkinnedMeshRenderer = Above<SkinnedMeshRenderer>(r => r.SharedMesh = TwoTriangles()) },
            (p, _) => p.Y > 10 - Near, p => p.X < -0.5f, 1 / 2f),
        ["sprite renderer"] = (
            () => new()
            {
                ShapeType = ParticleShapeType.SpriteRenderer,
                MeshShapeType = ParticleMeshShapeType.Triangle,
                SpriteRenderer = Above<SpriteRenderer>(r => r.Sprite = Sprite.Create(new Texture2D(4, 4), new Rect(0, 0, 4, 2), Vector2.Zero, 1, meshType: SpriteMeshType.FullRect)),
            },
            (p, _) => new Bounds(new(2, 11, 0), new(2, 1, Near)).Contains(p), p => p.X < 1, 1 / 4f),
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Births_lie_evenly_on_the_shape(string name)
    {
        // The table holds only factories, so meshes and renderers are made here, within the
        // running test, and not when the class is initialised.
        var (shape, holds, part, share) = Cases[name];
        System.Shape = shape();
        (Main.MaxParticles, Main.StartSpeed) = (4000, 1);
        EmitOnly(4000);
        // A frame this short leaves a particle within a millionth of a metre of its birth, and the
        // start speed of 1 makes its velocity usable as a unit direction.
        MainLoop.RunFrame(1e-6f);
        Assert.All(Particles, particle => Assert.True(holds(particle.Position, particle.Velocity), $"{particle.Position} {particle.Velocity}"));
        // Shares are worked out from volumes, areas, lengths or counts: in the ball half the
        // radius holds (1/2)³ = 1/8, and of the box walls the two ends have 2 · 2 · 2 = 8 of 8 + 4
        // · 16 = 72. With 4000 births the standard deviation is at most 0.008, so 0.025 is about
        // three of them.
        Assert.Equal(share, Places.Count(part) / 4000f, 0.025);
    }

    [Theory]
    [InlineData(ParticleSweepMode.Loop, 100, new[] { 30, 60, 90, 20 })]
    [InlineData(ParticleSweepMode.PingPong, 100, new[] { 30, 60, 90, 80 })]
    [InlineData(ParticleSweepMode.BurstSpread, 90, new[] { 0, 30, 60, 90 })]
    [InlineData(ParticleSweepMode.BurstSpread, 360, new[] { 0, 90, 180, 270 })]
    public void Births_go_along_the_arc_by_its_mode(ParticleSweepMode mode, float arc, int[] degrees)
    {
        System.Shape = new() { ShapeType = ParticleShapeType.Circle, Arc = arc, ArcMode = mode, ArcSpeed = 3 };
        // A burst includes both ends of an open arc, 0 to 90 in steps of 30. On a full circle the
        // end would fall on the start, so the step is 360 / 4 = 90.
        if (mode == ParticleSweepMode.BurstSpread)
            EmitOnly(4);
        // Three sweeps a second over 100° make 30° in 0.1 s, the gap between births that the
        // expected angles imply. The fourth would be at 120°, which Loop turns into 20° and
        // PingPong into 80°. At 0.44 s it is born and a fifth is not.
        Frames.Run(0.44f);
        // Atan2 gives -180 to 180; adding 360 before the remainder turns -90 into 270. The order
        // of births counts too.
        Assert.Equal(degrees, Places.Select(static p => (int)MathF.Round(float.RadiansToDegrees(MathF.Atan2(p.Y, p.X)) + 360) % 360));
    }

    [Fact]
    public void A_mesh_tints_its_particles_and_may_change_or_go()
    {
        System.Shape = OnMesh(ParticleMeshShapeType.Triangle);
        Frames.Run(0.15f, 20);
        System.Shape.Mesh!.SetColors([.. Enumerable.Repeat(new Color32(255, 0, 0), 6)]);
        Frames.Run(0.1f);
        EngineObject.DestroyImmediate(System.Shape.Mesh);
        Frames.Run(0.1f);
        // One birth falls into each run. Green and the speed along Z tell them apart: untinted
        // along the normals at -Z, red along them, then, with the mesh destroyed, untinted along
        // +Z.
        Assert.Equal([(1f, -5f), (0f, -5f), (1f, 5f)], Particles.Select(static p => (p.Color.Y, p.Velocity.Z)));
    }

    private static bool Is(float value, float expected) => MathF.Abs(value - expected) < Near;

    /// <summary>
    /// For a direction of length 1 the dot product reaches the length of the place only if both
    /// point the same way. At the origin any direction passes.
    /// </summary>
    private static bool Along(Vector3 place, Vector3 direction) => Is(Vector3.Dot(place, direction), place.Length());

    private static ShapeModule OnMesh(ParticleMeshShapeType kind, int? part = null) => new()
    {
        ShapeType = ParticleShapeType.Mesh, Mesh = TwoTriangles(), MeshShapeType = kind, NormalOffset = 0.5f,
        UseMeshMaterialIndex = part != null, MeshMaterialIndex = part ?? 0,
    };

    /// <summary>A part each; the second is twice as long.</summary>
    private static Mesh TwoTriangles()
    {
        var mesh = new Mesh();
        // Wound so that the normals point to -Z. The areas are 0.5 and 2, hence 1/5 of the births
        // on the first triangle, while its edges are 1/3 of the whole length.
        mesh.SetVertices([new(-2, 0, 0), new(-2, 1, 0), new(-1, 0, 0), new(0, 0, 0), new(0, 2, 0), new(2, 0, 0)]);
        mesh.SetIndices([0, 1, 2]);
        mesh.SetIndices([3, 4, 5], subMesh: 1);
        return mesh;
    }

    private static T Above<T>(Action<T> fill) where T : Renderer
    {
        T renderer = new GameObject("above").AddComponent<T>()!;
        renderer.Transform.Position = new Vector3(0, 10, 0);
        fill(renderer);
        return renderer;
    }
}
