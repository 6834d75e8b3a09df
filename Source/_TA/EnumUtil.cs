namespace Plinth;

/// <summary>Names and values of an enumeration, taken from the platform once.</summary>
public static class EnumUtil<T> where T : struct, Enum
{
    private static readonly Dictionary<string, T> _name_enum;

    /// <summary>Of several names with one value the one that is listed last.</summary>
    private static readonly Dictionary<T, string> _enum_name;
    private static readonly string _typeName = typeof(T).Name;
    private static readonly int _totalCount;

    static EnumUtil()
    {
        string[] names = Enum.GetNames<T>();
        T[] values = Enum.GetValues<T>();
        _totalCount = names.Length;
        _name_enum = new Dictionary<string, T>(_totalCount);
        _enum_name = new Dictionary<T, string>(_totalCount);
        for (int i = 0; i < _totalCount; i++)
        {
            _name_enum[names[i]] = values[i];
            _enum_name[values[i]] = names[i];
        }
    }

    public static string TypeName => _typeName;

    public static int Count => _totalCount;

    /// <summary>Replaces the list's content.</summary>
    public static void GetNames(List<string> names)
    {
        names.Clear();
        names.AddRange(_name_enum.Keys);
    }

    /// <summary>Replaces the list's content; a value with two names stands in it twice.</summary>
    public static void GetValues(List<T> values)
    {
        values.Clear();
        values.AddRange(_name_enum.Values);
    }

    /// <summary>The default value for a name that is not there.</summary>
    public static T GetByName(string name) => _name_enum.GetValueOrDefault(name);

    public static string? GetName(T value) => _enum_name.GetValueOrDefault(value);
}
