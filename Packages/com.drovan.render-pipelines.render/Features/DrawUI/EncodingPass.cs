using Engine;

namespace Drovan.Rendering;

/// <summary>The base of passes that encode the colour target to sRGB where it is: into another texture, and back.</summary>
public abstract class EncodingPass : ScreenPass
{
    private Material? m_PingPongMaterial1;
    private Material? m_PingPongMaterial2;

    /// <summary>The interface wants an encoded picture, and the passes that would give it one are not there.</summary>
    protected bool LacksEncoding => m_RenderingData.forceRenderGammaUI && !m_RenderingData.hasUberPost && !m_RenderingData.hasFinalPass;

    /// <summary>Encodes.</summary>
    protected Material? PingPongMaterial1
    {
        get
        {
            Material? material = GetMaterial(ref m_PingPongMaterial1, 0);
            if (material != null)
                material.EnableKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB);
            return material;
        }
    }

    /// <summary>Copies.</summary>
    protected Material? PingPongMaterial2 => GetMaterial(ref m_PingPongMaterial2, 0);

    /// <summary>Draws what is bound as the source over the whole of a texture of the colour target's size.</summary>
    protected void DrawOver(CommandBufferEx cmd, TextureResource destination, Material? material)
    {
        cmd.SetScreenTarget(destination, ColorTarget.Size);
        cmd.DrawFullScreen(material, 0);
    }
}
