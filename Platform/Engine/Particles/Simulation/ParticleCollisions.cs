using System.Numerics;

namespace Engine.Particles;

/// <summary>The flight of particles that bounce off planes or off the scene. It is worked out in the world.</summary>
internal sealed class ParticleCollisions(ParticleSpace space)
{
    private const int MostHitsInAStep = 3;
    private const int MostHitsOfARay = 16;

    /// <summary>The least that a particle stays from a surface, so that its next ray starts outside.</summary>
    private const float Skin = 0.001f;

    /// <summary>A particle that comes slower than this lies or slides on the surface.</summary>
    private const float RestingSpeed = 0.05f;

    /// <summary>What lying on a surface costs, at any frame rate.</summary>
    private const float RestingHitsPerSecond = 30;

    private readonly List<Plane> _planes = [];
    private CollisionModule _settings = null!;

    internal bool AreOn { get; private set; }

    /// <summary>Once a frame.</summary>
    internal void Prepare(CollisionModule settings)
    {
        (_settings, AreOn) = (settings, settings.Enabled);
        _planes.Clear();
        if (!AreOn)
            return;
        foreach (Transform? plane in settings.Planes)
        {
            if (plane != null)
                _planes.Add(Through(plane.Position, plane.Up));
        }
    }

    /// <returns>Whether the particle lives on.</returns>
    internal bool Fly(ref Particle particle, Vector3 gravity, float seconds)
    {
        Vector3 from = Vector3.Transform(particle.Position, space.ToWorld), velocity = Vector3.TransformNormal(particle.Velocity, space.ToWorld);
        gravity = Vector3.TransformNormal(gravity, space.ToWorld);
        float radius = float.MaxNumber(particle.Radius * space.SizeScale * _settings.RadiusScale, Skin);
        Vector3 endVelocity = velocity + gravity * seconds, to = from + (velocity + endVelocity) * (seconds / 2);
        if (!Numbers.IsFinite(from) || !Numbers.IsFinite(to))
            return false;

        int hits = 0;
        while (FindHit(from, to, radius, out Plane surface, out float share))
        {
            if (++hits > MostHitsInAStep)
            {
                (to, endVelocity) = (from, Vector3.Zero); // wedged in
                break;
            }
            share = ShareOnParabola(Plane.DotCoordinate(surface, from), Vector3.Dot(surface.Normal, velocity) * seconds, Plane.DotCoordinate(surface, to), share);
            Vector3 arriving = Vector3.Lerp(velocity, endVelocity, share);
            from += (velocity + arriving) * (seconds * share / 2);
            from -= surface.Normal * MathF.Min(Plane.DotCoordinate(surface, from), 0);
            velocity = arriving;
            if (!Rebound(ref particle, ref velocity, surface.Normal, seconds))
                return false;

            seconds *= 1 - share;
            endVelocity = velocity + gravity * seconds;
            to = from + (velocity + endVelocity) * (seconds / 2);
            if (Plane.DotCoordinate(surface, to) is < 0 and var depth)
            {
                // The bounce is too small to last to the end of the step: it slides.
                to -= surface.Normal * depth;
                endVelocity -= surface.Normal * MathF.Min(Vector3.Dot(endVelocity, surface.Normal), 0);
            }
        }

        // Only the change goes back into the space, so that rounding does not add up over the frames.
        particle.Position += Vector3.TransformNormal(to - Vector3.Transform(particle.Position, space.ToWorld), space.FromWorld);
        particle.Velocity = Vector3.TransformNormal(endVelocity, space.FromWorld);
        return true;
    }

    private static Plane Through(Vector3 point, Vector3 normal) => new(normal, -Vector3.Dot(normal, point));

    /// <summary>When a height that goes from above 0 to below it, beginning with some slope, passes 0.</summary>
    private static float ShareOnParabola(float start, float slope, float end, float shareOnLine)
    {
        float bend = end - start - slope;
        float divisor = MathF.Sqrt(slope * slope - 4 * bend * start) - slope;
        float share = slope > 0 ? (divisor + 2 * slope) / (-2 * bend) : 2 * start / divisor;
        return share is >= 0 and <= 1 ? share : shareOnLine;
    }

    private bool Rebound(ref Particle particle, ref Vector3 velocity, Vector3 normal, float seconds)
    {
        float against = MathF.Max(-Vector3.Dot(velocity, normal), 0);
        float hits = against > RestingSpeed ? 1 : seconds * RestingHitsPerSecond;
        float kept = 1 - Numbers.Within(_settings.Dampen.Evaluate(particle.Age, particle.Chance), 0, 1);
        velocity += normal * (against * (1 + float.MaxNumber(_settings.Bounce.Evaluate(particle.Age, particle.Chance), 0)));
        velocity *= MathF.Pow(kept, hits);
        float loss = Numbers.Within(_settings.LifetimeLoss.Evaluate(particle.Age, particle.Chance), 0, 1) * hits;
        particle.Age += loss;
        float speed = velocity.Length();
        return !(loss > 0 && particle.Age >= 1 || speed < _settings.MinKillSpeed || speed > _settings.MaxKillSpeed);
    }

    /// <summary>The first surface on a way, moved out to where the particle's middle stops, and the share of the way to it.</summary>
    private bool FindHit(Vector3 from, Vector3 to, float radius, out Plane surface, out float share)
    {
        (surface, share) = (default, float.MaxValue);
        if (_settings.Type == ParticleCollisionType.World)
        {
            if (Cast(from, to - from, radius, out RaycastHit hit))
                Consider(Through(hit.Point, hit.Normal), from, to, radius, ref surface, ref share);
        }
        else
        {
            foreach (Plane plane in _planes)
                Consider(plane, from, to, radius, ref surface, ref share);
        }
        return share <= 1;
    }

    /// <summary>What is behind a plane passes. What is nearer than its radius already is not pushed out, but gets no nearer.</summary>
    private static void Consider(Plane plane, Vector3 from, Vector3 to, float radius, ref Plane first, ref float firstShare)
    {
        const float rounding = Skin / 100;
        float start = Plane.DotCoordinate(plane, from), end = Plane.DotCoordinate(plane, to);
        float clearance = MathF.Max(MathF.Min(radius, start), Skin);
        if (start < -Skin || end >= start || end >= clearance - rounding)
            return;
        float share = MathF.Max(start - clearance, 0) / (start - end);
        if (share < firstShare)
            (first, firstShare) = (new Plane(plane.Normal, plane.D - clearance), share);
    }

    private bool Cast(Vector3 from, Vector3 way, float radius, out RaycastHit nearest)
    {
        float reach = way.Length() + radius;
        if (_settings.EnableDynamicColliders)
            return Physics.DefaultScene.Raycast(from, way, out nearest, reach, _settings.CollidesWith, TriggerMode.Ignore);

        nearest = default;
        Span<RaycastHit> hits = stackalloc RaycastHit[MostHitsOfARay];
        foreach (RaycastHit hit in hits[..Physics.DefaultScene.Raycast(from, way, hits, reach, _settings.CollidesWith, TriggerMode.Ignore)])
        {
            if (hit.Collider!.AttachedRigidbody == null && (nearest.ColliderId == 0 || hit.Distance < nearest.Distance))
                nearest = hit;
        }
        return nearest.ColliderId != 0;
    }
}
