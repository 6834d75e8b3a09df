namespace Voice;

/// <summary>Mixes the voices of all rooms for the speaker, or for the program when it pulls them in its place.</summary>
internal sealed class Playback(List<Room> rooms, ISoundDevices devices, Action<int> warn)
{
    private readonly float[] _block = new float[2 * Samples.PerMillisecond];
    private ISpeaker? _filledSpeaker;
    private int _unpulled;
    private RateConverter _converter;
    private volatile bool _isExternal;

    internal DeviceChoice<ISpeaker> Device { get; } = new(devices.ListSpeakers, devices.OpenSpeaker, () => warn(Result.NoSpeaker));

    internal Volume Volume { get; } = new();

    internal bool IsExternal => _isExternal;

    internal int UseExternal(bool isExternal)
    {
        _isExternal = isExternal;
        _unpulled = 0;
        return Result.Done;
    }

    /// <summary>Fills all of it, with silence where nobody speaks. Two channels are the same.</summary>
    internal void Pull(Span<short> samples, int rate, int channels)
    {
        for (int i = 0; i < samples.Length; i += channels)
        {
            while (_converter.NeedsSample)
            {
                if (_unpulled == 0)
                {
                    MixBlock(Volume.Gain);
                    _unpulled = _block.Length;
                }
                _converter.Put(_block[^_unpulled--]);
            }
            samples.Slice(i, channels).Fill(Samples.ToWhole(_converter.Take(Samples.Rate, rate)));
        }
    }

    internal void FillDevice()
    {
        if (_isExternal || Device.Open is not { } speaker)
            return;
        int wanted = speaker.Wanted;
        if (wanted > 0 && ReferenceEquals(speaker, _filledSpeaker)) // a new one wants its first samples even if it is dead
            Device.NoteMoving();
        _filledSpeaker = speaker;
        for (; wanted > 0; wanted -= _block.Length)
        {
            MixBlock(Volume.Gain * Device.Gain);
            speaker.Write(_block);
        }
    }

    /// <summary>On the engine's thread, without the lock.</summary>
    internal void KeepDevice(bool isNeeded) => Device.Keep(isNeeded && !_isExternal);

    private void MixBlock(float gain)
    {
        Array.Clear(_block);
        foreach (Room room in rooms)
            room.AddVoicesTo(_block);
        foreach (ref float sample in _block.AsSpan())
            sample = Math.Clamp(sample * gain, -1, 1);
    }
}
