using Microsoft.CodeAnalysis;

namespace Generators;

internal static class Rules
{
    /// <summary>A warning, which fails this project's builds like every other.</summary>
    internal static DiagnosticDescriptor Refuse(string id, string message) =>
        new(id, message, message, "Host", DiagnosticSeverity.Warning, isEnabledByDefault: true);
}
