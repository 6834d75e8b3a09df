/*
 * Hands draws and the state around them to the wrapped command buffer, with hardly any logic of
 * its own. State such as culling, bias and matrices is recorded as separate commands, and no draw
 * here puts it back. Draws take their counts either as arguments or, in the indirect forms, from a
 * buffer. No target is bound on this path, so that has to be done before.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws and the state that they share.</summary>
public sealed partial class CommandBufferEx
{
    /// <summary>
    /// A caller that turns this on for one draw, such as a mirrored view whose triangles change
    /// their winding, has to record false afterwards.
    /// </summary>
    public void SetInvertCulling(bool invertCulling) => cmd.SetInvertCulling(invertCulling);

    public void SetWireframe(bool enable) => cmd.SetWireframe(enable);

    /// <summary>
    /// Recording 0 and 0 takes the bias away again.
    /// </summary>
    public void SetGlobalDepthBias(float bias, float slopeBias) => cmd.SetGlobalDepthBias(bias, slopeBias);

    public void SetDepthClamp(bool enable) => cmd.SetDepthClamp(enable);

    public void SetShadowSamplingMode(RenderTargetIdentifier shadowmap, ShadowSamplingMode mode) => cmd.SetShadowSamplingMode(shadowmap, mode);

    /// <summary>
    /// Both matrices go in one call; SetViewMatrix and SetProjectionMatrix, which would set one
    /// alone, throw.
    /// </summary>
    public void SetViewProjectionMatrices(in Matrix4x4 view, in Matrix4x4 proj) => cmd.SetViewProjectionMatrices(view, proj);

    /// <summary>A pass of -1 draws all passes of the material.</summary>
    public void DrawMesh(
        Mesh mesh, in Matrix4x4 matrix, Material material, int submeshIndex = 0, int shaderPass = -1, MaterialPropertyBlock? properties = null) =>
        cmd.DrawMesh(mesh, matrix, material, submeshIndex, shaderPass, properties);

    /// <summary>
    /// The defaults are those of DrawMesh, so a call without a pass sends -1. Procedural and
    /// instanced draws have no default and need a pass.
    /// </summary>
    public void DrawRenderer(Renderer renderer, Material material, int submeshIndex = 0, int shaderPass = -1) =>
        cmd.DrawRenderer(renderer, material, submeshIndex, shaderPass);

    public void DrawProcedural(
        in Matrix4x4 matrix, Material material, int shaderPass, MeshTopology topology, int vertexCount, int instanceCount = 1,
        MaterialPropertyBlock? properties = null) =>
        cmd.DrawProcedural(matrix, material, shaderPass, topology, vertexCount, instanceCount, properties);

    /// <summary>
    /// The count is of indices, not vertices: a quad of two triangles has 4 vertices but an
    /// indexCount of 6.
    /// </summary>
    public void DrawProcedural(
        GraphicsBuffer indexBuffer, in Matrix4x4 matrix, Material material, int shaderPass, MeshTopology topology, int indexCount,
        int instanceCount = 1, MaterialPropertyBlock? properties = null) =>
        cmd.DrawProcedural(indexBuffer, matrix, material, shaderPass, topology, indexCount, instanceCount, properties);

    /// <summary>
    /// The null stands for the missing index buffer; both indirect forms end in the same cmd
    /// method.
    /// </summary>
    public void DrawProceduralIndirect(
        in Matrix4x4 matrix, Material material, int shaderPass, MeshTopology topology, GraphicsBuffer bufferWithArgs, int argsOffset = 0,
        MaterialPropertyBlock? properties = null) =>
        cmd.DrawProceduralIndirect(matrix, material, shaderPass, topology, bufferWithArgs, argsOffset, null, properties);

    /// <summary>
    /// The index buffer comes first here but goes to cmd after the offset.
    /// </summary>
    public void DrawProceduralIndirect(
        GraphicsBuffer indexBuffer, in Matrix4x4 matrix, Material material, int shaderPass, MeshTopology topology, GraphicsBuffer bufferWithArgs,
        int argsOffset = 0, MaterialPropertyBlock? properties = null) =>
        cmd.DrawProceduralIndirect(matrix, material, shaderPass, topology, bufferWithArgs, argsOffset, indexBuffer, properties);

    /// <summary>
    /// Only the first count matrices are drawn, so a larger array can be reused between draws. A
    /// count that is negative or above the array's length throws in AsSpan, before anything is
    /// recorded.
    /// </summary>
    public void DrawMeshInstanced(
        Mesh mesh, int submeshIndex, Material material, int shaderPass, Matrix4x4[] matrices, int count, MaterialPropertyBlock? properties = null) =>
        cmd.DrawMeshInstanced(mesh, submeshIndex, material, shaderPass, matrices.AsSpan(0, count), properties);

    /// <summary>
    /// Here properties has no default: a caller without a block has to pass null.
    /// </summary>
    public void DrawMeshInstanced(
        Mesh mesh, int submeshIndex, Material material, int shaderPass, ReadOnlySpan<Matrix4x4> matrices, MaterialPropertyBlock? properties) =>
        cmd.DrawMeshInstanced(mesh, submeshIndex, material, shaderPass, matrices, properties);

    /// <summary>
    /// No matrices are passed, only their number, so the shader has to find the data of each
    /// instance by itself, for example in a buffer set through properties.
    /// </summary>
    public void DrawMeshInstancedProcedural(
        Mesh mesh, int submeshIndex, Material material, int shaderPass, int count, MaterialPropertyBlock? properties = null) =>
        cmd.DrawMeshInstancedProcedural(mesh, submeshIndex, material, shaderPass, count, properties);

    public void DrawMeshInstancedIndirect(
        Mesh mesh, int submeshIndex, Material material, int shaderPass, GraphicsBuffer bufferWithArgs, int argsOffset = 0,
        MaterialPropertyBlock? properties = null) =>
        cmd.DrawMeshInstancedIndirect(mesh, submeshIndex, material, shaderPass, bufferWithArgs, argsOffset, properties);
}
