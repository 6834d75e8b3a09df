using Engine;

namespace Drovan.Rendering;

/// <summary>A shader property's id. The engine is asked for each name once.</summary>
public readonly record struct PropertyID(int _id)
{
    private static readonly Dictionary<string, PropertyID> PropertyDictionary = [];

    public static int PropertyToID(string name)
    {
        if (!PropertyDictionary.TryGetValue(name, out PropertyID id))
        {
            id = new PropertyID(Shader.PropertyToId(name));
            PropertyDictionary.Add(name, id);
        }
        return id;
    }

    public static implicit operator int(PropertyID id) => id._id;
}
