namespace Drovan.Rendering;

/// <summary>
/// Pairs texture properties with a float named after them, by which shaders learn how much of the texture is in use.
/// </summary>
public static class DynamicProperty
{
    public const string DYNAMIC = "_dynamicScale";

    private static readonly Dictionary<int, int> DynamicPropertyDictionary = [];

    /// <summary>The id of the name itself; its companion exists afterwards.</summary>
    public static int PropertyToDynamicID(string str)
    {
        int id = PropertyID.PropertyToID(str);
        if (!DynamicPropertyDictionary.ContainsKey(id))
            DynamicPropertyDictionary.Add(id, PropertyID.PropertyToID(str + DYNAMIC));
        return id;
    }

    /// <summary>The companion's id, or 0 when the property has none.</summary>
    public static int GetDynamicPropertyID(int id) => DynamicPropertyDictionary.GetValueOrDefault(id);
}
