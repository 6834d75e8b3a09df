using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk;

/// <summary>
/// A hit of the user interface as it crosses. The script gets the object's pointer and gives its handle; the
/// raycaster stays here.
/// </summary>
public struct RaycastResultData : IStreamWR
{
    private RaycastResult _source;

    public static implicit operator RaycastResultData(RaycastResult source) => new() { _source = source };

    public static implicit operator RaycastResult(RaycastResultData data) => data._source;

    /// <summary>72 bytes. The object must have its twin by now: asking for one here would break the message.</summary>
    public readonly void Write(MemoryStore store)
    {
        store.Write(_source.GameObject.ToNativePointer());
        store.Write(_source.Distance);
        store.Write(_source.Index);
        store.Write(_source.Depth);
        store.Write(_source.SortingGroupId);
        store.Write(_source.SortingGroupOrder);
        store.Write(_source.SortingLayer);
        store.Write(_source.SortingOrder);
        store.Write(_source.WorldPosition);
        store.Write(_source.WorldNormal);
        store.Write(_source.ScreenPosition);
        store.Write(_source.DisplayIndex);
    }

    public void Read(MemoryStore store) => _source = new RaycastResult
    {
        GameObject = store.ReadUnityObject<GameObject>(),
        Distance = store.Read<float>(),
        Index = store.Read<float>(),
        Depth = store.Read<int>(),
        SortingGroupId = store.Read<int>(),
        SortingGroupOrder = store.Read<int>(),
        SortingLayer = store.Read<int>(),
        SortingOrder = store.Read<int>(),
        WorldPosition = store.Read<Vector3>(),
        WorldNormal = store.Read<Vector3>(),
        ScreenPosition = store.Read<Vector2>(),
        DisplayIndex = store.Read<int>(),
    };
}
