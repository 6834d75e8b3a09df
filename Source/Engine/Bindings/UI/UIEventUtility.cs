namespace Tulk.Events;

/// <summary>Finds the component class for a set of user-interface events.</summary>
public static class UIEventUtility
{
    /// <summary>By the group, then by the group's bits; nothing for none. Filled once, when the engine starts.</summary>
    public static Type?[][] type_map = [];

    public static void Setup() => type_map = Array.ConvertAll(UIEH.items, static item =>
    {
        var types = new Type?[(item.mask >> item.offset) + 1];
        for (int set = 1; set < types.Length; set++)
        {
            string name = "UE";
            for (int bit = 0; set >> bit != 0; bit++)
            {
                if ((set >> bit & 1) != 0)
                    name += $"E{item.offset + bit}";
            }
            types[set] = typeof(UEBASE).Assembly.GetType($"{typeof(UEBASE).Namespace}.{name}", throwOnError: true);
        }
        return types;
    });
}
