using Engine;
using Engine.Particles;

namespace Tests.Particles;

internal static class Frames
{
    internal static void Run(float seconds, int perSecond = 50)
    {
        for (int frame = 0; frame < MathF.Round(seconds * perSecond); frame++)
            MainLoop.RunFrame(1f / perSecond);
    }

    /// <summary>The triangles that a camera gets which looks along z.</summary>
    internal static Mesh DrawnFromTheFront(EffectRenderer renderer)
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        camera.Orthographic = true;
        renderer.UpdateVertices();
        renderer.FaceCamera(camera);
        EngineObject.DestroyImmediate(camera.GameObject);
        return renderer.DrawnMesh;
    }

    /// <summary>One frame of the effects alone, for tests that have a device and want only the last picture.</summary>
    internal static void RunWithoutPictures(float seconds)
    {
        Time.Advance(seconds);
        Effects.Advance();
    }
}
