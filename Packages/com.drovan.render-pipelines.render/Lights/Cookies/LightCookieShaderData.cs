/*
 * Holds one table entry for each lamp slot on the CPU and sends the tables to shaders, either as
 * global arrays or through storage buffers that it owns. Callers make room with Resize, write into
 * the arrays that the properties hand out, and then call Upload. Clear later switches the cookies
 * off through the enable bits alone, leaving the other tables in place. Dispose releases the
 * buffers and sets the size to 0, which Resize relies on to allocate again.
 */
using System.Numerics;
using Engine.Rendering;
using static Drovan.Rendering.LightCookieManager.ShaderProperty;

namespace Drovan.Rendering;

/// <summary>What shaders need to find each lamp's cookie, by the lamp's slot.</summary>
public sealed class LightCookieShaderData : IDisposable
{
    private readonly bool m_UseStructuredBuffer;
    /// <summary>
    /// Slots that the tables were made for. It is 0 after Dispose even though the CPU arrays are
    /// still there.
    /// </summary>
    private int m_Size;

    private Matrix4x4[] m_WorldToLightCpuData = [];
    private Vector4[] m_AtlasUVRectCpuData = [];
    private float[] m_LightTypeCpuData = [];
    private ShaderBitArray m_CookieEnableBitsCpuData;

    private GraphicsBuffer? m_WorldToLightBuffer;
    private GraphicsBuffer? m_AtlasUVRectBuffer;
    private GraphicsBuffer? m_LightTypeBuffer;

    /// <param name="useStructuredBuffer">The tables go up as storage buffers. The pipeline's own shaders read arrays.</param>
    public LightCookieShaderData(int size, bool useStructuredBuffer)
    {
        m_UseStructuredBuffer = useStructuredBuffer;
        Resize(size);
    }

    /// <summary>
    /// The live array, so writes reach shaders with the next Upload. Resize may replace it: fetch
    /// it again afterwards.
    /// </summary>
    public Matrix4x4[] worldToLights => m_WorldToLightCpuData;

    /// <summary>Scale and offset.</summary>
    public Vector4[] atlasUVRects => m_AtlasUVRectCpuData;

    public float[] lightTypes => m_LightTypeCpuData;

    public ShaderBitArray cookieEnableBits => m_CookieEnableBitsCpuData;

    /// <summary>
    /// Resize and Dispose leave this as it is, so Clear can still switch off bits that were sent
    /// before the tables were replaced.
    /// </summary>
    public bool isUploaded { get; private set; }

    /// <summary>It only grows; the tables lose what they held.</summary>
    public void Resize(int size)
    {
        if (m_Size >= size)
            return;
        // Must come before the new buffers are stored, or the old ones would lose their last
        // reference without being released.
        Dispose();
        m_WorldToLightCpuData = new Matrix4x4[size];
        m_AtlasUVRectCpuData = new Vector4[size];
        m_LightTypeCpuData = new float[size];
        m_CookieEnableBitsCpuData.Resize(size);
        if (m_UseStructuredBuffer)
        {
            // Strides are in bytes: 64 for a matrix, 16 for a rectangle, 4 for a type.
            m_WorldToLightBuffer = new GraphicsBuffer(size, 16 * sizeof(float));
            m_AtlasUVRectBuffer = new GraphicsBuffer(size, 4 * sizeof(float));
            m_LightTypeBuffer = new GraphicsBuffer(size, sizeof(float));
        }
        m_Size = size;
    }

    public void Upload(CommandBufferEx cmd)
    {
        if (m_UseStructuredBuffer)
        {
            Upload(cmd, additionalLightsWorldToLightBuffer, m_WorldToLightBuffer, m_WorldToLightCpuData);
            Upload(cmd, additionalLightsCookieAtlasUVRectBuffer, m_AtlasUVRectBuffer, m_AtlasUVRectCpuData);
            Upload(cmd, additionalLightsLightTypeBuffer, m_LightTypeBuffer, m_LightTypeCpuData);
        }
        else
        {
            cmd.SetGlobalMatrixArray(additionalLightsWorldToLights, m_WorldToLightCpuData);
            cmd.SetGlobalVectorArray(additionalLightsCookieAtlasUVRects, m_AtlasUVRectCpuData);
            cmd.SetGlobalFloatArray(additionalLightsLightTypes, m_LightTypeCpuData);
        }
        // The enable bits travel as a float array in both modes, so Clear needs no buffer.
        cmd.SetGlobalFloatArray(additionalLightsCookieEnableBits, m_CookieEnableBitsCpuData.data);
        isUploaded = true;
    }

    /// <summary>Switches off the cookies that were uploaded.</summary>
    public void Clear(CommandBufferEx cmd)
    {
        if (!isUploaded)
            return;
        m_CookieEnableBitsCpuData.Clear();
        cmd.SetGlobalFloatArray(additionalLightsCookieEnableBits, m_CookieEnableBitsCpuData.data);
        isUploaded = false;
    }

    /// <summary>The next <see cref="Resize"/> starts over.</summary>
    public void Dispose()
    {
        m_WorldToLightBuffer?.Release();
        m_AtlasUVRectBuffer?.Release();
        m_LightTypeBuffer?.Release();
        m_WorldToLightBuffer = m_AtlasUVRectBuffer = m_LightTypeBuffer = null;
        m_Size = 0;
    }

    private static void Upload<T>(CommandBufferEx cmd, int name, GraphicsBuffer? buffer, T[] table) where T : unmanaged
    {
        // No buffer exists after Dispose or for a size of 0; shaders then keep whatever was bound
        // under the name.
        if (buffer is null)
            return;
        cmd.SetBufferData<T>(buffer, table);
        cmd.SetGlobalBuffer(name, buffer);
    }
}
