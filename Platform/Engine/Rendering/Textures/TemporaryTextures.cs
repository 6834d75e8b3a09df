using Engine.Rendering;

namespace Engine;

/// <summary>Render textures that are lent for short work and kept for the next one who asks for the same.</summary>
internal static class TemporaryTextures
{
    /// <summary>Frames after which an idle texture is destroyed.</summary>
    private const int IdleFrames = 15;

    private static readonly List<(RenderTexture Texture, int ReturnedAt)> Idle = [];

    internal static RenderTexture Take(in RenderTextureDescriptor descriptor)
    {
        for (int i = Idle.Count - 1; i >= 0; i--)
        {
            RenderTexture candidate = Idle[i].Texture;
            if (candidate.IsDestroyed)
            {
                Idle.RemoveAt(i);
                continue;
            }
            if (candidate.Descriptor != descriptor)
                continue;
            Idle.RemoveAt(i);
            candidate.FilterMode = FilterMode.Bilinear; // as of a new one, whatever the last user has set
            candidate.WrapMode = TextureWrapMode.Clamp;
            return candidate;
        }
        return new RenderTexture(descriptor) { Name = "Temporary", HideFlags = HideFlags.DontSave };
    }

    internal static void Return(RenderTexture texture)
    {
        foreach ((RenderTexture idle, _) in Idle)
        {
            if (ReferenceEquals(idle, texture))
            {
                Log.Error($"The temporary render texture '{texture.Name}' has been given back twice.", texture);
                return;
            }
        }
        Idle.Add((texture, Time.FrameCount));
    }

    /// <summary>Once a frame.</summary>
    internal static void DropOld()
    {
        for (int i = Idle.Count - 1; i >= 0; i--)
        {
            if (Time.FrameCount - Idle[i].ReturnedAt <= IdleFrames)
                continue;
            EngineObject.DestroyImmediate(Idle[i].Texture);
            Idle.RemoveAt(i);
        }
    }
}
