/*
 * Holds the answers on headset, battery, permissions, leaving the game and web view parameters,
 * each with its own fields beside the common code and message.
 */
namespace Ferrow;

public sealed class HeadsetPluggedResult : CallbackResult
{
    public bool isPlugged;

    public override string ToString() => Describe($", isPlugged='{isPlugged}'");
}

public sealed class BatteryInfoCallbackResult : CallbackResult
{
    public bool status;
}

public sealed class HeadsetInfoCallbackResult : CallbackResult
{
    public bool status;
}

public sealed class PermissionRequestResult : CallbackResult
{
    public bool isAllGranted;
    public List<string>? permissions;
    /// <summary>
    /// Nothing here ties its length to that of permissions, so check both before reading them by
    /// one index.
    /// </summary>
    public List<int>? grantResults;
}

public sealed class ExitResult : CallbackResult
{
    public bool isExit;

    public override string ToString() => Describe($", isExit='{isExit}'");
}

public sealed class OnExitResult : CallbackResult
{
    public bool hasDialog;

    public override string ToString() => Describe($", hasDialog='{hasDialog}'");
}

public sealed class OnWebViewCustomParamResult : CallbackResult
{
    public string? data;

    /// <summary>
    /// Does not use Describe, so code and message are missing and a failure cannot be told from
    /// this text.
    /// </summary>
    public override string ToString() => $"{{data={data}}}";
}
