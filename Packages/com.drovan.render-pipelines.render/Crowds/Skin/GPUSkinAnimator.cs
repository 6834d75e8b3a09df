using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>
/// Plays baked animations on the mesh renderer beside it. It only tells the material which one plays since when, at each change
/// of state; until the first change the material's own value counts.
/// </summary>
public sealed class GPUSkinAnimator : SceneComponent
{
    private static readonly int SkinUV = Shader.PropertyToId("_GPUSkinUV");

    public GPUSkinAnimationState[] states = [];
    public GPUSkinParameter[] parameters = [];

    // For the trace editor, which copies them into crowds.
    public int boneCount;
    public int textureSize;
    public List<Vector4_3> matBone = [];

    // Only stored, for the tools that bake.
    public bool usedOnMobile = true;
    public int FPS = 30;
    public List<ColorGroup> colorGroups = [];
    public bool useFloatBoneMat;

    private MeshRenderer? meshRenderer;
    private MaterialPropertyBlock? propertyBlock;

    public struct ColorGroup
    {
        public Color color0;
        public Color color1;
        public Color color2;
        public Color color3;
    }

    /// <summary>There from the first frame on.</summary>
    public GPUSkinStateMachine? animeStateMachine { get; private set; }

    // The setters change all parameters of their type that have the hash.

    public void SetTrigger(int triggerHash) => Set(GPUSkinParameterType.Trigger, triggerHash, true, static (p, value) => p.defaultBool = value);

    public void SetInt(int hash, int value) => Set(GPUSkinParameterType.Int, hash, value, static (p, value) => p.defaultInt = value);

    public void SetFloat(int hash, float value) => Set(GPUSkinParameterType.Float, hash, value, static (p, value) => p.defaultFloat = value);

    public void SetBool(int hash, bool value) => Set(GPUSkinParameterType.Bool, hash, value, static (p, value) => p.defaultBool = value);

    /// <summary>The first of that name, or null.</summary>
    public GPUSkinParameter? GetParameterData(string name)
    {
        foreach (GPUSkinParameter parameter in parameters)
        {
            if (parameter.name == name)
                return parameter;
        }
        return null;
    }

    /// <param name="uv">The animation's first texel, the game's time at which it began, and its seconds.</param>
    public void SetUV(Vector4 uv)
    {
        if (propertyBlock is null || meshRenderer == null)
            return;
        propertyBlock.SetVector(SkinUV, uv);
        meshRenderer.SetPropertyBlock(propertyBlock);
    }

    protected override void Start()
    {
        meshRenderer = GetComponent<MeshRenderer>();
        animeStateMachine = new GPUSkinStateMachine();
        foreach (GPUSkinAnimationState state in states)
        {
            state.Init(this);
            animeStateMachine.RegisterState(state, state.isEntryState);
        }
        propertyBlock = new MaterialPropertyBlock();
    }

    protected override void Update() => animeStateMachine?.Update();

    protected override void OnDisable() => animeStateMachine?.Reset();

    private void Set<T>(GPUSkinParameterType type, int hash, T value, Action<GPUSkinParameter, T> store)
    {
        foreach (GPUSkinParameter parameter in parameters)
        {
            if (parameter.type == type && parameter.nameHash == hash)
                store(parameter, value);
        }
    }
}

/// <summary>Only stored, for the tools that bake.</summary>
public sealed class GPUSkinInfo : SceneComponent
{
    public int fps = 30;
    public bool UseBuffer;
}
