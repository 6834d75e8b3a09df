namespace Engine;

/// <summary>An asset of which the graphics device keeps a copy. Its load makes that copy, so that the first drawing need not.</summary>
internal interface IDeviceAsset
{
    void HandToDevice();
}
