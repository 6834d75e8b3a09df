/*
 * Checks how settings files build on each other through "$template", how copies are kept apart
 * from their source, and which errors a faulty file gives. Each test writes its files into a
 * ContentFolder of its own and loads them by key.
 */
using Drovan;
using Drovan.Rendering;
using Engine;
using Xunit;

namespace Tests.Assets;

public sealed class SettingsTemplateTests
{
    private const string Plain = """
        { "class": "FrameGraphRendererData", "renderScale": 0.5, "needsAlpha": true, "m_RenderFeatures": [
          { "class": "BloomFeature", "m_IsActive": false },
          { "class": "TemporalAAFeature", "m_FeatureData": { "taaBlend": 0.5, "taaSharpen": 0.5 } } ] }
        """;

    [Fact]
    public void A_copy_changes_what_it_names_and_has_assets_of_its_own()
    {
        using var content = new ContentFolder(("plain.asset", Plain), ("rich.asset", """
            { "$template": "plain", "renderScale": 1, "m_RenderFeatures": [
              { "class": "UberPostFeature" }, { "class": "TemporalAAFeature", "m_FeatureData": { "taaSharpen": 1 } } ] }
            """));
        var rich = content.Load<FrameGraphRendererData>("rich");
        Assert.Equal((1, true), (rich.renderScale, rich.needsAlpha));
        // Features are matched by class: TemporalAAFeature changes the inherited one in place,
        // while UberPostFeature, though listed first in rich, is new and goes to the end.
        // BloomFeature isn't named and stays off.
        Assert.Equal(["BloomFeature False", "TemporalAAFeature True", "UberPostFeature True"], rich.m_RenderFeatures.Select(static f => $"{f.Name} {f.isActive}"));
        // Only taaSharpen is named in rich, so taaBlend keeps the 0.5 of plain.
        Assert.True(rich.m_RenderFeatures[1].featureData is TemporalAAFeatureData { taaBlend: 0.5f, taaSharpen: 1 });
        Assert.NotSame(content.Load<FrameGraphRendererData>("plain").m_RenderFeatures[0], rich.m_RenderFeatures[0]);
    }

    [Fact]
    public void Tables_keep_their_order_also_in_a_copy()
    {
        using var content = new ContentFolder(("levels.asset", """
            { "class": "ScalabilitySettings", "qualityLevelDict": { "iOS": { "7": { "qualityLevelBias": 1 }, "-2": null } } }
            """));
        var loaded = content.Load<ScalabilitySettings>("levels");
        ScalabilitySettings copy = EngineObject.Instantiate(loaded);
        // The copy was made before this change and must still read 1, so the nested tables may not
        // be shared. Row 7 stays before -2, as in the file, and the null row is kept.
        loaded.qualityLevelDict![DevicePlatform.iOS]![7]!.qualityLevelBias = 3;
        Assert.Equal([(7, 1), (-2, null)], copy.qualityLevelDict![DevicePlatform.iOS]!.Select(static row => (row.Key, row.Value?.qualityLevelBias)));
    }

    [Theory]
    [InlineData("""{ "$template": "other" }""", "in a circle")]
    [InlineData("""{ "$template": "none" }""", "bad.asset(1): $template: no asset has the key 'none'")]
    [InlineData("""{ "$template": "plain#none" }""", "plain.asset(1): the field 'none' is missing")]
    [InlineData("""{ "$template": "plain", "class": "ShadowSetting" }""", "plain.asset(1): renderScale: ShadowSetting has no stored field")]
    [InlineData("""{ "class": "ScalabilitySettings", "qualityLevelDict": { "Phone": {} } }""", "qualityLevelDict.Phone: 'Phone' is none of")]
    public void A_slip_is_told_with_its_own_file(string text, string error)
    {
        // In the first row bad builds on other and other on bad, which closes the circle. The rows
        // that build on plain expect the error to name plain.asset, where the trouble is met.
        using var content = new ContentFolder(("plain.asset", Plain), ("bad.asset", text), ("other.asset", """{ "$template": "bad" }"""));
        Assert.Contains(error, Assert.Throws<AssetLoadException>(() => content.Load<SettingsAsset>("bad")).Message);
    }
}
