using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.UI;

namespace Ostrel.Fight.Com;

public enum MirrorType
{
    /// <summary>The left half is mirrored to the right.</summary>
    Horizontal = 0,

    /// <summary>The lower half is mirrored upwards.</summary>
    Vertical = 1,

    /// <summary>The lower left quarter is mirrored into the other three.</summary>
    Quarter = 2,
}

/// <summary>
/// Makes the graphic on its object symmetric: its mesh is squeezed into a half or a quarter of the rectangle, and
/// mirrored copies fill the rest. Of a tiled image every other tile is mirrored instead.
/// </summary>
public class UIMirror : MeshEffect
{
    /// <summary>Corners whose squared distance is smaller are one.</summary>
    private const float SamePlace = 9.9999994e-11f;

    [Serialized] private MirrorType m_MirrorType;
    [Serialized] private bool m_IsReversed;
    private RectTransform? m_RectTransform;

    public MirrorType mirrorType
    {
        get => m_MirrorType;
        set => Change(ref m_MirrorType, value);
    }

    /// <summary>The copy of a half is turned about the middle, not mirrored.</summary>
    public bool isReversed
    {
        get => m_IsReversed;
        set => Change(ref m_IsReversed, value);
    }

    /// <summary>Makes room for the sprite in its own size, and for its copies.</summary>
    public void SetNativeSize()
    {
        if (Graphic is not Image image || image.OverrideSprite == null)
            return;
        if (m_RectTransform == null)
            m_RectTransform = RectTransform!;
        m_RectTransform.AnchorMax = m_RectTransform.AnchorMin;
        m_RectTransform.SizeDelta = TileSize(image) * new Vector2(Mirrors(0) ? 2 : 1, Mirrors(1) ? 2 : 1);
        MarkGraphic();
    }

    public override void ModifyMesh(VertexHelper mesh)
    {
        if (!IsActiveAndEnabled || Graphic == null)
            return;
        List<UIVertex> verts = UIListPool<UIVertex>.Get();
        mesh.GetTriangles(verts);
        Rect rect = Graphic.PixelAdjustedRect;
        switch (Graphic)
        {
            case Image { Type: ImageType.Tiled } image:
                DrawTiled(image, rect, verts);
                break;
            case Image { Type: ImageType.Sliced } image:
                DrawSliced(image, rect, verts);
                break;
            case Image { Type: ImageType.Simple } or not Image:
                DrawSimple(rect, verts);
                break;
        }
        mesh.Clear();
        mesh.AddTriangles(verts);
        UIListPool<UIVertex>.Recycle(verts);
    }

    private bool Mirrors(int axis) => m_MirrorType == MirrorType.Quarter || (int)m_MirrorType == axis;

    private void DrawSimple(Rect rect, List<UIVertex> verts)
    {
        SimpleScale(rect, verts);
        AddCopies(rect, verts, verts.Count);
    }

    private void DrawSliced(Image image, Rect rect, List<UIVertex> verts)
    {
        if (!image.HasBorder)
        {
            DrawSimple(rect, verts);
            return;
        }
        SlicedScale(rect, GetAdjustedBorders(image, rect), verts);
        AddCopies(rect, verts, SliceExcludeVerts(verts));
    }

    private void DrawTiled(Image image, Rect rect, List<UIVertex> verts)
    {
        if (image.OverrideSprite == null)
            return;
        Vector2 tile = TileSize(image);
        if (!(tile.X > 0 && tile.Y > 0))
            return;
        Rect inner = image.OverrideSprite.InnerUv;
        for (int first = 0; first + 3 <= verts.Count; first += 3)
        {
            Span<UIVertex> triangle = CollectionsMarshal.AsSpan(verts).Slice(first, 3);
            for (int axis = 0; axis < 2; axis++)
            {
                if (!Mirrors(axis) || !float.IsOddInteger(MathF.Floor((GetCenter(triangle, axis) - rect.Min[axis]) / tile[axis])))
                    continue;
                foreach (ref UIVertex vertex in triangle)
                    vertex.TexCoord0 = GetOverturnUV(vertex.TexCoord0, inner, axis);
            }
        }
    }

    private void SimpleScale(Rect rect, List<UIVertex> verts)
    {
        foreach (ref UIVertex vertex in CollectionsMarshal.AsSpan(verts))
        {
            for (int axis = 0; axis < 2; axis++)
            {
                if (Mirrors(axis))
                    vertex.Position[axis] = (rect.Min[axis] + vertex.Position[axis]) / 2;
            }
        }
    }

    /// <summary>The border is compared with the corner's own coordinate, not with its distance from the edge: content is made for that.</summary>
    private void SlicedScale(Rect rect, Vector4 border, List<UIVertex> verts)
    {
        foreach (ref UIVertex vertex in CollectionsMarshal.AsSpan(verts))
        {
            for (int axis = 0; axis < 2; axis++)
            {
                float place = vertex.Position[axis], middle = rect.Center[axis];
                if (Mirrors(axis) && border[axis] > rect.Size[axis] / 2 && place >= middle)
                    vertex.Position[axis] = middle;
                else if (Mirrors(axis) && place >= border[axis])
                    vertex.Position[axis] = (rect.Min[axis] + place) / 2;
            }
        }
    }

    private void AddCopies(Rect rect, List<UIVertex> verts, int count)
    {
        if (m_MirrorType == MirrorType.Quarter)
        {
            ExtendCapacity(verts, 3 * count);
            MirrorVerts(rect, verts, count, axis: 0, mayReverse: false);
            MirrorVerts(rect, verts, 2 * count, axis: 1, mayReverse: false);
        }
        else if (m_MirrorType is MirrorType.Horizontal or MirrorType.Vertical)
        {
            ExtendCapacity(verts, count);
            MirrorVerts(rect, verts, count, (int)m_MirrorType, mayReverse: true);
        }
    }

    /// <summary>A mirrored copy is appended backwards, so that its triangles still face the same way.</summary>
    private void MirrorVerts(Rect rect, List<UIVertex> verts, int count, int axis, bool mayReverse)
    {
        bool turns = mayReverse && m_IsReversed;
        for (int i = 0; i < count; i++)
        {
            UIVertex copy = verts[turns ? i : count - 1 - i];
            copy.Position[axis] = 2 * rect.Center[axis] - copy.Position[axis];
            if (turns)
                copy.Position[1 - axis] = 2 * rect.Center[1 - axis] - copy.Position[1 - axis];
            verts.Add(copy);
        }
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkGraphic();
    }

    private static Vector2 TileSize(Image image) => image.OverrideSprite!.Rect.Size / image.PixelsPerUnit;

    private static void ExtendCapacity(List<UIVertex> verts, int extra) => verts.EnsureCapacity(verts.Count + extra);

    /// <summary>Left, bottom, right, top, shrunk where two of them do not fit.</summary>
    private static Vector4 GetAdjustedBorders(Image image, Rect rect)
    {
        Vector4 border = image.OverrideSprite!.Border / image.PixelsPerUnit;
        for (int axis = 0; axis < 2; axis++)
        {
            float both = border[axis] + border[axis + 2];
            if (both == 0 || both <= rect.Size[axis])
                continue;
            border[axis] *= rect.Size[axis] / both;
            border[axis + 2] *= rect.Size[axis] / both;
        }
        return border;
    }

    /// <summary>Drops the triangles that the squeeze has left without a surface, and tells how many corners remain.</summary>
    private static int SliceExcludeVerts(List<UIVertex> verts)
    {
        Span<UIVertex> all = CollectionsMarshal.AsSpan(verts);
        int length = all.Length;
        for (int first = 0; first < length;)
        {
            Vector3 a = all[first].Position, b = all[first + 1].Position, c = all[first + 2].Position;
            if (Math.Min(Vector3.DistanceSquared(a, b), Math.Min(Vector3.DistanceSquared(b, c), Vector3.DistanceSquared(c, a))) < SamePlace)
                all.Slice(length -= 3, 3).CopyTo(all[first..]);
            else
                first += 3;
        }
        CollectionsMarshal.SetCount(verts, length);
        return length;
    }

    private static float GetCenter(ReadOnlySpan<UIVertex> triangle, int axis)
    {
        float a = triangle[0].Position[axis], b = triangle[1].Position[axis], c = triangle[2].Position[axis];
        return (Math.Max(a, Math.Max(b, c)) + Math.Min(a, Math.Min(b, c))) / 2;
    }

    private static Vector4 GetOverturnUV(Vector4 uv, Rect range, int axis)
    {
        uv[axis] = range.Min[axis] + range.Max[axis] - uv[axis];
        return uv with { Z = 0, W = 0 };
    }
}
