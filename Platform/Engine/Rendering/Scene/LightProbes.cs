namespace Engine;

/// <summary>Baked light at places of a scene. Only stored.</summary>
public sealed class LightProbes : SettingsAsset
{
    public System.Numerics.Vector3[] Positions = [];
}
