using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Shapes of lines for the next picture.</summary>
public static partial class GizmosImpl
{
    public static partial void Bind();

    private static void Gizmos_SetColor(MemoryStore store) => Gizmos.Color = store.Read<Color>();

    // Centre, field of view, maximum range, minimum range, width by height.
    private static void Gizmos_DrawFrustum(MemoryStore store) =>
        Gizmos.DrawFrustum(store.Read<Vector3>(), store.Read<float>(), store.Read<float>(), store.Read<float>(), store.Read<float>());

    private static void Gizmos_DrawLine(MemoryStore store) => Gizmos.DrawLine(store.Read<Vector3>(), store.Read<Vector3>());

    // Centre, radius.
    private static void Gizmos_DrawWireSphere(MemoryStore store) => Gizmos.DrawWireSphere(store.Read<Vector3>(), store.Read<float>());
}
