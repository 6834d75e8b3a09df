using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>A shader, by its instance id; and what holds for all of them.</summary>
internal readonly record struct Shader(int Id)
{
    public int PassCount => Get<int>(MethodSigCS.Asset_Shader_getPassCount);

    public int RenderQueue => Get<int>(MethodSigCS.Asset_Shader_getRenderQueue);

    /// <summary>Whether the device can compile it.</summary>
    public bool IsSupported => Get<bool>(MethodSigCS.Asset_Shader_getIsSupported);

    /// <summary>The properties that the shader declares: name and type.</summary>
    public (string Name, ShaderPropertyType Type)[] Properties
    {
        get
        {
            var properties = new (string, ShaderPropertyType)[Get<int>(MethodSigCS.Asset_Shader_GetPropertyCount)];
            for (int i = 0; i < properties.Length; i++)
            {
                string name = Call.To(MethodSigCS.Asset_Shader_GetPropertyName).With(Id).With(i).Send().ReadText();
                properties[i] = (name, Call.To(MethodSigCS.Asset_Shader_GetPropertyType).With(Id).With(i).Send().Read<ShaderPropertyType>());
            }
            return properties;
        }
    }

    /// <summary>By this number materials, property blocks and global values know a property. Ask once and keep it.</summary>
    public static int PropertyId(string name) => Call.To(MethodSigCS.Asset_Shader_PropertyToID).With(name).Send().Read<int>();

    /// <summary>Switches variants of all shaders that declare the keyword.</summary>
    public static void SetKeyword(string name, bool enabled) => Call.To(MethodSigCS.Asset_Shader_SetKeyword).With(name).With(enabled).Send();

    /// <summary>Global values hold where neither the object nor its material sets one.</summary>
    public static void SetGlobalFloat(int property, float value) => SetGlobal(MethodSigCS.Asset_Shader_SetGlobalFloat, property, value);

    public static void SetGlobalInteger(int property, int value) => SetGlobal(MethodSigCS.Asset_Shader_SetGlobalInteger, property, value);

    public static void SetGlobalVector(int property, Vector4 value) => SetGlobal(MethodSigCS.Asset_Shader_SetGlobalVector, property, value);

    public static void SetGlobalColor(int property, Color value) => SetGlobal(MethodSigCS.Asset_Shader_SetGlobalColor, property, value);

    public static void SetGlobalMatrix(int property, Matrix4x4 value) => SetGlobal(MethodSigCS.Asset_Shader_SetGlobalMatrix, property, value);

    /// <summary>Compiles what the materials that there are need, so that their first picture does not wait for it.</summary>
    public static void WarmUp() => Call.To(MethodSigCS.Asset_Shader_WarmupAllShaders).Send();

    private T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().Read<T>();

    private static void SetGlobal<T>(MethodSigCS id, int property, T value) where T : unmanaged => Call.To(id).With(property).With(value).Send();
}
