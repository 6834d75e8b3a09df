using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Knows all characters that want a shadow map, picks those nearest to a camera, and packs their maps into an atlas.</summary>
public sealed class InsetShadowCasterManager
{
    private static readonly Comparison<InsetShadowCasterComponent> resolutionComparer = ResolutionCompare;

    private readonly List<InsetShadowCasterComponent> casters = [];

    /// <summary>Those that were picked last, large maps first.</summary>
    private readonly List<InsetShadowCasterComponent> sortedValidCasters = [];

    /// <summary>Their matrices are those of this frame, however many cameras pick them.</summary>
    private readonly HashSet<InsetShadowCasterComponent> updatedCasters = [];

    /// <summary>For each caster its distance from the camera, above its own number: equally far ones keep their order.</summary>
    private ulong[] _distances = [];

    public static InsetShadowCasterManager Instance { get; } = new();

    /// <summary>False when it is registered already.</summary>
    public bool RegisterCaster(InsetShadowCasterComponent component)
    {
        if (casters.Contains(component))
            return false;
        casters.Add(component);
        return true;
    }

    public bool DeregisterCaster(InsetShadowCasterComponent component)
    {
        updatedCasters.Remove(component);
        return casters.Remove(component);
    }

    public int GetCasterCount() => casters.Count;

    /// <summary>Once a frame, after all cameras were drawn.</summary>
    public void ClearUpdatedCasters() => updatedCasters.Clear();

    /// <summary>Picks and packs for one camera. The atlas is as high as the largest map of all casters, picked or not.</summary>
    /// <param name="insetShadowCasterCount">How many are wanted; lowered to those that there are and that fit.</param>
    /// <param name="sortedInsetShadowCasterComponents">Gets all casters: first those that are drawn.</param>
    /// <param name="shadowCasterRects">Gets their places in the atlas, in pixels.</param>
    public (int Width, int Height) UpdateInsetShadowParams(
        Camera camera, Light light, ref int insetShadowCasterCount,
        List<InsetShadowCasterComponent> sortedInsetShadowCasterComponents, List<RectInt> shadowCasterRects)
    {
        int maxResolution = 0;
        foreach (InsetShadowCasterComponent caster in casters)
            maxResolution = Math.Max(maxResolution, caster.MapEdge);
        sortedInsetShadowCasterComponents.Clear();
        sortedInsetShadowCasterComponents.AddRange(casters);
        Span<InsetShadowCasterComponent> all = CollectionsMarshal.AsSpan(sortedInsetShadowCasterComponents);
        SortByDistance(all, camera.Transform.Position);

        Span<InsetShadowCasterComponent> picked = all[..Math.Clamp(insetShadowCasterCount, 0, all.Length)];
        foreach (InsetShadowCasterComponent caster in picked)
        {
            if (updatedCasters.Add(caster))
                caster.UpdateInsetShadowParams(light);
        }
        Sorting.InsertionSort(picked, 0, picked.Length - 1, resolutionComparer);
        sortedValidCasters.Clear();
        sortedValidCasters.AddRange(picked);

        // Columns from the left; the first caster has one to itself, whatever its size.
        shadowCasterRects.Clear();
        int x = 0;
        while (shadowCasterRects.Count < picked.Length)
        {
            int width = picked[shadowCasterRects.Count].MapEdge;
            if (x + width > GraphicsCapabilities.Current.MaxTextureSize)
                break;
            AtlasPack(shadowCasterRects, new RectInt(x, 0, width, x == 0 ? width : maxResolution));
            x += width;
        }
        insetShadowCasterCount = shadowCasterRects.Count;
        return (x, maxResolution);
    }

    /// <summary>Near ones first.</summary>
    private void SortByDistance(Span<InsetShadowCasterComponent> all, Vector3 eye)
    {
        if (_distances.Length < all.Length)
            Array.Resize(ref _distances, casters.Capacity);
        for (int i = 0; i < all.Length; i++)
        {
            float distance = Vector3.DistanceSquared(all[i].Transform.Position, eye); // from 0 on, floats sort like their bits
            _distances[i] = (ulong)BitConverter.SingleToUInt32Bits(distance) << 32 | (uint)i;
        }
        _distances.AsSpan(0, all.Length).Sort(all);
    }

    private static int ResolutionCompare(InsetShadowCasterComponent caster0, InsetShadowCasterComponent caster1) =>
        caster1.MapEdge.CompareTo(caster0.MapEdge);

    /// <summary>
    /// Fills a block with the casters that have no rectangle yet, in columns as wide as the next of them. Where a smaller
    /// one follows, the rest of the column is a block for it.
    /// </summary>
    private void AtlasPack(List<RectInt> shadowCasterRects, RectInt block)
    {
        int edge = sortedValidCasters[shadowCasterRects.Count].MapEdge;
        for (int x = block.X; x < block.XMax; x += edge)
        {
            for (int y = block.Y; y < block.YMax && shadowCasterRects.Count < sortedValidCasters.Count; y += edge)
            {
                if (sortedValidCasters[shadowCasterRects.Count].MapEdge != edge)
                {
                    AtlasPack(shadowCasterRects, new RectInt(x, y, edge, block.YMax - y));
                    break;
                }
                shadowCasterRects.Add(new RectInt(x, y, edge, edge));
            }
        }
    }
}
