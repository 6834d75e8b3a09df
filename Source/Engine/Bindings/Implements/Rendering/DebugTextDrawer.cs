using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>For content that names it. Text of this kind is not drawn.</summary>
public sealed class DebugTextDrawer : SceneComponent
{
    public static void DrawText(int id, string text, Vector3 position, Color color, float duration)
    {
    }
}
