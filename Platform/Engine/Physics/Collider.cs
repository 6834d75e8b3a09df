using System.Numerics;

namespace Engine;

/// <summary>
/// A shape that takes part in physics. It follows its object's pose and scale, and belongs to the nearest
/// <see cref="Rigidbody"/> on its object or above it.
/// </summary>
public abstract class Collider : Component
{
    [Serialized] private bool _isTrigger;

    public bool Enabled
    {
        get => EnabledFlag;
        set => EnabledFlag = value;
    }

    /// <summary>A trigger reports what enters it and stops nothing.</summary>
    public bool IsTrigger
    {
        get => _isTrigger;
        set
        {
            if (_isTrigger == value)
                return;
            _isTrigger = value;
            OnShapeChanged();
        }
    }

    /// <summary>Only stored: the solver has its own margin.</summary>
    [field: Serialized]
    public float ContactOffset { get; set; } = 0.01f;

    /// <summary>Only stored: nothing modifies contacts.</summary>
    [field: Serialized]
    public bool HasModifiableContacts { get; set; }

    /// <summary>Only stored: contacts are reported wherever a callback asks for them.</summary>
    [field: Serialized]
    public bool ProvidesContacts { get; set; }

    /// <summary>Of two colliders the one with the higher priority decides whether they collide, through its layer masks.</summary>
    [field: Serialized]
    public int LayerOverridePriority { get; set; }

    /// <summary>Layers with which the collider never collides, whatever the table of layers says.</summary>
    [field: Serialized]
    public int ExcludeLayers { get; set; }

    /// <summary>Layers with which it collides although the table of layers says no.</summary>
    [field: Serialized]
    public int IncludeLayers { get; set; }

    /// <summary>Something that the shape is built from is another.</summary>
    private protected void OnShapeChanged()
    {
    }
}
