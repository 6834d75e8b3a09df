/*
 * Gives the bank report its shape: banks at the top, each with its media, its events and the names
 * of its parameters, states and switches. SoundBanksInfoHelper looks up banks by ShortName, reads
 * their Type, and walks switch containers by GUID. The values and lists inside a bank may be null,
 * so readers have to test before they go deeper.
 */
namespace Tulk.Audio;

/// <summary>The report that authoring tools write when they generate banks. Every value in it is a text.</summary>
public sealed class SoundBanksInfo
{
    /// <summary>
    /// Starts as an empty list, so that a lookup in a report that was never filled finds nothing
    /// instead of failing.
    /// </summary>
    public List<SoundBank> SoundBanks = [];

    public sealed class SoundBank
    {
        public string? Id, Language, Path, ShortName, Type;
        public PluginsClass? Plugins;
        public List<MediaClass>? Media;
        public List<Event>? Events;
        public List<GameParameter>? GameParameters;
        public List<StateGroup>? StateGroups;
        public List<SwitchGroup>? SwitchGroups;
    }

    public sealed class MediaClass
    {
        public string? Id, Language, Streaming, ShortName;
    }

    public sealed class Event
    {
        public string? Id, Name, GUID, MaxAttenuation, DurationType, DurationMin, DurationMax;
        public List<ActionSetStateClass>? ActionSetState;
        public List<MediaRef>? MediaRefs;
        public List<SwitchContainer>? SwitchContainers;
    }

    /// <summary>
    /// A tree: Children can nest to any depth, and a search has to descend through them, as
    /// FindSwitchContainerByGUID does.
    /// </summary>
    public sealed class SwitchContainer
    {
        public SwitchValueClass? SwitchValue;
        public List<SwitchContainer>? Children;
        public List<MediaRef>? MediaRefs;
    }

    public sealed record ActionSetStateClass(string? GUID);

    public sealed record MediaRef(string? Id);

    public sealed record SwitchValueClass(string? GUID);

    public sealed record GameParameter(string? Name);

    public sealed record StateGroup(string? Name, List<State>? States);

    public sealed record State(string? Name);

    public sealed record SwitchGroup(string? Name, List<Switch>? Switches);

    public sealed record Switch(string? Name);

    public sealed record PluginsClass(List<AudioDevice>? AudioDevices);

    public sealed record AudioDevice(string? Name, string? LibName);
}
