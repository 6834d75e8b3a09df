/*
 * Keeps single notes, and a list of them as an asset, as serialized data. Setters store what they
 * are given without checks, so ranges and the order of start and end are up to whoever fills a
 * note in.
 */
using Engine;

namespace Tulk.Audio;

[Serializable]
public sealed class MIDINote
{
    [Serialized] private uint m_group;
    [Serialized] private uint m_channel;
    /// <summary>
    /// Starts empty instead of null, so a note that nobody names can still be read.
    /// </summary>
    [Serialized] private string m_noteName = "";
    [Serialized] private uint m_note;
    [Serialized] private uint m_velocity;
    [Serialized] private float m_startTime;
    [Serialized] private float m_endTime;

    public uint Group { get => m_group; set => m_group = value; }

    public uint Channel { get => m_channel; set => m_channel = value; }

    public string NoteName { get => m_noteName; set => m_noteName = value; }

    public uint Note { get => m_note; set => m_note = value; }

    public uint Velocity { get => m_velocity; set => m_velocity = value; }

    public float StartTime { get => m_startTime; set => m_startTime = value; }

    public float EndTime { get => m_endTime; set => m_endTime = value; }
}

/// <summary>A stored list of notes.</summary>
public sealed class MIDIFile : SettingsAsset
{
    /// <summary>
    /// The property hands out this very list, so adding to it changes the asset.
    /// </summary>
    [Serialized] private List<MIDINote> m_notes = [];

    public List<MIDINote> Notes { get => m_notes; set => m_notes = value; }
}
