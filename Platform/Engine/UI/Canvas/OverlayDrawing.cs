/*
 * Collects the layers of all overlay root canvases, sorts them back to front and records their
 * draws into one command buffer that goes to the back buffer. It relies on CanvasUpdates having
 * put the roots in order and brought their painters' layers up to date. The static lists are kept
 * between calls to be used again, so calls must not overlap.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>Draws the canvases that lie over the finished frame, after the last camera.</summary>
internal static class OverlayDrawing
{
    private static readonly GlobalKeyword LinearToSrgb = new("UI_LINEAR_TO_SRGB");
    private static readonly List<CanvasLayer> Layers = [];
    private static readonly List<MaterialPropertyBlock> Properties = [];
    /// <summary>
    /// List.Sort is not stable, so layers that sort alike need TreeOrder to keep the order in which
    /// they were collected.
    /// </summary>
    private static readonly Comparison<CanvasLayer> BackToFront = static (a, b) =>
    {
        int sorting = Canvas.CompareSorting(a.Canvas, b.Canvas);
        return sorting != 0 ? sorting : a.TreeOrder.CompareTo(b.TreeOrder);
    };

    internal static void Draw(RenderContext context)
    {
        Layers.Clear();
        foreach (Canvas root in CanvasUpdates.DrawingOrder)
        {
            // The list dates from the last update, and a root may have been destroyed since.
            if (root == null || !root.IsOverlay)
                continue;
            foreach (CanvasLayer layer in root.Painter.Layers)
            {
                if (layer.Draws.Count == 0)
                    continue;
                // Counts on across all roots: 0, 1, 2 and so on, without gaps for empty layers.
                layer.TreeOrder = Layers.Count;
                Layers.Add(layer);
            }
        }
        if (Layers.Count == 0)
            return;
        Layers.Sort(BackToFront);

        CommandBuffer commands = CommandBuffer.Get("Overlay canvases");
        commands.SetRenderTarget(BackBuffer.Texture);
        // Colour is not cleared, so the finished frame stays visible beneath.
        commands.ClearRenderTarget(ClearFlags.Depth | ClearFlags.Stencil, default);
        commands.SetViewport(new Rect(0, 0, BackBuffer.Width, BackBuffer.Height));
        // Layer poses already lead to pixels: at a width of 1920, x = 960 lands on 960 * 2 / 1920
        // - 1 = 0, the middle.
        commands.SetViewProjectionMatrices(Matrix4x4.Identity, PixelsToClip());
        bool isLinear = GraphicsSettings.ColorSpace == ColorSpace.Linear;
        if (isLinear)
            commands.SetKeyword(LinearToSrgb, true);
        int used = 0;
        foreach (CanvasLayer layer in Layers)
        {
            Matrix4x4 pose = layer.Root.Transform.LocalToWorld;
            for (int i = 0; i < layer.Draws.Count; i++)
            {
                CanvasDraw draw = layer.Draws[i];
                Material? material = draw.Look.Material != null ? draw.Look.Material : Graphic.DefaultMaterial;
                // The index i still advances, so later draws keep their own part of the mesh.
                if (material == null)
                    continue;
                // Each draw of the frame has its own block; the pool grows to the largest number
                // needed.
                if (used == Properties.Count)
                    Properties.Add(new MaterialPropertyBlock());
                MaterialPropertyBlock properties = Properties[used++];
                draw.Describe(properties);
                commands.DrawMesh(layer.Mesh, pose, material, i, 0, properties);
            }
        }
        // The keyword is global and would otherwise stay on for whatever is drawn next.
        if (isLinear)
            commands.SetKeyword(LinearToSrgb, false);
        context.Execute(commands);
        commands.Release();
        context.Submit();
    }

    /// <summary>(0, 0) is the lower left pixel's corner. Elements may stand up to 1000 units before or behind the screen.</summary>
    private static Matrix4x4 PixelsToClip() => new(
        2f / BackBuffer.Width, 0, 0, 0,
        0, 2f / BackBuffer.Height, 0, 0,
        0, 0, 0.001f, 0,
        -1, -1, 0, 1);
}
