using Engine;
using Tulk.Events;

namespace Tulk;

/// <summary>Stands for one game object. It ends with the object, and the object ends with it.</summary>
public sealed class GameObjectWrapper : BindingObject
{
    /// <summary>The list of the last tree destroyed, kept for the next; taken while a walk uses it.</summary>
    private static List<GOEventListener>? buffer;

    private Transform? _transform;
    private GameObject? go;

    /// <summary>The engine is destroying the object already: the wrapper leaves it alone.</summary>
    internal bool destroy_notify;

    /// <summary>The script asked for the object's end and wants no more news of its enabling and disabling.</summary>
    internal bool destroy_request_from_native;

    /// <summary>For a twin that the script has made.</summary>
    public GameObjectWrapper(GameObject go, LongPtr twin)
        : base(go)
    {
        Keep(go);
        SetupNewTwin(twin);
        GOEventListener.Apply(this);
    }

    /// <summary>Asks the script for a twin.</summary>
    public GameObjectWrapper(GameObject go)
        : base(go)
    {
        Keep(go);
        SetupNewTwin(InvokerForScript.GOAlloc);
        if (go == null)
            Destroy(); // the script has destroyed the object as it made the twin
        else
            GOEventListener.Apply(this);
    }

    /// <summary>Null or destroyed once the object has gone.</summary>
    public GameObject? gameObject => go;

    /// <summary>The object's transform; a component may have replaced the one of the last call.</summary>
    public Transform transform
    {
        get
        {
            if (_transform == null)
                _transform = go!.Transform;
            return _transform;
        }
    }

    /// <summary>
    /// Destroys an object with everything under it, now. The script is told of each wrapped object first, in the
    /// order of the tree, and may take objects out of it meanwhile; an error on the way is logged and does not keep the tree.
    /// </summary>
    public static void DestroyRootObject(GameObject? root)
    {
        if (root == null)
            return;

        Transform top = root.Transform;
        List<GOEventListener> listeners = buffer ?? [];
        buffer = null;
        root.GetComponentsInChildren(listeners, includeInactive: true);
        foreach (GOEventListener listener in listeners)
        {
            try
            {
                if (listener != null && listener.Transform.IsChildOf(top))
                    listener.ProcessDestroy();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
        listeners.Clear();
        buffer = listeners;
        EngineObject.DestroyImmediate(root);
    }

    protected override void OnWillDestroy()
    {
        if (go != null && go.ActiveSelf)
            go.SetActive(false);
    }

    protected override void OnDestroy()
    {
        GameObject? ending = go;
        go = null;
        _transform = null;
        if (!destroy_notify)
            EngineObject.DestroyImmediate(ending);
    }

    /// <summary>The object stays, but nobody hears of it any more: the next script starts without events.</summary>
    protected override void OnDrop()
    {
        if (go != null)
        {
            var components = new List<SceneComponent>();
            go.GetComponents(components);
            foreach (SceneComponent component in components)
            {
                if (component is GOEventListener or PEBASE or UEBASE)
                    EngineObject.DestroyImmediate(component);
            }
        }
        go = null;
        _transform = null;
    }

    private void Keep(GameObject gameObject)
    {
        go = gameObject;
        _transform = gameObject.Transform;
    }
}

public static class GOWrapperExtension
{
    /// <summary>
    /// The object's twin, made on first use; 0 for no object and for one that ends without ever having had a twin, or
    /// whose twin has ended already. This may call the script: never while an answer or a call is being written.
    /// </summary>
    public static LongPtr ToNativePointer(this GameObject? go)
    {
        if (go == null)
            return 0;
        var wrapper = BindingObjectManager.FindWrapper<GameObjectWrapper>(go);
        if (wrapper != null)
            return wrapper.native_token;
        return go.IsEnding ? 0 : new GameObjectWrapper(go).native_token;
    }

    /// <summary>The same for an object that the script has just asked to be made: without a twin it goes again.</summary>
    internal static LongPtr ToNewNativePointer(this GameObject? go)
    {
        try
        {
            return go.ToNativePointer();
        }
        catch
        {
            EngineObject.DestroyImmediate(go);
            throw;
        }
    }
}
