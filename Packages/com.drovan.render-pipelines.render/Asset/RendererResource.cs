/*
 * Gives passes static access to what the active pipeline asset refers to, and builds the shared
 * materials and full-screen mesh on first use. The shader, texture and settings properties go
 * through Resources, which throws without an active asset, so a pipeline must be set up before
 * they are read. A material, once made, is kept in a static field with the shader it was made
 * from, even if another asset becomes active.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The active asset's shaders and textures, and the few materials and the mesh that all passes share.</summary>
public static class RendererResource
{
    /// <summary>
    /// Also the Reload name of litPS and the name the pipeline asset looks up when that field is
    /// empty, so all three change together.
    /// </summary>
    internal const string LitShaderName = "Drovan/Lit";

    private static Material? m_LitMaterial;
    private static Material? m_BlitMaterial;
    private static Mesh? s_FullscreenMesh;

    public static Shader? litShader => Resources.shaders.litPS;

    public static Shader? blitShader => Resources.shaders.blitPS;

    public static Shader? OverDrawShader => Resources.shaders.overdraw;

    public static Shader? VertexDensityShader => Resources.shaders.vertexDensity;

    public static Shader? VertexDensityHeatmapShader => Resources.shaders.vertexDensityHeatmap;

    public static Shader? VertexDensityBlurShader => Resources.shaders.vertexDensityBlur;

    public static Shader? TexelDensityShader => Resources.shaders.texelDensity;

    public static Shader? UIDefaultShader => Resources.shaders.uiDefault;

    public static Texture? TexelDensityTexture => Resources.textures.texelDensityTex;

    public static TexelDensitySettings? TexelDensitySettings => Resources.configResources.texelDensitySettings;

    /// <summary>None while its shader is missing, as the blit material is.</summary>
    public static Material? LitMaterial => m_LitMaterial != null ? m_LitMaterial : m_LitMaterial = CreateEngineMaterial(litShader);

    /// <summary>
    /// A failed attempt stores null, so the next read tries again and logs the error again.
    /// DrawFullScreen skips its draw in that case.
    /// </summary>
    public static Material? BlitMaterial => m_BlitMaterial != null ? m_BlitMaterial : m_BlitMaterial = CreateEngineMaterial(blitShader);

    /// <summary>A quad over the whole clip space.</summary>
    public static Mesh fullscreenMesh
    {
        get
        {
            // A mesh object can outlive its content, so both are checked. Fetch the property for
            // each use: a kept reference may be to a mesh destroyed below.
            if (s_FullscreenMesh != null && !s_FullscreenMesh.HasLostContent)
                return s_FullscreenMesh;
            EngineObject.Destroy(s_FullscreenMesh);
            return s_FullscreenMesh = MakeFullscreenMesh();
        }
    }

    /// <summary>
    /// A missing asset and an asset without resources end in the same exception.
    /// </summary>
    internal static DrovanRenderPipelineResources Resources =>
        DrovanRenderPipeline.asset.Alive()?.renderPipelineResources
        ?? throw new InvalidOperationException("The render pipeline has no active asset with resources.");

    /// <summary>A hidden material for the pipeline's own use. Without a shader it makes none and says so.</summary>
    public static Material? CreateEngineMaterial(Shader? shader)
    {
        if (shader == null)
        {
            Log.Error("Cannot create a material for the render pipeline: its shader is missing.");
            return null;
        }
        return new Material(shader) { Name = shader.Name, HideFlags = HideFlags.HideAndDontSave };
    }

    private static Mesh MakeFullscreenMesh()
    {
        var mesh = new Mesh { Name = "Fullscreen Quad", HideFlags = HideFlags.HideAndDontSave };
        mesh.SetVertices([new Vector3(-1, -1, 0), new Vector3(-1, 1, 0), new Vector3(1, -1, 0), new Vector3(1, 1, 0)]);
        // Same corner order as the positions, each coordinate being (position + 1) / 2: the corner
        // (1, -1) gets (1, 0).
        mesh.SetTexCoords(0, (ReadOnlySpan<Vector2>) [new Vector2(0, 0), new Vector2(0, 1), new Vector2(1, 0), new Vector2(1, 1)]);
        // Two triangles share the edge between corners 1 and 2, and both run clockwise with y up.
        mesh.SetIndices([0, 1, 2, 2, 1, 3]);
        // Comes last, since the mesh's data is given up for reading here.
        mesh.UploadMeshData(makeNoLongerReadable: true);
        return mesh;
    }
}
