namespace Voice;

/// <summary>The microphones and speakers of a machine, by name; null is the system's default. One channel at 48 kHz.</summary>
internal interface ISoundDevices
{
    string[] ListMicrophones();

    string[] ListSpeakers();

    /// <summary>Null when it cannot be opened.</summary>
    IMicrophone? OpenMicrophone(string? name);

    /// <inheritdoc cref="OpenMicrophone"/>
    ISpeaker? OpenSpeaker(string? name);
}

internal interface ISoundDevice : IDisposable
{
    /// <summary>It has gone while it was open, and nothing has taken its place. It may still move samples.</summary>
    bool IsLost => false;
}

internal interface IMicrophone : ISoundDevice
{
    /// <summary>Takes what has been heard since the last time, as far as it fits, and answers the count. Never waits.</summary>
    int Read(Span<float> samples);
}

internal interface ISpeaker : ISoundDevice
{
    /// <summary>The samples that it needs now to go on playing.</summary>
    int Wanted { get; }

    void Write(ReadOnlySpan<float> samples);
}
