using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Shapes of lines for the next picture.</summary>
public static partial class GizmosImpl
{
    public static partial void Bind();

    /// colour
    private static void Gizmos_SetColor(MemoryStore store) => Gizmos.Color = store.Read<Color>();

    /// vector centre, float field of view, float maximum range, float minimum range, float aspect
    private static void Gizmos_DrawFrustum(MemoryStore store) =>
        Gizmos.DrawFrustum(store.Read<Vector3>(), store.Read<float>(), store.Read<float>(), store.Read<float>(), store.Read<float>());

    /// vector from, vector to
    private static void Gizmos_DrawLine(MemoryStore store) => Gizmos.DrawLine(store.Read<Vector3>(), store.Read<Vector3>());

    /// vector centre, float radius
    private static void Gizmos_DrawWireSphere(MemoryStore store) => Gizmos.DrawWireSphere(store.Read<Vector3>(), store.Read<float>());
}
