using System.Numerics;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>
/// Reads the animations of a glTF model as parts named <c>animation/NAME</c>, mirrored as the model is. One without a name
/// of its own goes by its number.
/// </summary>
internal static class ModelClips
{
    private static readonly Vector4 MirrorPosition = new(-1, 1, 1, 1);
    private static readonly Vector4 MirrorRotation = new(1, -1, -1, 1);

    /// <param name="objects">What was made of the model's nodes, below one root.</param>
    internal static void Read(AssetFile file, ModelRoot model, Dictionary<Node, GameObject> objects)
    {
        var names = new HashSet<string>();
        foreach (SharpGLTF.Schema2.Animation animation in model.LogicalAnimations)
        {
            var knownTimes = new List<float[]>();
            var tracks = new List<Track>();
            foreach (AnimationChannel channel in animation.Channels)
            {
                if (channel.TargetNode is { } node && objects.TryGetValue(node, out GameObject? moved)
                    && ReadTrack(channel, PathOf(moved.Transform), knownTimes) is { } track)
                    tracks.Add(track);
            }
            string name = animation.Name is { } own && names.Add(own) ? own : $"{animation.LogicalIndex}";
            file.AddPart("animation/" + name, new AnimationClip([.. tracks]) { Name = name });
        }
    }

    private static string PathOf(Transform node) => node.Parent!.Parent == null ? node.Name : $"{PathOf(node.Parent)}/{node.Name}";

    /// <summary>Null for what does not move a node, such as the weights of blend shapes.</summary>
    private static KeyTrack? ReadTrack(AnimationChannel channel, string path, List<float[]> knownTimes) => channel.TargetNodePath switch
    {
        PropertyPath.translation => ReadKeys(
            new Channel(path, ChannelKind.Position), channel.GetTranslationSampler(), static v => new Vector4(v, 0) * MirrorPosition, knownTimes),
        PropertyPath.rotation => ReadKeys(
            new Channel(path, ChannelKind.Rotation), channel.GetRotationSampler(), static q => q.AsVector4() * MirrorRotation, knownTimes),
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
        if (times.Length == 0 || !Array.TrueForAll(times, float.IsFinite) || !times.SequenceEqual(times.Order()))
            throw new InvalidDataException($"The animation of '{channel.Path}' needs keys at rising times.");

        if (knownTimes.Find(known => known.AsSpan().SequenceEqual(times)) is { } shared)
            times = shared;
        else
            knownTimes.Add(times);
        return new KeyTrack(channel, times, [.. keys.SelectMany(static k => k.Values).Select(convert)], interpolation);
    }
}
