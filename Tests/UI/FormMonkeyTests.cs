/*
 * Works the form with random clicks, keys, wheel turns and text while its own listeners disable or
 * destroy parts of it. Each seed gets a new form and one Random that drives both Act and Sabotage,
 * so a failing seed named in the message can be repeated. Errors are read from the captured log
 * after each round.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

public sealed class FormMonkeyTests
{
    private static readonly Key[] Keys =
        [Key.Left, Key.Right, Key.Up, Key.Down, Key.Home, Key.End, Key.Backspace, Key.Delete, Key.Enter, Key.Escape, Key.Tab, Key.A, Key.X, Key.V];

    /// <summary>Somebody hits and clicks at random, while listeners switch off or destroy the control that calls them, or a part of it.</summary>
    [Fact]
    public void Nothing_fails_and_no_character_is_cut_in_two()
    {
        using var log = new LogCapture();
        for (int seed = 0; seed < 12; seed++)
        {
            var dice = new Random(seed);
            using var form = new FormStage();
            List<Selectable> controls = [];
            form.Person.Canvas.GetComponentsInChildren(controls);
            // The loop variable is new in each round, so each listener sabotages its own control.
            foreach (Selectable control in controls)
                ListenTo(control, () => Sabotage(control, dice));

            for (int act = 0; act < 200; act++)
            {
                // The list is not pruned, so the control picked may be destroyed by now; Act and
                // Sabotage both allow for that.
                Act(form.Person, controls[dice.Next(controls.Count)], dice);
                // EnumerateRunes yields the replacement character for half a surrogate pair, which
                // is how a split emoji shows.
                Assert.All(controls.OfType<InputFieldBase>(), field => Assert.DoesNotContain(System.Text.Rune.ReplacementChar, field.Text.EnumerateRunes()));
            }
            string? failure = log.Errors.FirstOrDefault(error => !error.Contains("needs a canvas above it, and a template"));
            Assert.True(failure is null, $"seed {seed}: {failure}");
        }
    }

    private static void ListenTo(Selectable control, Action listener)
    {
        (control as Button).Alive()?.Clicked.Add(listener);
        (control as ValueControl<bool>).Alive()?.ValueChanged.Add(_ => listener());
        (control as ValueControl<int>).Alive()?.ValueChanged.Add(_ => listener());
        (control as ValueControl<float>).Alive()?.ValueChanged.Add(_ => listener());
        (control as InputFieldBase).Alive()?.ValueChanged.Add(_ => listener());
        (control as InputFieldBase).Alive()?.EditEnded.Add(_ => listener());
    }

    private static void Sabotage(Selectable control, Random dice)
    {
        // A destroyed control compares equal to null. Of the other calls, one in six does harm.
        if (control == null || dice.Next(6) > 0)
            return;
        List<Transform> parts = [control.Transform.Parent!];
        control.GameObject.GetComponentsInChildren(parts, includeInactive: true);
        GameObject victim = parts[dice.Next(parts.Count)].GameObject;
        if (dice.Next(2) == 0)
            EngineObject.DestroyImmediate(victim);
        else
            victim.SetActive(false);
    }

    private static void Act(WidgetStage person, Selectable control, Random dice)
    {
        // The height is 1 - 3ab with a and b from 0 up to 1, so it runs from 1 down to nearly -2:
        // 0.5 and 0.5 give 0.25, while 0.9 and 0.9 give -1.43, below the control.
        Vector2 point = control != null ? WidgetStage.PointOf(control, dice.NextSingle(), 1 - 3 * dice.NextSingle() * dice.NextSingle()) : Vector2.Zero;
        switch (dice.Next(10))
        {
            case 0:
                person.Click(point);
                break;
            case 1:
                // Stays pressed until a later act releases it, so the acts between happen with the
                // button down.
                person.Press(point);
                break;
            case 2:
                person.Wheel(point, dice.Next(-3, 4));
                break;
            case 3:
                person.Release();
                break;
            case 4:
                person.Do(InputEvent.Composition("ni"));
                person.Do(InputEvent.Composition(""), InputEvent.Text("a😀 wide words 😀"));
                break;
            default:
                person.Hit(Keys[dice.Next(Keys.Length)], (KeyModifiers)dice.Next(4));
                break;
        }
    }
}
