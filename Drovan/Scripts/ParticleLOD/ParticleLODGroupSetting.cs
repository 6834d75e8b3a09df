using Engine;

namespace Drovan;

/// <summary>How the authoring tool makes the entries of a group. Only stored.</summary>
public sealed class ParticleLODGroupSetting : SettingsAsset
{
    public int totalLODLevel;
    public float[] lodParticleRateOverTimeMultipliers = [];
    public bool autoApplyToTemplate;
    public float maxLodGroupSize;
    public bool useParticleNameMatchLOD;
    public string[] particleNameFlags = ["_High", "_Medium", "_Low"];
}
