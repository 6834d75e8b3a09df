namespace kelprtc;

/// <summary>Hearing the members of a room by their distance.</summary>
public interface IRangeAudio
{
    void EnableRangeAudio(bool enable);
    int UpdateReceiveRange(ReceiveRange range);
    int UpdatePosition(Position pos);
    int SetAttenuationModel(AttenuationType type, float coefficient);
    void SetNoAttenuationFlags(string?[]? flags, int len);
    void Release();
}
