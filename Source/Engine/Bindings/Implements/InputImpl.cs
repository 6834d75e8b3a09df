using System.Runtime.InteropServices;
using Engine;

namespace Tulk.Impl;

/// <summary>Touches, pens and the device's sensors. The rest of the input is the engine's own business.</summary>
public static partial class InputImpl
{
    public static partial void Bind();

    /// address for records of a vector and float seconds, int bytes
    private static void Input_GetAccelerationEvents(MemoryStore store) => CopyToScript(store, Input.AccelerationEvents);

    /// nothing -> twin
    private static void Input_GetCompass(MemoryStore store)
    {
        CompassWrapper? wrapper = BindingObjectManager.FindWrapper<CompassWrapper>(Input.Compass);
        if (wrapper == null)
            wrapper = new CompassWrapper(Input.Compass);
        SharedInvokeStack.Return(wrapper.native_token);
    }

    /// nothing -> twin, 0 without a gyroscope
    private static void Input_GetGyro(MemoryStore store)
    {
        if (!DeviceSensors.HasGyroscope)
        {
            SharedInvokeStack.Return(default(LongPtr));
            return;
        }
        GyroscopeWrapper? wrapper = BindingObjectManager.FindWrapper<GyroscopeWrapper>(Input.Gyroscope);
        if (wrapper == null)
            wrapper = new GyroscopeWrapper(Input.Gyroscope);
        SharedInvokeStack.Return(wrapper.native_token);
    }

    /// nothing -> a twin of its own each time
    private static void Input_GetLocation(MemoryStore store) =>
        SharedInvokeStack.Return(new LocationServiceWrapper(Input.Location).native_token);

    /// int index, address for a `PenEvent`, int bytes
    private static void Input_GetPenEvent(MemoryStore store)
    {
        int index = store.Read<int>();
        CopyToScript(store, Input.PenEvents.Slice(RangeChecks.Index(index, Input.PenEvents.Length, "pen events"), 1));
    }

    /// int index, address for a `Touch`, int bytes
    private static void Input_GetTouch(MemoryStore store)
    {
        int index = store.Read<int>();
        CopyToScript(store, Input.Touches.Slice(RangeChecks.Index(index, Input.Touches.Length, "touches"), 1));
    }

    /// <summary>
    /// Reads a buffer and its byte count and fills it from the start of the records: never more than they hold, and
    /// nothing for a negative count.
    /// </summary>
    internal static void CopyToScript<T>(MemoryStore store, ReadOnlySpan<T> records) where T : unmanaged
    {
        LongPtr buffer = store.Read<LongPtr>();
        int wanted = store.Read<int>();
        ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(records);
        int count = Math.Clamp(wanted, 0, bytes.Length);
        bytes[..count].CopyTo(ScriptMemory.View<byte>(buffer, count));
    }
}
