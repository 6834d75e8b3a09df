using Game.Client;
using Tulk;

namespace Game.World;

/// <summary>A template of scene objects that the system has loaded.</summary>
internal sealed class Template(string key, int handle)
{
    private static readonly Dictionary<string, Template> s_loaded = [];
    private static int s_waiting;

    /// <summary>All templates that were asked for have arrived.</summary>
    public static bool AllLoaded => s_waiting == 0;

    /// <summary>Starts to load what is not there yet.</summary>
    public static void Load(params ReadOnlySpan<string> keys)
    {
        foreach (string key in keys)
        {
            if (s_loaded.ContainsKey(key))
                continue;
            s_waiting++;
            Call.To(MethodSigCS.Asset_Load).With(key).Send();
        }
    }

    public static void Reset()
    {
        s_loaded.Clear();
        s_waiting = 0;
    }

    public static SceneObject Copy(string key) =>
        Objects.Find<SceneObject>(Call.To(MethodSigCS.Asset_Prefab_Instantiate).With(s_loaded[key].Handle).Send().Read<long>())!;

    private int Handle { get; } = handle;

    internal void MarkLoaded()
    {
        if (s_loaded.TryAdd(key, this))
            s_waiting--;
    }
}
