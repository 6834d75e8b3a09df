using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.CanvasRenderer>;

namespace Tulk.Impl;

/// <summary>What an element of a canvas is drawn with. Materials, textures and meshes can be exchanged but not taken away.</summary>
public static partial class CanvasRendererImpl
{
    public static partial void Bind();

    /// handle canvas renderer -> bool
    private static void CanvasRenderer_GetHasPopInstruction(MemoryStore store) => Get(store, static renderer => renderer.HasPopInstruction);

    /// handle canvas renderer -> int
    private static void CanvasRenderer_GetMaterialCount(MemoryStore store) => Get(store, static renderer => renderer.MaterialCount);

    /// handle canvas renderer -> int
    private static void CanvasRenderer_GetPopMaterialCount(MemoryStore store) => Get(store, static renderer => renderer.PopMaterialCount);

    /// handle canvas renderer -> int
    private static void CanvasRenderer_GetAbsoluteDepth(MemoryStore store) => Get(store, static renderer => renderer.AbsoluteDepth);

    /// handle canvas renderer -> bool
    private static void CanvasRenderer_GetHasMoved(MemoryStore store) => Get(store, static renderer => renderer.HasMoved);

    /// handle canvas renderer -> bool
    private static void CanvasRenderer_GetCullTransparentMesh(MemoryStore store) => Get(store, static renderer => renderer.CullTransparentMesh);

    /// handle canvas renderer -> bool
    private static void CanvasRenderer_GetHasRectClipping(MemoryStore store) => Get(store, static renderer => renderer.HasRectClipping);

    /// handle canvas renderer -> int
    private static void CanvasRenderer_GetRelativeDepth(MemoryStore store) => Get(store, static renderer => renderer.RelativeDepth);

    /// handle canvas renderer -> bool
    private static void CanvasRenderer_GetCull(MemoryStore store) => Get(store, static renderer => renderer.Cull);

    /// handle canvas renderer -> vector2
    private static void CanvasRenderer_GetClippingSoftness(MemoryStore store) => Get(store, static renderer => renderer.ClippingSoftness);

    /// handle canvas renderer, bool
    private static void CanvasRenderer_SetHasPopInstruction(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.HasPopInstruction = value);

    /// handle canvas renderer, int
    private static void CanvasRenderer_SetMaterialCount(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.MaterialCount = value);

    /// handle canvas renderer, int
    private static void CanvasRenderer_SetPopMaterialCount(MemoryStore store) => Set<int>(store, static (renderer, value) => renderer.PopMaterialCount = value);

    /// handle canvas renderer, bool
    private static void CanvasRenderer_SetCullTransparentMesh(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.CullTransparentMesh = value);

    /// handle canvas renderer, bool
    private static void CanvasRenderer_SetCull(MemoryStore store) => Set<bool>(store, static (renderer, value) => renderer.Cull = value);

    /// handle canvas renderer, vector2
    private static void CanvasRenderer_SetClippingSoftness(MemoryStore store) => Set<Vector2>(store, static (renderer, value) => renderer.ClippingSoftness = value);

    /// handle canvas renderer, colour
    private static void CanvasRenderer_SetColor(MemoryStore store) => Set<Color>(store, static (renderer, value) => renderer.Color = value);

    /// handle canvas renderer -> colour
    private static void CanvasRenderer_GetColor(MemoryStore store) => Get(store, static renderer => renderer.Color, Color.White);

    /// handle canvas renderer, rectangle
    private static void CanvasRenderer_EnableRectClipping(MemoryStore store) => Set<Rect>(store, static (renderer, value) => renderer.EnableRectClipping(value));

    /// handle canvas renderer
    private static void CanvasRenderer_DisableRectClipping(MemoryStore store) => Act(store, static renderer => renderer.DisableRectClipping());

    /// handle canvas renderer, handle material, int index
    private static void CanvasRenderer_SetMaterial(MemoryStore store) => SetMaterial(store, static (renderer, material, index) => renderer.SetMaterial(material, index));

    /// handle canvas renderer, int index -> twin, or 0
    private static void CanvasRenderer_GetMaterialByIndex(MemoryStore store) => Ask(store, static (CanvasRenderer renderer, int index) => renderer.GetMaterial(index).ToNativePointer());

    /// handle canvas renderer, handle material, int index
    private static void CanvasRenderer_SetPopMaterial(MemoryStore store) => SetMaterial(store, static (renderer, material, index) => renderer.SetPopMaterial(material, index));

    /// handle canvas renderer, int index -> twin, or 0
    private static void CanvasRenderer_GetPopMaterial(MemoryStore store) => Ask(store, static (CanvasRenderer renderer, int index) => renderer.GetPopMaterial(index).ToNativePointer());

    /// handle canvas renderer, handle texture
    private static void CanvasRenderer_SetTexture(MemoryStore store) => UICalls.SetFound(store, static (CanvasRenderer renderer, Texture texture) => renderer.SetTexture(texture));

    /// handle canvas renderer, handle texture
    private static void CanvasRenderer_SetAlphaTexture(MemoryStore store) => UICalls.SetFound(store, static (CanvasRenderer renderer, Texture texture) => renderer.SetAlphaTexture(texture));

    /// handle canvas renderer, handle mesh
    private static void CanvasRenderer_SetMesh(MemoryStore store) => UICalls.SetFound(store, static (CanvasRenderer renderer, Mesh mesh) => renderer.SetMesh(mesh));

    /// handle canvas renderer -> twin, or 0
    private static void CanvasRenderer_GetMesh(MemoryStore store) => Get(store, static renderer => renderer.GetMesh().ToNativePointer());

    /// handle canvas renderer
    private static void CanvasRenderer_Clear(MemoryStore store) => Act(store, static renderer => renderer.Clear());

    /// handle canvas renderer -> float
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
}
