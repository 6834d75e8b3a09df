namespace Engine.Rendering;

/// <summary>The vertices and indices of a mesh on the device.</summary>
internal abstract class DeviceMesh : DeviceResource
{
    /// <summary>The mesh's content that the storage holds.</summary>
    internal uint ContentVersion { get; set; }
}
