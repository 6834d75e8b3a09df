using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>Draws the scene's sky material over what is still at the far plane: one triangle over the whole target.</summary>
internal static class SkyDrawing
{
    private static readonly int MatrixV = Shader.PropertyToId("eng_MatrixV");
    private static readonly int MatrixP = Shader.PropertyToId("glstate_matrix_projection");
    private static readonly int SkyRays = Shader.PropertyToId("eng_SkyRays");

    internal static void Draw(GraphicsDevice device, DrawState state)
    {
        if (SceneLighting.Skybox is not { } material || material.PassCount == 0)
            return;

        // From clip space to directions in the world: the camera's place does not matter to the sky.
        Matrix4x4 view = Shader.GetGlobalMatrix(MatrixV);
        view.Translation = Vector3.Zero;
        Matrix4x4.Invert(view * Shader.GetGlobalMatrix(MatrixP), out Matrix4x4 rays);
        Shader.SetGlobalMatrix(SkyRays, rays);

        MaterialPass pass = material.GetPass(material.Shader.Passes[0]);
        int stride = InstanceData.ByteSize + material.Shader.InstancedProperties.Length * InstanceData.PropertyByteSize;
        Span<byte> memory = device.ReserveInstances(1, stride, out int offset);
        memory[..InstanceData.ByteSize].Clear();
        InstancedValues.Write(material.Shader.InstancedProperties, null, material.Values, MemoryMarshal.Cast<byte, Vector4>(memory[InstanceData.ByteSize..]));
        pass.WriteStates(ref state);
        var call = new DrawCall
        {
            Variant = pass.GetVariant(null),
            Material = material,
            Topology = MeshTopology.Triangles,
            Count = 3,
            InstanceOffset = offset,
            InstanceStride = stride,
            InstanceCount = 1,
        };
        device.Draw(call, state);
    }
}
