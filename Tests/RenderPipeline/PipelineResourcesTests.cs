/*
 * Compares each resource held by the shipped pipeline asset with what the ReloadAttribute on its
 * field names, using reflection over the groups marked with ReloadGroupAttribute.
 */
using System.Reflection;
using Drovan.Rendering;
using Engine;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class PipelineResourcesTests
{
    /// <summary>The shipped asset is written by hand, so nothing else keeps it and the markers together.</summary>
    [Fact]
    public void The_shipped_resources_hold_what_their_markers_name()
    {
        using var pipeline = new PipelineHarness(4, 2);
        DrovanRenderPipelineResources resources = pipeline.Asset.renderPipelineResources!;
        var entries =
            from part in typeof(DrovanRenderPipelineResources).GetFields()
            where part.FieldType.IsDefined(typeof(ReloadGroupAttribute))
            from entry in part.FieldType.GetFields()
            select (Path: entry.GetCustomAttribute<ReloadAttribute>()?.paths.Single(), Held: entry.GetValue(part.GetValue(resources)));

        Assert.NotEmpty(entries);
        foreach ((string? path, object? held) in entries)
        {
            // A field without a marker must hold null, and a shader is found through Shader.Find
            // rather than loaded. A marked field that is empty goes on to the load below and fails
            // there, and a marker with several paths already fails at Single.
            if (path is null || held is Shader)
            {
                Assert.Same(path is null ? null : Shader.Find(path), held);
                continue;
            }
            AssetHandle<EngineObject> named = AssetSystem.LoadNow<EngineObject>(path);
            Assert.Same(named.Result ?? throw named.Error!, held);
            named.Release();
        }
    }
}
