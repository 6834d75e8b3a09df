using Engine;

namespace SoundEngine;

/// <summary>The kinds of fields that bank files are made of.</summary>
internal static class BankFields
{
    /// <summary>The fields of an object that may be absent.</summary>
    internal static IReadOnlyList<ContentNode> Entries(this ContentNode node, string name) => node.Find(name)?.Expect(ContentKind.Object).Items ?? [];

    internal static float Number(this ContentNode node, string name, float usual, float least, float most) =>
        node.Find(name) is { } field ? field.Within(least, most) : usual;

    internal static float Within(this ContentNode node, float least, float most) =>
        node.AsFloat() is var value && value >= least && value <= most ? value : throw node.Error($"a number from {least} to {most} is expected");

    internal static bool Flag(this ContentNode node, string name) => node.Find(name)?.AsBoolean() ?? false;

    internal static int Fade(this ContentNode node) => (int)node.Number("fade", 0, 0, 60000);

    internal static float Gain(this ContentNode node) => node.Number("gain", 1, 0, 16);

    /// <summary>The id of a name that must be among the known ones; any name does while those are not loaded.</summary>
    internal static uint Reference<T>(this ContentNode node, Dictionary<uint, T>? known, string kind)
    {
        uint id = SoundIds.Of(node.AsText());
        return known is null || known.ContainsKey(id) ? id : throw node.Error($"there is no {kind} '{node.AsText()}'");
    }

    internal static uint[] Curves(this ContentNode node, ProjectDefinition? project) =>
        [.. (node.Find("curves")?.Expect(ContentKind.List).Items ?? []).Select(curve => curve.Reference(project?.Curves, "curve"))];
}
