/*
 * Wraps the engine's animator calls in a value that holds nothing but an instance id, so copies of
 * it speak to the same animator. Of turns a component's handle into that id, and Hash turns names
 * into the numbers the other methods take. Each instance member goes through To, which puts the id
 * first; Ask and Set add the common shapes of one subject, or a subject and a value.
 */
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>An animator, by its instance id. Parameters and states go by the numbers that <see cref="Hash"/> gives.</summary>
internal readonly record struct Animator(int Id)
{
    /// <summary>
    /// Leaves the choice of layer to the engine, which looks for the state itself.
    /// </summary>
    private const int AnyLayer = -1;

    /// <summary>A state that plays already goes on; another one starts at its beginning.</summary>
    private const float NoStart = -1;

    /// <summary>
    /// A factor on playback: 1 is the normal pace, 0.5 half of it.
    /// </summary>
    public float Speed
    {
        get => To(MethodSigCS.Animator_GetSpeed).Send().Read<float>();
        set => To(MethodSigCS.Animator_SetSpeed).With(value).Send();
    }

    public AnimatorUpdateMode UpdateMode
    {
        get => To(MethodSigCS.Animator_GetUpdateMode).Send().Read<AnimatorUpdateMode>();
        set => To(MethodSigCS.Animator_SetUpdateMode).With(value).Send();
    }

    public AnimatorCullingMode CullingMode
    {
        get => To(MethodSigCS.Animator_GetCullingMode).Send().Read<AnimatorCullingMode>();
        set => To(MethodSigCS.Animator_SetCullingMode).With(value).Send();
    }

    public int LayerCount => To(MethodSigCS.Animator_GetLayerCount).Send().Read<int>();

    /// <param name="handle">Of the component.</param>
    public static Animator Of(int handle) => new(Call.To(MethodSigCS.Animator_GetInstanceID).With(handle).Send().Read<int>());

    /// <summary>
    /// Belongs to no animator, so no id is sent. The same name gives the same number, so callers
    /// can keep it instead of asking again.
    /// </summary>
    public static int Hash(string name) => Call.To(MethodSigCS.Animator_StringToHash).With(name).Send().Read<int>();

    public float GetFloat(int parameter) => Ask<float>(MethodSigCS.Animator_GetFloatByID, parameter);

    public void SetFloat(int parameter, float value) => Set(MethodSigCS.Animator_SetFloatByID, parameter, value);

    /// <summary>Goes a part of the way to the value.</summary>
    public void SetFloat(int parameter, float value, float dampingTime, float seconds) =>
        To(MethodSigCS.Animator_SetFloatDampByID).With(parameter).With(value).With(dampingTime).With(seconds).Send();

    public void SetInteger(int parameter, int value) => Set(MethodSigCS.Animator_SetIntegerByID, parameter, value);

    public void SetBool(int parameter, bool value) => Set(MethodSigCS.Animator_SetBoolByID, parameter, value);

    /// <summary>
    /// A trigger has no value to send, so this does not go through Set.
    /// </summary>
    public void SetTrigger(int parameter) => To(MethodSigCS.Animator_SetTriggerByID).With(parameter).Send();

    public string GetLayerName(int layer) => To(MethodSigCS.Animator_GetLayerName).With(layer).Send().ReadText();

    /// <summary>-1 for none.</summary>
    public int GetLayerIndex(string name) => To(MethodSigCS.Animator_GetLayerIndex).With(name).Send().Read<int>();

    /// <summary>
    /// Between 0 for no influence and 1 for full.
    /// </summary>
    public float GetLayerWeight(int layer) => Ask<float>(MethodSigCS.Animator_GetLayerWeight, layer);

    public void SetLayerWeight(int layer, float weight) => Set(MethodSigCS.Animator_SetLayerWeight, layer, weight);

    public bool IsInTransition(int layer) => Ask<bool>(MethodSigCS.Animator_IsInTransition, layer);

    /// <summary>
    /// Layer first, then state, while Play and CrossFade take the state first. Both are plain ints,
    /// so the compiler does not notice a swap.
    /// </summary>
    public bool HasState(int layer, int state) => To(MethodSigCS.Animator_HasState).With(layer).With(state).Send().Read<bool>();

    /// <summary>
    /// The time is a share of the state's length, not seconds: 0.5 begins halfway through.
    /// </summary>
    public void Play(int state, int layer = AnyLayer, float normalizedTime = NoStart) =>
        To(MethodSigCS.Animator_Play).With(state).With(layer).With(normalizedTime).Send();

    /// <summary>
    /// Here both times are in seconds, whatever the length of the states: 0.2 blends for a fifth of
    /// a second.
    /// </summary>
    public void CrossFade(int state, float seconds, int layer = AnyLayer, float startSeconds = NoStart) =>
        To(MethodSigCS.Animator_CrossFadeInFixedTime).With(state).With(seconds).With(layer).With(startSeconds).Send();

    /// <summary>
    /// Moves the animator on by hand by this much time.
    /// </summary>
    public void Update(float seconds) => To(MethodSigCS.Animator_Update).With(seconds).Send();

    private Call To(MethodSigCS id) => Call.To(id).With(Id);

    /// <summary>
    /// T must be the type the engine answers with, since the reply is read as exactly that.
    /// </summary>
    private T Ask<T>(MethodSigCS id, int subject) where T : unmanaged => To(id).With(subject).Send().Read<T>();

    /// <summary>
    /// The arguments go out as id, subject, value; SetBool(p, true) sends Id, p, true.
    /// </summary>
    private void Set<T>(MethodSigCS id, int subject, T value) where T : unmanaged => To(id).With(subject).With(value).Send();
}
