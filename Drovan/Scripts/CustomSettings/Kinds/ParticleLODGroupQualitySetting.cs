namespace Drovan;

/// <summary>Holds all effects at one level of detail, however far away they are.</summary>
public sealed class ParticleLODGroupQualitySetting : CustomSetting
{
    /// <summary>-1 leaves it to their distance.</summary>
    public int particleMaxLod = -1;

    public ParticleLODGroupQualitySetting() => displayName = "Particles";

    public override void ApplyCustomSetting() => ParticleLODGroup.SetGlobalForceLOD(particleMaxLod);
}
