/*
 * Turns the parsed tree of a bank into sounds and events, and checks names, number ranges and
 * references on the way. Read is the way in: it settles the project first, then reads the sounds,
 * then the events, because each step is checked against the results of the ones before. Sounds and
 * containers gather by id in one dictionary that is not emptied afterwards, so a reader serves a
 * single bank. Media are only named here; the shelf loads them once Read has returned.
 */
using Engine;

namespace SoundEngine;

/// <summary>Reads a bank file, but none of its media. Mistakes raise an <see cref="AssetLoadException"/> that names line and field.</summary>
/// <param name="project">What the names of buses, curves and groups are checked against; null while "Init" is not loaded.</param>
internal sealed class BankReader(ProjectDefinition? project)
{
    private const string InitBank = "Init";

    private readonly Dictionary<uint, SoundNode> _sounds = [];
    private ProjectDefinition? _project = project;

    internal static uint IdOf(ContentNode root) => SoundIds.Of(root.Get("name").AsText());

    internal Bank Read(ContentNode root)
    {
        bool isInit = root.Get("name").AsText() == InitBank;
        if (isInit)
        {
            root.AllowOnly("name", "sounds", "events", "parameters", "curves", "buses", "states", "switches");
            // An "Init" bank is checked against the project that it brings itself, so this must
            // come before any sound or event is read.
            _project = ProjectReader.Read(root);
        }
        else
        {
            root.AllowOnly("name", "sounds", "events");
        }

        foreach (ContentNode node in root.Entries("sounds"))
        {
            // ReadNode runs before the entry is added, so a container can name only sounds that
            // stand above it, and never itself; this keeps containers free of cycles. Ids are
            // compared rather than names.
            if (!_sounds.TryAdd(SoundIds.Of(node.Name), ReadNode(node)))
                throw node.Error("another sound has the same id");
        }
        var events = new Dictionary<uint, EventAction[]>();
        foreach (ContentNode node in root.Entries("events"))
        {
            if (!events.TryAdd(SoundIds.Of(node.Name), [.. node.Expect(ContentKind.List).Items.Select(ReadAction)]))
                throw node.Error("another event has the same id");
        }
        // Containers are left out of the list, which serves to hand out media; events reach them
        // through the actions that play them. The project goes along only with "Init", because the
        // shelf drops its own project when a bank that carries one is unloaded.
        return new Bank(IdOf(root), [.. _sounds.Values.OfType<SoundDefinition>()], events, isInit ? _project : null);
    }

    private SoundNode ReadNode(ContentNode node)
    {
        uint id = SoundIds.Of(node.Name);
        if (node.Find("switch") is { } switchGroup)
        {
            node.AllowOnly("switch", "cases");
            uint group = switchGroup.Reference(_project?.Switches, "switch group");
            // The index cannot miss, since Reference has already refused a group that the project
            // does not have. Without a project the values are null, and Choice lets any name pass.
            return new SwitchContainer(id, group, ReadCases(node, _project?.Switches[group]));
        }
        if (node.Find("state") is { } stateGroup)
        {
            node.AllowOnly("state", "cases", "fade");
            uint group = stateGroup.Reference(_project?.States, "state group");
            return new MusicContainer(id, group, ReadCases(node, _project?.States[group]), node.Fade());
        }
        return ReadSound(id, node);
    }

    /// <summary>
    /// Where two cases give the same value, the later one wins. The sounds they name are checked
    /// even without a project, because they must come from this bank.
    /// </summary>
    private Dictionary<uint, SoundNode> ReadCases(ContentNode node, uint[]? values)
    {
        var cases = new Dictionary<uint, SoundNode>();
        foreach (ContentNode item in node.Entries("cases"))
            cases[Choice(item, item.Name, values)] = _sounds[item.Reference(_sounds, "earlier sound")];
        return cases;
    }

    private static uint Choice(ContentNode node, string name, uint[]? values) =>
        SoundIds.Of(name) is var id && (values is null || values.Contains(id)) ? id : throw node.Error($"the group has no value '{name}'");

    private SoundDefinition ReadSound(uint id, ContentNode node)
    {
        node.AllowOnly("media", "external", "input", "bus", "gain", "curves", "loop", "near", "range", "pitchSpread", "limit",
            "rootNote", "tempo", "beatsPerBar");
        ContentNode? media = node.Find("media"), external = node.Find("external");
        // Counts the sources that are given: media together with external makes 2 and is refused,
        // and so is 0. An input that is false counts as absent.
        if ((media is null ? 0 : 1) + (external is null ? 0 : 1) + (node.Flag("input") ? 1 : 0) != 1)
            throw node.Error("one of media, external and input is expected");
        // A single name is treated as a list of one. An empty list passes and gives a sound
        // without media.
        IReadOnlyList<ContentNode> names = media is null ? [] : media.Kind == ContentKind.List ? media.Items : [media];
        // Read ahead of the other numbers because it bounds near: with a range of 50, near may be
        // 0 to 50; without a range, only 0.
        float range = node.Number("range", 0, 0, 1e6f);
        // Number does not check the value it falls back on, so an absent tempo gives 0 although a
        // written one must be 1 to 1000. The casts drop fractions: a limit of 2.9 becomes 2.
        return new SoundDefinition(id)
        {
            MediaNames = [.. names.Select(MediaName)],
            Placeholder = external is null ? 0 : SoundIds.Of(external.AsText()),
            IsInput = node.Flag("input"),
            Bus = node.Get("bus").Reference(_project?.Buses, "bus"),
            Gain = node.Gain(),
            Curves = node.Curves(_project),
            Loops = node.Flag("loop"),
            Range = range,
            Near = node.Number("near", 0, 0, range),
            PitchSpread = node.Number("pitchSpread", 0, 0, 24),
            Limit = (int)node.Number("limit", 0, 0, Mixer.MostVoices),
            RootNote = (int)node.Number("rootNote", 60, 0, 127),
            Tempo = node.Number("tempo", 0, 1, 1000),
            BeatsPerBar = (int)node.Number("beatsPerBar", 4, 1, 64),
        };
    }

    private static string MediaName(ContentNode name) =>
        BankFolders.IsPlainName(name.AsText()) ? name.AsText() : throw name.Error("a file's name without a folder is expected");

    /// <summary>An action begins with the field that says what it does, and to what.</summary>
    private EventAction ReadAction(ContentNode node)
    {
        ContentNode first = node.Expect(ContentKind.Object).Items is [var head, ..] ? head : throw node.Error("an action is expected");
        switch (first.Name)
        {
            case "play":
                node.AllowOnly("play", "fade");
                SoundNode played = _sounds[first.Reference(_sounds, "sound")];
                // The action holds the node itself, so playing needs no search by id, but the
                // sound must belong to this bank.
                return new EventAction(ActionKind.Play, played.Id) { Played = played, FadeMilliseconds = node.Fade() };
            case "stop" or "pause" or "resume":
                node.AllowOnly(first.Name, "fade", "global");
                // Unlike play, the target is not looked up, so the id of a sound in another bank
                // is accepted too.
                return new EventAction(KindOf(first), SoundIds.Of(first.AsText())) { FadeMilliseconds = node.Fade(), IsGlobal = node.Flag("global") };
            case "state" or "switch":
                node.AllowOnly(first.Name, "value");
                Dictionary<uint, uint[]>? groups = first.Name == "state" ? _project?.States : _project?.Switches;
                uint group = first.Reference(groups, "group");
                return new EventAction(KindOf(first), group) { Choice = Choice(node, node.Get("value").AsText(), groups?[group]) };
            case "parameter":
                node.AllowOnly("parameter", "value", "fade", "global");
                // These bounds admit any finite number; NaN and the infinities fail the
                // comparison.
                return new EventAction(ActionKind.Parameter, first.Reference(_project?.Parameters, "parameter"))
                {
                    Value = node.Get("value").Within(float.MinValue, float.MaxValue),
                    FadeMilliseconds = node.Fade(),
                    IsGlobal = node.Flag("global"),
                };
            case "mute" or "unmute":
                node.AllowOnly(first.Name);
                return new EventAction(KindOf(first), first.Reference(_project?.Buses, "bus"));
            default:
                throw first.Error("an action begins with play, stop, pause, resume, state, switch, parameter, mute or unmute");
        }
    }

    /// <summary>
    /// Relies on the words of ReadAction being members of ActionKind, as "mute" is Mute. A new word
    /// needs a member of that name, or Enum.Parse throws an ArgumentException, which the shelf does
    /// not turn into an answer.
    /// </summary>
    private static ActionKind KindOf(ContentNode field) => Enum.Parse<ActionKind>(field.Name, ignoreCase: true);
}
