namespace Engine.Rendering;

/// <summary>Knows the scenes' volumes and works out what they amount to at a place. Main thread only.</summary>
public static class VolumeManager
{
    private static readonly Dictionary<Type, VolumeComponent> Defaults = [];

    /// <summary>Enabled volumes in order of priority, equals in order of enabling.</summary>
    private static readonly List<Volume> Volumes = [];

    /// <summary>The settings of the camera that is being prepared.</summary>
    public static VolumeStack? Stack { get; set; }

    /// <summary>Whether the last update gave its stack other values than the update before.</summary>
    public static bool IsDirty { get; private set; }

    /// <summary>Every kind of settings that the loaded libraries declare.</summary>
    public static IReadOnlyList<Type> ComponentTypes =>
        field ??= [.. AppDomain.CurrentDomain.GetAssemblies()
            .Where(static a => a.GetReferencedAssemblies().Any(static r => r.Name == typeof(VolumeComponent).Assembly.GetName().Name))
            .SelectMany(static a => a.GetTypes())
            .Where(static t => t.IsSubclassOf(typeof(VolumeComponent)) && !t.IsAbstract)];

    public static VolumeStack CreateStack() => new();

    /// <summary>Blends the volumes on some layers as they count where the trigger stands.</summary>
    public static void Update(VolumeStack stack, Transform trigger, int layerMask)
    {
        SortByPriority();
        stack.BeginBlend();
        foreach (Volume volume in Volumes)
        {
            if ((1 << volume.GameObject.Layer & layerMask) == 0 || volume.ProfileInUse is not { IsDestroyed: false } profile)
                continue;
            float share = volume.ShareAt(trigger.Position);
            if (share <= 0)
                continue;
            foreach (VolumeComponent component in profile.components)
            {
                if (component != null && component.Active)
                    stack.Blend(component, share);
            }
        }
        IsDirty = stack.EndBlend();
    }

    internal static VolumeComponent Create(Type type) => (VolumeComponent)Activator.CreateInstance(type, nonPublic: true)!;

    internal static VolumeComponent GetDefaults(Type type)
    {
        if (!Defaults.TryGetValue(type, out VolumeComponent? defaults))
            Defaults.Add(type, defaults = Create(type));
        return defaults;
    }

    internal static void Register(Volume volume) => Volumes.Add(volume);

    internal static void Unregister(Volume volume) => Volumes.Remove(volume);

    /// <summary>Priorities may change at any time; sorting what is in order costs one walk.</summary>
    private static void SortByPriority()
    {
        for (int i = 1; i < Volumes.Count; i++)
        {
            Volume volume = Volumes[i];
            int place = i;
            for (; place > 0 && Volumes[place - 1].Priority > volume.Priority; place--)
                Volumes[place] = Volumes[place - 1];
            Volumes[place] = volume;
        }
    }
}
