using System.Diagnostics;
using System.Runtime.InteropServices;
using Tests.Rendering;
using Tests.Sound;
using Xunit;

namespace Tests.Battle;

/// <summary>
/// The player itself, without a person: from the launch through the login into a battle. It takes a while, so it runs only
/// when it is asked for, as CI does: <c>./test --explicit only</c>.
/// </summary>
public sealed class WholeGameTests : IDisposable
{
    private const int Seconds = 16;
    private static readonly Engine.Rect FrameRateLabel = new(56, 20, 104, 26);
    private readonly string _folder = Directory.CreateTempSubdirectory("whole-game").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory(Explicit = true)]
    [InlineData(0, "lowest")]
    [InlineData(4, "highest")]
    public async Task The_game_is_seen_and_heard_without_an_error(int level, string name)
    {
        string picture = Path.Combine(_folder, "last.png"), sound = Path.Combine(_folder, "heard.wav");
        string log = await Play(exitCode: 0, "--offscreen", "--size", "640x360", "--frames", "5000", "--step", "0.05",
            "--game", $"level={level}", "--game", $"seconds={Seconds}", "--screenshot", picture, "--sound", sound);
        Assert.Contains("Logged in; the zone is", log);
        Assert.Contains("Shader warmup finished!", log);
        Assert.DoesNotContain(log.Split('\n'), line => line.StartsWith("error", StringComparison.Ordinal));
        PictureComparison.AssertLike(picture, $"game-{name}", ignored: FrameRateLabel);

        // The teams meet on the bridge after eleven seconds. A blow is far sharper than anything that sounds before.
        float[] battle = ReadLeft(sound)[^(Seconds * Samples.Rate)..];
        float[][] seconds = [.. battle.Chunk(Samples.Rate)];
        Assert.All(seconds, second => Assert.InRange(second.Level(), 0.05f, 0.4f));
        Assert.Contains(seconds[..8].Select(second => second.Pitch()), pitch => MathF.Abs(pitch - seconds[0].Pitch()) > 20);
        Assert.InRange(seconds[..10].Max(Sharpness), 0, 0.02f);
        Assert.InRange(seconds[12..].Count(second => Sharpness(second) > 0.04f), 3, 4);
    }

    [Fact(Explicit = true)]
    public async Task A_run_in_which_no_battle_begins_fails_and_says_what_it_waited_for() => Assert.Contains(
        "No battle has begun. The last state: The platform has not answered the login yet.",
        await Play(exitCode: 4, "--offscreen", "--size", "160x90", "--frames", "80", "--step", "0.3",
            "--screenshot", Path.Combine(_folder, "last.png"), "--device", "silent=requestLogin"));

    private static async Task<string> Play(int exitCode, params string[] options)
    {
        string player = Path.Combine(AppContext.BaseDirectory, "..", "..", "Player", "release", "Player.dll");
        using Process game = Process.Start(new ProcessStartInfo("dotnet", [player, .. options]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        string log = string.Concat(await Task.WhenAll(game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync()));
        await game.WaitForExitAsync();
        Assert.True(game.ExitCode == exitCode, log);
        return log;
    }

    private static float[] ReadLeft(string file)
    {
        const int headerBytes = 44;
        short[] frames = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file).AsSpan(headerBytes)).ToArray();
        return [.. frames.Where(static (_, i) => i % 2 == 0).Select(static sample => sample / 32768f)];
    }

    /// <summary>The level of the steps from one sample to the next, in the hundredth of a second in which it is highest.</summary>
    private static float Sharpness(float[] samples) =>
        samples.Zip(samples.Skip(1), static (a, b) => b - a).Chunk(Samples.Rate / 100).Max(static steps => steps.Level());
}
