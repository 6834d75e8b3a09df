/*
 * Asks the script for the twins of scene objects, components and plain wrappers, and tells it when
 * a twin is to be freed. Most requests carry just the wrapper's handle and go through RequestTwin;
 * ComAlloc adds the type and the scene object. The returned address is stored by the wrapper,
 * which passes it to ObjectFreeNativePtr when it ends, if it owns the twin.
 */
namespace Tulk;

/// <summary>Twins of wrappers: made for a handle, told what happens to their object, freed.</summary>
public static unsafe partial class InvokerForScript
{
    /// <summary>
    /// BindingObject.Destroy calls this after it has given back the wrapper's handle, so the script
    /// can no longer reach the wrapper by it.
    /// </summary>
    public static void ObjectFreeNativePtr(LongPtr twin)
    {
        Begin(MethodSigScript.ObjectFreeNativePtr).Write(twin);
        PushInvoke();
    }

    /// <summary>
    /// Has the shape of the request that BindingObject's constructor takes, which supplies the new
    /// wrapper's handle.
    /// </summary>
    public static LongPtr GOAlloc(int handle) => RequestTwin(MethodSigScript.GOAlloc, handle);

    public static void GODoEvent(LongPtr gameObject, GameObjectEvent what)
    {
        MemoryStore store = Begin(MethodSigScript.GODoEvent);
        store.Write(gameObject);
        // Only one byte is sent, so the values of the enum must stay within 0 to 255.
        store.Write((byte)what);
        PushInvoke();
    }

    /// <summary>
    /// The two addresses go before the handle, in the order of the parameters.
    /// </summary>
    public static LongPtr ComAlloc(LongPtr type, LongPtr gameObject, int handle)
    {
        MemoryStore store = Begin(MethodSigScript.ComAlloc);
        store.Write(type);
        store.Write(gameObject);
        store.Write(handle);
        return PushForTwin(MethodSigScript.ComAlloc);
    }

    public static LongPtr AnimationCurveAlloc(int handle) => RequestTwin(MethodSigScript.AnimationCurveAlloc, handle);

    public static LongPtr CompassAlloc(int handle) => RequestTwin(MethodSigScript.CompassAlloc, handle);

    public static LongPtr LocationServiceAlloc(int handle) => RequestTwin(MethodSigScript.LocationServiceAlloc, handle);

    public static LongPtr GyroscopeAlloc(int handle) => RequestTwin(MethodSigScript.GyroscopeAlloc, handle);

    public static LongPtr TextGeneratorAlloc(int handle) => RequestTwin(MethodSigScript.TextGeneratorAlloc, handle);

    public static LongPtr TouchScreenKeyboardAlloc(int handle) => RequestTwin(MethodSigScript.TouchScreenKeyboardAlloc, handle);

    public static LongPtr RectOffsetAlloc(int handle) => RequestTwin(MethodSigScript.RectOffsetAlloc, handle);

    public static LongPtr VertexHelperAlloc(int handle) => RequestTwin(MethodSigScript.VertexHelperAlloc, handle);

    public static LongPtr NavigationAlloc(int handle) => RequestTwin(MethodSigScript.NavigationAlloc, handle);

    public static LongPtr AnimationTriggersAlloc(int handle) => RequestTwin(MethodSigScript.AnimationTriggersAlloc, handle);

    public static LongPtr ColorBlockAlloc(int handle) => RequestTwin(MethodSigScript.ColorBlockAlloc, handle);

    public static LongPtr SpriteStateAlloc(int handle) => RequestTwin(MethodSigScript.SpriteStateAlloc, handle);

    public static LongPtr MaterialPropertyBlockAlloc(int handle) => RequestTwin(MethodSigScript.MaterialPropertyBlockAlloc, handle);

    public static LongPtr GradientAlloc(int handle) => RequestTwin(MethodSigScript.GradientAlloc, handle);

    public static LongPtr NavMeshPathAlloc(int handle) => RequestTwin(MethodSigScript.NavMeshPathAlloc, handle);

    /// <summary>
    /// With handle 5, the message is the id followed by 5, and the result is the twin's address, or
    /// 0 if the script answers that.
    /// </summary>
    private static LongPtr RequestTwin(MethodSigScript id, int handle)
    {
        Begin(id).Write(handle);
        return PushForTwin(id);
    }
}
