using Engine.Json;

namespace Device;

/// <summary>Playing other devices, broken ones included, and seeing what the program sends.</summary>
public sealed partial class LocalDevice
{
    private readonly Dictionary<string, DeviceReply> _played = [];
    private readonly HashSet<string> _disabled = [];
    private List<DevicePacket>? _received;

    /// <summary>What the next negotiation answers. 0 or less: JSON text from then on.</summary>
    public int NegotiatedVersion { get; set; } = 1;

    /// <summary>Gives a target a fixed answer, in place of its operation if it has one.</summary>
    public void Play(string target, DeviceReply reply)
    {
        lock (_gate)
            _played[target] = reply;
    }

    /// <summary>The program is told that the target or event does not exist. It asks once a run for each name.</summary>
    public void Disable(string name)
    {
        lock (_gate)
            _disabled.Add(name);
    }

    /// <summary>The packets received since the last call, the first call included; keeps them from then on.</summary>
    public IReadOnlyList<DevicePacket> TakeReceived()
    {
        lock (_gate)
        {
            List<DevicePacket> taken = _received ?? [];
            _received = [];
            return taken;
        }
    }

    public void StopRecording()
    {
        lock (_gate)
            _received = null;
    }

    /// <summary>Ends all of the above.</summary>
    public void StopPlaying()
    {
        lock (_gate)
        {
            _played.Clear();
            _disabled.Clear();
            StopRecording();
            NegotiatedVersion = 1;
        }
    }

    private void Record(DevicePacket packet)
    {
        lock (_gate)
            _received?.Add(packet);
    }
}
