namespace SoundEngine;

/// <summary>A loaded bank. What plays keeps the definitions and media that it needs, also when the bank is unloaded.</summary>
/// <param name="Project">Only the bank "Init" has one.</param>
internal sealed record Bank(uint Id, SoundDefinition[] Sounds, Dictionary<uint, EventAction[]> Events, ProjectDefinition? Project);

/// <summary>What all banks refer to. Everything is found by the id of its name.</summary>
internal sealed class ProjectDefinition
{
    internal Dictionary<uint, ParameterDefinition> Parameters { get; } = [];

    internal Dictionary<uint, GainCurve> Curves { get; } = [];

    internal Dictionary<uint, BusDefinition> Buses { get; } = [];

    /// <summary>The values of each group; the first holds until another is set.</summary>
    internal Dictionary<uint, uint[]> States { get; } = [];

    internal Dictionary<uint, uint[]> Switches { get; } = [];
}

/// <param name="GlideSeconds">How long a new value takes to arrive when its setter does not say.</param>
internal sealed record ParameterDefinition(float Default, float GlideSeconds);

/// <param name="Parent">0 for the master bus.</param>
internal sealed record BusDefinition(uint Parent, float Gain, uint[] Curves);

/// <summary>Straight lines from a parameter's value to a gain; level beyond the first and the last point.</summary>
internal sealed record GainCurve(uint Parameter, (float Value, float Gain)[] Points)
{
    internal float GainAt(float value)
    {
        if (value <= Points[0].Value)
            return Points[0].Gain;
        for (int i = 1; i < Points.Length; i++)
        {
            ((float from, float fromGain), (float to, float toGain)) = (Points[i - 1], Points[i]);
            if (value < to)
                return float.Lerp(fromGain, toGain, (value - from) / (to - from));
        }
        return Points[^1].Gain;
    }
}

/// <summary>Something that an event can play.</summary>
internal abstract class SoundNode(uint id)
{
    internal uint Id => id;
}

/// <summary>Picks one of its cases when it starts, by a switch of the object.</summary>
internal sealed class SwitchContainer(uint id, uint group, Dictionary<uint, SoundNode> cases) : SoundNode(id)
{
    internal uint Group => group;

    internal Dictionary<uint, SoundNode> Cases => cases;
}

/// <summary>Plays until it is stopped, and changes over to another of its cases whenever a state changes.</summary>
internal sealed class MusicContainer(uint id, uint group, Dictionary<uint, SoundNode> cases, int fadeMilliseconds) : SoundNode(id)
{
    internal uint Group => group;

    internal Dictionary<uint, SoundNode> Cases => cases;

    internal int FadeMilliseconds => fadeMilliseconds;
}

/// <summary>What becomes a voice: media of the bank, a placeholder for data from outside, or an audio input.</summary>
internal sealed class SoundDefinition(uint id) : SoundNode(id)
{
    internal string[] MediaNames { get; init; } = [];

    /// <summary>One of them is picked for each play. Those that could not be loaded are left out.</summary>
    internal SoundData[] Media { get; set; } = [];

    /// <summary>The id of the placeholder's name, or 0.</summary>
    internal uint Placeholder { get; init; }

    internal bool IsInput { get; init; }

    internal uint Bus { get; init; }

    internal float Gain { get; init; }

    internal uint[] Curves { get; init; } = [];

    internal bool Loops { get; init; }

    /// <summary>The distance up to which the sound has its full gain.</summary>
    internal float Near { get; init; }

    /// <summary>The distance from which on it is silent; 0 for a sound without a place.</summary>
    internal float Range { get; init; }

    /// <summary>Each play is up to so many semitones higher or lower.</summary>
    internal float PitchSpread { get; init; }

    /// <summary>The most voices at a time; 0 for any number.</summary>
    internal int Limit { get; init; }

    /// <summary>The note at which the media has its own pitch.</summary>
    internal int RootNote { get; init; }

    /// <summary>Beats a minute; 0 for what is no music.</summary>
    internal float Tempo { get; init; }

    internal int BeatsPerBar { get; init; }

    /// <summary>The plays of a sound with a limit, oldest first.</summary>
    internal List<SoundPlayback> Counted { get; } = [];
}

internal enum ActionKind
{
    Play,
    Stop,
    Pause,
    Resume,
    State,
    Switch,
    Parameter,
    Mute,
    Unmute,
}

/// <summary>One step of an event.</summary>
/// <param name="Target">The sound, group, parameter or bus.</param>
internal sealed record EventAction(ActionKind Kind, uint Target)
{
    internal SoundNode? Played { get; init; }

    /// <summary>The state or switch to set.</summary>
    internal uint Choice { get; init; }

    internal float Value { get; init; }

    internal int FadeMilliseconds { get; init; }

    /// <summary>Not only for the object that the event was posted on.</summary>
    internal bool IsGlobal { get; init; }
}
