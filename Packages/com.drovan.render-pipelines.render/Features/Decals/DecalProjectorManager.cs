namespace Drovan.Rendering;

public enum DecalTechnique
{
    Invalid = 0,
    DBuffer = 1,
    ScreenSpace = 2,
}

/// <summary>Prepares the decals for the camera of one pass, which owns it. All managers work on the same stored decals.</summary>
public sealed class DecalProjectorManager : IDisposable
{
    internal static readonly SharedDecalEntityManager sharedDecalEntityManager = new();

    private bool enableInstancedCulling;
    private DecalTechnique m_DecalTechnique;
    private DecalEntityManager? m_DecalEntityManager;
    private DecalUpdateCachedSystem m_DecalUpdateCachedSystem = null!;
    private DecalCullingJobSystem? m_DecalCullingJobSystem;
    private DecalCreateDrawCallSystem m_DecalCreateDrawCallSystem = null!;
    private DecalDrawErrorSystem m_DrawErrorSystem = null!;
    private DecalSkipCulledSystem m_DecalSkipCulledSystem = null!;
    private DecalDrawSystem? m_DrawSystem;

    /// <summary>Screen-space decals wait among the objects of the camera that was prepared last.</summary>
    internal bool HasQueuedDecals { get; private set; }

    /// <summary>Once, after the pass was made.</summary>
    public void Initialize(DecalTechnique decalTechnique, float maxDrawDistance, bool enableInstancedCulling)
    {
        m_DecalTechnique = decalTechnique;
        this.enableInstancedCulling = enableInstancedCulling;
        DecalEntityManager entities = m_DecalEntityManager ??= sharedDecalEntityManager.Get();
        m_DecalUpdateCachedSystem = new DecalUpdateCachedSystem(entities);
        m_DecalCreateDrawCallSystem = new DecalCreateDrawCallSystem(entities, maxDrawDistance);
        if (enableInstancedCulling)
            m_DecalCullingJobSystem ??= new DecalCullingJobSystem(entities);
        m_DecalSkipCulledSystem = new DecalSkipCulledSystem(entities, enableInstancedCulling);
        m_DrawErrorSystem = new DecalDrawErrorSystem(entities, decalTechnique);
        m_DrawSystem = decalTechnique switch
        {
            DecalTechnique.DBuffer => new DecalDrawDBufferSystem(entities),
            DecalTechnique.ScreenSpace => new DecalDrawScreenSpaceSystem(entities),
            _ => null,
        };
    }

    /// <summary>Finds what the camera sees of the decals, and queues or keeps its draws. No job outlives the call.</summary>
    public void OnCameraPreCull(CameraData cameraData, float maxDrawDistance)
    {
        if (m_DecalEntityManager is null)
            return;
        m_DecalCreateDrawCallSystem.maxDrawDistance = maxDrawDistance;
        m_DecalEntityManager.SortChunks();
        m_DecalUpdateCachedSystem.Execute();
        if (enableInstancedCulling)
            m_DecalCullingJobSystem!.Execute(cameraData.camera);
        m_DecalSkipCulledSystem.Execute(cameraData.camera);
        m_DecalCreateDrawCallSystem.Execute();
        if (m_DecalTechnique == DecalTechnique.DBuffer)
            m_DrawSystem!.KeepDraws();
        else
            HasQueuedDecals = m_DrawSystem is not null && m_DrawSystem.Execute(cameraData);
        m_DrawErrorSystem.Execute(cameraData);
    }

    /// <summary>Records the draws that were kept for the camera.</summary>
    public void Render(CommandBufferEx commandBufferEx) => m_DrawSystem?.Execute(commandBufferEx);

    public void Dispose()
    {
        if (m_DecalEntityManager is not null)
            sharedDecalEntityManager.Release(m_DecalEntityManager);
        m_DecalEntityManager = null;
        m_DecalCullingJobSystem?.Dispose();
        m_DecalCullingJobSystem = null;
    }
}
