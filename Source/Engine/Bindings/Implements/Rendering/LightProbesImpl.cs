namespace Tulk.Impl;

public static class LightProbesImpl
{
    public static void Bind()
    {
    }
}
