using System.Collections;
using Drovan.Rendering;
using Engine;

namespace Drovan;

/// <summary>
/// On the root of a character: an inset shadow that the quality settings switch, by whose character it is. On an object with
/// "LOW" in its name it keeps its own settings.
/// </summary>
public sealed class CharacterShadowController : InsetShadowCasterComponent
{
    private static readonly int Major = Animator.StringToHash("Major");

    private Animator? animator;

    /// <summary>Null once it has run to its end.</summary>
    private Routine? _delayedUpdate;

    public CharacterType GetCharacterType()
    {
        if (animator == null)
            return CharacterType.NPC;
        return animator.GetBool(Major) ? CharacterType.Local : CharacterType.Remote;
    }

    /// <summary>Both lists begin with the local character. Blobs and the main light's map are not this component's business.</summary>
    public void UpdateCaster(ShadowRenderingMethod[] methods, int[] resolutions, bool onStart = false)
    {
        int index = GetCharacterType() - CharacterType.Local;
        switch (methods[index])
        {
            case ShadowRenderingMethod.InsetShadow:
                Enabled = true;
                insetShadowMapResolution = resolutions[index];
                break;
            case ShadowRenderingMethod.None or ShadowRenderingMethod.BlobShadow or ShadowRenderingMethod.ShadowMap:
                Enabled = false;
                break;
        }
    }

    /// <param name="onStart">Waits a frame, in which the script can dress the character and say whose it is.</param>
    public void UpdateShadowRenderingMethod(ShadowRenderingMethod[] methods, int[] resolutions, bool onStart)
    {
        if (onStart)
            _delayedUpdate = StartRoutine(UpdateInNextFrame(methods, resolutions));
        else
            UpdateCaster(methods, resolutions);
    }

    protected override void Awake()
    {
        if (Name.Contains("LOW", StringComparison.OrdinalIgnoreCase))
            return;
        animator = GameObject.GetComponentInChildren<Animator>();
        CharacterShadowControllerManager.Instance.Register(this);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_delayedUpdate is { IsDone: true }) // cut short: the character was put aside in its first frame, as pools do
            CharacterShadowControllerManager.Instance.UpdateInNextFrame(this);
    }

    /// <summary>Whatever its name is by now.</summary>
    protected override void OnDestroy() => CharacterShadowControllerManager.Instance.Deregister(this);

    private IEnumerator UpdateInNextFrame(ShadowRenderingMethod[] methods, int[] resolutions)
    {
        yield return null;
        _delayedUpdate = null;
        if (Enabled) // collecting takes renderers out of the cascades, and only being disabled gives them back
            UpdateInsetShadowRendererData();
        UpdateCaster(methods, resolutions, onStart: true);
    }
}
