namespace Tulk;

/// <summary>Tells the build which call a handler serves, where its own name is not the call's.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
internal sealed class ServesAttribute(MethodSigCS call) : Attribute
{
    public MethodSigCS Call => call;
}
