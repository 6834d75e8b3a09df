using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.MaskableGraphic>;

namespace Tulk.Impl;

/// <summary>Graphics that masks can clip.</summary>
public static partial class MaskableGraphicImpl
{
    public static partial void Bind();

    /// handle graphic, int token that is called each time the graphic is culled or comes back
    private static void MaskableGraphic_RegisterCallBack(MemoryStore store)
    {
        var graphic = store.ReadUnityObject<MaskableGraphic>();
        var cullToken = new ScriptCallback(store.Read<int>());
        if (graphic != null)
            graphic.CullStateChanged.Add(cullToken.Invoke);
    }

    /// handle maskable graphic -> bool
    private static void MaskableGraphic_GetMaskable(MemoryStore store) => Get(store, static graphic => graphic.Maskable);

    /// handle maskable graphic -> bool
    private static void MaskableGraphic_GetIsMaskingGraphic(MemoryStore store) => Get(store, static graphic => graphic.IsMaskingGraphic);

    /// handle maskable graphic, bool
    private static void MaskableGraphic_SetMaskable(MemoryStore store) => Set<bool>(store, static (graphic, value) => graphic.Maskable = value);

    /// handle maskable graphic, bool
    private static void MaskableGraphic_SetIsMaskingGraphic(MemoryStore store) => Set<bool>(store, static (graphic, value) => graphic.IsMaskingGraphic = value);

    /// handle graphic, handle material -> twin, or 0
    private static void MaskableGraphic_GetModifiedMaterial(MemoryStore store)
    {
        var graphic = store.ReadUnityObject<MaskableGraphic>();
        var material = store.ReadUnityObject<Material>();
        SharedInvokeStack.Return(graphic != null && material != null ? graphic.GetModifiedMaterial(material).ToNativePointer() : 0);
    }

    /// handle graphic, rectangle on the root canvas, bool whether there is one
    private static void MaskableGraphic_Cull(MemoryStore store)
    {
        var graphic = store.ReadUnityObject<MaskableGraphic>();
        var clip = store.Read<Rect>();
        bool isValid = store.Read<bool>();
        if (graphic != null)
            graphic.Cull(clip, isValid);
    }

    /// handle maskable graphic
    private static void MaskableGraphic_RecalculateClipping(MemoryStore store) => Act(store, static graphic => graphic.RecalculateClipping());

    /// handle maskable graphic
    private static void MaskableGraphic_RecalculateMasking(MemoryStore store) => Act(store, static graphic => graphic.RecalculateMasking());
}
