/*
 * Creates the decal storage for its first user, shares it by reference count and disposes of it
 * when the last user releases it. While the storage exists, the static events of DecalProjector
 * are handled here and turned into calls that add, remove or update entries. The handlers test
 * Holds first, so a repeated add stores nothing twice, and a removal or change for a projector
 * that is not stored does nothing.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Keeps the one storage of decals, and follows the projectors, for as long as some pass uses it.</summary>
internal sealed class SharedDecalEntityManager : IDisposable
{
    private DecalEntityManager? m_DecalEntityManager;
    private int m_ReferenceCounter;

    /// <summary>Each call needs its <see cref="Release"/>.</summary>
    internal DecalEntityManager Get()
    {
        if (m_DecalEntityManager is null)
        {
            // The field is set before the loop because OnDecalAdd uses it. The loop picks up
            // projectors that were enabled before the events are subscribed to.
            m_DecalEntityManager = new DecalEntityManager();
            foreach (DecalProjector projector in SceneManager.FindActiveComponents<DecalProjector>())
            {
                if (projector.IsActiveAndEnabled)
                    OnDecalAdd(projector);
            }
            DecalProjector.onDecalAdd += OnDecalAdd;
            DecalProjector.onDecalRemove += OnDecalRemove;
            DecalProjector.onDecalPropertyChange += OnDecalPropertyChange;
            DecalProjector.onDecalMaterialChange += OnDecalMaterialChange;
            DecalProjector.onAllDecalPropertyChange += OnAllDecalPropertyChange;
        }
        m_ReferenceCounter++;
        return m_DecalEntityManager;
    }

    /// <summary>A storage that was disposed meanwhile does not count against its successor.</summary>
    internal void Release(DecalEntityManager manager)
    {
        // The comparison comes first, so a release for an older storage leaves the counter alone.
        // After two calls of Get, the first release lowers it to 1 and the second disposes.
        if (manager == m_DecalEntityManager && --m_ReferenceCounter == 0)
            Dispose();
    }

    public void Dispose()
    {
        m_DecalEntityManager?.Dispose();
        m_DecalEntityManager = null;
        m_ReferenceCounter = 0;
        // The handlers rely on the storage being there, so they are detached along with it.
        // Removing a handler that is not attached has no effect, which lets Dispose run more than
        // once.
        DecalProjector.onDecalAdd -= OnDecalAdd;
        DecalProjector.onDecalRemove -= OnDecalRemove;
        DecalProjector.onDecalPropertyChange -= OnDecalPropertyChange;
        DecalProjector.onDecalMaterialChange -= OnDecalMaterialChange;
        DecalProjector.onAllDecalPropertyChange -= OnAllDecalPropertyChange;
    }

    private void OnDecalAdd(DecalProjector projector)
    {
        if (!m_DecalEntityManager!.Holds(projector))
            projector.decalEntity = m_DecalEntityManager.CreateDecalEntity(projector);
    }

    private void OnDecalRemove(DecalProjector projector)
    {
        if (m_DecalEntityManager!.Holds(projector))
            m_DecalEntityManager.DestroyDecalEntity(projector.decalEntity);
    }

    private void OnDecalPropertyChange(DecalProjector projector)
    {
        if (m_DecalEntityManager!.Holds(projector))
            m_DecalEntityManager.UpdateDecalEntityData(projector.decalEntity, projector);
    }

    private void OnDecalMaterialChange(DecalProjector projector)
    {
        // Removal finds the old group through the handle, not the material, so it works although
        // the projector may already carry the new one. It also resets the handle, which lets the
        // add go ahead.
        OnDecalRemove(projector);
        OnDecalAdd(projector);
    }

    private void OnAllDecalPropertyChange() => m_DecalEntityManager!.UpdateAllDecalEntitiesData();
}
