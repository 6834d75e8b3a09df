using System.Globalization;
using System.Numerics;
using Engine;

namespace Drovan.RenderPipeline.NPC;

/// <summary>
/// Edits the figures of a crowd one at a time: lays a route out as scene objects and writes them back, with the light at each.
/// Nothing in the running game needs it.
/// </summary>
public sealed class GPUDrivenTraceEditor : SceneComponent
{
    public GpuDrivenNpc? gpuDrivenNpc;

    /// <summary>The selected figure's nodes in the order of its route. Those beyond ten are ignored.</summary>
    public List<GPUDrivenTraceNode?> nodesEditor = [];

    /// <summary>From which the crowd gets its animations, bones, mesh and material.</summary>
    public GPUSkinAnimator? gpuSkinAnimator;

    /// <summary>-1 for none.</summary>
    public int SelectNpcIndex = -1;

    // The selected figure's parameters, as NpcData describes them, and the crowd's turn speed.
    public float loopTotalTime;
    public float visibleTime;
    public float offsetTime;
    public float animationOffset;
    public float clothColorIndex;
    public float notFade;
    public float turnSpeed;

    // Buttons: each runs the operation of its name in the next frame, and comes up again.
    public bool add;
    public bool save;
    public bool load;
    public bool allPositionOffset;
    public bool setRandomAnimationOffset;
    public bool setRandomAnimationIndex;
    public bool setLightProbeDataAll;

    public Vector3 allPositionOffsetAdd;

    private List<NpcData> Figures => gpuDrivenNpc != null ? gpuDrivenNpc.npcDatas ?? [] : [];

    /// <summary>Null too while the crowd fails its check.</summary>
    private NpcData? Selected =>
        (uint)SelectNpcIndex < (uint)Figures.Count && gpuDrivenNpc!.CheckNodeData(noLog: true) ? Figures[SelectNpcIndex] : null;

    /// <summary>Appends a figure, selects it and saves what the editor holds into it.</summary>
    public void Add()
    {
        if (gpuDrivenNpc == null)
            return;
        (gpuDrivenNpc.npcDatas ??= []).Add(new NpcData
        {
            traceNodeDatas = new TraceNodeData[GpuDrivenNpc.traceNodeDataCount],
            lightProbesData = new LightProbesData[GpuDrivenNpc.traceNodeDataCount],
        });
        SelectNpcIndex = Figures.Count - 1;
        Save();
    }

    public void Save()
    {
        if (Selected is { } figure)
        {
            SaveParameters(figure);
            SaveRoute(figure);
        }
        if (gpuSkinAnimator != null && gpuDrivenNpc != null)
            CopyAnimations(gpuSkinAnimator, gpuDrivenNpc.npcRenderData);
        Refresh();
    }

    /// <summary>Lays the selected figure's route out below this object.</summary>
    public void Load()
    {
        Clear();
        if (Selected is not { } figure)
            return;
        foreach (TraceNodeData stored in figure.traceNodeDatas!)
        {
            GPUDrivenTraceNode node = AddNode();
            Vector4 place = stored.traceNodePosition;
            node.Transform.SetPose(place.AsVector3(), Rotation.FromEuler(new Vector3(0, float.RadiansToDegrees(place.W), 0)));
            node.NodeStartTime = stored.TraceNodeParm.Y;
            node.AnimationIndex = (int)stored.TraceNodeParm.W;
            node.Transform.SetParent(Transform, worldPositionStays: true);
        }
        (loopTotalTime, visibleTime, offsetTime, animationOffset) = (figure.npcParm0.X, figure.npcParm0.Y, figure.npcParm0.Z, figure.npcParm0.W);
        (clothColorIndex, notFade) = (figure.npcParm1.X, figure.npcParm1.Y);
        turnSpeed = gpuDrivenNpc!.npcRenderData.TurnSpeed;
    }

    public void Refresh()
    {
        if (gpuDrivenNpc != null)
            gpuDrivenNpc.Build();
    }

    /// <summary>Destroys the nodes' objects.</summary>
    public void Clear()
    {
        foreach (GPUDrivenTraceNode? node in nodesEditor)
        {
            if (node != null)
                DestroyImmediate(node.GameObject);
        }
        nodesEditor.Clear();
    }

    public void AllPositionOffset()
    {
        foreach (NpcData figure in Figures)
        {
            foreach (ref TraceNodeData node in figure.traceNodeDatas.AsSpan())
                node.traceNodePosition += new Vector4(allPositionOffsetAdd, 0);
        }
    }

    public void SetRandomAnimationOffset()
    {
        foreach (NpcData figure in Figures)
            figure.npcParm0.W = Random.Shared.NextSingle();
    }

    public void SetRandomAnimationIndex()
    {
        foreach (NpcData figure in Figures)
        {
            foreach (ref TraceNodeData node in figure.traceNodeDatas.AsSpan())
                node.TraceNodeParm.W = Random.Shared.Next(gpuDrivenNpc!.npcRenderData.animationUVs?.Count ?? 0);
        }
    }

    /// <summary>Takes the light anew for every figure. The last one stays selected.</summary>
    public void SetLightProbeDataAll()
    {
        for (int i = 0; i < Figures.Count; i++)
        {
            SelectNpcIndex = i;
            Load();
            Save();
        }
    }

    internal GPUDrivenTraceNode AddNode()
    {
        var made = new GameObject(nodesEditor.Count.ToString(CultureInfo.InvariantCulture), typeof(MeshRenderer));
        GPUDrivenTraceNode node = made.AddComponent<GPUDrivenTraceNode>()!;
        nodesEditor.Add(node);
        return node;
    }

    protected override void OnEnable() => Clear();

    protected override void Update()
    {
        if (WasPressed(ref add))
            Add();
        if (WasPressed(ref save))
            Save();
        if (WasPressed(ref load))
            Load();
        if (WasPressed(ref allPositionOffset))
            ChangeAll(AllPositionOffset);
        if (WasPressed(ref setRandomAnimationOffset))
            ChangeAll(SetRandomAnimationOffset);
        if (WasPressed(ref setRandomAnimationIndex))
            ChangeAll(SetRandomAnimationIndex);
        if (WasPressed(ref setLightProbeDataAll))
            SetLightProbeDataAll();
    }

    private static bool WasPressed(ref bool button)
    {
        bool pressed = button;
        button = false;
        return pressed;
    }

    /// <summary>The same direction as the yaw, at most a turn from it, that lies nearest to the heading before.</summary>
    private static float NearestHeading(float yaw, float before)
    {
        float nearest = yaw;
        foreach (float other in (ReadOnlySpan<float>)[yaw + MathF.Tau, yaw - MathF.Tau])
        {
            if (MathF.Abs(other - before) < MathF.Abs(nearest - before))
                nearest = other;
        }
        return nearest;
    }

    private static void CopyAnimations(GPUSkinAnimator animator, NPCRenderData crowd)
    {
        crowd.animationUVs = [.. animator.states.Select(static state => new Vector4(state.uv, state.duration, state.index))];
        crowd.gpuSkinBoneMat = [.. animator.matBone];
        crowd.gpuDrivenBoneCount = animator.boneCount;
        crowd.gpuDrivenAnimationTextureSize = animator.textureSize;
        if (animator.GetComponent<MeshRenderer>() is { } renderer)
            crowd.material = renderer.SharedMaterial;
        if (animator.GetComponent<MeshFilter>() is { } filter)
            crowd.mesh = filter.SharedMesh;
    }

    private void ChangeAll(Action change)
    {
        change();
        Refresh();
    }

    private void SaveParameters(NpcData figure)
    {
        visibleTime = MathF.Min(visibleTime, loopTotalTime);
        if (loopTotalTime < offsetTime)
            offsetTime = loopTotalTime != 0 ? offsetTime % loopTotalTime : 0;
        figure.npcParm0 = new Vector4(loopTotalTime, visibleTime, offsetTime, animationOffset);
        figure.npcParm1 = figure.npcParm1 with { X = clothColorIndex, Y = notFade };
        gpuDrivenNpc!.npcRenderData.TurnSpeed = turnSpeed;
    }

    private void SaveRoute(NpcData figure)
    {
        TraceNodeData[] route = figure.traceNodeDatas!;
        Array.Clear(route);
        int count = 0;
        foreach (GPUDrivenTraceNode? node in nodesEditor)
        {
            if (node == null || count == route.Length)
                continue;
            figure.lightProbesData![count] = node.SampleLight();
            float yaw = float.DegreesToRadians(Rotation.ToEuler(node.Transform.Rotation).Y);
            float heading = count == 0 ? yaw : NearestHeading(yaw, route[count - 1].traceNodePosition.W);
            node.NodeStartTime = MathF.Min(node.NodeStartTime, loopTotalTime);
            route[count].traceNodePosition = new Vector4(node.Transform.Position, heading);
            route[count++].TraceNodeParm = new Vector4(0, node.NodeStartTime, 0, node.AnimationIndex);
        }
    }
}
