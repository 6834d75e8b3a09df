using kelprtc;

namespace Tulk.Impl;

/// <summary>Voice chat.</summary>
public static partial class RtcVideoImpl
{
    public static partial void Bind();

    /// inline text application id; does nothing while voice chat is running
    private static void RtcVideo_CreateRtcVideo(MemoryStore store) => RtcVideo.CreateRtcVideo(store.ReadString());

    /// nothing
    private static void RtcVideo_Destroy(MemoryStore store) => RtcVideo.Destroy();

    /// inline text room, inline text user, inline text token -> int 0, or why not: see voice.md
    private static void RtcVideo_JoinRoom(MemoryStore store)
    {
        string roomID = store.ReadString(), userID = store.ReadString(), token = store.ReadString();
        SharedInvokeStack.Return(RtcVideo.JoinRoom(roomID, userID, token));
    }

    /// nothing
    private static void RtcVideo_LeaveRoom(MemoryStore store) => RtcVideo.LeaveRoom();

    /// bool on; it is off in each new room
    private static void RtcVideo_SetEnableMicrophone(MemoryStore store) => RtcVideo.SetEnableMicrophone(store.Read<bool>());

    /// bool on; it is on in each new room
    private static void RtcVideo_SetEnableSpeakerphone(MemoryStore store) => RtcVideo.SetEnableSpeakerphone(store.Read<bool>());
}
