namespace Drovan;

/// <summary>Hands the character shadow table of the quality settings to all characters, those that come later included.</summary>
public sealed class CharacterShadowControllerManager
{
    private const int TypeCount = 3;

    private readonly List<CharacterShadowController> casters = [];

    // For local, remote and other characters. Controllers that wait for their first update hold these very arrays.
    private readonly ShadowRenderingMethod[] shadowRenderingMethod = new ShadowRenderingMethod[TypeCount];
    private readonly int[] shadowMapResolution = new int[TypeCount];

    public static CharacterShadowControllerManager Instance { get; } = new();

    public void Register(CharacterShadowController controller)
    {
        if (casters.Contains(controller))
            return;
        casters.Add(controller);
        UpdateInNextFrame(controller);
    }

    public void Deregister(CharacterShadowController controller) => casters.Remove(controller);

    /// <summary>After the level or the scene type has changed; not for every frame.</summary>
    public void Update()
    {
        for (int i = 0; i < TypeCount; i++)
        {
            shadowRenderingMethod[i] = ScalabilitySettings.GetShadowRenderingMethod(CharacterType.Local + i);
            shadowMapResolution[i] = ScalabilitySettings.GetInsetShadowMapResolution(CharacterType.Local + i);
        }
        foreach (CharacterShadowController controller in casters)
            controller.UpdateCaster(shadowRenderingMethod, shadowMapResolution);
    }

    internal void UpdateInNextFrame(CharacterShadowController controller) =>
        controller.UpdateShadowRenderingMethod(shadowRenderingMethod, shadowMapResolution, onStart: true);
}
