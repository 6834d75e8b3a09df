using System.Numerics;

namespace Engine;

/// <summary>
/// The weighted mean of some clips. Each axis of a channel has its own sum of weights, since a clip need not move them all:
/// what is missing to 1 is left to whatever lies below.
/// </summary>
internal sealed class PoseMix
{
    private Vector4[] _values = [];
    private Vector4[] _weights = [];
    private ChannelKind[] _kinds = [];

    /// <summary>For whoever needs a mix only while no callback can run.</summary>
    internal static PoseMix Scratch { get; } = new();

    internal void Clear(ChannelLayout layout)
    {
        _kinds = layout.Kinds;
        if (_values.Length < _kinds.Length)
            (_values, _weights) = (new Vector4[_kinds.Length], new Vector4[_kinds.Length]);
        _weights.AsSpan(0, _kinds.Length).Clear();
    }

    /// <param name="mask">Which places may be moved; null for all.</param>
    internal void Add(PlacedClip clip, double progress, float weight, ReadOnlySpan<Vector3> restAngles, bool[]? mask = null)
    {
        if (weight <= 0)
            return;
        float time = clip.Content.TimeAt(progress);
        Track[] tracks = clip.Content.Tracks;
        KeyCursor cursor = default;
        for (int i = 0; i < tracks.Length; i++)
        {
            int place = clip.Places[i];
            if (mask is null || mask[place])
                Add(place, tracks[i].Sample(time, in restAngles[place], ref cursor), tracks[i].Axes * weight);
        }
    }

    internal void Add(PoseMix other, float weight)
    {
        for (int place = 0; place < _kinds.Length; place++)
        {
            Vector4 share = other._weights[place] * weight;
            if (share != Vector4.Zero)
                Add(place, other._values[place], share);
        }
    }

    internal void LayOver(Span<Vector4> pose, float weight)
    {
        for (int place = 0; place < _kinds.Length; place++)
        {
            if (_weights[place] != Vector4.Zero)
                pose[place] = PoseMaths.Blend(pose[place], _values[place], _weights[place] * weight, _kinds[place]);
        }
    }

    private void Add(int place, Vector4 value, Vector4 weight)
    {
        const float least = 1e-30f; // an axis that neither of the two moves
        Vector4 before = _weights[place], sum = before + weight;
        _weights[place] = sum;
        _values[place] = before == Vector4.Zero
            ? value
            : PoseMaths.Blend(_values[place], value, weight / Vector4.MaxNative(sum, new Vector4(least)), _kinds[place]);
    }
}
