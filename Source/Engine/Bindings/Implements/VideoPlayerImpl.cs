using Engine;

namespace Tulk.Impl;

/// <summary>Video players. Playing, pausing or stopping one that is destroyed fails in the engine, and is logged.</summary>
public static partial class VideoPlayerImpl
{
    public static partial void Bind();

    /// handle video player
    private static void VideoPlayer_Play(MemoryStore store)
    {
        if (store.ReadUnityObject<VideoPlayer>() is { } player)
            player.Play();
    }

    /// handle video player
    private static void VideoPlayer_Pause(MemoryStore store)
    {
        if (store.ReadUnityObject<VideoPlayer>() is { } player)
            player.Pause();
    }

    /// handle video player
    private static void VideoPlayer_Stop(MemoryStore store)
    {
        if (store.ReadUnityObject<VideoPlayer>() is { } player)
            player.Stop();
    }

    /// handle video player, handle clip (0 keeps the one it has)
    private static void VideoPlayer_SetVideoClip(MemoryStore store)
    {
        var player = store.ReadUnityObject<VideoPlayer>();
        var clip = store.ReadManagedObject<VideoClipWrapper>();
        if (player != null && clip != null)
            player.Clip = clip.v_clip;
    }

    /// handle video player -> twin of its clip, or 0
    private static void VideoPlayer_GetVideoClip(MemoryStore store)
    {
        var player = store.ReadUnityObject<VideoPlayer>();
        SharedInvokeStack.Return((player != null ? player.Clip : null).ToNativePointer());
    }
}
