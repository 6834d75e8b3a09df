/*
 * Lists, chooses, levels, mutes and tests the sound devices of an engine, with separate members
 * for playback and capture. The ID strings that the Set and Init calls take are of the kind that
 * IDeviceCollection.GetDevice hands out.
 */
namespace kelprtc;

/// <summary>The microphones and speakers of one engine. Main thread only.</summary>
public interface IAudioDeviceManager
{
    /// <summary>
    /// The result can be null, so check it before counting. A list that does come back stays held
    /// by the library until its Release is called.
    /// </summary>
    IDeviceCollection? EnumerateAudioPlaybackDevices();
    IDeviceCollection? EnumerateAudioCaptureDevices();
    void FollowSystemPlaybackDevice(bool followed);
    void FollowSystemCaptureDevice(bool followed);
    int SetAudioPlaybackDevice(string? deviceID);
    int SetAudioCaptureDevice(string? deviceID);
    int SetAudioPlaybackDeviceVolume(uint volume);
    /// <summary>
    /// The level comes back through the ref argument, which the caller must assign beforehand; the
    /// int result is a separate answer.
    /// </summary>
    int GetAudioPlaybackDeviceVolume(ref uint volume);
    int SetAudioCaptureDeviceVolume(uint volume);
    int GetAudioCaptureDeviceVolume(ref uint volume);
    int SetAudioPlaybackDeviceMute(bool mute);
    int GetAudioPlaybackDeviceMute(ref bool mute);
    int SetAudioCaptureDeviceMute(bool mute);
    int GetAudioCaptureDeviceMute(ref bool mute);
    int GetAudioPlaybackDevice(ref string? deviceID);
    int GetAudioCaptureDevice(ref string? deviceID);
    int StartAudioPlaybackDeviceTest(string? test_audio_file_path, int indication_interval);
    int StopAudioPlaybackDeviceTest();
    int InitAudioPlaybackDeviceForTest(string? device_id);
    int InitAudioCaptureDeviceForTest(string? device_id);
    int StartAudioDeviceRecordTest(int indication_interval);
    int StopAudioDeviceRecordAndPlayTest();
    int StopAudioDevicePlayTest();
}
