/*
 * Finds out by drawing whether ASTC textures and multisampling work on this device. Both public
 * tests rely on ComesOutLit, which lets a callback draw into a small target and reads its middle
 * pixel. Results are kept in static fields, so later calls only log and return them until
 * ForgetDevice clears the flags. The first call creates engine objects and renders on the spot, so
 * it costs more than the rest.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>Tries what drivers claim and do not always keep: something is drawn, and must not come out black. Each runs once.</summary>
public sealed partial class ScalabilitySettings
{
    private const int TestPictureSize = 64;

    /// <summary>
    /// Until this is set, isASTCSupport holds just its initial value and says nothing about the
    /// device.
    /// </summary>
    private static bool initASTC;
    private static bool isASTCSupport = true;
    private static bool initMSAA;
    private static bool isMSAASupport = true;

    /// <summary>
    /// Sixteen bytes make one ASTC block, the whole content of a 4x4 texture with a single mip
    /// level.
    /// </summary>
    private static ReadOnlySpan<byte> AstcBlock => [0x80, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF];

    public static bool IsASTCSupported()
    {
        if (!initASTC)
        {
            var texture = new Texture2D(4, 4, TextureFormat.Astc4x4, mipCount: 1, linear: true);
            texture.LoadRawData(AstcBlock);
            texture.Apply();
            // The claimed support is asked first; when it is denied, && skips the drawing.
            isASTCSupport = GraphicsCapabilities.Current.SupportsFormat(texture.GraphicsFormat, FormatUsage.Sample) && TestASTCRuntime(texture);
            DestroyImmediate(texture);
            initASTC = true;
        }
        Log.Info($"ASTC4x4 is Support: {isASTCSupport}");
        return isASTCSupport;
    }

    /// <summary>The count of the first call decides.</summary>
    public static bool TestMSAARuntime(int msaaCount)
    {
        if (!initMSAA)
        {
            isMSAASupport = ComesOutLit(msaaCount, DrawGray);
            initMSAA = true;
        }
        Log.Info($"TestMSAARuntime | msaaCount: {msaaCount}, isSupport: {isMSAASupport}");
        return isMSAASupport;
    }

    /// <summary>For a process that gets another device or other settings, as that of the tests does.</summary>
    internal static void ForgetDevice() => (initASTC, initMSAA, levelBoundary) = (false, false, Unknown);

    private static bool TestASTCRuntime(Texture2D texture) => ComesOutLit(samples: 1, target => Graphics.Blit(texture, target));

    private static void DrawGray(RenderTexture target)
    {
        var holder = new GameObject("MSAA");
        try
        {
            Camera camera = holder.AddComponent<Camera>()!;
            (camera.ClearMode, camera.BackgroundColor) = (CameraClearMode.SolidColor, new Color(0.5f, 0.5f, 0.5f));
            camera.CullingMask = 0; // something black may stand where it looks
            // Must be set before Render, so that the picture lands in the target that is read
            // afterwards.
            holder.AddComponent<DrovanAdditionalCameraData>()!.m_CameraRenderTarget = target;
            camera.Render();
        }
        finally
        {
            DestroyImmediate(holder);
        }
    }

    private static bool ComesOutLit(int samples, Action<RenderTexture> draw)
    {
        const float darkest = 0.01f;
        var target = new RenderTexture(new RenderTextureDescriptor(TestPictureSize, TestPictureSize, RenderTextureFormat.Argb32) { MsaaSamples = samples });
        try
        {
            draw(target);
            Color middle = target.ReadPixel(TestPictureSize / 2, TestPictureSize / 2);
            // One channel above the threshold is enough: the gray of 0.5 passes, a pixel left at 0
            // fails.
            return middle.R > darkest || middle.G > darkest || middle.B > darkest;
        }
        finally
        {
            DestroyImmediate(target);
        }
    }
}
