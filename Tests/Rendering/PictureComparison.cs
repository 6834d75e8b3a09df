using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using StbImageSharp;
using Xunit;

namespace Tests.Rendering;

/// <summary>
/// Compares what was drawn with a picture in Tests/Pictures. Drivers round edges and filters a little differently, so
/// single pixels may differ; a shape in another place or colour does not pass. Run the tests with UPDATE_PICTURES=1 to
/// store what is drawn now, and look at the pictures before you commit them.
/// </summary>
internal static class PictureComparison
{
    private const int VisibleDifference = 12;
    private const float MostDifferent = 0.005f;
    private const int SquareSide = 8;
    private const int MostDifferentInSquare = 16;

    internal static void AssertLike(RenderTexture drawn, string name, [CallerFilePath] string caller = "") =>
        Compare(drawn.Width, Pictures.Read(drawn), file => Pictures.Save(drawn, file), name, caller, FindFault);

    /// <summary>The same for a screenshot full of small things: what differs must not lie close together either, as a figure's pixels do.</summary>
    /// <param name="ignored">In pixels from the lower left corner.</param>
    internal static void AssertLike(string screenshot, string name, Rect ignored, [CallerFilePath] string caller = "")
    {
        (int width, Color32[] pixels) = Read(screenshot);
        Compare(width, pixels, file => File.Copy(screenshot, file, overwrite: true), name, caller, (different, all) =>
        {
            different.RemoveAll(place => ignored.Contains(new Vector2(place.X, place.Y)));
            return FindFault(different, all) ?? FindPatch(different);
        });
    }

    private static void Compare(
        int width, Color32[] pixels, Action<string> save, string name, string caller, Func<List<(int X, int Y)>, int, string?> findFault)
    {
        string file = Path.Combine(FindTests(caller), "Pictures", name + ".png");
        if (Environment.GetEnvironmentVariable("UPDATE_PICTURES") == "1")
        {
            save(file);
            return;
        }

        Assert.True(File.Exists(file), $"There is no picture {file}.");
        (int storedWidth, Color32[] stored) = Read(file);
        Assert.Equal((storedWidth, stored.Length), (width, pixels.Length));
        List<(int X, int Y)> different = [.. Enumerable.Range(0, pixels.Length)
            .Where(i => Difference(pixels[i], stored[i]) > VisibleDifference).Select(i => (i % width, i / width))];
        if (findFault(different, pixels.Length) is not { } fault)
            return;
        string actual = Path.Combine(Directory.CreateTempSubdirectory("drawn").FullName, name + ".png"); // a fixed name may be another user's
        save(actual);
        string remark = SoftwareDriver.IsChosen ? "" : " The stored one is the software driver's: yours may be right although it differs.";
        Assert.Fail($"{fault} differ from {file}. What was drawn: {actual}.{remark}");
    }

    private static int Difference(Color32 a, Color32 b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B)));

    private static string? FindFault(List<(int X, int Y)> different, int all) =>
        different.Count > all * MostDifferent ? $"{different.Count} of {all} pixels" : null;

    private static string? FindPatch(List<(int X, int Y)> different) => different
        .CountBy(static place => (place.X / SquareSide * SquareSide, place.Y / SquareSide * SquareSide))
        .Where(static square => square.Value > MostDifferentInSquare)
        .OrderByDescending(static square => square.Value)
        .Select(static square => $"{square.Value} pixels of the square at {square.Key} from the lower left")
        .FirstOrDefault();

    /// <summary>Rows from the bottom up, as a texture has them.</summary>
    private static (int Width, Color32[] Pixels) Read(string file)
    {
        ImageResult picture = ImageResult.FromMemory(File.ReadAllBytes(file), ColorComponents.RedGreenBlueAlpha);
        Color32[] pixels = MemoryMarshal.Cast<byte, Color32>(picture.Data).ToArray();
        return (picture.Width, [.. pixels.Chunk(picture.Width).Reverse().SelectMany(static row => row)]);
    }

    private static string FindTests(string file)
    {
        string? folder = Path.GetDirectoryName(file);
        while (folder != null && !File.Exists(Path.Combine(folder, "Tests.csproj")))
            folder = Path.GetDirectoryName(folder);
        return folder ?? throw new DirectoryNotFoundException($"{file} is not below the tests' project.");
    }
}
