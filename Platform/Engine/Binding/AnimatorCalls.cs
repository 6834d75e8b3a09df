/*
 * Fills the engine's handler table with the calls that work on an animator, one handler per call
 * id. Plain properties go through the helpers of ObjectCalls; calls with several arguments or a
 * composed answer read and write the EngineCall themselves. Parameters and states are known by an
 * int hash, so a call by name and its twin by hash share one lambda, joined in AddNamed. Arguments
 * carry no type marks, so the order of reads in each handler is the message format, and reading
 * must end before the first answer.
 */
using Tulk;
using static Engine.ObjectCalls<Engine.Animator>;

namespace Engine;

/// <summary>Animators by their own instance id. Names are hashed where they lie, so a call by name makes no text.</summary>
internal static class AnimatorCalls
{
    /// <summary>Gets the animator and the hash of a parameter or state, and reads the rest of the call itself.</summary>
    private delegate void NamedCall(ref EngineCall call, Animator animator, int hash);

    /// <summary>
    /// Runs from the static constructor of EngineCalls, whose table already exists by then. The
    /// four groups may run in any order, as each writes the slots of its own ids.
    /// </summary>
    internal static void Add()
    {
        AddSettings();
        AddParameters();
        AddLayers();
        AddPlaying();
    }

    private static void AddSettings()
    {
        Get(MethodSigCS.Animator_GetIsInitialized, static a => a.IsInitialized);
        Get(MethodSigCS.Animator_GetSpeed, static a => a.Speed);
        Get(MethodSigCS.Animator_GetUpdateMode, static a => a.UpdateMode);
        Get(MethodSigCS.Animator_GetCullingMode, static a => a.CullingMode);
        Get(MethodSigCS.Animator_GetFireEvents, static a => a.FireEvents);
        Get(MethodSigCS.Animator_GetKeepAnimatorStateOnDisable, static a => a.KeepStateOnDisable);
        Get(MethodSigCS.Animator_GetWriteDefaultValuesOnDisable, static a => a.WriteDefaultValuesOnDisable);
        Set<float>(MethodSigCS.Animator_SetSpeed, static (a, value) => a.Speed = value);
        Set<AnimatorUpdateMode>(MethodSigCS.Animator_SetUpdateMode, static (a, value) => a.UpdateMode = value);
        Set<AnimatorCullingMode>(MethodSigCS.Animator_SetCullingMode, static (a, value) => a.CullingMode = value);
        Set<bool>(MethodSigCS.Animator_SetFireEvents, static (a, value) => a.FireEvents = value);
        Set<bool>(MethodSigCS.Animator_SetKeepAnimatorStateOnDisable, static (a, value) => a.KeepStateOnDisable = value);
        Set<bool>(MethodSigCS.Animator_SetWriteDefaultValuesOnDisable, static (a, value) => a.WriteDefaultValuesOnDisable = value);
    }

    private static void AddParameters()
    {
        // Names no animator: the message holds just the text, and the answer is its hash.
        EngineCalls.Add(MethodSigCS.Animator_StringToHash, static (ref call) => call.Answer(ReadName(ref call)));
        Get(MethodSigCS.Animator_GetParameterCount, static a => a.Parameters.Count);
        EngineCalls.Add(MethodSigCS.Animator_GetParameter, static (ref call) =>
        {
            IReadOnlyList<AnimatorParameter> parameters = call.ReadObject<Animator>().Parameters;
            Answer(ref call, RangeChecks.Item(parameters, call.Read<int>(), "parameters"));
        });
        // Answers a plain int count, then one record for each parameter; an animator without
        // parameters answers just the 0.
        EngineCalls.Add(MethodSigCS.Animator_GetParameters, static (ref call) =>
        {
            IReadOnlyList<AnimatorParameter> parameters = call.ReadObject<Animator>().Parameters;
            call.Answer(parameters.Count);
            foreach (AnimatorParameter parameter in parameters)
                Answer(ref call, parameter);
        });

        AddNamed(MethodSigCS.Animator_GetFloatByName, MethodSigCS.Animator_GetFloatByID,
            static (ref call, a, id) => call.Answer(a.GetFloat(id)));
        AddNamed(MethodSigCS.Animator_GetBoolByName, MethodSigCS.Animator_GetBoolByID,
            static (ref call, a, id) => call.Answer(a.GetBool(id)));
        AddNamed(MethodSigCS.Animator_GetIntegerByName, MethodSigCS.Animator_GetIntegerByID,
            static (ref call, a, id) => call.Answer(a.GetInteger(id)));
        AddNamed(MethodSigCS.Animator_SetFloatByName, MethodSigCS.Animator_SetFloatByID,
            static (ref call, a, id) => a.SetFloat(id, call.Read<float>()));
        AddNamed(MethodSigCS.Animator_SetBoolByName, MethodSigCS.Animator_SetBoolByID,
            static (ref call, a, id) => a.SetBool(id, call.Read<bool>()));
        AddNamed(MethodSigCS.Animator_SetIntegerByName, MethodSigCS.Animator_SetIntegerByID,
            static (ref call, a, id) => a.SetInteger(id, call.Read<int>()));
        AddNamed(MethodSigCS.Animator_SetTriggerByName, MethodSigCS.Animator_SetTriggerByID, static (ref _, a, id) => a.SetTrigger(id));
        AddNamed(MethodSigCS.Animator_ResetTriggerByName, MethodSigCS.Animator_ResetTriggerByID,
            static (ref _, a, id) => a.ResetTrigger(id));
        // C# evaluates arguments from left to right, so the three floats are taken in the order of
        // SetFloat's parameters.
        AddNamed(MethodSigCS.Animator_SetFloatDampByName, MethodSigCS.Animator_SetFloatDampByID,
            static (ref call, a, id) => a.SetFloat(id, call.Read<float>(), call.Read<float>(), call.Read<float>()));
    }

    private static void AddLayers()
    {
        Get(MethodSigCS.Animator_GetLayerCount, static a => a.LayerCount);
        GetText(MethodSigCS.Animator_GetLayerName, static (a, layer) => a.GetLayerName(layer));
        // The receiver is evaluated before its argument, so the animator's id is read ahead of the
        // name.
        EngineCalls.Add(MethodSigCS.Animator_GetLayerIndex,
            static (ref call) => call.Answer(call.ReadObject<Animator>().GetLayerIndex(ReadName(ref call))));
        Ask<int, float>(MethodSigCS.Animator_GetLayerWeight, static (a, layer) => a.GetLayerWeight(layer));
        EngineCalls.Add(MethodSigCS.Animator_SetLayerWeight,
            static (ref call) => call.ReadObject<Animator>().SetLayerWeight(call.Read<int>(), call.Read<float>()));
        Ask<int, bool>(MethodSigCS.Animator_IsInTransition, static (a, layer) => a.IsInTransition(layer));
        // A layer reports one clip info or null, so the count is 0 or 1.
        Ask<int, int>(MethodSigCS.Animator_GetCurrentAnimatorClipInfoCount,
            static (a, layer) => a.GetCurrentClipInfo(layer) is null ? 0 : 1);
        Ask<int, int>(MethodSigCS.Animator_GetNextAnimatorClipInfoCount, static (a, layer) => a.GetNextClipInfo(layer) is null ? 0 : 1);
        // Both arguments are ints, so swapping them would raise no error in Read and would just
        // ask about the wrong state.
        EngineCalls.Add(MethodSigCS.Animator_HasState,
            static (ref call) => call.Answer(call.ReadObject<Animator>().HasState(call.Read<int>(), call.Read<int>())));
    }

    private static void AddPlaying()
    {
        // A start of -1 reaches Play as null, while 0 and 0.5 are passed on as they are.
        AddNamed(MethodSigCS.Animator_PlayByName, MethodSigCS.Animator_Play,
            static (ref call, a, state) => a.Play(state, call.Read<int>(), ReadStart(ref call)));
        AddNamed(MethodSigCS.Animator_PlayInFixedTimeByName, MethodSigCS.Animator_PlayInFixedTime,
            static (ref call, a, state) => a.PlayInFixedTime(state, call.Read<int>(), ReadStart(ref call)));
        // A cross-fade has a float ahead of the int. Both take 4 bytes, so a wrong order would
        // misread the bits without an error.
        AddNamed(MethodSigCS.Animator_CrossFadeByName, MethodSigCS.Animator_CrossFade,
            static (ref call, a, state) => a.CrossFade(state, call.Read<float>(), call.Read<int>(), ReadStart(ref call)));
        AddNamed(MethodSigCS.Animator_CrossFadeInFixedTimeByName, MethodSigCS.Animator_CrossFadeInFixedTime,
            static (ref call, a, state) => a.CrossFadeInFixedTime(state, call.Read<float>(), call.Read<int>(), ReadStart(ref call)));
        Set<float>(MethodSigCS.Animator_Update, static (a, seconds) => a.Update(seconds));
        Act(MethodSigCS.Animator_Rebind, static a => a.Rebind());
        Act(MethodSigCS.Animator_WriteDefaultValues, static a => a.WriteDefaultValues());
    }

    /// <summary>
    /// Registers one lambda under two ids. The animator is read first, then the hash, computed from
    /// a text block of 12 bytes (address and count) or read as a 4-byte int. In both cases rest
    /// starts right behind it, at the call's own values. A missing animator throws before rest
    /// runs.
    /// </summary>
    private static void AddNamed(MethodSigCS byName, MethodSigCS byHash, NamedCall rest)
    {
        EngineCalls.Add(byName, (ref call) => rest(ref call, call.ReadObject<Animator>(), ReadName(ref call)));
        EngineCalls.Add(byHash, (ref call) => rest(ref call, call.ReadObject<Animator>(), call.Read<int>()));
    }

    /// <summary>
    /// The block lies in the script's memory and is valid during the call only; just the int hash
    /// leaves here. An empty name is hashed like another one.
    /// </summary>
    private static int ReadName(ref EngineCall call) => Animator.StringToHash(call.ReadBlock<byte>());

    /// <summary>A time below 0 stands for none.</summary>
    private static float? ReadStart(ref EngineCall call) => call.Read<float>() is not < 0 and var start ? start : null;

    /// <summary>
    /// Appends one record whose field order the script must follow, since nothing separates the
    /// fields. The three defaults are sent whatever the parameter's type, so records differ in
    /// length by their name only.
    /// </summary>
    private static void Answer(ref EngineCall call, AnimatorParameter parameter)
    {
        call.Answer(parameter.Name);
        call.Answer(parameter.Type);
        call.Answer(parameter.DefaultFloat);
        call.Answer(parameter.DefaultInt);
        call.Answer(parameter.DefaultBool);
    }
}
