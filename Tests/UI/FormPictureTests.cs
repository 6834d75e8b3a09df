/*
 * Compares two screens of the form with stored pictures: one with fields filled and text selected,
 * one with a dropdown list open.
 */
using Engine;
using Engine.UI;
using Tests.Rendering;
using Xunit;

namespace Tests.UI;

public sealed class FormPictureTests(GraphicsThread graphics)
{
    [Fact]
    public void Looks_right_while_it_is_worked() => graphics.Run(() =>
    {
        using var form = new FormStage();
        form.Find<InputField>("Password").Text = "secret";
        form.Find<DistanceFieldInputField>("Notes").Text = "Notes wrap at the edge of their field,\nand scroll when\nthere are more lines\nthan fit.";
        form.Find<ScrollRect>("Rooms").SetNormalizedPosition(1, 0.7f);
        form.Find<Button>("Cancel").Interactable = false;
        InputField name = form.Find<InputField>("Name");
        name.Text = "A name that is too long for its field";
        name.Activate();
        // End brings the caret to the end of the overlong text, and the next key selects back over
        // its last word, so the picture shows the field scrolled and with a selection.
        form.Person.Hit(Key.End);
        form.Person.Hit(Key.Left, KeyModifiers.Shift | KeyModifiers.Control);
        form.Person.Wait(0.2f);
        CanvasPictureTests.AssertScreenLooksLike("ui-form");

        form.Find<Dropdown>("Quality").Show();
        // Moves on within the open list, so the picture shows that too.
        form.Person.Hit(Key.Down);
        form.Person.Wait(0.2f);
        CanvasPictureTests.AssertScreenLooksLike("ui-form-list");
    });
}
