using Engine;

namespace Game.EM;

/// <summary>Collects the map of an elimination match into one record. Mistakes of the map are logged, and the work goes on.</summary>
public sealed class EMBattleModeConfigMakeContext
{
    private readonly List<GroupedCreatures> _grouped_creatures = [];
    private readonly List<LimitBonus> _limit_bonuses = [];
    private readonly HashSet<byte> _groups = [];

    /// <summary>Each id once, in the order of adding.</summary>
    private readonly List<byte> _treasure_groups = [];
    private EMBattleSettings? _settings;
    private EMCircle.Circles _circles;

    /// <summary>Forgets everything but the settings.</summary>
    public void PreMake()
    {
        _circles = new EMCircle.Circles { circles = [], durations = [], fx_prefab_uuid = "" };
        _groups.Clear();
        _grouped_creatures.Clear();
        _treasure_groups.Clear();
        _limit_bonuses.Clear();
    }

    /// <summary>They take the place of earlier ones.</summary>
    public void AddCircles(EMCircle circle) => _circles = circle.ToCircles();

    /// <summary>A group whose id is taken gets the next free one.</summary>
    public void AddGroupedCreatures(GroupedCreaturesNode?[]? nodes)
    {
        foreach (GroupedCreaturesNode? node in nodes ?? [])
        {
            if (node == null)
                continue;
            GroupedCreatures creatures = node.ToGroupedCreatures();
            creatures.group = GroupIds.Claim(_groups, creatures.group, id =>
                Log.Warning($"EMBattleModeConfigMakeContext::AddGroupedCreatures : Group id duplicated. Group = {id}.", node));
            _grouped_creatures.Add(creatures);
        }
    }

    /// <summary>Takes only the ids of groups that have been added before.</summary>
    public void AddTreasureGroups(byte[]? ids)
    {
        foreach (byte id in ids ?? [])
        {
            if (!_groups.Contains(id))
                Log.Error("EMBattleModeConfigMakeContext::AddTreasureGroups : There is no group information.");
            else if (_treasure_groups.Contains(id))
                Log.Warning($"EMBattleModeConfigMakeContext::AddTreasureGroups :  Treasure group id duplicated. Group = {id}.");
            else
                _treasure_groups.Add(id);
        }
    }

    public void AddLimitBonuses(LimitBonusNode?[]? nodes)
    {
        foreach (LimitBonusNode? node in nodes ?? [])
        {
            if (node != null)
                _limit_bonuses.Add(node.ToLimitBonus());
        }
    }

    public void SetEMSetting(EMBattleSettings? settings) => _settings = settings;

    /// <summary>The config shares the settings and the circles' arrays with the builder.</summary>
    public Config Make() => new()
    {
        type = BattleModeType.EliminationMatch,
        settings = _settings,
        circles = _circles,
        grouped_creatures = [.. _grouped_creatures],
        treasure_groups = [.. _treasure_groups],
        limit_bonuses = [.. _limit_bonuses],
    };

    [Serializable]
    public sealed class Config : BattleModeConfigBase
    {
        public BattleModeType type;
        public EMBattleSettings? settings;
        public EMCircle.Circles circles;
        public GroupedCreatures[]? grouped_creatures;
        public byte[]? treasure_groups;
        public LimitBonus[]? limit_bonuses;
    }
}
