using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A light as clustering sees it. Kernels read the same 36 bytes.</summary>
public struct LightBuffer(in VisibleLight light)
{
    public Vector3 lightPos = light.LocalToWorld.Translation;
    public float range = light.Range;

    /// <summary>A <see cref="LightType"/>.</summary>
    public int lightType = (int)light.LightType;

    public Vector3 lightDir = new(light.LocalToWorld.M31, light.LocalToWorld.M32, light.LocalToWorld.M33);

    /// <summary>The full angle, in degrees.</summary>
    public float spotAngle = light.SpotAngle;

    /// <summary>A spot light that opens to half of space or more has no cone around it: it counts as a ball.</summary>
    internal readonly bool IsCone => lightType == (int)LightType.Spot && spotAngle < 179;
}

/// <summary>The visible lights that are clustered: all after the directional ones, which light every pixel.</summary>
internal readonly struct ClusteredLights
{
    internal readonly int lightOffset;
    internal readonly int lightCount;

    /// <summary>Without the main light.</summary>
    internal readonly int directionalLightCount;

    internal ClusteredLights(in LightData lightData)
    {
        if (lightData.asksEveryLamp)
            return;
        ReadOnlySpan<VisibleLight> lights = lightData.visibleLights;
        while (lightOffset < lights.Length && lights[lightOffset].LightType == LightType.Directional)
            lightOffset++;
        lightCount = lights.Length - lightOffset;
        directionalLightCount = lightOffset - (lightData.mainLightIndex >= 0 ? 1 : 0);
    }

    internal void CopyTo(Span<LightBuffer> records, in LightData lightData)
    {
        for (int i = 0; i < lightCount; i++)
            records[i] = new LightBuffer(lightData.visibleLights[lightOffset + i]);
    }

    /// <summary>A camera with directional lights alone has no clusters: shaders only get their number.</summary>
    internal static GraphBuilder AddDefaultPass(FrameGraph frameGraph, RendererBasePass pass) =>
        frameGraph.AddPass("Default Addition Light", FGPassFlag.NeverCull, null, hasSample: true, supportRenderPass: false, pass);

    internal void PublishWithoutClusters(CommandBufferEx cmd) =>
        cmd.SetGlobalVector(PassShaderPropertyId._AdditionalLightsCount, new Vector4(directionalLightCount, 0, 0, 0));
}

/// <summary>The depth of a view in bins, on the scale of the square root: near ones are thinner.</summary>
internal readonly struct DepthBins
{
    /// <summary>Bins for each unit of the depth's square root.</summary>
    internal readonly float maxZFactor;

    /// <summary>The number that the near plane's bin would have if they were counted from the eye.</summary>
    internal readonly int zBinOffset;

    /// <summary>A multiple of 4: the device's budget, or four more by rounding.</summary>
    internal readonly int binCount;

    internal DepthBins(float near, float far)
    {
        int budget = DrovanRenderPipeline.s_ZBinMax;
        float rootOfNear = MathF.Sqrt(MathF.Max(near, 0));
        maxZFactor = budget / (MathF.Sqrt(far) - rootOfNear);
        zBinOffset = (int)(rootOfNear * maxZFactor);
        binCount = Math.Clamp(((int)(MathF.Sqrt(far) * maxZFactor) - zBinOffset + 3) & ~3, budget, budget + 4);
    }

    internal void Publish(CommandBufferEx cmd, LightClusterData record)
    {
        cmd.SetGlobalInteger(PassShaderPropertyId._AdditionalLightsZBinOffset, record._AdditionalLightsZBinOffset = zBinOffset);
        cmd.SetGlobalFloat(PassShaderPropertyId._AdditionalLightsZBinScale, record._AdditionalLightsZBinScale = maxZFactor);
    }
}

/// <summary>A camera's picture in tiles, and the pyramid of its view. Made while the camera is recorded.</summary>
internal readonly struct TileGrid
{
    internal readonly int columns;
    internal readonly int rows;

    /// <summary>The share of the view that a column and a row take.</summary>
    internal readonly Vector2 sliceScale;

    internal readonly Vector3 origin;
    internal readonly Vector3 forward;

    /// <summary>From the middle of the view to its edges, at depth 1.</summary>
    internal readonly Vector3 right;
    internal readonly Vector3 up;

    private readonly Vector2 _tilesOverTarget;

    /// <summary>Doubles the pipeline's tile size until the masks fit their buffer.</summary>
    internal TileGrid(RenderingData renderingData)
    {
        Camera camera = renderingData.cameraData.camera;
        (int width, int height) = (Math.Max(camera.PixelWidth, 1), Math.Max(camera.PixelHeight, 1));
        ref int size = ref DrovanRenderPipeline.s_TileSize;
        for (; ; size *= 2)
        {
            columns = (width + size - 1) / size;
            rows = (height + size - 1) / size;
            if (WordCount / 4 < DrovanRenderPipeline.s_BufferMaxF4)
                break;
        }
        _tilesOverTarget = new Vector2(camera.PixelRect.Width, camera.PixelRect.Height) / size;

        Vector2Int viewport = CustomDynamicResolutionHandler.instance.GetCurrentViewportSize();
        sliceScale = new Vector2(renderingData.renderScale * size) / new Vector2(viewport.X, viewport.Y);
        float fovHalfHeight = MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        float fovHalfWidth = fovHalfHeight * camera.Aspect; // a script may have set another than that of the pixels
        origin = camera.Transform.Position;
        forward = camera.Transform.Forward;
        right = camera.Transform.Right * fovHalfWidth;
        up = camera.Transform.Up * fovHalfHeight;
    }

    /// <summary>The tiles go by a camera's pose and field of view: not by parallel rays, nor by matrices that a script has set.</summary>
    internal static bool Fits(Camera camera) => !camera.Orthographic && !camera.HasOwnMatrices;

    internal static int WordsPerTile => DrovanRenderPipeline.s_lightsPerTile / 32;

    internal int WordCount => columns * rows * WordsPerTile;

    /// <summary>Single words where a tile has one, else groups of four.</summary>
    internal int BufferStride => WordsPerTile == 1 ? 4 : 16;

    internal int BufferCount => WordCount * 4 / BufferStride;

    internal void Publish(CommandBufferEx cmd, LightClusterData record)
    {
        cmd.SetGlobalVector(ClusterShaderNames.TileScale, new Vector4(record._AdditionalLightsTileScale = _tilesOverTarget, 0, 0));
        cmd.SetGlobalInteger(ClusterShaderNames.TileCountX, record._AdditionalLightsTileCountX = columns);
        cmd.SetGlobalInteger(ClusterShaderNames.WordsPerTile, WordsPerTile);
    }
}
