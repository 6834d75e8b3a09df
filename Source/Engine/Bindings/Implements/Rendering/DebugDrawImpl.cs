using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Lines for those who build the game.</summary>
public static partial class DebugDrawImpl
{
    public static partial void Bind();

    /// vector start, vector end, colour, float duration, bool depth test
    private static void Debug_DrawLine(MemoryStore store) =>
        DebugLines.Draw(store.Read<Vector3>(), store.Read<Vector3>(), store.Read<Color>(), store.Read<float>(), store.Read<bool>());

    /// anything
    private static void Debug_DrawText(MemoryStore store)
    {
        // Scripts may send it; text is not drawn.
    }
}
