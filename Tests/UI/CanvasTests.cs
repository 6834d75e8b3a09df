using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

/// <summary>What canvases draw, and in which order.</summary>
public sealed class CanvasTests : IDisposable
{
    private readonly List<GameObject> _objects = [];
    private readonly Canvas _canvas;

    public CanvasTests() => _canvas = MakeCanvas("canvas");

    public void Dispose()
    {
        foreach (GameObject made in _objects)
            EngineObject.DestroyImmediate(made);
    }

    private Canvas MakeCanvas(string name)
    {
        var canvas = new GameObject(name).AddComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        _objects.Add(canvas.GameObject);
        return canvas;
    }

    private static RawImage Add(string name, Transform parent)
    {
        RawImage image = new GameObject(name).AddComponent<RawImage>()!;
        image.Transform.SetParent(parent, worldPositionStays: false);
        return image;
    }

    [Fact]
    public void Elements_are_drawn_in_the_order_of_the_tree_as_it_changes()
    {
        RawImage a = Add("a", _canvas.Transform), b = Add("b", _canvas.Transform), c = Add("c", b.Transform);
        Assert.Equal((0, 1, 2), Depths());
        a.Transform.SiblingIndex = 1;
        Assert.Equal((2, 0, 1), Depths());
        c.Transform.SetParent(a.Transform);
        Assert.Equal((1, 0, 2), Depths());
        b.GameObject.SetActive(false);
        Assert.Equal((0, -1, 1), Depths());
        c.Transform.SetParent(MakeCanvas("other").Transform);
        Assert.Equal((0, -1, 0), Depths());
        a.Transform.SetParent(null);
        Assert.Equal((-1, -1, 0), Depths());
        Assert.Equal(0, VertexCount(_canvas));

        (int A, int B, int C) Depths()
        {
            Canvas.UpdateAll();
            return (a.Depth, b.Depth, c.Depth);
        }
    }

    [Fact]
    public void A_canvas_before_a_moving_camera_keeps_its_mesh()
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        _objects.Add(camera.GameObject);
        _canvas.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        _canvas.WorldCamera = camera;
        RawImage clip = Add("clip", _canvas.Transform), image = Add("image", clip.Transform);
        clip.GameObject.AddComponent<RectMask2D>();
        camera.Transform.Position = new Vector3(900, 40, -700);
        Canvas.UpdateAll();
        Canvas.UpdateAll();
        CanvasLayer layer = Assert.Single(_canvas.Painter.Layers);
        (uint version, uint content) = (layer.Version, layer.Mesh.ContentVersion);

        for (int i = 0; i < 20; i++)
        {
            camera.Transform.Position += new Vector3(0.37f, 0.01f, 0.9f);
            camera.Transform.Rotation = Rotation.FromEuler(new Vector3(3, 17 * i, 0));
            Canvas.UpdateAll();
        }
        Assert.Equal((version, content), (layer.Version, layer.Mesh.ContentVersion));

        image.Transform.LocalPosition += Vector3.UnitX;
        Canvas.UpdateAll();
        Assert.NotEqual(content, layer.Mesh.ContentVersion);
    }

    private static int VertexCount(Canvas canvas) => canvas.Painter.Layers.Sum(static l => l.Mesh.VertexCount);
}
