using Engine;

namespace Tulk;

/// <summary>The device's compass. The script has one twin for it.</summary>
public sealed class CompassWrapper : BindingObject
{
    public readonly Compass compass;

    /// <summary>For a twin that the script has made.</summary>
    public CompassWrapper(LongPtr twin, Compass compass)
        : base(compass)
    {
        this.compass = compass;
        SetupNewTwin(twin);
    }

    public CompassWrapper(Compass compass)
        : base(compass)
    {
        this.compass = compass;
        SetupNewTwin(InvokerForScript.CompassAlloc);
    }
}

/// <summary>The device's gyroscope. The script has one twin for it.</summary>
public sealed class GyroscopeWrapper : BindingObject
{
    public readonly Gyroscope gyroscope;

    public GyroscopeWrapper(Gyroscope gyroscope)
        : base(gyroscope)
    {
        this.gyroscope = gyroscope;
        SetupNewTwin(InvokerForScript.GyroscopeAlloc);
    }
}

/// <summary>The location service. Each time the script asks for it, it gets another twin.</summary>
public sealed class LocationServiceWrapper : BindingObject
{
    public readonly LocationService service;

    /// <summary>For a twin that the script has made.</summary>
    public LocationServiceWrapper(LongPtr twin)
        : base(null)
    {
        service = new LocationService();
        SetupNewTwin(twin);
    }

    public LocationServiceWrapper(LocationService service)
        : base(null)
    {
        this.service = service;
        SetupNewTwin(InvokerForScript.LocationServiceAlloc);
    }
}

/// <summary>An on-screen keyboard that the script has opened.</summary>
public sealed class TouchScreenKeyboardWrapper : BindingObject
{
    public readonly TouchScreenKeyboard board;

    public TouchScreenKeyboardWrapper(TouchScreenKeyboard board)
        : base(null)
    {
        this.board = board;
        SetupNewTwin(InvokerForScript.TouchScreenKeyboardAlloc);
    }
}
