using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Lines in the world for those who build the game. Every camera sees them, and nothing else knows of them.</summary>
public static class DebugLines
{
    private static readonly List<Line> Lines = [];
    private static readonly LineMesh Hidden = new(CompareFunction.LessEqual);
    private static readonly LineMesh Always = new(CompareFunction.Always);
    private static int _frame;

    internal static IReadOnlyList<Line> Current => Lines;

    internal readonly record struct Line(Vector3 Start, Vector3 End, Color Color, double Until, int Frame, bool DepthTest)
    {
        /// <summary>A line without a duration is there for one picture.</summary>
        internal bool IsOver => Time.FrameCount > Frame && Time.Now >= Until;
    }

    /// <param name="duration">Seconds of game time; 0 shows the line in the next picture only.</param>
    /// <param name="depthTest">Whether things in front of the line hide it.</param>
    public static void Draw(Vector3 start, Vector3 end, Color color, float duration = 0, bool depthTest = true)
    {
        if (_frame != Time.FrameCount)
        {
            _frame = Time.FrameCount;
            Lines.RemoveAll(static line => line.IsOver); // also when nothing is drawn
        }
        Lines.Add(new Line(start, end, color, Time.Now + duration, Time.FrameCount, depthTest));
    }

    /// <summary>Hands the lines to the picture that comes now.</summary>
    internal static void Show()
    {
        if (Lines.Count == 0)
            return;
        Lines.RemoveAll(static line => line.IsOver);
        foreach (Line line in Lines)
            (line.DepthTest ? Hidden : Always).Add(line.Start, line.End, line.Color);
        Hidden.Show();
        Always.Show();
    }
}
