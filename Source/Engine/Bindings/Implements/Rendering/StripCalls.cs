/*
 * Serves script calls for renderers derived from StripRenderer, such as TrailRenderer. Each call
 * takes the renderer's handle from the store first and its arguments after, so the reads must keep
 * that order. Where the engine method differs by call, the caller passes it as a delegate. A
 * missing renderer turns a setter into a no-op.
 */
using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>What the calls of lines and trails have in common. Positions stay in the script's memory.</summary>
internal static class StripCalls
{
    /// <summary>
    /// Returns the token of a new wrapper, so script edits reach the strip only through
    /// SetWidthCurve.
    /// </summary>
    internal static void GetWidthCurve<T>(MemoryStore store) where T : StripRenderer =>
        ComponentCalls<T>.Get(store, static strip => new AnimationCurve(strip.WidthCurve).native_token);

    internal static void GetColorGradient<T>(MemoryStore store) where T : StripRenderer =>
        ComponentCalls<T>.Get(store, static strip => new Gradient(strip.ColorGradient).native_token);

    internal static void SetWidthCurve<T>(MemoryStore store) where T : StripRenderer
    {
        var strip = store.ReadUnityObject<T>();
        var wrapper = store.ReadManagedObject<AnimationCurve>();
        // A missing curve still assigns null; only a missing strip changes nothing.
        if (strip != null)
            strip.WidthCurve = wrapper != null ? wrapper.curve : null;
    }

    internal static void SetColorGradient<T>(MemoryStore store) where T : StripRenderer
    {
        var strip = store.ReadUnityObject<T>();
        var wrapper = store.ReadManagedObject<Gradient>();
        if (strip != null)
            strip.ColorGradient = wrapper != null ? wrapper.implement : null;
    }

    internal static void SetPosition<T>(MemoryStore store, Action<T, int, Vector3> set) where T : StripRenderer
    {
        var strip = store.ReadUnityObject<T>();
        int index = store.Read<int>();
        var position = store.Read<Vector3>();
        if (strip != null)
            set(strip, index, position);
    }

    internal static void GetPositions<T>(MemoryStore store, Func<T, Span<Vector3>, int> get) where T : StripRenderer
    {
        var strip = store.ReadUnityObject<T>();
        // The delegate fills the script's block in place, so only the count is returned; a missing
        // strip gives 0 and leaves the block unread.
        SharedInvokeStack.Return(strip != null ? get(strip, ReadPositions(store)) : 0);
    }

    /// <summary>
    /// The delegate decides whether points replace or extend: TrailRenderer_AddPositions appends
    /// through here.
    /// </summary>
    internal static void SetPositions<T>(MemoryStore store, Action<T, ReadOnlySpan<Vector3>> set) where T : StripRenderer
    {
        var strip = store.ReadUnityObject<T>();
        if (strip != null)
            set(strip, ReadPositions(store));
    }

    /// <summary>
    /// Reads at the store's current position, which lets TrailRenderer_SetPositions skip a block
    /// first.
    /// </summary>
    internal static Span<Vector3> ReadPositions(MemoryStore store)
    {
        Span<Vector3> positions = default;
        store.Read(ref positions, reverse_read: true);
        return positions;
    }
}
