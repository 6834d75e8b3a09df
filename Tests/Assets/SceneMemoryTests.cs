/*
 * Loads and unloads one large scene fifty times and checks that shared files, objects, textures
 * and managed memory do not grow. The first ten rounds let caches fill, and the counts taken after
 * them are the limits for the other forty. The content folder is a setting of the whole process,
 * so the test puts the former one back before it deletes its own.
 */
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Assets;

public sealed class SceneMemoryTests
{
    [Fact]
    public void Fifty_loads_of_a_large_scene_leave_nothing_behind()
    {
        string before = AssetSystem.Folder;
        string folder = Directory.CreateTempSubdirectory("content").FullName;
        LargeScene.Write(folder, pictureSize: 16, gridSize: 4);
        AssetSystem.Open(folder);
        try
        {
            int files = AssetFile.SharedCount; // settings stay for the whole run
            for (int round = 0; round < 10; round++)
                LoadAndUnload();
            (int objects, long textures, long memory) = (CountObjects(), Texture.TotalMemory, GC.GetTotalMemory(forceFullCollection: true));
            for (int round = 0; round < 40; round++)
                LoadAndUnload();
            Assert.Equal(files, AssetFile.SharedCount);
            Assert.InRange(CountObjects(), 0, objects); // fewer: what earlier tests have dropped is collected meanwhile
            Assert.InRange(Texture.TotalMemory, 0, textures);
            // One lost scene takes 500 KB; what the runtime itself keeps changes by less.
            Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 250_000);
        }
        finally
        {
            AssetSystem.Open(before);
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void LoadAndUnload()
    {
        SceneOperation load = SceneManager.LoadAsync("large", LoadSceneMode.Additive)!;
        ContentFolder.RunUntil(() => load.IsDone);
        Assert.Equal(LargeScene.Objects, load.Scene.RootCount);
        // If the count stayed at zero even here, comparing it at the end of the test would prove
        // nothing.
        Assert.NotEqual(0, AssetFile.SharedCount);
        SceneOperation unload = SceneManager.UnloadAsync(load.Scene)!;
        ContentFolder.RunUntil(() => unload.IsDone);
        RenderPipelineHost.RenderFrame(); // lets go of what was drawn
    }

    private static int CountObjects()
    {
        // Without the collection, dropped objects that are still in memory could be counted as
        // living.
        GC.Collect();
        return ObjectRegistry.All<EngineObject>().Count;
    }
}
