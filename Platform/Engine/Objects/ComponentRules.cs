using System.Collections.Concurrent;

namespace Engine;

/// <summary>What the attributes of a component type ask for, read once: looking them up takes longer than adding a component.</summary>
internal sealed record ComponentRules(bool IsSingle, Type[] Required)
{
    private static readonly ConcurrentDictionary<Type, ComponentRules> Known = new();

    internal static ComponentRules Of(Type type) => Known.GetOrAdd(type, static t => new ComponentRules(
        Attribute.IsDefined(t, typeof(SingleComponentAttribute)),
        [.. Attribute.GetCustomAttributes(t, typeof(RequireComponentAttribute)).Select(a => ((RequireComponentAttribute)a).Type)]));
}
