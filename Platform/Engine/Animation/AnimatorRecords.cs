using System.Runtime.InteropServices;

namespace Engine;

// The script gets these records byte for byte, paddings included.

/// <summary>What an animator plays on a layer: 36 bytes. Names are given by their hashes.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct AnimatorStateInfo
{
    public int NameHash;
    public int PathHash;
    public int FullPathHash;

    /// <summary>Rounds played, and in the fraction the progress of the current one.</summary>
    public float NormalizedTime;

    /// <summary>In seconds.</summary>
    public float Length;
    public float Speed;
    public float SpeedMultiplier;
    public int TagHash;

    /// <summary>Non-zero for a state that starts over at its end.</summary>
    public int Loop;

    /// <param name="name">The state's own name, or its full path: the layer's name, a dot, the state's name.</param>
    public readonly bool IsName(string name) => Animator.StringToHash(name) is not 0 and var hash && (hash == NameHash || hash == FullPathHash);
}

/// <summary>The change from one state to another: 32 bytes.</summary>
[StructLayout(LayoutKind.Explicit, Size = 32)]
public record struct AnimatorTransitionInfo
{
    [FieldOffset(0)] public int FullPathHash;
    [FieldOffset(4)] public int UserNameHash;
    [FieldOffset(8)] public int NameHash;

    /// <summary>The duration is in seconds, not in parts of the state that is left.</summary>
    [FieldOffset(12)] public bool HasFixedDuration;
    [FieldOffset(16)] public float Duration;
    [FieldOffset(20)] public float NormalizedTime;
    [FieldOffset(24)] public bool AnyState;
    [FieldOffset(28)] public int TransitionType;
}

/// <summary>A clip that takes part in what is played: 8 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct AnimatorClipInfo(int ClipId, float Weight);
