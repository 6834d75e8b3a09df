using Engine;
using Ferrow;

namespace Tamber;

/// <summary>
/// Runs actions on pool threads in the order of their dispatch. With one worker, as <see cref="Default"/> has, they
/// never overlap. An action that fails is logged, and the next one runs.
/// </summary>
public sealed class TaskQueue(uint maxThreads)
{
    private readonly Lock _lockObject = new();
    private readonly SimplePriorityQueue<TaskItem> _queue = new(16, static (a, b) => unchecked(a.serialNumber - b.serialNumber));
    private readonly uint _maxThreads = Math.Max(1, maxThreads);
    private int _serialNumber;
    private int _runningThreads;

    private readonly record struct TaskItem(Action task, int serialNumber);

    public static TaskQueue Default { get; } = new(0);

    /// <summary>Any thread.</summary>
    public void Dispatch(Action task)
    {
        lock (_lockObject)
        {
            _queue.Enqueue(new TaskItem(task, _serialNumber++));
            if (_runningThreads >= _maxThreads)
                return;
            _runningThreads++;
        }
        ThreadPool.QueueUserWorkItem(static queue => queue.Work(), this, preferLocal: false);
    }

    private void Work()
    {
        while (TryTake(out TaskItem item))
        {
            try
            {
                item.task();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    /// <summary>The worker ends when nothing is left; the next dispatch starts another.</summary>
    private bool TryTake(out TaskItem item)
    {
        lock (_lockObject)
        {
            if (_queue.TryDequeue(out item))
                return true;
            _runningThreads--;
            return false;
        }
    }
}
