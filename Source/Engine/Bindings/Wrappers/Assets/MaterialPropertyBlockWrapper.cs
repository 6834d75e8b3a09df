using Engine.Rendering;

namespace Tulk;

/// <summary>Values that one object has in place of its material's. Not an asset: the twin ends with the wrapper.</summary>
public sealed class MaterialPropertyBlockWrapper : BindingObject
{
    public MaterialPropertyBlock? property_block;

    /// <summary>For a twin that the script has made.</summary>
    public MaterialPropertyBlockWrapper(MaterialPropertyBlock property_block, LongPtr twin)
        : base(property_block)
    {
        this.property_block = property_block;
        SetupNewTwin(twin);
    }

    public MaterialPropertyBlockWrapper(MaterialPropertyBlock property_block)
        : base(property_block)
    {
        this.property_block = property_block;
        SetupNewTwin(InvokerForScript.MaterialPropertyBlockAlloc);
    }

    protected override void OnDestroy()
    {
        property_block!.ReleaseNativeHandle();
        property_block = null;
    }

    protected override void OnDrop() => property_block!.ReleaseNativeHandle();
}
