using Engine;

namespace Voice;

/// <summary>
/// The rooms of one application, with the thread that serves their sockets and the devices and makes all callbacks.
/// Everything is called under <see cref="Handles.Gate"/> unless it says otherwise.
/// </summary>
internal sealed unsafe class VoiceEngine
{
    private const int WarningSlot = 0;
    private const int ErrorSlot = 1;
    private const int TurnMilliseconds = 3;
    private const int PauseAfterFailureMilliseconds = 1000;

    private readonly List<Room> _rooms = [];
    private readonly Thread _thread;

    /// <summary>Also its own lock, and what the thread waits on.</summary>
    private readonly Queue<Action> _callbacks = new();
    private volatile bool _isDestroyed;

    internal VoiceEngine(string appId, in EngineSlots slots, ISoundDevices devices)
    {
        AppId = appId;
        Slots = slots;
        Capture = new Capture(_rooms, devices, Warn);
        Playback = new Playback(_rooms, devices, Warn);
        Handle = Handles.Add(this);
        _thread = new Thread(Run) { Name = "Voice chat", IsBackground = true, Priority = ThreadPriority.AboveNormal };
        _thread.Start();
    }

    internal nint Handle { get; }

    internal string AppId { get; }

    internal EngineSlots Slots { get; }

    internal Capture Capture { get; }

    internal Playback Playback { get; }

    /// <summary>0 for an empty id and for one that this engine has a room of.</summary>
    internal nint CreateRoom(string? id)
    {
        if (string.IsNullOrEmpty(id) || FindRoom(id) is not null)
            return 0;
        var room = new Room(this, id);
        _rooms.Add(room);
        return room.Handle;
    }

    internal Room? FindRoom(string? id) => _rooms.Find(room => room.Id == id);

    internal void Remove(Room room) => _rooms.Remove(room);

    /// <summary>Switches the microphone in every room that there is now.</summary>
    internal int EnableMicrophones(bool isOn)
    {
        foreach (Room room in _rooms)
            room.EnableMicrophone(isOn);
        return Result.Done;
    }

    internal void ReportError(int code) => PostCode(ErrorSlot, code);

    /// <summary>Runs a callback on the engine's thread, after those before it. Needs no lock.</summary>
    internal void Post(Action callback)
    {
        lock (_callbacks)
        {
            _callbacks.Enqueue(callback);
            Monitor.Pulse(_callbacks);
        }
    }

    /// <summary>Callbacks that have not begun are dropped.</summary>
    internal void Destroy()
    {
        foreach (Room room in _rooms.ToArray())
            room.Destroy();
        Handles.Take<VoiceEngine>(Handle);
        lock (_callbacks)
        {
            _isDestroyed = true;
            Monitor.Pulse(_callbacks);
        }
    }

    /// <summary>After <see cref="Destroy"/>, and without the lock: afterwards no callback runs and the devices are closed.</summary>
    internal void WaitForThread()
    {
        if (Thread.CurrentThread != _thread)
            _thread.Join();
    }

    private void Warn(int code) => PostCode(WarningSlot, code);

    private void PostCode(int slot, int code)
    {
        if (Result.Explain(code) is { } meaning)
            Post(() => Log.Warning(meaning));
        if (Slots[slot] is not 0 and nint handler)
            Post(() => ((delegate* unmanaged<int, void>)handler)(code));
    }

    private void Run()
    {
        while (!_isDestroyed)
        {
            int pause;
            try
            {
                while (NextCallback() is { } callback)
                    callback();

                // Joining posts a callback, which ends the endless wait.
                pause = Turn() ? TurnMilliseconds : Timeout.Infinite;
            }
            catch (Exception error)
            {
                Log.Exception(error); // the game goes on without voice rather than end
                pause = PauseAfterFailureMilliseconds;
            }
            lock (_callbacks)
            {
                if (_callbacks.Count == 0 && !_isDestroyed)
                    Monitor.Wait(_callbacks, pause);
            }
        }
        Capture.Device.Close();
        Playback.Device.Close();
    }

    private Action? NextCallback()
    {
        lock (_callbacks)
            return !_isDestroyed && _callbacks.TryDequeue(out Action? callback) ? callback : null;
    }

    /// <summary>Answers whether a room is joined.</summary>
    private bool Turn()
    {
        bool isJoined = false, speaks = false, listens = false;
        lock (Handles.Gate)
        {
            foreach (Room room in _rooms)
            {
                room.Serve();
                isJoined |= room.IsJoined;
                speaks |= room.IsSpeaking;
                listens |= room.IsListening;
            }
            Capture.ReadDevice();
            Playback.FillDevice();
        }

        // Opening a device can take long, and the program's calls must not wait for that.
        Capture.KeepDevice(speaks);
        Playback.KeepDevice(listens);
        return isJoined;
    }
}
