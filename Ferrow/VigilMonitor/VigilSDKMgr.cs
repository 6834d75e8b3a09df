namespace Ferrow;

/// <summary>Owns the performance monitor, which is made on first use.</summary>
public sealed class VigilSDKMgr
{
    private static readonly Lock Creation = new();

    internal static VigilSDKMgr? _instance;

    private VigilSDKMgr()
    {
    }

    public static VigilSDKMgr instance
    {
        get
        {
            lock (Creation)
                return _instance ??= new VigilSDKMgr();
        }
    }

    public BaseVigilSDK SDK { get; } = new();
}
