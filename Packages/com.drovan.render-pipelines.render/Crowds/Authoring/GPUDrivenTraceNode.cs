using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>One node of the route that is being edited. Its object's place and heading are the node's.</summary>
public sealed class GPUDrivenTraceNode : SceneComponent
{
    private const float MarkSize = 0.1f;

    /// <summary>Seconds within the figure's loop.</summary>
    public float NodeStartTime;
    public int AnimationIndex;

    // The light at the node, kept up to date.
    public Vector4 SHAr;
    public Vector4 SHAg;
    public Vector4 SHAb;
    public Vector4 SHBr;
    public Vector4 SHBg;
    public Vector4 SHBb;
    public Vector4 SHC;

    /// <summary>For which the probes are looked up.</summary>
    public MeshRenderer? meshRenderer;

    /// <summary>Only stored.</summary>
    [NonSerialized] public SphericalHarmonicsL2 sphericalHarmonicsL2;

    /// <summary>The seven vectors of the light at a place, by their names.</summary>
    public static Dictionary<string, Vector4> GetProbeData(Vector3 position, MeshRenderer? renderer)
    {
        LightProbesData light = LightProbesData.From(LightProbes.GetInterpolatedProbe(position, renderer));
        return new Dictionary<string, Vector4>
        {
            ["SHAr"] = light.SHAr,
            ["SHAg"] = light.SHAg,
            ["SHAb"] = light.SHAb,
            ["SHBr"] = light.SHBr,
            ["SHBg"] = light.SHBg,
            ["SHBb"] = light.SHBb,
            ["SHC"] = light.SHC,
        };
    }

    internal LightProbesData SampleLight()
    {
        LightProbesData light = LightProbesData.From(LightProbes.GetInterpolatedProbe(Transform.Position, meshRenderer));
        (SHAr, SHAg, SHAb, SHBr, SHBg, SHBb, SHC) = (light.SHAr, light.SHAg, light.SHAb, light.SHBr, light.SHBg, light.SHBb, light.SHC);
        return light;
    }

    protected override void OnEnable()
    {
        if (meshRenderer == null)
            meshRenderer = GetComponent<MeshRenderer>();
    }

    protected override void Update() => SampleLight();

    protected override void OnDrawSelected()
    {
        Gizmos.DrawWireCube(Transform.Position, new Vector3(MarkSize));
        Gizmos.DrawLine(Transform.Position, Transform.Position + Transform.Forward);
    }
}
