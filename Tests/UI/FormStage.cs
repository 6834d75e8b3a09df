using Engine;

namespace Tests.UI;

/// <summary>The form of the content, which has one of every control, with a person before it.</summary>
internal sealed class FormStage : IDisposable
{
    private readonly AssetHandle<GameObject> _template = AssetSystem.LoadNow<GameObject>("Templates/Form");

    internal FormStage()
    {
        Person = new WidgetStage(EngineObject.Instantiate(_template.Result.Alive() ?? throw _template.Error!));
        Person.Run(2);
    }

    internal WidgetStage Person { get; }

    internal GameObject Template => _template.Result!;

    public void Dispose()
    {
        Person.Dispose();
        _template.Release();
    }

    /// <summary>The first component of a kind at or below the object of a name.</summary>
    internal T Find<T>(string name) where T : Component
    {
        List<Transform> all = [];
        Person.Canvas.GetComponentsInChildren(all);
        return all.First(part => part.Name == name).GameObject.GetComponentInChildren<T>()!;
    }
}
