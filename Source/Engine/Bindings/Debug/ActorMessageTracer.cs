using Engine;

namespace Tulk;

/// <summary>
/// Keeps the last messages that the script pushed for an actor, to be looked at in a debugger, and writes them to a
/// file of the actor's own when asked to.
/// </summary>
public sealed class ActorMessageTracer : SceneComponent
{
    /// <summary>Bounds the history, and the lines that wait for the file.</summary>
    public const int MaxCount = 512;

    /// <summary>The frame of the last history update.</summary>
    private int _frame;
    private readonly Queue<string> _buffer = new();
    private readonly Queue<string> _messages = new();

    [NonSerialized] public int frame;

    /// <summary>The local time at which the component started, in ticks: a part of the file's name.</summary>
    [NonSerialized] public long file_id;
    [NonSerialized] public int actor_id;
    [NonSerialized] public bool save_to_file;

    /// <summary>Oldest first.</summary>
    public readonly List<string> histories = [];

    public void Push(string message)
    {
        _messages.Enqueue(message);
        _buffer.Enqueue(message);
    }

    protected override void Start() => file_id = DateTime.Now.Ticks;

    protected override void LateUpdate()
    {
        frame = Time.FrameCount;
        _Filter();
        _Push();
    }

    protected override void OnDestroy() => _Write();

    /// <summary>Moves the new messages into the history, once a frame.</summary>
    private void _Filter()
    {
        if (Time.FrameCount == _frame)
            return;
        _frame = Time.FrameCount;
        histories.AddRange(_messages);
        _messages.Clear();
        if (histories.Count > MaxCount)
            histories.RemoveRange(0, histories.Count - MaxCount);
    }

    /// <summary>Empties a full buffer, into the file when there is one.</summary>
    private void _Push()
    {
        if (_buffer.Count <= MaxCount)
            return;
        _Write();
        _buffer.Clear();
    }

    private void _Write()
    {
        if (file_id == 0 || actor_id == 0 || !save_to_file)
            return;
        string folder = Path.Join(App.PersistentDataPath, "AMT");
        Directory.CreateDirectory(folder);
        File.AppendAllLines(Path.Join(folder, $"{actor_id}_{file_id}.log"), _buffer);
        _buffer.Clear(); // only now: what could not be written is tried again
    }
}
