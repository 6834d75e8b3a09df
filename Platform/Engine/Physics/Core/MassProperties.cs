/*
 * Works out what a body needs for its motion from its shapes: volume (which is also mass, as
 * density is 1), centre of mass and inertia tensor. Of gives one shape's properties, by formula
 * for simple kinds and by summing tetrahedra for a hull. Add merges further solids one at a time,
 * moving both tensors to the common centre first. Diagonalize then turns a tensor into three
 * moments and the rotation they belong to. Centre and tensor stay in the space that holds the
 * shape, so solids to be added must share it.
 */
using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Volume, centre and moments of inertia of solids of density 1.</summary>
internal struct MassProperties
{
    public float Volume;
    public Vector3 Center;

    /// <summary>About the centre, along the axes of the space that the shape is given in.</summary>
    public Matrix3 Inertia;

    public static MassProperties Of(in Shape shape)
    {
        Vector3 half = shape.Half;
        float r = shape.Radius;
        switch (shape.Kind)
        {
            case ShapeKind.Sphere:
                return Make(shape, 4f / 3 * MathF.PI * r * r * r, new Vector3(0.4f * r * r));
            case ShapeKind.Capsule:
            {
                float cylinder = MathF.PI * r * r * 2 * half.Y;
                float ends = 4f / 3 * MathF.PI * r * r * r;
                float volume = cylinder + ends;
                float along = (cylinder * 0.5f + ends * 0.4f) * r * r;
                // Each half ball's own centre of mass lies 3/8 of the radius beyond the cylinder's
                // end, which gives the mixed term: 2 * 3/8 = 0.75.
                float across = cylinder * (r * r / 4 + half.Y * half.Y / 3)
                    + ends * (0.4f * r * r + half.Y * half.Y + 0.75f * half.Y * r);
                // Divided by the volume because Make multiplies by it again.
                return Make(shape, volume, new Vector3(across, along, across) / volume);
            }
            case ShapeKind.Hull:
                return OfHull(shape);
            default: // a surface has no volume: the box around it stands for it
            {
                // A flat triangle would otherwise have no volume and be ignored by Add.
                half = Vector3.Max(half, new Vector3(0.001f));
                // A side of length 2h contributes (2h)² / 12 = h² / 3. Half sizes 1, 2, 3 give
                // 1/3, 4/3, 3, so the moment about X is 13/3 per volume.
                Vector3 squares = half * half / 3;
                return Make(shape, 8 * half.X * half.Y * half.Z, new Vector3(squares.Y + squares.Z, squares.Z + squares.X, squares.X + squares.Y));
            }
        }
    }

    /// <summary>Takes another solid in.</summary>
    public void Add(in MassProperties other)
    {
        float volume = Volume + other.Volume;
        // Two empty solids have no common centre, and the division below would give NaN.
        if (volume <= 0)
            return;
        Vector3 center = (Center * Volume + other.Center * other.Volume) / volume;
        // InertiaAbout reads the old Center and Volume, so these may change only after this line.
        Inertia = Sum(InertiaAbout(center), other.InertiaAbout(center));
        Center = center;
        Volume = volume;
    }

    /// <summary>The axes along which a tensor has only three values, and these, by turning away its largest other value.</summary>
    public static Vector3 Diagonalize(Matrix3 tensor, out Quaternion rotation)
    {
        rotation = Quaternion.Identity;
        // Each step starts again from the given tensor, so rounding errors do not pile up in it;
        // only the rotation is carried on.
        for (int step = 0; step < 24; step++)
        {
            Matrix3 axes = Matrix3.FromRotation(rotation);
            Matrix3 turned = tensor.Times(axes);
            turned = new Matrix3(axes.TransposedTimes(turned.X), axes.TransposedTimes(turned.Y), axes.TransposedTimes(turned.Z));
            var values = new Vector3(turned.X.X, turned.Y.Y, turned.Z.Z);
            float yz = turned.Y.Z, zx = turned.Z.X, xy = turned.X.Y;
            Vector3 axis;
            float off, difference;
            if (MathF.Abs(yz) >= MathF.Abs(zx) && MathF.Abs(yz) >= MathF.Abs(xy))
                (axis, off, difference) = (Vector3.UnitX, yz, values.Y - values.Z);
            else if (MathF.Abs(zx) >= MathF.Abs(xy))
                (axis, off, difference) = (Vector3.UnitY, zx, values.Z - values.X);
            else
                (axis, off, difference) = (Vector3.UnitZ, xy, values.X - values.Y);
            // Relative to the trace, so the size of the body does not matter. A tensor of zeros
            // also ends here, with no turn.
            if (MathF.Abs(off) <= 1e-6f * (values.X + values.Y + values.Z))
                return values;
            // This angle makes the chosen value zero: with xx = yy = 2 and xy = 1 it is 45
            // degrees, and the moments become 3 and 1.
            float angle = 0.5f * MathF.Atan2(2 * off, difference);
            // Multiplied on the right, the turn is about the axis as already rotated, which is the
            // frame the values were read in.
            rotation = Quaternion.Normalize(rotation * Quaternion.CreateFromAxisAngle(axis, angle));
        }
        // Steps ran out: take the moments along the final axes and drop what little is left beside
        // them.
        Matrix3 last = Matrix3.FromRotation(rotation);
        return new Vector3(
            Vector3.Dot(last.X, tensor.Times(last.X)), Vector3.Dot(last.Y, tensor.Times(last.Y)), Vector3.Dot(last.Z, tensor.Times(last.Z)));
    }

    private static MassProperties Make(in Shape shape, float volume, Vector3 momentsByVolume) =>
        new() { Volume = volume, Center = shape.Center, Inertia = Matrix3.FromPrincipal(shape.Axes, momentsByVolume * volume) };

    /// <summary>The sum over the tetrahedra between the centre and the triangles of the faces.</summary>
    private static MassProperties OfHull(in Shape shape)
    {
        ConvexHull hull = shape.Hull;
        ReadOnlySpan<Vector3> vertices = hull.Vertices;
        float volume = 0;
        Vector3 center = default;
        Vector3 squares = default, products = default; // x*x, y*y, z*z and y*z, z*x, x*y over the volume
        foreach (ref readonly ConvexHull.FacePlane face in hull.Faces)
        {
            ReadOnlySpan<int> corners = hull.CornersOf(face);
            // A fan from the first corner: five corners give three triangles.
            for (int i = 2; i < corners.Length; i++)
            {
                Vector3 a = vertices[corners[0]], b = vertices[corners[i - 1]], c = vertices[corners[i]];
                float part = MathF.Abs(Vector3.Dot(a, Vector3.Cross(b, c))) / 6;
                Vector3 sum = a + b + c;
                volume += part;
                // The fourth corner is the origin, so the mean of the corners is sum / 4. Until
                // the division below, this holds centre times volume.
                center += sum * (part / 4);
                // The integral of x * x over a tetrahedron with one corner at the origin is its
                // volume / 20 times the squares of the corners plus the square of their sum.
                squares += (a * a + b * b + c * c + sum * sum) * (part / 20);
                products += (Products(a) + Products(b) + Products(c) + Products(sum)) * (part / 20);
            }
        }
        center /= volume;
        var local = new Matrix3(
            new Vector3(squares.Y + squares.Z, -products.Z, -products.Y),
            new Vector3(-products.Z, squares.Z + squares.X, -products.X),
            new Vector3(-products.Y, -products.X, squares.X + squares.Y));
        // From the hull's middle to its centre of mass, then into the space of the shape.
        local = Sum(local, PointInertia(center, -volume));
        Matrix3 turned = shape.Axes.Times(local);
        // The transposed axes: a tensor is turned by multiplying with the rotation on the left and
        // its transpose on the right.
        Matrix3 back = new(
            new Vector3(shape.Axes.X.X, shape.Axes.Y.X, shape.Axes.Z.X),
            new Vector3(shape.Axes.X.Y, shape.Axes.Y.Y, shape.Axes.Z.Y),
            new Vector3(shape.Axes.X.Z, shape.Axes.Y.Z, shape.Axes.Z.Z));
        return new MassProperties { Volume = volume, Center = shape.Center + shape.Axes.Times(center), Inertia = turned.Times(back) };
    }

    private static Vector3 Products(Vector3 v) => new(v.Y * v.Z, v.Z * v.X, v.X * v.Y);

    /// <summary>
    /// Valid only because Inertia is about the centre of mass; from any other point the shift would
    /// need another term.
    /// </summary>
    private readonly Matrix3 InertiaAbout(Vector3 point) => Sum(Inertia, PointInertia(Center - point, Volume));

    /// <summary>
    /// A negative mass takes the shift away again, as OfHull does. A mass of 2 at (3, 0, 0) gives 0
    /// about X and 18 about Y and Z.
    /// </summary>
    private static Matrix3 PointInertia(Vector3 at, float mass)
    {
        float square = at.LengthSquared();
        return new Matrix3(
            (new Vector3(square, 0, 0) - at * at.X) * mass,
            (new Vector3(0, square, 0) - at * at.Y) * mass,
            (new Vector3(0, 0, square) - at * at.Z) * mass);
    }

    private static Matrix3 Sum(in Matrix3 a, in Matrix3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
}
