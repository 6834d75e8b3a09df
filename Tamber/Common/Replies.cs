using Engine.Json;
using Ferrow;

namespace Tamber;

/// <summary>What the services do alike with requests and replies.</summary>
internal static class Replies
{
    /// <summary>A callback for the older facade that hands the reply on with its result, under the guard.</summary>
    internal static Action<T> Guarded<T>(Action<Result, T> tell) where T : CallbackResult =>
        ret => InnerTools.SafeInvoke(() => tell(InnerTools.ConvertToResult(ret), ret));

    /// <summary>In order, without null items. No list gives an empty one.</summary>
    internal static List<TNew> ConvertAll<TOld, TNew>(List<TOld>? items, Func<TOld, TNew> convert) where TOld : class =>
        [.. (items ?? []).Where(static item => item is not null).Select(convert)];

    /// <summary>Null for no text; any other text has to be JSON.</summary>
    internal static JsonValue? ParseUnlessEmpty(string? json) => string.IsNullOrEmpty(json) ? null : JsonValue.Parse(json);

    /// <summary>The member with that number, or the fallback when the enumeration has none.</summary>
    internal static T MemberOr<T>(int number, T fallback) where T : struct, Enum =>
        Enum.IsDefined(typeof(T), number) ? (T)Enum.ToObject(typeof(T), number) : fallback;
}
