using System.Reflection;
using Engine;
using Sentry;

namespace Tulk;

/// <summary>Reports crashes to a service. The build names its address; without one nothing is ever sent.</summary>
public static class SentrySetup
{
    private static bool _init;

    /// <summary>From the build's property CrashReportAddress: the service's https address with the project's public key.</summary>
    internal static string Address { get; set; } = typeof(SentrySetup).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>()
        .FirstOrDefault(static setting => setting.Key == "CrashReportAddress")?.Value ?? "";

    /// <summary>Before the first scene.</summary>
    public static void InitializeSentryAtRuntime() => _Setup();

    private static void _Setup()
    {
        if (_init || Address.Length == 0)
            return;

        ILogHandler handler = Log.Handler;
        SentrySdk.Init(static options =>
        {
            options.Dsn = Address;
            options.Debug = false;
            options.DiagnosticLevel = SentryLevel.Fatal;
            options.TracesSampleRate = 0;
            options.AutoSessionTracking = false;
        });
        Log.Handler = handler; // the client leaves the engine's log as it was
        Log.Info("[Sentry] SDK initialized");
        _init = true;
    }
}
