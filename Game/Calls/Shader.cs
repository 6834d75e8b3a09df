using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>A shader, by its instance id.</summary>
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

    private T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().Read<T>();
}
