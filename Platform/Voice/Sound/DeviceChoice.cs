using Engine;

namespace Voice;

/// <summary>The devices of one kind as they were when the program asked.</summary>
internal sealed record DeviceList((string Name, string Id)[] Devices);

/// <summary>
/// Which microphone or speaker an engine uses, and that device while it is open. Devices come and go: a chosen one that
/// is missing gives way to the system's default. Without one that works the engine is told once, and it is tried again later.
/// A device's id is its name. Volume and mute act on this engine's sound, not on the system's settings.
/// </summary>
internal sealed class DeviceChoice<TDevice>(Func<string[]> list, Func<string?, TDevice?> open, Action tellMissing)
    where TDevice : class, ISoundDevice
{
    private const string DefaultId = "default";
    private const uint FullVolume = 255;
    private const long CheckTicks = 2 * TimeSpan.TicksPerSecond;

    /// <summary>
    /// Tries get rarer, down to this. A device that has just come may be listed before it opens; but drivers also list
    /// devices that never open, and complain on the console at each try.
    /// </summary>
    private const long LongestRetryTicks = 30 * TimeSpan.TicksPerSecond;

    /// <summary>A device that moves no samples for so many checks has gone, although it is listed.</summary>
    private const int MostIdleChecks = 3;

    /// <summary>Null for the system's default, whichever that is at the time.</summary>
    private volatile string? _chosen;

    // These belong to the engine's thread.
    private string? _openName;
    private string? _checkedChoice;
    private long _nextCheck;
    private long _retryTicks = CheckTicks;
    private int _idleChecks;
    private bool _hasMoved;
    private bool _isMissing;

    /// <summary>Only for the engine's thread.</summary>
    internal TDevice? Open { get; private set; }

    internal string Id => _chosen ?? DefaultId;

    internal uint Volume { get; private set; } = FullVolume;

    internal bool IsMuted { get; private set; }

    internal float Gain => IsMuted ? 0 : (float)Volume / FullVolume;

    /// <summary>The system's default comes first, unless there is no device at all.</summary>
    internal nint NewList(nint engine)
    {
        string[] names = list();
        var devices = new DeviceList(names.Length == 0 ? [] : [("System default", DefaultId), .. names.Select(static name => (name, name))]);
        return Handles.Add(devices, engine);
    }

    internal int Choose(string? id)
    {
        if (id != DefaultId && !list().Contains(id))
            return Result.Refused;
        _chosen = id == DefaultId ? null : id;
        return Result.Done;
    }

    /// <summary>Not following takes effect when a device is chosen.</summary>
    internal int FollowSystem(bool follows) => follows ? Choose(DefaultId) : Result.Done;

    internal int SetVolume(uint volume)
    {
        if (volume > FullVolume)
            return Result.Refused;
        Volume = volume;
        return Result.Done;
    }

    internal int Mute(bool isMuted)
    {
        IsMuted = isMuted;
        return Result.Done;
    }

    /// <summary>The open device has given or taken samples. On the engine's thread.</summary>
    internal void NoteMoving() => _hasMoved = true;

    /// <summary>Opens, changes or closes the device as is due. On the engine's thread, without the lock.</summary>
    internal void Keep(bool isNeeded)
    {
        if (!isNeeded)
        {
            Close();
            (_nextCheck, _retryTicks, _isMissing) = (0, CheckTicks, false);
            return;
        }

        string? chosen = _chosen;
        if (SteadyClock.Ticks < _nextCheck && chosen == _checkedChoice)
            return;
        _checkedChoice = chosen;

        string[] names = list();
        string? name = names.Contains(chosen) ? chosen : null;
        _idleChecks = _hasMoved ? 0 : _idleChecks + 1;
        bool isDead = Open is not null && name == _openName && (Open.IsLost || _idleChecks >= MostIdleChecks);
        if (_hasMoved && !isDead)
            (_retryTicks, _isMissing) = (CheckTicks, false);
        _hasMoved = false;
        if (isDead || names.Length == 0 || name != _openName)
            Close();

        // A dead one stays closed for a while: the sound system can start anew only when nobody has a device open.
        if (!isDead && names.Length > 0 && Open is null)
            (Open, _openName, _idleChecks) = (open(name), name, 0);
        if (Open is null && !_isMissing)
            tellMissing();
        _isMissing |= Open is null;

        bool hasFailed = Open is null && names.Length > 0;
        _nextCheck = SteadyClock.Ticks + (hasFailed ? _retryTicks : CheckTicks);
        if (hasFailed)
            _retryTicks = Math.Min(2 * _retryTicks, LongestRetryTicks);
    }

    internal void Close()
    {
        Open?.Dispose();
        Open = null;
    }
}
