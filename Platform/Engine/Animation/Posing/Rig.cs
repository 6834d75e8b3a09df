using System.Numerics;

namespace Engine;

/// <summary>
/// The objects below one root that the channels of a layout mean. What is not there when the rig is made, or is destroyed
/// later, is left out.
/// </summary>
internal sealed class Rig
{
    private readonly EngineObject?[] _targets;
    private HashSet<int>? _refused;

    internal Rig(ChannelLayout layout, Transform root)
    {
        Layout = layout;
        _targets = [.. layout.Channels.Select(channel => FindTarget(root, channel))];
        Rest = new Vector4[_targets.Length];
        RestAngles = new Vector3[_targets.Length];
        Pose = new Vector4[_targets.Length];
        ReadRest();
        for (int place = 0; place < _targets.Length; place++)
            ReadRestAngles(place, Rest[place]);
    }

    internal ChannelLayout Layout { get; }

    /// <summary>The values without animation.</summary>
    internal Vector4[] Rest { get; }

    /// <summary>Those of the rotations among them, in degrees.</summary>
    internal Vector3[] RestAngles { get; }

    /// <summary>Where a pose is put together before it is written.</summary>
    internal Vector4[] Pose { get; }

    /// <summary>Takes the values that the objects have now as those without animation.</summary>
    internal void ReadRest()
    {
        for (int place = 0; place < _targets.Length; place++)
        {
            EngineObject? target = _targets[place];
            Rest[place] = target == null ? Vector4.UnitW : Layout.Kinds[place] switch
            {
                ChannelKind.Position => new Vector4(((Transform)target).LocalPosition, 0),
                ChannelKind.Rotation => ((Transform)target).LocalRotation.AsVector4(),
                ChannelKind.Scale => new Vector4(((Transform)target).LocalScale, 0),
                _ => new Vector4(Layout.Channels[place].Property!.Get(target), 0, 0, 0),
            };
        }
    }

    /// <summary>As content has written them, or else by what the rotation looks like.</summary>
    /// <param name="before">What a clip has made of the former angles, and somebody has changed since.</param>
    internal void ReadRestAngles(int place, Vector4 before)
    {
        if (Layout.Kinds[place] != ChannelKind.Rotation)
            return;
        Vector3 written = _targets[place] is Transform target ? target.WrittenAngles : default;
        RestAngles[place] = Vector4.Distance(Rotation.FromEuler(written).AsVector4(), Rest[place]) < 1e-5f
            ? written
            : PoseMaths.AnglesOf(Rest[place].AsQuaternion(), PoseMaths.AnglesOf(before.AsQuaternion(), RestAngles[place]));
    }

    /// <summary>Nothing is written any more.</summary>
    internal void LetGo() => Array.Clear(_targets);

    /// <summary>Setting a property may run callbacks.</summary>
    internal void Write(ReadOnlySpan<Vector4> pose)
    {
        for (int place = 0; place < pose.Length; place++)
            Write(place, pose[place], Layout.Axes[place]);
    }

    /// <summary>A value that is there already is not set: what stands still costs neither skinning nor layout.</summary>
    /// <param name="axes">1 for each part of the value that is written.</param>
    internal void Write(int place, Vector4 value, Vector4 axes)
    {
        EngineObject? target = _targets[place];
        if (target == null)
            return;
        ChannelKind kind = Layout.Kinds[place];
        if (kind == ChannelKind.Property)
        {
            WriteProperty(place, target, value.X);
            return;
        }

        var transform = (Transform)target;
        if (kind == ChannelKind.Rotation)
        {
            if (transform.LocalRotation != value.AsQuaternion())
                transform.LocalRotation = value.AsQuaternion();
            return;
        }
        Vector3 before = kind == ChannelKind.Position ? transform.LocalPosition : transform.LocalScale;
        Vector3 after = Vector3.ConditionalSelect(Vector3.GreaterThan(axes.AsVector3(), Vector3.Zero), value.AsVector3(), before);
        if (after == before)
            return;
        if (kind == ChannelKind.Position)
            transform.LocalPosition = after;
        else
            transform.LocalScale = after;
    }

    /// <summary>A value that the component refuses costs neither the rest of the pose nor the events, and is logged once.</summary>
    private void WriteProperty(int place, EngineObject target, float value)
    {
        AnimatedProperty property = Layout.Channels[place].Property!;
        try
        {
            if (property.Get(target) != value || property.IsUnset?.Invoke(target) == true)
                property.Set(target, value);
        }
        catch (Exception error)
        {
            if ((_refused ??= []).Add(place))
                Log.Exception(error, target);
        }
    }

    private static EngineObject? FindTarget(Transform root, Channel channel)
    {
        Transform? found = root.Find(channel.Path);
        if (found == null || channel.Property is not { } property)
            return found;
        return property.Owner == typeof(GameObject) ? found.GameObject : found.GameObject.GetComponent(property.Owner);
    }
}
