/*
 * Spreads the level checks of the enabled groups over frames. OnEnable of a group reads Instance,
 * which creates the object that carries this component if there is none. Update fills the queue
 * from the groups' shared set and works it off, and once the set is empty it gives the object up.
 */
using Engine;

namespace Drovan;

/// <summary>Looks at a few effects in each frame, all in turn. It lives as long as any group is enabled.</summary>
public sealed class ParticleLODGroupTick : SceneComponent
{
    public const int UPDATE_COUNT = 10;
    public const string PARTICLE_TICK_TITLE = "ParticleTick";

    private static ParticleLODGroupTick? m_instance;

    private readonly Queue<ParticleLODGroup> m_fxQueue = new();

    public static ParticleLODGroupTick Instance => m_instance != null ? m_instance : m_instance = EstablishTick();

    /// <summary>Asking for the instance has done all.</summary>
    public void Trigger()
    {
    }

    protected override void Update()
    {
        HashSet<ParticleLODGroup> groups = ParticleLODGroup.particleLODGroups;
        if (groups.Count == 0)
        {
            // Forgotten before the object goes, so that a group enabled later gets a new tick.
            m_instance = null;
            Destroy(GameObject);
        }
        // Refilled only when empty: 25 groups take frames of 10, 10 and 5, and one enabled
        // meanwhile waits for the next round.
        if (m_fxQueue.Count == 0)
        {
            foreach (ParticleLODGroup group in groups)
                m_fxQueue.Enqueue(group);
        }
        for (int i = 0; i < UPDATE_COUNT && m_fxQueue.TryDequeue(out ParticleLODGroup? group); i++)
        {
            // A group may have been disabled or destroyed since it was queued.
            if (group != null && groups.Contains(group))
                group.UpdateParticleLODGroup(isForce: true);
        }
    }

    private static ParticleLODGroupTick EstablishTick()
    {
        var holder = new GameObject(PARTICLE_TICK_TITLE) { HideFlags = HideFlags.DontSave };
        DontDestroyOnLoad(holder);
        return holder.AddComponent<ParticleLODGroupTick>()!;
    }
}
