using Engine;
using Tulk;

namespace Core;

/// <summary>Hands events of clips to the script, which tells them apart by their names. Clips call the methods by name.</summary>
public sealed class AnimationEventListener : SceneComponent
{
    private GameObject? go;

    public void OnTriggerInvokeCameraShake(AnimationEvent? e) => Forward(e);

    public void OnTriggerInvokeParticleFXProjectile(AnimationEvent? e) => Forward(e);

    public void OnTriggerInvokeWeaponParticleFXProjectile(AnimationEvent? e) => Forward(e);

    protected override void Start() => go = GameObject;

    private void Forward(AnimationEvent? e)
    {
        if (go != null && e is not null)
            InvokerForScript.FireAnimationEvent(go.ToNativePointer(), e.FunctionName, e.StringParameter, e.IntParameter, e.FloatParameter);
    }
}
