using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;
using static Drovan.Rendering.DecalShaderPropertyId;

namespace Drovan.Rendering;

/// <summary>
/// Draws the boxes of the decals that were packed for a camera: queued among its objects, or kept and later recorded by a pass.
/// </summary>
internal abstract class DecalDrawSystem(string samplerName, DecalEntityManager entityManager)
{
    /// <summary>The length of the shaders' arrays.</summary>
    internal const int MaxBatchSize = 250;

    protected readonly DecalEntityManager m_EntityManager = entityManager;
    private readonly string m_Sampler = samplerName;

    // All cameras are prepared before the first pass runs, and each overwrites the chunks: these are copies.
    private readonly List<Draw> _keptDraws = [];
    private readonly List<Matrix4x4> m_WorldToDecals = [];
    private readonly List<Matrix4x4> m_NormalToDecals = [];
    private readonly List<float> m_DecalLayerMasks = [];

    internal static bool IsInstanced(Material material) => GraphicsCapabilities.Current.SupportsInstancing && material.EnableInstancing;

    /// <summary>Queues the boxes for the camera, whose passes find them by their tags. False when there are none.</summary>
    internal bool Execute(CameraData cameraData)
    {
        using Activity? sample = DecalSamples.Begin(m_Sampler);
        KeepDraws();

        // Each decal's own layer has been tested; the draws only need one that the camera sees.
        Camera camera = cameraData.camera;
        int layer = BitOperations.TrailingZeroCount(camera.CullingMask);
        foreach (Draw draw in _keptDraws)
            Graphics.DrawMeshInstanced(m_EntityManager.decalProjectorMesh, Prepare(draw), draw.Material, 0, layer, camera, draw.Properties);
        return _keptDraws.Count > 0;
    }

    /// <summary>Records the draws that were kept last.</summary>
    internal void Execute(CommandBufferEx cmd)
    {
        foreach (Draw draw in _keptDraws)
            cmd.DrawMeshInstanced(m_EntityManager.decalProjectorMesh, 0, draw.Material, draw.Pass, Prepare(draw), draw.Properties);
    }

    /// <summary>Waits for the jobs of all chunks and takes over what they have packed.</summary>
    internal void KeepDraws()
    {
        _keptDraws.Clear();
        m_WorldToDecals.Clear();
        m_NormalToDecals.Clear();
        m_DecalLayerMasks.Clear();
        for (int i = 0; i < m_EntityManager.chunkCount; i++)
            KeepDraws(m_EntityManager.entityChunks[i], m_EntityManager.cachedChunks[i], m_EntityManager.drawCallChunks[i]);
    }

    protected virtual Material GetMaterial(DecalEntityChunk decalEntityChunk) => decalEntityChunk.material;

    /// <summary>-1 leaves the chunk out.</summary>
    protected abstract int GetPassIndex(DecalCachedChunk decalCachedChunk);

    private void KeepDraws(DecalEntityChunk entityChunk, DecalCachedChunk cachedChunk, DecalDrawCallChunk drawCallChunk)
    {
        cachedChunk.currentJobHandle.Complete();
        drawCallChunk.currentJobHandle.Complete();
        int pass = GetPassIndex(cachedChunk);
        if (entityChunk.count == 0 || pass < 0)
            return;
        Material material = GetMaterial(entityChunk);
        if (material == null)
            return;
        foreach (DecalSubDrawCall call in drawCallChunk.subCalls.AsSpan()[..drawCallChunk.subCallCount])
        {
            int step = IsInstanced(material) ? call.count : 1;
            for (int i = 0; i < call.count; i += step)
                _keptDraws.Add(new Draw(material, pass, cachedChunk.propertyBlock, m_WorldToDecals.Count + i, step));
            m_WorldToDecals.AddRange(drawCallChunk.decalToWorlds.AsSpan()[call.start..call.end]);
            m_NormalToDecals.AddRange(drawCallChunk.normalToDecals.AsSpan()[call.start..call.end]);
            m_DecalLayerMasks.AddRange(drawCallChunk.renderingLayerMasks.AsSpan()[call.start..call.end]);
        }
    }

    /// <summary>Fills the draw's property block and gives the places of its boxes.</summary>
    private ReadOnlySpan<Matrix4x4> Prepare(in Draw draw)
    {
        draw.Properties.SetVector(eng_LightData, new Vector4(1, 1, 1, 0));
        draw.Properties.SetMatrixArray(_NormalToWorld, draw.PartOf(m_NormalToDecals));
        draw.Properties.SetFloatArray(_DecalLayerMaskFromDecal, draw.PartOf(m_DecalLayerMasks));
        return draw.PartOf(m_WorldToDecals);
    }

    private readonly record struct Draw(Material Material, int Pass, MaterialPropertyBlock Properties, int Start, int Count)
    {
        internal ReadOnlySpan<T> PartOf<T>(List<T> values) => CollectionsMarshal.AsSpan(values).Slice(Start, Count);
    }
}

internal sealed class DecalDrawDBufferSystem(DecalEntityManager entityManager)
    : DecalDrawSystem("DecalDrawIntoDBufferSystem.Execute", entityManager)
{
    protected override int GetPassIndex(DecalCachedChunk decalCachedChunk) => decalCachedChunk.passIndexDBuffer;
}

internal sealed class DecalDrawScreenSpaceSystem(DecalEntityManager entityManager)
    : DecalDrawSystem("Decal Screen Space Render", entityManager)
{
    protected override int GetPassIndex(DecalCachedChunk decalCachedChunk) => decalCachedChunk.passIndexScreenSpace;
}

/// <summary>Shows the boxes of decals whose material lacks the technique's pass.</summary>
internal sealed class DecalDrawErrorSystem(DecalEntityManager entityManager, DecalTechnique technique)
    : DecalDrawSystem("DecalDrawErrorSystem.Execute", entityManager)
{
    private readonly DecalTechnique m_Technique = technique;

    protected override Material GetMaterial(DecalEntityChunk decalEntityChunk) => m_EntityManager.errorMaterial;

    protected override int GetPassIndex(DecalCachedChunk decalCachedChunk) => m_Technique switch
    {
        DecalTechnique.DBuffer when decalCachedChunk.passIndexDBuffer >= 0 => -1,
        DecalTechnique.ScreenSpace when decalCachedChunk.passIndexScreenSpace >= 0 => -1,
        _ => 0,
    };
}
