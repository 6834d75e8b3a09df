/*
 * Reads a drawn texture back, saves it to the temporary folder and compares it with the expected
 * PNG pixel by pixel. The saved picture is deleted only at the very end, so after a failed
 * assertion it is there to look at.
 */
using Engine;
using Engine.Rendering;
using StbImageSharp;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

/// <summary>Compares what was drawn with a picture beside the tests, as loosely as drivers differ.</summary>
internal static class StoredPicture
{
    /// <summary>Edges may fall on other pixels; everything else may differ by little.</summary>
    private const int Tolerance = 12;
    /// <summary>
    /// Of 64 by 36 = 2304 pixels 23 may differ; 24 are too many.
    /// </summary>
    private const double AllowedShare = 0.01;

    internal static void Matches(string name, RenderTexture drawn)
    {
        Color32[] pixels = Pictures.Read(drawn);
        string path = Path.Combine(AppContext.BaseDirectory, "RenderPipeline", "Expected", name + ".png");
        string saved = Path.Combine(Path.GetTempPath(), $"drawn-{name}.png");
        // Saved before the check for the expected file, whose message points to it.
        Pictures.Save(drawn, saved);
        Assert.True(File.Exists(path), $"There is no picture {path} yet; what was drawn is in {saved}.");
        ImageResult expected = ImageResult.FromMemory(File.ReadAllBytes(path), ColorComponents.RedGreenBlueAlpha);
        Assert.Equal((expected.Width, expected.Height), (drawn.Width, drawn.Height));

        int different = 0;
        for (int y = 0; y < drawn.Height; y++)
        {
            for (int x = 0; x < drawn.Width; x++)
            {
                // The rows read back start at the bottom, those of the PNG at the top: with a
                // height of 4, y = 0 reads row 3.
                Color32 pixel = pixels[(drawn.Height - 1 - y) * drawn.Width + x];
                ReadOnlySpan<byte> wanted = expected.Data.AsSpan((y * drawn.Width + x) * 4, 3);
                // The worst channel decides, and alpha is left out. A difference of 12 passes, 13
                // counts.
                int difference = Math.Max(Math.Abs(pixel.R - wanted[0]), Math.Max(Math.Abs(pixel.G - wanted[1]), Math.Abs(pixel.B - wanted[2])));
                if (difference > Tolerance)
                    different++;
            }
        }
        double share = (double)different / pixels.Length;
        Assert.True(share <= AllowedShare, $"{share:P1} of the pixels of {saved} differ from {path}.");
        File.Delete(saved);
    }
}
