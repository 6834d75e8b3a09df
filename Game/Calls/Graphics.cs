using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>Drawing without scene objects.</summary>
internal static class Graphics
{
    /// <summary>Draws a part of a mesh in the next picture. Values of the block go before the material's; the default block has none.</summary>
    public static void DrawMesh(Mesh mesh, Matrix4x4 world, Material material, int part = 0, PropertyBlock properties = default) =>
        Draw(Call.To(MethodSigCS.Graphics_DrawMesh).With(mesh.Id).With(material.Id).With(part).With(world), properties);

    /// <summary>The same in many places at once.</summary>
    public static void DrawMeshes(Mesh mesh, ReadOnlySpan<Matrix4x4> worlds, Material material, int part = 0, PropertyBlock properties = default) =>
        Draw(Call.To(MethodSigCS.Graphics_DrawMeshInstance).With(mesh.Id).With(material.Id).With(part).WithBlock(worlds), properties);

    /// <summary>A line in the world that is there for some seconds, or for the next picture.</summary>
    public static void DrawDebugLine(Vector3 start, Vector3 end, Color color, float duration = 0, bool depthTest = true) =>
        Call.To(MethodSigCS.Debug_DrawLine).With(start).With(end).With(color).With(duration).With(depthTest).Send();

    private static void Draw(Call call, PropertyBlock properties)
    {
        const int defaultLayer = 0, allCameras = 0;
        call.With(defaultLayer).With(allCameras).With(properties.NativeHandle).With(ShadowCastingMode.On).Send();
    }
}
