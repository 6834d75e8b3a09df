using Engine;

namespace Tulk.Impl;

/// <summary>The keyboards that the script has opened, by their wrappers. A missing one answers a default.</summary>
public static class TouchScreenKeyboardImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_Android_GetConsumesOutsideTouches, AndroidGetConsumesOutsideTouches);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_Android_SetConsumesOutsideTouches, AndroidSetConsumesOutsideTouches);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetText, GetText);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetActive, GetActive);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetStatus, GetStatus);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetCharacterLimit, GetCharacterLimit);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetCanGetSelection, GetCanGetSelection);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetCanSetSelection, GetCanSetSelection);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetSelection, GetSelection);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_GetTouchScreenKeyboardType, GetTouchScreenKeyboardType);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_SetText, SetText);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_SetActive, SetActive);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_SetCharacterLimit, SetCharacterLimit);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_SetSelection, SetSelection);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_StaticGetIsSupported, StaticGetIsSupported);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_StaticGetIsInPlaceEditingAllowed, StaticGetIsInPlaceEditingAllowed);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_StaticGetHideInput, StaticGetHideInput);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_StaticGetArea, StaticGetArea);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_StaticGetVisible, StaticGetVisible);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_StaticSetHideInput, StaticSetHideInput);
        ManagedInvokeBridge.Bind(MethodSigCS.TouchScreenKeyboard_Open, Open);
    }

    private static void AndroidGetConsumesOutsideTouches(MemoryStore store) =>
        SharedInvokeStack.Return(TouchScreenKeyboard.ConsumesOutsideTouches);

    private static void AndroidSetConsumesOutsideTouches(MemoryStore store) =>
        TouchScreenKeyboard.ConsumesOutsideTouches = store.Read<bool>();

    private static void GetText(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Text ?? "");

    private static void GetActive(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Active ?? false);

    private static void GetStatus(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Status ?? TouchKeyboardStatus.LostFocus);

    private static void GetCharacterLimit(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CharacterLimit ?? 0);

    private static void GetCanGetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CanGetSelection ?? false);

    private static void GetCanSetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CanSetSelection ?? false);

    private static void GetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Selection ?? default);

    private static void GetTouchScreenKeyboardType(MemoryStore store) =>
        SharedInvokeStack.Return(Find(store)?.Type ?? TouchKeyboardType.Default);

    private static void SetText(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        string text = store.ReadString();
        keyboard?.Text = text;
    }

    private static void SetActive(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        keyboard?.Active = store.Read<bool>();
    }

    private static void SetCharacterLimit(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        keyboard?.CharacterLimit = store.Read<int>();
    }

    private static void SetSelection(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        keyboard?.Selection = store.Read<RangeInt>();
    }

    private static void StaticGetIsSupported(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.IsSupported);

    private static void StaticGetIsInPlaceEditingAllowed(MemoryStore store) =>
        SharedInvokeStack.Return(TouchScreenKeyboard.IsInPlaceEditingAllowed);

    private static void StaticGetHideInput(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.HideInput);

    private static void StaticGetArea(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.Area);

    private static void StaticGetVisible(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.Visible);

    private static void StaticSetHideInput(MemoryStore store) => TouchScreenKeyboard.HideInput = store.Read<bool>();

    // Text, type, four switches, placeholder, character limit -> twin.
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
