using System.Numerics;

namespace Engine.Rendering;

/// <summary>Draws shadow maps: all objects between a light and what its map covers.</summary>
internal sealed class ShadowDrawing(GraphicsDevice device)
{
    private static readonly int MatrixV = Shader.PropertyToId("eng_MatrixV");
    private static readonly ShaderTagId ShadowCaster = new("ShadowCaster");
    private readonly ObjectDrawing _objects = new(device);
    private readonly CullingResults _casters = new();
    private readonly RendererDraw _settings = new() { DrawsShadows = true };

    internal void Draw(CullingResults results, in DrawShadows command, DrawState state)
    {
        VisibleLight light = results.VisibleLights[command.LightIndex];
        uint layers = command.UsesRenderingLayers && light.Light != null ? light.Light.RenderingLayerMask : uint.MaxValue;

        // A directional light has no place: casters before its near plane count too.
        state.ClampsDepth = light.LightType == LightType.Directional;

        // From the matrices as they are used everywhere but on the device: with depths from -1 to 1.
        Matrix4x4 matrix = Shader.GetGlobalMatrix(MatrixV) * CameraValues.Projection;
        var frustum = new Frustum(matrix, hasNearPlane: !state.ClampsDepth);
        SceneCulling.CullShadowCasters(results.Parameters, frustum, layers, _casters);
        _settings.Drawing = new DrawingSettings(ShadowCaster, new SortingSettings(null!));
        _objects.Draw(_casters, _settings, new FilteringSettings(RenderQueueRange.All), default, state);
    }
}
