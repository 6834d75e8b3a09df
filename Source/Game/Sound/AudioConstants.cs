namespace Game;

public static class AudioConstants
{
    /// <summary>The game parameter for the loudness of what a character's animation plays.</summary>
    public const string IDRoleRTPC = "RTPC_Character_Skill_Volume";
    public const float ValueRoleRTPC = 50;

    /// <summary>For the player's own character.</summary>
    public const float ValueMajorRoleRTPC = 100;
}
