using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// The programs with which surfaces are drawn, made from a text file. Also the place of the global shader values, which
/// hold for everything that neither the object nor its material sets.
/// </summary>
public sealed class Shader : EngineObject
{
    private static readonly NameTable PropertyNames = new();

    internal Shader(ShaderDefinition definition)
    {
        Definition = definition;
        Name = definition.Name;
        Passes = [.. definition.Passes.Select(p => new ShaderPass(this, p))];
        InstancedProperties = [.. definition.Properties.Where(p => (p.Role & ShaderPropertyRole.Instanced) != 0)];
        OptionalTextures = [.. definition.Properties.Where(p => (p.Role & ShaderPropertyRole.Optional) != 0).Select(p => p.Id)];
    }

    /// <summary>The keywords that are on for all shaders.</summary>
    internal static KeywordSet GlobalKeywords { get; } = new();

    internal static PropertySheet GlobalValues { get; } = new();

    public int PassCount => Passes.Length;

    public int RenderQueue => Definition.Queue;

    /// <summary>Whether the device can compile all passes, which it does now unless it has done so.</summary>
    public bool IsSupported
    {
        get
        {
            ThrowIfDestroyed();
            return Array.TrueForAll(Passes, static pass =>
            {
                ShaderVariant variant = pass.GetVariant(0);
                GraphicsDevice.Current.Prepare(variant);
                return !variant.HasFaults;
            });
        }
    }

    /// <summary>The keywords that any pass declares.</summary>
    public LocalKeyword[] Keywords => [.. Definition.Passes.SelectMany(p => p.Keywords).Distinct().Select(id => new LocalKeyword(id, isValid: true))];

    /// <summary>The text of the programs.</summary>
    public override long RuntimeMemorySize => Definition.Passes.Sum(static p => (long)(p.Vertex.Code.Length + p.Fragment.Code.Length) * sizeof(char));

    internal ShaderDefinition Definition { get; }

    internal ShaderPass[] Passes { get; }

    /// <summary>The values that may differ between the objects of one draw.</summary>
    internal ShaderProperty[] InstancedProperties { get; }

    internal int[] OptionalTextures { get; }

    /// <summary>The same number for a name for the whole run, from 1 on.</summary>
    public static int PropertyToId(string name) => PropertyNames.GetId(name);

    public static string PropertyName(int id) => PropertyNames.GetName(id);

    /// <summary>The shader of a name, or null.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Compiles what the materials that there are need as they are now, so that their first picture does not wait for it.</summary>
    public static void WarmUpAll()
    {
        foreach (Material material in ObjectRegistry.All<Material>())
        {
            foreach (ShaderPass pass in material.Shader.Passes)
                GraphicsDevice.Current.Prepare(material.GetPass(pass).GetVariant(null));
        }
    }

    public static void SetGlobalFloat(int id, float value) => GlobalValues.Set(id, PropertyKind.Float, value);

    public static void SetGlobalInteger(int id, int value) => GlobalValues.Set(id, PropertyKind.Integer, value);

    public static void SetGlobalVector(int id, Vector4 value) => GlobalValues.Set(id, PropertyKind.Vector, value);

    public static void SetGlobalColor(int id, Color value) => GlobalValues.Set(id, PropertyKind.Color, value);

    public static void SetGlobalMatrix(int id, in Matrix4x4 value) => GlobalValues.Set(id, PropertyKind.Matrix, value);

    public static void SetGlobalVectorArray(int id, ReadOnlySpan<Vector4> values) => GlobalValues.SetArray(id, PropertyKind.VectorArray, values);

    public static void SetGlobalTexture(int id, Texture? value, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        GlobalValues.SetResource(id, PropertyKind.Texture, value, [(uint)element]);

    public static void SetGlobalBuffer(int id, GraphicsBuffer? value) => GlobalValues.SetResource(id, PropertyKind.Buffer, value);

    public static float GetGlobalFloat(int id) => GlobalValues.GetFloat(id);

    public static int GetGlobalInteger(int id) => GlobalValues.GetInteger(id);

    public static Vector4 GetGlobalVector(int id) => GlobalValues.GetVector(id);

    public static Matrix4x4 GetGlobalMatrix(int id) => GlobalValues.GetMatrix(id);

    public static Texture? GetGlobalTexture(int id) => GlobalValues[id].Resource as Texture is { IsDestroyed: false } texture ? texture : null;

    public static void SetKeyword(GlobalKeyword keyword, bool enabled) => GlobalKeywords[keyword.Id] = enabled;

    public static void EnableKeyword(string name) => SetKeyword(new GlobalKeyword(name), true);

    public static void DisableKeyword(string name) => SetKeyword(new GlobalKeyword(name), false);

    public static bool IsKeywordEnabled(string name) => GlobalKeywords[new GlobalKeyword(name).Id];

    /// <summary>The keyword as this shader knows it; not valid when it declares none of that name.</summary>
    public LocalKeyword FindKeyword(string name)
    {
        int id = KeywordNames.Table.GetId(name);
        return new LocalKeyword(id, Definition.Passes.Any(p => p.Keywords.Contains(id)));
    }

    /// <summary>The index of the pass of a name, or -1.</summary>
    public int FindPass(string name)
    {
        for (int i = 0; i < Passes.Length; i++)
        {
            if (Passes[i].Definition.Name == name)
                return i;
        }
        return -1;
    }

    /// <summary>What a pass has for a tag name, or no tag.</summary>
    public ShaderTagId FindPassTagValue(int pass, ShaderTagId tagName) =>
        RangeChecks.Item(Definition.Passes, pass, "passes").Tags.GetValueOrDefault(tagName);

    /// <summary>What the shader as a whole has for a tag name, or no tag.</summary>
    public ShaderTagId FindTagValue(ShaderTagId tagName) => Definition.Tags.GetValueOrDefault(tagName);

    /// <summary>The shader that this one names for a purpose, or null.</summary>
    public Shader? GetDependency(string name) =>
        Definition.Dependencies.TryGetValue(name, out string? target) ? Find(target) : null;

    /// <summary>The place of a property among the instanced ones, or -1.</summary>
    internal int InstancedPlaceOf(int propertyId)
    {
        int place = InstancedProperties.Length - 1;
        while (place >= 0 && InstancedProperties[place].Id != propertyId)
            place--;
        return place;
    }

    protected override void OnAssetDestroyed()
    {
        foreach (ShaderPass pass in Passes)
            pass.Dispose();
    }
}
