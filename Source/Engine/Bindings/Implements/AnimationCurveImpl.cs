using System.Runtime.InteropServices;
using Engine;

namespace Tulk.Impl;

/// <summary>Curves. A handle that names none is an error, and the call gets no answer.</summary>
public static partial class AnimationCurveImpl
{
    /// <summary>Of a curve, and of each set of a gradient: a larger count is a slip of the script.</summary>
    internal const int MostKeys = 65_536;

    /// <summary>A key without weights.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct LKeyFrame
    {
        public float time;
        public float value;
        public float in_tangent;
        public float out_tangent;

        internal readonly Keyframe ToKey() => new(time, value, in_tangent, out_tangent);
    }

    /// <summary>A key as it lies in the script's memory: 32 bytes, four of which mean nothing here.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct ScriptKey
    {
        [FieldOffset(0)] public LKeyFrame Plain;
        [FieldOffset(20)] public TangentWeights WeightedTangents;
        [FieldOffset(24)] public float InWeight;
        [FieldOffset(28)] public float OutWeight;
    }

    public static partial void Bind();

    /// twin -> handle of a curve without keys
    private static void AnimationCurve_Alloc(MemoryStore store) => SharedInvokeStack.Return(new AnimationCurve(ReadNewTwin(store)).managed_token);

    /// handle curve -> array of `Keyframe`
    private static void AnimationCurve_GetKeys(MemoryStore store) => SharedInvokeStack.Return(ReadCurve(store).Keys);

    /// handle curve -> int keys
    private static void AnimationCurve_GetLength(MemoryStore store) => SharedInvokeStack.Return(ReadCurve(store).Keys.Length);

    /// handle curve -> byte `CurveWrapMode`
    private static void AnimationCurve_GetPreWrapMode(MemoryStore store) => SharedInvokeStack.Return((byte)ReadCurve(store).PreWrapMode);

    /// handle curve -> byte `CurveWrapMode`
    private static void AnimationCurve_GetPostWrapMode(MemoryStore store) => SharedInvokeStack.Return((byte)ReadCurve(store).PostWrapMode);

    /// handle curve, block of `Keyframe` with 4 unused bytes behind the tangents of each
    private static void AnimationCurve_SetKeys(MemoryStore store) => ReadCurve(store).Keys = Array.ConvertAll(
        ReadKeys<ScriptKey>(store),
        static key => key.Plain.ToKey() with { WeightedTangents = key.WeightedTangents, InWeight = key.InWeight, OutWeight = key.OutWeight });

    /// handle curve, byte `CurveWrapMode`
    private static void AnimationCurve_SetPreWrapMode(MemoryStore store) => ReadCurve(store).PreWrapMode = (CurveWrapMode)store.Read<byte>();

    /// handle curve, byte `CurveWrapMode`
    private static void AnimationCurve_SetPostWrapMode(MemoryStore store) => ReadCurve(store).PostWrapMode = (CurveWrapMode)store.Read<byte>();

    /// handle curve, float time -> float
    private static void AnimationCurve_Evaluate(MemoryStore store) => SharedInvokeStack.Return(ReadCurve(store).Evaluate(store.Read<float>()));

    /// handle curve, floats time, value, in tangent and out tangent -> int index, or -1 when the time is taken
    private static void AnimationCurve_AddKey(MemoryStore store) => SharedInvokeStack.Return(ReadCurve(store).AddKey(store.Read<LKeyFrame>().ToKey()));

    /// handle curve, int index, floats time, value, in tangent and out tangent -> int new index, or -1 when the time is taken
    private static void AnimationCurve_MoveKey(MemoryStore store) =>
        SharedInvokeStack.Return(ReadCurve(store).MoveKey(store.Read<int>(), store.Read<LKeyFrame>().ToKey()));

    /// handle curve, int index
    private static void AnimationCurve_RemoveKey(MemoryStore store) => ReadCurve(store).RemoveKey(store.Read<int>());

    /// handle curve
    private static void AnimationCurve_ClearKeys(MemoryStore store) => ReadCurve(store).ClearKeys();

    /// handle curve, int index, float weight from -1 (the slope from the key before) to 1 (that to the next)
    private static void AnimationCurve_SmoothTangents(MemoryStore store) => ReadCurve(store).SmoothTangents(store.Read<int>(), store.Read<float>());

    /// handle curve, int index -> `Keyframe`
    private static void AnimationCurve_Get(MemoryStore store) => SharedInvokeStack.Return(ReadCurve(store).GetKey(store.Read<int>()));

    internal static LongPtr ReadNewTwin(MemoryStore store) =>
        store.Read<LongPtr>() is var twin && twin != 0 ? twin : throw new NullReferenceException("handle");

    /// <summary>A copy of a block of the script.</summary>
    internal static T[] ReadKeys<T>(MemoryStore store) where T : unmanaged
    {
        Span<T> keys = default;
        store.Read(ref keys, reverse_read: true);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(keys.Length, MostKeys);
        return keys.ToArray();
    }

    private static Engine.AnimationCurve ReadCurve(MemoryStore store) =>
        store.ReadManagedObject<AnimationCurve>() is var wrapper && wrapper != null ? wrapper.curve : throw new NullReferenceException("The handle names no curve.");
}
