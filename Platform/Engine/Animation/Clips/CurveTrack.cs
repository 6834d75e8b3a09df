using System.Numerics;

namespace Engine;

/// <summary>One number over time, as content writes it.</summary>
[Serializable]
public sealed class ClipCurve : ICheckedContent
{
    /// <summary>From the animated object down to the one that is moved; empty for the animated object itself.</summary>
    public string Path = "";

    /// <summary>The class of the component, or <c>GameObject</c>.</summary>
    public string Class = nameof(Transform);

    /// <summary>
    /// Of a transform <c>LocalPosition.X</c>, <c>LocalEulerAngles.Y</c>, <c>LocalScale.Z</c> and so on; of the object
    /// <c>Active</c>; of other components any public float or bool, or a part of a value such as <c>Color.A</c>; of
    /// a renderer also a value of its material, such as <c>MaterialValue._Glow</c> or <c>MaterialValue._Tint.R</c>.
    /// </summary>
    public string Property = "";
    public Keyframe[] Keys = [];

    void ICheckedContent.Check(ContentNode node)
    {
        try
        {
            CurveTrack.Locate(this);
        }
        catch (InvalidDataException error)
        {
            string field = typeof(Component).IsAssignableFrom(ContentTypes.Find(Class)) ? nameof(Property) : nameof(Class);
            throw (node.Find(field) ?? node).Error(error.Message.TrimEnd('.'));
        }
    }
}

/// <summary>The curves of a clip that belong to one channel.</summary>
internal sealed class CurveTrack(Channel channel, AnimationCurve?[] axes)
    : Track(channel, axes.Max(static axis => axis?.Keys[^1].Time ?? 0), AxesOf(channel, axes))
{
    private const int AxisCount = 3;

    internal static IEnumerable<Track> Group(ClipCurve[] curves)
    {
        var channels = new Dictionary<Channel, AnimationCurve?[]>();
        foreach (ClipCurve curve in curves)
        {
            if (curve.Keys.Length == 0 || !Array.TrueForAll(curve.Keys, static k => float.IsFinite(k.Time) && float.IsFinite(k.Value)))
                throw new InvalidDataException($"The curve of '{curve.Property}' needs keys with finite times and values.");
            (Channel channel, int axis) = Locate(curve);
            channels.TryAdd(channel, new AnimationCurve?[AxisCount]);
            channels[channel][axis] = new AnimationCurve(curve.Keys);
        }
        return channels.Select(static pair => new CurveTrack(pair.Key, pair.Value));
    }

    internal override Vector4 Sample(float time, in Vector3 restAngles, ref KeyCursor cursor)
    {
        bool isRotation = Channel.Kind == ChannelKind.Rotation;
        Vector3 value = isRotation ? restAngles : default;
        for (int i = 0; i < AxisCount; i++)
        {
            if (axes[i] is { } curve)
                value[i] = curve.Evaluate(time);
        }
        return isRotation ? Rotation.FromEuler(value).AsVector4() : new Vector4(value, 0);
    }

    /// <summary>A rotation is always moved as a whole.</summary>
    private static Vector4 AxesOf(Channel channel, AnimationCurve?[] axes) => channel.Kind == ChannelKind.Rotation
        ? Vector4.One
        : new Vector4(axes[0] is null ? 0 : 1, axes[1] is null ? 0 : 1, axes[2] is null ? 0 : 1, 0);

    internal static (Channel Channel, int Axis) Locate(ClipCurve curve)
    {
        if (curve.Class != nameof(Transform))
            return (new Channel(curve.Path, ChannelKind.Property, AnimatedProperty.Find(curve.Class, curve.Property)), 0);
        if (curve.Property.Split('.') is [var member, [>= 'X' and <= 'Z' and var axis]] && KindOf(member) is { } kind)
            return (new Channel(curve.Path, kind), axis - 'X');
        throw new InvalidDataException(
            $"Of a transform, X, Y or Z of LocalPosition, LocalEulerAngles or LocalScale can be animated, not '{curve.Property}'.");
    }

    private static ChannelKind? KindOf(string member) => member switch
    {
        nameof(Transform.LocalPosition) => ChannelKind.Position,
        nameof(Transform.LocalEulerAngles) => ChannelKind.Rotation,
        nameof(Transform.LocalScale) => ChannelKind.Scale,
        _ => null,
    };
}
