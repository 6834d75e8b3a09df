using Engine.Native;

namespace Voice;

/// <summary>The local voice library: rooms between the programs of one machine, without a server.</summary>
public static class VoiceLibrary
{
    /// <summary>Where engines that are made from now on find their microphones and speakers.</summary>
    internal static ISoundDevices Devices { get; set; } = new SystemDevices();

    /// <summary>Offers the library, unless a real one lies in the program's folder. Each executable calls it once at start.</summary>
    public static void Install() => NativeLibraries.Provide("KelpRTCCWrapper", typeof(Exports));
}
