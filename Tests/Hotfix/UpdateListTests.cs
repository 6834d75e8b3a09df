/*
 * Pins down how the lines of an update list are read, with the parser called on plain strings and
 * no server.
 */
using Tulk;
using Xunit;

namespace Tests.Hotfix;

public sealed class UpdateListTests
{
    /// <summary>
    /// The slashes at its end must not be doubled in the expected addresses.
    /// </summary>
    private const string Server = "https://host/root//";

    /// <summary>
    /// The hash is what follows the last underscore of the file's name: a_b_c gives c.
    /// </summary>
    [Theory]
    [InlineData("ServerData/Android/a_b.bundle;n", "n|b|https://host/root/Android/a_b.bundle")]
    [InlineData(@"  ServerData\x_y\a_b_c.BUNDLE ; n ;more", " n |c|https://host/root/x_y/a_b_c.BUNDLE")]
    [InlineData("ServerData/ServerData/a_.bundle;", "||https://host/root/a_.bundle")]
    [InlineData("serverdata/a_b.bundle;n", "")]
    [InlineData("ServerData/x_y/ab.bundle", "")]
    [InlineData("ServerData/a_b.zip;n", "")]
    public void A_line_gives_a_bundle_or_none(string line, string expected) =>
        Assert.Equal(expected, string.Concat(UpdateListParser.Parse([" ", line], Server).Select(b => $"{b.BundleName}|{b.Hash}|{b.Url}")));

    /// <summary>
    /// In the second list a missing semicolon and a leading blank rule out two lines, so "version;"
    /// gives an empty version.
    /// </summary>
    [Theory]
    [InlineData("base_version;1\nVERSIONS; 2 ;x\nversion;3", "2", "1")]
    [InlineData("version\n version;1\nversion;\nBase_Version;a b", "", "a b")]
    [InlineData("other;1", "0", "0")]
    public void The_first_line_that_fits_gives_each_version(string list, string version, string baseVersion)
    {
        string[] lines = list.Split('\n');
        Assert.Equal((version, baseVersion), (UpdateListParser.ParseVersion(lines, Server), UpdateListParser.ParseBaseVersion(lines, Server)));
    }
}
