using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.RectTransform>;

namespace Tulk.Impl;

/// <summary>Rectangles of the user interface. The engine serves their geometry itself, by the id that is answered here.</summary>
public static partial class RectTransformImpl
{
    public static partial void Bind();

    /// handle rect transform -> int instance id
    private static void RectTransform_GetInstanceID(MemoryStore store) => Get(store, static rect => rect.InstanceId);

    /// handle rect transform
    private static void RectTransform_ForceRebuildLayout(MemoryStore store) => Act(store, static rect => LayoutRebuild.Force(rect));
}
