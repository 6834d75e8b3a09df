using Engine;

namespace Tulk;

/// <summary>The base for what an animator can play.</summary>
public abstract class MotionWrapper(Motion motion) : AssetWrapper(motion)
{
    /// <summary>Makes the wrapper for an exact class of motion, with its twin.</summary>
    internal static readonly Dictionary<Type, Func<Motion, MotionWrapper>> allocator = new()
    {
        [typeof(AnimationClip)] = static m => FindOrMake((AnimationClip)m, static a => new AnimationClipWrapper(a))!,
    };
}

public static class MotionWrapperExtension
{
    /// <summary>The twin of a motion of any kind, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Motion? motion) =>
        motion == null ? 0 : MotionWrapper.allocator[motion.GetType()](motion).native_token;
}
