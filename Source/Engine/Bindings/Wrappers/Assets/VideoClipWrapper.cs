using Engine;

namespace Tulk.Impl;

public sealed class VideoClipWrapper(VideoClip clip) : AssetWrapper(clip)
{
    public VideoClip? v_clip => obj as VideoClip;

    public override void Setup() => Setup(InvokerForScript.AssetVideoClipAlloc);
}

public static class VideoClipWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this VideoClip? clip) => AssetWrapper.PointerOf(clip, static a => new VideoClipWrapper(a));

    /// <summary>The wrapper, made and set up on first use; null for none. This may call the script.</summary>
    public static VideoClipWrapper? ToWrapper(this VideoClip? clip) => AssetWrapper.FindOrMake(clip, static a => new VideoClipWrapper(a));
}
