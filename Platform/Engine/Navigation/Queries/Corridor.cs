using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Navigation;

/// <summary>A place where a path turns or ends, and the index of the polygon on which it goes on from there.</summary>
internal readonly record struct PathCorner(Vector3 Position, int Index);

/// <summary>The polygons that lead from a place to an end. Within them the way is pulled straight.</summary>
internal sealed class Corridor
{
    /// <summary>In metres: a corner so near has been reached.</summary>
    private const float Reached = 0.005f;

    internal List<Polygon> Polygons { get; } = new(128);

    internal Vector3 End { get; set; }

    internal bool IsEmpty => Polygons.Count == 0;

    internal void Set(List<Polygon> polygons, Vector3 target)
    {
        Polygons.Clear();
        Polygons.AddRange(polygons);
        End = IsEmpty ? target : Polygons[^1].Clamp(target);
    }

    internal bool IsEnd(PathCorner corner) => corner.Index == Polygons.Count;

    internal bool IsLink(PathCorner corner) => !IsEnd(corner) && Polygons[corner.Index].IsLink;

    /// <summary>The corner after another, which is not the end. Both ends of a link are corners.</summary>
    /// <param name="margin">Metres by which the ends of portals are avoided.</param>
    internal PathCorner After(PathCorner from, float margin = 0)
    {
        if (IsLink(from))
        {
            Polygons[from.Index].TryGetPortal(Polygons[from.Index + 1], out Vector3 landing, out _);
            return new PathCorner(landing, from.Index + 1);
        }

        Vector2 apex = Flat.Of(from.Position), toLeft = default, toRight = default;
        PathCorner left = default, right = default;
        for (int i = from.Index + 1; ; i++)
        {
            Vector3 leftEnd = End, rightEnd = End;
            if (i < Polygons.Count)
                Polygons[i - 1].TryGetPortal(Polygons[i], out leftEnd, out rightEnd);
            bool isLast = i == Polygons.Count || Polygons[i].IsLink;
            if (!isLast && toLeft == default && Vector2.Distance(Flat.ClosestOnSegment(Flat.Of(leftEnd), Flat.Of(rightEnd), apex), apex) < Reached)
                continue; // who stands in a portal has passed it
            if (!isLast && margin > 0)
            {
                Vector3 inwards = (rightEnd - leftEnd) * MathF.Min(margin / Vector3.Distance(leftEnd, rightEnd), 0.25f);
                (leftEnd, rightEnd) = (leftEnd + inwards, rightEnd - inwards);
            }

            Vector2 newLeft = Flat.Of(leftEnd) - apex, newRight = Flat.Of(rightEnd) - apex;
            if (Flat.Cross(toLeft, newRight) > 0)
                return left;
            if (Flat.Cross(toRight, newLeft) < 0)
                return right;
            if (isLast)
                return new PathCorner(leftEnd, i);
            if (Flat.Cross(toLeft, newLeft) <= 0)
                (toLeft, left) = (newLeft, new PathCorner(leftEnd, i));
            if (Flat.Cross(toRight, newRight) >= 0)
                (toRight, right) = (newRight, new PathCorner(rightEnd, i));
        }
    }

    internal float LengthFrom(PathCorner corner)
    {
        float length = 0;
        while (!IsEnd(corner))
        {
            PathCorner next = After(corner);
            length += Vector3.Distance(corner.Position, next.Position);
            corner = next;
        }
        return length;
    }

    /// <summary>The start has moved over these polygons, of which the first was the corridor's first.</summary>
    internal void MoveStart(List<Polygon> passed)
    {
        (int own, int theirs) = FindFarthestShared(passed);
        Polygons.RemoveRange(0, own);
        for (int i = theirs + 1; i < passed.Count; i++)
            Polygons.Insert(0, passed[i]);
    }

    /// <summary>A straight line from the start leads over these polygons: they take the place of a way round.</summary>
    internal void TakeShortCut(List<Polygon> passed)
    {
        (int own, int theirs) = FindFarthestShared(passed);
        Polygons.RemoveRange(0, own);
        Polygons.InsertRange(0, CollectionsMarshal.AsSpan(passed)[..theirs]);
    }

    /// <summary>Ends it before the first polygon that has gone or is no longer allowed. False when there is no such polygon.</summary>
    internal bool CutAtBreak(in NavMeshQueryFilter filter)
    {
        int kept = 1;
        while (kept < Polygons.Count && !Polygons[kept].IsGone && filter.Allows(Polygons[kept]))
            kept++;
        if (kept >= Polygons.Count)
            return false;
        if (Polygons[kept - 1].IsLink)
            kept--;
        Polygons.RemoveRange(kept, Polygons.Count - kept);
        End = Polygons[^1].Clamp(End);
        return true;
    }

    private (int Own, int Theirs) FindFarthestShared(List<Polygon> passed)
    {
        for (int own = Polygons.Count - 1; own > 0; own--)
        {
            for (int theirs = passed.Count - 1; theirs >= 0; theirs--)
            {
                if (passed[theirs] == Polygons[own])
                    return (own, theirs);
            }
        }
        return (0, passed.LastIndexOf(Polygons[0]));
    }
}
