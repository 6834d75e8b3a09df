using Engine;

namespace Drovan.Rendering;

/// <summary>
/// Turns renderers into boxes that occlusion culling tests in their place. Tools bake; in the game the component only hands
/// the lists that it was stored with to the <see cref="OccluderManager"/>.
/// </summary>
public sealed partial class OccluderGenerator : SceneComponent
{
    [Serialized] private float m_fixStep = 0.5f;
    [Serialized] private int m_maximumVoxel = 1000;
    [Serialized] private VoxelCounts voxelsize = new(10, 10, 10);
    [Serialized] private List<OccluderBounds> m_OccluderBoundsList = [];
    [Serialized] private List<Renderer?> m_RendererList = [];
    [Serialized] private List<ShadowCastingMode> m_OriginShadowCastingMode = [];

    /// <summary>The wanted edge of a voxel, in units of the world.</summary>
    public float FixStep
    {
        get => m_fixStep;
        set => m_fixStep = value;
    }

    /// <summary>A mesh that needs more voxels gets coarser ones.</summary>
    public int MaximumVoxel
    {
        get => m_maximumVoxel;
        set => m_maximumVoxel = value;
    }

    /// <summary>The grid of every mesh, when there is no step or no maximum.</summary>
    public VoxelCounts VoxelResolution
    {
        get => voxelsize;
        set => voxelsize = value;
    }

    public List<OccluderBounds> OccluderBoundsList => m_OccluderBoundsList;

    public List<Renderer?> RendererList => m_RendererList;

    /// <summary>What each renderer had when it was baked, and gets back when it is seen.</summary>
    public List<ShadowCastingMode> OriginShadowCastingMode => m_OriginShadowCastingMode;

    /// <summary>Bakes every enabled renderer of this object's scene.</summary>
    public void BakeAll()
    {
        ClearBounds();
        if (voxelsize is not { X: > 0, Y: > 0, Z: > 0 })
            return;
        Scene scene = SceneManager.SceneOf(GameObject);
        foreach (Renderer renderer in SceneManager.FindActiveComponents<Renderer>())
        {
            if (renderer.Enabled && SceneManager.SceneOf(renderer.GameObject) == scene)
                BakeRenderer(renderer);
        }
        FinishBake();
    }

    /// <summary>Bakes the renderer beside this component, if there is one.</summary>
    public void Run()
    {
        ClearBounds();
        if (GetComponent<Renderer>() is { } renderer)
            BakeRenderer(renderer);
        FinishBake();
    }

    /// <summary>A renderer without a mesh that can be read stands in the list without boxes.</summary>
    public void BakeRenderer(Renderer renderer)
    {
        m_RendererList.Add(renderer);
        if (renderer.GetComponent<MeshFilter>() is not { SharedMesh: { IsReadable: true, VertexCount: > 0 } mesh })
            return;
        FindShell(mesh, renderer.LocalToWorld, m_fixStep, m_maximumVoxel);
        GenerateOccluder(m_RendererList.Count - 1, shellincluded: true);
    }

    /// <summary>Forgets the bake and shows its renderers as they were.</summary>
    public void ClearBounds()
    {
        OccluderManager.Instance.UnRegister(this);
        m_OccluderBoundsList.Clear();
        if (m_RendererList.Count == m_OriginShadowCastingMode.Count)
        {
            for (int i = 0; i < m_RendererList.Count; i++)
                OccluderManager.Show(m_RendererList[i], m_OriginShadowCastingMode[i]);
        }
        m_RendererList.Clear();
        m_OriginShadowCastingMode.Clear();
    }

    protected override void Awake() => OccluderManager.Instance.Register(this);

    protected override void OnEnable() => OccluderManager.Instance.Register(this);

    protected override void OnValuesEdited() => OccluderManager.Instance.Register(this);

    protected override void OnDisable() => OccluderManager.Instance.UnRegister(this);

    protected override void OnDestroy() => OccluderManager.Instance.UnRegister(this);

    private void FinishBake()
    {
        foreach (Renderer? renderer in m_RendererList)
            m_OriginShadowCastingMode.Add(renderer!.ShadowCastingMode);
        OccluderManager.Instance.Register(this);
        OccluderManager.Instance.Update();
    }
}
