/*
 * Throws NotSupportedException from each public method, so that code written for a fuller command
 * buffer still compiles but fails at the call itself and not when the buffer runs. The methods
 * share one shape: a params span takes whatever arguments come, and the private helper builds the
 * exception with the caller's name. The arguments are not read and nothing reaches cmd, so
 * commands recorded earlier stay as they are. To support one of these operations, replace its
 * method by a typed one and leave the helper alone.
 */
using System.Runtime.CompilerServices;

namespace Drovan.Rendering;

/// <summary>
/// Operations of full command buffers that nothing in the pipeline records and the device does not have. They say so
/// by name.
/// </summary>
public sealed partial class CommandBufferEx
{
    // The pipeline keeps its textures in the frame graph.
    public void GetTemporaryRT(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// Any number and mix of arguments fits, even none: a call with 1, null and 2f compiles, and
    /// the numbers are boxed.
    /// </summary>
    public void GetTemporaryRTArray(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// Throws as well, so a release in a finally block would replace an exception that is already
    /// on its way.
    /// </summary>
    public void ReleaseTemporaryRT(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    // Ray tracing.
    public void BuildRayTracingAccelerationStructure(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingAccelerationStructure(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// Each setter throws by itself, so ray tracing code stops at its first setup call and does not
    /// get as far as DispatchRays.
    /// </summary>
    public void SetRayTracingBufferParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingConstantBufferParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingTextureParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingFloatParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingFloatParams(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingIntParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingIntParams(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingVectorParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingVectorArrayParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingMatrixParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingMatrixArrayParam(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetRayTracingShaderPass(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void DispatchRays(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    // Native plug-ins and virtual texturing.
    public void IssuePluginEvent(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void IssuePluginEventAndData(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void IssuePluginCustomBlit(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void IssuePluginCustomTextureUpdateV2(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void ProcessVTFeedback(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    // Stereo and late latching.
    public void SetSinglePassStereo(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetInstanceMultiplier(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetLateLatchProjectionMatrices(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void MarkLateLatchMatrixShaderPropertyID(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void UnmarkLateLatchMatrix(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    // Single matrices, random-write targets of pixel shaders, counters, and lists of renderers.
    public void SetViewMatrix(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// SetViewProjectionMatrices is the supported way, with both matrices in one call.
    /// </summary>
    public void SetProjectionMatrix(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// This concerns pixel shaders; for compute shaders, textures and buffers are bound with
    /// SetComputeTextureParam and SetComputeBufferParam.
    /// </summary>
    public void SetRandomWriteTarget(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void ClearRandomWriteTargets(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void SetBufferCounterValue(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void CopyCounterValue(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// For data that goes back to the CPU, RequestAsyncReadback can convert through its dstFormat.
    /// </summary>
    public void ConvertTexture(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// A single renderer can be drawn with DrawRenderer.
    /// </summary>
    public void DrawRendererList(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void DrawOcclusionMesh(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// Readbacks that answer through a callback do work; the forms that fill the caller's native
    /// memory end here.
    /// </summary>
    public void RequestAsyncReadbackIntoNativeArray(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void RequestAsyncReadbackIntoNativeSlice(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    public void CreateGraphicsFence(params ReadOnlySpan<object?> arguments) => throw NotSupported();

    /// <summary>
    /// With no argument given, the compiler fills in the name of the calling method: DispatchRays
    /// gives "The device does not support 'DispatchRays'." Call it without an argument, as a string
    /// would take the place of that name. The exception is returned and not thrown here, so its
    /// stack trace starts in the method that was called.
    /// </summary>
    private static NotSupportedException NotSupported([CallerMemberName] string operation = "") =>
        new($"The device does not support '{operation}'.");
}
