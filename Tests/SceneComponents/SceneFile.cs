using System.Numerics;
using Engine;
using Tests.Assets;
using Xunit;

namespace Tests.SceneComponents;

/// <summary>A scene that is loaded from the text of its objects, and what is logged while it is there.</summary>
internal sealed class SceneFile : IDisposable
{
    private readonly ContentFolder _folder;
    private readonly Scene _before = SceneManager.ActiveScene;
    private readonly Scene _scene;

    /// <param name="others">Files that the objects name.</param>
    internal SceneFile(string objects, params ReadOnlySpan<(string Name, string Text)> others)
    {
        _folder = new ContentFolder([("stage.scene", $$"""{ "objects": [ {{objects}} ] }"""), .. others]);
        _scene = SceneManager.Load("stage", LoadSceneMode.Additive);
        if (!_scene.IsValid)
        {
            string errors = string.Join('\n', Log.Errors);
            Dispose();
            Assert.Fail(errors);
        }
        SceneManager.SetActive(_scene); // what the components make goes with it
    }

    internal LogCapture Log { get; } = new();

    internal string[] Warnings => [.. Log.Lines.Where(line => line.Level == LogLevel.Warning).Select(line => line.Message)];

    internal static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, found {actual}");

    internal static T Get<T>(string name) where T : class => GameObject.Find(name)!.GetComponent<T>()!;

    public void Dispose()
    {
        SceneManager.SetActive(_before);
        if (_scene.IsValid && SceneManager.UnloadAsync(_scene) is { } unloading)
            ContentFolder.RunUntil(() => unloading.IsDone);
        Log.Dispose();
        _folder.Dispose();
    }
}
