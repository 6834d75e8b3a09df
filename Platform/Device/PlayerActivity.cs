namespace Device;

/// <summary>The program's window as a phone's system knows it. Libraries are handed it when they start; here it can do nothing.</summary>
internal sealed class PlayerActivity
{
    private static readonly PlayerActivity Only = new();

    public static PlayerActivity currentActivity() => Only;
}
