using System.Numerics;

namespace Engine.Rendering;

/// <summary>The views from which shadow maps are drawn. They are valid whatever the scene holds.</summary>
public sealed partial class CullingResults
{
    /// <summary>Texels around a cascade's ball: neither a step of the map nor a filter reaches into the cascade beside it.</summary>
    private const int CascadeMargin = 4;

    /// <summary>The box around all that throws shadows in a light's reach; false when nothing does.</summary>
    public bool TryGetShadowCasterBounds(int lightIndex, out Bounds bounds)
    {
        VisibleLight light = VisibleLights[lightIndex];
        bool found = false;
        bounds = default;
        ReadOnlySpan<CullingRecord> records = SceneRenderers.Culling;
        for (int i = 0; i < records.Length; i++)
        {
            ref readonly CullingRecord record = ref records[i];
            if ((record.LayerBit & Parameters.CullingMask) == 0 || SceneRenderers.Records[i].ShadowCasting == ShadowCastingMode.Off)
                continue;
            var box = new Bounds(record.Center, record.Extents);
            if (light.LightType != LightType.Directional && !box.Intersects(new Bounds(light.LocalToWorld.Translation, new Vector3(light.Range))))
                continue;
            if (found)
                bounds.Encapsulate(box);
            else
                bounds = box;
            found = true;
        }
        return found;
    }

    /// <summary>
    /// One cascade of a directional light: a ball around a slice of the camera's view, so that the map neither changes its
    /// size nor shimmers when the camera turns or moves.
    /// </summary>
    /// <param name="splitRatios">The ends of the first three cascades as shares of the shadow distance.</param>
    /// <param name="resolution">Edge length of the cascade's map in texels.</param>
    /// <param name="nearPlaneOffset">Moves the near plane towards the light.</param>
    public bool ComputeDirectionalShadow(
        int lightIndex, int cascade, int cascadeCount, Vector3 splitRatios, int resolution, float nearPlaneOffset,
        out Matrix4x4 view, out Matrix4x4 projection, out ShadowSplitData split)
    {
        Camera camera = Parameters.Camera;
        float distance = MathF.Max(Parameters.ShadowDistance, camera.NearClipPlane + 0.01f);
        float start = cascade == 0 ? camera.NearClipPlane : MathF.Max(camera.NearClipPlane, splitRatios[cascade - 1] * distance);
        float end = cascade + 1 >= cascadeCount ? distance : splitRatios[cascade] * distance;
        (Vector3 center, float radius) = BallAround(camera, start, MathF.Max(end, start + 0.01f));

        // Moves with the camera in whole texels.
        Quaternion turn = Quaternion.CreateFromRotationMatrix(VisibleLights[lightIndex].LocalToWorld with { Translation = Vector3.Zero });
        float width = radius * 2 * (resolution > 4 * CascadeMargin ? resolution / (resolution - 2f * CascadeMargin) : 1);
        float texel = width / Math.Max(1, resolution);
        Vector3 inLight = Vector3.Transform(center, Quaternion.Conjugate(turn));
        inLight = new Vector3(MathF.Floor(inLight.X / texel) * texel, MathF.Floor(inLight.Y / texel) * texel, inLight.Z);
        Vector3 snapped = Vector3.Transform(inLight, turn);

        Vector3 eye = snapped - Vector3.Transform(Vector3.UnitZ, turn) * (radius + nearPlaneOffset);
        view = ViewFrom(eye, turn);
        projection = Projections.Orthographic(width, width, 0, radius * 2 + nearPlaneOffset);
        split = new ShadowSplitData { CullingSphere = new Vector4(center, radius) };
        return true;
    }

    public bool ComputeSpotShadow(int lightIndex, out Matrix4x4 view, out Matrix4x4 projection, out ShadowSplitData split)
    {
        VisibleLight light = VisibleLights[lightIndex];
        Quaternion turn = Quaternion.CreateFromRotationMatrix(light.LocalToWorld with { Translation = Vector3.Zero });
        view = ViewFrom(light.LocalToWorld.Translation, turn);
        projection = Projections.Perspective(Math.Clamp(light.SpotAngle, 1, 179), 1, NearPlaneOf(light), MathF.Max(light.Range, 0.02f));
        split = new ShadowSplitData { CullingSphere = new Vector4(light.LocalToWorld.Translation, light.Range) };
        return true;
    }

    /// <summary>One of the six views of a point light. Like a cube map's face it is mirrored: its y axis is turned round.</summary>
    /// <param name="fieldOfViewBias">Widens the view, in degrees, so that filters find something beyond its edges.</param>
    public bool ComputePointShadow(
        int lightIndex, CubemapFace face, float fieldOfViewBias, out Matrix4x4 view, out Matrix4x4 projection, out ShadowSplitData split)
    {
        VisibleLight light = VisibleLights[lightIndex];
        (Vector3 forward, Vector3 up) = CubeFaces.Directions(face);
        view = ViewFrom(light.LocalToWorld.Translation, Rotation.LookAlong(forward, -up)) * Matrix4x4.CreateScale(1, -1, 1);
        projection = Projections.Perspective(Math.Clamp(90 + fieldOfViewBias, 1, 179), 1, NearPlaneOf(light), MathF.Max(light.Range, 0.02f));
        split = new ShadowSplitData { CullingSphere = new Vector4(light.LocalToWorld.Translation, light.Range) };
        return true;
    }

    private static float NearPlaneOf(in VisibleLight light)
    {
        float wanted = light.Light != null ? light.Light.ShadowNearPlane : 0.2f;
        return Math.Clamp(wanted, 0.01f, MathF.Max(light.Range * 0.5f, 0.01f));
    }

    private static Matrix4x4 ViewFrom(Vector3 eye, Quaternion turn) =>
        Matrix4x4.CreateTranslation(-eye) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(turn)) * Matrix4x4.CreateScale(1, 1, -1);

    /// <summary>The smallest ball around a slice of the view whose middle lies on the line of sight.</summary>
    private static (Vector3 Center, float Radius) BallAround(Camera camera, float start, float end)
    {
        Matrix4x4 toWorld = camera.CameraToWorld;
        Vector3 forward = Vector3.Normalize(-new Vector3(toWorld.M31, toWorld.M32, toWorld.M33));
        if (camera.Orthographic)
        {
            float halfLength = (end - start) / 2;
            float corner = new Vector3(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize, halfLength).Length();
            return (toWorld.Translation + forward * (start + halfLength), corner);
        }

        // Half the diagonal of the picture at distance 1.
        float tangent = MathF.Tan(camera.FieldOfView * (MathF.PI / 360));
        float spread = tangent * tangent * (1 + camera.Aspect * camera.Aspect);
        float middle = MathF.Min((start + end) / 2 * (1 + spread), end);
        float radius = MathF.Sqrt((end - middle) * (end - middle) + end * end * spread);
        return (toWorld.Translation + forward * middle, MathF.Ceiling(radius * 16) / 16);
    }
}
