/*
 * Keeps the names of textures and of a shader parameter in one place, so that the code that
 * creates a target and the shader that samples it agree on the spelling. The strings are plain
 * data; PropertyID.PropertyToID turns one into an id where an id is needed.
 */
namespace Drovan.Rendering;

/// <summary>The names of render targets. A frame-graph texture is found in shaders under its name.</summary>
public static class GlobalString
{
    /// <summary>Entry i names attachment i of the G-buffer.</summary>
    public static readonly string[] GBufferNames =
        ["_GBuffer0", "_GBuffer1", "_GBuffer2", "_GBuffer3", "_GBuffer4", "_GBuffer5", "_GBuffer6"];

    public static readonly string CameraDepthTexture = "_CameraDepthTexture";
    public static readonly string CameraDepthAttachment = "_CameraDepthAttachment";
    /// <summary>
    /// The value differs from the field's name: shaders find this copy as _CameraOpaqueTexture.
    /// Being a const, it is built into the assemblies that use it, so they must be rebuilt after a
    /// change.
    /// </summary>
    public const string CopyColorTexture = "_CameraOpaqueTexture";
    public const string CopyTransparentColorTexture = "_CopyTransparentColorTexture";
    public static readonly string CameraColorAttachment = "_CameraColorAttachment";
    public static readonly string ColorRenderTarget = "_ColorRenderTarget";
    public static readonly string DepthRenderTarget = "_DepthRenderTarget";
    public static readonly string UberTexture = "_UberTexture";
    public static readonly string _ReflectionResultTexture = "_ReflectionResultTexture";
    public static readonly string _ReflectionDepthUVTexture = "_ReflectionDepthUVTexture";
    public static readonly string _ReflectionDepthUVBuffer = "_ReflectionDepthUVBuffer";
    /// <summary>
    /// Spelled like the property behind ShaderPropertyId._InternalLut, so both lead to the same id.
    /// </summary>
    public const string InternalLut = "_InternalLut";
    public const string k_SSAOTextureName = "_ScreenSpaceOcclusionTexture";
    public const string k_SSAOBentNormalTextureName = "_ScreenSpaceOcclusionBentNormalTexture";
    public const string k_SSAOAmbientOcclusionParamName = "_AmbientOcclusionParam";
    public static readonly string ColorRenderTarget_2 = "_ColorRenderTarget_2";
}
