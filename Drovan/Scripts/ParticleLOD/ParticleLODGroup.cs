using System.Numerics;
using Engine;

namespace Drovan;

public enum ParticleLevel
{
    High = 0,
    Medium = 1,
    Low = 2,
    Max = 3,
}

/// <summary>
/// On the root of an effect: thins its particle systems out and switches its parts off with the distance from the main camera.
/// This part chooses the level of detail.
/// </summary>
public sealed partial class ParticleLODGroup : SceneComponent
{
    /// <summary>Beyond the last entry: nothing of the effect is shown.</summary>
    public const int CULLED_LEVEL = -1;

    /// <summary>Those that are enabled.</summary>
    internal static readonly HashSet<ParticleLODGroup> particleLODGroups = [];

    private static int maxLODLevel = -1;
    private static int globalForceLOD = -1;
    private static bool disableLod;

    public bool disableSelfLod;
    public float maxDistance = 100;

    /// <summary>Otherwise the systems stand still while nobody sees them.</summary>
    public bool DontForceCullingModePause;

    /// <summary>The richest first.</summary>
    public List<EffectLODData?> LODDataList = [];

    /// <summary>The level stays, whatever the distance.</summary>
    public bool calculateLodOff;

    // Only stored, for the authoring tool.
    public ParticleLevel particleLevel;
    public float LODGroupSize = -1;
    public Vector3 WorldReferencePoint;
    public bool isExported;
    public List<ParticleSystem?> psList = [];

    [Serialized] private bool _isDefaultDataStored = false;

    private bool _isInited;
    private int _curLODLevel = CULLED_LEVEL;
    private bool _renderVisible = true;
    private Camera? _curCamera;

    public int CurLodLevel => _curLODLevel;

    /// <summary>Only the authoring tool stores them.</summary>
    public bool IsDefaultDataStored => _isDefaultDataStored;

    private int LastLevel => LODDataList.Count - 1;

    /// <summary>No effect is richer than this entry, from its next turn on. 0 and less mean no limit.</summary>
    public static void SetMaxLODLevel(int lodLevel)
    {
        maxLODLevel = lodLevel;
        Log.Info("ParticleLODGroup::SetMaxLODLevel = " + lodLevel);
    }

    /// <summary>All effects take this entry at once, wherever they are; -1 ends that.</summary>
    public static void SetGlobalForceLOD(int lodLevel)
    {
        globalForceLOD = lodLevel;
        ForAll(static group => group.UpdateParticleLODGroup(isForce: true));
        Log.Info("ParticleLODGroup::SetGlobalForceLOD = " + lodLevel);
    }

    public static void SetDisableLod(bool disable) => disableLod = disable;

    public static void SetParticleLevel(ParticleLevel level) => ForAll(group => group.ApplyParticleLevel(level));

    public static float CalculateFOVHalfAngle(float fieldOfView) => MathF.Tan(fieldOfView * 0.017453292f * 0.5f);

    /// <summary>The distance as it looks. The factor counts twice: effects' distances were chosen for that.</summary>
    public static float CalculatePerspectiveDistance(Vector3 objectPos, Vector3 cameraPos, float fieldOfView, float bias)
    {
        float factor = 2 * CalculateFOVHalfAngle(fieldOfView) / bias;
        return Vector3.Distance(objectPos, cameraPos) * (factor * factor);
    }

    public void SetSelfDisableLod(bool disable) => disableSelfLod = disable;

    public void ForceLOD(int lod)
    {
        if (!_isInited)
            return;
        calculateLodOff = true;
        lod = Math.Min(Math.Max(lod, 0), LastLevel);
        if (lod != _curLODLevel)
            ApplyLODLevel(lod);
    }

    public void StopForceLOD() => calculateLodOff = false;

    /// <summary>Gives the entries distances that grow with the square of their number.</summary>
    public void ResetLODDistance()
    {
        for (int i = 0; i < LODDataList.Count; i++)
        {
            float share = (i + 0.85f) / LODDataList.Count;
            LODDataList[i]?.distancePercent = share * share;
        }
    }

    public int CalculateCurrentIndex()
    {
        if (globalForceLOD >= 0)
            return Math.Min(LastLevel, globalForceLOD);
        if (Camera.Main is { } main)
            _curCamera = main; // between two cameras the last one still counts
        if (_curCamera == null || disableLod || disableSelfLod)
            return 0;
        if (calculateLodOff)
            return _curLODLevel;
        float distance = CalculatePerspectiveDistance(Transform.Position, _curCamera.Transform.Position, _curCamera.FieldOfView, LODGroup.Bias);
        for (int i = 0; i < LODDataList.Count; i++)
        {
            if (LODDataList[i]?.LODDistance >= distance)
                return i;
        }
        return CULLED_LEVEL;
    }

    public void UpdateParticleLODGroup(bool isForce)
    {
        if (!_isInited || !_renderVisible)
            return;
        int index = CalculateCurrentIndex();
        if (index != CULLED_LEVEL && maxLODLevel > 0)
            index = Math.Max(index, Math.Min(LastLevel, maxLODLevel));
        if (index != _curLODLevel && (isForce || _curLODLevel < 0 || !calculateLodOff))
            ApplyLODLevel(index);
    }

    protected override void Awake()
    {
        InitLODData();
        UpdateParticleLODGroup(isForce: true);
    }

    protected override void OnEnable()
    {
        particleLODGroups.Add(this);
        ParticleLODGroupTick.Instance.Trigger();
    }

    protected override void OnDisable() => particleLODGroups.Remove(this);

    /// <summary>A group's parts may be groups, which come and go meanwhile.</summary>
    private static void ForAll(Action<ParticleLODGroup> use)
    {
        foreach (ParticleLODGroup group in particleLODGroups.ToArray())
        {
            if (group != null)
                use(group);
        }
    }
}
