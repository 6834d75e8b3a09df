using Engine;
using Engine.Rendering;

namespace Game;

/// <summary>Gives one renderer colours of its own, without a material of its own.</summary>
public sealed class MaterialColorProperty : SceneComponent
{
    /// <summary>Below 0: all materials.</summary>
    public int material_index = -1;

    /// <summary>An empty list takes the renderer's block away; no list leaves it as it is.</summary>
    public ColorProperty[]? color_property_list;

    [Serialized] private Renderer? _renderer;

    public enum BlockFunc
    {
        Common = 0,
        BuildingBroken = 1,
        DamageSprite = 2,
        EffectColor = 3,
        EffectRandomValue = 4,
        PropertiesOverTime = 5,
        CustomMeshSlider = 6,
        MeshTrail = 7,
        Max = 8,
    }

    /// <summary>Applies the colours. Without a renderer, set or beside it, the component removes itself.</summary>
    public void ForceEnable()
    {
        if (_renderer == null)
            _renderer = GetComponent<Renderer>();
        if (_renderer == null)
            Destroy(this);
        else
            InitProperty();
    }

    public void InitProperty()
    {
        if (_renderer == null)
            return;
        MaterialPropertyBlock? block = color_property_list is [] ? null : RentColoredBlock();
        if (material_index < 0)
            _renderer.SetPropertyBlock(block);
        else
            _renderer.SetPropertyBlock(block, material_index);
    }

    /// <summary>Many effects name the same few properties: they share the strings.</summary>
    protected override void Awake()
    {
        foreach (ref ColorProperty property in color_property_list.AsSpan())
        {
            if (property.name is not null)
                property.name = string.Intern(property.name);
        }
    }

    protected override void OnEnable() => ForceEnable();

    private MaterialPropertyBlock RentColoredBlock()
    {
        MaterialPropertyBlock block = MaterialPropertyTool.RentBlock(_renderer, BlockFunc.EffectColor);
        foreach (ColorProperty property in color_property_list.AsSpan())
        {
            if (!string.IsNullOrEmpty(property.name))
                block.SetVector(Shader.PropertyToId(property.name), property.color.ToVector4());
        }
        return block;
    }

    public struct ColorProperty
    {
        public string? name;

        /// <summary>Reaches the shader as these four numbers, not converted to linear light.</summary>
        public Color color;
    }

    /// <summary>One block for each purpose. Main thread; hand it to a renderer before the next one asks for that purpose.</summary>
    public static class MaterialPropertyTool
    {
        private static readonly MaterialPropertyBlock?[] Blocks = new MaterialPropertyBlock?[(int)BlockFunc.Max];

        /// <summary>Holding what the renderer's block holds; empty without a renderer.</summary>
        public static MaterialPropertyBlock RentBlock(Renderer? renderer, BlockFunc purpose)
        {
            MaterialPropertyBlock block = ClearBlock(purpose);
            if (renderer != null)
                renderer.GetPropertyBlock(block);
            return block;
        }

        public static MaterialPropertyBlock ClearBlock(BlockFunc purpose)
        {
            MaterialPropertyBlock block = Blocks[(int)purpose] ??= new MaterialPropertyBlock();
            block.Clear();
            return block;
        }
    }
}
