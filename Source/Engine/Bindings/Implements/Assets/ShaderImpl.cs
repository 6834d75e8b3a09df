using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Shaders as objects, what they say by name, and global textures. The rest is the engine's own matter.</summary>
public static partial class ShaderImpl
{
    public static partial void Bind();

    /// handle shader -> int instance id
    private static void Asset_Shader_GetInstanceID(MemoryStore store)
    {
        var shader = store.ReadUnityObject<Shader>();
        SharedInvokeStack.Return(shader != null ? shader.InstanceId : 0);
    }

    /// handle shader -> int count, then for each: text name, int 0, bool dynamic, bool overridable, bool valid
    private static void Asset_Shader_getKeywords(MemoryStore store)
    {
        LocalKeyword[] keywords = Read(store).Keywords;
        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(keywords.Length);
        foreach (LocalKeyword keyword in keywords)
        {
            answer.Write(keyword.Name);
            answer.Write(0);
            answer.Write(keyword.IsDynamic);
            answer.Write(keyword.IsOverridable);
            answer.Write(keyword.IsValid);
        }
        SharedInvokeStack.Push();
    }

    /// handle shader, text name -> twin, or 0
    private static void Asset_Shader_GetDependency(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).GetDependency(store.ReadStringByPointer()).ToNativePointer());

    /// handle shader, int pass, pooled text name -> text
    private static void Asset_Shader_FindPassTagValue(MemoryStore store)
    {
        Shader shader = Read(store);
        int pass = store.Read<int>();
        var tag = new ShaderTagId(store.ReadStringByPointer(use_string_pool: true));
        SharedInvokeStack.Return(shader.FindPassTagValue(pass, tag).Name);
    }

    /// text name -> twin, or 0
    private static void Asset_Shader_Find(MemoryStore store) => SharedInvokeStack.Return(Shader.Find(store.ReadStringByPointer()).ToNativePointer());

    /// int property -> twin, or 0
    private static void Asset_Shader_GetGlobalTexture(MemoryStore store) =>
        SharedInvokeStack.Return(Shader.GetGlobalTexture(store.Read<int>()).ToNativePointer());

    /// int property, handle texture
    private static void Asset_Shader_SetGlobalTexture(MemoryStore store) => Shader.SetGlobalTexture(store.Read<int>(), TextureImpl.ReadOptional(store));

    /// int property, handle render texture, int `RenderTextureSubElement`
    private static void Asset_Shader_SetGlobalRenderTexture(MemoryStore store) =>
        Shader.SetGlobalTexture(store.Read<int>(), RenderTextureImpl.ReadOptional(store), store.Read<RenderTextureSubElement>());

    /// <summary>The shader of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Shader Read(MemoryStore store) => store.ReadManagedObject<ShaderWrapper>()!.shader!;
}
