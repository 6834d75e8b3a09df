using System.Runtime.CompilerServices;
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

    internal static void AssertLike(RenderTexture drawn, string name, [CallerFilePath] string caller = "")
    {
        string folder = Path.Combine(FindTests(caller), "Pictures"), file = Path.Combine(folder, name + ".png");
        if (Environment.GetEnvironmentVariable("UPDATE_PICTURES") == "1")
        {
            Directory.CreateDirectory(folder);
            Pictures.Save(drawn, file);
            return;
        }

        Assert.True(File.Exists(file), $"There is no picture {file}.");
        ImageResult stored = ImageResult.FromMemory(File.ReadAllBytes(file), ColorComponents.RedGreenBlueAlpha);
        Assert.Equal((stored.Width, stored.Height), (drawn.Width, drawn.Height));
        Color32[] pixels = Pictures.Read(drawn);
        int different = 0;
        for (int i = 0; i < pixels.Length; i++)
        {
            int row = drawn.Height - 1 - i / drawn.Width, place = (row * drawn.Width + i % drawn.Width) * 4;
            int difference = Math.Max(
                Math.Abs(pixels[i].R - stored.Data[place]),
                Math.Max(Math.Abs(pixels[i].G - stored.Data[place + 1]), Math.Abs(pixels[i].B - stored.Data[place + 2])));
            if (difference > VisibleDifference)
                different++;
        }
        if (different <= pixels.Length * MostDifferent)
            return;
        string actual = Path.Combine(Path.GetTempPath(), name + ".png");
        Pictures.Save(drawn, actual);
        Assert.Fail($"{different} of {pixels.Length} pixels differ from {file}. What was drawn: {actual}");
    }

    private static string FindTests(string file)
    {
        string? folder = Path.GetDirectoryName(file);
        while (folder != null && !File.Exists(Path.Combine(folder, "Tests.csproj")))
            folder = Path.GetDirectoryName(folder);
        return folder ?? throw new DirectoryNotFoundException($"{file} is not below the tests' project.");
    }
}
