/*
 * Times one kind of change after another on the same canvas, so each case inherits what the
 * earlier ones left there. Run measures the bare screen first, then fills it and passes each case
 * to Report, which also averages how many text meshes were built. That count travels through a
 * static field that CountedText raises and Report resets. CreateScreen and RunFrame also serve the
 * scroll view benchmark.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Engine.UI;

namespace Benchmarks;

/// <summary>
/// Whole frames on the null device, with a screen of 500 images and 200 texts under the pointer: while nothing changes,
/// while one text changes in every frame, and without the screen for comparison.
/// </summary>
internal static class UserInterfaceBenchmark
{
    private const int Columns = 25;
    private const int Images = 500;
    private const int Texts = 200;
    private static int _textsBuilt;

    internal static void Run()
    {
        GameObject canvas = CreateScreen();
        Measure.Report("frame without elements", 1, RunFrame);

        CountedText[] texts = Fill(canvas.Transform);
        // Lets the new elements build their first meshes, which would otherwise count in the case
        // where nothing changes.
        RunFrame();
        Report("frame, 700 elements that do not change", RunFrame);

        // Shared by the lambdas below and never reset, so each case goes on from the number the
        // last one reached.
        int number = 0;
        Report("frame, one text changes", () =>
        {
            texts[Texts / 2].Content = $"Text {++number % 1000}";
            RunFrame();
        });
        Report("frame, one text gets longer or shorter", () =>
        {
            // Alternates between one digit and two, so the text's width changes in every frame as
            // well as its content.
            texts[Texts / 2].Content = ++number % 2 == 0 ? "9" : "10";
            RunFrame();
        });
        Report("frame, one image moves", () =>
        {
            // Child 0 is the first image, which carries a label, so a text moves along with it.
            canvas.Transform.GetChild(0).LocalPosition = new Vector3(++number % 100, 0, 0);
            RunFrame();
        });
        CanvasGroup group = canvas.AddComponent<CanvasGroup>()!;
        Report("frame, the whole screen fades", () =>
        {
            group.Alpha = ++number % 100 / 100f;
            RunFrame();
        });

        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        canvas.GetComponent<Canvas>()!.WorldCamera = camera;
        canvas.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        Report("frame, the screen before a moving camera", () =>
        {
            camera.Transform.Position = new Vector3(++number % 100, 0, 0);
            RunFrame();
        });
    }

    /// <summary>
    /// Counts the calls itself, so the average covers every frame that Measure runs, whatever their
    /// number. One rebuilt text in each frame reads as 1.00.
    /// </summary>
    private static void Report(string name, Action frame)
    {
        int frames = 0;
        _textsBuilt = 0;
        Measure.Report(name, 1, () =>
        {
            frames++;
            frame();
        });
        Console.WriteLine($"{"",-40} {(double)_textsBuilt / frames,10:N2} texts built a frame");
    }

    /// <summary>An empty canvas on the screen, with nothing else to draw.</summary>
    internal static GameObject CreateScreen()
    {
        GraphicsSettings.PipelineAsset = new EmptyPipelineAsset();
        var canvas = new GameObject("screen", typeof(Canvas), typeof(GraphicRaycaster), typeof(EventSystem));
        canvas.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        return canvas;
    }

    internal static void RunFrame()
    {
        MainLoop.RunFrame(0.016f);
        RenderPipelineHost.RenderFrame();
    }

    private static CountedText[] Fill(Transform canvas)
    {
        Font font = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449").Result!;
        Sprite[] sprites = [.. Enumerable.Range(0, 4).Select(_ => Sprite.Create(new Texture2D(16, 16), new Rect(0, 0, 16, 16), Vector2.Zero)!)];
        var texts = new List<CountedText>();
        for (int i = 0; i < Images; i++)
        {
            Image image = Place<Image>(canvas, i);
            // Integer division gives runs of 125 neighbours the same sprite: images 0 to 124 take
            // sprite 0, image 125 starts sprite 1.
            image.Sprite = sprites[i * sprites.Length / Images];
            // Spreads the texts evenly: an image gets one when its share, rounded down, has caught
            // up with the count. That picks images 0, 3, 5, 8, 10 and so on, two in five, and
            // image 498 gets the 200th.
            if (i * Texts / Images < texts.Count)
                continue;

            // A label on its image: neighbours that look different are drawn one by one.
            CountedText text = Place<CountedText>(image.Transform, 0);
            // Place has put it at the grid's first cell, (-600, -300); zero brings it back onto
            // its image.
            text.RectTransform!.AnchoredPosition = Vector2.Zero;
            text.Font = font;
            text.Content = $"Text {i}";
            texts.Add(text);
        }
        return [.. texts];
    }

    private static T Place<T>(Transform canvas, int index) where T : Graphic
    {
        T element = new GameObject(typeof(T).Name).AddComponent<T>()!;
        element.Transform.SetParent(canvas, worldPositionStays: false);
        element.RectTransform!.SizeDelta = new Vector2(50, 30);
        // The steps equal the element's size, so cells touch without overlapping. Index 499 is
        // column 24, row 19, at (600, 270).
        element.RectTransform.AnchoredPosition = new Vector2(index % Columns * 50 - 600, index / Columns * 30 - 300);
        return element;
    }

    private sealed class CountedText : Text
    {
        protected override void PopulateMesh(VertexHelper mesh)
        {
            _textsBuilt++;
            base.PopulateMesh(mesh);
        }
    }

    private sealed class EmptyPipelineAsset : RenderPipelineAsset
    {
        protected override RenderPipeline CreatePipeline() => new EmptyPipeline();
    }

    private sealed class EmptyPipeline : RenderPipeline
    {
        protected override void Render(RenderContext context, List<Camera> cameras)
        {
        }
    }
}
