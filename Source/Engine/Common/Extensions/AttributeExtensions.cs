using System.Reflection;

namespace Tulk;

public static class AttributeExtensions
{
    /// <summary>The attribute of a type or of its nearest base type that has one, inherited by its own rules or not.</summary>
    public static T? GetCustomAttributeRecursive<T>(this Type type) where T : Attribute
    {
        for (Type? level = type; level is not null; level = level.BaseType)
        {
            if (level.GetCustomAttribute<T>() is { } attribute)
                return attribute;
        }
        return null;
    }
}
