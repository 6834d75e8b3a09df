using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Tulk.Impl;

// Groups of arguments that many physics calls share, as they lie on the wire.

[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct SphereArguments(Vector3 Center, float Radius);

[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct CapsuleArguments(Vector3 From, Vector3 To, float Radius);

[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct BoxArguments(Vector3 Center, Vector3 HalfExtents);

/// <summary>Room in the script's memory for results.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct ResultArguments(LongPtr Address, int Capacity)
{
    /// <summary>The room itself; an impossible address or capacity ends the call before anything is asked.</summary>
    public Span<T> View<T>() where T : unmanaged => ScriptMemory.View<T>(Address, Capacity);
}

/// <summary>Which colliders count. The trigger mode takes one byte.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct QueryArguments(int LayerMask, byte TriggerMode)
{
    public TriggerMode Triggers => (TriggerMode)TriggerMode;
}

/// <summary>How far a cast reaches, and which colliders count.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct CastArguments(float MaximumDistance, int LayerMask, byte TriggerMode)
{
    public TriggerMode Triggers => (TriggerMode)TriggerMode;
}
