/*
 * Covers two helpers for tools: the list of bank and media files in use, which is kept as JSON in
 * the project folder, and the approximate comparison of animation events. The list is reached
 * through a shared Instance, and its path follows the static ProjectFolder. The constructor
 * therefore moves that folder to a temporary place and loads from there, and Dispose puts the
 * former value back.
 */
using System.Text;
using Engine;
using Tulk.Audio;
using Xunit;

namespace Tests.Sound;

/// <summary>What the audio code offers to build tools.</summary>
public sealed class ToolTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this still sees the folder from
    /// before the change.
    /// </summary>
    private readonly string _previous = WwiseHelper.ProjectFolder;
    private readonly LogCapture _log = new();

    public ToolTests()
    {
        WwiseHelper.ProjectFolder = Directory.CreateTempSubdirectory("usage").FullName;
        // Has to follow the change of folder, so that the shared list starts from this empty one
        // and not from what an earlier test collected.
        AudioResourceUsageInfoHelper.LoadAudioResourceUsageInfo();
    }

    private static string UsageFile => AudioResourceUsageInfoHelper.FilePath;

    public void Dispose()
    {
        // The order matters: once the former folder is restored, this line would delete that one.
        Directory.Delete(WwiseHelper.ProjectFolder, recursive: true);
        WwiseHelper.ProjectFolder = _previous;
        _log.Dispose();
    }

    [Fact]
    public void Used_files_are_listed_in_order_over_several_sessions()
    {
        // Neither a .bnk nor a .wem file, so it is not recorded and no list is written.
        AudioResourceUsageInfoHelper.Instance.AppendAudioResourceUsage("notes.txt");
        Assert.False(File.Exists(UsageFile));
        AudioResourceUsageInfoHelper.Instance.AppendAudioResourceUsage("a.bnk");
        AudioResourceUsageInfoHelper.Instance.AppendAudioResourceUsage("Media/1.wem");
        // Loading again stands for a new session; the earlier entries must come back from the
        // file.
        Assert.True(AudioResourceUsageInfoHelper.LoadAudioResourceUsageInfo());
        AudioResourceUsageInfoHelper.Instance.AppendAudioResourceUsage("B.bnk");

        // "B.bnk" was added last but stands first, because the order is ordinal and capitals
        // precede small letters. Spaces and line feeds are removed before comparing, so the layout
        // is not checked, but the byte order mark is.
        Assert.Equal(
            "\uFEFF" + """{"AudioResourceUsageInfo":{"BankFiles":["B.bnk","a.bnk"],"StreamedFiles":["Media/1.wem"]}}""",
            string.Concat(Encoding.UTF8.GetString(File.ReadAllBytes(UsageFile)).Split(' ', '\n')));
        Assert.Equal((true, false), (AudioResourceUsageInfoHelper.DeleteAudioResourceUsageInfo(),
            AudioResourceUsageInfoHelper.DeleteAudioResourceUsageInfo()));
    }

    [Fact]
    public void A_list_that_cannot_be_read_is_kept_aside()
    {
        Directory.CreateDirectory(WwiseHelper.EditorAssetFolder);
        // Two different broken texts show that the second copy kept aside does not replace the
        // first.
        foreach (string cut in (string[])["{ \"Audio", "{ \"AudioRes"])
        {
            File.WriteAllText(UsageFile, cut);
            Assert.False(AudioResourceUsageInfoHelper.LoadAudioResourceUsageInfo());
            AudioResourceUsageInfoHelper.Instance.AppendAudioResourceUsage("a.bnk");
        }
        // Sorting by file name gives the texts in the order they were written, so the names of the
        // copies must sort by age.
        Assert.Equal(["{ \"Audio", "{ \"AudioRes"],
            Directory.GetFiles(WwiseHelper.EditorAssetFolder, "*.unreadable-*").Order().Select(File.ReadAllText));
        Assert.Contains("a.bnk", File.ReadAllText(UsageFile));
        Assert.Contains("读取\"AudioResourceUsageInfo.json\"文件发生异常", _log.Errors.First());
    }

    /// <summary>
    /// A difference of 0.0005 passes and one of 0.002 does not, for the time as for the number.
    /// Text has to match exactly.
    /// </summary>
    [Theory]
    [InlineData(1.0005f, "Step", 0.0005f, true)]
    [InlineData(1.002f, "Step", 0, false)]
    [InlineData(1, "Blow", 0, false)]
    [InlineData(1, "Step", 0.002f, false)]
    public void Animation_events_are_compared_with_a_little_leeway(float time, string text, float number, bool equal) =>
        Assert.Equal(equal, AnimationEventExtensions.Equals(
            [new AnimationEvent { Time = 1, StringParameter = "Step" }],
            [new AnimationEvent { Time = time, StringParameter = text, FloatParameter = number }]));
}
