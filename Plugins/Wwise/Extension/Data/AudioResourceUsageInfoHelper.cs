/*
 * Records which bank and media files were used, and keeps the record as JSON in the editor's asset
 * folder. The first read of Instance loads the file, or starts an empty record when there is none
 * or it can't be read. AppendAudioResourceUsage then sorts a path by its extension and rewrites
 * the whole file when the path is new. Reading, writing and deleting run through Try, which logs a
 * failure instead of throwing. Two static fields carry the loaded record and the state of the file
 * from call to call.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.Json;

namespace Tulk.Audio;

public sealed class AudioResourceUsageInfo
{
    /// <summary>
    /// Null is accepted and becomes an empty set. The setter copies into an ordinal set, so one
    /// that the JSON reader has built with its default comparer still gets the same order and
    /// duplicate test.
    /// </summary>
    [AllowNull]
    public SortedSet<string> BankFiles { get; set => field = Sorted(value); } = Sorted(null);

    [AllowNull]
    public SortedSet<string> StreamedFiles { get; set => field = Sorted(value); } = Sorted(null);

    private static SortedSet<string> Sorted(IEnumerable<string>? paths) => new(paths ?? [], StringComparer.Ordinal);
}

/// <summary>Keeps a file of the banks and media that have been used, so that a build can ship only those.</summary>
public sealed class AudioResourceUsageInfoHelper
{
    public const string AudioResourceUsageInfoFileName = "AudioResourceUsageInfo.json";

    private static readonly JsonSerializerOptions s_format = new() { WriteIndented = true };
    private static AudioResourceUsageInfoHelper? s_instance;

    /// <summary>The file could not be read. It may hold the uses of many sessions, and is put aside before a new one is written.</summary>
    private static bool s_fileIsUnreadable;

    public static AudioResourceUsageInfoHelper Instance
    {
        get
        {
            if (s_instance is null)
                LoadAudioResourceUsageInfo();
            return s_instance ??= new AudioResourceUsageInfoHelper();
        }
    }

    public static string FilePath => WwiseHelper.FixSlash(Path.GetFullPath($"{WwiseHelper.EditorAssetFolder}/{AudioResourceUsageInfoFileName}"));

    public AudioResourceUsageInfo? AudioResourceUsageInfo { get; set; }

    public static bool LoadAudioResourceUsageInfo()
    {
        s_instance = null;
        s_fileIsUnreadable = !Try("读取", static () =>
        {
            if (File.Exists(FilePath))
                s_instance = JsonSerializer.Deserialize<AudioResourceUsageInfoHelper>(File.ReadAllText(FilePath));
        });
        // False also for a file that was read without trouble but holds no usage.
        return s_instance?.AudioResourceUsageInfo is not null;
    }

    public static bool DeleteAudioResourceUsageInfo()
    {
        s_instance = null;
        return File.Exists(FilePath) && Try("删除", static () => File.Delete(FilePath));
    }

    /// <summary>Writes the file when the path is that of a bank or of media, and is new.</summary>
    public void AppendAudioResourceUsage(string path)
    {
        AudioResourceUsageInfo usage = AudioResourceUsageInfo ??= new AudioResourceUsageInfo();
        // The match is case-sensitive. A path with another extension is dropped, and nothing is
        // written.
        SortedSet<string>? files = Path.GetExtension(path) switch
        {
            WwiseDefine.BankExtension => usage.BankFiles,
            "." + WwiseDefine.StreamedFileExtension => usage.StreamedFiles,
            _ => null,
        };
        if (files?.Add(path) == true)
            WriteAudioResourceUsageInfo();
    }

    public void WriteAudioResourceUsageInfo() => Try("写入", () =>
    {
        string path = FilePath;
        if (Path.GetDirectoryName(path) is not { Length: > 0 } folder)
            return;
        Directory.CreateDirectory(folder);
        // The flag falls only after the move: if that throws, the old file is not overwritten and
        // the next write tries again. The first free number is taken, so with unreadable-1 present
        // the file becomes unreadable-2.
        if (s_fileIsUnreadable && File.Exists(path))
            File.Move(path, Enumerable.InfiniteSequence(1, 1).Select(n => $"{path}.unreadable-{n}").First(static name => !File.Exists(name)));
        s_fileIsUnreadable = false;
        File.WriteAllText(path, JsonSerializer.Serialize(this, s_format), Encoding.UTF8);
    });

    private static bool Try(string doing, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception error)
        {
            WwiseLogManager.PrintLogError($"[AudioResourceUsageInfoHelper] {doing}\"{AudioResourceUsageInfoFileName}\"文件发生异常: {error.Message}.");
            return false;
        }
    }
}
