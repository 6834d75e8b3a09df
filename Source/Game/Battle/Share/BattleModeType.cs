namespace Game;

/// <summary>The numbers are stored outside the system: 4 stays free.</summary>
public enum BattleModeType : byte
{
    None = 0,

    /// <summary>The lane battle; DL in the names of classes.</summary>
    Moba = 1,

    /// <summary>EM.</summary>
    EliminationMatch = 2,

    /// <summary>ES.</summary>
    Escort = 3,

    /// <summary>TM.</summary>
    TeamMatch = 5,

    /// <summary>DM.</summary>
    Dominate = 6,

    /// <summary>SF.</summary>
    StoneFight = 7,
    NewerGuide2 = 253,
    NewerGuide = 254,
}
