using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

/// <summary>Convex shapes against the triangles of a mesh.</summary>
internal static class MeshContacts
{
    /// <summary>A shape can touch a mesh in this many directions at once.</summary>
    public const int MaximumManifolds = 8;

    private const int MaximumSpots = 64;

    /// <summary>The cosine of the angle between two directions that are as good as the same.</summary>
    private const float SameDirection = 0.99999f;

    /// <summary>The cosine of the angle between two sides of something: less is a bend of the ground.</summary>
    private const float Steep = 0.7f;

    /// <summary>The cosine of the angle from which on a triangle is seen from behind.</summary>
    private const float Behind = -0.02f;

    /// <summary>Corners and edges of a surface that are no farther apart, in metres, are one.</summary>
    private const float SamePlace = 1e-3f;

    // Physics runs on the main thread, one search at a time.
    private static readonly List<int> Nearby = [];
    private static int _nearbyNode;
    private static readonly List<int> Around = [];
    private static readonly List<Touch> Touches = [];

    /// <summary>The touch that has hidden another last: as a rule it hides the next one, too.</summary>
    private static int _front;
    private static bool _isAllHidden;

    private static readonly Answer[] Answers = new Answer[16];
    private static int _answerCount;

    private readonly record struct Touch(int Triangle, Gap Gap);

    /// <summary>What <see cref="FindCloser"/> has answered.</summary>
    private readonly record struct Answer(Vector3 Place, Vector3 Direction, float Facing);

    /// <summary>
    /// The contacts of a mesh (A) with a convex shape (B), one manifold for each direction. Gives their number.
    /// </summary>
    public static int Between(in Shape mesh, in Shape other, Span<Manifold> manifolds)
    {
        Span<Vector3> normals = stackalloc Vector3[MaximumManifolds];
        Span<int> triangles = stackalloc int[MaximumManifolds];
        Span<Vector3> points = stackalloc Vector3[MaximumSpots];
        Span<float> separations = stackalloc float[MaximumSpots];
        Span<int> directions = stackalloc int[MaximumSpots];
        int spots = 0, count = 0;
        FindTouches(mesh, other, Contacts.Margin);
        foreach (ref readonly Touch touch in CollectionsMarshal.AsSpan(Touches))
        {
            if (spots == MaximumSpots)
                break;
            int direction = 0;
            while (direction < count && Vector3.Dot(normals[direction], touch.Gap.Normal) < 0.998f)
                direction++;
            bool isAsked = direction == count;
            if (direction == MaximumManifolds || isAsked && IsHidden(mesh, other, touch))
                continue;
            if (isAsked)
            {
                normals[count] = touch.Gap.Normal;
                triangles[count++] = touch.Triangle;
            }

            var single = new Manifold { Normal = touch.Gap.Normal };
            Contacts.AddSpots(FaceOf(mesh, touch.Triangle), other, touch.Gap, ref single);
            for (int i = 0; i < single.Count; i++)
            {
                ref readonly Spot spot = ref single.Spots[i];
                if (spots == MaximumSpots || IsKnown(points[..spots], directions, spot.Point, direction))
                    continue;
                if (!isAsked && IsHidden(mesh, other, touch))
                    break;
                isAsked = true;
                points[spots] = spot.Point;
                separations[spots] = spot.Separation;
                directions[spots++] = direction;
            }
        }

        Span<Vector3> ownPoints = stackalloc Vector3[MaximumSpots];
        Span<float> ownSeparations = stackalloc float[MaximumSpots];
        int kept = 0;
        for (int direction = 0; direction < count; direction++)
        {
            int own = 0;
            for (int i = 0; i < spots; i++)
            {
                if (directions[i] != direction)
                    continue;
                ownPoints[own] = points[i];
                ownSeparations[own++] = separations[i];
            }
            if (own == 0)
                continue;
            if (own > 1)
                LayFlat(mesh, other, normals[direction], ownPoints, ownSeparations, ref own);
            manifolds[kept] = new Manifold { Normal = normals[direction], Triangle = triangles[direction] };
            manifolds[kept++].AddBest(ownPoints[..own], ownSeparations[..own], isUneven: true);
        }
        return kept;
    }

    /// <summary>
    /// On level ground, however that is cut, only the corners of a face that lies on it count. Nothing changes where there is a
    /// bump below the face, or no ground below one of its corners that are close.
    /// </summary>
    private static void LayFlat(in Shape mesh, in Shape other, Vector3 normal, Span<Vector3> points, Span<float> separations, ref int count)
    {
        const float level = 5e-4f; // metres
        float height = HeightOf(points[0], separations[0]);
        for (int i = 1; i < count; i++)
        {
            if (MathF.Abs(HeightOf(points[i], separations[i]) - height) > level)
                return;
        }
        Span<Vector3> corners = stackalloc Vector3[ConvexHull.MaximumFaceCorners];
        corners = corners[..other.Face(-normal, corners)];
        int low = 0;
        foreach (Vector3 corner in corners)
        {
            float separation = Vector3.Dot(corner, normal) - height;
            if (separation > Contacts.Margin)
                continue;
            if (!IsGround(mesh, corner - normal * separation, normal))
                return;
            corners[low++] = corner;
        }
        if (low == 0)
            return;
        count = low;
        for (int i = 0; i < low; i++)
        {
            separations[i] = Vector3.Dot(corners[i], normal) - height;
            points[i] = corners[i] - normal * (separations[i] * 0.5f);
        }

        float HeightOf(Vector3 point, float separation) => Vector3.Dot(point, normal) - separation * 0.5f;
    }

    /// <summary>Whether a place lies on the surface, which looks about that way there.</summary>
    private static bool IsGround(in Shape mesh, Vector3 place, Vector3 normal)
    {
        place = mesh.Axes.TransposedTimes(place - mesh.Center);
        normal = mesh.Axes.TransposedTimes(normal);
        Around.Clear();
        mesh.Mesh.Overlap(new Bounds(place, new Vector3(SamePlace)), Around, _nearbyNode);
        foreach (int triangle in Around)
        {
            mesh.Mesh.Corners(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
            if (Vector3.Dot(mesh.Mesh.NormalOf(triangle), normal) > 0.99f
                && Simplex.ClosestOnTriangle(default, a - place, b - place, c - place).LengthSquared() < SamePlace * SamePlace)
                return true;
        }
        return false;
    }

    /// <summary>The deepest overlap of a mesh (A) with a convex shape (B), or the smallest gap up to a maximum.</summary>
    public static bool TryDeepest(in Shape mesh, in Shape other, float maximum, out Gap deepest)
    {
        FindTouches(mesh, other, maximum);
        deepest = default;
        foreach (ref readonly Touch touch in CollectionsMarshal.AsSpan(Touches))
        {
            if (IsHidden(mesh, other, touch))
                continue;
            deepest = touch.Gap;
            return true;
        }
        return false;
    }

    /// <summary>Whether a convex shape touches the surface, from whichever side.</summary>
    public static bool Overlaps(in Shape mesh, in Shape other)
    {
        foreach (int triangle in FindNearby(mesh, other.Bounds, 0))
        {
            if (Gap.Overlaps(FaceOf(mesh, triangle), other))
                return true;
        }
        return false;
    }

    /// <summary>Moves a convex shape until it meets the front of a triangle.</summary>
    public static bool Cast(in Shape moving, in Shape mesh, Vector3 direction, float maximum, out CastHit hit)
    {
        const float atOnce = 5e-4f; // metres
        hit = new CastHit { Distance = maximum };
        Bounds swept = moving.Bounds;
        swept.Encapsulate(new Bounds(swept.Center + direction * maximum, swept.Extents));
        int met = -1;
        bool isOwn = true;
        foreach (int triangle in FindNearby(mesh, swept, 0))
        {
            Vector3 normal = mesh.Axes.Times(mesh.Mesh.NormalOf(triangle));
            float approach = -Vector3.Dot(normal, direction), reach = MathF.Min(hit.Distance + atOnce, maximum);
            if (approach <= 0)
                continue;
            Shape face = FaceOf(mesh, triangle);
            float height = Vector3.Dot(moving.Support(-normal) - face.Center, normal) - moving.Radius;
            if (height - approach * reach > 2 * ShapeCasts.Touching // it stays above
                || !ShapeCasts.CastConvex(moving, face, direction, reach, out CastHit candidate))
                continue;

            // Triangles that share the edge or corner are met at once, and not each of them knows its direction.
            bool isCandidateOwn = IsOwnContact(mesh, normal, candidate.Point, candidate.Normal, moving.Radius, out _);
            float handicap = isCandidateOwn == isOwn ? 0 : isOwn ? atOnce : -atOnce;
            if (met >= 0 && candidate.Distance + handicap >= hit.Distance)
                continue;
            if (!isCandidateOwn)
                candidate.Normal = normal;
            hit = candidate;
            isOwn = isCandidateOwn;
            met = triangle;
        }
        if (met < 0)
            return false;
        Shape triangleHit = FaceOf(mesh, met);
        hit.Face = mesh.Mesh.SourceOf(met);
        hit.Surface = SurfaceAt(triangleHit, hit.Point);
        return true;
    }

    /// <summary>Fills the list of touching triangles, the deepest first: should there be too many, the others go.</summary>
    private static void FindTouches(in Shape mesh, in Shape other, float maximum)
    {
        Touches.Clear();
        foreach (int triangle in FindNearby(mesh, other.Bounds, maximum))
        {
            if (TryGap(mesh, triangle, other, maximum, out Gap gap))
                Touches.Add(new Touch(triangle, gap));
        }
        Touches.Sort(static (a, b) =>
        {
            int order = a.Gap.Distance.CompareTo(b.Gap.Distance);
            return order != 0 ? order : a.Triangle.CompareTo(b.Triangle);
        });

        // Deep among spikes each triangle is behind another. To leave out all would let the shape fall through.
        _isAllHidden = false;
        int hidden = 0;
        while (hidden < Touches.Count && IsHidden(mesh, other, Touches[hidden]))
            hidden++;
        _isAllHidden = hidden == Touches.Count;
    }

    /// <summary>
    /// What lies on blocks sinks in a little, and there meets the sides that they turn to each other. All of such a side is
    /// behind the face that carries, and that face goes on in front of it. Each touch is compared with all, and
    /// a fine mesh has thousands: ask only where a contact is needed.
    /// </summary>
    private static bool IsHidden(in Shape mesh, in Shape other, in Touch touch)
    {
        if (other.Radius > 0 || _isAllHidden)
            return false;
        Shape face = FaceOf(mesh, touch.Triangle);
        for (int i = 0; i < Touches.Count; i++, _front++)
        {
            if (_front >= Touches.Count)
                _front = 0;
            ref readonly Touch front = ref CollectionsMarshal.AsSpan(Touches)[_front];
            if (IsBehind(face, touch.Gap, front.Gap) && !IsBehind(FaceOf(mesh, front.Triangle), front.Gap, touch.Gap))
                return true;
        }
        return false;
    }

    private static bool IsBehind(in Shape face, in Gap touch, in Gap front)
    {
        const float level = 0.002f; // metres
        return Vector3.Dot(touch.Normal, front.Normal) < Steep
            && Vector3.Dot(face.Support(front.Normal) - front.OnA, front.Normal) <= level;
    }

    private static ReadOnlySpan<int> FindNearby(in Shape mesh, in Bounds bounds, float margin)
    {
        Nearby.Clear();
        _answerCount = 0;
        // The box, turned into the mesh's space.
        Matrix3 axes = mesh.Axes;
        Vector3 extents = bounds.Extents + new Vector3(margin);
        var local = new Bounds(
            axes.TransposedTimes(bounds.Center - mesh.Center),
            new Matrix3(Vector3.Abs(axes.X), Vector3.Abs(axes.Y), Vector3.Abs(axes.Z)).TransposedTimes(extents));
        _nearbyNode = mesh.Mesh.NodeAround(new Bounds(local.Center, local.Extents + new Vector3(2 * SamePlace)));
        mesh.Mesh.Overlap(local, Nearby, _nearbyNode);
        return CollectionsMarshal.AsSpan(Nearby);
    }

    public static Shape FaceOf(in Shape mesh, int triangle)
    {
        mesh.Mesh.Corners(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
        return Shape.Triangle(mesh.Center + mesh.Axes.Times(a), mesh.Center + mesh.Axes.Times(b), mesh.Center + mesh.Axes.Times(c));
    }

    /// <summary>The gap between a triangle's front and a shape; false when the shape is farther away or behind.</summary>
    private static bool TryGap(in Shape mesh, int triangle, in Shape other, float maximum, out Gap gap)
    {
        gap = default;
        Vector3 normal = mesh.Axes.Times(mesh.Mesh.NormalOf(triangle));
        mesh.Mesh.Corners(triangle, out Vector3 corner, out _, out _);
        corner = mesh.Center + mesh.Axes.Times(corner);
        if (Vector3.Dot(other.Center - corner, normal) < 0)
            return false;
        if (Vector3.Dot(other.Support(-normal) - corner, normal) - other.Radius > maximum)
            return false;

        Shape face = FaceOf(mesh, triangle);
        if (AreFarApart(face, other, maximum))
            return false;
        gap = Measure(face, other, maximum);
        if (gap.Distance > maximum)
            return false;
        if (Vector3.Dot(gap.Normal, normal) > SameDirection)
        {
            gap.Normal = normal; // the slightest slant would slow down what slides
            return true;
        }
        if (IsOwnContact(mesh, normal, gap.OnA, gap.Normal, other.Radius, out float facing))
            return true;
        if (gap.Distance + other.Radius > Gap.CloseCores || facing > Steep && Vector3.Dot(gap.Normal, normal) < Steep)
            return false; // the neighbour is closer, or carries the shape: at the top of a riser the tread does

        // The shape is in the surface, and the way out of this triangle alone can lead under the next one: it has to be up.
        gap.Distance = Vector3.Dot(gap.OnB - corner, normal);
        gap.Normal = normal;
        gap.OnA = gap.OnB - normal * gap.Distance;
        return gap.Distance <= maximum;
    }

    private static Gap Measure(in Shape face, in Shape other, float maximum)
    {
        if (other.Kind == ShapeKind.Sphere)
        {
            Vector3 onA = face.Center + Simplex.ClosestOnTriangle(other.Center - face.Center, face.Axes.X, face.Axes.Y, face.Axes.Z);
            Vector3 apart = other.Center - onA;
            float distance = apart.Length();
            if (distance > Gap.CloseCores)
            {
                Vector3 normal = apart / distance;
                return new Gap { Distance = distance - other.Radius, Normal = normal, OnA = onA, OnB = other.Center - normal * other.Radius };
            }
        }
        return Gap.Between(face, other, maximum);
    }

    /// <summary>Whether boxes around both, along the shape's axes, tell that they do not touch. That is much cheaper than to measure the gap.</summary>
    private static bool AreFarApart(in Shape face, in Shape other, float maximum)
    {
        Vector3 center = other.Axes.TransposedTimes(face.Center - other.Center);
        Vector3 a = other.Axes.TransposedTimes(face.Axes.X), b = other.Axes.TransposedTimes(face.Axes.Y), c = other.Axes.TransposedTimes(face.Axes.Z);
        Vector3 above = center + Vector3.Min(Vector3.Min(a, b), c), below = -center - Vector3.Max(Vector3.Max(a, b), c);
        Vector3 apart = Vector3.Max(Vector3.Max(above, below) - other.Half, Vector3.Zero);
        return apart.LengthSquared() > (other.Radius + maximum) * (other.Radius + maximum);
    }

    /// <summary>
    /// Whether a contact belongs to a triangle. On an edge or corner it does only where the surface, however it is cut, does
    /// not go on towards the shape: otherwise a neighbour is closer, and a push across the edge would be felt as a bump.
    /// </summary>
    /// <param name="mesh">The surface.</param>
    /// <param name="normal">Of the triangle.</param>
    /// <param name="place">Where the triangle is touched.</param>
    /// <param name="direction">From there to the shape.</param>
    /// <param name="radius">Of the shape.</param>
    /// <param name="facing">How much the closer neighbour looks at the shape: the cosine of an angle.</param>
    private static bool IsOwnContact(in Shape mesh, Vector3 normal, Vector3 place, Vector3 direction, float radius, out float facing)
    {
        facing = Behind;
        if (Vector3.Dot(normal, direction) > SameDirection)
            return true;

        // Many triangles are touched at the same corner.
        const float same = 1e-5f; // metres, and parts of a direction
        for (int i = 1; i <= Math.Min(_answerCount, Answers.Length); i++)
        {
            ref readonly Answer known = ref Answers[(_answerCount - i) % Answers.Length];
            if (Vector3.DistanceSquared(known.Place, place) > same * same || Vector3.DistanceSquared(known.Direction, direction) > same * same)
                continue;
            facing = known.Facing;
            return facing == Behind;
        }
        facing = FindCloser(mesh, place, direction, radius);
        Answers[_answerCount++ % Answers.Length] = new Answer(place, direction, facing);
        return facing == Behind;
    }

    /// <summary>
    /// Looks beside a place of the surface for more of it that is closer to a shape in some direction. Gives the cosine of the
    /// angle between that direction and the one in which it looks, the greatest if there are several.
    /// </summary>
    private static float FindCloser(in Shape mesh, Vector3 place, Vector3 direction, float radius)
    {
        const float rounding = 2e-4f; // metres
        const float slant = 0.003f; // the sine of an angle
        const float least = 1e-5f; // metres
        place = mesh.Axes.TransposedTimes(place - mesh.Center);
        direction = mesh.Axes.TransposedTimes(direction);
        float distance = radius > 0 ? radius : 0.1f; // from how far the shape looks at the surface
        float greatest = Behind;
        Around.Clear();
        mesh.Mesh.Overlap(new Bounds(place, new Vector3(SamePlace)), Around, _nearbyNode);
        foreach (int triangle in Around)
        {
            float facing = Vector3.Dot(mesh.Mesh.NormalOf(triangle), direction);
            if (facing <= greatest)
                continue;
            mesh.Mesh.Corners(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
            (a, b, c) = (a - place, b - place, c - place);
            if (MathF.Max(MathF.Max(Vector3.Dot(a, direction), Vector3.Dot(b, direction)), Vector3.Dot(c, direction)) < least)
                continue;
            Vector3 next = Simplex.ClosestOnTriangle(direction * distance, a, b, c);
            if (Vector3.Dot(next, direction) <= slant * next.Length())
                continue;
            Vector3 here = Simplex.ClosestOnTriangle(default, a, b, c);
            float beside = here.Length();
            if (beside < SamePlace && Vector3.Distance(here, next) > beside + rounding)
                greatest = facing;
        }
        return greatest;
    }

    private static Vector2 SurfaceAt(in Shape face, Vector3 point)
    {
        Vector3 ab = face.Axes.Y - face.Axes.X, ac = face.Axes.Z - face.Axes.X, ap = point - face.Center - face.Axes.X;
        Vector3 normal = Vector3.Cross(ab, ac);
        float area = normal.LengthSquared();
        return new Vector2(
            Math.Clamp(Vector3.Dot(Vector3.Cross(ap, ac), normal) / area, 0, 1),
            Math.Clamp(Vector3.Dot(Vector3.Cross(ab, ap), normal) / area, 0, 1));
    }

    private static bool IsKnown(ReadOnlySpan<Vector3> points, ReadOnlySpan<int> directions, Vector3 point, int direction)
    {
        for (int i = 0; i < points.Length; i++)
        {
            if (directions[i] == direction && Vector3.DistanceSquared(points[i], point) < 1e-6f)
                return true;
        }
        return false;
    }
}
