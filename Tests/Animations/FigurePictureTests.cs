/*
 * Draws two rows of six skinned figures in different states of animation and compares the picture
 * with the stored one named figures. Stage sets up light, camera and a parent, Line fills a row
 * with instances of one template, and the test steers them by their index in the row. Frames
 * advance the animation first; the picture is rendered once at the end. All of it runs through the
 * GraphicsThread.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Animations;

public sealed class FigurePictureTests(GraphicsThread graphics)
{
    /// <summary>From the left: at rest, walking, striking while he walks, the hero also towards a target on either side, fallen.</summary>
    [Fact]
    public void A_skinned_figure_walks_strikes_and_bends_towards_a_target() => graphics.Run(() =>
    {
        using var log = new LogCapture();
        using var pipeline = new PipelineHarness(720, 300);
        Transform stage = Stage(pipeline);
        AssetHandle<GameObject>[] templates = [.. new[] { "Templates/HeroBlue", "Templates/SoldierRed" }.Select(AssetSystem.LoadNow<GameObject>)];
        Animator[][] rows = [.. templates.Select((template, row) => Line(template.Result!, stage, row))];

        // 40 frames of 1/60 second make about 0.67 seconds of animation.
        for (int frame = 0; frame < 40; frame++)
        {
            foreach (Animator[] row in rows)
            {
                for (int i = 1; i < 5; i++)
                    row[i].SetBool("Walking", true);
                // The trigger is set in frame 29 alone. Eleven frames, that one included, remain
                // before the picture, which so catches the strike about 0.18 seconds in.
                for (int i = 2; i < 5 && frame == 29; i++)
                    row[i].SetTrigger("Strike");
                // The aim grows by 2 per frame and ends at -78 and 78 in frame 39, so the two
                // figures bend to opposite sides.
                row[3].SetFloat("AimX", -2f * frame);
                row[4].SetFloat("AimX", 2f * frame);
                row[5].SetBool("Fallen", true);
            }
            MainLoop.RunFrame(1 / 60f);
        }
        RenderPipelineHost.RenderFrame();
        PictureComparison.AssertLike(BackBuffer.Texture, "figures");
        Assert.Empty(log.Lines);
        foreach (AssetHandle<GameObject> template in templates)
            template.Release();
    });

    private static Transform Stage(PipelineHarness pipeline)
    {
        var sun = pipeline.Make<Light>();
        sun.Type = LightType.Directional;
        sun.Transform.Rotation = Puppet.Turn(45, -20);
        var camera = pipeline.Make<Camera>();
        (camera.Orthographic, camera.OrthographicSize) = (true, 2);
        (camera.ClearMode, camera.BackgroundColor) = (CameraClearMode.SolidColor, new Color(0.55f, 0.62f, 0.5f));
        camera.Transform.Position = new Vector3(0, 5.6f, -10);
        // The camera looks down by about 21 degrees: 3.85 lower over a distance of 10.
        camera.Transform.LookAt(new Vector3(0, 1.75f, 0), Vector3.UnitY);
        return pipeline.Make<EventNotes>("Stage").Transform;
    }

    private static Animator[] Line(GameObject template, Transform stage, int row) => [.. Enumerable.Range(0, 6).Select(i =>
    {
        GameObject figure = EngineObject.Instantiate(template, stage);
        // Columns run from x -4.1 to 3.4 in steps of 1.5; row 0 stands at y 1.9 and row 1 at 0.
        // The last column, which falls, is turned another way.
        figure.Transform.SetPose(new Vector3(i * 1.5f - 4.1f, 1.9f * (1 - row), 0), Puppet.Turn(y: i == 5 ? 230 : 130));
        // Nothing is rendered while the frames run, so culling must not hold the animation back.
        // Events are off because one without a receiver would write to the log, which has to stay
        // empty.
        Animator animator = figure.GetComponentInChildren<Animator>()!;
        (animator.CullingMode, animator.FireEvents) = (AnimatorCullingMode.AlwaysAnimate, false);
        return animator;
    })];
}
