
namespace Tulk.Impl;

/// <summary>The command line.</summary>
public static class EnvironmentImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Environment_GetCommandLineArgs, Environment_getCommandLineArgs);
    }

    private static void Environment_getCommandLineArgs(MemoryStore store) => SharedInvokeStack.Return(Environment.GetCommandLineArgs());
}
