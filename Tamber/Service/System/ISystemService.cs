namespace Tamber;

public enum NetworkState
{
    Unknown = -1,
    NotReachable = 0,
    Wifi = 1,
    _2G = 2,
    _3G = 3,
    _4G = 4,
    _5G = 5,
}

public enum SystemScreenType
{
    Unknown = -1,
    NotAnomalous = 0,

    /// <summary>With a notch or a hole.</summary>
    Anomalous = 1,
}

public delegate void SystemHeadsetPluggedDelegate(Result result, bool isPlugged);

/// <summary>The state of the phone. The device side reports changes only while somebody subscribes to them.</summary>
public interface ISystemService : IService
{
    event Action<bool>? ChargingEvent;

    event Action<bool>? HeadsetEvent;

    NetworkState NetworkState { get; }

    bool Charging { get; }

    /// <summary>The level of the battery.</summary>
    double Electricity { get; }

    /// <summary>0 to 1; anything else is refused with an <see cref="ArgumentOutOfRangeException"/>.</summary>
    double ScreenBrightness { get; set; }

    /// <inheritdoc cref="ScreenBrightness"/>
    double CurrentWindowBrightness { get; set; }

    long LaunchTimeStamp { get; }

    SystemScreenType ScreenType { get; }

    void HeadsetPlugging(SystemHeadsetPluggedDelegate? callback);
}
