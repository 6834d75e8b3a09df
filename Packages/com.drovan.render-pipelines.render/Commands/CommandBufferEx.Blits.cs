using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public sealed partial class CommandBufferEx
{
    private static readonly Vector4 WholeTexture = new(1, 1, 0, 0);

    /// <summary>
    /// Draws a triangle over the whole destination that reads the source, with the plain blit material unless another is
    /// given.
    /// </summary>
    public void DBlit(TextureResource? source, TextureResource destination, Material? material = null, int passIndex = 0)
    {
        BeginBlit(source);
        SetRenderTarget(destination);
        FinishBlit(destination, material, passIndex);
    }

    public void DBlit(
        TextureResource? source, TextureResource destination, LoadAction loadAction, StoreAction storeAction,
        Material? material = null, int passIndex = 0)
    {
        BeginBlit(source);
        SetRenderTarget(destination, loadAction, storeAction);
        FinishBlit(destination, material, passIndex);
    }

    /// <summary>Binds what the blit shaders read.</summary>
    internal void BeginBlit(TextureResource? source)
    {
        if (source is not null)
            SetDynamicTexture(ShaderPropertyId._SourceTex, source);
        EnableShaderKeyword(ShaderKeywordStrings._USE_DRAW_PROCEDURAL);
        SetGlobalVector(ShaderPropertyId._ScaleBias, WholeTexture);
        SetGlobalVector(ShaderPropertyId._ScaleBiasRt, WholeTexture);
    }

    /// <summary>Binds the camera's rectangle of its own target, with what is there, for a draw over all of it.</summary>
    internal void SetCameraTarget(CameraData cameraData) =>
        SetCameraTarget(cameraData.Target, cameraData.pixelViewport, cameraData.GetScaleBias(renderingToBackBufferTarget: true));

    internal void SetCameraTarget(RenderTargetIdentifier target, Rect viewport, Vector4 scaleBias)
    {
        SetRenderTargetIdentifier(target, LoadAction.Load, StoreAction.Store);
        SetViewport(viewport);
        SetGlobalVector(ShaderPropertyId._ScaleBias, scaleBias);
    }

    /// <summary>Binds the part of a texture that the camera's dynamic resolution uses, for a draw over all of it.</summary>
    internal void SetScreenTarget(TextureResource destination)
    {
        SetRenderTargetAndViewport(destination);
        SetGlobalVector(ShaderPropertyId._ScaleBias, WholeTexture);
    }

    /// <summary>Binds a texture for a draw over a size in pixels, from its lower left corner.</summary>
    internal void SetScreenTarget(TextureResource destination, Vector2 size)
    {
        SetRenderTarget(destination);
        SetViewport(new Rect(0, 0, size.X, size.Y));
        SetGlobalVector(ShaderPropertyId._ScaleBias, WholeTexture);
    }

    /// <summary>The triangle that covers the viewport.</summary>
    internal void DrawFullScreen(Material? material, int passIndex)
    {
        Material? used = material != null ? material : RendererResource.BlitMaterial;
        if (used != null)
            DrawProcedural(Matrix4x4.Identity, used, passIndex, MeshTopology.Triangles, 3, 1);
    }

    private void FinishBlit(TextureResource destination, Material? material, int passIndex)
    {
        Texture? texture = destination;
        if (texture == null)
            return; // the keyword stays on, as after a blit without a viewport
        SetDynamicResolutionParams(destination, targetUseDynamicRes: true);
        DrawFullScreen(material, passIndex);
        DisableShaderKeyword(ShaderKeywordStrings._USE_DRAW_PROCEDURAL);
    }
}
