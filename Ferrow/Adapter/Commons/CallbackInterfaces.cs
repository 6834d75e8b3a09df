namespace Ferrow;

/// <summary>Hears what the player does in the user centre.</summary>
public interface IUserCenter
{
    void logoutCallback(CallbackResult ret);

    void bindCallback(BindLoginResultRet ret);

    void closeCallback(CallbackResult ret);
}

/// <summary>Hears what a distribution channel does on its own.</summary>
public interface IChannelExtraCallbackCenter
{
    void logoutChannelCallback(CallbackResult ret);

    void switchAccountChannelCallback(LoginResultRet ret);

    void onExitChannelCallback(ExitResult ret);
}

public interface IRequestPermissionCallback
{
    void OnPermissionResult(PermissionRequestResult result);

    void onPrivacyResult(PrivacyResult result);
}

/// <summary>Gets the failures of reading replies and of running callbacks.</summary>
public interface HoxExeptionInterface
{
    void onHoxExceptionCallback(HoxExeption e);
}

public sealed class HoxExeption(Exception exception)
{
    public Exception exception = exception;
}
