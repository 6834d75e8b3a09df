using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine;

namespace Game;

/// <summary>For components that skip a step when their scene does not give them what it needs.</summary>
internal static class MissingParts
{
    private static readonly ConditionalWeakTable<Component, HashSet<string>> Reported = [];

    /// <summary>Whether the part is unset or destroyed. Warns once for each component and name.</summary>
    internal static bool Lacks(this Component owner, [NotNullWhen(false)] EngineObject? part, string name)
    {
        if (part != null)
            return false;
        if (Reported.GetOrCreateValue(owner).Add(name))
            Log.Warning($"{owner} has no {name}.", owner);
        return true;
    }
}
