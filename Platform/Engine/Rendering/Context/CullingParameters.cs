using System.Numerics;

namespace Engine.Rendering;

/// <summary>What a camera can see of the scene.</summary>
public struct CullingParameters
{
    public Camera Camera { get; set; }

    /// <summary>From the world into clip space.</summary>
    public Matrix4x4 CullingMatrix { get; set; }

    /// <summary>From where levels of detail and distances are measured.</summary>
    public Vector3 Origin { get; set; }

    public int CullingMask { get; set; }

    public float ShadowDistance { get; set; }

    public int MaximumVisibleLights { get; set; }

    /// <summary>False for a camera that cannot draw: its picture has no size or it has no view.</summary>
    public static bool TryGet(Camera camera, out CullingParameters parameters)
    {
        parameters = default;
        if (camera == null || camera.PixelWidth <= 0 || camera.PixelHeight <= 0)
            return false;
        Matrix4x4 matrix = camera.WorldToCamera * camera.Projection;
        if (!Matrix4x4.Invert(matrix, out _))
            return false;
        parameters = new CullingParameters
        {
            Camera = camera,
            CullingMatrix = matrix,
            Origin = camera.CameraToWorld.Translation,
            CullingMask = camera.CullingMask,
            MaximumVisibleLights = 1024,
        };
        return true;
    }
}
