using Engine;

namespace Game.DL;

/// <summary>
/// Flattens the map of a lane battle into one record: <see cref="PreMake"/> first, <see cref="Make"/> last. Mistakes of the
/// map are logged, and the work goes on.
/// </summary>
public sealed partial class DLBattleModeConfigMakeContext
{
    private const int None = -1;

    private readonly List<Tower> _towers = [];
    private readonly List<Roadway> _roadways = [];
    private readonly List<Check> _checks = [];
    private readonly List<GroupedCreatures> _grouped_creatures = [];
    private readonly HashSet<byte> _groups = [];
    private readonly List<byte> _boss_groups = [];
    private readonly List<byte> _treasure_groups = [];
    private readonly List<MapAreaData> _red_team_jungle = [];
    private readonly List<MapAreaData> _blue_team_jungle = [];
    private DLBattleNode.Node[] _nexus = [];
    private List<DLBattleNode.Node>[] _lanes = [];

    /// <summary>Forgets everything, and makes room for so many bases and lanes.</summary>
    public void PreMake(int nexus, int lanes)
    {
        _nexus = [.. Enumerable.Repeat(new DLBattleNode.Node { tower = None, roadway = None, check = None }, nexus)];
        _lanes = [.. Enumerable.Range(0, lanes).Select(static _ => new List<DLBattleNode.Node>())];
        _towers.Clear();
        _roadways.Clear();
        _checks.Clear();
        _grouped_creatures.Clear();
        _groups.Clear();
        _boss_groups.Clear();
        _treasure_groups.Clear();
        _red_team_jungle.Clear();
        _blue_team_jungle.Clear();
    }

    public void AddNexus(int index, DLBattleNode node)
    {
        ref DLBattleNode.Node entry = ref _nexus[index]; // a wrong index fails before anything is added
        entry = AddParts(node);
    }

    /// <summary>Appends one node to a lane.</summary>
    public void AddLanes(int index, DLBattleNode node) => _lanes[index].Add(AddParts(node));

    /// <returns>Its index among the towers, -1 for no node.</returns>
    public int AddTower(DLTowerNode? node) => node != null ? Append(_towers, node.ToTower()) : None;

    public int AddRoadway(DLRoadwayNode? node) => node != null ? Append(_roadways, node.ToRoadway()) : None;

    public int AddCheck(DLCheckNode? node) => node != null ? Append(_checks, node.ToCheck()) : None;

    /// <summary>A group whose id is taken gets the next free one.</summary>
    public void AddGroupedCreatures(GroupedCreatures creatures)
    {
        creatures.group = GroupIds.Claim(_groups, creatures.group, static _ => Log.Warning("Group duplicated."));
        _grouped_creatures.Add(creatures);
    }

    public void AddBlueJungleArea(MapArea area) => AddArea(_blue_team_jungle, area, "Blue jungle area duplicated.");

    public void AddRedJungleArea(MapArea area) => AddArea(_red_team_jungle, area, "Red jungle area duplicated.");

    /// <summary>No group needs to have the id.</summary>
    public void AddBossGroup(byte id) => AddOnce(_boss_groups, id, "Boss group duplicated.");

    /// <inheritdoc cref="AddBossGroup"/>
    public void AddTreasureGroup(byte id) => AddOnce(_treasure_groups, id, "Treasure group id duplicated.");

    /// <summary>The config shares the array of bases with the builder.</summary>
    public Config Make() => new()
    {
        type = BattleModeType.Moba,
        nexus = _nexus,
        lanes = Array.ConvertAll(_lanes, static lane => new DLBattleNode.Lane { nodes = [.. lane] }),
        towers = [.. _towers],
        roadways = [.. _roadways],
        checks = [.. _checks],
        grouped_creatures = [.. _grouped_creatures],
        boss_groups = [.. _boss_groups],
        treasure_groups = [.. _treasure_groups],
        red_team_jungle = [.. _red_team_jungle],
        blue_team_jungle = [.. _blue_team_jungle],
    };

    private DLBattleNode.Node AddParts(DLBattleNode node) =>
        new() { tower = AddTower(node.tower), roadway = AddRoadway(node.roadway), check = AddCheck(node.check) };

    private static int Append<T>(List<T> list, T item)
    {
        list.Add(item);
        return list.Count - 1;
    }

    /// <summary>Appends it also when it is there already. Each of the two conversions reports the missing corners.</summary>
    private static void AddArea(List<MapAreaData> areas, MapArea area, string duplicateWarning)
    {
        if (areas.Contains(area.ToData()))
            Log.Warning(duplicateWarning);
        areas.Add(area.ToData());
    }

    private static void AddOnce(List<byte> ids, byte id, string duplicateWarning)
    {
        if (ids.Contains(id))
            Log.Warning(duplicateWarning);
        else
            ids.Add(id);
    }
}
