/*
 * Records compute work on the wrapped command buffer: values, arrays, textures and buffers for a
 * compute shader, and the dispatches that use them. Each setter comes as a pair, where the name
 * form turns the name into an id with PropertyID and the id form hands it on. Values and constant
 * buffers are set per shader, textures and other buffers per kernel, so a texture that two kernels
 * read has to be set twice. Only texture binding has work of its own: it picks the mip and reports
 * the target to RenderTargetComparer. Record the parameters before the dispatch that needs them.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Compute shaders: their values, by property id or by name, and their runs.</summary>
public sealed partial class CommandBufferEx
{
    public void SetComputeFloatParam(ComputeShader computeShader, int nameID, float value) => cmd.SetComputeFloatParam(computeShader, nameID, value);

    /// <summary>
    /// The name is looked up on each call, so code that sets the same property often can keep the
    /// id and use the overload above.
    /// </summary>
    public void SetComputeFloatParam(ComputeShader computeShader, string name, float value) =>
        cmd.SetComputeFloatParam(computeShader, PropertyID.PropertyToID(name), value);

    public void SetComputeIntParam(ComputeShader computeShader, int nameID, int value) => cmd.SetComputeIntParam(computeShader, nameID, value);

    public void SetComputeIntParam(ComputeShader computeShader, string name, int value) =>
        cmd.SetComputeIntParam(computeShader, PropertyID.PropertyToID(name), value);

    public void SetComputeVectorParam(ComputeShader computeShader, int nameID, Vector4 value) => cmd.SetComputeVectorParam(computeShader, nameID, value);

    public void SetComputeVectorParam(ComputeShader computeShader, string name, Vector4 value) =>
        cmd.SetComputeVectorParam(computeShader, PropertyID.PropertyToID(name), value);

    /// <summary>
    /// A Matrix4x4 is 16 floats, 64 bytes, so it comes in by reference instead of as a copy.
    /// </summary>
    public void SetComputeMatrixParam(ComputeShader computeShader, int nameID, in Matrix4x4 value) => cmd.SetComputeMatrixParam(computeShader, nameID, value);

    public void SetComputeMatrixParam(ComputeShader computeShader, string name, in Matrix4x4 value) =>
        cmd.SetComputeMatrixParam(computeShader, PropertyID.PropertyToID(name), value);

    /// <summary>
    /// The params span takes loose values, an array or a slice of one, so callers can list a few
    /// floats without making an array for them.
    /// </summary>
    public void SetComputeFloatParams(ComputeShader computeShader, int nameID, params ReadOnlySpan<float> values) =>
        cmd.SetComputeFloatParams(computeShader, nameID, values);

    public void SetComputeFloatParams(ComputeShader computeShader, string name, params ReadOnlySpan<float> values) =>
        cmd.SetComputeFloatParams(computeShader, PropertyID.PropertyToID(name), values);

    public void SetComputeIntParams(ComputeShader computeShader, int nameID, params ReadOnlySpan<int> values) =>
        cmd.SetComputeIntParams(computeShader, nameID, values);

    public void SetComputeIntParams(ComputeShader computeShader, string name, params ReadOnlySpan<int> values) =>
        cmd.SetComputeIntParams(computeShader, PropertyID.PropertyToID(name), values);

    public void SetComputeVectorArrayParam(ComputeShader computeShader, int nameID, ReadOnlySpan<Vector4> values) =>
        cmd.SetComputeVectorArrayParam(computeShader, nameID, values);

    public void SetComputeVectorArrayParam(ComputeShader computeShader, string name, ReadOnlySpan<Vector4> values) =>
        cmd.SetComputeVectorArrayParam(computeShader, PropertyID.PropertyToID(name), values);

    public void SetComputeMatrixArrayParam(ComputeShader computeShader, int nameID, ReadOnlySpan<Matrix4x4> values) =>
        cmd.SetComputeMatrixArrayParam(computeShader, nameID, values);

    public void SetComputeMatrixArrayParam(ComputeShader computeShader, string name, ReadOnlySpan<Matrix4x4> values) =>
        cmd.SetComputeMatrixArrayParam(computeShader, PropertyID.PropertyToID(name), values);

    public void SetComputeTextureParam(
        ComputeShader computeShader, int kernelIndex, int nameID, RenderTargetIdentifier rt, int mipLevel = 0,
        RenderTextureSubElement element = RenderTextureSubElement.Default)
    {
        // Mip 0 leaves the identifier as it came, together with any mip that it already carries.
        // Any other level, say 3, gives a new identifier for that mip, and the same one is then
        // both recorded and bound.
        RenderTargetIdentifier level = mipLevel == 0 ? rt : new RenderTargetIdentifier(rt, mipLevel);
        RenderTargetComparer.RecordWrite(level); // or a read, of what is worth keeping too
        cmd.SetComputeTextureParam(computeShader, kernelIndex, nameID, level, element);
    }

    /// <summary>
    /// Ends in the id overload and not in cmd, so that the mip choice and the record of the target
    /// also happen for names.
    /// </summary>
    public void SetComputeTextureParam(
        ComputeShader computeShader, int kernelIndex, string name, RenderTargetIdentifier rt, int mipLevel = 0,
        RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        SetComputeTextureParam(computeShader, kernelIndex, PropertyID.PropertyToID(name), rt, mipLevel, element);

    /// <summary>
    /// RenderTargetComparer hears nothing of this: it is told of textures and targets, not of
    /// buffers.
    /// </summary>
    public void SetComputeBufferParam(ComputeShader computeShader, int kernelIndex, int nameID, GraphicsBuffer buffer) =>
        cmd.SetComputeBufferParam(computeShader, kernelIndex, nameID, buffer);

    public void SetComputeBufferParam(ComputeShader computeShader, int kernelIndex, string name, GraphicsBuffer buffer) =>
        cmd.SetComputeBufferParam(computeShader, kernelIndex, PropertyID.PropertyToID(name), buffer);

    /// <summary>
    /// There is no kernel index here, unlike for other buffers: the range is bound for the shader
    /// as a whole.
    /// </summary>
    public void SetComputeConstantBufferParam(ComputeShader computeShader, int nameID, GraphicsBuffer buffer, int offset, int size) =>
        cmd.SetComputeConstantBufferParam(computeShader, nameID, buffer, offset, size);

    public void SetComputeConstantBufferParam(ComputeShader computeShader, string name, GraphicsBuffer buffer, int offset, int size) =>
        cmd.SetComputeConstantBufferParam(computeShader, PropertyID.PropertyToID(name), buffer, offset, size);

    /// <summary>
    /// The counts are groups, not threads: a kernel with groups of 8 by 8 threads covers 1920 by
    /// 1080 pixels with 240 by 135 by 1 groups.
    /// </summary>
    public void DispatchCompute(ComputeShader computeShader, int kernelIndex, int threadGroupsX, int threadGroupsY, int threadGroupsZ) =>
        cmd.DispatchCompute(computeShader, kernelIndex, threadGroupsX, threadGroupsY, threadGroupsZ);

    /// <summary>The group counts stand in the buffer, from the byte offset on.</summary>
    public void DispatchCompute(ComputeShader computeShader, int kernelIndex, GraphicsBuffer indirectBuffer, int argsOffset) =>
        cmd.DispatchCompute(computeShader, kernelIndex, indirectBuffer, argsOffset);
}
