/*
 * Builds stages for the decal tests and reads their pictures back as short strings. A test calls
 * Make for a stage set to a technique, adds projectors painted with Paint through AddDecal, and
 * passes the pixels of a frame to Colors, which asks Letter about each place. Red and Blue suit
 * the comparison in Letter, as each has one strong channel and a weak green.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Lighting;

namespace Tests.Decals;

/// <summary>Decals on the stage of the lighting tests.</summary>
internal static class DecalStage
{
    internal static readonly Color Red = new(0.9f, 0.05f, 0.05f);
    internal static readonly Color Blue = new(0.05f, 0.05f, 0.9f);

    internal static LitStage Make(DecalTechnique technique, int width = 96, int height = 54)
    {
        var stage = new LitStage(width, height);
        stage.Use(technique);
        return stage;
    }

    /// <summary>
    /// Sets all three features on each call, so a stage can also change its technique later. The
    /// depth prepass goes with the DBuffer; Invalid matches neither comparison and leaves all three
    /// off.
    /// </summary>
    internal static void Use(this LitStage stage, DecalTechnique technique)
    {
        stage.Switch<DBufferRenderFeature>(technique == DecalTechnique.DBuffer);
        stage.Switch<DepthPrepassFeature>(technique == DecalTechnique.DBuffer);
        stage.Switch<ScreenSpaceDecalFeature>(technique == DecalTechnique.ScreenSpace);
    }

    internal static IEnumerable<DecalFeatureData> Settings(this LitStage stage) =>
        stage.Renderer.renderFeatures.Select(static feature => feature.featureData).OfType<DecalFeatureData>();

    internal static Material Paint(Color color, int drawOrder = 0)
    {
        var material = new Material(Shader.Find("Drovan/Decal")!) { Color = color };
        material.SetInteger(Shader.PropertyToId("_DrawOrder"), drawOrder);
        return material;
    }

    /// <summary>It is thrown downwards, in a cube around a place.</summary>
    internal static DecalProjector AddDecal(this LitStage stage, Material? material, Vector3 place, float size = 2)
    {
        DecalProjector projector = stage.Pipeline.Make<DecalProjector>();
        projector.Transform.SetPose(place, Rotation.FromEuler(new Vector3(90, 0, 0)));
        (projector.material, projector.pivot, projector.size) = (material, Vector3.Zero, new Vector3(size));
        return projector;
    }

    /// <summary>The first letter of the colour that the camera sees at each place: red, blue, magenta, or a dot for none of them.</summary>
    internal static string Colors(this LitStage stage, Color32[] pixels, params Vector3[] places) =>
        string.Concat(places.Select(place => Letter(stage.At(pixels, place))));

    /// <summary>
    /// Red and blue must each beat green by more than 60, so grey or white gives a dot at any
    /// brightness. A pixel of (200, 20, 30) gives 'r': 200 is above 80, 30 is not.
    /// </summary>
    internal static char Letter(Color32 pixel) => (pixel.R > pixel.G + 60, pixel.B > pixel.G + 60) switch
    {
        (true, true) => 'm',
        (true, false) => 'r',
        (false, true) => 'b',
        _ => '.',
    };
}
