using System.Numerics;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>One square of a shadow atlas, and the view that is drawn into it.</summary>
public struct ShadowSliceData
{
    public Matrix4x4 viewMatrix;
    public Matrix4x4 projectionMatrix;

    /// <summary>From the world to the place in the atlas, and the depth there.</summary>
    public Matrix4x4 shadowTransform;

    // In pixels.
    public int offsetX;
    public int offsetY;
    public int resolution;

    public ShadowSplitData splitData;

    /// <summary>The split data stays.</summary>
    public void Clear()
    {
        viewMatrix = projectionMatrix = shadowTransform = Matrix4x4.Identity;
        offsetX = offsetY = 0;
        resolution = 1024;
    }
}
