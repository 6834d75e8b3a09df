namespace Tulk.Audio;

/// <param name="AudioSamples">From -1 to 1, the channels of each frame in turn.</param>
public sealed record FloatPCMAudio(float[] AudioSamples, uint ChannelCount, uint SampleRate)
{
    /// <summary>A last frame that is cut counts when more than half of it is there; at exactly half the even count wins.</summary>
    internal static int CountFrames(int samples, uint channelCount)
    {
        (int whole, int rest) = Math.DivRem(samples, (int)channelCount);
        return 2L * rest > channelCount || 2L * rest == channelCount && whole % 2 == 1 ? whole + 1 : whole;
    }
}
