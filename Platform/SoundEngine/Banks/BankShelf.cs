/*
 * Keeps the loaded banks with the project that "Init" brings, and finds the actions of an event
 * among them. Unless the id is already loaded, both ways of loading lead to Add, which has a
 * BankReader check the content, then loads the media and only then puts the bank on the shelf.
 * Media may still be decoding when a load returns, so ReportDecodingErrors must be called again
 * and again to tell of damage found later.
 */
using Engine;

namespace SoundEngine;

/// <summary>The loaded banks. Failures go to the monitor as well as into the answer.</summary>
internal sealed class BankShelf
{
    private static readonly ProjectDefinition NoProject = new();

    private readonly List<Bank> _banks = [];
    private readonly List<(string Name, SoundData Data)> _decoding = [];
    /// <summary>
    /// Readers get this field and not Project: null lets them accept unknown names, while the empty
    /// project would make them refuse each one.
    /// </summary>
    private ProjectDefinition? _project;

    internal BankFolders Folders { get; } = new();

    /// <summary>Empty while "Init" is not loaded.</summary>
    internal ProjectDefinition Project => _project ?? NoProject;

    /// <summary>
    /// The bank loaded first wins when several have the event. Null means that no bank has it; an
    /// event without actions gives an empty array.
    /// </summary>
    internal EventAction[]? FindEvent(uint id)
    {
        foreach (Bank bank in _banks)
        {
            if (bank.Events.TryGetValue(id, out EventAction[]? actions))
                return actions;
        }
        return null;
    }

    internal SoundResult Load(string name, uint id)
    {
        if (IsLoaded(id))
            return SoundResult.BankAlreadyLoaded;
        if (Folders.FindBank(name) is not { } path)
            return Fail(id, SoundResult.FileNotFound, $"there is no file {name}.bnk");
        try
        {
            ContentNode root = ContentNode.Parse(name + ".bnk", File.ReadAllBytes(path));
            // A bank is kept under the id in its content. If that differed from the id asked for,
            // IsLoaded would not find it under the latter.
            return BankReader.IdOf(root) == id ? Add(root) : throw root.Get("name").Error("a bank bears the name of its file");
        }
        catch (Exception error) when (error is AssetLoadException or IOException or UnauthorizedAccessException)
        {
            return Fail(id, SoundResult.InvalidFile, error.Message);
        }
    }

    internal SoundResult Load(ReadOnlySpan<byte> content, out uint id)
    {
        // Stays 0 when the content cannot be parsed or has no usable name; a bank refused later is
        // reported with its own id.
        id = 0;
        try
        {
            ContentNode root = ContentNode.Parse("the bank in memory", content);
            id = BankReader.IdOf(root);
            return IsLoaded(id) ? SoundResult.BankAlreadyLoaded : Add(root);
        }
        catch (AssetLoadException error)
        {
            return Fail(id, SoundResult.InvalidFile, error.Message);
        }
    }

    internal SoundResult Unload(uint id)
    {
        if (_banks.Find(bank => bank.Id == id) is not { } found)
            return SoundResult.IdNotFound;
        _banks.Remove(found);
        // Only "Init" carries a project. Banks that stay are not checked again, and those loaded
        // from now on are read without checks against a project.
        if (found.Project is not null)
            _project = null;
        return SoundResult.Success;
    }

    internal void Clear()
    {
        _banks.Clear();
        _project = null;
    }

    /// <summary>Null, and a word to the monitor, when the bytes are no media. Damage that shows only later is reported then.</summary>
    internal SoundData? Decode(string name, ReadOnlySpan<byte> file)
    {
        try
        {
            SoundData data = SoundData.Read(file);
            // Remembered because reading succeeds before decoding has ended; ReportDecodingErrors
            // takes the entry out again.
            _decoding.Add((name, data));
            return data;
        }
        catch (InvalidDataException error)
        {
            return ReportMedia(name, error.Message);
        }
    }

    internal void ReportDecodingErrors()
    {
        // Runs backwards because RemoveAt moves the later entries down: when 1 of 0 to 2 goes, the
        // old 2 takes its place, and 0 comes next.
        for (int i = _decoding.Count - 1; i >= 0; i--)
        {
            (string name, SoundData data) = _decoding[i];
            if (!data.Decoding.IsCompleted)
                continue;
            // Removed with or without an error, so each failure is told once.
            _decoding.RemoveAt(i);
            if (data.Error is { } error)
                ReportMedia(name, error);
        }
    }

    private bool IsLoaded(uint id) => _banks.Exists(bank => bank.Id == id);

    /// <summary>Media come only after the whole bank has been checked: one that is refused is tried again by every post.</summary>
    private SoundResult Add(ContentNode root)
    {
        // A refused bank throws here, before the shelf has changed.
        Bank bank = new BankReader(_project).Read(root);
        var media = new Dictionary<string, SoundData?>();
        // Sounds of one bank that name the same file share its data. A failure is remembered as
        // null, so a missing file is reported once per load.
        SoundData? LoadOnce(string name) => media.TryGetValue(name, out SoundData? known) ? known : media[name] = LoadMedia(name);
        // Media that failed are left out: a sound with three names, one of them missing, keeps
        // two. The bank still loads.
        foreach (SoundDefinition sound in bank.Sounds)
            sound.Media = [.. sound.MediaNames.Select(LoadOnce).OfType<SoundData>()];
        _banks.Add(bank);
        _project = bank.Project ?? _project;
        return SoundResult.Success;
    }

    private SoundData? LoadMedia(string name)
    {
        string file = name + ".wem";
        try
        {
            return Folders.FindMedia(name) is { } path ? Decode(file, File.ReadAllBytes(path)) : ReportMedia(file, "there is no such file");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return ReportMedia(file, error.Message);
        }
    }

    /// <summary>
    /// Returns null so that callers can report and answer in one expression.
    /// </summary>
    private static SoundData? ReportMedia(string name, string reason)
    {
        SoundCallbacks.Report(MonitorCode.MediaLoadFailed, $"The media {name} cannot be played: {reason.TrimEnd('.')}");
        return null;
    }

    /// <summary>The id stands before all other digits: readers of the log find the bank by it.</summary>
    private static SoundResult Fail(uint id, SoundResult result, string reason)
    {
        SoundCallbacks.Report(MonitorCode.BankLoadFailed, $"Bank {id} could not be loaded: {reason.TrimEnd('.')}");
        return result;
    }
}
