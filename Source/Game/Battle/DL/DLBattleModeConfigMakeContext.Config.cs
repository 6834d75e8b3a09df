/*
 * Holds the flat record of a lane battle's map that Make returns. The nodes in nexus and lanes
 * refer to towers, roadways and checks by index, so reordering or removing entries in those three
 * arrays breaks the links.
 */
namespace Game.DL;

public sealed partial class DLBattleModeConfigMakeContext
{
    /// <summary>What <see cref="Make"/> does not set is for the reader to fill.</summary>
    [Serializable]
    public sealed class Config : BattleModeConfigBase
    {
        public BattleModeType type;
        public int incr_slot_tower_index1;
        public int incr_slot_tower_index2;
        public DLBattleNode.Node[]? nexus;
        /// <summary>
        /// A lane to which no node was added has an empty array, not null.
        /// </summary>
        public DLBattleNode.Lane[]? lanes;
        public Tower[]? towers;
        public Roadway[]? roadways;
        public Check[]? checks;
        public GroupedCreatures[]? grouped_creatures;
        public byte[]? boss_groups;
        public byte[]? treasure_groups;
        /// <summary>
        /// Stays null after Make, as do the material and model members below.
        /// </summary>
        public MinionConfig? minion_config;
        public string[]? material_uuid_for_minions_0;
        public string[]? material_uuid_for_minions_1;
        public string[]? material_uuids_for_towers_0;
        public string[]? material_uuids_for_towers_1;
        public string? material_uuid_for_team_line;
        public string? material_uuid_for_neutral_line;
        public string? material_uuid_for_enemy_line;
        public string[]? travel_capsule_materials;
        public string? travel_capsule_model;
        public string? medic_travel_capsule_model;
        public string? boss_minion_travel_capsule_model;
        public float travel_speed;
        public float boss_minion_travel_speed;
        /// <summary>
        /// Can hold the same area twice, since a duplicate is only warned about.
        /// </summary>
        public MapAreaData[]? red_team_jungle;
        public MapAreaData[]? blue_team_jungle;
    }
}
