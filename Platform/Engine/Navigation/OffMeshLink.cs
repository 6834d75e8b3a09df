/*
 * Joins two places of the ground by a polygon of its own with two corners, which a search crosses
 * like ground. Enabling, changing a setting while enabled and moved ends all lead to Connect,
 * which looks up the ground near both ends and builds the polygon anew only if something differs.
 * Disabling takes it out again.
 */
using System.Numerics;

namespace Engine.Navigation;

/// <summary>A way between two places of the ground that does not lead over it: a jump, a ladder, a door.</summary>
public sealed class OffMeshLink : SceneComponent
{
    private static readonly Vector3 Reach = new(1, 2, 1);
    private Polygon? _polygon;
    private (Vector3 Start, Vector3 End) _ends;

    /// <summary>Without one the link's own object stands for it.</summary>
    [field: Serialized]
    public Transform? StartTransform { get; set => Change(ref field, value); }

    [field: Serialized]
    public Transform? EndTransform { get; set => Change(ref field, value); }

    [field: Serialized]
    public bool Bidirectional { get; set => Change(ref field, value); } = true;

    [field: Serialized]
    public int AgentTypeId { get; set => Change(ref field, value); }

    /// <summary>0 to 31.</summary>
    [field: Serialized]
    public int Area { get; set => Change(ref field, NavMesh.CheckArea(value)); } = NavMesh.JumpArea;

    private (Vector3 Start, Vector3 End) Ends => ((StartTransform.Alive() ?? Transform).Position, (EndTransform.Alive() ?? Transform).Position);

    protected override void OnEnable()
    {
        NavWorld.Add(this);
        Connect();
    }

    protected override void OnDisable()
    {
        NavWorld.Remove(this);
        Disconnect();
    }

    internal void FollowEnds()
    {
        if (!Ends.Equals(_ends))
            Connect();
    }

    /// <summary>It leads nowhere while an end has no ground near it, or both have the same polygon.</summary>
    internal void Connect()
    {
        // Stored even if no ground is found below, so FollowEnds tries again only once an end has
        // moved.
        _ends = Ends;
        var filter = new NavMeshQueryFilter(NavMesh.AllAreas, AgentTypeId);
        Spot start = NavWorld.Map(_ends.Start, Reach, filter), end = NavWorld.Map(_ends.End, Reach, filter);
        if (Joins(start, end))
            return; // paths over it stay valid
        Disconnect();
        if (start.Polygon is null || end.Polygon is null || start.Polygon == end.Polygon)
            return;

        // Corner 0 belongs to neighbour 0 and corner 1 to neighbour 1; Joins and the search rely
        // on this order.
        _polygon = new Polygon([start.Position, end.Position], Area, AgentTypeId);
        (_polygon.Neighbours[0], _polygon.Neighbours[1]) = (start.Polygon, end.Polygon);
        (start.Polygon.Links ??= []).Add(_polygon);
        // Both neighbours are set in any case. A link is one-way only because the ground at its
        // end does not list it, so no search enters there.
        if (Bidirectional)
            (end.Polygon.Links ??= []).Add(_polygon);
        NavWorld.Add(_polygon);
    }

    private bool Joins(Spot start, Spot end) => _polygon is { } link && link.Area == Area
        && start == new Spot(link.Neighbours[0], link.Corners[0]) && end == new Spot(link.Neighbours[1], link.Corners[1])
        && Bidirectional == (end.Polygon!.Links?.Contains(link) ?? false);

    /// <summary>
    /// The ground must drop the link as well, or searches would still enter it. Where a one-way
    /// link is not listed, Remove does nothing.
    /// </summary>
    private void Disconnect()
    {
        if (_polygon is null)
            return;
        foreach (Polygon? ground in _polygon.Neighbours)
            ground!.Links?.Remove(_polygon);
        NavWorld.Remove(_polygon);
        _polygon = null;
    }

    /// <summary>
    /// Stores first, because Connect reads the properties.
    /// </summary>
    private void Change<T>(ref T setting, T value)
    {
        setting = value;
        if (HasEnabled)
            Connect();
    }
}
