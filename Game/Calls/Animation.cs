using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>An older animation component, by its instance id. Orders answer whether it has a clip of that name.</summary>
internal readonly record struct Animation(int Id)
{
    public bool IsPlayingAny => Call.To(MethodSigCS.Animation_GetIsPlaying).With(Id).Send().Read<bool>();

    /// <param name="handle">Of the component.</param>
    public static Animation Of(int handle) => new(Call.To(MethodSigCS.Animation_GetInstanceID).With(handle).Send().Read<int>());

    public bool IsPlaying(string clip) => To(MethodSigCS.Animation_IsPlaying, clip).Send().Read<bool>();

    /// <param name="clip">Empty for the component's first one.</param>
    public bool Play(string clip = "") => To(MethodSigCS.Animation_Play, clip).Send().Read<bool>();

    public bool Blend(string clip, float weight, float seconds) => To(MethodSigCS.Animation_Blend, clip).With(weight).With(seconds).Send().Read<bool>();

    /// <param name="clip">Empty for all.</param>
    public void Stop(string clip = "") => To(MethodSigCS.Animation_Stop, clip).Send();

    /// <param name="clip">Empty for all.</param>
    public void Rewind(string clip = "") => To(MethodSigCS.Animation_Rewind, clip).Send();

    public void Sample() => Call.To(MethodSigCS.Animation_Sample).With(Id).Send();

    private Call To(MethodSigCS id, string clip) => Call.To(id).With(Id).With(clip);
}
