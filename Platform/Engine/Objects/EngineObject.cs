using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The base of scene objects, components and assets. A destroyed object compares equal to null while references to
/// it remain, and using it raises a <see cref="DestroyedObjectException"/>: test with <c>== null</c>, never with a
/// pattern, <c>?.</c> or <c>??</c>.
/// </summary>
public abstract class EngineObject
{
    private string _name = "";
    private bool _destroyed;

    protected EngineObject() => InstanceId = ObjectRegistry.Add(this);

    /// <summary>Never 0; finds the object again while it lives.</summary>
    public int InstanceId { get; private set; }

    public virtual string Name
    {
        get
        {
            ThrowIfDestroyed();
            return _name;
        }
        set
        {
            ThrowIfDestroyed();
            _name = value ?? "";
        }
    }

    public HideFlags HideFlags { get; set; }

    /// <summary>Safe to read on a destroyed object.</summary>
    public bool IsDestroyed => _destroyed;

    /// <summary>The bytes that this object takes at run time, as far as the engine knows them.</summary>
    public virtual long RuntimeMemorySize => 0;

    /// <summary>The file that an asset or the root of a template was read from, and ends with. Null for all else.</summary>
    internal AssetFile? SourceFile { get; set; }

    public static EngineObject? FindByInstanceId(int instanceId) => ObjectRegistry.Find(instanceId);

    public static T? FindByInstanceId<T>(int instanceId) where T : EngineObject => ObjectRegistry.Find(instanceId) as T;

    /// <summary>
    /// Destroys an object and all that belongs to it, at the end of the frame. Its callbacks run then.
    /// </summary>
    public static void Destroy(EngineObject? target)
    {
        if (target != null)
            DestructionQueue.Add(target);
    }

    /// <summary>Destroys an object and all that belongs to it now, callbacks included.</summary>
    public static void DestroyImmediate(EngineObject? target)
    {
        if (target != null)
            target.DestroyNow();
    }

    /// <summary>The object's root survives scene changes from now on.</summary>
    public static void DontDestroyOnLoad(EngineObject? target)
    {
        GameObject? gameObject = target as GameObject ?? (target as Component)?.GameObjectOrNull;
        if (gameObject != null)
            SceneManager.KeepAcrossScenes(gameObject.Transform.Root.GameObject);
    }

    /// <summary>
    /// A deep copy. References between parts of the copied tree lead to the copies, all others stay. Copying a
    /// component copies its whole scene object and gives the copied component.
    /// </summary>
    public static T Instantiate<T>(T original, Transform? parent = null, bool worldPositionStays = false) where T : EngineObject
    {
        if (original == null)
            throw new ArgumentNullException(nameof(original), "The object you want to instantiate is null.");
        return (T)ObjectCopier.Copy(original, parent, worldPositionStays);
    }

    /// <summary>Stands for a destroyed object as that does itself, but leads to nothing else.</summary>
    public EngineObject MakeHusk()
    {
        var husk = (EngineObject)RuntimeHelpers.GetUninitializedObject(GetType());
        (husk.InstanceId, husk._destroyed) = (InstanceId, true);
        return husk;
    }

    public static bool operator ==(EngineObject? left, EngineObject? right)
    {
        if (ReferenceEquals(left, right))
            return true;
        if (left is null)
            return right!._destroyed;
        return right is null && left._destroyed;
    }

    public static bool operator !=(EngineObject? left, EngineObject? right) => !(left == right);

    /// <summary>Identity, so that a map can still drop the entry of an object that has been destroyed.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => InstanceId;

    public override string ToString() => _destroyed ? "null" : $"{Name} ({GetType().Name})";

    /// <summary>Runs the object's end: scene objects and components run their callbacks, assets free what they own.</summary>
    private protected virtual void DestroyNow()
    {
        MarkDestroyed();
        OnAssetDestroyed();
    }

    /// <summary>An asset gives back what it owns (textures, buffers). Runs once, when the asset is destroyed.</summary>
    protected virtual void OnAssetDestroyed()
    {
    }

    /// <summary>A new asset with the same content. Types that can be copied override this.</summary>
    protected virtual EngineObject CopyAsset() =>
        throw new NotSupportedException($"An object of type '{GetType().Name}' cannot be copied.");

    internal EngineObject CallCopyAsset() => CopyAsset();

    /// <summary>Tells a search which assets this object uses. Types that have some outside their stored fields override this.</summary>
    internal virtual void NameAssets(AssetSearch search) => search.AddFieldsOf(this);

    private protected void MarkDestroyed()
    {
        _destroyed = true;
        ObjectRegistry.Remove(InstanceId);
    }

    protected void ThrowIfDestroyed()
    {
        if (_destroyed)
            throw new DestroyedObjectException(this);
    }
}
