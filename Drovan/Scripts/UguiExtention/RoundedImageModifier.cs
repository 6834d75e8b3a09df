using System.Numerics;
using Engine;
using Engine.UI;

namespace Sorrel;

/// <summary>Rounds the corners of the simple image on its object. Other graphics keep their meshes.</summary>
public class RoundedImageModifier : MeshEffect
{
    /// <summary>What looks well and is worth its cost; neither is enforced.</summary>
    public const int MinTriangleNum = 4;
    public const int MaxTriangleNum = 16;

    private const float QuarterTurn = 1.5707964f;

    /// <summary>At most half of the shorter side counts.</summary>
    public float Radius = 10;

    /// <summary>For each corner; below 1 it counts as 1.</summary>
    public int TriangleNum = 6;

    public Image? TargetImage => Graphic as Image;

    /// <summary>Left band, middle band, right band.</summary>
    private static ReadOnlySpan<int> Bands => [1, 0, 3, 1, 3, 4, 5, 2, 6, 5, 6, 9, 8, 7, 10, 8, 10, 11];

    /// <summary>The corners of the bands that the arcs turn about: upper right, upper left, lower left, lower right.</summary>
    private static ReadOnlySpan<int> ArcCenters => [7, 3, 4, 8];

    public override void ModifyMesh(VertexHelper mesh)
    {
        if (TargetImage != null && TargetImage.Type == ImageType.Simple)
            GenerateSimpleSprite(TargetImage, mesh);
    }

    private void GenerateSimpleSprite(Image image, VertexHelper mesh)
    {
        Rect area = GetDrawingDimensions(image);
        if (!(area.Width > 0 && area.Height > 0))
            return;
        Rect texture = image.OverrideSprite != null ? image.OverrideSprite.OuterUv : default;
        var color = (Color32)image.Color;
        float radius = Math.Max(0, Math.Min(Radius, Math.Min(area.Width, area.Height) / 2));
        void Add(float x, float y) => mesh.AddVertex(new Vector3(x, y, 0), color, texture.Min + texture.Size * (new Vector2(x, y) - area.Min) / area.Size);

        mesh.Clear();
        float left = area.X + radius, right = area.XMax - radius, bottom = area.Y + radius, top = area.YMax - radius;
        Add(area.X, top);
        Add(area.X, bottom);
        foreach (float x in (ReadOnlySpan<float>)[left, right])
        {
            Add(x, area.YMax);
            Add(x, top);
            Add(x, bottom);
            Add(x, area.Y);
        }
        Add(area.XMax, top);
        Add(area.XMax, bottom);
        for (int i = 0; i < Bands.Length; i += 3)
            mesh.AddTriangle(Bands[i], Bands[i + 1], Bands[i + 2]);

        int triangles = Math.Max(1, TriangleNum);
        float step = QuarterTurn / triangles, angle = 0;
        foreach (int inner in ArcCenters)
        {
            Vector3 center = mesh[inner].Position;
            int first = mesh.VertexCount;
            for (int i = 0; i <= triangles; i++, angle += step)
                Add(center.X + radius * MathF.Cos(angle), center.Y + radius * MathF.Sin(angle));
            for (int i = 0; i < triangles; i++)
                mesh.AddTriangle(inner, first + i + 1, first + i);
            angle -= step;
        }
    }

    /// <summary>The image's rectangle without what was trimmed off its sprite.</summary>
    private static Rect GetDrawingDimensions(Image image)
    {
        Rect rect = image.PixelAdjustedRect;
        if (image.OverrideSprite == null)
            return rect;
        Vector4 padding = image.OverrideSprite.Padding;
        Vector2 size = Vector2.Round(image.OverrideSprite.Rect.Size);
        return Rect.FromCorners(
            rect.Min + rect.Size * new Vector2(padding.X, padding.Y) / size,
            rect.Min + rect.Size * (size - new Vector2(padding.Z, padding.W)) / size);
    }
}
