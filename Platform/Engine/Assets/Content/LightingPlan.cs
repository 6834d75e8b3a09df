using System.Reflection;

namespace Engine;

/// <summary>
/// What a scene file says about the light that comes from everywhere: the settings of a static class, which
/// begin with a small letter there. What it does not name has the value that it had at the program's start.
/// </summary>
internal sealed class LightingPlan
{
    private static Dictionary<string, PropertyInfo> Members { get; set; } = [];

    private static (PropertyInfo Member, object? Value)[] FirstValues { get; set; } = [];

    private readonly ContentNode _node;
    private readonly List<(PropertyInfo Member, object? Value)> _values = [];

    /// <summary>Reads on any thread and notes all references.</summary>
    internal LightingPlan(ContentNode node, ContentReferences references)
    {
        _node = node;
        node.AllowOnly([.. Members.Keys]);
        foreach (ContentNode item in node.Items)
            ContentValues.Read(item, Members[item.Name].PropertyType, references);
    }

    /// <summary>Names the class, before anything has changed its settings.</summary>
    internal static void Describe(Type lighting)
    {
        Members = lighting.GetProperties(BindingFlags.Static | BindingFlags.Public)
            .Where(static p => p.SetMethod is { IsPublic: true })
            .ToDictionary(static p => char.ToLowerInvariant(p.Name[0]) + p.Name[1..]);
        FirstValues = [.. Members.Values.Select(static m => (m, m.GetValue(null)))];
    }

    /// <summary>Takes the values over, once the objects of the file are there.</summary>
    internal void Fill(ContentReferences references)
    {
        foreach (ContentNode item in _node.Items)
            _values.Add((Members[item.Name], ContentValues.Read(item, Members[item.Name].PropertyType, references)));
    }

    /// <summary>When the scene becomes the active one.</summary>
    internal void Apply()
    {
        Reset();
        foreach ((PropertyInfo member, object? value) in _values)
            member.SetValue(null, value);
    }

    internal static void Reset()
    {
        foreach ((PropertyInfo member, object? value) in FirstValues)
            member.SetValue(null, value);
    }
}
