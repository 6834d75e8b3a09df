/*
 * Looks up components on a game object: one method adds what it does not find, the other gives
 * false for no types.
 */
using Engine;

namespace Tulk.Audio;

public static class GameObjectExtensions
{
    public static T GetOrAddComponent<T>(this GameObject gameObject) where T : Component =>
        gameObject.TryGetComponent(out T? found) ? found : gameObject.AddComponent<T>()!;

    public static bool HasAnyComponents(this GameObject gameObject, params Type[] types) =>
        Array.Exists(types, type => gameObject.GetComponent(type) != null);
}
