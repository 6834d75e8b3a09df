namespace Tamber;

public delegate void DeeplinkURLEventHandler(string? url);

public delegate void RequestPermissionDelegate(Result result, PermissionInfo info);

/// <summary>Identifiers, channel, switches, language and permissions. A text that the device side does not give is empty.</summary>
public interface IAppService : IService
{
    /// <summary>Only the handlers that are there at <see cref="Initialize"/> are called.</summary>
    event DeeplinkURLEventHandler? DeeplinkURLEvent;

    string ClientDID { get; }
    string DeviceID { get; }
    string InstalledID { get; }
    string AppID { get; }
    string DownloadSource { get; }
    string ChannelOp { get; }
    string LoginChannelOp { get; }
    string ChannelModel { get; }
    string PayChannelOp { get; }
    string Channel { get; }
    string TamberNativeVersion { get; }
    string PlayerDeviceId { get; set; }
    bool EnableDebugMode { get; set; }
    bool EnableRNDebugMode { get; set; }
    bool EnableSandboxMode { get; set; }

    /// <summary>The test environment.</summary>
    bool EnablePtxMode { get; set; }

    /// <summary>Goes out with the next change of <see cref="EnablePtxMode"/>.</summary>
    string? PtxHeader { get; set; }

    void Initialize();

    void updateConfiguration(Dictionary<string, object?> configuration);

    void FetchDeviceInfo(int timeout, FetchDeviceInfoDelegate? callback);

    /// <summary>The handler runs at once when both ids are known, else when they arrive.</summary>
    void RegisterDeviceInfoUpdateHandler(DeviceInfoUpdateEventHandler? handler);

    Dictionary<TamberPermissionTypeKey, bool> RequestAllPermissionsStates();

    void changePermissionStates(TamberPermissionTypeKey key, bool newState);

    /// <param name="language">One of <see cref="Language"/>.</param>
    void SetLanguage(string? language);

    bool IsPCAndroidGameEnv();

    /// <summary>Only the newest request's callback is told.</summary>
    void RequestPermission(List<string> permissions, RequestPermissionDelegate? callback, string? extraJson = null);
}
