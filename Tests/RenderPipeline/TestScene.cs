/*
 * Builds a fixed scene for picture tests out of primitives, a directional light and a camera.
 * Build sets the static skybox, places the objects through Add and returns the camera; a test can
 * call Add for more objects. Changing any number here changes what is drawn, and so what stored
 * pictures have to show.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Tests.RenderPipeline;

/// <summary>A lit cube and a sphere on a ground, a pane of glass, and the sky.</summary>
internal static class TestScene
{
    internal static Camera Build(PipelineHarness pipeline)
    {
        SceneLighting.Skybox = new Material(Shader.Find("Sky/Gradient")!);
        var sun = pipeline.Make<Light>("Sun");
        sun.Type = LightType.Directional;
        sun.Transform.Rotation = Rotation.FromEuler(new Vector3(50, -30, 0));

        // The top of the ground is at -0.5 + 0.5 = 0. The objects below have their centre at half
        // their height, such as 0.75 for 1.5, so they stand on it.
        Add(pipeline, PrimitiveKind.Cube, new Vector3(0, -0.5f, 0), new Vector3(20, 1, 20), new Color(0.45f, 0.5f, 0.4f));
        Add(pipeline, PrimitiveKind.Cube, new Vector3(-1.2f, 0.75f, 0), new Vector3(1.5f), new Color(0.8f, 0.25f, 0.2f));
        Add(pipeline, PrimitiveKind.Sphere, new Vector3(1.2f, 0.9f, 0.5f), new Vector3(1.8f), new Color(0.2f, 0.4f, 0.85f));
        Material glass = Add(pipeline, PrimitiveKind.Cube, new Vector3(0.2f, 1, -1.5f), new Vector3(1.6f, 2, 0.05f), new Color(0.3f, 0.9f, 0.5f, 0.35f));
        // Transparency takes all of these settings together. With an alpha of 0.35 the pane adds
        // 35% of its colour to 65% of what is behind it, and it leaves the depth alone.
        glass.RenderQueue = RenderQueue.Transparent;
        glass.EnableKeyword("_SURFACE_TYPE_TRANSPARENT");
        glass.SetFloat("_SrcBlend", (float)BlendFactor.SrcAlpha);
        glass.SetFloat("_DstBlend", (float)BlendFactor.OneMinusSrcAlpha);
        glass.SetFloat("_ZWrite", 0);

        var camera = pipeline.Make<Camera>("Camera");
        camera.Transform.Position = new Vector3(0, 2.2f, -6);
        // Comes after the position, from which the direction is taken.
        camera.Transform.LookAt(new Vector3(0, 0.8f, 0), Vector3.UnitY);
        return camera;
    }

    /// <summary>
    /// Each call makes a material of its own, so the caller can change the returned one without
    /// touching other objects.
    /// </summary>
    internal static Material Add(PipelineHarness pipeline, PrimitiveKind kind, Vector3 place, Vector3 size, Color color, string shader = "Drovan/Lit")
    {
        var renderer = pipeline.Make<MeshRenderer>(kind.ToString());
        renderer.GameObject.AddComponent<MeshFilter>()!.SharedMesh = PrimitiveMeshes.Get(kind);
        renderer.Transform.Position = place;
        renderer.Transform.LocalScale = size;
        var material = new Material(Shader.Find(shader)!) { Color = color };
        renderer.SharedMaterial = material;
        return material;
    }
}
