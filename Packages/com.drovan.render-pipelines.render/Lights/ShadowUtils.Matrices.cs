using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The views of lights, and the way from the world into their maps.</summary>
public static partial class ShadowUtils
{
    /// <summary>From clip space, -1 to 1, to coordinates and depths of a texture.</summary>
    private static readonly Matrix4x4 ClipToTexture = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new Vector3(0.5f));

    /// <summary>One cascade. They fill a grid of two by two, row by row.</summary>
    /// <param name="cascadeSplitDistance">Centre and radius of the sphere that gets its shadows from the cascade.</param>
    public static bool ExtractDirectionalLightMatrix(
        CullingResults cullResults, in ShadowData shadowData, int shadowLightIndex, int cascadeIndex,
        int shadowmapWidth, int shadowmapHeight, int shadowResolution, float shadowNearPlane,
        out Vector4 cascadeSplitDistance, out ShadowSliceData shadowSliceData)
    {
        bool success = cullResults.ComputeDirectionalShadow(
            shadowLightIndex, cascadeIndex, shadowData.mainLightShadowCascadesCount, shadowData.mainLightShadowCascadesSplit,
            shadowResolution, shadowNearPlane, out Matrix4x4 view, out Matrix4x4 projection, out ShadowSplitData split);
        cascadeSplitDistance = split.CullingSphere;
        shadowSliceData = new ShadowSliceData
        {
            viewMatrix = view,
            projectionMatrix = projection,
            shadowTransform = GetShadowTransform(projection, view),
            offsetX = cascadeIndex % 2 * shadowResolution,
            offsetY = cascadeIndex / 2 * shadowResolution,
            resolution = shadowResolution,
            splitData = split with { CascadeBlendCullingFactor = 1 },
        };
        if (shadowData.mainLightShadowCascadesCount > 1)
            ApplySliceTransform(ref shadowSliceData, shadowmapWidth, shadowmapHeight);
        return success;
    }

    public static bool ExtractDirectionalLightMatrix(
        CullingResults cullResults, in ShadowData shadowData, int shadowLightIndex, int cascadeIndex,
        int shadowmapWidth, int shadowmapHeight, int shadowResolution, float shadowNearPlane,
        out Vector4 cascadeSplitDistance, out ShadowSliceData shadowSliceData, out Matrix4x4 viewMatrix, out Matrix4x4 projMatrix)
    {
        bool success = ExtractDirectionalLightMatrix(
            cullResults, shadowData, shadowLightIndex, cascadeIndex, shadowmapWidth, shadowmapHeight, shadowResolution, shadowNearPlane,
            out cascadeSplitDistance, out shadowSliceData);
        viewMatrix = shadowSliceData.viewMatrix;
        projMatrix = shadowSliceData.projectionMatrix;
        return success;
    }

    public static bool ExtractSpotLightMatrix(
        CullingResults cullResults, in ShadowData shadowData, int shadowLightIndex,
        out Matrix4x4 shadowMatrix, out Matrix4x4 viewMatrix, out Matrix4x4 projMatrix, out ShadowSplitData splitData)
    {
        bool success = cullResults.ComputeSpotShadow(shadowLightIndex, out viewMatrix, out projMatrix, out splitData);
        shadowMatrix = GetShadowTransform(projMatrix, viewMatrix);
        return success;
    }

    /// <param name="fovBias">Widens the view, in degrees.</param>
    public static bool ExtractPointLightMatrix(
        CullingResults cullResults, in ShadowData shadowData, int shadowLightIndex, CubemapFace cubemapFace, float fovBias,
        out Matrix4x4 shadowMatrix, out Matrix4x4 viewMatrix, out Matrix4x4 projMatrix, out ShadowSplitData splitData)
    {
        bool success = cullResults.ComputePointShadow(shadowLightIndex, cubemapFace, fovBias, out viewMatrix, out projMatrix, out splitData);
        viewMatrix *= Matrix4x4.CreateScale(1, -1, 1); // a cube's face is mirrored: only the backs of objects would be drawn
        shadowMatrix = GetShadowTransform(projMatrix, viewMatrix);
        return success;
    }

    /// <summary>From the world to the coordinates and depths of a map that the view fills.</summary>
    public static Matrix4x4 GetShadowTransform(Matrix4x4 proj, in Matrix4x4 view)
    {
        if (GraphicsCapabilities.Current.ReversedDepth)
            proj *= Matrix4x4.CreateScale(1, 1, -1);
        return view * proj * ClipToTexture;
    }

    /// <summary>Makes the slice's transform end in its square of the atlas.</summary>
    public static void ApplySliceTransform(ref ShadowSliceData shadowSliceData, int atlasWidth, int atlasHeight)
    {
        var texel = new Vector2(1f / atlasWidth, 1f / atlasHeight);
        Matrix4x4 intoSquare = Matrix4x4.CreateScale(new Vector3(texel * shadowSliceData.resolution, 1));
        intoSquare.Translation = new Vector3(texel * new Vector2(shadowSliceData.offsetX, shadowSliceData.offsetY), 0);
        shadowSliceData.shadowTransform *= intoSquare;
    }
}
