using System.Numerics;
using Engine.Particles;

namespace Engine;

/// <summary>Draws the particles of the system beside it as billboards, the furthest first, in one draw.</summary>
[SingleComponent]
public sealed class ParticleSystemRenderer : EffectRenderer
{
    /// <summary>So often the particles of one system may fill the picture. What lies behind that many would only cost time.</summary>
    private const int MostLayers = 256;

    /// <summary>Layers are counted at one particle of so many, which stands for the others.</summary>
    private const int CountedOneIn = 16;

    private static Material? s_plain;
    private ParticleSystem? _system;

    /// <summary>For so many particles the mesh has its indices and texture coordinates, which never change.</summary>
    private int _preparedQuads;

    /// <summary>Draws each particle out along its way of so many seconds, as sparks look to the eye. 0 leaves it as it is.</summary>
    [field: Serialized]
    public float Stretch { get; set; }

    internal override Material? FallbackMaterial => PlainMaterial(ref s_plain, isRound: true);

    private ParticleSystem? System
    {
        get
        {
            if (_system == null)
                _system = GetComponent<ParticleSystem>();
            return _system;
        }
    }

    private protected override Bounds ComputeBounds()
    {
        var bounds = new Bounds(Transform.Position, Vector3.Zero);
        ParticleSystem? system = System;
        if (system == null)
            return bounds;
        ParticleSimulation simulation = system.Simulation;
        if (system.ParticleCount > 0)
        {
            const float diagonal = 1.42f;
            bounds = simulation.Bounds with { Extents = simulation.Bounds.Extents + new Vector3(simulation.LargestSpeed * MathF.Abs(Stretch)) };
            bounds = bounds.Transform(simulation.Space.ToWorld);
            bounds.Extents += new Vector3(simulation.LargestRadius * system.OverLifetime.LargestSize * simulation.Space.SizeScale * diagonal);
        }

        // One that waits to be seen must count as seen wherever its particles would get if it ran.
        if (system.WaitsForView && simulation.Emitter.Reach(Stretch) is < float.MaxValue and var reach)
            bounds.Encapsulate(new Bounds(Transform.Position, new Vector3(reach)));
        return bounds;
    }

    private protected override void Build(Mesh mesh, in EffectView view)
    {
        ParticleSystem? system = System;
        ReadOnlySpan<int> drawn = system != null && system.ParticleCount > 0 ? ChooseDrawn(system, view) : [];
        MeshMemory memory = mesh.Rewrite(drawn.Length * 4, drawn.Length * 6);
        if (drawn.IsEmpty)
            return;
        PrepareQuads(memory, drawn.Length);

        ReadOnlySpan<Particle> particles = system!.Simulation.Particles;
        ParticleSpace space = system.Simulation.Space;
        LifetimeModule overLifetime = system.OverLifetime;
        Matrix4x4 toWorld = space.ToWorld;
        Matrix4x4 facing = Axes(view.Right, view.Up, view.Forward, space.SizeScale);
        Matrix4x4 aligned = Axes(toWorld.X.AsVector3(), toWorld.Y.AsVector3(), toWorld.Z.AsVector3(), space.SizeScale);
        float stretch = Stretch;
        int vertex = 0;
        foreach (int index in drawn)
        {
            ref readonly Particle particle = ref particles[index];
            (Vector4 tint, float size) = overLifetime.At(particle.Age);
            ref readonly Matrix4x4 axes = ref particle.IsAligned ? ref aligned : ref facing;
            Vector3 middle = Vector3.Transform(particle.Position, toWorld);
            Vector3 right = Vector3.TransformNormal(particle.Right, axes) * size, up = Vector3.TransformNormal(particle.Up, axes) * size;
            if (stretch != 0)
                (middle, right, up) = DrawOut(middle, right, up, Vector3.TransformNormal(particle.Velocity, toWorld) * stretch, view);

            Span<Vector3> corners = memory.Positions.Slice(vertex, 4);
            corners[0] = middle - right - up;
            corners[1] = middle - right + up;
            corners[2] = middle + right + up;
            corners[3] = middle + right - up;
            Span<Color32> colors = memory.Colors.Slice(vertex, 4);
            colors[0] = colors[1] = colors[2] = colors[3] = ToBytes(particle.Color * tint);
            vertex += 4;
        }
    }

    /// <summary>Indices of particles, the furthest first.</summary>
    private static ReadOnlySpan<int> ChooseDrawn(ParticleSystem system, in EffectView view)
    {
        ReadOnlySpan<Particle> particles = system.Simulation.Particles;
        ParticleSpace space = system.Simulation.Space;
        Matrix4x4 toWorld = space.ToWorld;
        Vector3 depthAxis = Vector3.TransformNormal(view.Forward, Matrix4x4.Transpose(toWorld));
        ReadOnlySpan<int> order = DepthOrder.FurthestFirst(particles, depthAxis, system.Simulation.Bounds);

        // From the nearest on, for as long as the rest could still pass the limit.
        float layers = 0;
        for (int left = order.Length; layers + left > MostLayers && left > 0; left -= CountedOneIn)
        {
            ref readonly Particle particle = ref particles[order[left - 1]];
            (_, float size) = system.OverLifetime.At(particle.Age);
            Vector2 halfSize = new Vector2(particle.Right.Length(), particle.Up.Length()) * MathF.Abs(size * space.SizeScale);
            layers += CountedOneIn * view.Cover(Vector3.Transform(particle.Position, toWorld), halfSize);
            if (layers > MostLayers)
                return order[left..];
        }
        return order;
    }

    private static Matrix4x4 Axes(Vector3 x, Vector3 y, Vector3 z, float length) => Matrix4x4.Create(
        new Vector4(Numbers.Direction(x, default) * length, 0),
        new Vector4(Numbers.Direction(y, default) * length, 0),
        new Vector4(Numbers.Direction(z, default) * length, 0),
        Vector4.UnitW);

    /// <summary>Lays the billboard along the way behind it, as the camera sees that.</summary>
    private static (Vector3 Middle, Vector3 Right, Vector3 Up) DrawOut(Vector3 middle, Vector3 right, Vector3 up, Vector3 way, in EffectView view)
    {
        Vector3 toEye = Numbers.Direction(view.ToEye(middle), -view.Forward);
        Vector3 side = Numbers.Direction(Vector3.Cross(way, toEye), view.Up);
        return (middle - way / 2, Vector3.Cross(toEye, side) * right.Length() + way / 2, side * up.Length());
    }

    private void PrepareQuads(in MeshMemory memory, int count)
    {
        for (; _preparedQuads < count; _preparedQuads++)
        {
            int first = _preparedQuads * 4;
            ((ReadOnlySpan<Vector2>)[Vector2.Zero, Vector2.UnitY, Vector2.One, Vector2.UnitX]).CopyTo(memory.TexCoords[first..]);
            ((ReadOnlySpan<int>)[first, first + 1, first + 2, first, first + 2, first + 3]).CopyTo(memory.Indices[(_preparedQuads * 6)..]);
        }
    }
}
