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
        foreach (Unit unit in battle.Units)
        {
            if (!HasBar(unit))
                continue;
            if (!_shown.TryGetValue(unit, out Bar? bar))
                _shown.Add(unit, bar = TakeBar(unit));

            // On a canvas over the screen, places in the world are pixels.
            Transform place = bar.Element.Transform;
            place.Position = camera.WorldToScreenPoint(unit.Top) with { Z = 0 };
            bar.Fill.Fill(unit.Health / unit.Kind.Health);
        }

        foreach (Unit unit in _shown.Keys)
        {
            if (!HasBar(unit))
                _done.Add(unit);
        }
        foreach (Unit unit in _done)
            PutBack(unit);
        _done.Clear();
    }

    public void Clear()
    {
        foreach (Unit unit in _shown.Keys.ToArray())
            PutBack(unit);
    }

    private static bool HasBar(Unit unit) =>
        !unit.IsDefeated && (unit.Health < unit.Kind.Health || unit is Hero or Base { CanBeStruck: true });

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
