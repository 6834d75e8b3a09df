/*
 * Turns each animation of a model into a clip whose tracks move nodes of the model's tree. Read
 * walks the channels, ReadTrack picks the sampler and the change of signs by what a channel moves,
 * and ReadKeys checks the keys and flattens them into arrays. Channels that move nothing in the
 * tree are passed over, but bad keys throw out of Read.
 */
using System.Numerics;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>Reads the animations of a glTF model as parts named <c>animation/NAME</c>, mirrored as the model is.</summary>
internal static class ModelClips
{
    /// <summary>
    /// The signs must match those that ModelFiles gives the resting pose, or a node would jump when
    /// its clip starts: (1, 2, 3) becomes (-1, 2, 3).
    /// </summary>
    private static readonly Vector4 MirrorPosition = new(-1, 1, 1, 1);
    private static readonly Vector4 MirrorRotation = new(1, -1, -1, 1);

    internal static void Read(ModelSource source, ModelTree tree)
    {
        foreach ((SharpGLTF.Schema2.Animation animation, string name) in source.Model.LogicalAnimations.Zip(ModelSource.PartNames(source.Model.LogicalAnimations)))
        {
            // Lives for one animation, so its tracks can share arrays of times.
            var knownTimes = new List<float[]>();
            var tracks = new List<Track>();
            foreach (AnimationChannel channel in animation.Channels)
            {
                if (channel.TargetNode is not { } node || !tree.Has(node) || ReadTrack(channel, tree.PathOf(node), knownTimes) is not { } track)
                    continue;
                source.Reserve(track.ByteSize, $"the animation '{name}'");
                tracks.Add(track);
            }
            // Added even when no channel gave a track.
            source.File.AddPart("animation/" + name, new AnimationClip([.. tracks]) { Name = name });
        }
    }

    /// <summary>Null for what does not move a node, such as the weights of morph targets.</summary>
    private static KeyTrack? ReadTrack(AnimationChannel channel, string path, List<float[]> knownTimes) => channel.TargetNodePath switch
    {
        PropertyPath.translation => ReadKeys(
            new Channel(path, ChannelKind.Position), channel.GetTranslationSampler(), static v => new Vector4(v, 0) * MirrorPosition, knownTimes),
        PropertyPath.rotation => ReadKeys( // as vectors: the parser has no sparse lists of quaternions
            new Channel(path, ChannelKind.Rotation), channel.GetSamplerOrNull<Vector4>(), static q => q * MirrorRotation, knownTimes),
        PropertyPath.scale => ReadKeys(
            new Channel(path, ChannelKind.Scale), channel.GetScaleSampler(), static v => new Vector4(v, 0), knownTimes),
        _ => null,
    };

    private static KeyTrack ReadKeys<T>(Channel channel, IAnimationSampler<T> sampler, Func<T, Vector4> convert, List<float[]> knownTimes)
    {
        KeyInterpolation interpolation = sampler.InterpolationMode switch
        {
            AnimationInterpolationMode.CUBICSPLINE => KeyInterpolation.Cubic,
            AnimationInterpolationMode.STEP => KeyInterpolation.Step,
            _ => KeyInterpolation.Linear,
        };
        (float Time, T[] Values)[] keys = interpolation == KeyInterpolation.Cubic
            ? [.. sampler.GetCubicKeys().Select(static k => (k.Key, new[] { k.Value.TangentIn, k.Value.Value, k.Value.TangentOut }))]
            : [.. sampler.GetLinearKeys().Select(static k => (k.Key, new[] { k.Value }))];
        float[] times = [.. keys.Select(static k => k.Time)];
        // Equal neighbours pass, as sorting leaves them in place: 0, 1, 1 is accepted, 0, 2, 1 is
        // not.
        if (times.Length == 0 || !Array.TrueForAll(times, float.IsFinite) || !times.SequenceEqual(times.Order()))
            throw new InvalidDataException($"the animation of '{channel.Path}' needs keys at rising times.");
        // Cubic keys give three values each, in the order tangent in, value, tangent out, so 2
        // keys make 6 values. Tangents change their signs as the values do.
        Vector4[] values = [.. keys.SelectMany(static k => k.Values).Select(convert)];
        // One NaN or infinity among the four components makes the sum not finite, so a single test
        // covers them.
        if (!Array.TrueForAll(values, static value => float.IsFinite(Vector4.Sum(value))))
            throw new InvalidDataException($"the animation of '{channel.Path}' has values that are no numbers.");

        // Tracks with exactly the same times hold one array, so changing it through one would
        // change the others.
        if (knownTimes.Find(known => known.AsSpan().SequenceEqual(times)) is { } shared)
            times = shared;
        else
            knownTimes.Add(times);
        return new KeyTrack(channel, times, values, interpolation);
    }
}
