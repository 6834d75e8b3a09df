/*
 * Registers handlers that forward calls to an Animation component. Plain getters, actions and
 * questions by name go through the helpers of ObjectCalls; calls with other arguments read these
 * themselves from the call and, where there is a result, answer with it.
 */
using Tulk;
using static Engine.ObjectCalls<Engine.Animation>;

namespace Engine;

/// <summary>The older animation component by its own instance id.</summary>
internal static class AnimationCalls
{
    internal static void Add()
    {
        Get(MethodSigCS.Animation_GetIsPlaying, static a => a.IsPlayingAny);
        AskByName(MethodSigCS.Animation_IsPlaying, static (a, name) => a.IsPlaying(name));
        AskByName(MethodSigCS.Animation_Play, static (a, name) => a.Play(name));
        Act(MethodSigCS.Animation_Sample, static a => a.Sample());
        // The object is read before the name, as C# evaluates the receiver first; Stop and Rewind
        // send no answer.
        EngineCalls.Add(MethodSigCS.Animation_Stop, static (ref call) => call.ReadObject<Animation>().Stop(call.ReadText()));
        EngineCalls.Add(MethodSigCS.Animation_Rewind, static (ref call) => call.ReadObject<Animation>().Rewind(call.ReadText()));
        EngineCalls.Add(MethodSigCS.Animation_CrossFade,
            static (ref call) => call.Answer(call.ReadObject<Animation>().CrossFade(call.ReadText(), call.Read<float>())));
        EngineCalls.Add(MethodSigCS.Animation_CrossFadeQueued,
            static (ref call) => call.Answer(call.ReadObject<Animation>().CrossFadeQueued(call.ReadText(), call.Read<float>())));
        // Arguments are evaluated from left to right, so the two numbers are read in the order in
        // which Blend takes them.
        EngineCalls.Add(MethodSigCS.Animation_Blend,
            static (ref call) => call.Answer(call.ReadObject<Animation>().Blend(call.ReadText(), call.Read<float>(), call.Read<float>())));
    }
}
