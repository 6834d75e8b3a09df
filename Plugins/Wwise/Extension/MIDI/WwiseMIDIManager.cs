/*
 * Carries notes both ways: PostMIDIOnEvent sends one to the sound engine through an event, and the
 * two OnMidiNote methods turn a keyboard's numbers into a MIDINote for the subscribers. The
 * subscriptions are static, and Reset drops them all, so after UnInit a listener has to subscribe
 * again.
 */
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Plays notes on events, and passes on those that come from a keyboard.</summary>
public sealed class WwiseMIDIManager
{
    private const uint LastChannel = 15;
    private const uint HighestVelocity = 127;

    public static event Action<MIDINote>? OnMIDINoteOn;

    public static event Action<MIDINote>? OnMIDINoteOff;

    public static WwiseMIDIManager Instance { get; } = new();

    public bool Init() => true;

    public void UnInit() => Reset();

    public void Reset() => OnMIDINoteOn = OnMIDINoteOff = null;

    /// <summary>An empty tag counts as "SFX" for what is blocked on the emitter, but not for what is blocked everywhere.</summary>
    public uint PostMIDIOnEvent(string eventName, GameObject? emitter, string? tag, MidiMessageType midiEventType, uint channel, uint note,
        uint velocity)
    {
        WwiseProvider provider = WwiseProvider.Current;
        if (provider.IsBlockedEverywhere(tag) || !provider.RegisterEmitter(emitter, out ulong id))
            return WwiseDefine.InValidPlayingID;
        tag = tag.Or(WwiseDefine.SoundTag);
        if (provider.IsBlockedOn(id, tag) || !provider.LoadAudioResource(eventName, out WwiseBanksManifest.WwiseAkEvent? wwiseAkEvent))
            return WwiseDefine.InValidPlayingID;

        // Both limits are applied before the casts, since a cast to byte keeps only the low eight
        // bits: a velocity of 256 would become 0, but is sent as 127. A channel of 20 becomes 15.
        var message = new MidiMessage(midiEventType, (byte)Math.Min(channel, LastChannel), (byte)note, (byte)Math.Min(velocity, HighestVelocity));
        return provider.Track(SoundSystem.PostMidi(wwiseAkEvent.ID, id, message), wwiseAkEvent, tag);
    }

    /// <summary>
    /// Without subscribers no note is even made. The device id is not passed on.
    /// </summary>
    public void OnMidiNoteOn(int deviceId, int group, int channel, int note, int velocity) =>
        OnMIDINoteOn?.Invoke(MakeNote(group, channel, note, velocity));

    public void OnMidiNoteOff(int deviceId, int group, int channel, int note, int velocity)
    {
        WwiseLogManager.AddLogItem($"MIDI硬件事件NoteOff: 通道: \"{channel,-2}\"; 键值: \"{note:000}\".", LogLevel.Information, LogFunctionType.MIDIEvent);
        OnMIDINoteOff?.Invoke(MakeNote(group, channel, note, velocity));
    }

    /// <summary>
    /// The name stays empty and both times stay 0, as a live key has neither.
    /// </summary>
    private static MIDINote MakeNote(int group, int channel, int note, int velocity) =>
        new() { Group = (uint)group, Channel = (uint)channel, Note = (uint)note, Velocity = (uint)velocity };
}
