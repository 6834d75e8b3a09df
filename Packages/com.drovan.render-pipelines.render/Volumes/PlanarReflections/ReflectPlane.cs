using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>A mirror: a square of 10 by 10 units in the plane of its transform.</summary>
[Serializable]
public sealed class ReflectPlane
{
    public Transform? plane;

    /// <summary>Each row is a corner in the world and one of the settings below.</summary>
    public Matrix4x4 planeMatrix;

    public float Intensity = 1;
    public float Gamma = 1;
    public float Threshold;
    public float DitherRange = 0.02f;
    public float NearClipDistance = 0.001f;
    public float PlaneOffsetThreshold = 0.9f;
}

[Serializable]
public sealed class ListReflectPlane
{
    public List<ReflectPlane?>? reflectionPlanes = [];
}
