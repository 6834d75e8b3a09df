/*
 * Draws a source over a destination as one triangle with a copy material, or copies it texel for
 * texel where either format rules out drawing. A source that is not a plain 2D texture, or is
 * bound multisampled, first passes through Flatten into a temporary texture, which Draw gives back
 * after executing the commands. The property block and the material are static and serve each call
 * in turn.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>Stretches one texture over another with a shader, which finds formats and samples as all shaders do.</summary>
internal static class TextureBlit
{
    private static readonly int SourceId = Shader.PropertyToId("_Source");
    private static readonly int ChannelId = Shader.PropertyToId("_Channel");
    private static readonly int PayloadId = Shader.PropertyToId("_Payload");
    private static readonly MaterialPropertyBlock Values = new();
    private static Material? s_copy;

    internal static void Draw(Texture source, RenderTexture destination)
    {
        if (!destination.Create())
            return; // the device has refused it, and the log says so
        // A destination not drawn as colour, or an integer source, takes only an exact copy:
        // 256x256 onto 128x128 throws even when the formats match.
        if (!destination.GraphicsFormat.IsDrawnAsColor() || source.GraphicsFormat.IsInteger())
        {
            if (source.GraphicsFormat != destination.GraphicsFormat || source.Width != destination.Width || source.Height != destination.Height)
                throw new ArgumentException($"{source.GraphicsFormat} cannot be stretched over {destination.GraphicsFormat}: only a copy of the same format and size can be made.");
            Graphics.CopyTexture(source, 0, 0, default, destination, 0, 0, default);
            return;
        }

        RenderTexture? flat = source.Dimension != TextureDimension.Texture2D || source is RenderTexture { Descriptor.BindMultisampled: true } ? Flatten(source) : null;
        // The shared block still holds the values of the call before.
        Values.Clear();
        Values.SetTexture(SourceId, flat.Alive() ?? source);
        Values.SetInteger(ChannelId, -1);
        Values.SetVector(PayloadId, new Vector4(1, 1, 0, 0));
        if (s_copy == null)
            s_copy = new Material(Shader.Find("Hidden/AtlasCopy")!) { HideFlags = HideFlags.HideAndDontSave };

        CommandBuffer commands = CommandBuffer.Get("Blit");
        commands.SetRenderTarget(destination);
        commands.DrawProcedural(Matrix4x4.Identity, s_copy, 0, MeshTopology.Triangles, 3, 1, Values);
        // Comes before the temporary texture is released, since these commands read it.
        Graphics.Execute(commands);
        commands.Release();
        RenderTexture.ReleaseTemporary(flat);
    }

    /// <summary>The mean of the samples, or the first layer, face or slice.</summary>
    private static RenderTexture Flatten(Texture source)
    {
        // Keeps the source's size and format, so stretching is left to the draw. The caller must
        // release it.
        RenderTexture flat = RenderTexture.GetTemporary(new RenderTextureDescriptor(source.Width, source.Height, source.GraphicsFormat));
        if (source is RenderTexture { Descriptor.BindMultisampled: true } samples)
            samples.ResolveAntiAliasedSurface(flat);
        else
            Graphics.CopyTexture(source, 0, 0, default, flat, 0, 0, default);
        return flat;
    }
}
