using Engine.UI;
using static Tulk.Impl.WrapperCalls<Tulk.NavigationWrapper>;

namespace Tulk.Impl;

/// <summary>Copies of where keys lead from controls.</summary>
public static partial class NavigationImpl
{
    public static partial void Bind();

    /// twin -> handle; it leads nowhere
    private static void Navigation_Alloc(MemoryStore store) => Alloc(store, static twin => new NavigationWrapper(default, twin));

    /// handle navigation -> int `NavigationMode`
    private static void Navigation_GetMode(MemoryStore store) => Get(store, static wrapper => wrapper.navi.Mode);

    /// handle navigation -> bool
    private static void Navigation_GetWrapAround(MemoryStore store) => Get(store, static wrapper => wrapper.navi.WrapAround);

    /// handle navigation -> twin, or 0
    private static void Navigation_GetSelectOnUp(MemoryStore store) => Get(store, static wrapper => wrapper.navi.Up.ToNativePointer());

    /// handle navigation -> twin, or 0
    private static void Navigation_GetSelectOnDown(MemoryStore store) => Get(store, static wrapper => wrapper.navi.Down.ToNativePointer());

    /// handle navigation -> twin, or 0
    private static void Navigation_GetSelectOnLeft(MemoryStore store) => Get(store, static wrapper => wrapper.navi.Left.ToNativePointer());

    /// handle navigation -> twin, or 0
    private static void Navigation_GetSelectOnRight(MemoryStore store) => Get(store, static wrapper => wrapper.navi.Right.ToNativePointer());

    /// handle navigation, int `NavigationMode`
    private static void Navigation_SetMode(MemoryStore store) => Set<NavigationMode>(store, static (wrapper, value) => wrapper.navi.Mode = value);

    /// handle navigation, bool
    private static void Navigation_SetWrapAround(MemoryStore store) => Set<bool>(store, static (wrapper, value) => wrapper.navi.WrapAround = value);

    /// handle navigation, handle control, or 0 for none
    private static void Navigation_SetSelectOnUp(MemoryStore store) => SetNeighbour(store, static (wrapper, control) => wrapper.navi.Up = control);

    /// handle navigation, handle control, or 0 for none
    private static void Navigation_SetSelectOnDown(MemoryStore store) => SetNeighbour(store, static (wrapper, control) => wrapper.navi.Down = control);

    /// handle navigation, handle control, or 0 for none
    private static void Navigation_SetSelectOnLeft(MemoryStore store) => SetNeighbour(store, static (wrapper, control) => wrapper.navi.Left = control);

    /// handle navigation, handle control, or 0 for none
    private static void Navigation_SetSelectOnRight(MemoryStore store) => SetNeighbour(store, static (wrapper, control) => wrapper.navi.Right = control);

    /// nothing -> twin of a copy of what new controls get
    private static void Navigation_GetDefaultNavigation(MemoryStore store) => SharedInvokeStack.Return(Navigation.Default.ToNativePointer());

    /// handle navigation, handle navigation -> bool; wrap-around is not compared
    private static void Navigation_Equals(MemoryStore store)
    {
        var first = store.ReadManagedObject<NavigationWrapper>();
        var second = store.ReadManagedObject<NavigationWrapper>();
        SharedInvokeStack.Return(first != null && second != null && first.navi.LeadsLike(second.navi));
    }

    /// <summary>A handle that names no component takes the neighbour away; a component that is no control changes nothing.</summary>
    private static void SetNeighbour(MemoryStore store, Action<NavigationWrapper, Selectable?> set)
    {
        var wrapper = store.ReadManagedObject<NavigationWrapper>();
        var neighbour = store.ReadManagedObject<ComponentWrapper>();
        if (wrapper != null && (neighbour == null || neighbour.component is Selectable))
            set(wrapper, neighbour != null ? (Selectable?)neighbour.component : null);
    }
}
