using Engine;

namespace Tulk;

/// <summary>The script knows no surfaces of physics: this wrapper has no twin.</summary>
public sealed class PhysicMaterialWrapper(PhysicsMaterial mat) : AssetWrapper(mat)
{
    public PhysicsMaterial? mat => obj as PhysicsMaterial;

    public override void Setup()
    {
    }
}
