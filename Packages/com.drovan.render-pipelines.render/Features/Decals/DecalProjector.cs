using System.Numerics;
using Engine;

namespace Drovan.Rendering;

public enum DecalScaleMode
{
    /// <summary>Only the projector's size counts.</summary>
    ScaleInvariant = 0,

    InheritFromHierarchy = 1,
}

/// <summary>
/// Throws its material along its object's z axis on whatever lies inside a box. It only holds settings and announces their
/// changes: the decal features keep a copy of them, and read the transform by themselves.
/// </summary>
public sealed class DecalProjector : SceneComponent
{
    internal const float WidestAngle = 180;

    [Serialized] private Material? m_Material;
    [Serialized] private float m_DrawDistance = 1000;
    [Serialized] private float m_FadeScale = 0.9f;
    [Serialized] private float m_StartAngleFade = WidestAngle;
    [Serialized] private float m_EndAngleFade = WidestAngle;
    [Serialized] private Vector2 m_UVScale = Vector2.One;
    [Serialized] private Vector2 m_UVBias;
    [Serialized] private uint m_DecalLayerMask = uint.MaxValue;
    [Serialized] private DecalScaleMode m_ScaleMode;
    [Serialized] private Vector3 m_Offset = new(0, 0, 0.5f);
    [Serialized] private Vector3 m_Size = Vector3.One;
    [Serialized] private float m_FadeFactor = 1;

    /// <summary>The one that was announced last.</summary>
    private Material? m_OldMaterial;

    public delegate void DecalProjectorAction(DecalProjector decalProjector);

    public static event DecalProjectorAction? onDecalAdd;

    public static event DecalProjectorAction? onDecalRemove;

    /// <summary>A setting was set, and the material is the same.</summary>
    public static event DecalProjectorAction? onDecalPropertyChange;

    public static event Action? onAllDecalPropertyChange;

    public static event DecalProjectorAction? onDecalMaterialChange;

    public static Material? defaultMaterial => DrovanRenderPipeline.asset.Alive()?.decalMaterial;

    /// <summary>Some renderer has a pass that draws decals.</summary>
    public static bool isSupported => onDecalAdd is not null;

    /// <summary>Set by whoever stores the decal; the default while nobody does.</summary>
    public DecalEntity decalEntity { get; set; }

    /// <summary>Without one the box is drawn with the error shader.</summary>
    public Material? material
    {
        get => m_Material;
        set => Change(ref m_Material, value);
    }

    /// <summary>From the camera to the sphere around the box. The feature's maximum caps it.</summary>
    public float drawDistance
    {
        get => m_DrawDistance;
        set => Change(ref m_DrawDistance, MathF.Max(value, 0));
    }

    /// <summary>The share of the distance at which the decal begins to fade.</summary>
    public float fadeScale
    {
        get => m_FadeScale;
        set => Change(ref m_FadeScale, Math.Clamp(value, 0, 1));
    }

    /// <summary>Degrees by which a surface may be turned away from the projector before the decal fades on it.</summary>
    public float startAngleFade
    {
        get => m_StartAngleFade;
        set => Change(ref m_StartAngleFade, Math.Clamp(value, 0, WidestAngle));
    }

    public float endAngleFade
    {
        get => m_EndAngleFade;
        set => Change(ref m_EndAngleFade, MathF.Min(MathF.Max(value, m_StartAngleFade), WidestAngle));
    }

    public Vector2 uvScale
    {
        get => m_UVScale;
        set => Change(ref m_UVScale, value);
    }

    public Vector2 uvBias
    {
        get => m_UVBias;
        set => Change(ref m_UVBias, value);
    }

    /// <summary>Announces nothing: it goes along with the next change. Shaders get it, but ours do not test it.</summary>
    public uint renderingLayerMask
    {
        get => m_DecalLayerMask;
        set => m_DecalLayerMask = value;
    }

    public DecalScaleMode scaleMode
    {
        get => m_ScaleMode;
        set => Change(ref m_ScaleMode, value);
    }

    /// <summary>The middle of the box, in the object's axes.</summary>
    public Vector3 pivot
    {
        get => m_Offset;
        set => Change(ref m_Offset, value);
    }

    public Vector3 size
    {
        get => m_Size;
        set => Change(ref m_Size, value);
    }

    public float fadeFactor
    {
        get => m_FadeFactor;
        set => Change(ref m_FadeFactor, Math.Clamp(value, 0, 1));
    }

    public Vector3 effectiveScale => m_ScaleMode == DecalScaleMode.InheritFromHierarchy ? Transform.LossyScale : Vector3.One;

    /// <summary>In the decal's own space, whose y points back to the projector and whose z is the object's y.</summary>
    public Vector3 decalSize => new(m_Size.X, m_Size.Z, m_Size.Y);

    public Vector3 decalOffset => new(m_Offset.X, -m_Offset.Z, m_Offset.Y);

    public Vector4 uvScaleBias => new(m_UVScale.X, m_UVScale.Y, m_UVBias.X, m_UVBias.Y);

    public static void UpdateAllDecalProperties() => onAllDecalPropertyChange?.Invoke();

    /// <summary>The material can be drawn by one of the techniques.</summary>
    public bool IsValid() =>
        m_Material != null
        && (m_Material.FindPass(DecalShaderPassNames.DBufferProjector) >= 0
            || m_Material.FindPass(DecalShaderPassNames.DecalScreenSpaceProjector) >= 0);

    protected override void OnEnable()
    {
        m_OldMaterial = m_Material;
        onDecalAdd?.Invoke(this);
    }

    protected override void OnDisable() => onDecalRemove?.Invoke(this);

    protected override void OnValuesEdited() => AnnounceChange();

    private void Change<T>(ref T setting, T value)
    {
        setting = value;
        AnnounceChange();
    }

    private void AnnounceChange()
    {
        if (!IsActiveAndEnabled)
            return;
        if (m_Material == m_OldMaterial)
        {
            onDecalPropertyChange?.Invoke(this);
            return;
        }
        onDecalMaterialChange?.Invoke(this);
        m_OldMaterial = m_Material;
    }
}
