using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The boxes and renderers of all generators in one list each, and the boxes on the device. Main thread.</summary>
public sealed class OccluderManager
{
    private readonly Dictionary<int, OccluderGenerator> OccluderInScene = [];
    private readonly List<OccluderBounds> m_TotalOccluderBoundsList = [];
    private readonly List<Renderer?> m_TotalRendererList = [];
    private readonly List<ShadowCastingMode> m_TotalOriginShadowCastingMode = [];
    private readonly List<bool> _hasBox = [];

    /// <summary>What culling has hidden, with the modes to give back.</summary>
    private readonly Dictionary<Renderer, ShadowCastingMode> _hidden = [];

    private OccluderManager()
    {
    }

    public static OccluderManager Instance { get; } = new();

    /// <summary>Their renderer indices count in <see cref="RendererList"/>.</summary>
    public IReadOnlyList<OccluderBounds> OccluderBoundsList => m_TotalOccluderBoundsList;

    public IReadOnlyList<Renderer?> RendererList => m_TotalRendererList;

    public IReadOnlyList<ShadowCastingMode> OriginShadowCastingMode => m_TotalOriginShadowCastingMode;

    /// <summary>Null without boxes.</summary>
    public GraphicsBuffer? m_BoundsComputeBuffer { get; private set; }

    /// <summary>The buffer does not match the lists.</summary>
    public bool dirtyFlag { get; private set; }

    /// <summary>Grows with each change of the lists.</summary>
    internal int Version { get; private set; }

    /// <summary>For a generator that is known already all lists are made anew.</summary>
    public void Register(OccluderGenerator occ)
    {
        if (OccluderInScene.TryAdd(occ.InstanceId, occ))
            AppendOccluder(occ);
        else
            ReBuildLists();
    }

    public void UnRegister(OccluderGenerator occ)
    {
        if (OccluderInScene.Remove(occ.InstanceId))
            ReBuildLists();
        if (OccluderInScene.Count == 0)
            Update(); // no pass may come to release the buffer
    }

    public void Update()
    {
        if (dirtyFlag)
            UploadToComputeBuffer();
        dirtyFlag = false;
    }

    /// <summary>Hidden renderers that stand in no list any more get their state back.</summary>
    public void ReBuildLists()
    {
        m_TotalOccluderBoundsList.Clear();
        m_TotalRendererList.Clear();
        m_TotalOriginShadowCastingMode.Clear();
        _hasBox.Clear();
        Changed();
        foreach (OccluderGenerator generator in OccluderInScene.Values)
            AppendOccluder(generator);

        foreach (Renderer left in _hidden.Keys.Except(m_TotalRendererList.OfType<Renderer>()).ToArray())
        {
            _hidden.Remove(left, out ShadowCastingMode mode);
            Show(left, mode);
        }
    }

    /// <summary>Stored lists that do not fit together cannot shift those of the next generator.</summary>
    public void AppendOccluder(OccluderGenerator o)
    {
        int first = m_TotalRendererList.Count;
        for (int i = 0; i < o.RendererList.Count; i++)
        {
            m_TotalRendererList.Add(o.RendererList[i]);
            m_TotalOriginShadowCastingMode.Add(i < o.OriginShadowCastingMode.Count ? o.OriginShadowCastingMode[i] : ShadowCastingMode.On);
            _hasBox.Add(false);
        }
        foreach (OccluderBounds box in o.OccluderBoundsList)
        {
            if ((uint)box.Parent_RendererID >= (uint)o.RendererList.Count)
                continue;
            m_TotalOccluderBoundsList.Add(box with { Parent_RendererID = first + box.Parent_RendererID });
            _hasBox[first + box.Parent_RendererID] = true;
        }
        Changed();
    }

    public void UploadToComputeBuffer()
    {
        m_BoundsComputeBuffer?.Release();
        m_BoundsComputeBuffer = null;
        if (m_TotalOccluderBoundsList.Count == 0)
            return;
        m_BoundsComputeBuffer = new GraphicsBuffer(m_TotalOccluderBoundsList.Count, NativeBounds.ByteSize);
        m_BoundsComputeBuffer.SetData<NativeBounds>(MemoryMarshal.Cast<OccluderBounds, NativeBounds>(CollectionsMarshal.AsSpan(m_TotalOccluderBoundsList)));
    }

    internal static void Show(Renderer? renderer, ShadowCastingMode mode)
    {
        if (renderer == null || renderer.GameObject.IsEnding)
            return;
        renderer.ShadowCastingMode = mode;
        renderer.Enabled = true;
    }

    /// <summary>A hidden renderer still casts the shadow that it had. One without a box is never hidden: nothing was tested.</summary>
    internal void SetVisible(int index, bool visible)
    {
        Renderer? renderer = m_TotalRendererList[index];
        if (renderer == null)
            return;
        ShadowCastingMode mode = m_TotalOriginShadowCastingMode[index];
        if (visible || !_hasBox[index])
        {
            _hidden.Remove(renderer);
            Show(renderer, mode);
            return;
        }
        _hidden[renderer] = mode;
        if (mode == ShadowCastingMode.Off)
            renderer.Enabled = false;
        else if (mode != ShadowCastingMode.ShadowsOnly)
            renderer.ShadowCastingMode = ShadowCastingMode.ShadowsOnly;
    }

    private void Changed()
    {
        dirtyFlag = true;
        Version++;
    }
}
