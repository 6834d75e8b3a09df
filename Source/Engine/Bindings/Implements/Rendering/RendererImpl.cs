/*
 * Lets a script read and change a renderer that it names by handle. Simple properties go through
 * Get, Set and Act of ComponentCalls, imported for Renderer by the static using, with a small
 * lambda that names the property. Calls that carry text, objects or property blocks read the store
 * by hand: the renderer's handle first, then the argument, in the order in which the script wrote
 * them. Answers leave through SharedInvokeStack.Return. In the handwritten calls for text and
 * objects a missing renderer gives an empty answer or no change, whereas the property block calls
 * test the block instead.
 */
using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.Renderer>;

namespace Tulk.Impl;

/// <summary>What all renderers have, of whatever kind.</summary>
public static partial class RendererImpl
{
    /// <summary>
    /// The lambdas given to Get, Set and Act are marked static, so they cannot capture the store or
    /// any other local: whatever a handler needs must come in as a lambda parameter. A call that
    /// needs more than the renderer and one plain value is therefore written out by hand further
    /// down.
    /// </summary>
    public static partial void Bind();

    /// handle renderer -> box
    private static void Renderer_GetBounds(MemoryStore store) => Get(store, static renderer => renderer.Bounds);

    /// handle renderer -> box
    private static void Renderer_GetLocalBounds(MemoryStore store) => Get(store, static renderer => renderer.LocalBounds);

    /// handle renderer -> bool
    private static void Renderer_GetEnabled(MemoryStore store) => Get(store, static renderer => renderer.Enabled);

    /// handle renderer -> bool
    private static void Renderer_GetIsVisible(MemoryStore store) => Get(store, static renderer => renderer.IsVisible);

    /// handle renderer -> byte `ShadowCastingMode`
    private static void Renderer_GetShadowCastingMode(MemoryStore store) => Get(store, static renderer => renderer.ShadowCastingMode);

    /// handle renderer -> bool
    private static void Renderer_GetReceiveShadows(MemoryStore store) => Get(store, static renderer => renderer.ReceiveShadows);

    /// handle renderer -> bool
    private static void Renderer_GetForceRenderingOff(MemoryStore store) => Get(store, static renderer => renderer.ForceRenderingOff);

    /// handle renderer -> bool
    private static void Renderer_GetStaticShadowCaster(MemoryStore store) => Get(store, static renderer => renderer.StaticShadowCaster);

    /// handle renderer -> byte `MotionVectorGenerationMode`
    private static void Renderer_GetMotionVectorGenerationMode(MemoryStore store) => Get(store, static renderer => renderer.MotionVectorGenerationMode);

    /// handle renderer -> byte `LightProbeUsage`
    private static void Renderer_GetLightProbeUsage(MemoryStore store) => Get(store, static renderer => renderer.LightProbeUsage);

    /// handle renderer -> byte `ReflectionProbeUsage`
    private static void Renderer_GetReflectionProbeUsage(MemoryStore store) => Get(store, static renderer => renderer.ReflectionProbeUsage);

    /// handle renderer -> uint
    private static void Renderer_GetRenderingLayerMask(MemoryStore store) => Get(store, static renderer => renderer.RenderingLayerMask, uint.MaxValue);

    /// handle renderer -> int
    private static void Renderer_GetRendererPriority(MemoryStore store) => Get(store, static renderer => renderer.RendererPriority);

    /// handle renderer -> byte `RayTracingMode`
    private static void Renderer_GetRayTracingMode(MemoryStore store) => Get(store, static renderer => renderer.RayTracingMode);

    /// handle renderer -> int
    private static void Renderer_GetSortingLayerID(MemoryStore store) => Get(store, static renderer => renderer.SortingLayerId);

    /// handle renderer -> int
    private static void Renderer_GetSortingOrder(MemoryStore store) => Get(store, static renderer => renderer.SortingOrder);

    /// handle renderer -> bool
    private static void Renderer_GetAllowOcclusionWhenDynamic(MemoryStore store) => Get(store, static renderer => renderer.AllowOcclusionWhenDynamic);

    /// handle renderer -> bool
    private static void Renderer_GetIsPartOfStaticBatch(MemoryStore store) => Get(store, static renderer => renderer.IsPartOfStaticBatch);

    /// handle renderer -> matrix
    private static void Renderer_GetWorldToLocalMatrix(MemoryStore store) => Get(store, static renderer => renderer.WorldToLocal, Matrix4x4.Identity);

    /// handle renderer -> matrix
    private static void Renderer_GetLocalToWorldMatrix(MemoryStore store) => Get(store, static renderer => renderer.LocalToWorld, Matrix4x4.Identity);

    /// handle renderer -> int
    private static void Renderer_GetLightmapIndex(MemoryStore store) => Get(store, static renderer => renderer.LightmapIndex);

    /// handle renderer -> int
    private static void Renderer_GetRealtimeLightmapIndex(MemoryStore store) => Get(store, static renderer => renderer.RealtimeLightmapIndex);

    /// handle renderer -> vector4
    private static void Renderer_GetLightmapScaleOffset(MemoryStore store) => Get(store, static renderer => renderer.LightmapScaleOffset);

    /// handle renderer -> vector4
    private static void Renderer_GetRealtimeLightmapScaleOffset(MemoryStore store) => Get(store, static renderer => renderer.RealtimeLightmapScaleOffset);

    /// handle renderer, box
    private static void Renderer_SetBounds(MemoryStore store) => Set<Bounds>(store, static (renderer, value) => renderer.Bounds = value);

    /// handle renderer, box
    private static void Renderer_SetLocalBounds(MemoryStore store) => Set<Bounds>(store, static (renderer, value) => renderer.LocalBounds = value);

    /// handle renderer, bool
    private static void Renderer_SetEnabled(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.Enabled = value);

    /// handle renderer, byte `ShadowCastingMode`
    private static void Renderer_SetShadowCastingMode(MemoryStore store) => Set<ShadowCastingMode>(store, static (renderer, value) => renderer.ShadowCastingMode = value);

    /// handle renderer, bool
    private static void Renderer_SetReceiveShadows(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.ReceiveShadows = value);

    /// handle renderer, bool
    private static void Renderer_SetForceRenderingOff(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.ForceRenderingOff = value);

    /// handle renderer, bool
    private static void Renderer_SetStaticShadowCaster(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.StaticShadowCaster = value);

    /// handle renderer, byte `MotionVectorGenerationMode`
    private static void Renderer_SetMotionVectorGenerationMode(MemoryStore store) => Set<MotionVectorGenerationMode>(store, static (renderer, value) => renderer.MotionVectorGenerationMode = value);

    /// handle renderer, byte `LightProbeUsage`
    private static void Renderer_SetLightProbeUsage(MemoryStore store) => Set<LightProbeUsage>(store, static (renderer, value) => renderer.LightProbeUsage = value);

    /// handle renderer, byte `ReflectionProbeUsage`
    private static void Renderer_SetReflectionProbeUsage(MemoryStore store) => Set<ReflectionProbeUsage>(store, static (renderer, value) => renderer.ReflectionProbeUsage = value);

    /// handle renderer, uint
    private static void Renderer_SetRenderingLayerMask(MemoryStore store) => Set<uint>(store, static (renderer, value) => renderer.RenderingLayerMask = value);

    /// handle renderer, int
    private static void Renderer_SetRendererPriority(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.RendererPriority = value);

    /// handle renderer, byte `RayTracingMode`
    private static void Renderer_SetRayTracingMode(MemoryStore store) => Set<RayTracingMode>(store, static (renderer, value) => renderer.RayTracingMode = value);

    /// handle renderer, int
    private static void Renderer_SetSortingLayerID(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.SortingLayerId = value);

    /// handle renderer, int
    private static void Renderer_SetSortingOrder(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.SortingOrder = value);

    /// handle renderer, bool
    private static void Renderer_SetAllowOcclusionWhenDynamic(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.AllowOcclusionWhenDynamic = value);

    /// handle renderer, int
    private static void Renderer_SetLightmapIndex(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.LightmapIndex = value);

    /// handle renderer, int
    private static void Renderer_SetRealtimeLightmapIndex(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.RealtimeLightmapIndex = value);

    /// handle renderer, vector4
    private static void Renderer_SetLightmapScaleOffset(MemoryStore store) => Set<Vector4>(store, static (renderer, value) => renderer.LightmapScaleOffset = value);

    /// handle renderer, vector4
    private static void Renderer_SetRealtimeLightmapScaleOffset(MemoryStore store) => Set<Vector4>(store, static (renderer, value) => renderer.RealtimeLightmapScaleOffset = value);

    /// handle renderer -> text
    private static void Renderer_GetSortingLayerName(MemoryStore store)
    {
        // Held in a local because it is tested and then used, while a second read would move on to
        // whatever follows in the store.
        var renderer = store.ReadUnityObject<Renderer>();
        // Both branches return text, so the script gets exactly one answer whether or not the
        // renderer exists. It cannot tell a missing renderer from a layer whose name is empty.
        SharedInvokeStack.Return(renderer != null ? renderer.SortingLayerName : "");
    }

    /// handle renderer, text name
    private static void Renderer_SetSortingLayerName(MemoryStore store)
    {
        // The handle must be read before the name, as the script writes them in that order.
        var renderer = store.ReadUnityObject<Renderer>();
        // Read before the renderer is tested, so that both arguments are consumed even when the
        // name goes unused. The other handwritten setters keep to the same order.
        string name = store.ReadStringByPointer();
        // Without a renderer the name is dropped silently: nothing is logged and nothing is
        // thrown.
        if (renderer != null)
            renderer.SortingLayerName = name;
    }

    /// handle renderer -> twin, or 0
    private static void Renderer_GetLightProbeProxyVolumeOverride(MemoryStore store)
    {
        // The only argument; the object itself goes back as a pointer, not as a handle.
        var renderer = store.ReadUnityObject<Renderer>();
        // Two cases end in 0: there is no renderer, or it has no override. The pointer is worked
        // out before Return is entered, which matters because asking for a missing twin calls the
        // script.
        SharedInvokeStack.Return(renderer != null ? renderer.LightProbeProxyVolumeOverride.ToNativePointer() : 0);
    }

    /// handle renderer, handle object
    private static void Renderer_SetLightProbeProxyVolumeOverride(MemoryStore store)
    {
        // Read directly as an engine object, unlike the second argument, which comes as a managed
        // wrapper that has to be opened.
        var renderer = store.ReadUnityObject<Renderer>();
        // Null here is a valid argument and means that the override is to be removed.
        var target = store.ReadManagedObject<GameObjectWrapper>();
        // With a renderer and a target the wrapped object is assigned; with a renderer and no
        // target the override becomes null; without a renderer nothing happens.
        if (renderer != null)
            renderer.LightProbeProxyVolumeOverride = target != null ? target.gameObject : null;
    }

    /// handle renderer -> twin, or 0
    private static void Renderer_GetProbeAnchor(MemoryStore store)
    {
        // May be null, which the next step folds into the same result as an anchor that was never
        // set.
        var renderer = store.ReadUnityObject<Renderer>();
        // The renderer keeps its anchor as a transform but the script deals in objects, so the
        // transform's GameObject is what goes back. The tests run from left to right: ProbeAnchor
        // is touched only when the renderer exists, and GameObject only when the anchor does.
        GameObject? anchor = renderer != null && renderer.ProbeAnchor != null ? renderer.ProbeAnchor.GameObject : null;
        // Called on a null anchor too, which yields the 0 promised above.
        SharedInvokeStack.Return(anchor.ToNativePointer());
    }

    /// handle renderer, handle object
    private static void Renderer_SetProbeAnchor(MemoryStore store)
    {
        // Reverses the getter: an object comes in and its transform is stored, so setting object A
        // and asking again gives the twin of A.
        var renderer = store.ReadUnityObject<Renderer>();
        // Both handles are read before either is tested, to keep the reads in step with the
        // layout.
        var target = store.ReadManagedObject<GameObjectWrapper>();
        // A missing target clears the anchor, while a missing renderer leaves nothing to change.
        if (renderer != null)
            renderer.ProbeAnchor = target != null ? target.transform : null;
    }

    /// handle renderer
    private static void Renderer_ResetBounds(MemoryStore store) => Act(store, static renderer => renderer.ResetBounds());

    /// handle renderer
    private static void Renderer_ResetLocalBounds(MemoryStore store) => Act(store, static renderer => renderer.ResetLocalBounds());

    /// handle renderer -> bool
    private static void Renderer_HasPropertyBlock(MemoryStore store) => Get(store, static renderer => renderer.HasPropertyBlock);

    /// handle renderer, handle block
    private static void Renderer_GetPropertyBlock(MemoryStore store)
    {
        // Not tested in this method: the exclamation mark further down only quiets the compiler
        // and checks nothing at run time.
        var renderer = store.ReadUnityObject<Renderer>();
        // Serves as the place for the result: the script passes its own block in, and nothing is
        // put on SharedInvokeStack.
        var block = store.ReadManagedObject<MaterialPropertyBlockWrapper>();
        // Without a block there is nowhere to put the values, so the call ends quietly, even if
        // the renderer is missing as well. With a block the renderer has to exist.
        if (block != null)
            renderer!.GetPropertyBlock(block.property_block!);
    }

    /// handle renderer, handle block
    private static void Renderer_SetPropertyBlock(MemoryStore store)
    {
        // As in the getter, this has to be a live renderer whenever a block is given.
        var renderer = store.ReadUnityObject<Renderer>();
        // The wrapper and the block inside it are separate things, and only the wrapper is tested
        // below.
        var block = store.ReadManagedObject<MaterialPropertyBlockWrapper>();
        // A missing wrapper changes nothing, so passing null does not clear what the renderer
        // already has. A wrapper whose inner block is null does get through, and hands that null
        // to the renderer.
        if (block != null)
            renderer!.SetPropertyBlock(block.property_block);
    }
}
