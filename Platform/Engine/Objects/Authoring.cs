namespace Engine;

/// <summary>
/// What a tool for authors tells components. The player has no such tool and never calls these. A callback that fails is
/// logged.
/// </summary>
public static class Authoring
{
    /// <summary>The stored fields of the component have been changed by hand. Also reaches one that is not awake.</summary>
    public static void ValuesEdited(SceneComponent component) => Tell(component, static c => c.CallOnValuesEdited());

    /// <summary>Lets the components of a selected object, enabled or not, draw their <c>Gizmos</c> for the next picture.</summary>
    public static void DrawSelected(GameObject selected)
    {
        using var components = Snapshot<Component>.Of(selected.ComponentList);
        foreach (Component component in components.Items)
        {
            if (component is SceneComponent scene)
                Tell(scene, static c => c.CallOnDrawSelected());
        }
    }

    private static void Tell(SceneComponent component, Action<SceneComponent> callback)
    {
        if (component == null)
            return;
        try
        {
            callback(component);
        }
        catch (Exception error)
        {
            Log.Exception(error, component);
        }
    }
}
