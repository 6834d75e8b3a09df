
namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The command line.</summary>
public static partial class EnvironmentImpl
{
    public static partial void Bind();

    [Serves(MethodSigCS.Environment_GetCommandLineArgs)]
    private static void Environment_getCommandLineArgs(MemoryStore store) => SharedInvokeStack.Return(Environment.GetCommandLineArgs());
}
