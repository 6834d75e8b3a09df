/*
 * Loads shadow settings from a small JSON asset and checks the three cascade splits after reading.
 */
using Drovan.Rendering;
using Tests.Assets;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class ShadowSettingsTests
{
    /// <summary>
    /// In the second row 0.1 and 0.2 lie below the first split and are both raised to 0.4; the
    /// first row is in order and stays.
    /// </summary>
    [Theory]
    [InlineData("0.4", "0.6", "0.8", 0.6f, 0.8f)]
    [InlineData("0.4", "0.1", "0.2", 0.4f, 0.4f)]
    public void The_splits_of_a_file_are_held_against_each_other_not_against_defaults(string first, string second, string third, float middle, float last)
    {
        using var content = new ContentFolder(("shadows.asset",
            $$"""{ "class": "MainLightShadowSettings", "cascadeSplit0": {{first}}, "cascadeSplit1": {{second}}, "cascadeSplit2": {{third}} }"""));
        var read = content.Load<MainLightShadowSettings>("shadows");
        Assert.Equal((0.4f, middle, last), (read.cascadeSplit0.Value, read.cascadeSplit1.Value, read.cascadeSplit2.Value));
    }
}
