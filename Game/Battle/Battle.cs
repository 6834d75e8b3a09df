/*
 * Runs one battle and owns its units, shots, effects and score. Update counts the time, sends
 * waves, lets the units of both teams act, takes away those that are gone and then updates the
 * shots. A defeat comes in through OnDefeated, which scores it and, for a base, sets Winner. From
 * then on no waves come and a defeated hero does not return, but units and shots go on. The number
 * of a team is the index into the unit lists, Bases and Score.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Game.World;

namespace Game.Battle;

/// <summary>One game from the first wave to the fall of a base.</summary>
internal sealed class Battle
{
    private const float WavePause = 13;
    private const int RedGrowsEvery = 7; // waves
    private static readonly string[] s_templates =
    [
        "Templates/SoldierBlue", "Templates/SoldierRed", "Templates/HeroBlue", "Templates/TowerBlue", "Templates/TowerRed",
        "Templates/BaseBlue", "Templates/BaseRed", "Effects/ShotBlue", "Effects/ShotRed", "Effects/Sparks", "Effects/Smoke", "Effects/Mark",
        Soundscape.Key,
    ];

    private readonly Random _random;
    private readonly GameOptions _options;
    private readonly List<Unit>[] _units = [[], []];
    private float _untilWave = 1.5f;
    private int _waves;
    private Base? _fallen;

    public Battle(GameOptions options, Ground ground)
    {
        Ground = ground;
        _options = options;
        // Used only for the sideways scatter of the soldiers in SendWave.
        _random = new Random(options.Seed);
        foreach (Team team in Enum.GetValues<Team>())
        {
            // A team starts on the side opposite to its direction, with the tower 12.5 from the
            // middle and the base 28. The tower is made first because the base takes it as its
            // guard.
            float side = -team.Direction();
            var tower = new Tower(this, team, new Vector2(side * 12.5f, 3.4f));
            Add(tower);
            Add(Bases[(int)team] = new Base(this, team, new Vector2(side * 28, 0), tower));
        }
        Hero = new Hero(this);
        Add(Hero);
    }

    public Ground Ground { get; }

    public Hero Hero { get; }

    public Base[] Bases { get; } = new Base[2];

    public Shots Shots { get; } = new();

    public Effects Effects { get; } = new();

    /// <summary>Leads from what the engine names back to who it is.</summary>
    public Dictionary<SceneObject, Unit> UnitOf { get; } = [];

    /// <summary>Null while the battle goes on.</summary>
    public Team? Winner { get; private set; }

    /// <summary>What the player wants to see: his hero, and at the end the base that falls.</summary>
    public Vector2 Focus => _fallen?.Place ?? Hero.Place;

    /// <summary>Enemies that blue has struck down, and red.</summary>
    public int[] Score { get; } = new int[2];

    /// <summary>From the start to the fall of a base.</summary>
    public float Seconds { get; private set; }

    public float SecondsSinceEnd { get; private set; }

    public static void LoadTemplates() => Template.Load(s_templates);

    public ReadOnlySpan<Unit> UnitsOf(Team team) => CollectionsMarshal.AsSpan(_units[(int)team]);

    public void Update(float seconds)
    {
        if (Winner == null)
        {
            Seconds += seconds;
            _untilWave -= seconds;
            if (_untilWave <= 0)
                SendWave();
            Hero.Wait(seconds);
        }
        else
        {
            SecondsSinceEnd += seconds;
        }
        foreach (List<Unit> team in _units)
        {
            for (int i = 0; i < team.Count; i++)
                team[i].Update(seconds);
            // Backwards, so that RemoveAt does not shift a unit that has not been looked at yet.
            for (int i = team.Count - 1; i >= 0; i--)
            {
                // The hero stays in the list even when he is gone, because Wait brings the same
                // object back.
                if (!team[i].IsGone || team[i] == Hero)
                    continue;
                team[i].Remove();
                team.RemoveAt(i);
            }
        }
        Shots.Update(Effects, seconds);
    }

    /// <summary>The nearest unit of a team that can be struck, measured from its edge.</summary>
    public Unit? FindNearest(Team team, Vector2 place, float distance)
    {
        Unit? nearest = null;
        foreach (Unit unit in _units[(int)team])
        {
            float apart = Vector2.Distance(unit.Place, place) - unit.Kind.Radius;
            // The limit shrinks to the best found so far. With a limit of 4, a tower of radius
            // 1.25 whose centre is 5 away counts as 3.75 and is taken; the next unit must then be
            // within 3.75. Of two equally near, the later in the list wins.
            if (apart > distance || !unit.CanBeStruck)
                continue;
            (nearest, distance) = (unit, apart);
        }
        return nearest;
    }

    public void OnDefeated(Unit unit)
    {
        Score[(int)unit.Team.Other()]++;
        // Only the first base to fall decides the battle. A later one still scores but changes
        // neither the winner nor the focus.
        if (unit is not Base fallen || Winner != null)
            return;
        _fallen = fallen;
        Winner = unit.Team.Other();
    }

    /// <summary>Takes everything away, for the next battle.</summary>
    public void Clear()
    {
        // The lists, the score and the winner stay as they are, so the next battle needs a new
        // Battle.
        foreach (List<Unit> team in _units)
            team.ForEach(static unit => unit.Remove());
        Shots.Clear();
        Effects.Clear();
    }

    private void Add(Unit unit) => _units[(int)unit.Team].Add(unit);

    private void SendWave()
    {
        _untilWave = WavePause;
        _waves++;
        foreach (Team team in Enum.GetValues<Team>())
        {
            // Whole division: red gets no extra soldier in waves 1 to 6, one in waves 7 to 13 and
            // two from wave 14. Blue stays at the wave size.
            int count = _options.WaveSize + (team == Team.Red ? _waves / RedGrowsEvery : 0);
            for (int i = 0; i < count; i++)
            {
                // Rows of four, each 1.1 further back, with tracks at -1.35, -0.45, 0.45 and 1.35
                // plus a scatter below 0.3. Soldier 5 stands in the second row, 24.6 from the
                // middle, on a track from -0.45 to -0.15.
                float row = i / 4 * 1.1f, track = (i % 4 - 1.5f) * 0.9f + _random.NextSingle() * 0.3f;
                Add(new Minion(this, team, new Vector2(-team.Direction() * (23.5f + row), track)));
            }
        }
    }
}
