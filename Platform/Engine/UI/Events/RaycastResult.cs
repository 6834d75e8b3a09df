using System.Numerics;

namespace Engine.UI;

/// <summary>An object under a pointer.</summary>
public struct RaycastResult
{
    public GameObject? GameObject;
    public BaseRaycaster? Raycaster;
    public float Distance;

    /// <summary>The number of the hit in its raycaster's list.</summary>
    public float Index;

    /// <summary>The graphic's depth in its canvas.</summary>
    public int Depth;
    public int SortingGroupId;
    public int SortingGroupOrder;
    public int SortingLayer;
    public int SortingOrder;
    public Vector3 WorldPosition;
    public Vector3 WorldNormal;
    public Vector2 ScreenPosition;
    public int DisplayIndex;
}
