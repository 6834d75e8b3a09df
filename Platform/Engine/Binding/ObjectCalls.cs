using Tulk;

namespace Engine;

/// <summary>The plain calls on objects of one kind, which the script names by their instance ids. Taken in by <c>using static</c>.</summary>
internal static class ObjectCalls<TObject> where TObject : EngineObject
{
    internal static void Get<T>(MethodSigCS id, Func<TObject, T> get) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) => call.Answer(get(call.ReadObject<TObject>())));

    internal static void Set<T>(MethodSigCS id, Action<TObject, T> set) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) =>
        {
            var target = call.ReadObject<TObject>();
            set(target, call.Read<T>());
        });

    /// <summary>A question with one argument.</summary>
    internal static void Ask<TArgument, T>(MethodSigCS id, Func<TObject, TArgument, T> ask) where TArgument : unmanaged where T : unmanaged =>
        EngineCalls.Add(id, (ref call) =>
        {
            var target = call.ReadObject<TObject>();
            call.Answer(ask(target, call.Read<TArgument>()));
        });

    /// <summary>A question about a name.</summary>
    internal static void AskByName<T>(MethodSigCS id, Func<TObject, string, T> ask) where T : unmanaged =>
        EngineCalls.Add(id, (ref call) =>
        {
            var target = call.ReadObject<TObject>();
            call.Answer(ask(target, call.ReadText()));
        });

    /// <summary>Text about the number that is asked for.</summary>
    internal static void GetText(MethodSigCS id, Func<TObject, int, string> get) =>
        EngineCalls.Add(id, (ref call) =>
        {
            var target = call.ReadObject<TObject>();
            call.Answer(get(target, call.Read<int>()));
        });

    internal static void GetTexts(MethodSigCS id, Func<TObject, string[]> get) =>
        EngineCalls.Add(id, (ref call) => call.Answer(get(call.ReadObject<TObject>())));

    internal static void Act(MethodSigCS id, Action<TObject> act) => EngineCalls.Add(id, (ref call) => act(call.ReadObject<TObject>()));
}
