using Engine.Json;

namespace Ferrow;

/// <summary>A packet from the device side. What it lacks is 0, empty or null.</summary>
public sealed class BridgeMsg
{
    public long Id;
    public int Type;
    public long CallbackId;
    public int Code;
    public int Source;
    public string Target = "";
    public string FailMsg = "";
    public JsonValue? Data;
    public JsonValue? Param;
    public int UnitySdkVer;
    public int NativeSdkVer;
}
