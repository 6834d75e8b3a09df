namespace Drovan.Rendering;

/// <summary>The characters with shadow maps of their own. There are none yet.</summary>
public sealed class InsetShadowCasterManager
{
    public static InsetShadowCasterManager instance { get; } = new();

    /// <summary>Once a frame, after all cameras were drawn.</summary>
    public void ClearUpdatedCasters()
    {
    }
}
