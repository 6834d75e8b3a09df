using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>
/// A material, by its instance id. Properties go by the number of <see cref="Shader.PropertyId"/>; textures are the host's
/// calls and take handles.
/// </summary>
internal readonly record struct Material(int Id)
{
    /// <summary>Where it stands in the order of drawing; above 2500 is transparent.</summary>
    public int RenderQueue
    {
        get => Call.To(MethodSigCS.Asset_Material_getRenderQueue).With(Id).Send().Read<int>();
        set => Call.To(MethodSigCS.Asset_Material_setRenderQueue).With(Id).With(value).Send();
    }

    public void SetFloat(int property, float value) => Set(MethodSigCS.Asset_Material_SetFloat, property, value);

    public Vector4 GetVector(int property) => Get<Vector4>(MethodSigCS.Asset_Material_GetVector, property);

    public Color GetColor(int property) => Get<Color>(MethodSigCS.Asset_Material_GetColor, property);

    public void SetColor(int property, Color value) => Set(MethodSigCS.Asset_Material_SetColor, property, value);

    public bool HasProperty(int property) => Get<bool>(MethodSigCS.Asset_Material_HasProperty, property);

    public bool IsKeywordEnabled(string name) => Call.To(MethodSigCS.Asset_Material_IsKeywordEnabled).With(Id).With(name).Send().Read<bool>();

    public void SetKeyword(string name, bool enabled) => Call.To(MethodSigCS.Asset_Material_SetKeyword).With(Id).With(name).With(enabled).Send();

    /// <summary>Takes over all values and keywords, but not the shader.</summary>
    public void CopyPropertiesFrom(Material source) => Call.To(MethodSigCS.Asset_Material_CopyPropertiesFromMaterial).With(Id).With(source.Id).Send();

    /// <summary>Becomes a mixture: 0 is the first one, 1 the second.</summary>
    public void Lerp(Material from, Material to, float t) => Call.To(MethodSigCS.Asset_Material_Lerp).With(Id).With(from.Id).With(to.Id).With(t).Send();

    private T Get<T>(MethodSigCS id, int property) where T : unmanaged => Call.To(id).With(Id).With(property).Send().Read<T>();

    private void Set<T>(MethodSigCS id, int property, T value) where T : unmanaged => Call.To(id).With(Id).With(property).With(value).Send();
}
