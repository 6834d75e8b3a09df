using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>An atlas binds itself as the target when it copies: what was bound before is not any more.</summary>
public sealed partial class CommandBufferEx
{
    /// <summary>False, with a rectangle of zeros, when the atlas has no room.</summary>
    public bool AllocateTexture2DAtlas(
        Texture2DAtlas atlas, ref Vector4 scaleOffset, Texture texture, int width, int height, int overrideInstanceID = -1)
    {
        RenderTargetComparer.Reset();
        return atlas.AllocateTexture(cmd, ref scaleOffset, texture, width, height, overrideInstanceID);
    }

    public bool UpdateTexture2DAtlas(
        Texture2DAtlas atlas, Texture texture, ref Vector4 scaleOffset, bool updateIfNeeded = true, bool blitMips = true)
    {
        RenderTargetComparer.Reset();
        return atlas.UpdateTexture(cmd, texture, ref scaleOffset, updateIfNeeded, blitMips);
    }
}
