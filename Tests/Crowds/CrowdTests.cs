/*
 * Checks which culling and draw commands crowds record, in what order and in which frame. Built
 * crowds are reached through static hooks in Utils; Run invokes chosen hooks in a new frame and
 * condenses the recorded commands into text such as "50 p0", which the tests compare. A crowd
 * below a parent can be taken over by a batch on that parent, which shows as a culling distance of
 * 60 instead of 50. Order matters, since what an earlier hook or frame has culled decides what a
 * later draw can use.
 */
using System.Text.RegularExpressions;
using Drovan.Rendering;
using Drovan.RenderPipeline.NPC;
using Engine;
using Xunit;

namespace Tests.Crowds;

/// <summary>What crowds record, and when.</summary>
public sealed partial class CrowdTests : IDisposable
{
    private readonly CrowdStage _stage = new();

    /// <summary>
    /// Also asserts that the log holds no error, so a crowd that refuses its data must do so
    /// without logging one.
    /// </summary>
    public void Dispose() => _stage.Dispose();

    /// <summary>Invokes hooks by their letters in a new frame; gives each culling as its distance, each draw as "p" and its pass.</summary>
    private static string Run(string hooks)
    {
        // A frame of no length separates these hooks from those of the previous call, so two calls
        // in a row show a first and a later frame.
        MainLoop.RunFrame(0);
        string[] commands = CrowdStage.Record(cmd =>
        {
            foreach (char hook in hooks)
            {
                // A hook is null while nothing is attached to it. The last arm serves 'm' and any
                // letter not listed.
                Action<CommandBufferEx, bool>? entries = hook switch
                {
                    's' => Utils.DrawExpand_Dynamic_Shadow,
                    'd' => Utils.DrawExpand_Depth_Only,
                    'o' => Utils.DrawExpand_Opaque,
                    'O' => Utils.DrawExpand_Opaque_PreDraw,
                    'S' => Utils.DrawExpand_Dynamic_PreShadow,
                    'z' => Utils.DrawExpand_Opaque_PerDepth,
                    _ => Utils.DrawExpand_NPCMask,
                };
                entries?.Invoke(cmd, true);
            }
        });
        Assert.True(SamplerStack.IsEmpty());
        return string.Join(' ', commands.Select(line => CullingOrDraw().Match(line)).Where(match => match.Success)
            .Select(match => match.Groups["far"].Success ? match.Groups["far"].Value : "p" + match.Groups["pass"].Value));
    }

    /// <summary>
    /// The first alternative reads a whole number, with a sign because switched-off culling records
    /// -1; the second reads one digit, so passes above 9 would be cut short.
    /// </summary>
    [GeneratedRegex(@"cullingFar.* = (?<far>-?\d+)|^DrawMeshIndirect.*Pass = (?<pass>\d)")]
    private static partial Regex CullingOrDraw();

    /// <summary>
    /// In "sso" the shadow hooks draw nothing in the first frame; in the next they draw with the
    /// result that the opaque hook left behind, giving "p1 p1" before the new culling at 50. The
    /// depth hook culls when it comes first, as in "doo", but behind a shadow hook it leaves that
    /// to the opaque one, as in "sdo". With "own culling" the shadow, depth and opaque draws each
    /// cull for themselves.
    /// </summary>
    [Theory]
    [InlineData("", "sso", "50 p0", "p1 p1 50 p0")] // before the first culling nothing is drawn
    [InlineData("", "sdo", "50 p0", "p1 p2 50 p0")]
    [InlineData("", "doo", "50 p2 p0 p0", "50 p2 p0 p0")]
    [InlineData("", "SsOom", "10 p1 50 p0 p3", "10 p1 50 p0 p3")]
    [InlineData("own culling", "sdoSO", "10 p1 50 p2 50 p0", "10 p1 50 p2 50 p0")]
    [InlineData("own culling, one distance", "s", "50 p1", "50 p1")]
    [InlineData("no culling", "sdo", "p1 p2 p0", "p1 p2 p0")]
    [InlineData("early depth", "zo", "50 p2 p0", "50 p2 p0")]
    [InlineData("early depth before", "zo", "50 p2 p0", "50 p2 p0")]
    public void A_crowd_culls_as_its_settings_say(string settings, string hooks, string firstFrame, string laterFrames)
    {
        GpuDrivenNpc crowd = _stage.Crowd([_stage.Standing(0)], crowd =>
        {
            (crowd.unitCullAndDraw, crowd.computeCullingOnce) = (!settings.Contains("own culling"), settings.Contains("one distance"));
            (crowd.useEarlyZ, crowd.earlyZ_Before) = (settings.Contains("early depth"), settings.Contains("before"));
            crowd.useComputerCulling = settings != "no culling";
        });
        crowd.Build(); // attaches nothing twice
        Assert.Equal((firstFrame, laterFrames), (Run(hooks), Run(hooks)));
        crowd.Enabled = false;
        Assert.Equal("", Run(hooks));
        // The hooks are static and outlive the stage, so a crowd that stayed attached would record
        // in later tests too.
        Assert.Null(Utils.DrawExpand_Opaque);
    }

    [Theory]
    [InlineData("colour 1 of 2", true)]
    [InlineData("no colours", true)]
    [InlineData("colour 2 of 2", false)]
    [InlineData("colour below 0", false)]
    [InlineData("nine nodes", false)]
    [InlineData("nine lights", false)]
    [InlineData("no figures", false)]
    [InlineData("no animations", false)]
    [InlineData("no mesh", false)]
    [InlineData("no kernel", false)]
    public void A_crowd_that_is_built_again_draws_only_data_that_pass_the_check(string change, bool passes)
    {
        GpuDrivenNpc crowd = _stage.Crowd([_stage.Standing(0), _stage.Standing(1)], crowd => crowd.npcRenderData.clothColors = [default, default]);
        // The second of two figures is changed, so a check that looks only at the first would let
        // the bad data through.
        NpcData figure = crowd.npcDatas![1];
        // The arms assign values of different types; the cast in the last one gives the expression
        // the common type it needs to compile. That arm serves "no kernel".
        _ = change switch
        {
            "colour 1 of 2" => figure.npcParm1.X = 1,
            "no colours" => crowd.npcRenderData.clothColors = null,
            "colour 2 of 2" => figure.npcParm1.X = 2,
            "colour below 0" => figure.npcParm1.X = -0.5f,
            "nine nodes" => figure.traceNodeDatas = figure.traceNodeDatas![1..],
            "nine lights" => figure.lightProbesData = figure.lightProbesData![1..],
            "no figures" => crowd.npcDatas = [],
            "no animations" => crowd.npcRenderData.animationUVs = [],
            "no mesh" => crowd.npcRenderData.mesh = null,
            _ => (object?)(crowd.computeShader = null),
        };
        // The crowd was valid and attached when it was made, so a failed check must also stop what
        // the earlier build had set up.
        crowd.Build();
        Assert.Equal(passes ? "50 p0" : "", Run("o"));
    }

    [Fact]
    public void Without_a_main_camera_nothing_that_needs_culling_is_drawn()
    {
        _stage.Crowd([_stage.Standing(0)]);
        _stage.Crowd([_stage.Standing(0)], parent: _stage.Sun.Transform);
        Assert.Equal("50 p0 60 p0", Run("o"));
        EngineObject.DestroyImmediate(_stage.Camera);
        Assert.Equal("", Run("o"));
    }

    [Fact]
    public void A_batch_culls_for_every_draw_and_keeps_the_crowds_that_it_has_taken_over()
    {
        Transform parent = _stage.Sun.Transform;
        _stage.Crowd([_stage.Standing(0)], crowd => crowd.npcRenderData.TurnSpeed = 7, parent);
        GPUDrivenNPCUnitCull batch = parent.GetComponent<GPUDrivenNPCUnitCull>()!;
        Assert.Equal("16 p1 60 p2 60 p0 60 p3", Run("SOsdom"));
        Assert.Contains(CrowdStage.Record(cmd => batch.CommandExecute_DrawObject(cmd, true)), line => line.Contains("TurnSpeed") && line.EndsWith("= 7"));

        // The batch has already collected its crowds, so this one culls at 50 by itself until the
        // batch is enabled anew and draws both after one culling.
        _stage.Crowd([_stage.Standing(1)], parent: parent);
        Assert.Equal("60 p0 50 p0", Run("o")); // the late one draws itself
        batch.Enabled = false;
        batch.Enabled = true;
        Assert.Equal("60 p0 p0", Run("o"));

        (GPUDrivenNPCUnitCull.DEBUG_CullOff, GPUDrivenNPCUnitCull.DEBUG_OnlyCull) = (true, true);
        string debugging = Run("o");
        (GPUDrivenNPCUnitCull.DEBUG_CullOff, GPUDrivenNPCUnitCull.DEBUG_OnlyCull) = (false, false);
        // The debug switches are static and are put back before this assertion, whose failure
        // would otherwise leave them on for later tests.
        Assert.Equal("-1", debugging);
        batch.computeShader = null;
        Assert.Equal("", Run("o"));
        // Disabling does not hand the crowds back: they stay silent, whereas destroying the batch
        // makes them draw themselves.
        batch.Enabled = false;
        Assert.Equal("", Run("o"));
    }

    /// <summary>Three crowds lie below a parent that their batch is on.</summary>
    [Theory]
    [InlineData("hidden and shown", 3, "60 p0 p0 p0")]
    [InlineData("copied", 3, "60 p0 p0 p0")]
    [InlineData("one hidden during a rebuild", 2, "60 p0 p0 50 p0")]
    [InlineData("one moved away", 3, "60 p0 p0 50 p0")]
    [InlineData("batch destroyed", 0, "50 p0 50 p0 50 p0")]
    public void Crowds_are_drawn_once_whatever_has_become_of_their_parent(string change, int batched, string expected)
    {
        GameObject parent = _stage.Pipeline.Make<GPUSkinInfo>("Parent").GameObject;
        parent.SetActive(false);
        // Below an inactive parent the crowds are not built yet; activating it brings up the three
        // together, so the batch finds them all.
        GpuDrivenNpc[] crowds = [.. Enumerable.Range(0, 3).Select(i => _stage.Crowd([_stage.Standing(i)], parent: parent.Transform))];
        parent.SetActive(true);
        GPUDrivenNPCUnitCull batch = parent.GetComponent<GPUDrivenNPCUnitCull>()!;
        GameObject? copy = null;
        switch (change)
        {
            case "hidden and shown":
                parent.SetActive(false);
                parent.SetActive(true);
                break;
            case "copied":
                copy = EngineObject.Instantiate(parent);
                // With the original hidden, the three draws can only come from the copy, whose own
                // batch is then counted.
                parent.SetActive(false);
                batch = copy.GetComponent<GPUDrivenNPCUnitCull>()!;
                break;
            case "one hidden during a rebuild":
                // The rebuild misses a hidden crowd, so it draws itself once it is shown again.
                crowds[1].GameObject.SetActive(false);
                batch.Enabled = false;
                batch.Enabled = true;
                crowds[1].GameObject.SetActive(true);
                break;
            case "one moved away":
                // The batch still counts three groups but draws two; the moved crowd culls at 50
                // for itself.
                crowds[1].Transform.SetParent(_stage.Sun.Transform);
                break;
            case "batch destroyed":
                EngineObject.DestroyImmediate(batch);
                break;
        }
        string drawn = Run("o");
        Assert.Equal((batched, expected), (batch == null ? 0 : batch.npcGroupCount, drawn));
        EngineObject.DestroyImmediate(copy);
    }

    /// <summary>
    /// The share is limited to between none and all: -1 keeps 0 and infinity keeps 10. Half of a
    /// single figure keeps none.
    /// </summary>
    [Theory]
    [InlineData(10, 0.5f, 5)]
    [InlineData(1, 0.5f, 0)]
    [InlineData(10, 1, 10)]
    [InlineData(10, -1, 0)]
    [InlineData(10, float.PositiveInfinity, 10)]
    public void Thinning_keeps_a_share_of_the_figures(int count, float share, int kept)
    {
        GpuDrivenNpc crowd = _stage.Crowd(Enumerable.Range(0, count).Select(i => _stage.Standing(i)));
        crowd.RandomNPCdataAndCull(share);
        Assert.Equal((kept, kept), (crowd.npcDatas!.Count, crowd.npcDatas.Distinct().Count()));
    }
}
