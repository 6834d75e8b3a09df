using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>The move of the selection that is being delivered. Outside of one these calls fail.</summary>
public static partial class AxisEventDataImpl
{
    public static partial void Bind();

    /// nothing -> vector2
    private static void AxisEventData_getMoveVector(MemoryStore store) => SharedInvokeStack.Return(Data.MoveVector);

    /// nothing -> int `MoveDirection`
    private static void AxisEventData_getMoveDir(MemoryStore store) => SharedInvokeStack.Return(Data.MoveDirection);

    private static AxisEventData Data => UIEH.Delivered<AxisEventData>();
}
