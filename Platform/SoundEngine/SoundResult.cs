namespace SoundEngine;

/// <summary>What a call to the sound engine answers.</summary>
public enum SoundResult
{
    Success,
    NotInitialized,
    AlreadyInitialized,
    InvalidParameter,

    /// <summary>No object, playing id, bank, state or the like has this id.</summary>
    IdNotFound,
    FileNotFound,
    InvalidFile,
    BankAlreadyLoaded,

    /// <summary>The playing id has nothing that the call could apply to.</summary>
    NothingPlaying,
    NotSupported,
}
