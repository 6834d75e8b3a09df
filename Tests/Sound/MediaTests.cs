/*
 * Feeds wav, Vorbis and Opus files to the readers, sound or deliberately bent, and checks the
 * samples or the refusal. Most files are made by taking real ones apart into pages and packets and
 * putting them together with other positions, sizes or contents. SoundData.Read judges a file at
 * once, but the samples of an ogg are complete only when its Decoding task has ended, so tests
 * await that before they compare.
 */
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
        // Puts a chunk of odd length before the samples. Its one byte is followed by a filler byte
        // that its size does not count, and a reader that forgets it would look for the next chunk
        // one byte too early.
        SoundData data = SoundData.Read([.. head[..36], .. "odd "u8, 1, 0, 0, 0, 9, 0, .. head[36..], .. samples]);
        Assert.Equal((left, right), (Assert.Single(data.Left), Assert.Single(data.Right!)));
    }

    [Theory]
    [InlineData(0xFFFFFFFF, 0xFFFFFFFF)]
    [InlineData(0x7FFFF024u, 0x7FFFF000u)]
    [InlineData(36u, 0u)]
    public void A_wav_that_was_written_to_a_pipe_lasts_to_the_files_end(uint fileSize, uint dataSize)
    {
        byte[] whole = Samples.Wave(Samples.Tone(440, 0.01));
        // Replaces only the two size fields, at 4 and 40. A writer that cannot go back leaves them
        // at a limit or at the sizes of an empty file, 36 and 0, so the real length of the file
        // has to decide.
        byte[] piped = [.. whole[..4], .. BitConverter.GetBytes(fileSize), .. whole[8..40], .. BitConverter.GetBytes(dataSize), .. whole[44..]];
        Assert.Equal(SoundData.Read(whole).Left, SoundData.Read(piped).Left);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 100)]
    [InlineData(false, 10_000_000_000)] // a recording of a stream that had run for days
    [InlineData(false, -300)] // an editor has cut off the start
    [InlineData(true, 100)]
    [InlineData(true, 10_000_000_000)]
    public async Task An_ogg_whose_positions_do_not_begin_at_0_has_what_it_holds_from_0_on(bool isOpus, long start)
    {
        var pages = OggFiles.PagesOf(isOpus ? Samples.Opus(Samples.Tone(440, 0.31)) : OggFiles.Vorbis);
        SoundData whole = SoundData.Read(OggFiles.Of(pages));
        // Pages at position 0 hold the headers and stay; only those with sound are moved.
        SoundData moved = SoundData.Read(OggFiles.Of([.. pages.Select(page => page.Position > 0 ? (page.Position + start, page.Packets) : page)]));
        await Task.WhenAll(whole.Decoding, moved.Decoding);
        // Only for Vorbis is the last position the length. Opus positions also count the frames
        // that a decoder drops at the start.
        Assert.True(isOpus || whole.Frames == pages[^1].Position);
        // With -300 the first 300 frames are missing, so the rest of the whole file is expected.
        // With a start above 0 nothing is missing.
        Assert.Equal(whole.Left[(int)Math.Max(-start, 0)..], moved.Left);
    }

    [Theory]
    [InlineData(true, "", "a packet is empty")]
    [InlineData(true, "FF06", "bytes are too few")] // 120 ms of nothing
    [InlineData(false, "", "0 frames")]
    [InlineData(false, "0E", "bytes are too few")]
    public void A_small_ogg_that_would_last_for_ages_is_refused(bool isOpus, string packet, string reason)
    {
        // 150 pages of 255 packets make 38,250. At 120 ms each that would be over 76 minutes of
        // Opus from a file of very few bytes.
        byte[] file = Repeated(isOpus, packet, pages: 150);
        Assert.Contains(reason, Assert.Throws<InvalidDataException>(() => SoundData.Read(file)).Message);
    }

    /// <summary>
    /// The shorter sound is the one refused. 20 * 255 * 1024 frames at 8 bytes, a float for each of
    /// two sides, take 42 MB, while 150 pages take 313. Time plays no part.
    /// </summary>
    [Theory]
    [InlineData(8000, 20, true)] // eleven minutes of silence, in 42 MB
    [InlineData(384000, 150, false)] // under two minutes, in 313 MB
    public void A_quiet_ogg_is_judged_by_the_memory_that_it_takes(int rate, int pages, bool isRead)
    {
        OggStream stream = OggStream.Read(Repeated(isOpus: false, "0E", pages));
        BitConverter.GetBytes(rate).CopyTo(stream.Packets[0], 12);
        Assert.Equal(isRead ? null : typeof(InvalidDataException), Record.Exception(() => VorbisFileReader.Read(stream))?.GetType());
    }

    [Fact]
    public async Task Vorbis_that_ends_several_packets_before_its_last_is_trimmed()
    {
        var pages = OggFiles.PagesOf(OggFiles.Vorbis);
        // The last page claims to end at frame 10 but holds five packets, so whole packets must be
        // dropped and not just the tail of the last.
        SoundData whole = SoundData.Read(OggFiles.Vorbis), trimmed = SoundData.Read(OggFiles.Of(pages[0], pages[1], (10, pages[2].Packets[..5])));
        // The time limit turns a decoder that waits for ever into a failure.
        await Task.WhenAll(whole.Decoding, trimmed.Decoding).WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken);
        Assert.Equal(whole.Left[..10], trimmed.Left);
    }

    [Fact]
    public void Vorbis_of_six_channels_is_refused()
    {
        var pages = OggFiles.PagesOf(OggFiles.Vorbis);
        // The channel count is byte 11 of the first Vorbis header. The file is built after the
        // change, so it is refused for its channels and not as damaged.
        pages[0].Packets[0][11] = 6;
        Assert.Contains("one or two channels", Assert.Throws<InvalidDataException>(() => SoundData.Read(OggFiles.Of(pages))).Message);
    }

    [Fact]
    public async Task Opus_comes_back_with_its_length_and_in_step()
    {
        float[] tone = Samples.Tone(440, 0.31);
        SoundData data = SoundData.Read(Samples.Opus(tone));
        await data.Decoding;
        Assert.Equal((tone.Length, null), (data.Frames, data.Error));
        // Opus does not give back the exact samples, so the difference is measured. A shift of a
        // few frames would raise it above 0.05. A thousand frames at each end are left out.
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
                // The cut always takes at least one byte, since the random length stays below the
                // whole.
                Assert.Throws<InvalidDataException>(() => SoundData.Read(whole[..random.Next(whole.Length)]));
                byte[] changed = [.. whole];
                // The mask is never 0, so the byte really changes.
                changed[random.Next(whole.Length)] ^= (byte)random.Next(1, 256);
                Exception? refusal = await Record.ExceptionAsync(() => SoundData.Read(changed).Decoding);
                // A wav has no checksum and may play with a wrong byte. Both ogg files must be
                // refused, and always with InvalidDataException.
                Assert.True(refusal is InvalidDataException || refusal is null && whole == wave, refusal?.ToString() ?? "no checksum has failed");
            }
        }
    }

    /// <summary>Real headers, then pages of one packet 255 times.</summary>
    private static byte[] Repeated(bool isOpus, string packet, int pages)
    {
        var headers = OggFiles.PagesOf(isOpus ? Samples.Opus([0]) : OggFiles.Vorbis).TakeWhile(static page => page.Position == 0);
        byte[][] packets = [.. Enumerable.Repeat(Convert.FromHexString(packet), 255)];
        // Positions run on from page to page and match the frames that the packets claim, so a
        // refusal does not come from a contradiction between them.
        return OggFiles.Of([.. headers, .. Enumerable.Range(1, pages).Select(page => (page * 255L * (isOpus ? 5760 : 1024), packets))]);
    }
}
