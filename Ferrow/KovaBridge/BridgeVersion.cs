namespace Ferrow;

public static class BridgeVersion
{
    /// <summary>The protocol version of this side, sent with every packet.</summary>
    public const int VERSION_CODE = 1;
}
