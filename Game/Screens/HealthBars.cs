using System.Numerics;
using Game.Battle;
using Game.Calls;
using Game.World;

namespace Game.Screens;

/// <summary>A bar above the hero, every unit that is hurt and a base that has lost its tower. Bars are taken from a store and go back to it.</summary>
internal sealed class HealthBars(SceneObject canvas, Camera camera)
{
    private readonly Dictionary<Unit, Bar> _shown = [];
    private readonly Stack<Bar> _free = new();
    private readonly List<Unit> _done = [];

    private sealed record Bar(SceneObject Element, Picture Fill);

    public void Update(Battle.Battle battle)
    {
        Show(battle.UnitsOf(Team.Blue));
        Show(battle.UnitsOf(Team.Red));
        foreach (Unit unit in _shown.Keys)
        {
            if (!HasBar(unit))
                _done.Add(unit);
        }
        foreach (Unit unit in _done)
            PutBack(unit);
        _done.Clear();
    }

    /// <summary>The store goes too: it is as large as the fiercest moment has made it.</summary>
    public void Clear()
    {
        foreach (Bar bar in _shown.Values.Concat(_free))
            bar.Element.Destroy();
        _shown.Clear();
        _free.Clear();
    }

    private static bool HasBar(Unit unit) =>
        !unit.IsDefeated && (unit.Health < unit.Kind.Health || unit is Hero or Base { CanBeStruck: true });

    private void Show(ReadOnlySpan<Unit> units)
    {
        foreach (Unit unit in units)
        {
            if (!HasBar(unit))
                continue;
            if (!_shown.TryGetValue(unit, out Bar? bar))
                _shown.Add(unit, bar = TakeBar(unit));
            bar.Element.HangAt(unit.Top, camera);
            bar.Fill.Fill(unit.Health / unit.Kind.Health);
        }
    }

    private Bar TakeBar(Unit unit)
    {
        if (!_free.TryPop(out Bar? bar))
        {
            SceneObject element = Template.Copy("Ui/HealthBar");
            element.SetParent(canvas);
            bar = new Bar(element, new Picture(element.Child("Fill")));
        }
        bar.Fill.Tint(unit is Hero ? new Vector4(0.45f, 0.9f, 0.4f, 1) : unit.Team == Team.Blue ? new Vector4(0.35f, 0.65f, 1, 1) : new Vector4(1, 0.42f, 0.36f, 1));
        bar.Element.SetActive(true);
        return bar;
    }

    private void PutBack(Unit unit)
    {
        if (!_shown.Remove(unit, out Bar? bar))
            return;
        bar.Element.SetActive(false);
        _free.Push(bar);
    }
}
