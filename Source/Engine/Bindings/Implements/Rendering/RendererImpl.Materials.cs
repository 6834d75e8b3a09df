using Engine;

namespace Tulk.Impl;

/// <summary>The materials of renderers: their own, or those that they share with others.</summary>
public static partial class RendererImpl
{
    /// handle renderer -> twin, or 0
    private static void Renderer_GetMaterial(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        SharedInvokeStack.Return(renderer != null ? renderer.Material.ToNativePointer() : 0);
    }

    /// handle renderer -> int count, then so many twins
    private static void Renderer_GetMaterials(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        ReturnMaterials(renderer != null ? renderer.Materials : []);
    }

    /// handle renderer -> twin, or 0
    private static void Renderer_GetSharedMaterial(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        SharedInvokeStack.Return(renderer != null ? renderer.SharedMaterial.ToNativePointer() : 0);
    }

    /// handle renderer -> int count, then so many twins
    private static void Renderer_GetSharedMaterials(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        ReturnMaterials(renderer != null ? renderer.SharedMaterials : []);
    }

    /// handle renderer, handle material
    private static void Renderer_SetMaterial(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        Material? material = ReadMaterial(store);
        if (renderer != null)
            renderer.Material = material;
    }

    /// handle renderer, int count, then so many handles of materials
    private static void Renderer_SetMaterials(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        Material?[] materials = ReadMaterials(store);
        if (renderer != null)
            renderer.Materials = materials;
    }

    /// handle renderer, handle material
    private static void Renderer_SetSharedMaterial(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        Material? material = ReadMaterial(store);
        if (renderer != null)
            renderer.SharedMaterial = material;
    }

    /// handle renderer, int count, then so many handles of materials
    private static void Renderer_SetSharedMaterials(MemoryStore store)
    {
        var renderer = store.ReadUnityObject<Renderer>();
        Material?[] materials = ReadMaterials(store);
        if (renderer != null)
            renderer.SharedMaterials = materials;
    }

    // Int count, pointers, 0 for an empty place. Asking for missing twins calls the script: the answer begins after that.
    private static void ReturnMaterials(Material?[] materials)
    {
        LongPtr[] pointers = Array.ConvertAll(materials, static material => material.ToNativePointer());
        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(pointers.Length);
        foreach (LongPtr pointer in pointers)
            answer.Write(pointer);
        SharedInvokeStack.Push();
    }

    private static Material? ReadMaterial(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<MaterialWrapper>();
        return wrapper != null ? wrapper.material : null;
    }

    // Int count, handles.
    private static Material?[] ReadMaterials(MemoryStore store)
    {
        var materials = new Material?[store.ReadCount(sizeof(int), dyanmic_size: false)];
        for (int i = 0; i < materials.Length; i++)
            materials[i] = ReadMaterial(store);
        return materials;
    }
}
