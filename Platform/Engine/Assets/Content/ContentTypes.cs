using System.Reflection;

namespace Engine;

/// <summary>Finds the classes of components and assets by the names that content gives them.</summary>
public static class ContentTypes
{
    private static readonly Assembly EngineAssembly = typeof(EngineObject).Assembly;
    private static volatile Dictionary<string, Type?>? _index;

    static ContentTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, loaded) =>
    {
        if (UsesEngine(loaded.LoadedAssembly))
            _index = null;
    };

    /// <summary>
    /// A class below <see cref="EngineObject"/> by its name, with its namespace where two classes bear the same name.
    /// Null when there is none, or when the name alone does not tell which.
    /// </summary>
    public static Type? Find(string name) => (_index ??= BuildIndex()).GetValueOrDefault(name);

    /// <summary>The engine first, then the assemblies that one stands on and that use the engine, last that one itself.</summary>
    public static Assembly[] ModulesUpTo(Assembly top) =>
        [.. WithTheirReferences([top]).OrderBy(module => module == EngineAssembly ? 0 : module == top ? 2 : 1)];

    private static Dictionary<string, Type?> BuildIndex()
    {
        var index = new Dictionary<string, Type?>(StringComparer.Ordinal);
        foreach (Type type in EngineUsers().SelectMany(static a => a.GetTypes()))
        {
            if (!typeof(EngineObject).IsAssignableFrom(type) || type.IsAbstract)
                continue;
            index[type.FullName!] = type;
            if (!index.TryAdd(type.Name, type))
                index[type.Name] = null;
        }
        return index;
    }

    /// <summary>
    /// The program's assemblies that use the engine, those included that no code has touched yet: content may name a
    /// class before any other code does.
    /// </summary>
    private static List<Assembly> EngineUsers() => WithTheirReferences([.. AppDomain.CurrentDomain.GetAssemblies().Where(UsesEngine)]);

    private static List<Assembly> WithTheirReferences(List<Assembly> users)
    {
        var seen = users.Select(static a => a.GetName().Name).ToHashSet();
        for (int i = 0; i < users.Count; i++)
        {
            foreach (AssemblyName reference in users[i].GetReferencedAssemblies())
            {
                if (!seen.Add(reference.Name) || !File.Exists(Path.Combine(AppContext.BaseDirectory, reference.Name + ".dll")))
                    continue;
                Assembly assembly = Assembly.Load(reference);
                if (UsesEngine(assembly))
                    users.Add(assembly);
            }
        }
        return users;
    }

    private static bool UsesEngine(Assembly assembly) => !assembly.IsDynamic
        && (assembly == EngineAssembly || Array.Exists(assembly.GetReferencedAssemblies(), static r => r.Name == EngineAssembly.GetName().Name));
}
