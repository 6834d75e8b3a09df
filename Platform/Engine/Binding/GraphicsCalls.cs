/*
 * Registers the calls that draw a mesh with one matrix or a block of them, which share the reading
 * of their last arguments in Draw, and the call that sets the gizmo matrix.
 */
using System.Numerics;
using Engine.Rendering;
using Tulk;

namespace Engine;

/// <summary>Meshes without an object, for one picture, and the space of gizmos.</summary>
internal static class GraphicsCalls
{
    internal static void Add()
    {
        EngineCalls.Add(MethodSigCS.Graphics_DrawMesh, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            var material = call.ReadObject<Material>();
            int part = call.Read<int>();
            var world = call.Read<Matrix4x4>();
            // One matrix becomes a span of one, so both calls take the same path.
            Draw(ref call, mesh, material, part, [world]);
        });
        EngineCalls.Add(MethodSigCS.Graphics_DrawMeshInstance, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            var material = call.ReadObject<Material>();
            int part = call.Read<int>();
            // The block's address and count are read before Draw starts, so Draw finds the layer
            // next in both calls.
            Draw(ref call, mesh, material, part, call.ReadBlock<Matrix4x4>());
        });
        EngineCalls.Add(MethodSigCS.Gizmos_SetMatrix, static (ref call) => Gizmos.Matrix = call.Read<Matrix4x4>());
    }

    /// <summary>Layer, camera or 0, property block or 0, shadow mode.</summary>
    private static void Draw(ref EngineCall call, Mesh mesh, Material material, int part, scoped ReadOnlySpan<Matrix4x4> worlds)
    {
        int layer = call.Read<int>();
        int cameraId = call.Read<int>();
        Camera? camera = EngineObject.FindByInstanceId<Camera>(cameraId);
        // Unlike ReadObject, a missing camera is no error here. The arguments behind it then stay
        // unread.
        if (cameraId != 0 && camera == null)
            return; // nobody would see it
        MaterialPropertyBlock? properties = PropertyBlockCalls.ReadOptional(ref call);
        Graphics.DrawMeshInstanced(mesh, worlds, material, part, layer, camera, properties, call.Read<ShadowCastingMode>());
    }
}
