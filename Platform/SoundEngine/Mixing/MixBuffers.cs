namespace SoundEngine;

/// <summary>The audio thread's working memory, which the voices use one after the other.</summary>
internal sealed class MixBuffers
{
    private const int SourceFrames = Resampler.Overlap + Mixer.BlockFrames * Resampler.LargestStep + 1;

    /// <summary>A voice's samples at their own rate.</summary>
    internal readonly float[] SourceLeft = new float[SourceFrames], SourceRight = new float[SourceFrames];

    /// <summary>The same at the mixer's rate.</summary>
    internal readonly float[] VoiceLeft = new float[Mixer.BlockFrames], VoiceRight = new float[Mixer.BlockFrames];

    internal readonly float[] SumLeft = new float[Mixer.BlockFrames], SumRight = new float[Mixer.BlockFrames];
}
