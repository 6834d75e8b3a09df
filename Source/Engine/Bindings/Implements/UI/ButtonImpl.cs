using Engine.UI;

namespace Tulk.Impl;

/// <summary>Buttons.</summary>
public static partial class ButtonImpl
{
    public static partial void Bind();

    /// handle button, int token that is called at each click
    private static void Button_RegisterClickCallBack(MemoryStore store)
    {
        var button = store.ReadUnityObject<Button>();
        var click = new ScriptCallback(store.Read<int>());
        if (button != null)
            button.Clicked.Add(click.Invoke);
    }
}
