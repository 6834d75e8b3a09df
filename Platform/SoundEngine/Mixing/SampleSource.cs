namespace SoundEngine;

/// <summary>Where a voice takes its samples from. Made on the main thread, then used by the audio thread alone.</summary>
internal abstract class SampleSource
{
    /// <summary>Far above full scale, and far below what would overflow in a sum.</summary>
    private const float Loudest = 16;

    internal int Rate { get; private protected set; } = Mixer.Rate;

    internal bool IsStereo { get; private protected set; }

    /// <summary>Frames since the source's beginning; the rounds of a loop add up.</summary>
    internal long Position { get; private protected set; }

    /// <summary>Samples from outside can be anything, and one that is no number would spoil the whole mix.</summary>
    internal static float Tame(float sample) => float.IsFinite(sample) ? Math.Clamp(sample, -Loudest, Loudest) : 0;

    /// <summary>Before the first read. Rate and channels are settled afterwards.</summary>
    internal virtual void Open()
    {
    }

    /// <summary>False while the frames are still being decoded.</summary>
    internal virtual bool CanRead(int frames) => true;

    /// <summary>For a mix that is in no hurry, and has to come out the same each time. Main thread.</summary>
    internal virtual void WaitUntilDecoded()
    {
    }

    /// <summary>Answers the frames written; fewer than asked for mean the end. A mono source leaves the right side alone.</summary>
    internal abstract int Read(Span<float> left, Span<float> right);

    /// <summary>Sources that are fed as they play stay where they are.</summary>
    internal virtual void Seek(long frame)
    {
    }
}
