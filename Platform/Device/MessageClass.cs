namespace Device;

/// <summary>
/// The device-side class "com.corvane.kovabridge.KovaBridge", which takes packets as JSON text: the other door to the
/// local device side.
/// </summary>
internal static class MessageClass
{
    public static void handleMsgFromUnity(string packet) => LocalDevice.Current.Receive(DevicePacket.FromText(packet));

    public static string handleMsgFromUnitySync(string packet)
    {
        DeviceReply reply = LocalDevice.Current.Answer(DevicePacket.FromText(packet));
        if (reply.IsSilent)
            return "";
        return reply.RawText ?? reply.ToSynchronousAnswer().ToJson();
    }
}
