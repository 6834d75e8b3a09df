namespace Engine;

/// <summary>
/// The base of assets that are plain data: their stored fields are filled by name from a content file, or set in code.
/// </summary>
public abstract class SettingsAsset : EngineObject
{
    /// <summary>The fields themselves, without the lists and assets that they name.</summary>
    public override long RuntimeMemorySize => IntPtr.Size * (1 + SerializedFields.Of(GetType()).Length);

    /// <summary>Once, on the main thread, after a file has filled the fields.</summary>
    protected virtual void OnLoaded()
    {
    }

    protected override EngineObject CopyAsset()
    {
        var copy = (SettingsAsset)Activator.CreateInstance(GetType(), nonPublic: true)!;
        ObjectCopier.CopyFields(this, copy);
        return copy;
    }

    internal void CallOnLoaded() => OnLoaded();
}
