/*
 * Hands the listener pose that the script sends to the audio manager.
 */
using System.Numerics;
using Tulk.Audio;

namespace Tulk.Impl;

public static partial class WwiseAudioManagerImpl
{
    public static partial void Bind();

    /// vector position, quaternion rotation
    private static void WwiseAudioManager_UpdateAudioListenerLocation(MemoryStore store)
    {
        // Reads advance through the store, so the position must come before the rotation.
        Vector3 position = store.Read<Vector3>();
        Quaternion rotation = store.Read<Quaternion>();
        WwiseAudioManager.Instance.UpdateListenerPosition(position, rotation);
    }
}
