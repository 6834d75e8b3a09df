using System.Numerics;
using Game.Calls;
using Game.Client;
using Tulk;

namespace Game.World;

/// <summary>The script's side of a scene object.</summary>
internal sealed class SceneObject(int handle)
{
    private const int TriggerEnterAndExit = 1 << 10 | 1 << 12;
    private const int PointerDown = 1 << 4;
    private readonly List<Component> _components = [];
    private int _id;

    public int Handle { get; } = handle;

    /// <summary>The host has destroyed the object: calls about it find nothing any more.</summary>
    public bool IsGone { get; private set; }

    public Transform Transform => new(_id != 0 ? _id : _id = Call.To(MethodSigCS.GO_GetInstanceID).With(Handle).Send().Read<int>());

    /// <summary>Told the object whose collider came into a trigger of this one.</summary>
    public Action<SceneObject>? Entered { get; private set; }

    public Action<SceneObject>? Left { get; private set; }

    public Action? Pressed { get; private set; }

    public SceneObject Child(string path) =>
        Objects.Find<SceneObject>(Call.To(MethodSigCS.Transform_Find).With(Handle).With(path).Send().Read<long>())
        ?? throw new InvalidOperationException($"The template has no part '{path}'.");

    public Component Get(ComponentType type)
    {
        MessageReader answer = Call.To(MethodSigCS.Component_TryGet).With(Handle).With(type.Handle).Send();
        int component = answer.Read<int>();
        return component != 0 ? Own(component) : throw new InvalidOperationException($"The object has no {type.Name}.");
    }

    public void SetActive(bool active) => Call.To(MethodSigCS.GO_SetEnable).With(Handle).With(active).Send();

    public void SetLayer(int layer) => Call.To(MethodSigCS.GO_SetLayer).With(Handle).WithCompact(layer).Send();

    public void SetParent(SceneObject parent) =>
        Call.To(MethodSigCS.Transform_SetParent).With(Handle).With(parent.Handle).With(false).Send();

    /// <param name="heading">Radians about the vertical; 0 looks along z.</param>
    public void Place(Vector3 position, float heading)
    {
        Transform transform = Transform;
        transform.Pose = (position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading));
    }

    public void WatchTrigger(Action<SceneObject> entered, Action<SceneObject> left)
    {
        Call.To(MethodSigCS.GO_EventChanged).With(Handle).With(0).With(TriggerEnterAndExit).Send();
        (Entered, Left) = (entered, left);
    }

    /// <summary>For elements of a canvas.</summary>
    public void OnPress(Action pressed)
    {
        Call.To(MethodSigCS.GO_UIEventChanged).With(Handle).With(0).With(PointerDown).Send();
        Pressed = pressed;
    }

    public void KeepOverScenes() => Call.To(MethodSigCS.GO_DontDestroyOnLoad).With(Handle).Send();

    public void Destroy()
    {
        if (!IsGone)
            Call.To(MethodSigCS.GO_Destroy).With(Handle).Send();
    }

    internal Component Own(int component)
    {
        var owned = new Component(component, this);
        _components.Add(owned);
        return owned;
    }

    /// <summary>The system keeps the handles of components until they are given back, also when their object has gone.</summary>
    internal void End()
    {
        IsGone = true;
        foreach (Component component in _components)
            Call.To(MethodSigCS.ObjectFreeWrapper).With(component.Handle).Send();
        _components.Clear();
    }
}

/// <summary>The script's side of a component.</summary>
internal sealed record Component(int Handle, SceneObject Owner);
