namespace Engine;

/// <summary>How a surface slides and bounces. Only stored.</summary>
public sealed class PhysicsMaterial : SettingsAsset
{
    public float StaticFriction = 0.6f;
    public float DynamicFriction = 0.6f;
    public float Bounciness;
}
