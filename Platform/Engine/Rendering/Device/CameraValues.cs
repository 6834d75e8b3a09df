/*
 * Works out a camera's matrices, clip distances and picture size and sets them, with ambient light
 * and fog, as global shader values. SetAll does the whole set and begins with SetMatrices, which
 * can also run alone; then the inverses and the other values stay as the last SetAll left them.
 * Matrices are built for row vectors, so the step that is applied first stands on the left of a
 * product.
 */
using System.Numerics;

namespace Engine.Rendering;

/// <summary>The global shader values that tell of the camera.</summary>
internal static class CameraValues
{
    private static readonly int MatrixV = Shader.PropertyToId("eng_MatrixV");
    private static readonly int MatrixP = Shader.PropertyToId("glstate_matrix_projection");
    private static readonly int MatrixVP = Shader.PropertyToId("eng_MatrixVP");
    private static readonly int MatrixInvV = Shader.PropertyToId("eng_MatrixInvV");
    private static readonly int MatrixInvP = Shader.PropertyToId("eng_MatrixInvP");
    private static readonly int MatrixInvVP = Shader.PropertyToId("eng_MatrixInvVP");
    private static readonly int CameraProjection = Shader.PropertyToId("eng_CameraProjection");
    private static readonly int CameraInvProjection = Shader.PropertyToId("eng_CameraInvProjection");
    private static readonly int WorldToCamera = Shader.PropertyToId("eng_WorldToCamera");
    private static readonly int CameraToWorld = Shader.PropertyToId("eng_CameraToWorld");
    private static readonly int CameraPosition = Shader.PropertyToId("_WorldSpaceCameraPos");
    private static readonly int ProjectionParams = Shader.PropertyToId("_ProjectionParams");
    private static readonly int ScreenParams = Shader.PropertyToId("_ScreenParams");
    private static readonly int ZBufferParams = Shader.PropertyToId("_ZBufferParams");
    private static readonly int OrthoParams = Shader.PropertyToId("eng_OrthoParams");
    private static readonly int AmbientProbe = Shader.PropertyToId("eng_AmbientProbe");
    private static readonly int FogColor = Shader.PropertyToId("eng_FogColor");
    private static readonly int FogParams = Shader.PropertyToId("eng_FogParams");
    private static readonly int ProjectIsLinear = Shader.PropertyToId("eng_ProjectIsLinear");
    private static readonly GlobalKeyword LinearFog = new("FOG_LINEAR");
    private static readonly GlobalKeyword FlatAmbient = new("AMBIENT_FLAT");

    /// <summary>The mode of the fog that the last camera was to show; none without fog.</summary>
    private static FogMode? _lastFog;

    /// <summary>The projection that was set last, with depths from -1 to 1.</summary>
    internal static Matrix4x4 Projection { get; private set; } = Matrix4x4.Identity;

    /// <summary>What drawing itself needs.</summary>
    internal static void SetMatrices(in Matrix4x4 view, in Matrix4x4 projection)
    {
        // Kept as it was given, before the conversion for the device; only the shader's matrices
        // use the converted one.
        Projection = projection;
        Matrix4x4 forDevice = Projections.ForDevice(projection);
        Shader.SetGlobalMatrix(MatrixV, view);
        Shader.SetGlobalMatrix(MatrixP, forDevice);
        Shader.SetGlobalMatrix(MatrixVP, view * forDevice);
    }

    internal static void SetAll(Camera camera)
    {
        Matrix4x4 view = camera.WorldToCamera;
        Matrix4x4 projection = camera.Projection;
        SetMatrices(view, projection);

        Matrix4x4 inverseView = camera.CameraToWorld;
        // The converted projection is inverted here, so that this undoes MatrixP; the inverse
        // further down undoes the unconverted CameraProjection.
        Matrix4x4.Invert(Projections.ForDevice(projection), out Matrix4x4 inverseProjection);
        Shader.SetGlobalMatrix(MatrixInvV, inverseView);
        Shader.SetGlobalMatrix(MatrixInvP, inverseProjection);
        // The inverse of a product takes its factors in reverse: view * projection is undone by
        // inverse projection * inverse view.
        Shader.SetGlobalMatrix(MatrixInvVP, inverseProjection * inverseView);
        Shader.SetGlobalMatrix(CameraProjection, projection);
        Matrix4x4.Invert(projection, out Matrix4x4 ownInverse);
        Shader.SetGlobalMatrix(CameraInvProjection, ownInverse);

        // The camera's own space looks along positive z here.
        Matrix4x4 worldToCamera = view * Matrix4x4.CreateScale(1, 1, -1);
        Shader.SetGlobalMatrix(WorldToCamera, worldToCamera);
        // The flip of z is its own inverse. Placed in front of the inverse view it cancels the
        // flip at the end of worldToCamera, so the two matrices stay inverse to each other.
        Shader.SetGlobalMatrix(CameraToWorld, Matrix4x4.CreateScale(1, 1, -1) * inverseView);

        float near = camera.NearClipPlane;
        float far = camera.FarClipPlane;
        float width = camera.PixelWidth;
        float height = camera.PixelHeight;
        Shader.SetGlobalVector(CameraPosition, new Vector4(inverseView.Translation, 0));
        Shader.SetGlobalVector(ProjectionParams, new Vector4(1, near, far, 1 / far));
        Shader.SetGlobalVector(ScreenParams, new Vector4(width, height, 1 + 1 / width, 1 + 1 / height));
        // With near 1 and far 100 this is (-99, 100, -0.99, 1). For a depth d, 1 / (x * d + y)
        // runs from 0.01 at 0 to 1 at 1, the share of the far distance; 1 / (z * d + w) runs from
        // 1 to 100, the distance itself.
        Shader.SetGlobalVector(ZBufferParams, new Vector4(1 - far / near, far / near, (1 - far / near) / far, 1 / near));
        Shader.SetGlobalVector(OrthoParams, new Vector4(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize, 0, camera.Orthographic ? 1 : 0));
        Shader.SetGlobalFloat(ProjectIsLinear, GraphicsSettings.ColorSpace == ColorSpace.Linear ? 1 : 0);
        SetAmbientLight();
        SetFog();
    }

    private static void SetFog()
    {
        FogMode? fog = SceneLighting.Fog ? SceneLighting.FogMode : null;
        if (fog is not (null or FogMode.Linear) && fog != _lastFog)
            Log.Warning($"Fog of the mode {fog} is not drawn, only that of the mode {FogMode.Linear}.");
        _lastFog = fog;

        bool isShown = fog == FogMode.Linear;
        Shader.SetKeyword(LinearFog, isShown);
        // Without linear fog the keyword is off, and colour and parameters keep their former
        // values.
        if (!isShown)
            return;
        // The lower bound keeps the divisions below finite and positive when start and end are
        // equal or swapped.
        float depth = MathF.Max(SceneLighting.FogEndDistance - SceneLighting.FogStartDistance, 1e-4f);
        Shader.SetGlobalColor(FogColor, SceneLighting.FogColor);
        // Start 10 and end 60 give (0.02, 1.2): y - x * distance is then 1 at the start and 0 at
        // the end.
        Shader.SetGlobalVector(FogParams, new Vector4(1 / depth, SceneLighting.FogEndDistance / depth, 0, 0));
    }

    private static void SetAmbientLight()
    {
        SphericalHarmonicsL2 probe = SceneLighting.AmbientProbe;
        Span<Vector4> weights = stackalloc Vector4[SphericalHarmonicsL2.CoefficientCount];
        // One vector for each coefficient, with its red, green and blue weights side by side.
        for (int i = 0; i < weights.Length; i++)
            weights[i] = new Vector4(probe[0, i], probe[1, i], probe[2, i], 0);
        Shader.SetGlobalVectorArray(AmbientProbe, weights);
        Shader.SetKeyword(FlatAmbient, SceneLighting.AmbientMode == AmbientMode.Flat);
    }
}
