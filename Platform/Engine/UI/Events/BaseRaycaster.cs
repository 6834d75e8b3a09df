namespace Engine.UI;

/// <summary>Finds the objects under a pointer. Enabled raycasters are asked by every event system.</summary>
public abstract class BaseRaycaster : UIComponent
{
    private static readonly List<BaseRaycaster> EnabledOnes = [];

    /// <summary>In order of enabling.</summary>
    internal static List<BaseRaycaster> All => EnabledOnes;

    /// <summary>The camera that turns screen points into rays; null for what lies on the screen itself.</summary>
    public abstract Camera? EventCamera { get; }

    public virtual int SortOrderPriority => int.MinValue;

    public virtual int RenderOrderPriority => int.MinValue;

    /// <summary>Hits on one surface lie over one another as their depths say, whichever raycaster found them.</summary>
    internal virtual object Surface => this;

    /// <summary>Appends the hits, nearest first.</summary>
    public abstract void Raycast(PointerEventData data, List<RaycastResult> results);

    protected override void OnEnable() => EnabledOnes.Add(this);

    protected override void OnDisable() => EnabledOnes.Remove(this);
}
