using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>What an element of a canvas is drawn with. Materials, textures and meshes can be exchanged but not taken away.</summary>
public static partial class CanvasRendererImpl
{
    public static partial void Bind();

    private static void CanvasRenderer_GetHasPopInstruction(MemoryStore store) => Get(store, static renderer => renderer.HasPopInstruction);
    private static void CanvasRenderer_GetMaterialCount(MemoryStore store) => Get(store, static renderer => renderer.MaterialCount);
    private static void CanvasRenderer_GetPopMaterialCount(MemoryStore store) => Get(store, static renderer => renderer.PopMaterialCount);
    private static void CanvasRenderer_GetAbsoluteDepth(MemoryStore store) => Get(store, static renderer => renderer.AbsoluteDepth);
    private static void CanvasRenderer_GetHasMoved(MemoryStore store) => Get(store, static renderer => renderer.HasMoved);
    private static void CanvasRenderer_GetCullTransparentMesh(MemoryStore store) => Get(store, static renderer => renderer.CullTransparentMesh);
    private static void CanvasRenderer_GetHasRectClipping(MemoryStore store) => Get(store, static renderer => renderer.HasRectClipping);
    private static void CanvasRenderer_GetRelativeDepth(MemoryStore store) => Get(store, static renderer => renderer.RelativeDepth);
    private static void CanvasRenderer_GetCull(MemoryStore store) => Get(store, static renderer => renderer.Cull);
    private static void CanvasRenderer_GetClippingSoftness(MemoryStore store) => Get(store, static renderer => renderer.ClippingSoftness);
    private static void CanvasRenderer_SetHasPopInstruction(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.HasPopInstruction = value);
    private static void CanvasRenderer_SetMaterialCount(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.MaterialCount = value);
    private static void CanvasRenderer_SetPopMaterialCount(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.PopMaterialCount = value);
    private static void CanvasRenderer_SetCullTransparentMesh(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.CullTransparentMesh = value);
    private static void CanvasRenderer_SetCull(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.Cull = value);
    private static void CanvasRenderer_SetClippingSoftness(MemoryStore store) => Set<Vector2>(store, static (renderer, value) => renderer.ClippingSoftness = value);
    private static void CanvasRenderer_SetColor(MemoryStore store) => Set<Color>(store, static (renderer, value) => renderer.Color = value);
    private static void CanvasRenderer_GetColor(MemoryStore store) => Get(store, static renderer => renderer.Color, Color.White);
    private static void CanvasRenderer_EnableRectClipping(MemoryStore store) => Set<Rect>(store, static (renderer, value) => renderer.EnableRectClipping(value));
    private static void CanvasRenderer_DisableRectClipping(MemoryStore store) => ComponentCalls.Act<CanvasRenderer>(store, static renderer => renderer.DisableRectClipping());
    private static void CanvasRenderer_SetMaterial(MemoryStore store) => SetMaterial(store, static (renderer, material, index) => renderer.SetMaterial(material, index));
    private static void CanvasRenderer_GetMaterialByIndex(MemoryStore store) => ComponentCalls.Ask(store, static (CanvasRenderer renderer, int index) => renderer.GetMaterial(index).ToNativePointer());
    private static void CanvasRenderer_SetPopMaterial(MemoryStore store) => SetMaterial(store, static (renderer, material, index) => renderer.SetPopMaterial(material, index));
    private static void CanvasRenderer_GetPopMaterial(MemoryStore store) => ComponentCalls.Ask(store, static (CanvasRenderer renderer, int index) => renderer.GetPopMaterial(index).ToNativePointer());
    private static void CanvasRenderer_SetTexture(MemoryStore store) => UICalls.SetFound(store, static (CanvasRenderer renderer, Texture texture) => renderer.SetTexture(texture));
    private static void CanvasRenderer_SetAlphaTexture(MemoryStore store) => UICalls.SetFound(store, static (CanvasRenderer renderer, Texture texture) => renderer.SetAlphaTexture(texture));
    private static void CanvasRenderer_SetMesh(MemoryStore store) => UICalls.SetFound(store, static (CanvasRenderer renderer, Mesh mesh) => renderer.SetMesh(mesh));
    private static void CanvasRenderer_GetMesh(MemoryStore store) => Get(store, static renderer => renderer.GetMesh().ToNativePointer());
    private static void CanvasRenderer_Clear(MemoryStore store) => ComponentCalls.Act<CanvasRenderer>(store, static renderer => renderer.Clear());
    private static void CanvasRenderer_GetInheritedAlpha(MemoryStore store) => Get(store, static renderer => renderer.InheritedAlpha, 1);

    // Renderer, material, index.
    private static void SetMaterial(MemoryStore store, Action<CanvasRenderer, Material, int> set)
    {
        var renderer = store.ReadUnityObject<CanvasRenderer>();
        var material = store.ReadUnityObject<Material>();
        int index = store.Read<int>();
        if (renderer != null && material != null)
            set(renderer, material, index);
    }

    private static void Get<T>(MemoryStore store, Func<CanvasRenderer, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<CanvasRenderer, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
