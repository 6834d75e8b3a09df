using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>The margins of layout groups. A handle that names none is an error.</summary>
public static partial class RectOffsetImpl
{
    public static partial void Bind();

    /// twin -> handle; all four sides are 0
    private static void RectOffset_Alloc(MemoryStore store) => WrapperCalls<RectOffsetWrapper>.Alloc(store, static twin => new RectOffsetWrapper(new RectOffset(), twin));

    /// handle padding -> int
    private static void RectOffset_GetLeft(MemoryStore store) => SharedInvokeStack.Return(Read(store).Left);

    /// handle padding -> int
    private static void RectOffset_GetRight(MemoryStore store) => SharedInvokeStack.Return(Read(store).Right);

    /// handle padding -> int
    private static void RectOffset_GetTop(MemoryStore store) => SharedInvokeStack.Return(Read(store).Top);

    /// handle padding -> int
    private static void RectOffset_GetBottom(MemoryStore store) => SharedInvokeStack.Return(Read(store).Bottom);

    /// handle padding -> int left and right together
    private static void RectOffset_GetHorizontal(MemoryStore store) => SharedInvokeStack.Return(Read(store).Horizontal);

    /// handle padding -> int top and bottom together
    private static void RectOffset_GetVertical(MemoryStore store) => SharedInvokeStack.Return(Read(store).Vertical);

    /// handle padding, int
    private static void RectOffset_SetLeft(MemoryStore store) => Read(store).Left = store.Read<int>();

    /// handle padding, int
    private static void RectOffset_SetRight(MemoryStore store) => Read(store).Right = store.Read<int>();

    /// handle padding, int
    private static void RectOffset_SetTop(MemoryStore store) => Read(store).Top = store.Read<int>();

    /// handle padding, int
    private static void RectOffset_SetBottom(MemoryStore store) => Read(store).Bottom = store.Read<int>();

    /// handle padding, rectangle -> rectangle grown by the margins
    private static void RectOffset_Add(MemoryStore store) => SharedInvokeStack.Return(Read(store).Add(store.Read<Rect>()));

    /// handle padding, rectangle -> rectangle shrunk by the margins
    private static void RectOffset_Remove(MemoryStore store) => SharedInvokeStack.Return(Read(store).Remove(store.Read<Rect>()));

    private static RectOffset Read(MemoryStore store) => store.ReadManagedObject<RectOffsetWrapper>()!.offset;
}
