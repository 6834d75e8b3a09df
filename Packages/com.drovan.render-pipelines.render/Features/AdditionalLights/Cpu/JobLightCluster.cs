/*
 * Sorts one camera's non-directional lights by depth and builds three tables from them: the first
 * and last light of each depth bin, a light mask for each screen tile, and the list that leads
 * from sorted places back to the clustered lights. OnCameraPostCull has to come first: it counts
 * the lights and starts the chain of jobs that measure, sort and reorder them, then fill bins and
 * tiles side by side. AddFrameGraphPass picks a pass by those counts, LocalSetupFunction makes the
 * GPU buffers, and LocalRenderFunction waits, uploads and binds. The persistent arrays live from
 * BeginJobs until EndJobs.
 */
using System.Numerics;
using System.Runtime.Intrinsics;
using Engine;
using Engine.Jobs;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Clusters a camera's lamps on worker threads. The jobs start right after its culling and run while the frame is recorded;
/// the pass waits for them and hands their results to the shaders.
/// </summary>
public sealed class JobLightCluster : RendererBasePass
{
    /// <summary>
    /// A mask of 256 bits takes eight words, so two groups of four for each tile; one of 32 bits
    /// takes a single word and the other mask array.
    /// </summary>
    public const int lightsPerTile256 = 256;
    public const int lightsPerTile32 = 32;

    /// <summary>
    /// Jobs that do little for each light take 32 at a time; slices and bins go one by one, as each
    /// of their items loops over the lights.
    /// </summary>
    private const int LightsInBatch = 32;

    // What shaders declare where they read uniform blocks, in bytes.
    private const int TableBlockSize = 16384;
    /// <summary>
    /// Room for 32 indices of four bytes.
    /// </summary>
    private const int IndexBlockSize = 128;

    private LightClusterData m_LightClusterData = null!;
    private ClusteredLights _lights;
    /// <summary>
    /// Like the tiles, set only when there are lights to cluster. Otherwise an earlier camera's
    /// values stay, and the default pass returns before it reads them.
    /// </summary>
    private DepthBins _bins;
    private TileGrid _tiles;

    /// <summary>The camera sees directional lights and no others.</summary>
    private bool defaultBuilder;

    // They belong to the jobs until the handle is complete.
    private NativeArray<uint> m_ZBins;

    // The first where a tile has several words, the second where it has one. The other is empty.
    private NativeArray<Vector128<uint>> m_TileLightMasks;
    private NativeArray<uint> m_TileLightMasks1;

    /// <summary>For each sorted light its place among the clustered ones; the second half is the sort's scratch space.</summary>
    private NativeArray<int> m_LightIndeices;

    /// <summary>
    /// Covers the bins and the tiles, and through their dependencies the whole chain before them.
    /// </summary>
    private JobHandle m_CullingHandle;

    internal bool HasJobs => m_ZBins.IsCreated;

    public void OnCameraPostCull(FrameGraphRenderer renderer, FrameData frameData)
    {
        m_RenderingData = renderer.renderingData;
        m_LightClusterData = frameData.Get<LightClusterData>();
        _lights = new ClusteredLights(m_RenderingData.lightData);
        // Three directional lights alone give offset 3 and count 0, so true. With no lights both
        // are 0: false, and no pass is added at all.
        defaultBuilder = _lights is { lightCount: 0, lightOffset: > 0 };
        m_LightClusterData.directionalLightCount = _lights.directionalLightCount;
        m_LightClusterData.hasClusterLight = _lights.lightCount > 0;
        if (!m_LightClusterData.hasClusterLight)
        {
            m_LightClusterData.InValid();
            return;
        }
        Camera camera = m_RenderingData.cameraData.camera;
        _tiles = new TileGrid(m_RenderingData);
        _bins = new DepthBins(camera.NearClipPlane, camera.FarClipPlane);
        BeginJobs();
    }

    /// <summary>What the jobs only hand to one another lies in the frame's memory.</summary>
    public void BeginJobs()
    {
        EndJobs(); // of a frame that broke off
        int count = _lights.lightCount;
        // Persistent, because the pass reads these arrays later, while recording its commands;
        // EndJobs has to free them.
        m_ZBins = new NativeArray<uint>(_bins.binCount, Allocator.Persistent);
        if (TileGrid.WordsPerTile > 1)
            m_TileLightMasks = new NativeArray<Vector128<uint>>(_tiles.BufferCount, Allocator.Persistent);
        else
            m_TileLightMasks1 = new NativeArray<uint>(_tiles.BufferCount, Allocator.Persistent);
        m_LightIndeices = new NativeArray<int>(2 * count, Allocator.Persistent);

        // The mean depths get two places for each light: this job fills the first half, and the
        // sort needs the second as scratch space.
        var measure = new MinMaxZJob
        {
            worldToViewMatrix = m_RenderingData.cameraData.camera.WorldToCamera,
            lights = Temporary<LightBuffer>(count),
            minMaxZs = Temporary<LightMinMaxZ>(count),
            meanZs = Temporary<float>(2 * count),
        };
        _lights.CopyTo(measure.lights.AsSpan(), m_RenderingData.lightData);

        // No depth is negative, so their bits sort as they do.
        var sort = new RadixSortJob { keys = measure.meanZs.Reinterpret<uint>(), indices = m_LightIndeices };
        JobHandle ordered = sort.Schedule(measure.Schedule(count, LightsInBatch));
        // Lights and depths must follow the same order, since bit i of a tile and number i in a
        // bin mean the same light. Mean depths 9, 2 and 5 sort to indices 1, 2, 0; a bin reached
        // by the last two lights then stores first 0 and last 1, a range without the far one.
        JobHandle sorted = JobHandle.Combine(
            Reorder(measure.lights, ordered, out NativeArray<LightBuffer> lights),
            Reorder(measure.minMaxZs, ordered, out NativeArray<LightMinMaxZ> depths));

        var binning = new ZBinningJob { bins = m_ZBins, minMaxZs = depths, binOffset = _bins.zBinOffset, zFactor = _bins.maxZFactor };
        // Rounds up so that a remainder gets its own item: 1028 bins make 17, the last of which
        // fills only four.
        int batches = (_bins.binCount + ZBinningJob.batchCount - 1) / ZBinningJob.batchCount;
        m_CullingHandle = JobHandle.Combine(ScheduleTiles(lights, sorted), binning.Schedule(batches, 1, sorted));
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        // The clustered pass may be culled, and OnPassCulled then frees its arrays. The default
        // one has none and is never culled.
        if (defaultBuilder)
            m_Builder = ClusteredLights.AddDefaultPass(frameGraph, this);
        else if (_lights.lightCount > 0)
            m_Builder = frameGraph.AddPass(nameof(JobLightCluster), FGPassFlag.None, m_LightClusterData, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (defaultBuilder)
            return;
        // The bin count is a multiple of 4, so groups of 16 bytes hold the bins exactly. Sizes are
        // known since culling; nothing here waits for the jobs.
        m_LightClusterData.j_zBinningBuffer = CreateBuffer("j_Z-Binning Buffer", _bins.binCount / 4, 16, TableBlockSize);
        m_LightClusterData.j_lightIndexBuffer = CreateBuffer("j_lightIndexBuffer", _lights.lightCount, 4, IndexBlockSize);
        m_LightClusterData.j_sliceCullingBuffer = CreateBuffer("j_Slice Culling Buffer", _tiles.BufferCount, _tiles.BufferStride, TableBlockSize);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        if (defaultBuilder)
        {
            _lights.PublishWithoutClusters(cmd);
            return;
        }
        // Workers may still be writing until this returns, so it has to precede every read of the
        // arrays.
        m_CullingHandle.Complete();
        LightClusterData record = m_LightClusterData;
        NativeArray<uint> indices = m_LightIndeices.Slice(0, _lights.lightCount).Reinterpret<uint>();
        NativeArray<uint> masks = m_TileLightMasks.IsCreated ? m_TileLightMasks.Reinterpret<uint>() : m_TileLightMasks1;
        Upload(cmd, m_ZBins, record.j_zBinningBuffer!, PassShaderPropertyId._AdditionalLightsZBins, ClusterShaderNames.ZBinsBlock, TableBlockSize);
        Upload(cmd, masks, record.j_sliceCullingBuffer!, ClusterShaderNames.Tiles, ClusterShaderNames.TilesBlock, TableBlockSize);
        Upload(cmd, indices, record.j_lightIndexBuffer!, ClusterShaderNames.LightIndices, ClusterShaderNames.LightIndicesBlock, IndexBlockSize);
        // Must agree with the choice in Upload, or shaders would read from bindings that were not
        // set.
        cmd.SetKeyword(ClusterShaderNames.InBlocks, DrovanRenderPipeline.IsOpenGL);
        cmd.SetGlobalInteger(ClusterShaderNames.DirectionalCount, _lights.directionalLightCount);
        _bins.Publish(cmd, record);
        _tiles.Publish(cmd, record);
        // Comes last because the uploads read the arrays that this frees.
        EndJobs();
    }

    public override void OnPassCulled(RenderPipelineContext context) => EndJobs();

    public override void Dispose() => EndJobs();

    /// <summary>
    /// Nothing here disposes of this memory, so only the jobs may use it. The slice masks must
    /// start as zeros, since their jobs only add bits.
    /// </summary>
    private static NativeArray<T> Temporary<T>(int length) where T : unmanaged => new(length, Allocator.Frame);

    private static void Upload(CommandBufferEx cmd, NativeArray<uint> words, ComputeBufferResource target, int name, int blockName, int blockSize)
    {
        GraphicsBuffer buffer = target.computeBuffer!;
        cmd.SetBufferData<uint>(buffer, words.AsSpan());
        if (DrovanRenderPipeline.IsOpenGL)
            cmd.SetGlobalConstantBuffer(buffer, blockName, 0, blockSize);
        else
            cmd.SetGlobalBuffer(name, buffer);
    }

    /// <summary>
    /// The output is allocated at once but holds nothing valid until the returned handle is
    /// complete. Only the first half of the indices is used, as the input has one entry for each
    /// light.
    /// </summary>
    private JobHandle Reorder<T>(NativeArray<T> input, JobHandle ordered, out NativeArray<T> output) where T : unmanaged
    {
        output = Temporary<T>(input.Length);
        return new ReorderJob<T> { indices = m_LightIndeices, input = input, output = output }.Schedule(input.Length, LightsInBatch, ordered);
    }

    /// <summary>Each light is tested once for each column and each row, not for each tile.</summary>
    private JobHandle ScheduleTiles(NativeArray<LightBuffer> lights, JobHandle sorted)
    {
        int count = lights.Length;
        var extraction = new LightExtractionJob
        {
            lights = lights,
            lightTypes = Temporary<LightType>(count),
            radiuses = Temporary<float>(count),
            directions = Temporary<Vector3>(count),
            positions = Temporary<Vector3>(count),
            coneRadiuses = Temporary<float>(count),
        };
        // For 120 columns and 68 rows a light takes 188 tests instead of 8160. Only the first
        // s_lightsPerTile lights in sorted order get a bit.
        var columns = new SliceCullingJob
        {
            scale = _tiles.sliceScale.X,
            viewOrigin = _tiles.origin,
            viewForward = _tiles.forward,
            viewRight = _tiles.right,
            viewUp = _tiles.up,
            lightTypes = extraction.lightTypes,
            radiuses = extraction.radiuses,
            directions = extraction.directions,
            positions = extraction.positions,
            coneRadiuses = extraction.coneRadiuses,
            lightsPerTile = DrovanRenderPipeline.s_lightsPerTile,
            sliceLightMasks = Temporary<uint>(_tiles.columns * TileGrid.WordsPerTile),
        };
        // The same test turned by a quarter: slices now follow one another upwards, from the
        // bottom. The minus keeps the handedness of the axes; without it the plane normals would
        // point out of the slice.
        SliceCullingJob rows = columns with
        {
            scale = _tiles.sliceScale.Y,
            viewRight = _tiles.up,
            viewUp = -_tiles.right,
            sliceLightMasks = Temporary<uint>(_tiles.rows * TileGrid.WordsPerTile),
        };
        // H takes the rows and V the columns, as the job indexes them that way. A tile can also
        // get a light that meets its row and its column but not the tile itself.
        var combination = new SliceCombineJob
        {
            tileResolution = new Vector2Int(_tiles.columns, _tiles.rows),
            wordsPerTile = TileGrid.WordsPerTile,
            sliceLightMasksH = rows.sliceLightMasks,
            sliceLightMasksV = columns.sliceLightMasks,
            lightMasks = m_TileLightMasks,
            lightMasks1 = m_TileLightMasks1,
        };
        JobHandle extracted = extraction.Schedule(count, LightsInBatch, sorted);
        JobHandle culled = JobHandle.Combine(columns.Schedule(_tiles.columns, 1, extracted), rows.Schedule(_tiles.rows, 1, extracted));
        return combination.Schedule(_tiles.rows, 1, culled);
    }

    /// <summary>A uniform block is bound with its whole size, however little of it is filled.</summary>
    private ComputeBufferResource CreateBuffer(string name, int count, int stride, int blockSize)
    {
        // Five light indices need 5 elements, but a block of 128 bytes with stride 4 needs 32, so
        // the larger number wins.
        ComputeBufferDesc description = DrovanRenderPipeline.IsOpenGL
            ? new(Math.Max(count, blockSize / stride), stride, GraphicsBufferType.Constant, GraphicsBufferUsage.Dynamic)
            : new(count, stride, GraphicsBufferType.Default, GraphicsBufferUsage.Dynamic);
        return m_Builder.ProduceResource(m_Builder.CreateComputeBuffer(description, name, optimized: false));
    }

    private void EndJobs()
    {
        // Makes a second call harmless, such as Dispose after the pass has rendered.
        if (!HasJobs)
            return;
        m_CullingHandle.Complete();
        m_ZBins.Dispose();
        m_TileLightMasks.Dispose();
        m_TileLightMasks1.Dispose();
        m_LightIndeices.Dispose();
        // Clearing the fields turns HasJobs off. It also keeps LocalRenderFunction from choosing
        // an old mask array when the number of words for each tile changes.
        m_ZBins = m_TileLightMasks1 = default;
        m_TileLightMasks = default;
        m_LightIndeices = default;
    }
}
