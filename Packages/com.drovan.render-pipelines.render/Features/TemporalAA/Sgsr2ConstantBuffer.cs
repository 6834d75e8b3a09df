using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Drovan.Rendering;

/// <summary>What the temporal upscaler's shaders are told, byte for byte as their block begins.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Sgsr2ConstantBuffer
{
    /// <summary>The record has 136 bytes, but a block always ends with a whole row of 16, and all of it must be bound.</summary>
    internal const int BlockSize = 144;

    private const float LargestAreaRatio = 20;

    public Matrix4x4 clipToPrevClip;
    public Vector2 renderSize;
    public Vector2 displaySize;
    public Vector2 renderSizeRcp;
    public Vector2 displaySizeRcp;

    /// <summary>In pixels of the display size.</summary>
    public Vector2 jitterOffset;

    public Vector2 scaleRatio;

    /// <summary>The tangent of half the horizontal field of view.</summary>
    public float cameraFovAngleHor;

    public float minLerpContribution;

    /// <summary>1 when the history must not be read.</summary>
    public uint reset;

    public uint bSameCamera;
    public float preExposure;
    public float cameraNear;

    internal Sgsr2ConstantBuffer(CameraData cameraData, Vector2 render, Vector2 display, bool isFirstFrame)
    {
        clipToPrevClip = cameraData.clipToPrevClipMatrix;
        renderSize = render;
        displaySize = display;
        renderSizeRcp = Vector2.One / render;
        displaySizeRcp = Vector2.One / display;
        Jitter.CalculateJitter(Time.FrameCount, out jitterOffset);
        Vector2 ratio = display / render;
        scaleRatio = new Vector2(ratio.X, MathF.Min(LargestAreaRatio, MathF.Pow(ratio.X * ratio.Y, 3)));
        cameraFovAngleHor = MathF.Tan(float.DegreesToRadians(cameraData.camera.FieldOfView) / 2) * render.X / render.Y;
        minLerpContribution = 0.3f;
        reset = isFirstFrame ? 1u : 0u;
        bSameCamera = 1;
        preExposure = 1;
        cameraNear = cameraData.camera.NearClipPlane;
    }
}
