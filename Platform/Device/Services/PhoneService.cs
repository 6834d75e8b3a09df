/*
 * Connects the program to DeviceState.Current. Queries read the state at the moment of the call,
 * and the brightness targets replace it with a changed copy. Battery and headset events go out
 * through TellChanges, which compares two states, and only while the program has registered for
 * them.
 */
using Engine.Json;

namespace Device.Services;

/// <summary>Battery, headset, brightness and location, as <see cref="DeviceState"/> has them.</summary>
internal sealed class PhoneService
{
    private const string BatteryEvent = "batteryRegisterResult";
    private const string HeadsetEvent = "headsetRegisterResult";
    private const int LocationGetIPFail = -210014;

    private readonly LocalDevice _device;
    /// <summary>
    /// Both flags start as false, so after the services start anew the program has to register
    /// again.
    /// </summary>
    private bool _tellsBattery;
    private bool _tellsHeadset;

    internal PhoneService(LocalDevice device)
    {
        _device = device;
        device.DeclareEvent(BatteryEvent);
        device.Accept("batteryRegisterReceiver", _ => _tellsBattery = true);
        device.Accept("batteryUnregisterReciver", _ => _tellsBattery = false);
        device.DeclareEvent(HeadsetEvent);
        device.Accept("headsetRegisterReceiver", _ => _tellsHeadset = true);
        device.Accept("headsetUnregisterReciver", _ => _tellsHeadset = false);
        device.Serve("isHeadsetPlugged", _ => Outcome.Success().With("isPlugged", DeviceState.Current.IsHeadsetPlugged));

        // The copy is made from the state current at the call, so the other values are kept.
        ServeBrightness("setScreenBrightness", static level => DeviceState.Current with { ScreenBrightness = level });
        ServeBrightness("setCurrentWindowBrightness", static level => DeviceState.Current with { WindowBrightness = level });
        device.Serve("getCurrentWindowBrightness", _ => DeviceState.Current.WindowBrightness);

        device.Serve("requestGetLocation", _ => DescribeLocation());
        // Without a known location this target answers with a failure, whereas the one above
        // returns null.
        device.Serve("requestGetLocationByIp", _ => DescribeLocation() ?? Outcome.Failure(LocationGetIPFail, "the location is not known"));
    }

    /// <summary>
    /// Only a difference raises an event: going from not charging to charging sends status true,
    /// and equal values send nothing. Registering by itself does not report the present state.
    /// </summary>
    internal void TellChanges(DeviceState before, DeviceState now)
    {
        if (_tellsBattery && now.IsCharging != before.IsCharging)
            _device.RaiseEvent(BatteryEvent, Outcome.Success().With("status", now.IsCharging));
        if (_tellsHeadset && now.IsHeadsetPlugged != before.IsHeadsetPlugged)
            _device.RaiseEvent(HeadsetEvent, Outcome.Success().With("status", now.IsHeadsetPlugged));
    }

    private static JsonValue? DescribeLocation() => DeviceState.Current.Location is not { } place ? null : Outcome.Success()
        .With("countryCode", place.CountryCode).With("country", place.Country).With("city", place.City)
        .With("latitude", place.Latitude).With("longitude", place.Longitude);

    /// <summary>
    /// A level that is missing, not a number or outside 0 to 1 is dropped and leaves the state as
    /// it was; 0 and 1 themselves are accepted.
    /// </summary>
    private void ServeBrightness(string target, Func<double, DeviceState> change) => _device.Accept(target, parameters =>
    {
        if (parameters.Number("brightness") is { } level and >= 0 and <= 1)
            DeviceState.Current = change(level);
    });
}
