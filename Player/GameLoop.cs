using System.Diagnostics;
using Engine;

namespace Player;

/// <summary>Runs frames until the game, its window or the command line ends them.</summary>
internal sealed class GameLoop(PlayerOptions options, InputScript? input, GameWindow window)
{
    /// <summary>How often a game that was put aside looks whether it is wanted again.</summary>
    private static readonly TimeSpan PausedTurn = TimeSpan.FromMilliseconds(50);

    private readonly FramePacer _pacer = new();

    /// <summary>False when the game could not start.</summary>
    internal bool Run(LaunchScene scene)
    {
        long begun = 0;
        int frames = 0;
        for (int turn = 0; !App.IsQuitting; turn++)
        {
            input?.Play(turn, window);
            window.ProcessEvents();
            if (App.IsPutAside)
            {
                GameWindow.WaitForEvent(PausedTurn);
                _pacer.Restart();
                continue;
            }

            MainLoop.RunFrame(options.Step ?? _pacer.WaitForFrame(FrameRate));
            if (scene.HasFailed)
                return false;
            if (frames == 0)
                begun = Stopwatch.GetTimestamp(); // the first frame starts the game and says nothing about its pace
            if (++frames == options.Frames)
                break;
        }

        if (options.Frames is not null)
        {
            double seconds = Stopwatch.GetElapsedTime(begun).TotalSeconds;
            Console.WriteLine($"{frames} frames, {(frames - 1) / seconds:0.0} a second");
        }
        return true;
    }

    private static double FrameRate
    {
        get
        {
            if (App.TargetFrameRate >= 1)
                return App.TargetFrameRate;
            double display = Screen.CurrentResolution.RefreshRate.Value;
            return display >= 1 ? display : 60;
        }
    }
}
