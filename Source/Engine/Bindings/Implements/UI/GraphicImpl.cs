using System.Numerics;
using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Graphic>;

namespace Tulk.Impl;

/// <summary>
/// What all visible elements of the user interface have. Changing one marks it, and the script's callbacks for that run
/// before the call returns.
/// </summary>
public static partial class GraphicImpl
{
    public static partial void Bind();

    /// handle graphic, int token for marked layout, int token for marked vertices, int token for marked material
    private static void Graphic_RegisterGraphicCallBack(MemoryStore store)
    {
        var graphic = store.ReadUnityObject<Graphic>();
        var layoutToken = new ScriptCallback(store.Read<int>());
        var vertsToken = new ScriptCallback(store.Read<int>());
        var materialToken = new ScriptCallback(store.Read<int>());
        if (graphic == null)
            return;
        graphic.LayoutMarked += layoutToken.Invoke;
        graphic.VerticesMarked += vertsToken.Invoke;
        graphic.MaterialMarked += materialToken.Invoke;
    }

    /// handle graphic -> colour
    private static void Graphic_GetColor(MemoryStore store) => Get(store, static graphic => graphic.Color, Color.White);

    /// handle graphic -> bool
    private static void Graphic_GetRaycastTarget(MemoryStore store) => Get(store, static graphic => graphic.RaycastTarget);

    /// handle graphic -> vector4
    private static void Graphic_GetRaycastPadding(MemoryStore store) => Get(store, static graphic => graphic.RaycastPadding);

    /// handle graphic -> int
    private static void Graphic_GetDepth(MemoryStore store) => Get(store, static graphic => graphic.Depth);

    /// handle graphic -> twin, or 0
    private static void Graphic_GetRectTransform(MemoryStore store) => Get(store, static graphic => graphic.RectTransform.ToNativePointer());

    /// handle graphic -> twin, or 0
    private static void Graphic_GetCanvas(MemoryStore store) => Get(store, static graphic => graphic.Canvas.ToNativePointer());

    /// handle graphic -> twin, or 0
    private static void Graphic_GetCanvasRenderer(MemoryStore store) => Get(store, static graphic => graphic.CanvasRenderer.ToNativePointer());

    /// handle graphic -> twin, or 0
    private static void Graphic_GetDefaultMaterial(MemoryStore store) => Get(store, static graphic => graphic.GraphicDefaultMaterial.ToNativePointer());

    /// handle graphic -> twin, or 0
    private static void Graphic_GetMaterial(MemoryStore store) => Get(store, static graphic => graphic.Material.ToNativePointer());

    /// handle graphic -> twin, or 0
    private static void Graphic_GetMaterialForRendering(MemoryStore store) => Get(store, static graphic => graphic.MaterialForRendering.ToNativePointer());

    /// handle graphic -> twin, or 0
    private static void Graphic_GetMainTexture(MemoryStore store) => Get(store, static graphic => graphic.MainTexture.ToNativePointer());

    /// handle graphic, colour
    private static void Graphic_SetColor(MemoryStore store) => Set<Color>(store, static (graphic, value) => graphic.Color = value);

    /// handle graphic, bool
    private static void Graphic_SetRaycastTarget(MemoryStore store) => Set<bool>(store, static (graphic, value) => graphic.RaycastTarget = value);

    /// handle graphic, vector4
    private static void Graphic_SetRaycastPadding(MemoryStore store) => Set<Vector4>(store, static (graphic, value) => graphic.RaycastPadding = value);

    // A handle that names no material fails the call.
    /// handle graphic, handle material or 0
    private static void Graphic_SetMaterial(MemoryStore store)
    {
        var graphic = store.ReadUnityObject<Graphic>();
        int material = store.Read<int>();
        if (graphic != null)
            graphic.Material = material == 0 ? null : BindingObjectManager.Find<MaterialWrapper>(material)!.material;
    }

    /// nothing -> twin, or 0
    private static void Graphic_GetDefaultGraphicMaterial(MemoryStore store) => SharedInvokeStack.Return(Graphic.DefaultMaterial.ToNativePointer());

    /// handle graphic
    private static void Graphic_SetAllDirty(MemoryStore store) => Act(store, static graphic => graphic.MarkAll());

    /// handle graphic
    private static void Graphic_SetLayoutDirty(MemoryStore store) => Act(store, static graphic => graphic.MarkLayout());

    /// handle graphic
    private static void Graphic_SetVerticesDirty(MemoryStore store) => Act(store, static graphic => graphic.MarkVertices());

    /// handle graphic
    private static void Graphic_SetMaterialDirty(MemoryStore store) => Act(store, static graphic => graphic.MarkMaterial());

    /// handle graphic
    private static void Graphic_SetRaycastDirty(MemoryStore store) => Act(store, static graphic => graphic.MarkRaycast());

    /// handle graphic
    private static void Graphic_OnCullingChanged(MemoryStore store) => Act(store, static graphic => graphic.OnCullingChanged());

    /// handle graphic
    private static void Graphic_SetNativeSize(MemoryStore store) => Act(store, static graphic => graphic.SetNativeSize());

    /// handle graphic, vector2 point, handle camera -> bool
    private static void Graphic_Raycast(MemoryStore store) => UICalls.HitTest(store, static (Graphic graphic, Vector2 point, Camera camera) => graphic.Raycast(point, camera));

    /// handle graphic, colour target, float seconds, bool ignore time scale, bool use alpha, bool use rgb
    private static void Graphic_CrossFadeColor(MemoryStore store)
    {
        var graphic = store.ReadUnityObject<Graphic>();
        var target = store.Read<Color>();
        float seconds = store.Read<float>();
        bool ignoreTimeScale = store.Read<bool>();
        bool useAlpha = store.Read<bool>();
        bool useRgb = store.Read<bool>();
        if (graphic != null)
            graphic.CrossFadeColor(target, seconds, ignoreTimeScale, useAlpha, useRgb);
    }
}
