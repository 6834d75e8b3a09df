namespace Device;

/// <summary>Where the device is, as far as an address on the internet tells.</summary>
/// <param name="CountryCode">Two capital letters.</param>
public sealed record DeviceLocation(string CountryCode, string Country = "", string City = "", double Latitude = 0, double Longitude = 0);

/// <summary>What the device's system services report. Tests and the player's options replace it.</summary>
public sealed record DeviceState
{
    /// <summary>Replacing it raises the events of what has changed, for a program that has registered for them.</summary>
    public static DeviceState Current
    {
        get;
        set
        {
            DeviceState before = field;
            field = value;
            Services.DeviceServices.Current.Phone.TellChanges(before, value);
        }
    } = new();

    /// <summary>-1 unknown, 0 no network, 1 wireless network, 2 to 5 the generation of the mobile network.</summary>
    public int? NetworkState { get; init; }

    public bool IsCharging { get; init; } = true;

    /// <summary>0 to 1.</summary>
    public double BatteryLevel { get; init; } = 1;

    public bool IsHeadsetPlugged { get; init; }

    /// <summary>0 to 1. Only stored, like the window's: the desktop's screen does not change.</summary>
    public double ScreenBrightness { get; init; } = 1;

    /// <summary>0 to 1.</summary>
    public double WindowBrightness { get; init; } = 1;

    /// <summary>The screen has a notch or a hole.</summary>
    public bool HasConcaveScreen { get; init; }

    /// <summary>Unknown unless it is set: nobody on the internet is asked.</summary>
    public DeviceLocation? Location { get; init; }
}
