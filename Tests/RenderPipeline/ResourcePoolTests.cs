/*
 * Checks how the texture pool hands out, takes back and destroys textures. A texture is asked for
 * and released with its description, and GC stands for the end of a frame, so the order of the
 * Release and GC calls decides what is still alive. xUnit makes a new instance of the class for
 * each test, so each one starts with an empty pool.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class ResourcePoolTests
{
    private readonly TexturePool _pool = new();

    private static TextureDesc Size(int width, int height) => new(new RenderTextureDescriptor(width, height, GraphicsFormat.Rgba8UNorm));

    [Fact]
    public void Descriptions_that_share_a_hash_do_not_share_textures()
    {
        // One less in width against 23 more in height: 1000 * 23 + 700 and 999 * 23 + 723 are both
        // 23700. The assertion below fails if a changed hash no longer lets the pair collide.
        TextureDesc wide = Size(1000, 700);
        TextureDesc high = Size(999, 723);
        Assert.Equal(wide.GetHashCode(), high.GetHashCode());

        RenderTexture first = _pool.GetResource(wide, 2);
        _pool.ReleaseResource(wide, first);
        RenderTexture second = _pool.GetResource(high, 2);

        Assert.NotSame(first, second);
        Assert.Equal(723, second.Height);
        // The idle texture was passed over for the other size, but it is still there for its own.
        Assert.Same(first, _pool.GetResource(wide, 2));
    }

    [Fact]
    public void An_idle_texture_lives_through_the_next_frame_and_double_releases_do_not_count()
    {
        TextureDesc size = Size(8, 8);
        RenderTexture texture = _pool.GetResource(size, 2);
        _pool.ReleaseResource(size, texture);
        _pool.ReleaseResource(size, texture);
        _pool.GC(); // the frame of the release
        Assert.False(texture.IsDestroyed);
        Assert.Same(texture, _pool.GetResource(size, 2));
        Assert.True(_pool.ReturnPoolinfo(size.GetHashCode()));

        _pool.ReleaseResource(size, texture);
        _pool.GC();
        _pool.GC(); // a frame without a use
        Assert.True(texture.IsDestroyed);
    }

    [Fact]
    public void What_the_pool_does_not_know_is_refused_with_an_error()
    {
        using var log = new LogCapture();
        var stranger = new RenderTexture(Size(8, 8).descriptor) { Name = "stranger" };
        _pool.ReleaseResource(Size(8, 8), stranger);
        _pool.GetResource(Size(8, 8), 2);
        // By now the pool has handed out a texture of this size, but not this one, so the refusal
        // is a different one.
        _pool.ReleaseResource(Size(8, 8), stranger);
        Assert.Equal(["Cannot Release Resource : stranger", "Cannot Release Resource 1"], log.Errors);
    }
}
