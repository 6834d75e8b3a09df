using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine;

/// <summary>The base of components that draw something in the scene.</summary>
public abstract class Renderer : Component
{
    private const int FewMaterials = 1;

    [Serialized] private Material?[] _materials = new Material?[FewMaterials];
    [Serialized] private Bounds _ownLocalBounds;
    [Serialized] private bool _hasOwnLocalBounds;
    [Serialized] private uint _renderingLayerMask = 1;
    [Serialized] private ShadowCastingMode _shadowCastingMode = ShadowCastingMode.On;
    [Serialized] private bool _receiveShadows = true;
    [Serialized] private bool _forceRenderingOff;
    [Serialized] private int _priority;
    [Serialized] private int _sortingLayerId;
    [Serialized] private int _sortingOrder;
    private Bounds? _ownBounds;
    private MaterialPropertyBlock? _properties;
    private Dictionary<int, MaterialPropertyBlock>? _slotProperties;

    public bool Enabled
    {
        get => EnabledFlag;
        set => EnabledFlag = value;
    }

    /// <summary>Some camera has seen the object in the last frame that was drawn.</summary>
    public bool IsVisible => LastVisibleFrame >= Time.FrameCount - 1;

    /// <summary>The box in the world around all that is drawn. Setting it holds until <see cref="ResetBounds"/>.</summary>
    public Bounds Bounds
    {
        get => _ownBounds ?? (_hasOwnLocalBounds ? _ownLocalBounds.Transform(BoundsTransform.LocalToWorld) : ComputeBounds());
        set
        {
            _ownBounds = value;
            Changed();
        }
    }

    /// <summary>The box in the object's own space. Setting it holds until <see cref="ResetLocalBounds"/>.</summary>
    public Bounds LocalBounds
    {
        get => _hasOwnLocalBounds ? _ownLocalBounds : ComputeLocalBounds();
        set
        {
            _ownLocalBounds = value;
            _hasOwnLocalBounds = true;
            Changed();
        }
    }

    public Matrix4x4 LocalToWorld => Transform.LocalToWorld;

    public Matrix4x4 WorldToLocal => Transform.WorldToLocal;

    /// <summary>The first material as others use it too.</summary>
    public Material? SharedMaterial
    {
        get => _materials.Length > 0 ? Alive(_materials[0]) : null;
        set
        {
            if (_materials.Length == 0)
                _materials = new Material?[1];
            _materials[0] = value;
            Changed();
        }
    }

    /// <summary>One for each part of the mesh; a copy in both directions.</summary>
    public Material?[] SharedMaterials
    {
        get => [.. _materials.Select(Alive)];
        set
        {
            _materials = [.. value];
            Changed();
        }
    }

    /// <summary>The first material for this object alone: reading it makes a copy of a shared one.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? OwnMaterial(0) : null;
        set => SharedMaterial = value;
    }

    public Material?[] Materials
    {
        get
        {
            for (int i = 0; i < _materials.Length; i++)
                OwnMaterial(i);
            return [.. _materials];
        }
        set => SharedMaterials = value;
    }

    public ShadowCastingMode ShadowCastingMode
    {
        get => _shadowCastingMode;
        set => Change(ref _shadowCastingMode, value);
    }

    public bool ReceiveShadows
    {
        get => _receiveShadows;
        set => Change(ref _receiveShadows, value);
    }

    /// <summary>Keeps the object out of all pictures without disabling it.</summary>
    public bool ForceRenderingOff
    {
        get => _forceRenderingOff;
        set => Change(ref _forceRenderingOff, value);
    }

    /// <summary>The rendering layers that the object belongs to. A change counts for all draws that have not run yet.</summary>
    public uint RenderingLayerMask
    {
        get => _renderingLayerMask;
        set
        {
            ThrowIfDestroyed();
            _renderingLayerMask = value;
            SceneRenderers.TakeRenderingLayers(this);
        }
    }

    /// <summary>Orders objects of the same queue: lower ones first.</summary>
    public int RendererPriority
    {
        get => _priority;
        set => Change(ref _priority, value);
    }

    public int SortingLayerId
    {
        get => _sortingLayerId;
        set => Change(ref _sortingLayerId, value);
    }

    public string SortingLayerName
    {
        get => SortingLayers.ToName(SortingLayerId);
        set => SortingLayerId = SortingLayers.FromName(value);
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set => Change(ref _sortingOrder, value);
    }

    [field: Serialized]
    public MotionVectorGenerationMode MotionVectorGenerationMode { get; set; } = MotionVectorGenerationMode.Object;

    /// <summary>Counts only where probes are asked for: drawn objects get the ambient light. The settings below are only stored.</summary>
    [field: Serialized]
    public LightProbeUsage LightProbeUsage { get; set; } = LightProbeUsage.BlendProbes;

    [field: Serialized]
    public ReflectionProbeUsage ReflectionProbeUsage { get; set; } = ReflectionProbeUsage.BlendProbes;

    [field: Serialized]
    public RayTracingMode RayTracingMode { get; set; } = RayTracingMode.DynamicTransform;

    [field: Serialized]
    public bool StaticShadowCaster { get; set; }

    [field: Serialized]
    public bool AllowOcclusionWhenDynamic { get; set; } = true;

    public bool IsPartOfStaticBatch => false;

    [field: Serialized]
    public GameObject? LightProbeProxyVolumeOverride { get; set; }

    [field: Serialized]
    public Transform? ProbeAnchor { get; set; }

    [field: Serialized]
    public int LightmapIndex { get; set; } = -1;

    [field: Serialized]
    public int RealtimeLightmapIndex { get; set; } = -1;

    [field: Serialized]
    public Vector4 LightmapScaleOffset { get; set; } = new(1, 1, 0, 0);

    [field: Serialized]
    public Vector4 RealtimeLightmapScaleOffset { get; set; } = new(1, 1, 0, 0);

    /// <summary>What the object gives off for indirect light.</summary>
    [field: Serialized]
    public Color EmissiveColor { get; set; }

    public bool HasPropertyBlock => _properties is { IsEmpty: false } || _slotProperties is { Count: > 0 };

    internal Material?[] MaterialArray => _materials;

    internal bool HasOwnBounds => _ownBounds.HasValue;

    internal int LastVisibleFrame { get; set; } = int.MinValue;

    /// <summary>Where the renderer stands in the list of those that are drawn; -1 while it is not enabled.</summary>
    internal int SceneIndex { get; set; } = -1;

    /// <summary>What is drawn; null for renderers that draw by themselves or have nothing to draw.</summary>
    internal virtual Mesh? DrawnMesh => null;

    /// <summary>What the local bounds move with.</summary>
    internal virtual Transform BoundsTransform => Transform;

    /// <summary>The mesh's vertices move by themselves: <see cref="UpdateVertices"/> is called when the object is seen.</summary>
    internal virtual bool MovesVertices => false;

    internal virtual void UpdateVertices()
    {
    }

    /// <summary>Of those that move their vertices: these stand in the world, and the object's transform is not applied.</summary>
    internal virtual bool HasWorldVertices => false;

    /// <summary>Draws in the place of a material that was never set.</summary>
    internal virtual Material? FallbackMaterial => null;

    /// <summary>For those that move their vertices: called right before each draw, which may be another camera's than the last.</summary>
    internal virtual void FaceCamera(Camera camera)
    {
    }

    /// <summary>For renderers that draw a copy of their mesh: the mesh itself may have changed.</summary>
    internal virtual void FollowSharedMesh()
    {
    }

    /// <summary>Copies the block's values; null or an empty block takes them away.</summary>
    public void SetPropertyBlock(MaterialPropertyBlock? properties)
    {
        ThrowIfDestroyed();
        if (properties is null || properties.IsEmpty)
            _properties = null;
        else
            (_properties ??= new MaterialPropertyBlock()).CopyFrom(properties);
        Changed();
    }

    /// <summary>Writes the values into the given block, which loses its own.</summary>
    public void GetPropertyBlock(MaterialPropertyBlock properties)
    {
        ThrowIfDestroyed();
        properties.Clear();
        if (_properties is not null)
            properties.CopyFrom(_properties);
    }

    /// <summary>The same for one of the materials, for which this block then takes the place of the whole renderer's.</summary>
    public void SetPropertyBlock(MaterialPropertyBlock? properties, int materialIndex)
    {
        ThrowIfDestroyed();
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)materialIndex, (uint)_materials.Length, nameof(materialIndex));
        _slotProperties ??= [];
        if (properties is null || properties.IsEmpty)
            _slotProperties.Remove(materialIndex);
        else
            (CollectionsMarshal.GetValueRefOrAddDefault(_slotProperties, materialIndex, out _) ??= new MaterialPropertyBlock()).CopyFrom(properties);
        Changed();
    }

    public void GetPropertyBlock(MaterialPropertyBlock properties, int materialIndex)
    {
        ThrowIfDestroyed();
        properties.Clear();
        if (_slotProperties?.GetValueOrDefault(materialIndex) is { } own)
            properties.CopyFrom(own);
    }

    /// <summary>The values that take precedence over those of one of the materials, or null.</summary>
    internal PropertySheet? PropertiesOf(int materialIndex) => (_slotProperties?.GetValueOrDefault(materialIndex) ?? _properties)?.Values;

    internal override void NameAssets(AssetSearch search)
    {
        base.NameAssets(search);
        for (int i = 0; HasPropertyBlock && i < _materials.Length; i++)
            PropertiesOf(i)?.NameAssets(search);
    }

    /// <summary>The same as <see cref="SharedMaterials"/>, into a list that is used again.</summary>
    public void GetSharedMaterials(List<Material?> materials)
    {
        materials.Clear();
        foreach (Material? material in _materials)
            materials.Add(Alive(material));
    }

    public void ResetBounds()
    {
        _ownBounds = null;
        Changed();
    }

    public void ResetLocalBounds()
    {
        _hasOwnLocalBounds = false;
        Changed();
    }

    protected override void OnEnable() => SceneRenderers.Add(this);

    protected override void OnDisable() => SceneRenderers.Remove(this);

    private protected virtual Bounds ComputeBounds() => ComputeLocalBounds().Transform(BoundsTransform.LocalToWorld);

    private protected virtual Bounds ComputeLocalBounds() => DrawnMesh is { } mesh ? mesh.Bounds : default;

    /// <summary>Something that the scene's drawing list keeps a copy of is different now.</summary>
    private protected void Changed() => SceneRenderers.MarkChanged(this);

    private protected void Change<T>(ref T field, T value)
    {
        ThrowIfDestroyed();
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    private static Material? Alive(Material? material) => material != null ? material : null;

    private Material? OwnMaterial(int index)
    {
        Material? material = Alive(_materials[index]);
        if (material == null || ReferenceEquals(material.Owner, this))
            return material;
        _materials[index] = new Material(material) { Name = material.Name + " (Instance)", Owner = this };
        Changed();
        return _materials[index];
    }
}
