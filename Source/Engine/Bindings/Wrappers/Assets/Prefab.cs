using Engine;

namespace Tulk;

/// <summary>A template of scene objects, to be copied.</summary>
public sealed class Prefab(GameObject prefab) : AssetWrapper(prefab)
{
    /// <summary>What is reported for a template whose size the engine does not know.</summary>
    private const long NominalSize = 1024;

    public GameObject? prefab => obj as GameObject;

    public override void Setup() => Setup(InvokerForScript.AssetPrefabAlloc);

    public override long GetAssetSize() => base.GetAssetSize() is > 0 and var size ? size : NominalSize;
}
