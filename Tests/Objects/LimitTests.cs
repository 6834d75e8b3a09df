/*
 * Asks for trees, sizes, textures and draw calls that are too large and checks that they are
 * refused or cut down. Most tests also compare the state afterwards, because a refused call must
 * leave it as it was. Screen, Time and GraphicsCapabilities are static and shared with other
 * tests, so what a test really changes there has to be put back.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Objects;

/// <summary>What would end the game, by memory, stack or time, is refused.</summary>
public sealed class LimitTests
{
    [Fact]
    public void A_tree_does_not_grow_deeper_than_can_be_walked()
    {
        using var log = new LogCapture();
        Transform[] chain = [.. Enumerable.Range(0, 600).Select(_ => new GameObject("link").Transform)];
        // Link 300 comes last, as false sorts before true and the sort is stable. Two chains of
        // 300 are then joined, so the check has to count the levels below the moved object too:
        // 300 + 300 is more than 512.
        foreach (int i in Enumerable.Range(1, 599).OrderBy(i => i == 300))
            chain[i].SetParent(chain[i - 1]);
        Assert.Contains("at most 512 levels", Assert.Single(log.Errors));
        Assert.Null(chain[300].Parent);
        // The refused link leaves two separate trees, each of which has to be destroyed.
        EngineObject.DestroyImmediate(chain[0].GameObject);
        EngineObject.DestroyImmediate(chain[300].GameObject);
    }

    [Fact]
    public void Sizes_beyond_any_use_leave_things_as_they_were()
    {
        int width = Screen.Width;
        var element = new GameObject("element").AddComponent<CanvasRenderer>()!;
        Assert.ThrowsAny<ArgumentException>(() => Screen.SetResolution(16384, 16384, FullScreenMode.Windowed, default));
        Assert.ThrowsAny<ArgumentException>(() => element.PopMaterialCount = 1 << 30);
        Assert.ThrowsAny<ArgumentException>(() => Time.TimeScale = 1e30f);
        Assert.Equal((width, 0, 1f), (Screen.Width, element.PopMaterialCount, Time.TimeScale));
        EngineObject.DestroyImmediate(element.GameObject);
    }

    [Fact]
    public void No_texture_takes_the_memory_of_the_machine()
    {
        // The colour alone takes 4096 × 4096 × 8 bytes, which is 128 MiB and still allowed. The
        // changes to target multiply that: the width and the samples by 4, the cube by 6, the
        // layers by 16.
        var large = new RenderTextureDescriptor(4096, 4096, GraphicsFormat.Rgba16Float, 24);
        var target = new RenderTexture(large);
        Action[] slips =
        [
            () => _ = new Texture2D(16384, 16384, TextureFormat.Rgba32),
            () => _ = new Cubemap(4096, TextureFormat.Alpha8),
            () => _ = new Texture3D(1, 4096, 4096, TextureFormat.Alpha8),
            () => target.Width = 16384,
            () => target.Dimension = TextureDimension.Cube,
            () => target.Descriptor = large with { MsaaSamples = 4 },
            () => target.Descriptor = large with { Dimension = TextureDimension.Texture2DArray, VolumeDepth = 16 },
        ];
        Assert.All(slips, slip => Assert.ThrowsAny<ArgumentException>(slip));
        // Each setter has to check before it stores, or one of the refused values would show here.
        Assert.Equal(large, target.Descriptor);
        EngineObject.DestroyImmediate(target);
    }

    [Fact]
    public void A_large_screen_gets_its_pictures_but_not_from_a_software_driver()
    {
        (int width, int height, GraphicsCapabilities device) = (Screen.Width, Screen.Height, GraphicsCapabilities.Current);
        try
        {
            // llvmpipe is Mesa's software renderer, so each pixel would cost processor time.
            GraphicsCapabilities.Current = new GraphicsCapabilities { DeviceName = "llvmpipe" };
            Assert.ThrowsAny<ArgumentException>(() => Screen.SetResolution(3840, 2160, Screen.FullScreenMode, default));
            GraphicsCapabilities.Current = new GraphicsCapabilities();
            Screen.SetResolution(3840, 2160, Screen.FullScreenMode, default);
            // 7680 × 4320 pixels of 8 bytes with 4 samples are about 1.06 GB of colour, which has
            // to pass with these capabilities.
            EngineObject.DestroyImmediate(new RenderTexture(new RenderTextureDescriptor(7680, 4320, GraphicsFormat.Rgba16Float, 24) { MsaaSamples = 4 }));
        }
        finally
        {
            // Runs after a failed assertion too, so the later tests find the device and picture
            // size they expect.
            GraphicsCapabilities.Current = device;
            Screen.SetPictureSize(width, height);
        }
    }

    [Fact]
    public void Drawing_that_would_take_seconds_is_refused_or_made_smaller()
    {
        Mesh mesh = new() { SubMeshCount = 1 };
        Material material = new(Shader.Find("Sky/Gradient")!);
        // The exception has to name "worlds", so the number of instances is the reason and not the
        // empty mesh.
        Assert.Throws<ArgumentOutOfRangeException>("worlds", () => Graphics.DrawMeshInstanced(mesh, new Matrix4x4[100_000], material));
        // Here the size is cut down to 512 instead of being refused.
        Assert.Equal(512, SkyReflection.Get(material, 16384)!.Width);
        EngineObject.DestroyImmediate(material);
        EngineObject.DestroyImmediate(mesh);
    }
}
