using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A shader with the values and switches for one kind of surface. Read when commands are executed.</summary>
public sealed partial class Material : EngineObject
{
    private Shader _shader;
    private int _renderQueue = -1;
    private readonly HashSet<ShaderTagId> _disabledPasses = [];
    private readonly Dictionary<ShaderPass, MaterialPass> _passes = [];

    public Material(Shader shader)
    {
        _shader = Checked(shader);
        AddDefaults();
    }

    public Material(Material source)
        : this(source.Shader) => CopyPropertiesFrom(source);

    /// <summary>Values that the new shader has too are kept.</summary>
    public Shader Shader
    {
        get
        {
            ThrowIfDestroyed();
            return _shader;
        }
        set
        {
            ThrowIfDestroyed();
            _shader = Checked(value);
            _passes.Clear();
            AddDefaults();
            SceneRenderers.MarkAllChanged();
            StateVersion++;
        }
    }

    /// <summary>The shader's own queue until another is set; -1 goes back to it.</summary>
    public int RenderQueue
    {
        get => _renderQueue >= 0 ? _renderQueue : _shader.RenderQueue;
        set
        {
            _renderQueue = value;
            StateVersion++;
        }
    }

    public int PassCount => Shader.PassCount;

    /// <summary>Objects that share this material and their mesh are drawn together.</summary>
    public bool EnableInstancing
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SceneRenderers.MarkAllChanged();
        }
    } = true;

    /// <summary>The renderer that this copy was made for, or null.</summary>
    internal Renderer? Owner { get; init; }

    public Texture? MainTexture
    {
        get => GetTexture(MainTextureId);
        set => SetTexture(MainTextureId, value);
    }

    public Vector2 MainTextureScale
    {
        get => GetTextureScale(MainTextureId);
        set => SetTextureScale(MainTextureId, value);
    }

    public Vector2 MainTextureOffset
    {
        get => GetTextureOffset(MainTextureId);
        set => SetTextureOffset(MainTextureId, value);
    }

    public Color Color
    {
        get => GetColor(MainColorId);
        set => SetColor(MainColorId, value);
    }

    /// <summary>The names of the switches that are on here, whether the shader declares them or not.</summary>
    public string[] ShaderKeywords
    {
        get => Keywords.Names();
        set
        {
            foreach (string name in Keywords.Names())
                DisableKeyword(name);
            foreach (string name in value)
                EnableKeyword(name);
        }
    }

    /// <summary>The values alone: textures count for themselves.</summary>
    public override long RuntimeMemorySize => Values.ByteSize;

    internal PropertySheet Values { get; } = new();

    internal KeywordSet Keywords { get; } = new();

    /// <summary>Grows with each change that is neither a value nor a keyword.</summary>
    internal uint StateVersion { get; private set; } = 1;

    internal int MainTextureId => MainProperty(ShaderPropertyType.Texture, "_MainTex");

    private int MainColorId => MainProperty(ShaderPropertyType.Color, "_Color");

    public bool HasProperty(int id) => Values[id].IsSet;

    public bool HasProperty(string name) => HasProperty(Shader.PropertyToId(name));

    public void SetFloat(int id, float value) => Values.Set(id, PropertyKind.Float, value);

    public void SetInteger(int id, int value) => Values.Set(id, PropertyKind.Integer, value);

    public void SetVector(int id, Vector4 value) => Values.Set(id, PropertyKind.Vector, value);

    public void SetColor(int id, Color value) => Values.Set(id, PropertyKind.Color, value);

    public void SetTexture(int id, Texture? value, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        Values.SetResource(id, PropertyKind.Texture, value, [(uint)element]);

    public void SetFloat(string name, float value) => SetFloat(Shader.PropertyToId(name), value);

    public void SetVector(string name, Vector4 value) => SetVector(Shader.PropertyToId(name), value);

    public void SetColor(string name, Color value) => SetColor(Shader.PropertyToId(name), value);

    public void SetTexture(string name, Texture? value) => SetTexture(Shader.PropertyToId(name), value);

    public float GetFloat(int id) => Values.GetFloat(id);

    public int GetInteger(int id) => Values.GetInteger(id);

    public Vector4 GetVector(int id) => Values.GetVector(id);

    public Color GetColor(int id) => Color.FromVector4(Values.GetVector(id));

    public Texture? GetTexture(int id) => Values[id].Resource as Texture is { IsDestroyed: false } texture ? texture : null;

    /// <summary>How often the texture lies side by side: x and y of the property named after it with "_ST" behind.</summary>
    public Vector2 GetTextureScale(int textureId) => GetTextureTransform(textureId) is var st ? new Vector2(st.X, st.Y) : default;

    public Vector2 GetTextureOffset(int textureId) => GetTextureTransform(textureId) is var st ? new Vector2(st.Z, st.W) : default;

    public void SetTextureScale(int textureId, Vector2 scale) =>
        SetVector(TransformId(textureId), GetTextureTransform(textureId) with { X = scale.X, Y = scale.Y });

    public void SetTextureOffset(int textureId, Vector2 offset) =>
        SetVector(TransformId(textureId), GetTextureTransform(textureId) with { Z = offset.X, W = offset.Y });

    public void EnableKeyword(string name) => Keywords[KeywordNames.Table.GetId(name)] = true;

    public void DisableKeyword(string name) => Keywords[KeywordNames.Table.GetId(name)] = false;

    public void SetKeyword(LocalKeyword keyword, bool enabled) => Keywords[keyword.Id] = enabled;

    public bool IsKeywordEnabled(string name) => Keywords[KeywordNames.Table.GetId(name)];

    /// <summary>The index of the pass of a name, or -1.</summary>
    public int FindPass(string name) => Shader.FindPass(name);

    /// <summary>Leaves the passes of a tag out of object drawing, or takes them in again.</summary>
    public void SetShaderPassEnabled(ShaderTagId tag, bool enabled)
    {
        if (enabled ? _disabledPasses.Remove(tag) : _disabledPasses.Add(tag))
            StateVersion++;
    }

    public bool IsShaderPassEnabled(ShaderTagId tag) => !_disabledPasses.Contains(tag);

    /// <summary>Takes over the values of a block and keeps the others.</summary>
    public void SetProperties(MaterialPropertyBlock properties)
    {
        ThrowIfDestroyed();
        PropertySheet values = properties.Values;
        for (int i = 0; i < values.Count; i++)
        {
            int id = values.IdAt(i);
            Values.Set(id, values[id]);
        }
    }

    /// <summary>Takes over all values, switches and settings but not the shader.</summary>
    public void CopyPropertiesFrom(Material source)
    {
        ThrowIfDestroyed();
        if (ReferenceEquals(source, this))
            return;
        Values.CopyFrom(source.Values);
        Keywords.CopyFrom(source.Keywords);
        CopySettingsFrom(source);
    }

    /// <summary>Takes over what is neither a value, a switch nor the shader.</summary>
    internal void CopySettingsFrom(Material source)
    {
        _renderQueue = source._renderQueue;
        _disabledPasses.Clear();
        _disabledPasses.UnionWith(source._disabledPasses);
        _ownTags.Clear();
        foreach (var (name, value) in source._ownTags)
            _ownTags.Add(name, value);
        EnableInstancing = source.EnableInstancing;
        StateVersion++;
    }

    /// <summary>This material's view of a pass, of its own shader or of one that takes its place.</summary>
    internal MaterialPass GetPass(ShaderPass pass)
    {
        if (!_passes.TryGetValue(pass, out MaterialPass? view))
            _passes.Add(pass, view = new MaterialPass(this, pass));
        return view;
    }

    internal override void NameAssets(AssetSearch search) => Values.NameAssets(search);

    protected override EngineObject CopyAsset() => new Material(this);

    protected override void OnAssetDestroyed()
    {
        if (DrawBatch.IsUsed(this))
            SceneRenderers.MarkAllChanged(); // its renderers need something else to show
    }

    private static Shader Checked(Shader shader) =>
        shader != null ? shader : throw new ArgumentNullException(nameof(shader), "A material needs a shader.");

    private static int TransformId(int textureId) => Shader.PropertyToId(Shader.PropertyName(textureId) + "_ST");

    private Vector4 GetTextureTransform(int textureId) =>
        Values[TransformId(textureId)] is { IsSet: true } ? Values.GetVector(TransformId(textureId)) : new Vector4(1, 1, 0, 0);

    private int MainProperty(ShaderPropertyType type, string usualName)
    {
        foreach (ShaderProperty property in Shader.Definition.Properties)
        {
            if (property.Type == type && (property.Role & ShaderPropertyRole.Main) != 0)
                return property.Id;
        }
        return Shader.PropertyToId(usualName);
    }

    private void AddDefaults()
    {
        foreach (ShaderProperty property in _shader.Definition.Properties)
        {
            if (Values[property.Id].IsSet)
                continue;
            switch (property.Type)
            {
                case ShaderPropertyType.Float:
                    SetFloat(property.Id, property.Default.X);
                    break;
                case ShaderPropertyType.Integer:
                    SetInteger(property.Id, (int)property.Default.X);
                    break;
                case ShaderPropertyType.Vector:
                    SetVector(property.Id, property.Default);
                    break;
                case ShaderPropertyType.Color:
                    SetColor(property.Id, Color.FromVector4(property.Default));
                    break;
                case ShaderPropertyType.Texture:
                    SetTexture(property.Id, null); // the shader's built-in texture, not a global of the same name
                    SetVector(TransformId(property.Id), GetTextureTransform(property.Id));
                    break;
            }
        }
    }
}
