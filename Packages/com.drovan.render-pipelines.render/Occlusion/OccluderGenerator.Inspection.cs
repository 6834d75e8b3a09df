/*
 * Debug helpers for a bake: they preview frustum culling on the baked renderers and draw the boxes
 * and the tree as wire cubes. The public int fields act as switches that Update and OnDrawSelected
 * read. Boxes lead to renderers through Parent_RendererID, an index into m_RendererList, so both
 * lists must come from the same bake. The tree is drawn only after BuildBVH has run with at least
 * one box.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>For looking at a bake.</summary>
public sealed partial class OccluderGenerator
{
    private static readonly Color[] colorlist =
        [new(0, 0, 1), new(0, 1, 0), new(0, 1, 1), new(1, 0, 1), new(1, 0.92156863f, 0.015686275f), new(1, 1, 1)];

    /// <summary>1: only renderers with a box in the main camera's view are enabled.</summary>
    public int TestFrustumCulling;
    public int ShowBBox = 1;
    public int ShowBvh;

    /// <summary>A figure for tools to fill in.</summary>
    [NonSerialized] public double AverageTris;

    public BvhTree? m_BoundsBvh { get; private set; }

    /// <summary>False when the box lies wholly behind one of the planes.</summary>
    public static bool PlaneTest(ReadOnlySpan<Plane> planes, in OccluderBounds bound)
    {
        foreach (Plane plane in planes)
        {
            // The second dot product is the box's reach along the normal. With normal (1, 0, 0), D
            // 0 and centre x -3, a half extent of 2 gives -1 < 0 and fails; 3 gives 0, so touching
            // passes.
            if (Vector3.Dot(plane.Normal, bound.center) + Vector3.Dot(Vector3.Abs(plane.Normal), bound.halfextends) < -plane.D)
                return false;
        }
        return true;
    }

    /// <summary>Reorders the boxes.</summary>
    public void BuildBVH()
    {
        if (m_OccluderBoundsList.Count > 0)
            m_BoundsBvh = new BvhTree(m_OccluderBoundsList);
    }

    public void FrustrumCullingTest()
    {
        Camera? camera = Camera.Main;
        if (m_RendererList.Count == 0 || camera == null)
            return;
        Span<Plane> planes = stackalloc Plane[6];
        Projections.FrustumPlanes(camera.WorldToCamera * camera.Projection, planes);
        // Everything is disabled first, then one passing box is enough to enable its renderer.
        // Merging the loops would let a later failing box undo an earlier hit.
        foreach (Renderer? renderer in m_RendererList)
            renderer.Alive()?.Enabled = false;
        foreach (OccluderBounds box in m_OccluderBoundsList)
        {
            if (PlaneTest(planes, box))
                RendererOf(box).Alive()?.Enabled = true;
        }
    }

    public void animaend() => Log.Info("averageTris: " + AverageTris.ToString(CultureInfo.InvariantCulture));

    protected override void Update()
    {
        if (TestFrustumCulling == 0)
            return;
        FrustrumCullingTest();
        if (ShowBBox != 0 && GetComponent<Renderer>() != null)
            DrawBoxes(onlyOfEnabled: true);
    }

    protected override void OnDrawSelected()
    {
        // Only 1 draws here, while Update accepts any nonzero value.
        if (ShowBBox == 1)
            DrawBoxes(onlyOfEnabled: false);
        if (ShowBvh != 1 || m_BoundsBvh is null)
            return;
        for (int i = 0; i < m_BoundsBvh.AllNodes.Count; i++)
        {
            // Leaves are skipped but still use up an index, so colours follow the position in
            // AllNodes.
            if (m_BoundsBvh.AllNodes[i] is { leftChild: not null } inner)
                DrawBox(i, inner.bounds.Center, inner.bounds.Extents);
        }
    }

    private static void DrawBox(int index, Vector3 center, Vector3 half)
    {
        Gizmos.Color = colorlist[index % colorlist.Length];
        Gizmos.DrawWireCube(center, half * 2);
    }

    /// <summary>
    /// The cast turns -1 into 4294967295, so one comparison rejects both negative and too large
    /// indices.
    /// </summary>
    private Renderer? RendererOf(in OccluderBounds box) =>
        (uint)box.Parent_RendererID < (uint)m_RendererList.Count ? m_RendererList[box.Parent_RendererID] : null;

    private void DrawBoxes(bool onlyOfEnabled)
    {
        for (int i = 0; i < m_OccluderBoundsList.Count; i++)
        {
            OccluderBounds box = m_OccluderBoundsList[i];
            if (!onlyOfEnabled || RendererOf(box).Alive() is { Enabled: true })
                DrawBox(i, box.center, box.halfextends);
        }
    }
}
