/*
 * Follows a WebP film from its encoded bytes to the pixels of a texture, a render texture or the
 * screen. The film is encoded once from ColorAt, and PixelsOf derives the expected bytes from the
 * same function, so no picture files are needed. Each test gets its own content folder with the
 * film in it and steps time with MainLoop.RunFrame. One test drives the player by the script's
 * call ids and handles, the others use the engine's objects directly.
 */
using Engine;
using Engine.Rendering;
using Game.Client;
using SkiaSharp;
using Tests.Assets;
using Tests.Harness;
using Tests.Rendering;
using Tests.RenderPipeline;
using Tulk;
using Tulk.Impl;
using Xunit;

namespace Tests.Media;

public sealed class VideoTests : ScriptTest
{
    private const int Size = 16;

    /// <summary>Milliseconds; together one second.</summary>
    private static readonly int[] Durations = [100, 300, 20, 80, 150, 50, 200, 100];
    /// <summary>
    /// Must stay below Durations: static fields are set in the order of the text, and Encode reads
    /// the durations.
    /// </summary>
    private static readonly byte[] Film = Encode(ColorAt);

    private readonly GraphicsThread _graphics;
    private readonly ContentFolder _content = new();

    public VideoTests(GraphicsThread graphics)
        : base(start: false)
    {
        _graphics = graphics;
        _content.AddFile("film.webp", Film);
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    [InlineData(3.1f)] // passes over frames that later ones build on, also around the loop's end
    public void Shows_the_right_frame_at_every_time_of_a_loop(float rate)
    {
        (VideoPlayer player, Material material) = PlayerOnRenderer();
        // Makes sure that the encoder left at least one frame that builds on another; without one,
        // skipping frames would be no test of the decoder.
        Assert.Contains(Enumerable.Range(0, Durations.Length), frame => player.Clip!.BuiltOn(frame) >= 0);
        player.IsLooping = true;
        player.Play();
        // Covers three loops. At 3.1 steps a second the frames shown are 0, 1, 4, 7 and then 1 of
        // the next loop, so several are passed over.
        for (int step = 0; step < 3 * rate; step++)
        {
            // The small offset settles the times that fall on a border: at rate 20, step 2 is at
            // 100 ms, where frame 0 ends, and 100.005 picks frame 1.
            double millisecond = (step * 1000.0 / rate + 0.005) % 1000;
            int frame = Enumerable.Range(0, Durations.Length).First(i => Durations.Take(i + 1).Sum() > millisecond);
            Assert.Equal(PixelsOf(frame), ((Texture2D)material.MainTexture!).GetRawData().ToArray());
            MainLoop.RunFrame(1 / rate);
        }
    }

    [Fact]
    public void What_moves_over_a_clear_ground_leaves_no_trail_in_any_order_of_frames()
    {
        // The fixed seed gives the same places and jumps on each run.
        var random = new Random(1);
        (int X, int Y)[] places = [.. Durations.Select((_, frame) => (frame * 3 % 14, random.Next(14)))];
        _content.AddFile("sprite.webp", Encode((frame, x, y) => Covers(frame, x, y) ? SKColors.Red : SKColors.Empty));
        using var decoder = new VideoDecoder(_content.Load<VideoClip>("sprite"));
        for (int jump = 0; jump < 200; jump++)
        {
            // The jumps go forwards, backwards or to the same frame, so the decoder can't rely on
            // having just shown the one before.
            int frame = random.Next(places.Length);
            Assert.True(decoder.MoveTo(frame));
            // Only coverage is compared, by alpha. The texture's rows start at the bottom and
            // Covers counts from the top, hence the flip of the row.
            Assert.Equal(
                Enumerable.Range(0, Size * Size).Select(i => Covers(frame, i % Size, Size - 1 - i / Size)),
                decoder.Texture.GetRawData().ToArray().Chunk(4).Select(static pixel => pixel[3] > 0));
        }

        // The corner pixel is covered in each frame, the 3 x 3 block moves. The cast turns a
        // negative distance into a huge number, so one comparison tests for 0 to 2; places up to
        // 13 keep the block inside the 16 pixels.
        bool Covers(int frame, int x, int y) => x + y == 0 || (uint)(x - places[frame].X) < 3 && (uint)(y - places[frame].Y) < 3;
    }

    [Fact]
    public void The_script_plays_pauses_and_stops_it_in_a_render_texture() => _graphics.Run(() =>
    {
        Assert.True(ManagedInvokeBridge.Setup()); // here, since the bridge belongs to the thread that sets it up
        var player = new GameObject("player").AddComponent<VideoPlayer>()!;
        RenderTexture screen = player.TargetTexture = new RenderTexture(Size, Size, 0, GraphicsFormat.Rgba8Srgb);
        int handle = HandleOf(player);
        // Without a clip, Play must leave the player idle.
        Send(MethodSigCS.VideoPlayer_Play, handle);
        Assert.Equal((Twin.None, false), (ClipOf(handle), player.IsPlaying));

        LongPtr clip = _content.Load<VideoClip>("film").ToNativePointer();
        Call.To(MethodSigCS.VideoPlayer_SetVideoClip).With(handle).With(HandleOf(clip)).Send();
        // Handle 0 does not clear the clip, as the next check shows.
        Call.To(MethodSigCS.VideoPlayer_SetVideoClip).With(handle).With(0).Send();
        Assert.True(clip == ClipOf(handle));

        Send(MethodSigCS.VideoPlayer_Play, handle);
        // Frame 3 lasts from 420 to 500 ms. The pause then holds it for two seconds, however many
        // frames run.
        AssertAfter(0.45f, frame: 3);
        Send(MethodSigCS.VideoPlayer_Pause, handle);
        AssertAfter(2, frame: 3);
        Send(MethodSigCS.VideoPlayer_Play, handle);
        // Half a second at half speed adds 0.25 s to the 0.45 s already played. That makes 0.7 s,
        // where frame 5 ends and frame 6 begins.
        Time.TimeScale = 0.5f;
        AssertAfter(0.5f, frame: 6);
        Time.TimeScale = 1;
        // Runs past the film's end. Without looping the last frame stays on the screen and playing
        // ends; the next Play starts over, so 0.15 s later frame 1 is seen.
        AssertAfter(1, frame: 7);
        Assert.False(player.IsPlaying);
        Send(MethodSigCS.VideoPlayer_Play, handle);
        AssertAfter(0.15f, frame: 1);
        Send(MethodSigCS.VideoPlayer_Stop, handle);
        // Stop clears the target to zero and rewinds, so the next Play shows frame 0 at once.
        Assert.All(Pictures.Read<byte>(screen), static value => Assert.Equal(0, value));
        Send(MethodSigCS.VideoPlayer_Play, handle);
        AssertAfter(0, frame: 0);

        EngineObject.DestroyImmediate(player);
        Assert.Equal(Twin.None, ClipOf(handle));
        // Neither handle 0 nor that of the destroyed player may throw; a single error is left in
        // the log.
        Send(MethodSigCS.VideoPlayer_Play, 0);
        Send(MethodSigCS.VideoPlayer_Play, handle);
        Assert.Single(TakeErrors());
        EngineObject.DestroyImmediate(screen);
        ManagedInvokeBridge.Release(skip_script_release: false);

        void AssertAfter(float seconds, int frame)
        {
            // The time is split into ten frames; with 0 seconds they still run, but the film stays
            // where it is.
            for (int step = 0; step < 10; step++)
                MainLoop.RunFrame(seconds / 10);
            Assert.All(PixelsOf(frame).Zip(Pictures.Read<byte>(screen)), static pair => Assert.InRange(pair.First - pair.Second, -1, 1));
        }
    });

    [Theory]
    [InlineData("disabled")]
    [InlineData("destroyed")]
    [InlineData("clip unloaded")]
    [InlineData("picture destroyed")]
    public void However_it_ends_the_material_gets_its_own_texture_back(string how)
    {
        (VideoPlayer player, Material material) = PlayerOnRenderer();
        // Set before Play, because this is the texture that has to come back. What the material
        // holds after Play is the player's own picture.
        Texture own = material.MainTexture = new Texture2D(1, 1);
        player.Play();
        Texture picture = material.MainTexture!;
        if (how == "disabled")
            player.Enabled = false;
        else
            EngineObject.DestroyImmediate(how switch { "destroyed" => player, "clip unloaded" => player.Clip, _ => picture });
        // Gives the player a frame to notice that its clip or picture is gone.
        MainLoop.RunFrame(0.2f);
        // The reference in picture is still set; it compares equal to null because the engine
        // treats a destroyed object so.
        Assert.Equal((own, true, false), (material.MainTexture, picture == null, player.IsPlaying));
        EngineObject.DestroyImmediate(own);
    }

    [Fact]
    public void A_player_from_content_is_seen_on_its_renderer() => _graphics.Run(() =>
    {
        _content.AddFile("screen.material", """{ "shader": "Drovan/Unlit" }"""u8);
        _content.AddFile("cinema.template", """
            { "components": [ { "class": "MeshFilter" }, { "class": "MeshRenderer", "SharedMaterial": "screen" },
              { "class": "VideoPlayer", "Clip": "film", "PlayOnEnable": true } ] }
            """u8);
        GameObject cinema = EngineObject.Instantiate(_content.Load<GameObject>("cinema"));
        cinema.GetComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Quad);
        cinema.Transform.Position = new System.Numerics.Vector3(0, 0, 0.8f);
        AssetSystem.Open(Path.Combine(AppContext.BaseDirectory, "Assets"));
        using var pipeline = new PipelineHarness(Size, Size);
        pipeline.Make<Camera>();
        // The next to last pixel is in column 14 of the last row. The film's columns 14 and 15
        // turn red only in frame 7, as 14 / 2 = 7, so blue must become red once the whole second
        // has run.
        Color32 first = PipelineHarness.Draw()[^2];
        for (int step = 0; step < 10; step++)
            MainLoop.RunFrame(0.1f);
        Color32 last = PipelineHarness.Draw()[^2];
        Assert.True(first.B > first.R + 50 && last.R > last.B + 50, $"{first}, then {last}");
    });

    [Theory]
    [InlineData(0, "no WebP")]
    [InlineData(-30, "cut off")]
    public void A_broken_file_fails_its_load(int length, string reason)
    {
        // A negative length drops that many bytes from the end: -30 keeps the header but loses the
        // tail, 0 leaves an empty file.
        _content.AddFile("broken.webp", Film.AsSpan(0, length < 0 ? Film.Length + length : length));
        Assert.Contains(reason, Assert.Throws<AssetLoadException>(() => _content.Load<VideoClip>("broken")).Message);
    }

    private static void Send(MethodSigCS id, int player) => Call.To(id).With(player).Send();

    private static Twin ClipOf(int player) => Call.To(MethodSigCS.VideoPlayer_GetVideoClip).With(player).Send().Read<Twin>();

    /// <summary>Each frame adds a red block to the blue picture's upper half, further right than the one before.</summary>
    private static SKColor ColorAt(int frame, int x, int rowFromTop) =>
        rowFromTop < Size / 2 && x / 2 <= frame ? new SKColor((byte)(180 + 5 * (x / 2)), 40, 20) : new SKColor(20, (byte)(8 * rowFromTop), 200);

    /// <summary>Rows from the bottom up.</summary>
    private static byte[] PixelsOf(int frame) => [.. Enumerable.Range(0, Size * Size)
        .Select(i => ColorAt(frame, i % Size, Size - 1 - i / Size))
        .SelectMany(static color => new[] { color.Red, color.Green, color.Blue, color.Alpha })];

    /// <summary>
    /// Calls colorAt with rows from the top, as the bitmap stores them. Lossless compression lets
    /// the tests compare exact bytes. The bitmaps are disposed only after encoding, since the
    /// frames refer to them.
    /// </summary>
    private static byte[] Encode(Func<int, int, int, SKColor> colorAt)
    {
        SKBitmap[] pictures = [.. Durations.Select((_, frame) => new SKBitmap(Size, Size)
        {
            Pixels = [.. Enumerable.Range(0, Size * Size).Select(i => colorAt(frame, i % Size, i / Size))],
        })];
        SKWebpEncoderFrame[] frames = [.. pictures.Select(static (picture, i) => new SKWebpEncoderFrame(picture, TimeSpan.FromMilliseconds(Durations[i])))];
        using SKData file = SKWebpEncoder.EncodeAnimated(frames, new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossless, 50))!;
        Array.ForEach(pictures, static picture => picture.Dispose());
        return file.ToArray();
    }

    private (VideoPlayer, Material) PlayerOnRenderer()
    {
        _content.AddFile("plain.material", """{ "shader": "Drovan/Unlit" }"""u8);
        var cinema = new GameObject("cinema", typeof(MeshRenderer), typeof(VideoPlayer));
        Renderer renderer = cinema.GetComponent<MeshRenderer>()!;
        renderer.SharedMaterial = _content.Load<Material>("plain");
        VideoPlayer player = cinema.GetComponent<VideoPlayer>()!;
        player.Clip = _content.Load<VideoClip>("film");
        return (player, renderer.Material!);
    }
}
