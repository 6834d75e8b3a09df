using System.Numerics;

namespace Engine.UI;

/// <summary>Screen points and rectangles.</summary>
public static class RectTools
{
    /// <summary>
    /// Whether a screen point lies in a rectangle. Without a camera the rectangle stands on the screen itself. The
    /// offset moves the edges inwards: left, bottom, right, top.
    /// </summary>
    public static bool Contains(RectTransform rect, Vector2 screenPoint, Camera? camera, Vector4 offset = default)
    {
        if (!TryGetLocalPoint(rect, screenPoint, camera, out Vector2 point))
            return false;
        Rect area = rect.Rect;
        return point.X >= area.X + offset.X && point.Y >= area.Y + offset.Y
            && point.X <= area.XMax - offset.Z && point.Y <= area.YMax - offset.W;
    }

    /// <summary>The point of the rectangle's plane that a screen point shows. False when the plane lies beside or behind the view.</summary>
    public static bool TryGetLocalPoint(RectTransform rect, Vector2 screenPoint, Camera? camera, out Vector2 point)
    {
        point = default;
        Vector3 world = new(screenPoint, 0);
        if (camera != null)
        {
            Ray ray = camera!.ScreenPointToRay(screenPoint);
            float slope = Vector3.Dot(rect.Forward, ray.Direction);
            if (MathF.Abs(slope) < 1e-6f)
                return false;
            float distance = Vector3.Dot(rect.Forward, rect.Position - ray.Origin) / slope;
            if (distance < 0)
                return false;
            world = ray.Origin + ray.Direction * distance;
        }
        Vector3 local = rect.InverseTransformPoint(world);
        point = new Vector2(local.X, local.Y);
        return true;
    }

    /// <summary>The box around a rectangle, in the space of another transform.</summary>
    public static Rect BoundsIn(Transform space, RectTransform rect)
    {
        // Up the tree where that leads there: the way through the world rounds differently wherever the canvas stands.
        Matrix4x4 pose = Matrix4x4.Identity;
        Transform? level = rect;
        for (; level != null && level != space; level = level.Parent)
        {
            pose *= Matrix4x4.CreateScale(level.LocalScale) * Matrix4x4.CreateFromQuaternion(level.LocalRotation);
            pose.Translation += level.LocalPosition;
        }
        return Bounds(rect.Rect, level != null ? pose : pose * space.WorldToLocal);
    }

    /// <summary>The box around a rectangle that has been moved, turned and scaled.</summary>
    internal static Rect Bounds(Rect area, in Matrix4x4 pose)
    {
        Vector2 x = new Vector2(pose.M11, pose.M12) * area.Width, y = new Vector2(pose.M21, pose.M22) * area.Height;
        Vector2 corner = Vector2.Transform(area.Min, pose);
        return new Rect(corner + Vector2.Min(x, Vector2.Zero) + Vector2.Min(y, Vector2.Zero), Vector2.Abs(x) + Vector2.Abs(y));
    }

    /// <summary>The nearest whole pixel of a canvas on the screen; a point of a canvas in the world stays.</summary>
    public static Vector2 PixelAdjust(Vector2 point, Transform element, Canvas canvas)
    {
        if (canvas.RenderMode == CanvasRenderMode.WorldSpace)
            return point;
        Canvas root = canvas.RootCanvas;
        float scale = root.ScaleFactor;
        Vector3 onCanvas = root.Transform.InverseTransformPoint(element.TransformPoint(new Vector3(point, 0)));
        Vector2 half = root.RectTransform.Rect.Size / 2;
        var pixel = new Vector2(
            MathF.Round((onCanvas.X + half.X) * scale, MidpointRounding.AwayFromZero),
            MathF.Round((onCanvas.Y + half.Y) * scale, MidpointRounding.AwayFromZero));
        Vector3 snapped = root.Transform.TransformPoint(new Vector3(pixel / scale - half, onCanvas.Z));
        Vector3 local = element.InverseTransformPoint(snapped);
        return new Vector2(local.X, local.Y);
    }

    public static Rect PixelAdjust(RectTransform rect, Canvas canvas)
    {
        Rect area = rect.Rect;
        Vector2 min = PixelAdjust(area.Min, rect, canvas);
        return Rect.FromCorners(min, PixelAdjust(area.Max, rect, canvas));
    }
}
