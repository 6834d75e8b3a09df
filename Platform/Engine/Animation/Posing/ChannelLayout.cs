using System.Numerics;

namespace Engine;

/// <summary>A clip with the place in a pose that each of its tracks moves.</summary>
internal sealed record PlacedClip(ClipContent Content, int[] Places);

/// <summary>Gives every channel of some clips its place in a pose. Shared by all who play these clips.</summary>
internal sealed class ChannelLayout
{
    private readonly Dictionary<Channel, int> _places = [];

    internal ChannelLayout(IEnumerable<ClipContent> clips)
    {
        // The channels of one object stand together, so that it is fetched from memory once.
        Track[] tracks = [.. clips.SelectMany(static clip => clip.Tracks)];
        Channels = [.. tracks.Select(static track => track.Channel).Distinct().OrderBy(static channel => channel.Path, StringComparer.Ordinal)];
        Kinds = [.. Channels.Select(static channel => channel.Kind)];
        foreach (Channel channel in Channels)
            _places.Add(channel, _places.Count);

        Axes = new Vector4[Channels.Length];
        foreach (Track track in tracks)
            Axes[_places[track.Channel]] = Vector4.Max(Axes[_places[track.Channel]], track.Axes);
    }

    internal Channel[] Channels { get; }

    internal ChannelKind[] Kinds { get; }

    /// <summary>1 for each part of a channel's value that one of the clips moves. The others belong to scripts.</summary>
    internal Vector4[] Axes { get; }

    internal PlacedClip Place(ClipContent clip) => new(clip, [.. clip.Tracks.Select(track => _places[track.Channel])]);
}
