using System.Numerics;
using Engine;
using Engine.UI;

namespace Sorrel;

/// <summary>
/// An image in the shape of a circle as wide as its rectangle. A share of the rim has the image's colour, the rest and
/// the middle are grey. Pointers hit the circle only.
/// </summary>
public class CircleImage : Image
{
    private const float FullTurn = 6.2831855f;

    /// <summary>Corners of the rim.</summary>
    [Serialized] internal int m_Segements = 30;

    /// <summary>The share of the rim that has the image's colour. It also lightens the grey.</summary>
    [Serialized] internal float m_FillPercent = 1;
    [Serialized] internal Color32 m_GrayColor = new(0x3C, 0x3C, 0x3C);

    // Of the mesh that was built last.
    private Vector2 m_CenterPos;
    private float m_RadiusSqrMagnitude;

    /// <summary>The grey itself without fill, white with all of it.</summary>
    public Color32 GetGrayColor()
    {
        var rest = (Color32)(Color.FromVector4(Vector4.One - ((Color)m_GrayColor).ToVector4()) * m_FillPercent);
        return new Color32(Add(m_GrayColor.R, rest.R), Add(m_GrayColor.G, rest.G), Add(m_GrayColor.B, rest.B));

        static byte Add(byte a, byte b) => (byte)Math.Min(a + b, byte.MaxValue);
    }

    public override bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera) =>
        RectTools.TryGetLocalPoint(RectTransform!, screenPoint, eventCamera, out Vector2 point)
        && Vector2.DistanceSquared(point, m_CenterPos) <= m_RadiusSqrMagnitude;

    protected override void PopulateMesh(VertexHelper mesh)
    {
        Vector2 size = RectTransform!.Rect.Size;
        float radius = size.X / 2;
        m_CenterPos = size * (new Vector2(0.5f) - RectTransform.Pivot);
        m_RadiusSqrMagnitude = radius * radius;
        if (size.X == 0 || size.Y == 0)
            return;

        mesh.Clear();
        Rect texture = OverrideSprite != null ? OverrideSprite.OuterUv : default;
        AddVertex(mesh, radius, texture.Center, texture.Size / size);
        AddTriangle(mesh);
    }

    /// <summary>The middle, then the rim.</summary>
    private void AddVertex(VertexHelper mesh, float radius, Vector2 textureCenter, Vector2 texturePerUnit)
    {
        Color32 gray = GetGrayColor();
        mesh.AddVertex(new Vector3(m_CenterPos, 0), gray, textureCenter);
        int colored = (int)(m_FillPercent * m_Segements);
        float angle = 0;
        for (int i = 0; i < m_Segements; i++)
        {
            var spoke = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius;
            mesh.AddVertex(new Vector3(m_CenterPos + spoke, 0), i < colored ? (Color32)Color : gray, textureCenter + texturePerUnit * spoke);
            angle += FullTurn / m_Segements;
        }
    }

    private void AddTriangle(VertexHelper mesh)
    {
        for (int corner = 1; corner <= m_Segements; corner++)
            mesh.AddTriangle(corner, 0, corner % m_Segements + 1);
    }
}
