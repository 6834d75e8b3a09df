using Engine.UI;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>The move of the selection that is being delivered. Outside of one these calls fail.</summary>
public static class AxisEventDataImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.AxisEventData_getMoveVector, AxisEventData_getMoveVector);
        ManagedInvokeBridge.Bind(MethodSigCS.AxisEventData_getMoveDir, AxisEventData_getMoveDir);
    }

    private static void AxisEventData_getMoveVector(MemoryStore store) => SharedInvokeStack.Return(Data.MoveVector);
    private static void AxisEventData_getMoveDir(MemoryStore store) => SharedInvokeStack.Return(Data.MoveDirection);

    private static AxisEventData Data => (UIEH.data_inst as AxisEventData)!;
}
