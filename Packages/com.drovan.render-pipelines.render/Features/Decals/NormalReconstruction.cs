using System.Numerics;

namespace Drovan.Rendering;

/// <summary>For shaders that find the normals of surfaces from the depths of neighbouring pixels.</summary>
public static class NormalReconstruction
{
    private static readonly int s_NormalReconstructionMatrixID = PropertyID.PropertyToID("_NormalReconstructionMatrix");

    /// <summary>One for each eye; the second stays zero.</summary>
    private static readonly Matrix4x4[] s_NormalReconstructionMatrix = new Matrix4x4[2];

    /// <summary>From clip space, with depths from -1, to the world around the camera: small differences survive far from the origin.</summary>
    public static void SetupProperties(CommandBufferEx cmd, CameraData cameraData)
    {
        Matrix4x4 turn = cameraData.viewMatrix with { Translation = Vector3.Zero };
        s_NormalReconstructionMatrix[0] = RendererUtils.Inverse(turn * cameraData.projectionMatrix);
        cmd.SetGlobalMatrixArray(s_NormalReconstructionMatrixID, s_NormalReconstructionMatrix);
    }
}
