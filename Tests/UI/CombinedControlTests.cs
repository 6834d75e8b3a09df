/*
 * Checks that a form page ends with the same pixels and the same values whether its controls were
 * hidden, disabled, masked or not yet started when the values were set. Tests run their bodies
 * through the graphics thread, since they draw and read back the screen. Most build a Page, which
 * copies the form's panel into an inactive frame, adds the components under test and then starts
 * it or leaves it inactive. Fill sets the values, Look takes the picture and Answers reads the
 * values back for comparison with Filled. In the loops over Absence the first picture becomes the
 * reference for the later ones.
 */
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Rendering;
using Xunit;

namespace Tests.UI;

/// <summary>The form's controls must come to look and answer the same, whatever they went through on the way.</summary>
public sealed class CombinedControlTests(GraphicsThread graphics)
{
    /// <summary>
    /// Follows the order of Page.Answers and the values from Page.Fill. The 13 is the length of the
    /// notes, "Two\nlines of.", with the line break counted as one character; the last two are the
    /// view's and the scrollbar's position in percent.
    /// </summary>
    private const string Filled = "A name that is too long for its field, secret, 13, 5, 2, 25, False, Red, 25, 25";

    /// <summary>
    /// None has to stay first: Enum.GetValues yields the members by value, so the undisturbed page
    /// then supplies the reference picture.
    /// </summary>
    public enum Absence
    {
        None,
        Hidden,
        Disabled,
        NotStarted,
    }

    [Theory]
    [InlineData]
    [InlineData(typeof(Mask))]
    [InlineData(typeof(RectMask2D))]
    [InlineData(typeof(ScrollRect), typeof(Mask), typeof(RectMask2D))]
    public void What_is_set_while_controls_are_away_holds(params Type[] above) => graphics.Run(() =>
    {
        Color32[]? expected = null;
        foreach (Absence absence in Enum.GetValues<Absence>())
        {
            using var page = new Page(above, starts: absence != Absence.NotStarted);
            // Hidden goes inactive here after it has run, while NotStarted has been inactive since
            // the page was built. Fill therefore meets both in an inactive frame, but only one
            // with controls that were active before.
            page.Frame.SetActive(absence is Absence.None or Absence.Disabled);
            page.Enable(absence != Absence.Disabled);
            page.Fill();
            page.Person.Run();
            // Only the group is switched on again before the first picture; the selectable
            // controls and the Rooms view stay disabled until Enable(true) below.
            if (absence == Absence.Disabled)
                page.Find<ToggleGroup>("Team").Enabled = true;
            page.Frame.SetActive(true);

            // Disabled controls show their values too.
            Color32[] seen = page.Look();
            // The first round compares the picture with itself and so cannot fail; it only stores
            // the reference.
            AssertSame(expected ??= seen, seen, $"{absence}");
            page.Enable(true);
            AssertSame(expected, page.Look(), $"{absence}, afterwards");
            Assert.Equal(Filled, page.Answers);
        }
    });

    [Theory]
    [InlineData(typeof(CanvasGroup))]
    [InlineData(typeof(Mask))]
    [InlineData(typeof(Image), typeof(Mask))]
    [InlineData(typeof(RectMask2D))]
    [InlineData(typeof(ScrollRect), typeof(RectMask2D))]
    [InlineData(typeof(Canvas))]
    public void A_component_above_leaves_no_trace_when_it_is_destroyed(params Type[] above) => graphics.Run(() =>
    {
        Color32[]? expected = null;
        // NotStarted leads here, so the reference comes from a page whose frame was still inactive
        // when the component was destroyed.
        foreach (Absence absence in new[] { Absence.NotStarted, Absence.None, Absence.Hidden, Absence.Disabled })
        {
            using var page = new Page(above, starts: absence != Absence.NotStarted);
            // Only the first listed type is destroyed and the others stay, so the order in the
            // test data matters: with Image and Mask, the mask loses its image.
            var victim = (Behaviour)page.Frame.GetComponent(above[0])!;
            page.Fill();
            // ActiveSelf keeps a page that was not started inactive; without it this line would
            // start that page before the component is destroyed.
            page.Frame.SetActive(page.Frame.ActiveSelf && absence != Absence.Hidden);
            victim.Enabled = absence != Absence.Disabled;
            page.Person.Run();
            EngineObject.DestroyImmediate(victim);
            page.Frame.SetActive(true);
            Color32[] seen = page.Look();
            AssertSame(expected ??= seen, seen, $"{absence}");
            Assert.Equal(Filled, page.Answers);
            // Fill left Music off, so a click that arrives turns it on. A leftover CanvasGroup
            // would swallow it, because Page lets that group block all input.
            page.Person.Click(page.Find<Toggle>("Music"), x: 0.05f);
            Assert.True(page.Find<Toggle>("Music").IsOn, $"{absence}: the click was lost");
        }
    });

    [Theory]
    [InlineData(typeof(Mask), null)]
    [InlineData(typeof(Mask), typeof(Mask))]
    [InlineData(typeof(Mask), typeof(RectMask2D))]
    [InlineData(typeof(RectMask2D), typeof(RectMask2D))]
    public void A_list_is_seen_whole_beyond_the_masks_above_its_dropdown(Type above, Type? own) => graphics.Run(() =>
    {
        using var form = new FormStage();
        Dropdown dropdown = form.Find<Dropdown>("Quality");
        // The template gets its own mask before the first Show, so both pictures contain its
        // effect and only the mask above differs.
        if (own is not null)
            dropdown.Template!.GameObject.AddComponent(own);
        dropdown.Show();
        Color32[] expected = Look(form.Person);
        dropdown.Hide();
        // Gives the closing list time to fade out and go, so that the next Show builds one under
        // the new mask.
        form.Person.Wait(0.2f);
        dropdown.GameObject.AddComponent(above);
        dropdown.Show();
        AssertSame(expected, Look(form.Person), "below the mask");
    });

    [Fact]
    public void A_canvas_leaves_the_masks_above_it_when_it_begins_to_sort_itself_or_becomes_the_root() => graphics.Run(() =>
    {
        using var page = new Page([typeof(Mask), typeof(RectMask2D)], starts: true);
        Canvas inner = page.Find<Image>("Panel").GameObject.AddComponent<Canvas>()!;
        Graphic title = page.Find<Graphic>("Title");
        (bool, bool) Masked()
        {
            // The masks' effect is read only after a run, because the renderer is brought up to
            // date there and not in the setters.
            page.Person.Run();
            // A Mask shows as a material other than the graphic's own, a RectMask2D as rectangle
            // clipping, so the pair tells which of the two still reaches the title.
            return (title.CanvasRenderer.GetMaterial() != title.Material, title.CanvasRenderer.HasRectClipping);
        }

        Assert.Equal((true, true), Masked());
        inner.OverrideSorting = true;
        Assert.Equal((false, false), Masked());
        inner.OverrideSorting = false;
        Assert.Equal((true, true), Masked());
        // With the stage's canvas gone the inner one is the root, and the masks on the frame now
        // lie above it.
        foreach (Type kind in new[] { typeof(GraphicRaycaster), typeof(CanvasScaler), typeof(Canvas) })
            EngineObject.DestroyImmediate(page.Person.Canvas.GetComponent(kind));
        Assert.Equal((false, false), Masked());
    });

    private static Color32[] Look(WidgetStage person)
    {
        // Lets running fades end first, as a half-faded list would make the picture depend on
        // timing.
        person.Wait(0.2f);
        CanvasPictureTests.DrawScreen();
        return Pictures.Read(BackBuffer.Texture);
    }

    private static void AssertSame(Color32[] expected, Color32[] seen, string when)
    {
        // Sums the differences of red, green and blue and ignores alpha. Grey 10 against grey 18
        // gives 24 and still passes; one step more in any channel counts as wrong.
        static bool Differ(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) > 24;
        int wrong = 0;
        for (int i = 0; i < seen.Length; i++)
            wrong += Differ(expected[i], seen[i]) ? 1 : 0;
        Assert.True(wrong == 0, $"{when}: {wrong} pixels differ");
    }

    /// <summary>The form's panel, fresh from the content, in a frame that is too small for it and has the given components.</summary>
    private sealed class Page : IDisposable
    {
        private readonly FormStage _form = new();
        private readonly LogCapture _log = new();

        internal Page(Type[] above, bool starts)
        {
            EngineObject.DestroyImmediate(_form.Find<Image>("Panel").GameObject);
            Frame = Person.Add<Image>(new Rect(130, 90, 700, 360)).GameObject;
            Frame.SetActive(false);
            // The frame is inactive at this point, so nothing in the copy starts before the
            // components above it are in place and set up.
            GameObject panel = EngineObject.Instantiate(_form.Template.Transform.GetChild(0).GameObject, Frame.Transform);
            panel.Name = "Panel";
            // The frame already has the Image it was created with, so that type is left out.
            foreach (Type kind in above.Where(kind => kind != typeof(Image)))
                Frame.AddComponent(kind);
            if (Frame.GetComponent<ScrollRect>() is { } view)
                (view.Content, view.MovementType) = ((RectTransform)panel.Transform, ScrollMovement.Clamped);
            // These settings make a leftover group noticeable, as a paler picture or a lost click.
            if (Frame.GetComponent<CanvasGroup>() is { } group)
                (group.Interactable, group.BlocksRaycasts, group.Alpha) = (false, false, 0.5f);
            Frame.SetActive(starts);
            Person.Run(2);
        }

        internal GameObject Frame { get; }

        internal WidgetStage Person => _form.Person;

        /// <summary>
        /// Assert.Single makes this throw unless exactly one toggle of the team is on. Rooms is
        /// read through both its view and its scrollbar, which must agree.
        /// </summary>
        internal string Answers => string.Join(", ", new object[]
        {
            Find<InputField>("Name").Text, Find<InputField>("Password").Text, Find<DistanceFieldInputField>("Notes").Text.Length,
            Find<Dropdown>("Quality").Value, Find<DistanceFieldDropdown>("Language").Value, Find<Slider>("Volume").Value,
            Find<Toggle>("Music").IsOn, Assert.Single(Team.GetActiveToggles()).Name,
            MathF.Round(Find<ScrollRect>("Rooms").NormalizedPosition.Y * 100), MathF.Round(Find<Scrollbar>("Rooms").Value * 100),
        });

        private ToggleGroup Team => Find<ToggleGroup>("Team");

        public void Dispose()
        {
            // The form goes first while the log still listens, so errors raised during its
            // teardown fail the test too.
            _form.Dispose();
            _log.Dispose();
            Assert.Empty(_log.Errors);
        }

        /// <summary>
        /// Takes the first object of that name and searches it and its children, inactive ones
        /// included, since the frame is often inactive. An unknown name throws; a missing component
        /// comes back as null despite the "!".
        /// </summary>
        internal T Find<T>(string name) where T : Component =>
            All<Transform>().First(part => part.Name == name).GameObject.GetComponentInChildren<T>(includeInactive: true)!;

        internal Color32[] Look() => CombinedControlTests.Look(Person);

        internal void Enable(bool enabled)
        {
            // Names the Rooms view explicitly so that a ScrollRect put on the frame by the test
            // data is left alone.
            foreach (Behaviour control in All<Behaviour>().Where(part => part is Selectable or ToggleGroup || part == Find<ScrollRect>("Rooms")))
                control.Enabled = enabled;
        }

        internal void Fill()
        {
            Find<InputField>("Name").Text = "A name that is too long for its field";
            Find<InputField>("Password").Text = "secret";
            Find<DistanceFieldInputField>("Notes").Text = "Two\nlines of.";
            (Find<Dropdown>("Quality").Value, Find<DistanceFieldDropdown>("Language").Value) = (5, 2);
            (Find<Slider>("Volume").Value, Find<Toggle>("Music").IsOn) = (25, false);
            // Switching on two members in turn makes the group move its choice; Answers expects
            // only Red to remain.
            Find<Toggle>("Any").IsOn = true;
            Find<Toggle>("Red").IsOn = true;
            Find<ScrollRect>("Rooms").SetNormalizedPosition(1, 0.25f);
        }

        private List<T> All<T>() where T : Component
        {
            List<T> all = [];
            Frame.GetComponentsInChildren(all, includeInactive: true);
            return all;
        }
    }
}
