using System.Numerics;

namespace SoundEngine;

public static partial class SoundSystem
{
    internal static int ObjectCount => _player?.Soundscape.Objects.Count ?? 0;

    /// <summary>An id that is registered already stays as it is.</summary>
    public static SoundResult RegisterObject(ulong id, string name)
    {
        SoundResult result = Check(id != SoundIds.NoObject);
        if (result == SoundResult.Success)
            _player!.Soundscape.Objects.TryAdd(id, new SoundObject(id, name));
        return result;
    }

    /// <summary>What plays on the object goes on from its last place.</summary>
    public static SoundResult UnregisterObject(ulong id) => _player?.Soundscape.Objects.Remove(id) == true ? SoundResult.Success : NotFound;

    public static void UnregisterAllObjects() => _player?.Soundscape.Objects.Clear();

    public static SoundResult SetPose(ulong id, SoundPose pose) => SetPoses(id, [pose]);

    /// <summary>One sound from several directions: it is as loud as from the nearest place alone.</summary>
    public static SoundResult SetPoses(ulong id, ReadOnlySpan<SoundPose> poses)
    {
        if (FindObject(id) is not { } target)
            return NotFound;
        bool areValid = !poses.IsEmpty;
        foreach (SoundPose pose in poses)
            areValid &= pose.IsValid;
        if (!areValid)
            return SoundResult.InvalidParameter;
        target.Poses.Clear();
        target.Poses.AddRange(poses);
        return SoundResult.Success;
    }

    /// <summary>They hear every object that has no listeners of its own.</summary>
    public static SoundResult SetDefaultListeners(ReadOnlySpan<ulong> listeners)
    {
        if (!AreRegistered(listeners))
            return NotFound;
        _player!.Soundscape.DefaultListeners = [.. listeners];
        return SoundResult.Success;
    }

    public static SoundResult SetListeners(ulong emitterId, ReadOnlySpan<ulong> listeners)
    {
        if (FindObject(emitterId) is not { } emitter || !AreRegistered(listeners))
            return NotFound;
        emitter.Listeners = [.. listeners];
        return SoundResult.Success;
    }

    /// <summary>A gain from 0 to 1 on all that one listener hears of an object.</summary>
    public static SoundResult SetOutputVolume(ulong emitterId, ulong listenerId, float volume)
    {
        if (FindObject(emitterId) is not { } emitter || FindObject(listenerId) is null)
            return NotFound;
        if (volume is not (>= 0 and <= 1))
            return SoundResult.InvalidParameter;
        (emitter.OutputVolumes ??= [])[listenerId] = volume;
        return SoundResult.Success;
    }

    /// <summary>The listener for whom geometry counts, in place of the one before.</summary>
    public static SoundResult RegisterSpatialListener(ulong id)
    {
        if (FindObject(id) is null)
            return NotFound;
        _player!.Soundscape.SpatialListener = id;
        return SoundResult.Success;
    }

    public static SoundResult UnregisterSpatialListener(ulong id)
    {
        if (_player?.Soundscape.SpatialListener != id)
            return NotFound;
        _player.Soundscape.SpatialListener = SoundIds.NoObject;
        return SoundResult.Success;
    }

    /// <summary>A shape, in its own space. It has no effect without an instance.</summary>
    public static SoundResult SetGeometry(ulong id, ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles, GeometryOptions options) =>
        _player?.Soundscape.Geometry.SetShape(id, vertices, triangles, options) ?? SoundResult.NotInitialized;

    public static SoundResult RemoveGeometry(ulong id) => _player?.Soundscape.Geometry.RemoveShape(id) == true ? SoundResult.Success : NotFound;

    /// <summary>Places a shape in the world. An instance whose shape is not there does nothing.</summary>
    public static SoundResult SetGeometryInstance(ulong id, ulong geometryId, in Matrix4x4 localToWorld, GeometryInstanceOptions options) =>
        _player?.Soundscape.Geometry.SetInstance(id, geometryId, localToWorld, options) ?? SoundResult.NotInitialized;

    public static SoundResult RemoveGeometryInstance(ulong id) =>
        _player?.Soundscape.Geometry.RemoveInstance(id) == true ? SoundResult.Success : NotFound;

    internal static string NameOf(ulong id) => FindObject(id)?.Name ?? $"{id}";

    private static SoundResult NotFound => _player is null ? SoundResult.NotInitialized : SoundResult.IdNotFound;

    private static SoundObject? FindObject(ulong id) => _player?.Soundscape.Objects.GetValueOrDefault(id);

    private static bool AreRegistered(ReadOnlySpan<ulong> ids)
    {
        bool all = _player is not null;
        foreach (ulong id in ids)
            all &= FindObject(id) is not null;
        return all;
    }
}
