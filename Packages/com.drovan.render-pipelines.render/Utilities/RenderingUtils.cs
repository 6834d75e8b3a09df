using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Small services that passes share.</summary>
public static class RenderingUtils
{
    internal const string ErrorShaderName = "Hidden/Error";

    /// <summary>Pass tags of shaders that were not made for this pipeline.</summary>
    private static readonly ShaderTagId[] m_LegacyShaderPassNames =
        [new("Always"), new("ForwardBase"), new("PrepassBase"), new("Vertex"), new("VertexLMRGBM"), new("VertexLM")];

    private static readonly Dictionary<RenderTextureFormat, bool> m_RenderTextureFormatSupport = [];
    private static readonly Dictionary<GraphicsFormat, Dictionary<FormatUsage, bool>> m_GraphicsFormatSupport = [];
    private static readonly AttachmentDescriptor s_EmptyAttachment = new(GraphicsFormat.None);
    private static Material? s_ErrorMaterial;

    public static AttachmentDescriptor emptyAttachment => s_EmptyAttachment;

    /// <summary>None while its shader is missing.</summary>
    public static Material? errorMaterial
    {
        get
        {
            if (s_ErrorMaterial == null)
                s_ErrorMaterial = Shader.Find(ErrorShaderName) is { } shader ? new Material(shader) { HideFlags = HideFlags.HideAndDontSave } : null;
            return s_ErrorMaterial;
        }
    }

    public static bool SupportsLightLayers(GraphicsApi type) => type != GraphicsApi.OpenGLES2;

    /// <summary>Records a camera's matrices as global values; the projection goes in as it is.</summary>
    public static void SetViewAndProjectionMatrices(
        CommandBufferEx cmd, in Matrix4x4 viewMatrix, in Matrix4x4 projectionMatrix, bool setInverseMatrices)
    {
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixV, viewMatrix);
        cmd.SetGlobalMatrix(ShaderPropertyId.glstate_matrix_projection, projectionMatrix);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixVP, viewMatrix * projectionMatrix);
        if (!setInverseMatrices)
            return;
        Matrix4x4 inverseView = RendererUtils.Inverse(viewMatrix);
        Matrix4x4 inverseProjection = RendererUtils.Inverse(projectionMatrix);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixInvV, inverseView);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixInvP, inverseProjection);
        cmd.SetGlobalMatrix(ShaderPropertyId.eng_MatrixInvVP, inverseProjection * inverseView);
    }

    /// <summary>Draws a triangle over the destination that reads the source. No viewport is set, and the keyword stays on.</summary>
    public static void Blit(CommandBufferEx cmd, TextureResource? source, TextureResource destination, Material? material = null, int passIndex = 0)
    {
        if (source is not null)
            destination.DynamicResScale = source.DynamicResScale;
        cmd.BeginBlit(source);
        cmd.SetRenderTarget(destination);
        cmd.DrawFullScreen(material, passIndex);
    }

    /// <summary>Shows objects whose shaders this pipeline cannot draw.</summary>
    public static void RenderObjectsWithError(
        RenderContext context, CullingResults cullResults, Camera camera, FilteringSettings filterSettings, SortingCriteria sortFlags)
    {
        if (errorMaterial is not { } material)
            return;
        var drawing = new DrawingSettings(m_LegacyShaderPassNames[0], new SortingSettings(camera, sortFlags)) { OverrideMaterial = material };
        for (int i = 1; i < m_LegacyShaderPassNames.Length; i++)
            drawing.SetShaderPassName(i, m_LegacyShaderPassNames[i]);
        context.DrawRenderers(cullResults, drawing, filterSettings);
    }

    /// <summary>Whether the device can draw to a format. It is asked once.</summary>
    public static bool SupportsRenderTextureFormat(RenderTextureFormat format)
    {
        if (!m_RenderTextureFormatSupport.TryGetValue(format, out bool supported))
        {
            supported = GraphicsCapabilities.Current.SupportsFormat(format.ToStorageFormat(), FormatUsage.Render);
            m_RenderTextureFormatSupport.Add(format, supported);
        }
        return supported;
    }

    public static bool SupportsGraphicsFormat(GraphicsFormat format, FormatUsage usage)
    {
        if (!m_GraphicsFormatSupport.TryGetValue(format, out Dictionary<FormatUsage, bool>? byUsage))
            m_GraphicsFormatSupport.Add(format, byUsage = []);
        if (!byUsage.TryGetValue(usage, out bool supported))
            byUsage.Add(usage, supported = GraphicsCapabilities.Current.SupportsFormat(format, usage));
        return supported;
    }

    /// <summary>Forgets all answers, after the device has changed.</summary>
    public static void ClearSystemInfoCache()
    {
        m_RenderTextureFormatSupport.Clear();
        m_GraphicsFormatSupport.Clear();
    }

    public static void SetKeyword(CommandBufferEx cmd, string keyword, bool state) => cmd.SetKeyword(keyword, state);

    /// <summary>The format that is asked about: depth kinds are stored as depth.</summary>
    private static GraphicsFormat ToStorageFormat(this RenderTextureFormat format) =>
        format is RenderTextureFormat.Depth or RenderTextureFormat.Shadowmap ? GraphicsFormat.D32Float : format.ToGraphicsFormat();
}
