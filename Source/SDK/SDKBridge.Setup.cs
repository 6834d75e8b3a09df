using System.Reflection;
using Engine;
using Engine.Native;
using Tamber;

namespace Tulk.SDK;

// What has to happen on the platform's side before the engine may be set up.
public static partial class SDKBridge
{
    private const string AttributionEnvironment = "production";

    public enum LoginState
    {
        LoginSuccess = 0,
        LoginFailed = 1,
        Closed = 2,
    }

    /// <summary>A setting of the build.</summary>
    private static string? AttributionAppToken => typeof(SDKBridge).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .First(static setting => setting.Key == nameof(AttributionAppToken)).Value;

    /// <inheritdoc cref="_SetupImpl"/>
    public static void Setup(Action? on_success) => _SetupImpl(on_success);

    /// <summary>
    /// Comes back at once. <paramref name="on_success"/> runs once, on the main thread, when the platform SDK has been
    /// initialised and the user has agreed to its terms. A failed initialisation is repeated without end.
    /// </summary>
    public static void _SetupImpl(Action? on_success)
    {
        new DeviceClass("com.corvane.attribution.Attribution").CallStatic("start", AttributionAppToken, AttributionEnvironment);
        GameSDK.Instance.Initialize(result => OnInitialized(result, on_success));

        // Taken off first: however often the set-up is repeated, one login is one answer.
        IAccountCorvaneService accounts = Account.Service;
        accounts.LoginEvent -= AnswerLogin;
        accounts.LoginEvent += AnswerLogin;
        accounts.LogoutEvent -= AnswerLogout;
        accounts.LogoutEvent += AnswerLogout;
    }

    private static void OnInitialized(Result result, Action? on_success)
    {
        if (!result.IsSuccess)
        {
            _SetupImpl(on_success);
            GLog.LogError("SSTamberService init fail: " + result);
            return;
        }

        IProtocolService protocol = Compliance.Service.Protocol;
        if (protocol.IsProtocolUpdated())
            protocol.ShowLicenseUpdateGuide(Once(() => FinishSetup(on_success)));
        else
            FinishSetup(on_success);
        Log.Info("[Tamber] SDK initialized");
    }

    /// <summary>The guide runs its callback at each of its reports, and the engine starts only once.</summary>
    private static LicenseUpdateAgreedDelegate Once(Action action)
    {
        bool hasRun = false;
        return () =>
        {
            if (hasRun)
                return;
            hasRun = true;
            action();
        };
    }

    private static void FinishSetup(Action? on_success)
    {
        Log.Info("[Tamber] Privacy protocols updated! engine start!");
        AppsFlyer.Service.Initialize();
        Compliance.Service.Protocol.SDKSetAgreeConsent(true);
        Report.Service.ET.ReportLaunchEvent();
        on_success?.Invoke();
    }

    private static void AnswerLogin(Result result, AccountInfo? account)
    {
        if (BeginAnswer(SDKSig.Login) is not { } store)
            return;
        if (!result.IsSuccess)
        {
            store.Write(LoginState.LoginFailed);
            store.Write(result.Error);
            store.Write(result.Message);
            InvokerForScript.PushInvoke();
            return;
        }
        store.Write(LoginState.LoginSuccess);
        store.Write(account!.AccountType);
        int beforeToken = store.length;
        store.Write(account.Token);
        InvokerForScript.PushInvoke(secretBytes: store.length - beforeToken);
    }

    private static void AnswerLogout(Result result) => Answer(SDKSig.Logout, store =>
    {
        store.Write(result.IsSuccess);
        if (result.IsSuccess)
            return;
        store.Write(result.Error);
        store.Write(result.Message);
    });
}
