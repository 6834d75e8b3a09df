using Engine;

namespace Voice;

/// <summary>Cuts what the microphone hears, or what the program pushes in its place, into frames for the rooms that speak.</summary>
internal sealed class Capture(List<Room> rooms, ISoundDevices devices, Action<int> warn)
{
    private readonly short[] _frame = new short[Samples.PerFrame];
    private readonly float[] _heard = new float[Samples.PerFrame];
    private int _filled;
    private RateConverter _converter;
    private volatile bool _isExternal;
    private bool _isMuted;
    private bool _lacksPermission;

    internal DeviceChoice<IMicrophone> Device { get; } = new(devices.ListMicrophones, devices.OpenMicrophone, () => warn(Result.NoMicrophone));

    internal Volume Volume { get; } = new();

    internal int Mute(bool isMuted)
    {
        _isMuted = isMuted;
        return Result.Done;
    }

    internal int UseExternal(bool isExternal)
    {
        _isExternal = isExternal;
        return Result.Done;
    }

    /// <summary>Takes any amount; two channels are mixed into one.</summary>
    internal int Push(ReadOnlySpan<short> samples, int rate, int channels, bool isSilent)
    {
        if (!_isExternal)
            return Result.Refused;
        for (int i = 0; i < samples.Length; i += channels)
        {
            while (!_converter.NeedsSample)
                Add(_converter.Take(rate, Samples.Rate));
            _converter.Put(isSilent ? 0 : (Samples.FromWhole(samples[i]) + Samples.FromWhole(samples[i + channels - 1])) / 2);
        }
        return Result.Done;
    }

    internal void ReadDevice()
    {
        if (!IsAnyRoomSpeaking())
            _filled = 0; // the rest of a frame would be heard when the microphone is next switched on
        while (!_isExternal && Device.Open?.Read(_heard) is > 0 and int count)
        {
            Device.NoteMoving();
            foreach (float sample in _heard.AsSpan(0, count))
                Add(sample * Device.Gain);
        }
    }

    /// <summary>The microphone is open only while it is needed and allowed. On the engine's thread, without the lock.</summary>
    internal void KeepDevice(bool isNeeded)
    {
        isNeeded &= !_isExternal;
        bool lacksPermission = isNeeded && !Permissions.IsGranted(Permissions.Microphone);
        if (lacksPermission && !_lacksPermission)
            warn(Result.NoMicrophonePermission);
        _lacksPermission = lacksPermission;
        Device.Keep(isNeeded && !lacksPermission);
    }

    private bool IsAnyRoomSpeaking() => rooms.Exists(static room => room.IsSpeaking);

    private void Add(float sample)
    {
        if (_filled == 0 && !IsAnyRoomSpeaking())
            return;
        _frame[_filled++] = _isMuted ? (short)0 : Samples.ToWhole(sample * Volume.Gain);
        if (_filled < _frame.Length)
            return;
        _filled = 0;
        foreach (Room room in rooms)
            room.Speak(_frame);
    }
}
