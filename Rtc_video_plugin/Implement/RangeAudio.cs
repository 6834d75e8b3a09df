using System.Runtime.CompilerServices;
using Bridge = kelprtc.RTCPositionAudioCXXBridge;

namespace kelprtc;

/// <summary>The range audio of one room, which owns the handle. Once released it answers -1, silently. Main thread only.</summary>
public sealed class RangeAudio : IRangeAudio
{
    private static readonly Dictionary<string, RangeAudio> _instances = [];

    private readonly string _roomID;
    private nint _rangeAudio;

    /// <exception cref="ArgumentException">The room has its range audio already.</exception>
    public RangeAudio(nint rangeAudio, string roomID)
    {
        _rangeAudio = rangeAudio;
        _roomID = roomID;
        _instances.Add(roomID, this);
    }

    public void EnableRangeAudio(bool enable)
    {
        if (Begin($"enable:{enable}"))
            Bridge.EnableRangeAudio(_rangeAudio, enable);
    }

    public int UpdateReceiveRange(ReceiveRange range) =>
        Begin($"range.min:{range.min}, range.max:{range.max}") ? Bridge.UpdateReceiveRange(_rangeAudio, range) : -1;

    public int UpdatePosition(Position pos) =>
        Begin($"pos.x:{pos.x}, pos.y:{pos.y}, pos.z:{pos.z}") ? Bridge.RAUpdatePosition(_rangeAudio, pos) : -1;

    public int SetAttenuationModel(AttenuationType type, float coefficient) =>
        Begin($"AttenuationType:{type}, coefficient:{coefficient}") ? Bridge.SetAttenuationModel(_rangeAudio, type, coefficient) : -1;

    public void SetNoAttenuationFlags(string?[]? flags, int len)
    {
        if (Begin($"flags:{flags?.FirstOrDefault()}, len:{len}") && RTCUtils.CheckLength(len, flags))
            Bridge.SetNoAttenuationFlags(_rangeAudio, flags, len);
    }

    public void Release()
    {
        _rangeAudio = 0;
        if (_instances.GetValueOrDefault(_roomID) == this)
            _instances.Remove(_roomID);
    }

    /// <summary>Into axes that point forward, right and up. Positions reach the library without it: only their distances count.</summary>
    internal static Position ChangeCoordinateAxis(Position pos) => new() { x = pos.z, y = pos.x, z = pos.y };

    private bool Begin(string text, [CallerMemberName] string name = "")
    {
        KelpRTCLog.ReportApiCall(name, text);
        return _rangeAudio != 0;
    }
}
