namespace Tulk.Impl;

public static class CharacterControllerImpl
{
    public static void Bind()
    {
    }
}
