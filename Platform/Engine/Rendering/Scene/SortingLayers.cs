namespace Engine;

/// <summary>Named layers of flat objects, drawn in order of their numbers. 0 is the default one.</summary>
public static class SortingLayers
{
    private static readonly List<string> Names = ["Default"];

    /// <summary>The layer of a name, or the default one.</summary>
    public static int FromName(string name) => Math.Max(0, Names.IndexOf(name));

    public static string ToName(int id) => (uint)id < (uint)Names.Count ? Names[id] : "";

    /// <summary>Adds a layer in front of all others.</summary>
    public static int Add(string name)
    {
        Names.Add(name);
        return Names.Count - 1;
    }
}
