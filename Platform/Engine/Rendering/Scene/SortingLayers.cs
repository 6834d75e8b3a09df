namespace Engine;

/// <summary>Named layers of flat objects, drawn in order of their numbers. 0 is the default one.</summary>
public static class SortingLayers
{
    private const string Default = "Default";
    private static string[] _names = [Default];

    /// <summary>The number of the hindmost layer, negated.</summary>
    private static int Behind => Array.IndexOf(_names, Default);

    /// <summary>The layer of a name, or the default one.</summary>
    public static int FromName(string name) => Array.IndexOf(_names, name) is var place and >= 0 ? place - Behind : 0;

    public static string ToName(int id) => (long)id + Behind is var place and >= 0 && place < _names.Length ? _names[place] : "";

    /// <summary>Names all layers, from behind to the front. Where the default one is not among them it is the hindmost.</summary>
    public static void Set(IEnumerable<string> names) => _names = [.. (names.Contains(Default) ? names : names.Prepend(Default)).Distinct()];
}

/// <summary>Content that names the sorting layers; they count from the moment that it is loaded.</summary>
public sealed class SortingLayerSettings : SettingsAsset
{
    public List<string> Names = [];

    protected override void OnLoaded() => SortingLayers.Set(Names);
}
