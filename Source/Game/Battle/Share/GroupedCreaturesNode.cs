/*
 * Turns a group placed in the scene into a GroupedCreatures record. Positions and rotations are
 * read at the moment of the call, so later moves of the transforms do not reach the record.
 */
using Engine;

namespace Game;

/// <summary>Creatures that appear together, and the places from which they are attacked.</summary>
public sealed class GroupedCreaturesNode : SceneComponent
{
    /// <summary>
    /// Only a wish: if 5 is taken and 6 is free, EMBattleModeConfigMakeContext gives the record 6.
    /// </summary>
    public byte group;
    public byte level = 1;
    public float time_to_spawn;
    public float cool_down;
    public float timeout_for_spawn;
    public float time_to_release;
    /// <summary>
    /// Must not be null, or Where throws. Of three entries whose second lacks a transform, two
    /// remain, and the third moves to index 1.
    /// </summary>
    public Creature[] creatures = [];
    public AttackPoint[] attack_points = [];

    /// <summary>Entries without a transform are left out.</summary>
    public GroupedCreatures ToGroupedCreatures() => new()
    {
        group = group,
        level = level,
        time_to_spawn = time_to_spawn,
        cool_down = cool_down,
        timeout_for_spawn = timeout_for_spawn,
        time_to_release = time_to_release,
        creatures =
        [
            .. creatures.Where(static c => c.transform != null)
                .Select(static c => new GroupedCreature { id = c.id, position = c.transform!.Position, rotation = c.transform.Rotation }),
        ],
        attack_points =
        [
            .. attack_points.Where(static p => p.transform != null).Select(static p => new GroupedAttackPoint { position = p.transform!.Position }),
        ],
    };

    public struct Creature
    {
        public int id;
        public Transform? transform;
    }

    public struct AttackPoint
    {
        public Transform? transform;
    }
}
