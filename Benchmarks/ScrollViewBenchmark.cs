/*
 * Builds a scrolling list on the shared test canvas, walks through it once from end to end, then
 * measures frames with and without scrolling. CreateScreen has to come before any frame, since it
 * also installs the pipeline that RunFrame renders with.
 */
using System.Numerics;
using Engine;
using Engine.UI;

namespace Benchmarks;

/// <summary>Whole frames on the null device, with a masked list of 1,000 rows of an image and a text that scrolls in every frame.</summary>
internal static class ScrollViewBenchmark
{
    private const int Rows = 1000;

    internal static void Run()
    {
        Transform canvas = UserInterfaceBenchmark.CreateScreen().Transform;
        ScrollRect view = Add<ScrollRect>(canvas);
        view.RectTransform!.SizeDelta = new Vector2(400, 600);
        view.GameObject.AddComponent<RectMask2D>();
        var list = Add<VerticalLayoutGroup>(view.Transform);
        list.GameObject.AddComponent<ContentSizeFitter>()!.VerticalFit = FitMode.PreferredSize;
        view.Content = list.RectTransform!;
        // The height starts at 0 because the fitter sets it from the rows' preferred heights.
        view.Content.SizeDelta = new Vector2(400, 0);
        view.VerticalScrollbar = Add<Scrollbar>(canvas);
        view.VerticalScrollbar.HandleRect = Add<Image>(view.VerticalScrollbar.Transform).RectTransform;

        Font font = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449").Result!;
        for (int i = 0; i < Rows; i++)
        {
            Image row = Add<Image>(list.Transform);
            row.GameObject.AddComponent<LayoutElement>()!.PreferredHeight = 30;
            Text label = Add<Text>(row.Transform);
            label.RectTransform!.Stretch();
            (label.Font, label.Content) = (font, $"Row {i}");
        }

        // A row builds its mesh when it is first seen.
        for (int page = 0; page <= Rows / 10; page++)
        {
            // 1,000 rows of 30 make about 30,000 units, seen through a view of 600. A step of 0.01
            // moves the list by about 294, ten rows where twenty fit, so no row is skipped.
            view.SetNormalizedPosition(1, page * 10f / Rows);
            UserInterfaceBenchmark.RunFrame();
        }

        // Read after the pages above, which keeps their layouts out of the difference printed
        // below.
        long layouts = LayoutRebuild.Passes;
        int frame = 0;
        Measure.Report("frame, 1,000 rows scroll", 1, () =>
        {
            // Each call moves on by 1/2000 of the range, about half a row; call 2,000 gives 0 and
            // jumps back.
            view.SetNormalizedPosition(1, ++frame % 2000 / 2000f);
            UserInterfaceBenchmark.RunFrame();
        });
        Console.WriteLine($"{"",-40} {LayoutRebuild.Passes - layouts,10:N0} layouts in {frame:N0} frames");
        Measure.Report("frame, 1,000 rows rest", 1, UserInterfaceBenchmark.RunFrame);
    }

    private static T Add<T>(Transform parent) where T : Component
    {
        T element = new GameObject(typeof(T).Name).AddComponent<T>()!;
        element.Transform.SetParent(parent, worldPositionStays: false);
        return element;
    }
}
