using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The keyboards that the script has opened, by their wrappers. A missing one answers a default.</summary>
public static partial class TouchScreenKeyboardImpl
{
    public static partial void Bind();

    [Serves(MethodSigCS.TouchScreenKeyboard_Android_GetConsumesOutsideTouches)]
    private static void AndroidGetConsumesOutsideTouches(MemoryStore store) =>
        SharedInvokeStack.Return(TouchScreenKeyboard.ConsumesOutsideTouches);

    [Serves(MethodSigCS.TouchScreenKeyboard_Android_SetConsumesOutsideTouches)]
    private static void AndroidSetConsumesOutsideTouches(MemoryStore store) =>
        TouchScreenKeyboard.ConsumesOutsideTouches = store.Read<bool>();

    [Serves(MethodSigCS.TouchScreenKeyboard_GetText)]
    private static void GetText(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Text ?? "");

    [Serves(MethodSigCS.TouchScreenKeyboard_GetActive)]
    private static void GetActive(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Active ?? false);

    [Serves(MethodSigCS.TouchScreenKeyboard_GetStatus)]
    private static void GetStatus(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Status ?? TouchKeyboardStatus.LostFocus);

    [Serves(MethodSigCS.TouchScreenKeyboard_GetCharacterLimit)]
    private static void GetCharacterLimit(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CharacterLimit ?? 0);

    [Serves(MethodSigCS.TouchScreenKeyboard_GetCanGetSelection)]
    private static void GetCanGetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CanGetSelection ?? false);

    [Serves(MethodSigCS.TouchScreenKeyboard_GetCanSetSelection)]
    private static void GetCanSetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CanSetSelection ?? false);

    [Serves(MethodSigCS.TouchScreenKeyboard_GetSelection)]
    private static void GetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Selection ?? default);

    [Serves(MethodSigCS.TouchScreenKeyboard_GetTouchScreenKeyboardType)]
    private static void GetTouchScreenKeyboardType(MemoryStore store) =>
        SharedInvokeStack.Return(Find(store)?.Type ?? TouchKeyboardType.Default);

    [Serves(MethodSigCS.TouchScreenKeyboard_SetText)]
    private static void SetText(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        string text = store.ReadString();
        keyboard?.Text = text;
    }

    [Serves(MethodSigCS.TouchScreenKeyboard_SetActive)]
    private static void SetActive(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        keyboard?.Active = store.Read<bool>();
    }

    [Serves(MethodSigCS.TouchScreenKeyboard_SetCharacterLimit)]
    private static void SetCharacterLimit(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        keyboard?.CharacterLimit = store.Read<int>();
    }

    [Serves(MethodSigCS.TouchScreenKeyboard_SetSelection)]
    private static void SetSelection(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        keyboard?.Selection = store.Read<RangeInt>();
    }

    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetIsSupported)]
    private static void StaticGetIsSupported(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.IsSupported);

    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetIsInPlaceEditingAllowed)]
    private static void StaticGetIsInPlaceEditingAllowed(MemoryStore store) =>
        SharedInvokeStack.Return(TouchScreenKeyboard.IsInPlaceEditingAllowed);

    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetHideInput)]
    private static void StaticGetHideInput(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.HideInput);

    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetArea)]
    private static void StaticGetArea(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.Area);

    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetVisible)]
    private static void StaticGetVisible(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.Visible);

    [Serves(MethodSigCS.TouchScreenKeyboard_StaticSetHideInput)]
    private static void StaticSetHideInput(MemoryStore store) => TouchScreenKeyboard.HideInput = store.Read<bool>();

    // Text, type, four switches, placeholder, character limit -> twin.
    [Serves(MethodSigCS.TouchScreenKeyboard_Open)]
    private static void Open(MemoryStore store)
    {
        string text = store.ReadString();
        var type = store.Read<TouchKeyboardType>();
        bool autocorrection = store.Read<bool>();
        bool multiline = store.Read<bool>();
        bool secure = store.Read<bool>();
        bool alert = store.Read<bool>();
        string placeholder = store.ReadString();
        int characterLimit = store.Read<int>();

        TouchScreenKeyboard? keyboard =
            TouchScreenKeyboard.Open(text, type, autocorrection, multiline, secure, alert, placeholder, characterLimit);
        SharedInvokeStack.Return(new TouchScreenKeyboardWrapper(keyboard!).native_token);
    }

    private static TouchScreenKeyboard? Find(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<TouchScreenKeyboardWrapper>();
        if (wrapper == null)
            return null;
        return wrapper.board ?? throw new NullReferenceException("The device has opened no keyboard.");
    }
}
