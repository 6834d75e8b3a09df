/*
 * Lists the engine's component classes that the game asks for and gets a handle for each from the
 * host. Each static property builds its instance once, and the constructor adds it to a shared
 * list. RegisterAll walks that list and stores the handles, which SceneObject.Get later sends.
 */
using Game.Client;
using Tulk;

namespace Game.World;

/// <summary>A class of components, which the system must know before it can hand one out.</summary>
internal sealed class ComponentType
{
    /// <summary>
    /// Static initialisers run in the order written, so this list must stay above the properties
    /// whose constructors add to it; below them it would still be null.
    /// </summary>
    private static readonly List<ComponentType> s_all = [];

    private ComponentType(string name)
    {
        Name = name;
        s_all.Add(this);
    }

    public string Name { get; }

    /// <summary>
    /// Is 0 until RegisterAll has run, and is replaced whenever that runs again.
    /// </summary>
    public int Handle { get; private set; }

    public static ComponentType Animator { get; } = new("Engine.Animator");

    public static ComponentType Camera { get; } = new("Engine.Camera");

    public static ComponentType SphereCollider { get; } = new("Engine.SphereCollider");

    public static ComponentType ParticleSystem { get; } = new("Engine.ParticleSystem");

    public static ComponentType NavMeshAgent { get; } = new("Engine.Navigation.NavMeshAgent");

    public static ComponentType Button { get; } = new("Engine.UI.Button");

    public static ComponentType Toggle { get; } = new("Engine.UI.Toggle");

    public static ComponentType Dropdown { get; } = new("Engine.UI.Dropdown");

    public static ComponentType InputField { get; } = new("Engine.UI.InputField");

    public static ComponentType Text { get; } = new("Engine.UI.Text");

    public static ComponentType Image { get; } = new("Engine.UI.Image");

    /// <summary>Once for each start of the game.</summary>
    public static void RegisterAll()
    {
        foreach (ComponentType type in s_all)
        {
            const bool isFullName = true, endsWithHandle = false;
            type.Handle = Call.To(MethodSigCS.Component_TypeBind).With(Objects.Add(type)).With(isFullName).With(type.Name).With(endsWithHandle).Send().Read<int>();
        }
    }
}
