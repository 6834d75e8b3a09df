/*
 * Checks how maps built from scene components are flattened into the plain configs of the battle
 * modes. SceneFile builds a scene from JSON, in which "#x" points to the object or component under
 * "$id" x, and records the log; a builder is then prepared with PreMake, fed from the components,
 * and asked for its config by Make. Expected warnings and errors are compared as whole lists in
 * several tests, so an extra message fails them too. The scene is disposed at the end of a test.
 */
using System.Numerics;
using Engine;
using Game;
using Game.DL;
using Game.EM;
using Game.NewerGuide2;
using Xunit;
using static Tests.Animations.Puppet;
using static Tests.SceneComponents.SceneFile;

namespace Tests.SceneComponents;

public sealed class BattleMapTests
{
    // The map stands at x = 100, so that a local position cannot pass for one of the world.
    private const string LaneMap = """
        { "name": "Map", "position": [100, 0, 0], "components": [ { "class": "BattleModeImpl_DL" }, { "class": "MapRecords",
            "Births": { "birth_points": [ { "transform": "#b", "rope_way_index": 2 }, { "rope_way_index": 3 }, { "transform": "#a" } ] },
            "Areas": [ { "Bounds": [ "#a", "#b", "#c" ] }, { "Bounds": [ "#c", null ] } ] } ],
          "children": [
            { "name": "Base", "$id": "base", "position": [-9, 0, 0], "components": [ { "class": "DLBattleNode", "tower": "#base" },
              { "class": "DLTowerNode", "team": "Team1", "number": 9, "data": [ { "monster_id": 70 }, { "monster_id": 71, "transform": "#base" } ] } ] },
            { "name": "A", "$id": "a", "position": [1, 5, 2], "components": [
              { "class": "DLBattleNode", "next": "#b", "roadway": "#a" }, { "class": "DLRoadwayNode" } ] },
            { "name": "B", "$id": "b", "position": [3, 0, 4], "rotation": [0, 90, 0], "components": [
              { "class": "DLBattleNode", "next": "#c", "tower": "#b", "roadway": "#b", "check": "#b" }, { "class": "DLRoadwayNode" },
              { "class": "DLTowerNode", "number": 1, "data": [ { "monster_id": 7, "transform": "#b", "c_nm_prefab_uuid": "whole", "d_nm_prefab_uuid": "ruin" } ] },
              { "class": "DLCheckNode", "candidates": [ null, "#c" ], "tower": 1, "side": "Team0" } ] },
            { "name": "C", "$id": "c", "position": [5, 0, 6], "components": [ { "class": "DLBattleNode", "check": "#c" }, { "class": "DLCheckNode" } ] } ] }
        """;

    /// <summary>
    /// The root doubles its children, so a local (1, 0, 2) lies at (102, 0, 4) in the world. All
    /// three creature groups claim number 5, and the lists have gaps and one circle more than there
    /// are durations.
    /// </summary>
    private const string CircleMap = """
        { "name": "Map", "position": [100, 0, 0], "scale": [2, 2, 2], "components": [ { "class": "BattleModeImpl_EM" }, { "class": "MapRecords",
            "Rounds": { "roundNumber": 5 },
            "Circle": { "circles": [ "#wide", "#camp", null ], "fx_prefab_uuid": "ring", "damage_per_second": 12, "durations": [
              { "duration_for_stay_still": 30, "duration_for_collapsion": 10 }, { "duration_for_stay_still": 20 } ] },
            "Groups": [ "#camp", null, "#second", "#third" ], "Bonuses": [ "#wide", null, "#camp" ] } ],
          "children": [
            { "$id": "wide", "position": [1, 0, 2], "scale": [1, 3, 2], "components": [ { "class": "LimitBonusNode", "id": 1, "time_to_spawn": 8, "cool_down": 9 } ] },
            { "$id": "spot", "name": "Spot", "position": [5, 0, 0], "rotation": [0, 45, 0] },
            { "$id": "camp", "components": [ { "class": "LimitBonusNode", "id": 2, "point": "#spot" },
              { "class": "GroupedCreaturesNode", "group": 5, "level": 2, "time_to_spawn": 1, "cool_down": 2, "timeout_for_spawn": 3, "time_to_release": 4,
                "creatures": [ { "id": 40 }, { "id": 41, "transform": "#spot" } ], "attack_points": [ { "transform": "#wide" }, { } ] } ] },
            { "$id": "second", "components": [ { "class": "GroupedCreaturesNode", "group": 5 } ] },
            { "$id": "third", "components": [ { "class": "GroupedCreaturesNode", "group": 5 } ] } ] }
        """;

    [Fact]
    public void A_lane_map_is_flattened()
    {
        using var scene = new SceneFile(LaneMap);
        MapArea[] areas = Get<MapRecords>("Map").Areas;
        var builder = new DLBattleModeConfigMakeContext();
        for (int round = 0; round < 2; round++) // nothing of the first may be left in the second
        {
            scene.Log.Clear();
            // Makes room for two nexuses and two lanes, which is why index 2 is refused below.
            builder.PreMake(2, 2);
            // Follows next from A through B to C and fills lane 1; lane 0 stays empty but not
            // null.
            Assert.True(Get<DLBattleNode>("A").MakeLanes(builder, 1));
            // Runs after the lanes, so the tower of Base gets index 1 behind that of B.
            Assert.True(Get<DLBattleNode>("Base").MakeNexus(builder, 1));
            Assert.Throws<IndexOutOfRangeException>(() => builder.AddNexus(2, Get<DLBattleNode>("B")));
            // The second 255 looks for a free number by counting up: 255 is taken, the count wraps
            // to 0, also taken, and ends at 1. That makes two warnings. Bosses and treasures are
            // treated otherwise: a repeated number is dropped with one warning.
            Array.ForEach<byte>([255, 0, 255], id => builder.AddGroupedCreatures(new GroupedCreatures { group = id }));
            Array.ForEach<byte>([9, 4, 4], builder.AddBossGroup);
            Array.ForEach<byte>([8, 8, 1], builder.AddTreasureGroup);
            // The same area twice gives a warning, yet both entries are kept.
            builder.AddBlueJungleArea(areas[0]);
            builder.AddBlueJungleArea(areas[0]);
            builder.AddRedJungleArea(areas[1]);
        }
        DLBattleModeConfigMakeContext.Config config = builder.Make();

        // A node holds indices into the flat lists of towers, roadways and checks, with -1 for
        // none.
        static (int, int, int) Indices(DLBattleNode.Node node) => (node.tower, node.roadway, node.check);
        Assert.Equal(BattleModeType.Moba, config.type);
        Assert.Equal([(-1, -1, -1), (1, -1, -1)], config.nexus!.Select(Indices));
        Assert.Empty(config.lanes![0].nodes);
        // A has the first roadway; B has the first tower, the second roadway and the first check;
        // C has the second check.
        Assert.Equal([(-1, 0, -1), (0, 1, 0), (-1, -1, 1)], config.lanes[1].nodes.Select(Indices));
        Assert.Equal([new(101, 5, 2), new(103, 0, 4)], config.roadways!.Select(roadway => roadway.position));

        Assert.Equal([(DLTowerNode.TeamType.Team0, 1), (DLTowerNode.TeamType.Team1, 9)], config.towers!.Select(tower => (tower.team, (int)tower.number)));
        // An entry without a transform stays in the list at zero with no rotation, and is reported
        // as an error; it does not take the place of its tower.
        Assert.Equal([(7, new(103, 0, 4), "whole", "ruin"), (70, Vector3.Zero, null, null), (71, new(91, 0, 0), null, null)],
            config.towers!.SelectMany(tower => tower.data).Select(data => (data.monster_id, data.position, data.c_nm_prefab_uuid, data.d_nm_prefab_uuid)));
        AssertTurned(Turn(y: 90), config.towers![0].data[0].rotation);
        AssertTurned(Quaternion.Identity, config.towers[1].data[0].rotation);

        // The check node of C names neither tower nor side and so shows the defaults, 255 and
        // Neutral.
        Assert.Equal([(new(103, 0, 4), 1, DLCheckNode.TeamType.Team0), (new(105, 0, 6), 255, DLCheckNode.TeamType.Neutral)],
            config.checks!.Select(check => (check.position, (int)check.tower, check.side)));
        // The candidates in the scene are null and C. The result is B's own position and C's, so
        // the empty slot does not become a zero point.
        Assert.Equal([new(103, 0, 4), new(105, 0, 6)], config.checks![0].candidates);

        Assert.Equal([255, 0, 1], config.grouped_creatures!.Select(creatures => (int)creatures.group));
        Assert.Equal([9, 4], config.boss_groups);
        Assert.Equal([8, 1], config.treasure_groups);
        Assert.Equal(2, config.blue_team_jungle!.Length);
        // Corners are the world's x and z; the height of A, 5, is dropped.
        Assert.Equal([new(101, 2), new(103, 4), new(105, 6)], config.blue_team_jungle[1].bounds!);
        // A missing corner becomes zero instead of vanishing, so the corners after it would keep
        // their index.
        Assert.Equal([new(105, 6), Vector2.Zero], Assert.Single(config.red_team_jungle!).bounds!);
        Assert.Equal(["Group duplicated.", "Group duplicated.", "Boss group duplicated.", "Treasure group id duplicated.", "Blue jungle area duplicated."],
            scene.Warnings);
        Assert.Equal(["Base (DLTowerNode) data[0] has no transform.", "MapArea Bounds[1] is null.", "MapArea Bounds[1] is null."], scene.Log.Errors);
    }

    [Fact]
    public void A_chain_that_loops_ends_with_one_error()
    {
        using var scene = new SceneFile(LaneMap);
        // The walk is now A, B, C and B again. It stops at the second B, which is why three nodes
        // remain and the error names B.
        Get<DLBattleNode>("C").next = Get<DLBattleNode>("B");
        var builder = new DLBattleModeConfigMakeContext();
        builder.PreMake(0, 1);
        Get<DLBattleNode>("A").MakeLanes(builder, 0);
        Assert.Equal(3, builder.Make().lanes![0].nodes.Length);
        Assert.Equal(["Loop Node Detected:B (DLBattleNode)"], scene.Log.Errors);
    }

    [Fact]
    public void A_birth_point_without_a_transform_keeps_its_place()
    {
        using var scene = new SceneFile(LaneMap);
        // Destroyed at once, so that the third birth point refers to an object that is gone when
        // ToData runs. It is treated like the second, which never had a transform: zero position,
        // its place kept, one error for each.
        EngineObject.DestroyImmediate(GameObject.Find("A"));
        TRS[] births = Get<MapRecords>("Map").Births.ToData();
        Assert.Equal([(new(103, 0, 4), 2), (Vector3.Zero, 3), (Vector3.Zero, 0)], births.Select(birth => (birth.pos, birth.rope_way_index)));
        AssertTurned(Turn(y: 90), births[0].rot);
        Assert.Equal(2, scene.Log.Errors.Count());
    }

    [Fact]
    public void A_circle_map_is_collected()
    {
        using var scene = new SceneFile(CircleMap);
        var map = Get<MapRecords>("Map");
        var builder = new EMBattleModeConfigMakeContext();
        // Set before PreMake, which must not reset it: the settings are still the same object
        // after the second PreMake below.
        builder.SetEMSetting(map.Rounds);
        builder.PreMake();
        // Treasure groups are checked against the creature groups, so those have to be added
        // first; this call logs an error and adds nothing.
        builder.AddTreasureGroups([5]); // too early
        builder.AddCircles(map.Circle);
        builder.AddGroupedCreatures(map.Groups);
        // The numbers are those found taken: the second group meets 5 and becomes 6, the third
        // meets 5 and 6 and becomes 7. The null between them is skipped and uses up no number.
        Assert.Equal(["5.", "5.", "6."], scene.Warnings.Select(warning => warning[^2..]));
        // 7 and 5 exist by now, the repeated 7 is dropped with a warning, and 8 is left out
        // because no group has it.
        builder.AddTreasureGroups([7, 5, 7, 8]);
        builder.AddLimitBonuses(map.Bonuses);
        EMBattleModeConfigMakeContext.Config config = builder.Make();

        // The builder is used again before the first config is checked, so that config must not
        // share lists with it. Null inputs and circles that were never added give empty arrays,
        // not null.
        builder.PreMake();
        builder.AddGroupedCreatures(null);
        builder.AddTreasureGroups(null);
        builder.AddLimitBonuses(null);
        EMBattleModeConfigMakeContext.Config empty = builder.Make();
        Assert.Equal((0, 0, 0, 0, 0f), (empty.circles.circles!.Length, empty.grouped_creatures!.Length, empty.treasure_groups!.Length,
            empty.limit_bonuses!.Length, empty.circles.damage_time_step));
        Assert.Same(map.Rounds, empty.settings);

        Assert.Equal((BattleModeType.EliminationMatch, 5), (config.type, config.settings!.roundNumber));
        // The radius is half the world scale in y, here also the largest: 2 * 3 / 2 = 3 for the
        // first and 2 / 2 = 1 for the camp. The third circle falls away, as there are two
        // durations.
        Assert.Equal([(new(102, 0, 4), 3), (new(100, 0, 0), 1)], config.circles.circles!.Select(circle => (circle.center, circle.radius)));
        Assert.Equal([(30, 10), (20, 0)], config.circles.durations!.Select(times => (times.duration_for_stay_still, times.duration_for_collapsion)));
        Assert.Equal(("ring", 12f, 1f), (config.circles.fx_prefab_uuid, config.circles.damage_per_second, config.circles.damage_time_step));

        Assert.Equal([5, 6, 7], config.grouped_creatures!.Select(creatures => (int)creatures.group));
        GroupedCreatures camp = config.grouped_creatures![0];
        Assert.Equal([2, 1, 2, 3, 4], new[] { camp.level, camp.time_to_spawn, camp.cool_down, camp.timeout_for_spawn, camp.time_to_release });
        // Creature 40 has no transform and is left out, unlike the tower data of a lane map, which
        // keeps such entries. Creature 41 stands on the spot, at 100 + 2 * 5 = 110. The empty
        // attack point is left out too.
        Assert.Equal((41, new Vector3(110, 0, 0)), (Assert.Single(camp.creatures).id, camp.creatures[0].position));
        AssertTurned(Turn(y: 45), camp.creatures[0].rotation);
        Assert.Equal(new Vector3(102, 0, 4), Assert.Single(camp.attack_points).position);

        // The first bonus has no point and lies where its node is; the second takes position and
        // rotation from the spot.
        Assert.Equal([(1, 8, 9, new(102, 0, 4)), (2, 0, 0, new(110, 0, 0))],
            config.limit_bonuses!.Select(bonus => (bonus.id, bonus.time_to_spawn, bonus.cool_down, bonus.position)));
        AssertTurned(Turn(y: 45), config.limit_bonuses![1].rotation);
        Assert.Equal([7, 5], config.treasure_groups);
        // The three warnings before it belong to the creature groups.
        Assert.Equal("EMBattleModeConfigMakeContext::AddTreasureGroups :  Treasure group id duplicated. Group = 7.", Assert.Single(scene.Warnings[3..]));
        Assert.Equal(Enumerable.Repeat("EMBattleModeConfigMakeContext::AddTreasureGroups : There is no group information.", 2), scene.Log.Errors);
    }

    [Fact]
    public void Circles_are_usable_when_there_are_some_and_none_is_missing()
    {
        using var scene = new SceneFile(CircleMap);
        EMCircle circle = Get<MapRecords>("Map").Circle;
        Assert.False(circle.Justify()); // the third, which has no durations
        circle.circles = circle.circles[..2];
        Assert.True(circle.Justify());
        circle.circles[0] = null;
        // A null inside the range keeps its place as a default circle, so the later ones still
        // match their durations.
        Assert.Equal(default, circle.ToCircles().circles![0]);
        circle.durations = [];
        Assert.False(circle.Justify());
        // The messages say that a reference is missing and that the number of configured entries
        // must not be zero.
        Assert.Equal(["Circle 缺少引用.", "Circle 配置数量不能为零."], scene.Log.Errors);
    }

    [Fact]
    public void When_all_ids_are_taken_a_group_keeps_its_own()
    {
        using var log = new LogCapture();
        var builder = new DLBattleModeConfigMakeContext();
        // The first 256 use up all values of a byte without a message. The last 17 then tries 17
        // to 255 and 0 to 16, one warning for each, and comes back to where it began.
        foreach (int id in Enumerable.Range(0, 256).Append(17))
            builder.AddGroupedCreatures(new GroupedCreatures { group = (byte)id });
        Assert.Equal((17, 256), (builder.Make().grouped_creatures![256].group, log.Lines.Count));
    }

    [Fact]
    public void Areas_are_equal_within_a_tolerance_and_hashed_exactly()
    {
        // Called with nothing, params gives an empty array; called with null, it gives null
        // bounds. The two cases are told apart below.
        static MapAreaData Area(params Vector2[]? corners) => new() { bounds = corners };
        MapAreaData area = Area(Vector2.Zero, Vector2.One), near = Area(new(1e-6f, 0), Vector2.One);
        Assert.All([(area, near), (Area(), Area()), (Area(null), Area(null))], pair => Assert.True(pair.Item1.Equals((object)pair.Item2)));
        // A difference of 1e-4 is beyond the tolerance while 1e-6 is within it, and NaN is not
        // close to anything.
        Assert.All([Area(new(1e-4f, 0), Vector2.One), Area(new(float.NaN, 0), Vector2.One), Area(Vector2.Zero), Area(null), null, new object()],
            other => Assert.False(area.Equals(other)));

        Assert.NotEqual(area.GetHashCode(), near.GetHashCode());
        Assert.Equal(0, Area(null).GetHashCode());
        // Starts at 17 and multiplies by 31 before adding each corner. A corner is the hash of x
        // combined by exclusive or with that of y shifted left by 2. The first adds 0, since -0
        // and 0 both hash to 0; in the second NaN hashes to 0x7F800000 and 1 to 0x3F800000.
        Assert.Equal(unchecked(17 * 31 * 31 + (0x7F800000 ^ 0x3F800000 << 2)), Area(new(-0f, 0), new(float.NaN, 1)).GetHashCode());
    }

    [Fact]
    public void The_other_modes_can_be_written_in_a_scene()
    {
        using var scene = new SceneFile("""
            { "name": "Map", "$id": "map", "components": [ { "class": "DMZoneInfo" }, { "class": "Guide2WallConfig", "config": { "round2EndStep": 4 } },
              { "class": "MapRecords",
                "Dominate": { "red_base_point": { "position": [1, 2, 3], "radius": 4 }, "zoneInfos": [ "#map" ], "zones": [ { } ] },
                "Opponent": { "round2Info": { "TeamType": "Neutral", "steps": [ { "step": 3 } ], "monsterBehaviours": { "decisions": [ 4000000000 ] } } } } ] }
            """);
        MapRecords map = EngineObject.Instantiate(Get<MapRecords>("Map")); // a copy keeps only what is stored
        // The reference to the zone inside the map now leads to the component of the copy, not to
        // that of the source.
        Assert.Same(map.GetComponent<DMZoneInfo>(), Assert.Single(map.Dominate.zoneInfos!));
        Assert.Equal((new Vector3(1, 2, 3), 4f), (map.Dominate.red_base_point!.Clone().position, map.Dominate.red_base_point.Clone().radius));
        RoundInfo round = map.Opponent.round2Info;
        // 4000000000 does not fit a signed 32-bit number, so it shows that decisions hold larger
        // ones. The -1 is the default of a field the scene leaves out.
        Assert.Equal((3, 4_000_000_000, -1), (round.steps![0].step, round.monsterBehaviours!.decisions![0], round.finishStepAfterDead));
        Assert.Equal(4, map.GetComponent<Guide2WallConfig>()!.config.round2EndStep);
    }
}

/// <summary>Holds the records of a map that are no components.</summary>
internal sealed class MapRecords : SceneComponent
{
    /// <summary>
    /// The names must match the keys in the JSON. The initial values stand wherever a scene leaves
    /// a key out, so the tests need no null checks for whole records.
    /// </summary>
    public BirthPoint Births = new();
    public MapArea[] Areas = [];
    public EMCircle Circle = new();
    public EMBattleSettings Rounds = new();
    public GroupedCreaturesNode?[] Groups = [];
    public LimitBonusNode?[] Bonuses = [];
    public DMSetting Dominate = new();
    public NPCConfigs Opponent = new();
}
