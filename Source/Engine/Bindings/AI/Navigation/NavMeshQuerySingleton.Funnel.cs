using System.Numerics;
using Engine.Navigation;
using static Tulk.NavMeshPathQueryResult;

namespace Tulk;

/// <summary>Pulls the way through a row of polygons straight.</summary>
public static partial class NavMeshQuerySingleton
{
    /// <summary>Fills the context's corners and answers their number.</summary>
    private static int _ApplyFunnelAlgorithm(
        in NavMeshPathQueryParameters parameters, ref NavMeshQueryContext context, ReadOnlySpan<PolygonId> polygons, NavMeshPathQueryResult result)
    {
        NavMeshQuery query = context.query;
        if (!query.IsValid(polygons[0]))
        {
            context.corners[0] = UCorner.Empty;
            context.Fail(result);
            return 1;
        }
        context.corners[0] = new UCorner(query.CreateLocation(parameters.source, polygons[0]), CornerMask.Source);
        int count = 1, apexIndex = 0, leftIndex = -1, rightIndex = -1;

        // Left and right are seen from the apex, all in the space of the apex's polygon.
        Vector3 apex = Vector3.Transform(parameters.source, query.PolygonWorldToLocalMatrix(polygons[0])), left = default, right = default;

        // The same two ends in the world. The sum of apex and side misses a corner of the mesh by its rounding, and the
        // portals that share the corner would then point anywhere.
        Vector3 leftEnd = default, rightEnd = default;
        for (int i = 1; polygons.Length > 1 && i <= polygons.Length; i++)
        {
            Matrix4x4 toLocal = query.PolygonWorldToLocalMatrix(polygons[apexIndex]);
            Vector3 lhs = parameters.target, rhs = parameters.target;
            if (i < polygons.Length && !_GetPortalPoints(query, polygons[i - 1], polygons[i], parameters.portal_weight, out lhs, out rhs))
            {
                context.Fail(result);
                return 1;
            }
            Vector3 vl = Snap(Vector3.Transform(lhs, toLocal) - apex), vr = Snap(Vector3.Transform(rhs, toLocal) - apex);
            if (_Cross(vl, vr) < 0)
                (vl, vr, lhs, rhs) = (vr, vl, rhs, lhs);

            bool closesLeft = _Cross(left, vr) < 0;
            if (closesLeft || _Cross(right, vl) > 0)
            {
                Vector3 turn = closesLeft ? leftEnd : rightEnd;
                i = closesLeft ? leftIndex : rightIndex;
                count = _RetracePortals(parameters, ref context, apexIndex, i, polygons, turn, count);
                if (count == context.max_corners)
                    return Overflow(ref context, result);
                (apex, left, right, apexIndex) = (Vector3.Transform(turn, toLocal), default, default, i);
                continue;
            }
            if (_Cross(left, vl) >= 0)
                (left, leftEnd, leftIndex) = (vl, lhs, i);
            if (_Cross(right, vr) <= 0)
                (right, rightEnd, rightIndex) = (vr, rhs, i);
        }

        if (Vector3.DistanceSquared(context.corners[count - 1].location.Position, parameters.target) < Epsilon)
            count--;
        count = _RetracePortals(parameters, ref context, apexIndex, polygons.Length - 1, polygons, parameters.target, count);
        if (count == context.max_corners)
            return Overflow(ref context, result);
        context.corners[count - 1].mask = CornerMask.Target;
        result.status = NavMeshPathStatus.Complete;
        context.status |= PathQueryStatus.Success;
        return count;
    }

    /// <summary>Adds a corner wherever the type of polygon changes between two turns, then the second turn. Answers the new number.</summary>
    private static int _RetracePortals(
        in NavMeshPathQueryParameters parameters, ref NavMeshQueryContext context, int s_index, int t_index, ReadOnlySpan<PolygonId> polygons, Vector3 t_position, int index)
    {
        NavMeshQuery query = context.query;
        for (int k = s_index; k < t_index - 1; k++)
        {
            if (query.GetPolygonType(polygons[k]) == query.GetPolygonType(polygons[k + 1]))
                continue;
            _GetPortalPoints(query, polygons[k], polygons[k + 1], parameters.portal_weight, out Vector3 lhs, out Vector3 rhs);
            Vector3 before = index > 0 ? context.corners[index - 1].location.Position : parameters.source;
            context.corners[index++] = CornerOn(query, polygons[k + 1], _SegSegCPA(lhs, rhs, before, t_position));
            if (index == context.max_corners)
                return index;
        }
        context.corners[index] = CornerOn(query, polygons[t_index], t_position);
        return index + 1;
    }

    private static bool _GetPortalPoints(NavMeshQuery query, PolygonId c_polygon, PolygonId n_polygon, float weight, out Vector3 lhs, out Vector3 rhs)
    {
        if (!query.GetPortalPoints(c_polygon, n_polygon, out lhs, out rhs))
            return false;

        // Beyond a half the ends would pass each other, and a funnel that stands on one of them could not tell left from right.
        weight = weight is > 0 and < 1 ? MathF.Min(weight, 1 - weight) : 0;
        (lhs, rhs) = (lhs + (rhs - lhs) * weight, rhs + (lhs - rhs) * weight);
        return true;
    }

    private static float _Cross(Vector3 lhs, Vector3 rhs) => lhs.Z * rhs.X - lhs.X * rhs.Z;

    /// <summary>The point of the first segment that is closest to the line through the second; its middle when they are parallel.</summary>
    private static Vector3 _SegSegCPA(Vector3 p0, Vector3 p1, Vector3 q0, Vector3 q1)
    {
        Vector3 u = p1 - p0, v = q1 - q0, w = p0 - q0;
        float a = Vector3.Dot(u, u), b = Vector3.Dot(u, v), c = Vector3.Dot(v, v), d = Vector3.Dot(u, w), e = Vector3.Dot(v, w);
        float denominator = a * c - b * b;
        return MathF.Abs(denominator) < Epsilon ? (p0 + p1) / 2 : p0 + u * Math.Clamp((b * e - c * d) / denominator, 0, 1);
    }

    private static Vector3 Snap(Vector3 vector) => Vector3.ConditionalSelect(Vector3.LessThan(Vector3.Abs(vector), new Vector3(Epsilon)), Vector3.Zero, vector);

    private static UCorner CornerOn(NavMeshQuery query, PolygonId polygon, Vector3 position) => new(
        query.CreateLocation(position, polygon), query.GetPolygonType(polygon) == PolygonType.OffMeshConnection ? CornerMask.Link : CornerMask.None);

    private static int Overflow(ref NavMeshQueryContext context, NavMeshPathQueryResult result)
    {
        (context.status, result.status) = (PathQueryStatus.Success | PathQueryStatus.BufferTooSmall, NavMeshPathStatus.Partial);
        return context.max_corners;
    }
}
