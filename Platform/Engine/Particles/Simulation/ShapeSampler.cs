using System.Numerics;

namespace Engine.Particles;

/// <summary>Where a particle begins, its way at a speed of 1, and what its colour is multiplied by.</summary>
internal record struct Birthplace(Vector3 Position, Vector3 Direction)
{
    internal Vector4 Tint = Vector4.One;
}

/// <summary>Picks places on a system's shape, evenly over its length, area or volume.</summary>
internal sealed class ShapeSampler(ParticleSystem system, ParticleSpace space)
{
    private EmitterSurface? _surface;
    private bool _isStale = true;
    private Matrix4x4 _placeToEmitter;
    private Matrix4x4 _directionToEmitter;

    /// <summary>It is the surface of an object that does not turn with the emitter: it has turned against it in this frame.</summary>
    private bool _isElsewhere;
    private Matrix4x4 _ownerToEmitter;

    /// <summary>Sweeps over the shape before the stretch of time under way, and within it.</summary>
    private double _sweeps;
    private float _sweepsPerSecond;
    private float _stretch;

    /// <summary>About how far from the object, in the world, births can lie.</summary>
    internal float Reach
    {
        get
        {
            if (!Shape.Enabled)
                return 0;
            MarkStale(); // it is asked while the system takes no steps
            Refresh();
            float own = Shape.ShapeType switch
            {
                ParticleShapeType.Box => 1,
                ParticleShapeType.ConeVolume => MathF.Abs(Shape.Radius) + MathF.Abs(Shape.Length),
                _ when IsSurface => _surface!.Reach + MathF.Abs(Shape.NormalOffset),
                _ => MathF.Abs(Shape.Radius) + MathF.Abs(Shape.DonutRadius),
            };
            Bounds inEmitter = new Bounds(Vector3.Zero, new Vector3(own)).Transform(_placeToEmitter);
            return (inEmitter.Center.Length() + inEmitter.Extents.Length() + MathF.Abs(Shape.RandomPositionAmount)) * space.SizeScale;
        }
    }

    private ShapeModule Shape => system.Shape;

    private bool IsSurface => Shape.ShapeType is >= ParticleShapeType.Mesh and <= ParticleShapeType.SpriteRenderer;

    /// <summary>The settings by which births go along this kind of shape.</summary>
    private (ParticleSweepMode Mode, float Spread, ParticleCurve Speed) Sweeping =>
        IsSurface ? (Shape.MeshSpawnMode, Shape.MeshSpawnSpread, Shape.MeshSpawnSpeed)
        : Shape.ShapeType == ParticleShapeType.Edge ? (Shape.RadiusMode, Shape.RadiusSpread, Shape.RadiusSpeed)
        : (Shape.ArcMode, Shape.ArcSpread, Shape.ArcSpeed);

    internal void Restart() => (_sweeps, _stretch) = (0, 0);

    /// <summary>Settings, objects and meshes may have changed.</summary>
    internal void MarkStale() => _isStale = true;

    /// <summary>The next stretch of time begins.</summary>
    internal void Sweep(float seconds, float progress)
    {
        _sweeps = (_sweeps + (double)_sweepsPerSecond * _stretch) % 2;
        float speed = Sweeping.Speed.Evaluate(progress, 0.5f);
        (_sweepsPerSecond, _stretch) = (float.IsFinite(speed) ? speed : 0, seconds);
    }

    /// <summary>In the simulation space.</summary>
    /// <param name="moment">Seconds into the stretch.</param>
    /// <param name="burstSize">0 for a particle of no burst.</param>
    /// <param name="back">How much of the emitter's movement since the last frame it had yet to make: 1 for all of it.</param>
    internal Birthplace Sample(ref ParticleRandom random, float moment, int indexInBurst, int burstSize, float back)
    {
        var place = new Birthplace(Vector3.Zero, Vector3.UnitZ);
        if (Shape.Enabled)
        {
            Refresh();
            place = OnShape(Along(ref random, moment, indexInBurst, burstSize), ref random);
            Vector3 outwards = place.Position;
            place.Position = Vector3.Transform(place.Position, _placeToEmitter);
            place.Direction = Numbers.Direction(Vector3.TransformNormal(place.Direction, _directionToEmitter), Vector3.UnitZ);
            if (Shape.RandomDirectionAmount > 0)
                place.Direction = Turn(place.Direction, random.NextDirection(), Shape.RandomDirectionAmount);
            if (Shape.SphericalDirectionAmount > 0)
                place.Direction = Turn(place.Direction, Vector3.TransformNormal(outwards, _placeToEmitter), Shape.SphericalDirectionAmount);
            if (Shape.RandomPositionAmount > 0)
                place.Position += random.NextDirection() * (MathF.Cbrt(random.Next()) * Shape.RandomPositionAmount);
        }
        place.Position = Vector3.Transform(place.Position, space.EmitterToSpace);
        place.Direction = Vector3.TransformNormal(place.Direction, space.EmitterToSpace);
        if (space.IsTurning && !_isElsewhere)
        {
            Quaternion turn = Quaternion.Slerp(Quaternion.Identity, space.TurnBack, back);
            Vector3 middle = space.EmitterToSpace.Translation;
            place.Position = middle + Vector3.Transform(place.Position - middle, turn);
            place.Direction = Vector3.Transform(place.Direction, turn);
        }
        place.Position -= space.Travel * back;
        return place;
    }

    private static Vector3 Turn(Vector3 direction, Vector3 towards, float amount) =>
        Numbers.Direction(Vector3.Lerp(direction, Numbers.Direction(towards, direction), MathF.Min(amount, 1)), direction);

    private void Refresh()
    {
        if (!_isStale)
            return;
        _isStale = false;
        _directionToEmitter = Matrix4x4.CreateFromQuaternion(Rotation.FromEuler(Shape.Rotation));
        Matrix4x4 place = Matrix4x4.CreateScale(Shape.Scale) * _directionToEmitter;
        place.Translation = Shape.Position;
        Transform? owner = IsSurface ? (_surface ??= new EmitterSurface()).Follow(Shape) : null;
        _isElsewhere = false;
        if (owner != null && Matrix4x4.Invert(space.EmitterToWorld, out Matrix4x4 fromWorld))
        {
            const float rounding = 1e-3f;
            Matrix4x4 before = _ownerToEmitter;
            _ownerToEmitter = owner.LocalToWorld * fromWorld;
            _isElsewhere = Vector4.Distance(before.X, _ownerToEmitter.X) + Vector4.Distance(before.Y, _ownerToEmitter.Y) > rounding;
            _placeToEmitter = place * _ownerToEmitter;
            _directionToEmitter *= _ownerToEmitter;
        }
        else
        {
            _placeToEmitter = place * Matrix4x4.CreateScale(space.ShapeScale);
        }
    }

    /// <summary>From 0 to 1 along the arc, the edge or the surface.</summary>
    private float Along(ref ParticleRandom random, float moment, int indexInBurst, int burstSize)
    {
        (ParticleSweepMode mode, float spread, _) = Sweeping;
        double sweeps = _sweeps + (double)_sweepsPerSecond * moment;
        bool hasTwoEnds = Shape.ShapeType == ParticleShapeType.Edge || !IsSurface && Shape.Arc < 360;
        float along = mode switch
        {
            ParticleSweepMode.Loop => (float)(sweeps - Math.Floor(sweeps)),
            ParticleSweepMode.PingPong => 1 - (float)Math.Abs(sweeps - 2 * Math.Floor(sweeps / 2) - 1),
            ParticleSweepMode.BurstSpread when burstSize > 0 => (float)indexInBurst / Math.Max(hasTwoEnds ? burstSize - 1 : burstSize, 1),
            _ => random.Next(),
        };
        const float rounding = 1e-4f; // what lies on a step must not fall to the one before
        return spread > rounding ? MathF.Floor(along / spread + rounding) * MathF.Min(spread, 1) : along;
    }

    private Birthplace OnShape(float along, ref ParticleRandom random)
    {
        ShapeModule shape = Shape;
        if (IsSurface)
            return _surface!.Sample(along, shape, ref random);
        float angle = along * float.DegreesToRadians(Numbers.Within(shape.Arc, 0, 360));
        float inner = 1 - Numbers.Within(shape.RadiusThickness, 0, 1);
        switch (shape.ShapeType)
        {
            case ParticleShapeType.Sphere:
                Vector3 direction = random.NextDirection(angle);
                return new Birthplace(direction * (shape.Radius * MathF.Cbrt(float.Lerp(inner * inner * inner, 1, random.Next()))), direction);
            case ParticleShapeType.Box:
                return new Birthplace(InBox(ref random) / 2, Vector3.UnitZ);
            case ParticleShapeType.Edge:
                return new Birthplace(new Vector3((along * 2 - 1) * shape.Radius, 0, 0), Vector3.UnitY);
            default:
                return OnRoundShape(angle, MathF.Sqrt(float.Lerp(inner * inner, 1, random.Next())), ref random);
        }
    }

    /// <param name="share">Of the radius.</param>
    private Birthplace OnRoundShape(float angle, float share, ref ParticleRandom random)
    {
        ShapeModule shape = Shape;
        (float sin, float cos) = MathF.SinCos(angle);
        var outwards = new Vector3(cos, sin, 0);
        Vector3 direction, position = outwards * (shape.Radius * share);
        switch (shape.ShapeType)
        {
            case ParticleShapeType.Circle:
                return new Birthplace(position, outwards);
            case ParticleShapeType.Donut:
                (sin, cos) = MathF.SinCos(random.Next() * MathF.Tau);
                direction = outwards * cos + Vector3.UnitZ * sin;
                return new Birthplace(outwards * shape.Radius + direction * (shape.DonutRadius * share), direction);
            case ParticleShapeType.Cone or ParticleShapeType.ConeVolume:
                (sin, cos) = MathF.SinCos(float.DegreesToRadians(Numbers.Within(shape.Angle, 0, 90)) * share);
                direction = outwards * sin + Vector3.UnitZ * cos;
                return new Birthplace(shape.ShapeType == ParticleShapeType.Cone ? position : position + direction * (shape.Length * random.Next()), direction);
            default:
                return new Birthplace(Vector3.Zero, Vector3.UnitZ);
        }
    }

    /// <summary>From -1 to 1 on each axis, in the walls that the thickness leaves.</summary>
    private Vector3 InBox(ref ParticleRandom random)
    {
        const float thinnest = 1e-5f;
        Vector3 wall = Vector3.MinNumber(Vector3.MaxNumber(Shape.BoxThickness, new Vector3(thinnest) / Vector3.Abs(Shape.Scale)), Vector3.One);
        Vector3 hollow = Vector3.One - wall;

        // Three pairs of slabs that do not overlap: those across x are whole, the others lie between the earlier ones.
        var volumes = new Vector3(wall.X, hollow.X * wall.Y, hollow.X * hollow.Y * wall.Z);
        float pick = random.Next() * Vector3.Sum(volumes);
        int across = pick < volumes.X ? 0 : pick < volumes.X + volumes.Y ? 1 : 2;
        Vector3 place = default;
        for (int axis = 0; axis < 3; axis++)
        {
            float value = random.NextSigned();
            place[axis] = axis < across ? value * hollow[axis] : axis > across ? value : MathF.CopySign(hollow[axis], value) + value * wall[axis];
        }
        return place;
    }
}
