/*
 * Drives components that live in the script and starts sounds there. Components are addressed by
 * their twin, which goes first in the message, and their settings are appended by a writer that
 * the caller supplies. SetParams and InvokeAudio hold the two layouts that several calls share.
 * Calls that start a sound wait for the script to return and then fetch a number from the shared
 * store.
 */
namespace Tulk;

/// <summary>
/// Scene components whose work is done in the script, and sound. A <c>writer</c> appends the rest of the call to the
/// store; it must not call the script itself.
/// </summary>
public static unsafe partial class InvokerForScript
{
    /// <summary>The script's own component on a scene object; <paramref name="type"/> is its full name.</summary>
    public static LongPtr CppComAlloc(LongPtr gameObject, string type)
    {
        // No handle is sent, unlike in ComAlloc: the script gets only the scene object and the
        // type's name.
        MemoryStore store = Begin(MethodSigScript.CppComAlloc);
        store.Write(gameObject);
        store.Write(type);
        return PushForTwin(MethodSigScript.CppComAlloc);
    }

    public static void DynamicBoneColliderSetParams(LongPtr component, Action<MemoryStore> writer) =>
        SetParams(MethodSigScript.DynamicBoneColliderSetParams, component, writer);

    public static void DynamicBonePlaneColliderSetParams(LongPtr component, Action<MemoryStore> writer) =>
        SetParams(MethodSigScript.DynamicBonePlaneColliderSetParams, component, writer);

    public static void DynamicBoneSetParams(LongPtr component, Action<MemoryStore> writer) =>
        SetParams(MethodSigScript.DynamicBoneSetParams, component, writer);

    public static void DynamicBoneDrawGizmosSelected(LongPtr component)
    {
        Begin(MethodSigScript.DynamicBoneDrawGizmosSelected).Write(component);
        PushInvoke();
    }

    /// <summary>
    /// All four values of the event are sent every time, whichever of them it uses, so the layout
    /// stays fixed.
    /// </summary>
    public static void FireAnimationEvent(LongPtr gameObject, string? name, string? text, int integer, float number)
    {
        MemoryStore store = Begin(MethodSigScript.FireAnimationEvent);
        store.Write(gameObject);
        store.Write(name);
        store.Write(text);
        store.Write(integer);
        store.Write(number);
        PushInvoke();
    }

    public static void WwiseAudioManagerInit(Action<MemoryStore> writer)
    {
        // The writer starts right after the id, as no component comes first here.
        writer(Begin(MethodSigScript.WwiseAudioManagerInit));
        PushInvoke();
    }

    public static uint WwiseAudioManagerInvokeSound(LongPtr gameObject, string? name) =>
        InvokeAudio(MethodSigScript.WwiseAudioManagerInvokeSound, gameObject, name);

    public static uint WwiseAudioManagerInvokeVoice(LongPtr gameObject, string? name) =>
        InvokeAudio(MethodSigScript.WwiseAudioManagerInvokeVoice, gameObject, name);

    /// <summary>
    /// Does not use InvokeAudio, because that would put a scene object before the name.
    /// </summary>
    public static uint WwiseAudioManagerInvokeMusic(string? name)
    {
        Begin(MethodSigScript.WwiseAudioManagerInvokeMusic).Write(name);
        PushInvoke();
        return SharedInvokeStack.Fetch<uint>();
    }

    private static uint InvokeAudio(MethodSigScript id, LongPtr gameObject, string? name)
    {
        MemoryStore store = Begin(id);
        store.Write(gameObject);
        store.Write(name);
        PushInvoke();
        // The answer can be fetched only after PushInvoke has returned, and before another message
        // takes the store.
        return SharedInvokeStack.Fetch<uint>();
    }

    /// <summary>
    /// The writer must append exactly what the script reads for this id, since the message carries
    /// no description of its fields.
    /// </summary>
    private static void SetParams(MethodSigScript id, LongPtr component, Action<MemoryStore> writer)
    {
        MemoryStore store = Begin(id);
        store.Write(component);
        writer(store);
        PushInvoke();
    }
}
