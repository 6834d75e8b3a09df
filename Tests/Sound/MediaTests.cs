using SoundEngine;
using Xunit;

namespace Tests.Sound;

public sealed class MediaTests
{
    [Theory]
    [InlineData(1, 8, "40C0", -0.5f, 0.5f)]
    [InlineData(1, 16, "00C00040", -0.5f, 0.5f)]
    [InlineData(1, 24, "0000C0000040", -0.5f, 0.5f)]
    [InlineData(1, 32, "000000C000000040", -0.5f, 0.5f)]
    [InlineData(3, 32, "000000BF0000C07F", -0.5f, 0)] // the second is no number
    public void Reads_every_kind_of_wav_samples(byte kind, byte bits, string frame, float left, float right)
    {
        byte[] samples = Convert.FromHexString(frame), head = Samples.Wave([], channels: 2);
        (head[20], head[34], head[40]) = (kind, bits, (byte)samples.Length);
        SoundData data = SoundData.Read([.. head[..36], .. "odd "u8, 1, 0, 0, 0, 9, 0, .. head[36..], .. samples]);
        Assert.Equal((left, right), (Assert.Single(data.Left), Assert.Single(data.Right!)));
    }

    [Fact]
    public async Task Opus_comes_back_with_its_length_and_in_step()
    {
        float[] tone = Samples.Tone(440, 0.31);
        SoundData data = SoundData.Read(Samples.Opus(tone));
        await data.Decoding;
        Assert.Equal((tone.Length, null), (data.Frames, data.Error));
        Assert.InRange(data.Left.Zip(tone, static (a, b) => a - b).ToArray()[1000..^1000].Level(), 0, 0.05f);
    }

    [Fact]
    public async Task Damaged_files_are_refused_or_played_but_raise_nothing_else()
    {
        var random = new Random(5);
        byte[] vorbis = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "StreamingAssets/Audio/Media/click.wem"));
        byte[] wave = Samples.Wave(Samples.Tone(440, 0.001));
        foreach (byte[] whole in (byte[][])[vorbis, Samples.Opus(Samples.Tone(440, 0.1)), wave])
        {
            for (int round = 0; round < 300; round++)
            {
                Assert.Throws<InvalidDataException>(() => SoundData.Read(whole[..random.Next(whole.Length)]));
                byte[] changed = [.. whole];
                changed[random.Next(whole.Length)] ^= (byte)random.Next(1, 256);
                Exception? refusal = await Record.ExceptionAsync(() => SoundData.Read(changed).Decoding);
                Assert.True(refusal is InvalidDataException || refusal is null && whole == wave, refusal?.ToString() ?? "no checksum has failed");
            }
        }
    }
}
