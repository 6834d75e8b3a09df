/*
 * Turns a font file into a one-face font that owns its face.
 */
namespace Engine;

internal static class FontFiles
{
    /// <summary>
    /// Runs synchronously: an unreadable file throws at the call, not through the task.
    /// </summary>
    internal static Task<EngineObject> Read(AssetFile file) => Task.FromResult<EngineObject>(
        new Font([FontFace.Read(file.FullPath) ?? throw new AssetLoadException($"{file.Path}: this is no font.")], Font.DefaultSize, ownsFaces: true));
}
