/*
 * Loads one font asset by running frames until its handle is done, then caches it for later calls;
 * a failed load throws and caches nothing.
 */
using Engine;

namespace Tests.UI;

/// <summary>The font that ships with the game.</summary>
internal static class TestFonts
{
    private static Font? _font;

    internal static Font Load()
    {
        if (_font != null)
            return _font;
        AssetHandle<Font> handle = AssetSystem.Load<Font>("ded87e369c29f4a4387ff397ff0f0449");
        while (!handle.IsDone)
        {
            MainLoop.RunFrame(0.01f);
            Thread.Sleep(1);
        }
        return _font = handle.Result ?? throw new InvalidOperationException(handle.Error?.ToString());
    }
}
