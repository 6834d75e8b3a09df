using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A texture of an earlier frame, and the dynamic-resolution scale at which it was drawn.</summary>
public sealed class HistRTHandle
{
    public RenderTexture? rt;
    public float scale = 1;

    public void Add(RenderTexture texture, float writtenScale)
    {
        rt = texture;
        scale = writtenScale;
    }

    public void release()
    {
        if (rt != null)
            RenderTexture.ReleaseTemporary(rt);
        rt = null;
        scale = 1;
    }
}

/// <summary>A ring of textures that outlive their frame. Entry 0 is this frame's, entry 1 the last frame's.</summary>
public sealed class HistoryRTSystem(int bufferCount) : IDisposable
{
    private readonly HistRTHandle[] m_histRTs = MakeHandles(bufferCount);
    private bool m_DisposedValue;

    public int histlength => m_histRTs.Length;

    public void Swap()
    {
        if (histlength < 2)
            return;
        HistRTHandle last = m_histRTs[^1];
        Array.Copy(m_histRTs, 0, m_histRTs, 1, histlength - 1);
        m_histRTs[0] = last;
    }

    /// <summary>False when the textures did not fit the description: all were made anew and hold nothing yet.</summary>
    public bool GrabHistoryTexturesAndReset(string name, in TextureDesc description)
    {
        ref readonly RenderTextureDescriptor wanted = ref description.descriptor;
        if (m_histRTs[0].rt is { IsDestroyed: false } current
            && current.Width == wanted.Width
            && current.Height == wanted.Height
            && current.Depth == wanted.VolumeDepth
            && current.Descriptor.EnableRandomWrite == wanted.EnableRandomWrite)
        {
            return true;
        }
        ReleaseHistoryFrameRT();
        AllocHistoryFrameRT(name, description);
        return false;
    }

    public void AllocHistoryFrameRT(string name, in TextureDesc description)
    {
        for (int i = 0; i < histlength; i++)
        {
            RenderTexture texture = RenderTexture.GetTemporary(description.descriptor);
            texture.Name = $"{name}_{i}";
            texture.HideFlags = description.hideFlags;
            texture.FilterMode = description.filterMode;
            texture.WrapMode = description.wrapMode;
            texture.AnisoLevel = description.anisoLevel;
            m_histRTs[i].Add(texture, 1);
        }
    }

    public void ReleaseHistoryFrameRT()
    {
        foreach (HistRTHandle handle in m_histRTs)
            handle.release();
    }

    public HistRTHandle GetCurrentFrameRT() => m_histRTs[0];

    public HistRTHandle GetPreviousFrameRT() => m_histRTs[1];

    public HistRTHandle GetFrameRT(int index) => m_histRTs[index];

    /// <summary>Notes the scale at which a pass has written this frame's texture.</summary>
    public void SetNextScale(TextureResource resource) => m_histRTs[0].scale = resource.DynamicResScale;

    public void Dispose()
    {
        if (m_DisposedValue)
            return;
        m_DisposedValue = true;
        ReleaseHistoryFrameRT();
    }

    private static HistRTHandle[] MakeHandles(int count)
    {
        var handles = new HistRTHandle[count];
        for (int i = 0; i < count; i++)
            handles[i] = new HistRTHandle();
        return handles;
    }
}
