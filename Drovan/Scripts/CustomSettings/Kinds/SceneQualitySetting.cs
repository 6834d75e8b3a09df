using System.Numerics;
using Engine;

namespace Drovan;

/// <summary>How far the layer of a mask is seen.</summary>
[Serializable]
public sealed class LayerData
{
    /// <summary>A mask with one bit.</summary>
    public int layer;

    public int distance;
}

/// <summary>The size of the picture, the time step, levels of detail, and how far the main camera sees.</summary>
public sealed class SceneQualitySetting : CustomSetting
{
    /// <summary>The device's own size, as it was before any setting changed the picture's.</summary>
    internal static int screenWidth, screenHeight;

    /// <summary>The largest picture. One of its sides counts; the other follows the screen's shape.</summary>
    public Vector2 resolution = new(1920, 1080);

    public ResolutionAdaptType resolutionAdaptType;
    public int maxLod;
    public float lodBias = 1;
    public float maxCullDistance = 3000;

    /// <summary>Seconds of a physics step, and also the most that a frame counts for: slower frames slow the game down.</summary>
    public float fixedUpdateRate = 0.03f;

    public List<LayerData> layerDatas = [];

    public SceneQualitySetting() => displayName = "Scene";

    public enum ResolutionAdaptType
    {
        Width = 0,
        Height = 1,
    }

    public static int ScreenWidth => screenWidth != 0 ? screenWidth : screenWidth = Screen.Width;

    public static int ScreenHeight => screenHeight != 0 ? screenHeight : screenHeight = Screen.Height;

    public override void ApplyCustomSetting()
    {
        SetScreenResolution();
        Time.FixedDeltaTime = Time.MaximumDeltaTime = fixedUpdateRate;
        (LODGroup.MaximumLevel, LODGroup.Bias) = (maxLod, lodBias);
        Log.Info("SceneQualitySetting:Set Max LOD Level: " + maxLod);
        Log.Info("SceneQualitySetting:Set LOD Bias: " + lodBias);

        if (Camera.Main is not { } camera)
            return;
        float[] distances = camera.LayerCullDistances;
        foreach (LayerData data in layerDatas)
        {
            double index = Math.Round(Math.Log2(data.layer));
            if (index >= 1 && index < distances.Length)
                distances[(int)index] = data.distance;
        }
        camera.FarClipPlane = maxCullDistance;
        camera.LayerCullDistances = distances;
        ScalabilitySettings.onNativeWindowChanged += OnNativeWindowResolutionChanged;
    }

    public void SetScreenResolution()
    {
        Log.Info($"SceneQualitySetting:Screen Width: {ScreenWidth}, Screen Height: {ScreenHeight}");
        Log.Info($"SceneQualitySetting:Resolution Width: {resolution.X}, Resolution Height: {resolution.Y}");
        int width, height;
        if (resolutionAdaptType == ResolutionAdaptType.Height)
        {
            height = Math.Min(ScreenHeight, (int)resolution.Y);
            width = (int)((long)ScreenWidth * height / ScreenHeight); // a ratio in floating point would lose a pixel at some sizes
        }
        else
        {
            width = Math.Min(ScreenWidth, (int)resolution.X);
            height = (int)((long)ScreenHeight * width / ScreenWidth);
        }
        Screen.SetPictureSize(width, height);
        Log.Info($"SceneQualitySetting:Set Resolution: Width: {width}, Height: {height}");
    }

    public void OnNativeWindowResolutionChanged(int width, int height)
    {
        (screenWidth, screenHeight) = (width, height);
        Log.Info($"SceneQualitySetting:OnNativeWindowResolutionChanged: New Width:{width}, New Height:{height}");
        SetScreenResolution();
    }
}
