using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The wish of one slice for room in the atlas, and the square that it got: none while its resolution is 0.</summary>
/// <param name="perLightShadowSliceIndex">0 for a spot light, the cube's face for a point light.</param>
public record struct ShadowResolutionRequest(
    int visibleLightIndex, int perLightShadowSliceIndex, int requestedResolution, bool softShadow, bool pointLightShadow)
{
    public int offsetX;
    public int offsetY;
    public int allocatedResolution;
}

/// <summary>Shares a square atlas out among the slices of lamps. Where they do not fit all are halved, and the least important dropped.</summary>
internal sealed class ShadowAtlasLayout
{
    internal const int CubeFaces = 6;
    private const int MaxSlices = 256;
    private const int kMinimumPunctualLightHardShadowResolution = 8;
    private const int kMinimumPunctualLightSoftShadowResolution = 16;

    /// <summary>With the main light.</summary>
    internal const int UsualVisibleLights = DrawCameraData.MaxAdditionalLights + 1;

    private readonly List<ShadowResolutionRequest> m_ShadowResolutionRequests = new(MaxSlices);
    private readonly List<RectInt> m_UnusedAtlasSquareAreas = new(MaxSlices);
    private readonly Comparison<ShadowResolutionRequest> _byImportance;
    private ShadowResolutionRequest[] m_SortedShadowResolutionRequests = new ShadowResolutionRequest[MaxSlices];
    private float[] m_VisibleLightIndexToCameraSquareDistance = new float[UsualVisibleLights];

    /// <summary>-1 for a light without room.</summary>
    private int[] m_VisibleLightIndexToSortedShadowResolutionRequestsFirstSliceIndex = new int[UsualVisibleLights];
    private int _placedCount;

    internal ShadowAtlasLayout() => _byImportance = (a, b) => Rank(a).CompareTo(Rank(b));

    /// <summary>The slices that have a square, the most important first.</summary>
    internal ReadOnlySpan<ShadowResolutionRequest> Placed => m_SortedShadowResolutionRequests.AsSpan(0, _placedCount);

    internal static int MinimalPunctualLightShadowResolution(bool softShadow) =>
        softShadow ? kMinimumPunctualLightSoftShadowResolution : kMinimumPunctualLightHardShadowResolution;

    /// <summary>The smallest power of two by which the edges must be divided for the areas to fit.</summary>
    internal static int EstimateScaleFactorNeededToFitAllShadowsInAtlas(ReadOnlySpan<ShadowResolutionRequest> requests, int atlasWidth)
    {
        double wanted = 0;
        foreach (ref readonly ShadowResolutionRequest request in requests)
            wanted += (double)request.requestedResolution * request.requestedResolution;
        int factor = 1;
        while (factor < 1 << 30 && (double)atlasWidth * atlasWidth * factor * factor < wanted)
            factor *= 2;
        return factor;
    }

    /// <summary>Forgets the last camera's lamps.</summary>
    internal void Begin(int visibleLightCount)
    {
        if (m_VisibleLightIndexToCameraSquareDistance.Length < visibleLightCount)
        {
            m_VisibleLightIndexToCameraSquareDistance = new float[visibleLightCount];
            m_VisibleLightIndexToSortedShadowResolutionRequestsFirstSliceIndex = new int[visibleLightCount];
        }
        m_VisibleLightIndexToSortedShadowResolutionRequestsFirstSliceIndex.AsSpan().Fill(-1);
        m_ShadowResolutionRequests.Clear();
        _placedCount = 0;
    }

    /// <summary>Asks for all slices of a lamp.</summary>
    internal void Request(int visibleLightIndex, LightType type, int resolution, bool softShadow, float cameraSquareDistance)
    {
        m_VisibleLightIndexToCameraSquareDistance[visibleLightIndex] = cameraSquareDistance;
        for (int slice = 0; slice < AdditionalLightsShadowPass.GetPunctualLightShadowSlicesCount(type); slice++)
            m_ShadowResolutionRequests.Add(new ShadowResolutionRequest(visibleLightIndex, slice, resolution, softShadow, type == LightType.Point));
    }

    /// <summary>All slices of a lamp in their order, or none.</summary>
    internal ReadOnlySpan<ShadowResolutionRequest> SlicesOf(int visibleLightIndex)
    {
        int first = m_VisibleLightIndexToSortedShadowResolutionRequestsFirstSliceIndex[visibleLightIndex];
        return first < 0 ? [] : Placed.Slice(first, Placed[first].pointLightShadow ? CubeFaces : 1);
    }

    /// <summary>Sorts the requests by importance, which keeps the slices of a lamp together, and gives them their squares.</summary>
    internal void Place(int atlasSize)
    {
        if (m_SortedShadowResolutionRequests.Length < m_ShadowResolutionRequests.Count)
            m_SortedShadowResolutionRequests = new ShadowResolutionRequest[m_ShadowResolutionRequests.Capacity];
        m_ShadowResolutionRequests.CopyTo(m_SortedShadowResolutionRequests);
        Span<ShadowResolutionRequest> sorted = m_SortedShadowResolutionRequests.AsSpan(0, m_ShadowResolutionRequests.Count);
        Sorting.InsertionSort(sorted, 0, sorted.Length - 1, _byImportance);

        int count = sorted.Length > MaxSlices ? MaxSlices - sorted[MaxSlices].perLightShadowSliceIndex : sorted.Length;
        int factor = 1;
        while (count > 0)
        {
            factor = EstimateScaleFactorNeededToFitAllShadowsInAtlas(sorted[..count], atlasSize);
            ref readonly ShadowResolutionRequest last = ref sorted[count - 1];
            if (last.requestedResolution / factor >= MinimalPunctualLightShadowResolution(last.softShadow))
                break;
            count -= last.pointLightShadow ? CubeFaces : 1;
        }
        while (!AtlasLayout(sorted[..count], atlasSize, factor))
            factor *= 2;

        for (_placedCount = 0; _placedCount < count && sorted[_placedCount].allocatedResolution > 0; _placedCount++)
        {
            if (sorted[_placedCount].perLightShadowSliceIndex == 0)
                m_VisibleLightIndexToSortedShadowResolutionRequestsFirstSliceIndex[sorted[_placedCount].visibleLightIndex] = _placedCount;
        }
    }

    /// <summary>Large before small, hard before soft, spot before point, near before far.</summary>
    private (long, bool, bool, float, int, int) Rank(in ShadowResolutionRequest request) =>
        (-(long)request.requestedResolution, request.softShadow, request.pointLightShadow,
            m_VisibleLightIndexToCameraSquareDistance[request.visibleLightIndex], request.visibleLightIndex, request.perLightShadowSliceIndex);

    /// <summary>One attempt; false when a slice finds no room. It ends early at the first slice that would be too small.</summary>
    private bool AtlasLayout(Span<ShadowResolutionRequest> requests, int atlasSize, int factor)
    {
        foreach (ref ShadowResolutionRequest request in requests)
            request.offsetX = request.offsetY = request.allocatedResolution = 0;
        List<RectInt> free = m_UnusedAtlasSquareAreas;
        free.Clear();
        free.Add(new RectInt(0, 0, atlasSize, atlasSize));
        for (int i = 0; i < requests.Length; i++)
        {
            ref ShadowResolutionRequest request = ref requests[i];
            int edge = request.requestedResolution / factor;
            if (edge < MinimalPunctualLightShadowResolution(request.softShadow))
                return true;
            int found = 0;
            while (found < free.Count && free[found].Width < edge)
                found++;
            if (found == free.Count)
                return false;

            RectInt square = free[found];
            (request.offsetX, request.offsetY, request.allocatedResolution) = (square.X, square.Y, edge);
            free.RemoveAt(found);

            // No later slice is larger: the rest is cut into squares of this size, as many as can still be needed.
            int perRow = square.Width / edge;
            int pieces = Math.Min(perRow * perRow, requests.Length - i);
            for (int piece = 1; piece < pieces; piece++)
                free.Insert(found++, new RectInt(square.X + piece % perRow * edge, square.Y + piece / perRow * edge, edge, edge));
        }
        return true;
    }
}
