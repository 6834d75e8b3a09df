/*
 * Gathers the objects and lights that a camera sees into pooled results, and the shadow casters in
 * a light's view into results that the caller brings. Both walk the scene's culling records and
 * consult the fuller record at the same index only after the first tests. Levels of detail depend
 * on the camera but are kept on the groups, so they are chosen before any object is tested.
 * Results stay taken until ReuseResults frees them for the next cullings.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>Finds what cameras see.</summary>
internal static class SceneCulling
{
    private const float ShortestRange = 1e-4f;

    private static readonly Dictionary<int, CameraResults> ResultsByCamera = [];

    /// <summary>The camera for which the level groups have chosen.</summary>
    private static Camera? _levelsCamera;

    /// <summary>One for each time that a camera is culled before the pictures are drawn: several stacks may list it.</summary>
    private sealed class CameraResults
    {
        internal readonly List<CullingResults> All = [];
        internal int InUse;
    }

    internal static CullingResults Cull(in CullingParameters parameters)
    {
        SceneRenderers.Refresh();
        CullingResults results = ResultsOf(parameters.Camera);
        results.Begin(parameters);
        // Must come before the loop, since IsShown reads the level that each group holds.
        ChooseLevels(parameters);

        var frustum = new Frustum(parameters.CullingMatrix);
        var reach = new LayerReach(parameters);
        ReadOnlySpan<CullingRecord> records = SceneRenderers.Culling;
        Span<SceneRecord> details = SceneRenderers.Records;
        for (int i = 0; i < records.Length; i++)
        {
            ref readonly CullingRecord record = ref records[i];
            // A box that straddles a plane passes, so some objects just outside the view are kept.
            if ((record.LayerBit & parameters.CullingMask) == 0 || !frustum.Touches(record.Center, record.Extents) || reach.Excludes(record))
                continue;
            ref SceneRecord detail = ref details[i];
            if (!IsShown(detail, parameters))
                continue;
            if (detail.Renderer is { } renderer)
                renderer.LastVisibleFrame = Time.FrameCount;
            AddObject(results, i, detail);
        }
        CullLights(parameters, frustum, results);
        return results;
    }

    /// <summary>Finds the objects that throw shadows into a light's view.</summary>
    /// <param name="renderingLayers">Only objects of one of these layers count.</param>
    internal static void CullShadowCasters(in CullingParameters parameters, in Frustum frustum, uint renderingLayers, CullingResults casters)
    {
        casters.Begin(parameters);
        // The groups hold the choice for the camera culled last: after cameras A and B, the
        // shadows of A would otherwise be drawn with B's levels. Without a camera the last choice
        // stands.
        if (!ReferenceEquals(_levelsCamera, parameters.Camera) && parameters.Camera != null)
            ChooseLevels(parameters); // all cameras are culled before the first shadow is drawn
        var reach = new LayerReach(parameters);
        ReadOnlySpan<CullingRecord> records = SceneRenderers.Culling;
        Span<SceneRecord> details = SceneRenderers.Records;
        for (int i = 0; i < records.Length; i++)
        {
            ref readonly CullingRecord record = ref records[i];
            // The layer distances are still the camera's, though the frustum is the light's: what
            // the camera drops by distance throws no shadow either.
            if ((record.LayerBit & parameters.CullingMask) == 0 || (record.RenderingLayers & renderingLayers) == 0 || reach.Excludes(record))
                continue;
            if (details[i].ShadowCasting != ShadowCastingMode.Off && frustum.Touches(record.Center, record.Extents) && IsShown(details[i], parameters))
                AddObject(casters, i, details[i]);
        }
    }

    /// <summary>Forgets the results of cameras that have gone.</summary>
    internal static void BeginFrame()
    {
        ObjectMotion.BeginFrame();
        foreach (int camera in ResultsByCamera.Keys)
        {
            // Removing entries while enumerating a Dictionary is allowed in modern .NET; adding
            // them here would throw.
            if (EngineObject.FindByInstanceId(camera) == null)
                ResultsByCamera.Remove(camera);
        }
    }

    /// <summary>All that was culled is drawn: the next cullings take the same memory.</summary>
    internal static void ReuseResults()
    {
        // Only the count goes back, so results handed out earlier are overwritten by the next
        // cullings and must not be read after that.
        foreach (CameraResults results in ResultsByCamera.Values)
            results.InUse = 0;
    }

    private static void AddObject(CullingResults results, int place, in SceneRecord record)
    {
        results.AddObject(place);
        // Done only for objects that passed all tests. A record that moves vertices must have a
        // renderer.
        if (record.MovesVertices)
            record.Renderer!.UpdateVertices();
    }

    private static bool IsShown(in SceneRecord record, in CullingParameters parameters) =>
        (record.LevelGroup is not { } group || (record.LevelMask >> group.CurrentLevel & 1) != 0)
        && (ReferenceEquals(record.OnlyCamera, null) || ReferenceEquals(record.OnlyCamera, parameters.Camera));

    private static CullingResults ResultsOf(Camera camera)
    {
        if (!ResultsByCamera.TryGetValue(camera.InstanceId, out CameraResults? results))
            ResultsByCamera.Add(camera.InstanceId, results = new CameraResults());
        // A second culling of the same camera before the reuse gets a second entry, because queued
        // draws may still refer to the first.
        if (results.InUse == results.All.Count)
            results.All.Add(new CullingResults());
        return results.All[results.InUse++];
    }

    private static void ChooseLevels(in CullingParameters parameters)
    {
        Camera camera = _levelsCamera = parameters.Camera;
        // Half the picture's height, at distance 1 for a perspective camera. Dividing by 360 turns
        // degrees into half the angle in radians: 60 degrees give tan 30°, about 0.577.
        float halfHeight = camera.Orthographic ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * (MathF.PI / 360));
        for (int i = 0; i < LODGroup.All.Count; i++)
        {
            LODGroup group = LODGroup.All[i];
            Vector3 scale = Vector3.Abs(group.Transform.LossyScale);
            float size = group.Size * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            float distance = camera.Orthographic ? 1 : Vector3.Distance(group.Transform.TransformPoint(group.LocalReferencePoint), parameters.Origin);
            // The share of the picture's height that the group fills: size 2 at distance 10 with
            // 60 degrees gives 2 / (2 * 0.577 * 10), about 0.17. The lower bound avoids a division
            // by zero when the camera sits on the reference point.
            float share = size / (2 * halfHeight * MathF.Max(distance, 1e-4f));
            group.CurrentLevel = group.ChooseLevel(share * LODGroup.Bias);
        }
    }

    /// <summary>A colour that is no number would blacken all that it reaches, and a lamp without a range has no fade.</summary>
    private static bool Shines(Light light, out Color color)
    {
        color = light.ComputeFinalColor();
        bool reaches = light.Type == LightType.Directional || light.Range > ShortestRange;
        // One test covers three channels, as a NaN or infinity in any of them makes the sum
        // non-finite.
        return reaches && light.Intensity > 0 && float.IsFinite(color.R + color.G + color.B);
    }

    private static void CullLights(in CullingParameters parameters, in Frustum frustum, CullingResults results)
    {
        foreach (Light light in Light.All)
        {
            if ((light.CullingMask & parameters.CullingMask) == 0 || !Shines(light, out Color color))
                continue;
            Vector3 position = light.Transform.Position;
            // Tests a box with the range as half its edge, for spot lights too, whatever way they
            // point.
            if (light.Type != LightType.Directional && !frustum.Touches(position, new Vector3(light.Range)))
                continue;
            Matrix4x4 pose = Matrix4x4.CreateFromQuaternion(light.Transform.Rotation);
            pose.Translation = position;
            results.AddLight(new VisibleLight
            {
                Light = light,
                LightType = light.Type,
                FinalColor = color,
                LocalToWorld = pose,
                Range = light.Range,
                SpotAngle = light.SpotAngle,
            });
        }
        // Runs after all lights are added: it moves directional ones to the front before cutting
        // the list to the maximum, so the others are dropped first.
        results.FinishLights(parameters.MaximumVisibleLights);
    }
}
