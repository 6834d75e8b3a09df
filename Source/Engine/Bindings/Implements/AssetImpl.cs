/*
 * Offers a Bind call that registers nothing and returns at once.
 */
namespace Tulk.Impl;

public static class AssetImpl
{
    public static void Bind()
    {
    }
}
