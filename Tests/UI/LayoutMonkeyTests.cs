/*
 * Looks for layouts that need more than one frame to settle. Each act lets Change alter a random
 * tree, runs one frame, notes the place of every rectangle and then forces another layout, which
 * must not move any of them. A failure names its seed and act.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

/// <summary>Random trees of groups, elements and fitters, changed at random.</summary>
public sealed class LayoutMonkeyTests
{
    [Fact]
    public void One_frame_after_any_change_another_layout_moves_nothing()
    {
        for (int seed = 0; seed < 60; seed++)
        {
            // One generator per seed makes each choice of a run, so a failure can be repeated from
            // its seed. An added or dropped draw in Change shifts what follows it.
            var dice = new Random(seed);
            using var stage = new WidgetStage();
            RectTransform root = stage.Add<RectTransform>(new Rect(0, 0, 600, 400));
            List<RectTransform> all = [root];
            for (int act = 0; act < 60; act++)
            {
                int kind = dice.Next(10);
                Change(stage, kind, all[dice.Next(all.Count)], all[dice.Next(all.Count)], root, dice);
                stage.Run();
                all.Clear();
                // Read anew after each act, because rectangles may have been added or destroyed.
                // Inactive ones are included so that a later act can switch them on again.
                root.GameObject.GetComponentsInChildren(all, includeInactive: true);
                Rect[] before = [.. all.Select(PlaceOf)];
                LayoutRebuild.Force(root);
                // Index 0 is a possible find, so -1 stands for nothing moved.
                int moved = Enumerable.Range(0, all.Count).FirstOrDefault(i => Differ(before[i], PlaceOf(all[i])), -1);
                if (moved >= 0)
                    Assert.Fail($"seed {seed}, act {act} of kind {kind}: {before[moved]} became {PlaceOf(all[moved])}");
            }
        }
    }

    /// <summary>
    /// Adds up the shifts of two opposite corners, which catches moves and changes of size alike
    /// and forgives rounding up to 0.1.
    /// </summary>
    private static bool Differ(Rect a, Rect b) => Vector2.Distance(a.Min, b.Min) + Vector2.Distance(a.Max, b.Max) > 0.1f;

    private static void Change(WidgetStage stage, int kind, RectTransform rect, RectTransform other, RectTransform root, Random dice)
    {
        bool Toss() => dice.Next(2) == 0;
        T Ensure<T>() where T : Component => rect.GetComponent<T>() ?? rect.GameObject.AddComponent<T>()!;
        switch (kind)
        {
            case 0 or 1:
                stage.Add<RectTransform>(new Rect(0, 0, dice.Next(20, 200), dice.Next(20, 200)), rect);
                break;
            case 2 when rect.GetComponent<LayoutGroup>() == null:
                rect.GameObject.AddComponent(dice.GetItems([typeof(HorizontalLayoutGroup), typeof(VerticalLayoutGroup), typeof(GridLayoutGroup)], 1)[0]);
                break;
            // Kind 2 gets here when the rectangle already has a group. A grid matches neither
            // case, and the act then changes nothing.
            case 2 or 3 when rect.GameObject.TryGetComponent(out HorizontalOrVerticalLayoutGroup? line):
                (line.ChildControlWidth, line.ChildControlHeight, line.ChildForceExpandWidth, line.ChildForceExpandHeight) = (Toss(), Toss(), Toss(), Toss());
                (line.Spacing, line.ReverseArrangement, line.Enabled) = (dice.Next(9), Toss(), dice.Next(5) > 0);
                break;
            case 4:
                // The ranges reach below zero, where an element states no wish.
                LayoutElement element = Ensure<LayoutElement>();
                (element.MinWidth, element.PreferredWidth, element.PreferredHeight) = (dice.Next(-50, 50), dice.Next(-99, 200), dice.Next(-99, 200));
                (element.FlexibleWidth, element.IgnoresLayout) = (dice.Next(-1, 3), dice.Next(5) == 0);
                break;
            case 5:
                (Ensure<ContentSizeFitter>().HorizontalFit, Ensure<ContentSizeFitter>().VerticalFit) = ((FitMode)dice.Next(3), (FitMode)dice.Next(3));
                break;
            case 6 when rect != root:
                rect.GameObject.SetActive(!rect.GameObject.ActiveSelf);
                break;
            // A rectangle hung below its own descendant would close the tree into a ring.
            case 7 when rect != root && !other.IsChildOf(rect):
                rect.SetParent(other, worldPositionStays: false);
                rect.SiblingIndex = 0;
                break;
            case 8:
                rect.SizeDelta = new Vector2(dice.Next(400), dice.Next(400));
                break;
            // Comes up at most once in 30 acts, against two in ten that add a rectangle, so the
            // tree tends to grow although a whole branch goes at a time.
            case 9 when rect != root && dice.Next(3) == 0:
                EngineObject.DestroyImmediate(rect.GameObject);
                break;
        }
    }
}
