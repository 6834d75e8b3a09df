using Concentus;
using Concentus.Enums;
using SoundEngine;
using Xunit;

namespace Tests.Sound;

/// <summary>A stretch of the mix, left and right in turn.</summary>
internal sealed record Heard(float[] Frames)
{
    internal float[] Left => [.. Frames.Where(static (_, i) => i % 2 == 0)];

    internal float[] Right => [.. Frames.Where(static (_, i) => i % 2 == 1)];

    internal bool IsSilent => Array.TrueForAll(Frames, static sample => MathF.Abs(sample) < 1e-6f);

    /// <summary>The amplitude of the one tone that would have the power of both sides.</summary>
    internal float Level => float.Hypot(Left.Level(), Right.Level());

    internal float Pitch => Left.Level() >= Right.Level() ? Left.Pitch() : Right.Pitch();
}

/// <summary>Makes sound for tests, and measures it.</summary>
internal static class Samples
{
    internal const int Rate = 48000;

    /// <summary>It begins at its peak, where a start without a fade clicks most.</summary>
    internal static float[] Tone(double hertz, double seconds, float amplitude = 0.5f, int rate = Rate) =>
        [.. Enumerable.Range(0, (int)(seconds * rate)).Select(i => amplitude * (float)Math.Cos(Math.Tau * hertz * i / rate))];

    internal static float[] Interleave(float[] left, float[] right) =>
        [.. left.Zip(right).SelectMany(static frame => new[] { frame.First, frame.Second })];

    internal static byte[] Wave(float[] samples, uint channels = 1, uint rate = Rate)
    {
        var file = new MemoryStream();
        using (var writer = new WaveWriter(file, channels, rate))
            writer.Write(samples);
        return file.ToArray();
    }

    /// <summary>Mono, a page for each packet.</summary>
    internal static byte[] Opus(float[] samples)
    {
        const int packetFrames = 960;
        OpusCodecFactory.AttemptToUseNativeLibrary = false;
        using IOpusEncoder encoder = OpusCodecFactory.CreateEncoder(Rate, 1, OpusApplication.OPUS_APPLICATION_RESTRICTED_LOWDELAY);
        encoder.Complexity = 0;
        int leadIn = encoder.Lookahead;
        List<byte[]> packets = [[.. "OpusHead"u8, 1, 1, (byte)leadIn, (byte)(leadIn >> 8), .. BitConverter.GetBytes(Rate), 0, 0, 0],
            [.. "OpusTags"u8, .. new byte[8]]];
        float[] padded = [.. samples, .. new float[2 * packetFrames]];
        for (int at = 0; at < samples.Length + leadIn; at += packetFrames)
        {
            var packet = new byte[250];
            packets.Add(packet[..encoder.Encode(padded.AsSpan(at, packetFrames), packetFrames, packet, packet.Length)]);
        }
        return OggFiles.Of([.. packets.Select((packet, number) =>
            (Math.Clamp((number - 1L) * packetFrames, 0, samples.Length + leadIn), new[] { packet }))]);
    }

    /// <summary>The amplitude of a tone of the same power.</summary>
    internal static float Level(this float[] samples) => (float)Math.Sqrt(2 * samples.Average(static sample => (double)sample * sample));

    /// <summary>Hertz, from the first and the last rise through zero.</summary>
    internal static float Pitch(this float[] samples)
    {
        double[] rises = [.. Enumerable.Range(1, samples.Length - 1).Where(i => samples[i - 1] < 0 && samples[i] >= 0)
            .Select(i => i - (double)samples[i] / (samples[i] - samples[i - 1]))];
        return rises.Length < 2 ? 0 : (float)((rises.Length - 1) * Rate / (rises[^1] - rises[0]));
    }

    /// <summary>The amplitude of one pitch among others.</summary>
    internal static float LevelAt(this float[] samples, double hertz)
    {
        System.Numerics.Complex sum = 0;
        for (int i = 0; i < samples.Length; i++)
            sum += System.Numerics.Complex.FromPolarCoordinates(samples[i], Math.Tau * hertz * i / Rate);
        return (float)(2 * sum.Magnitude / samples.Length);
    }

    internal static float LargestStep(this float[] samples) => samples.Zip(samples.Skip(1), static (a, b) => MathF.Abs(b - a)).Max();

    /// <summary>From the first sample that is heard to the last.</summary>
    internal static double SecondsHeard(this float[] samples) =>
        (Array.FindLastIndex(samples, static sample => MathF.Abs(sample) > 0.01f) - Array.FindIndex(samples,
            static sample => MathF.Abs(sample) > 0.01f)) / (double)Rate;

    internal static void AssertTone(this Heard heard, float hertz, float level)
    {
        Assert.Equal(level, heard.Level, 0.01f);
        Assert.Equal(hertz, heard.Pitch, hertz / 200);
    }
}
