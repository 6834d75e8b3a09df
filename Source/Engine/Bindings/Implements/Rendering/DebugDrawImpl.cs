using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Lines for those who build the game.</summary>
public static partial class DebugDrawImpl
{
    public static partial void Bind();

    // Start, end, colour, seconds, whether things in front hide it.
    private static void Debug_DrawLine(MemoryStore store) =>
        DebugLines.Draw(store.Read<Vector3>(), store.Read<Vector3>(), store.Read<Color>(), store.Read<float>(), store.Read<bool>());

    private static void Debug_DrawText(MemoryStore store)
    {
        // Scripts may send it; text is not drawn.
    }
}
