namespace Engine;

/// <summary>Follows the device's place once started. The device has one such service: all instances share it.</summary>
public sealed class LocationService
{
    private static LocationStatus _status;
    private static LocationFix _last;

    public bool IsEnabledByUser => DeviceSensors.Location is not null && Permissions.IsGranted(Permissions.Location);

    public LocationStatus Status => _status;

    /// <summary>The newest place while the service runs, then the last one that it saw.</summary>
    public LocationFix LastFix
    {
        get
        {
            if (_status == LocationStatus.Running && DeviceSensors.Location is { } fix)
                _last = fix;
            return _last;
        }
    }

    /// <summary>In a later frame the service runs, or has failed for lack of permission.</summary>
    public void Start()
    {
        if (_status is LocationStatus.Initializing or LocationStatus.Running)
            return;
        _status = LocationStatus.Initializing;
        MainThreadQueue.Post(() =>
        {
            if (_status == LocationStatus.Initializing)
                _status = IsEnabledByUser ? LocationStatus.Running : LocationStatus.Failed;
        });
    }

    public void Stop()
    {
        _ = LastFix;
        _status = LocationStatus.Stopped;
    }
}
