using Engine.UI;
using Tulk;

namespace Engine;

/// <summary>What a text tells the layout. The script names it by the instance id of its scene object.</summary>
internal static class TextCalls
{
    internal static void Add()
    {
        Get(MethodSigCS.Text_GetMinWidth, static t => t.MinWidth);
        Get(MethodSigCS.Text_GetFlexibleWidth, static t => t.FlexibleWidth);
        Get(MethodSigCS.Text_GetMinHeight, static t => t.MinHeight);
        Get(MethodSigCS.Text_GetFlexibleHeight, static t => t.FlexibleHeight);
        Get(MethodSigCS.Text_GetLayoutPriority, static t => t.LayoutPriority);
    }

    private static void Get<T>(MethodSigCS id, Func<Text, T> get) where T : unmanaged => ObjectCalls<GameObject>.Get(id, owner =>
        get(owner.GetComponent<Text>() ?? throw new ArgumentException($"The object '{owner.Name}' has no text.")));
}
