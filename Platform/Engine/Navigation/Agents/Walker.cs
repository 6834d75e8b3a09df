using System.Numerics;

namespace Engine.Navigation;

/// <summary>An agent during one step of the crowd, seen from above: what the others know of it, and what they do to it.</summary>
internal struct Walker
{
    /// <summary>Who makes less than this share of a walker's speed is as good as standing to it.</summary>
    private const float Dawdling = 0.15f;

    internal Vector2 Place;
    internal Vector2 Velocity;

    /// <summary>The metres by which somebody has moved it since the last step.</summary>
    internal float Led;

    /// <summary>With its height: ends on two storeys are not the same.</summary>
    internal Vector3 End;
    internal float StoppingDistance;
    internal float Radius;
    internal float Bottom;
    internal float Top;
    internal int Priority;

    /// <summary>For how many of those in its way it turns aside; with 0 it takes no part.</summary>
    internal int LooksAt;
    internal bool Rests;

    /// <summary>In metres a second: how fast it may go, and how fast it will get on. One that rests may still be running out.</summary>
    internal float Speed;
    internal float Pace;

    /// <summary>The next corner of its path, and the metres to it: who stands beyond is not in the way.</summary>
    internal PathCorner Corner;
    internal float Ahead;
    internal Vector2 Desired;

    /// <summary>The way by which those who overlap it move it in this step.</summary>
    internal Vector2 Push;

    /// <summary>It touches a rival to whom it gives way, and who rests or is kept from it as this one is.</summary>
    internal bool TouchesRival;

    /// <summary>Such a rival is close by who is nearer to its end, or with whom it would have to share that.</summary>
    internal bool IsHeldUp;

    internal readonly Vector3 Feet => Flat.Lift(Place, Bottom);

    internal readonly bool IsLevelWith(in Walker other) => other.Bottom <= Top && Bottom <= other.Top;

    internal readonly bool SeesStanding(in Walker other) => other.Pace <= Dawdling * Speed;

    /// <summary>The other stands on this one's end, or has about the same and wants as near to it. Who stands on the way there is passed.</summary>
    internal readonly bool IsRival(in Walker other)
    {
        float apart = Radius + other.Radius;
        if (SeesStanding(other) && Vector3.DistanceSquared(other.Feet, End) < apart * apart)
            return true;
        return Vector3.DistanceSquared(other.End, End) < apart * apart && other.StoppingDistance < StoppingDistance + apart && (other.Rests || !SeesStanding(other));
    }

    /// <summary>How much of the giving way between the two falls to this one. Who rests is left almost alone by his equals.</summary>
    internal readonly float ShareAgainst(in Walker other) =>
        Priority != other.Priority ? Priority > other.Priority ? 1 : 0 : Rests == other.Rests ? 0.5f : Rests ? 0.2f : 0.8f;
}
