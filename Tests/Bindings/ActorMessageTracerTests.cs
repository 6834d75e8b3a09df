/*
 * Checks when ActorMessageTracer writes the messages pushed to it from the script side to a file.
 * The constructor points App.PersistentDataPath at a temporary folder and creates the tracer;
 * tests then initialize it by handle, push numbered lines, run frames and read the file back. The
 * path is process-wide, so Dispose restores it before it deletes the folder.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class ActorMessageTracerTests : ScriptTest
{
    private readonly string _data = App.PersistentDataPath;
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly ActorMessageTracer _tracer;
    private readonly int _handle;

    public ActorMessageTracerTests()
    {
        App.PersistentDataPath = _folder;
        _tracer = new GameObject("actor").AddComponent<ActorMessageTracer>()!;
        _handle = HandleOf(_tracer);
    }

    public override void Dispose()
    {
        base.Dispose();
        App.PersistentDataPath = _data;
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The messages are consecutive numbers, so a lost, doubled or misplaced line shows up in the
    /// file.
    /// </summary>
    private void Push(int from, int count)
    {
        foreach (int number in Enumerable.Range(from, count))
            Call.To(MethodSigCS.ActorMessageTracer_Push).With(_handle).With(number.ToString()).Send();
    }

    /// <summary>
    /// Gives the lines of the one file whose name starts with actor number 7. No file, or more than
    /// one, gives an empty array.
    /// </summary>
    private string[] Lines() => Directory.GetFiles(_folder, "7_*.log", SearchOption.AllDirectories) is [var file] ? File.ReadAllLines(file) : [];

    [Fact]
    public void Full_buffers_go_to_the_file_and_the_rest_at_the_end()
    {
        Call.To(MethodSigCS.ActorMessageTracer_Initialize).With(_handle).With(7).With(true).Send();
        Push(0, 512);
        MainLoop.RunFrame(0.01f);
        // 512 messages alone are not written yet; with the 88 that follow, all 600 are.
        Assert.Empty(Lines());
        Push(512, 88);
        MainLoop.RunFrame(0.01f);
        Assert.Equal(Enumerable.Range(0, 600).Select(i => i.ToString()), Lines());
        // The history keeps the last 512 of 600 messages, so it starts at number 88.
        Assert.Equal(Enumerable.Range(88, 512).Select(i => i.ToString()), _tracer.histories);

        Push(600, 1);
        EngineObject.DestroyImmediate(_tracer);
        // Message 600 has had no frame to be written in, so destroying the tracer has to write it.
        Assert.Equal(601, Lines().Length);
        Push(601, 1); // for a tracer that is gone
    }

    [Fact]
    public void Lines_wait_until_they_can_be_written()
    {
        // A plain file stands where the tracer needs a folder, so the first write fails. The next
        // frame has to write all 513 lines, none lost to the failure.
        string blocked = Path.Combine(_folder, "AMT");
        File.WriteAllText(blocked, "in the way");
        Call.To(MethodSigCS.ActorMessageTracer_Initialize).With(_handle).With(7).With(true).Send();
        Push(0, 513);
        MainLoop.RunFrame(0.01f);
        Assert.Contains("IOException", Assert.Single(TakeErrors()));
        File.Delete(blocked);
        MainLoop.RunFrame(0.01f);
        Assert.Equal(513, Lines().Length);
    }

    /// <summary>
    /// Actor number 0 or a false save flag each suffice to prevent saving, even with 600 messages
    /// and at destruction; not so much as an empty folder may appear.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(7, false)]
    public void Nothing_is_saved_unasked(int actor, bool save)
    {
        Call.To(MethodSigCS.ActorMessageTracer_Initialize).With(_handle).With(actor).With(save).Send();
        Push(0, 600);
        MainLoop.RunFrame(0.01f);
        EngineObject.DestroyImmediate(_tracer);
        Assert.Empty(Directory.GetFileSystemEntries(_folder));
    }
}
