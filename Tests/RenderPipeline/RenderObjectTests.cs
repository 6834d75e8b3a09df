/*
 * Checks that RenderObjectFeature draws chosen objects a second time with an override material,
 * whether pass names are given or the list is null.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Lighting;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class RenderObjectTests(GraphicsThread graphics)
{
    [Theory]
    [InlineData("Forward")]
    [InlineData(null)]
    public void Chosen_objects_are_drawn_again_also_without_pass_names(string? name) => graphics.Run(() =>
    {
        using var stage = new LitStage(32, 18);
        stage.Add(PrimitiveKind.Cube, Vector3.Zero, new Vector3(2), new Color(0, 0, 1), "Drovan/Unlit");
        var data = (RenderObjectFeatureData)stage.Renderer.renderFeatures.OfType<RenderObjectFeature>().Single().featureData!;
        data.filterSettings = new FilterSettings { PassNames = name is null ? null : [name] };
        data.overrideMode = OverrideMaterialMode.Material;
        data.overrideMaterial = new Material(Shader.Find("Drovan/Unlit")!) { Color = new Color(1, 0, 0) };
        stage.Switch<RenderObjectFeature>(true);
        // The cube itself is blue, so red at its centre can only come from the second drawing with
        // the override material; blue would mean that the filter matched nothing.
        Assert.Equal(new Color32(255, 0, 0), stage.At(PipelineHarness.Draw(), Vector3.Zero));
    });
}
