namespace Drovan.Rendering;

/// <summary>
/// What a pass publishes for later passes of its camera. A record of the last frame stays readable, but counts only
/// while it is valid.
/// </summary>
public abstract class RenderPassData
{
    public bool isValid;

    public virtual bool IsDataValid() => isValid;

    public virtual void Valid() => isValid = true;

    public virtual void InValid() => isValid = false;
}
