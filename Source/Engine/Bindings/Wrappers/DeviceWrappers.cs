using Engine;

namespace Tulk;

/// <summary>The device's compass. The script has one twin for it.</summary>
public sealed class CompassWrapper(Compass compass, LongPtr? twin = null)
    : BindingObject(compass, twin, InvokerForScript.CompassAlloc)
{
    public readonly Compass compass = compass;
}

/// <summary>The device's gyroscope. The script has one twin for it.</summary>
public sealed class GyroscopeWrapper(Gyroscope gyroscope)
    : BindingObject(gyroscope, twin: null, InvokerForScript.GyroscopeAlloc)
{
    public readonly Gyroscope gyroscope = gyroscope;
}

/// <summary>The location service. Each time the script asks for it, it gets another twin.</summary>
public sealed class LocationServiceWrapper(LocationService service, LongPtr? twin = null)
    : BindingObject(binder: null, twin, InvokerForScript.LocationServiceAlloc)
{
    public readonly LocationService service = service;

    public LocationServiceWrapper(LongPtr twin)
        : this(new LocationService(), twin)
    {
    }
}

/// <summary>An on-screen keyboard that the script has opened.</summary>
public sealed class TouchScreenKeyboardWrapper(TouchScreenKeyboard board)
    : BindingObject(binder: null, twin: null, InvokerForScript.TouchScreenKeyboardAlloc)
{
    public readonly TouchScreenKeyboard board = board;
}
