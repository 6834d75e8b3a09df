/*
 * Finds by reflection which contact callbacks a type implements and remembers the answer per type.
 * The enum's names are also the method names without "On", so a flag and its method must be
 * renamed together.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.PhysicsCore;

/// <summary>The contact callbacks that a component's type overrides; the others are never called.</summary>
[Flags]
internal enum ContactCallbacks
{
    None = 0,
    TriggerEnter = 1,
    TriggerStay = 2,
    TriggerExit = 4,
    CollisionEnter = 8,
    CollisionStay = 16,
    CollisionExit = 32,
    ControllerHit = 64,
}

internal static class ContactCallbackTypes
{
    private static readonly ConcurrentDictionary<Type, ContactCallbacks> Known = new();

    public static ContactCallbacks Of(Type type) => Known.GetOrAdd(type, static t =>
    {
        ContactCallbacks found = ContactCallbacks.None;
        foreach (ContactCallbacks callback in Enum.GetValues<ContactCallbacks>())
        {
            MethodInfo? method = t.GetMethod("On" + callback, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
            // An override inherited from a base class counts as well; only ContactListener's own
            // methods do not. None adds no bit, whatever the lookup finds.
            if (method is not null && method.DeclaringType != typeof(ContactListener))
                found |= callback;
        }
        return found;
    });
}
