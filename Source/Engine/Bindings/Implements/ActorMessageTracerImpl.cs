namespace Tulk.Impl;

public static class ActorMessageTracerImpl
{
    public static void Bind()
    {
    }
}
