using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Engine;
using Engine.Rendering;
using Engine.Rendering.OpenGL;
using Xunit;

[assembly: AssemblyFixture(typeof(Tests.Rendering.GraphicsThread))]

namespace Tests.Rendering;

/// <summary>
/// One OpenGL context without a display, on a thread of its own, for all tests that draw. While a test runs here the device
/// is the current one; before and after that it is the null device. A call that OpenGL refuses fails the test.
/// </summary>
public sealed class GraphicsThread : IDisposable
{
    private readonly BlockingCollection<Work> _work = [];
    private Thread? _thread;

    private sealed record Work(Action Test)
    {
        internal ManualResetEventSlim Done { get; } = new();

        internal ExceptionDispatchInfo? Failure { get; set; }
    }

    /// <summary>Runs a test on the thread and waits for it; its failure comes out here.</summary>
    public void Run(Action test)
    {
        Start();
        var work = new Work(test);
        _work.Add(work);
        work.Done.Wait();
        work.Done.Dispose();
        work.Failure?.Throw();
    }

    public void Dispose()
    {
        _work.CompleteAdding();
        _thread?.Join();
    }

    private void Start()
    {
        if (_thread is not null)
            return;
        _thread = new Thread(Loop) { Name = "Graphics", IsBackground = true };
        _thread.Start();
    }

    private void Loop()
    {
        using var window = new GameWindow(new WindowOptions { Width = 64, Height = 64, Offscreen = true });
        GraphicsCapabilities withoutDevice = GraphicsCapabilities.Current;
        using var device = new OpenGLDevice(window.GetProcAddress, LayeredDevice.IsPlayed);
        List<string> errors = [];
        device.Errors.Watch(message => errors.Add(errors.Count == 0 ? message + Environment.NewLine + Environment.StackTrace : message));
        GraphicsCapabilities withDevice = GraphicsCapabilities.Current;
        GraphicsDevice nothing = GraphicsDevice.Current;
        GraphicsCapabilities.Current = withoutDevice;
        foreach (Work work in _work.GetConsumingEnumerable())
        {
            GraphicsDevice.Current = device;
            GraphicsCapabilities.Current = withDevice;
            try
            {
                device.BeginFrame();
                work.Test();
            }
            catch (Exception error)
            {
                work.Failure = ExceptionDispatchInfo.Capture(error);
            }

            if (errors.Count > 0)
            {
                string all = string.Join(Environment.NewLine, errors.Distinct().Take(5).Append(work.Failure?.SourceException.ToString()));
                work.Failure = ExceptionDispatchInfo.Capture(new GraphicsException(all));
                errors.Clear();
            }

            // All is as it was before the waiting test goes on.
            GraphicsDevice.Current = nothing;
            GraphicsCapabilities.Current = withoutDevice;
            work.Done.Set();
        }
    }
}
