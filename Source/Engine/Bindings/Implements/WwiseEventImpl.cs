/*
 * Passes a volume from the script to the sound component of a scene object.
 */
using Engine;
using Tulk.Audio;

namespace Tulk.Impl;

public static partial class WwiseEventImpl
{
    public static partial void Bind();

    /// handle object, float skill volume
    private static void WwiseEvent_SetRTPC(MemoryStore store)
    {
        GameObject? owner = store.ReadUnityObject<GameObject>();
        float value = store.Read<float>();
        // Without the object or its component, the value is dropped.
        if (owner != null && owner.TryGetComponent(out WwiseEvent? sound))
            sound.RTPC = value;
    }
}
