using Engine;
using Engine.Rendering;
using Engine.UI;

namespace Sorrel;

/// <summary>
/// Shows on a graphic what is animated on the renderer beside it. The graphic gets a material of its own, and the named
/// values are copied into that in every frame; the renderer itself never draws.
/// </summary>
public class GraphicAnimation : SceneComponent
{
    [Serialized] internal AnimatableProperty[] m_AnimatedProperties = [];
    [Serialized] private Material? m_Material;
    private Material? _mat;
    private Renderer? m_Renderer;
    private MaterialPropertyBlock? m_MPB;

    public Graphic? graphic { get; private set; }

    /// <summary>What the graphic's material is a copy of.</summary>
    public Material? material
    {
        get => m_Material;
        set
        {
            if (m_Material == value)
                return;
            m_Material = value;
            Bind();
        }
    }

    public static void CopyMaterialPropery(Material target, MaterialPropertyBlock values, AnimatableProperty property)
    {
        int id = property.id;
        switch (property.type)
        {
            case AnimatableProperty.Kind.Color:
                target.SetColor(id, values.GetColor(id));
                break;
            case AnimatableProperty.Kind.Vector:
                target.SetVector(id, values.GetVector(id));
                break;
            case AnimatableProperty.Kind.Float or AnimatableProperty.Kind.Range:
                target.SetFloat(id, values.GetFloat(id));
                break;
            case AnimatableProperty.Kind.Texture:
                target.SetTexture(id, values.GetTexture(id));
                break;
        }
    }

    public bool IsValidmatMaterial(Material? candidate) => candidate == _mat;

    /// <summary>Makes the copy anew, for graphic and renderer.</summary>
    public void Bind()
    {
        Destroy(_mat);
        _mat = m_Material != null ? new Material(m_Material) : null;
        if (graphic != null)
            graphic.Material = _mat;
        if (m_Renderer != null)
            m_Renderer.SharedMaterial = _mat;
    }

    protected override void Awake()
    {
        graphic = GetComponent<Graphic>();
        m_Renderer = GetComponent<Renderer>();
        if (m_Renderer != null)
            m_Renderer.Enabled = false;
    }

    protected override void OnEnable() => Bind();

    /// <summary>Late, when the frame's animation has been applied.</summary>
    protected override void LateUpdate()
    {
        // Without a copy the graphic draws with the material that all graphics share, which must stay as it is.
        if (graphic == null || m_Renderer == null || _mat == null)
            return;
        m_Renderer.GetPropertyBlock(m_MPB ??= new MaterialPropertyBlock());
        Material? target = graphic.MaterialForRendering;
        if (target == null)
            return;
        foreach (AnimatableProperty property in m_AnimatedProperties)
        {
            // Until a clip plays the block has nothing, and a colour of 0 would hide the graphic.
            if (!m_MPB.HasProperty(property.id) && m_Material != null)
                ReadInto(m_MPB, m_Material, property);
            CopyMaterialPropery(target, m_MPB, property);
        }
        graphic.MarkMaterial();
    }

    protected override void OnDestroy()
    {
        // Below a mask the graphic would go on drawing with a copy of the copy.
        if (_mat != null && graphic != null && graphic.Material == _mat)
            graphic.Material = null;
        Destroy(_mat);
    }

    private static void ReadInto(MaterialPropertyBlock values, Material source, AnimatableProperty property)
    {
        int id = property.id;
        if (property.type == AnimatableProperty.Kind.Texture)
            values.SetTexture(id, source.GetTexture(id));
        else if (property.type is AnimatableProperty.Kind.Color or AnimatableProperty.Kind.Vector)
            values.SetVector(id, source.GetVector(id));
        else
            values.SetFloat(id, source.GetFloat(id));
    }
}
