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
    private const float MostDifferentSquares = 0.01f;

    internal static void AssertLike(RenderTexture drawn, string name, [CallerFilePath] string caller = "") =>
        AssertLike(drawn.Width, Pictures.Read(drawn), file => Pictures.Save(drawn, file), name, isCoarse: false, caller);

    /// <summary>The same for a screenshot.</summary>
    /// <param name="isCoarse">Compares the means of squares: temporal smoothing shifts all edges by the number of the frame.</param>
    internal static void AssertLike(string screenshot, string name, bool isCoarse, [CallerFilePath] string caller = "")
    {
        (int width, Color32[] pixels) = Read(screenshot);
        AssertLike(width, pixels, file => File.Copy(screenshot, file, overwrite: true), name, isCoarse, caller);
    }

    private static void AssertLike(int width, Color32[] pixels, Action<string> save, string name, bool isCoarse, string caller)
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
        if (isCoarse)
            (pixels, stored) = (MeansOfSquares(pixels, width), MeansOfSquares(stored, width));
        int different = pixels.Zip(stored, static (a, b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B))))
            .Count(static difference => difference > VisibleDifference);
        if (different <= pixels.Length * (isCoarse ? MostDifferentSquares : MostDifferent))
            return;
        string actual = Path.Combine(Path.GetTempPath(), name + ".png");
        save(actual);
        Assert.Fail($"{different} of {pixels.Length} pixels differ from {file}. What was drawn: {actual}");
    }

    private static Color32[] MeansOfSquares(Color32[] pixels, int width)
    {
        const int side = 8;
        return [.. pixels.Index()
            .GroupBy(pixel => (pixel.Index % width / side, pixel.Index / width / side), static pixel => pixel.Item)
            .Select(static square => new Color32((byte)square.Average(c => c.R), (byte)square.Average(c => c.G), (byte)square.Average(c => c.B)))];
    }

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
