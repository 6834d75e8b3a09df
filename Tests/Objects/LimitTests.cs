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
        foreach (int i in Enumerable.Range(1, 599).OrderBy(i => i == 300))
            chain[i].SetParent(chain[i - 1]);
        Assert.Contains("at most 512 levels", Assert.Single(log.Errors));
        Assert.Null(chain[300].Parent);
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
        Assert.ThrowsAny<ArgumentException>(() => new Texture2D(16384, 16384, TextureFormat.Rgba32));
        Assert.Equal((width, 0), (Screen.Width, element.PopMaterialCount));
        EngineObject.DestroyImmediate(element.GameObject);
    }
}
