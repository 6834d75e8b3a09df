/*
 * Operates the shipped debug panel with a simulated mouse and checks what it does to rendered
 * pixels, to the static ShaderDebug state and to the favourites file. Panel instantiates the
 * template, finds rows and controls, and runs frames after row clicks so the interface can
 * rebuild. Tests that draw go through graphics.Run with a LitStage. DebugState isolates the files
 * and static state, and its Restart imitates a new process between two panels.
 */
using System.Numerics;
using Drovan.ShaderDebugging;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Lighting;
using Tests.Rendering;
using Tests.RenderPipeline;
using Tests.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.ShaderDebugging;

public sealed class DebugPanelTests(GraphicsThread graphics) : IDisposable
{
    private readonly DebugState _state = new();
    private readonly LogCapture _log = new();

    public void Dispose()
    {
        _state.Dispose();
        _log.Dispose();
        // Comes after both disposals so that a failure here cannot skip the clean-up. It makes a
        // logged error fail whichever test caused it.
        Assert.Empty(_log.Errors);
    }

    private static void AssertNear(Color expected, Color32 seen) => Assert.True(LitStage.Difference((Color32)expected, seen) <= 4, $"{(Color32)expected} is expected, here is {seen}");

    [Fact]
    public void An_entry_recolours_the_surfaces_and_the_slider_moves_the_pseudo_colours() => graphics.Run(() =>
    {
        using var stage = new LitStage(800, 450);
        stage.AddFloor(20).Transform.Position -= new Vector3(0, 0.1f, 0); // clear of the range's start
        stage.Add(PrimitiveKind.Sphere, Vector3.UnitY, new Vector3(2)).SharedMaterial!.SetFloat(Shader.PropertyToId("_Smoothness"), 0.4f);
        using var panel = new Panel();
        Color32 Ball() => stage.At(PipelineHarness.Draw(), Vector3.UnitY);
        Color32 lit = Ball();

        panel.Click("Surface", "Smoothness");
        // Choosing an entry alone changes no pixel; the output toggle has to be on as well.
        Assert.Equal(("3:Smoothness", lit), (panel.Tool.selectedOutputText.Name, Ball()));
        panel.Person.Click(panel.Tool.debugOutputToggle);
        // Smoothness 0.4 is shown as a linear value, and sRGB encoding makes it 1.055 *
        // 0.4^(1/2.4) - 0.055 = 0.665.
        AssertNear(new Color(0.665f, 0.665f, 0.665f), Ball());

        panel.Choose(panel.Tool.colorMode, 1);
        AssertNear(ShaderDebug.PseudoColorTable[5], Ball());
        MinMaxSlider slider = panel.Tool.minMaxSliderField.minMaxSlider;
        panel.Person.Drag(PointOf(slider, 0.99f), PointOf(slider, 0.5f));
        // The colour index follows the labels below, counted from 0. Over 0 to 1 in steps of 0.1
        // the value 0.4 is label 5; with the upper end at 0.5 the steps are 0.05 and it is label
        // 9.
        AssertNear(ShaderDebug.PseudoColorTable[9], Ball());
        Assert.Equal("<0 =0 0.05 0.1 0.15 0.2 0.25 0.3 0.35 0.4 0.45 0.5 >0.5", string.Join(' ', panel.Tool.colorCardLayout.texts.Select(static t => t.Content)));
        panel.Choose(panel.Tool.numRange, 4);
        // The drag ends beyond the slider's start, so the lower value stops at -20; the upper one
        // keeps its 0.5.
        panel.Person.Drag(PointOf(slider, 0.1f), PointOf(slider, -1));
        ShaderDebug.GetViewRange(out float min, out float max);
        Assert.Equal((-20, 0.5f), (min, max));

        panel.Click("Geometry", "Position");
        panel.Person.Click(panel.Row("Position").favoriteToggle);
        panel.Person.Click(panel.Tool.rgbaMode.gButton);
        panel.Choose(panel.Tool.numRange, 1);
        panel.Person.Click(slider, 0.2f);
        panel.Person.Wait(0.3f);
        PipelineHarness.Draw();
        PictureComparison.AssertLike(BackBuffer.Texture, "shader-debug-panel");

        panel.Tool.GameObject.SetActive(false);
        Assert.Equal(lit, Ball());
    });

    [Fact]
    public void Favourites_are_kept_over_a_restart()
    {
        using (var panel = new Panel())
        {
            panel.Click("Surface");
            foreach (string entry in (string[])["Emission", "Metallic", "Occlusion"])
                panel.Person.Click(panel.Row(entry).favoriteToggle);
            panel.Person.Run();
            // A favourite's row shows the whole path and the tree's row only the name, which tells
            // the two apart. Removing it in one list must clear the toggle in the other.
            panel.Person.Click(panel.Row("Surface/Metallic").favoriteToggle);
            panel.Person.Run();
            Assert.False(panel.Row("Metallic").favoriteToggle.IsOn);
        }
        DebugState.Restart();

        using var again = new Panel();
        Assert.Equal(["Surface/Emission", "Surface/Occlusion"], Panel.RowsOf(again.Tool.favoriteRuntime).Select(static row => row.nameText.Content));
        again.Click("Surface/Occlusion");
        Assert.Equal((4, "4:Occlusion", true), (ShaderDebug.GetId(), again.Tool.selectedOutputText.Name, again.Row("Surface/Occlusion").IsSelected));
    }

    [Fact]
    public void Channel_buttons_add_what_is_missing_or_else_take_it_away()
    {
        using var panel = new Panel();
        RGBAField field = panel.Tool.rgbaMode;
        Button[] buttons = [field.rgbaButton, field.rButton, field.gButton, field.bButton, field.aButton];
        // Mask bits are r = 1, g = 2, b = 4 and a = 8. From 15, pressing g leaves 13 and three lit
        // buttons, as the common one goes out too; pressing that one fills the mask again, and a
        // further press empties it.
        Assert.Equal([(1, 1), (15, 5), (13, 3), (15, 5), (0, 0)], new[] { 1, 0, 2, 0, 0 }.Select(button =>
        {
            panel.Person.Click(buttons[button]);
            return ((int)ShaderDebug.GetRGBAMask(), buttons.Count(b => b.TargetGraphic!.Color == field.downColor));
        }));
    }

    [Fact]
    public void A_long_menu_has_rows_only_for_what_is_in_view()
    {
        // The list comes from an asset here, as DebugState's file does not exist and InitIfNeed
        // would throw.
        ShaderDebug.autoGenAsset = new TextAsset(string.Join('\n', Enumerable.Range(1, 1000).Select(static id => $"{id} value {id}")));
        ShaderDebug.InitIfNeed();
        using var panel = new Panel();
        // The last row is only built when scrolled into view, so it could not be clicked before.
        panel.Person.Wheel(PointOf(panel.Tool.listView), -10_000);
        panel.Click("value 1000");
        Assert.Equal(1000, ShaderDebug.GetId());
        Assert.InRange(panel.Tool.drawArea.ChildCount, 5, 20);
    }

    [Theory]
    [InlineData("Drovan/Lit", false)]
    [InlineData("Drovan/SimpleLit", false)]
    [InlineData("Drovan/Lit", true)]
    public void Each_listed_id_shows_a_value_of_its_own(string shader, bool deferred) => graphics.Run(() =>
    {
        using var stage = new LitStage(48, 27);
        stage.UseDeferred(deferred);
        stage.Sun.Shadows = LightShadows.Hard;
        stage.AddFloor(shader: shader);
        stage.Add(PrimitiveKind.Cube, Vector3.UnitY, new Vector3(2), shader: shader);
        stage.AddLamp(LightType.Point, new Vector3(2, 1, -2), 5, Color.White);
        Color32[] lit = PipelineHarness.Draw();
        ShaderDebug.Enable(true);
        // With output enabled but no entry chosen (id 0), the picture has to stay as lit.
        Assert.Equal(0, LitStage.CountDifferent(lit, PipelineHarness.Draw(), allowed: 2));

        ShaderDebug.LoadIdFile(Path.Combine(AssetSystem.Folder, "ShaderDebug", "ids.txt"));
        Dictionary<string, Color32[]> pictures = ShaderDebug.GetIdToPath()!.Values.ToDictionary(ShaderDebug.GetMenuName, static path =>
        {
            ShaderDebug.ShowId(path);
            return PipelineHarness.Draw();
        });
        // A stage of 48 by 27 has 1296 pixels, so an id has to alter almost a quarter of them.
        Assert.All(pictures.Values, picture => Assert.True(LitStage.CountDifferent(lit, picture, allowed: 2) > 300));
        Vector3 open = new(2, 0, -2), shaded = new(-1.7f, 0, 0.6f);
        AssertNear(new Color(0.8f, 0.8f, 0.8f), stage.At(pictures["Base colour"], shaded));
        // The floor's normal (0, 1, 0) is shown as n / 2 + 0.5 = (0.5, 1, 0.5), and sRGB encoding
        // turns 0.5 into 0.735.
        AssertNear(new Color(0.735f, 1, 0.735f), stage.At(pictures["Normal"], open));
        AssertNear(Color.White, stage.At(pictures["Sun's shadow"], open));
        AssertNear(Color.Black, stage.At(pictures["Sun's shadow"], shaded));
    });

    /// <summary>The shipped panel and a person with a mouse.</summary>
    private sealed class Panel : IDisposable
    {
        private readonly AssetHandle<GameObject> _template = AssetSystem.LoadNow<GameObject>("ShaderDebug/Panel");

        internal Panel()
        {
            Person = new WidgetStage(EngineObject.Instantiate(_template.Result.Alive() ?? throw _template.Error!));
            Tool = Person.Canvas.GetComponentInChildren<ShaderDebugRuntimeTool>()!;
            Person.Run(2);
        }

        internal WidgetStage Person { get; }

        internal ShaderDebugRuntimeTool Tool { get; }

        internal static List<ShaderDebugField> RowsOf(Component window)
        {
            List<ShaderDebugField> rows = [];
            window.GameObject.GetComponentsInChildren(rows);
            return rows;
        }

        internal ShaderDebugField Row(string text) => RowsOf(Tool).Single(row => row.nameText.Content == text);

        internal void Click(params string[] rows)
        {
            foreach (string text in rows)
            {
                Person.Click(Row(text));
                // A folder's children get their rows as frames run, so the next text can be found.
                Person.Run();
            }
        }

        internal void Choose(EnumField field, int index)
        {
            Person.Click(field.input);
            List<Toggle> items = [];
            field.GameObject.GetComponentsInChildren(items);
            Person.Click(items[index]);
            Person.Wait(0.2f); // until the list has faded
        }

        public void Dispose()
        {
            Person.Dispose();
            _template.Release();
        }
    }
}
