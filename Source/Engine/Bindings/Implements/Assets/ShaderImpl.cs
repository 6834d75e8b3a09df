using Engine;
using Engine.Rendering;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Shaders as objects, what they say by name, and global textures. The rest is the engine's own matter.</summary>
public static partial class ShaderImpl
{
    public static partial void Bind();

    private static void Asset_Shader_GetInstanceID(MemoryStore store)
    {
        var shader = store.ReadUnityObject<Shader>();
        SharedInvokeStack.Return(shader != null ? shader.InstanceId : 0);
    }

    // Shader -> int count; for each keyword its name, int 0, bools dynamic, overridable, valid.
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

    // Shader, name -> the shader that it has under that name, or 0.
    private static void Asset_Shader_GetDependency(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).GetDependency(store.ReadStringByPointer()).ToNativePointer());

    // Shader, pass, tag name as pooled text -> the tag's value.
    private static void Asset_Shader_FindPassTagValue(MemoryStore store)
    {
        Shader shader = Read(store);
        int pass = store.Read<int>();
        var tag = new ShaderTagId(store.ReadStringByPointer(use_string_pool: true));
        SharedInvokeStack.Return(shader.FindPassTagValue(pass, tag).Name);
    }

    private static void Asset_Shader_Find(MemoryStore store) => SharedInvokeStack.Return(Shader.Find(store.ReadStringByPointer()).ToNativePointer());

    private static void Asset_Shader_GetGlobalTexture(MemoryStore store) =>
        SharedInvokeStack.Return(Shader.GetGlobalTexture(store.Read<int>()).ToNativePointer());

    // Property id, texture or 0.
    private static void Asset_Shader_SetGlobalTexture(MemoryStore store) => Shader.SetGlobalTexture(store.Read<int>(), TextureImpl.ReadOptional(store));

    // Property id, render texture or 0, which part of it.
    private static void Asset_Shader_SetGlobalRenderTexture(MemoryStore store) =>
        Shader.SetGlobalTexture(store.Read<int>(), RenderTextureImpl.ReadOptional(store), store.Read<RenderTextureSubElement>());

    /// <summary>The shader of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Shader Read(MemoryStore store) => store.ReadManagedObject<ShaderWrapper>()!.shader!;
}
