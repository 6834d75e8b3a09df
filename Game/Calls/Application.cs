using Game.Client;
using Tulk;

namespace Game.Calls;

internal enum ExitCode
{
    Done = 0,
    MissingContent = 1,
    NotStarted = 4,
}

internal static class Application
{
    /// <summary>False also while a panel of the platform lies over the game.</summary>
    public static bool HasFocus => Call.To(MethodSigCS.Application_getIsFocus).Send().Read<bool>();

    /// <summary>The first call decides about the code.</summary>
    public static void Quit(ExitCode code) => Call.To(MethodSigCS.Application_Quit).With((int)code).Send();
}
