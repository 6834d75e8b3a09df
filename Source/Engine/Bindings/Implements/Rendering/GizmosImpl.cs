using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Shapes of lines for the next picture.</summary>
public static class GizmosImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Gizmos_SetColor, Gizmos_SetColor);
        ManagedInvokeBridge.Bind(MethodSigCS.Gizmos_DrawFrustum, Gizmos_DrawFrustum);
        ManagedInvokeBridge.Bind(MethodSigCS.Gizmos_DrawLine, Gizmos_DrawLine);
        ManagedInvokeBridge.Bind(MethodSigCS.Gizmos_DrawWireSphere, Gizmos_DrawWireSphere);
    }

    private static void Gizmos_SetColor(MemoryStore store) => Gizmos.Color = store.Read<Color>();

    // Centre, field of view, maximum range, minimum range, width by height.
    private static void Gizmos_DrawFrustum(MemoryStore store) =>
        Gizmos.DrawFrustum(store.Read<Vector3>(), store.Read<float>(), store.Read<float>(), store.Read<float>(), store.Read<float>());

    private static void Gizmos_DrawLine(MemoryStore store) => Gizmos.DrawLine(store.Read<Vector3>(), store.Read<Vector3>());

    // Centre, radius.
    private static void Gizmos_DrawWireSphere(MemoryStore store) => Gizmos.DrawWireSphere(store.Read<Vector3>(), store.Read<float>());
}
