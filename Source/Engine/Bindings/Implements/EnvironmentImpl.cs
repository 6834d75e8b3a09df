
namespace Tulk.Impl;

/// <summary>The command line.</summary>
public static partial class EnvironmentImpl
{
    public static partial void Bind();

    /// nothing -> array of text
    [Serves(MethodSigCS.Environment_GetCommandLineArgs)]
    private static void Environment_getCommandLineArgs(MemoryStore store) => SharedInvokeStack.Return(Environment.GetCommandLineArgs());
}
