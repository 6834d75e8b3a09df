namespace Drovan.Rendering;

/// <summary>Remembers the resource records of this frame and of the one before.</summary>
public sealed class FrameGraphResourcesManager
{
    private readonly List<FrameGraphResource>[] resources = [[], []];
    private int currentFrame;

    public List<FrameGraphResource> currentResources => resources[currentFrame & 1];

    public List<FrameGraphResource> previousResources => resources[(currentFrame + 1) & 1];

    public void Update(int frame) => currentFrame = frame;

    public void Add(FrameGraphResource resource) => currentResources.Add(resource);

    public void ClearCurrent() => currentResources.Clear();

    public void ClearPrevious() => previousResources.Clear();

    /// <summary>Forgets all records without giving them back to their pools.</summary>
    public void ClearAll()
    {
        ClearCurrent();
        ClearPrevious();
    }
}
