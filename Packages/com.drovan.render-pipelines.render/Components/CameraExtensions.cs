using Engine;

namespace Drovan.Rendering;

public static class CameraExtensions
{
    /// <summary>The pipeline's settings of a camera, which gets them when it has none.</summary>
    public static DrovanAdditionalCameraData GetDrovanAdditionalCameraData(this Camera camera) =>
        camera.GetComponent<DrovanAdditionalCameraData>() ?? camera.GameObject.AddComponent<DrovanAdditionalCameraData>()!;

    /// <summary>Which volumes a camera feels, and where. An overlay camera feels them where its base camera does.</summary>
    public static void GetVolumeLayerMaskAndTrigger(
        this Camera camera, DrovanAdditionalCameraData? cameraData, out int layerMask, out Transform trigger)
    {
        layerMask = 1;
        trigger = camera.Transform;
        if (cameraData != null)
        {
            layerMask = cameraData.m_VolumeLayerMask;
            if (cameraData.renderType != CameraRenderType.Overlay)
                trigger = TriggerOf(cameraData, trigger);
            else if (cameraData.GetBaseCamera() is { IsDestroyed: false } owner && owner.GetComponent<DrovanAdditionalCameraData>() is { } ownerData)
                trigger = TriggerOf(ownerData, owner.Transform);
        }
        else if (camera.CameraType == CameraType.SceneView && Camera.Main is { } main && main.GetComponent<DrovanAdditionalCameraData>() is { } mainData)
        {
            layerMask = mainData.m_VolumeLayerMask;
            trigger = TriggerOf(mainData, trigger);
        }
    }

    private static Transform TriggerOf(DrovanAdditionalCameraData data, Transform otherwise) =>
        data.m_VolumeTrigger != null ? data.m_VolumeTrigger : otherwise;
}

public static class LightExtensions
{
    /// <summary>The pipeline's settings of a light, which gets them when it has none.</summary>
    public static DrovanAdditionalLightData GetDrovanAdditionalLightData(this Light light) =>
        light.GetComponent<DrovanAdditionalLightData>() ?? light.GameObject.AddComponent<DrovanAdditionalLightData>()!;
}

public static class CameraTypeUtility
{
    private static readonly string[] Names = Enum.GetNames<CameraRenderType>();

    /// <summary>An unknown value has the name of the first.</summary>
    public static string GetName(this CameraRenderType type) => Names[(uint)type < (uint)Names.Length ? (int)type : 0];
}
