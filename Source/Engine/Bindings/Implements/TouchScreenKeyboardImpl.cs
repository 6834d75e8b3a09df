/*
 * Lets scripts open on-screen keyboards and then read or change them. Open wraps the new keyboard
 * and returns the wrapper's native_token; calls on one keyboard begin with Find, which turns the
 * handle in the store back into that keyboard. Calls on the static settings of TouchScreenKeyboard
 * take no handle. Arguments come out of the store by successive reads, so a method has to read
 * them in the order its summary lists. A handle with no wrapper gives getters a default and makes
 * setters do nothing, but a wrapper with no keyboard makes Find throw.
 */
using Engine;

namespace Tulk.Impl;

/// <summary>The keyboards that the script has opened, by their wrappers. A missing one answers a default.</summary>
public static partial class TouchScreenKeyboardImpl
{
    public static partial void Bind();

    /// nothing -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_Android_GetConsumesOutsideTouches)]
    private static void AndroidGetConsumesOutsideTouches(MemoryStore store) =>
        SharedInvokeStack.Return(TouchScreenKeyboard.ConsumesOutsideTouches);

    /// bool
    [Serves(MethodSigCS.TouchScreenKeyboard_Android_SetConsumesOutsideTouches)]
    private static void AndroidSetConsumesOutsideTouches(MemoryStore store) =>
        TouchScreenKeyboard.ConsumesOutsideTouches = store.Read<bool>();

    /// handle keyboard -> text
    [Serves(MethodSigCS.TouchScreenKeyboard_GetText)]
    private static void GetText(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Text ?? "");

    /// handle keyboard -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_GetActive)]
    private static void GetActive(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Active ?? false);

    /// handle keyboard -> int `TouchKeyboardStatus`
    [Serves(MethodSigCS.TouchScreenKeyboard_GetStatus)]
    private static void GetStatus(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Status ?? TouchKeyboardStatus.LostFocus);

    /// handle keyboard -> int
    [Serves(MethodSigCS.TouchScreenKeyboard_GetCharacterLimit)]
    private static void GetCharacterLimit(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CharacterLimit ?? 0);

    /// handle keyboard -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_GetCanGetSelection)]
    private static void GetCanGetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CanGetSelection ?? false);

    /// handle keyboard -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_GetCanSetSelection)]
    private static void GetCanSetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.CanSetSelection ?? false);

    /// handle keyboard -> int start, int length
    [Serves(MethodSigCS.TouchScreenKeyboard_GetSelection)]
    private static void GetSelection(MemoryStore store) => SharedInvokeStack.Return(Find(store)?.Selection ?? default);

    /// handle keyboard -> int `TouchKeyboardType`
    [Serves(MethodSigCS.TouchScreenKeyboard_GetTouchScreenKeyboardType)]
    private static void GetTouchScreenKeyboardType(MemoryStore store) =>
        SharedInvokeStack.Return(Find(store)?.Type ?? TouchKeyboardType.Default);

    /// handle keyboard, inline text
    [Serves(MethodSigCS.TouchScreenKeyboard_SetText)]
    private static void SetText(MemoryStore store)
    {
        // The handle comes before the text in the store, so Find has to run first.
        TouchScreenKeyboard? keyboard = Find(store);
        // Read into a local ahead of the null test, so the text is taken from the store even when
        // no wrapper was found.
        string text = store.ReadString();
        keyboard?.Text = text;
    }

    /// handle keyboard, bool
    [Serves(MethodSigCS.TouchScreenKeyboard_SetActive)]
    private static void SetActive(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        // The right side of a null-conditional assignment runs only when the receiver is not null,
        // so without a wrapper the bool is neither read nor set.
        keyboard?.Active = store.Read<bool>();
    }

    /// handle keyboard, int
    [Serves(MethodSigCS.TouchScreenKeyboard_SetCharacterLimit)]
    private static void SetCharacterLimit(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        // The limit is passed on just as it was read, with no range check here: 0 or -1 reaches
        // the keyboard unchanged.
        keyboard?.CharacterLimit = store.Read<int>();
    }

    /// handle keyboard, int start, int length
    [Serves(MethodSigCS.TouchScreenKeyboard_SetSelection)]
    private static void SetSelection(MemoryStore store)
    {
        TouchScreenKeyboard? keyboard = Find(store);
        // One read takes both ints as a RangeInt, so a start of 2 and a length of 3 arrive
        // together and are set in a single step.
        keyboard?.Selection = store.Read<RangeInt>();
    }

    /// nothing -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetIsSupported)]
    private static void StaticGetIsSupported(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.IsSupported);

    /// nothing -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetIsInPlaceEditingAllowed)]
    private static void StaticGetIsInPlaceEditingAllowed(MemoryStore store) =>
        SharedInvokeStack.Return(TouchScreenKeyboard.IsInPlaceEditingAllowed);

    /// nothing -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetHideInput)]
    private static void StaticGetHideInput(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.HideInput);

    /// nothing -> rectangle
    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetArea)]
    private static void StaticGetArea(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.Area);

    /// nothing -> bool
    [Serves(MethodSigCS.TouchScreenKeyboard_StaticGetVisible)]
    private static void StaticGetVisible(MemoryStore store) => SharedInvokeStack.Return(TouchScreenKeyboard.Visible);

    /// bool
    [Serves(MethodSigCS.TouchScreenKeyboard_StaticSetHideInput)]
    private static void StaticSetHideInput(MemoryStore store) => TouchScreenKeyboard.HideInput = store.Read<bool>();

    /// inline text, int `TouchKeyboardType`, bool autocorrection, bool multiline, bool secure, bool alert, inline text placeholder, int character limit -> twin, or 0
    [Serves(MethodSigCS.TouchScreenKeyboard_Open)]
    private static void Open(MemoryStore store)
    {
        // These eight reads must keep the order of the summary, because each one takes whatever
        // comes next in the store. Swapping two of them, or dropping one, would give the later
        // variables the wrong arguments.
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
        // The null-forgiving mark only silences the compiler and tests nothing at run time. If
        // Open gave null, a wrapper is still made and its token returned.
        SharedInvokeStack.Return(new TouchScreenKeyboardWrapper(keyboard!).native_token);
    }

    /// <summary>
    /// Takes the handle out of the store, so call it once per method and before the other reads.
    /// Callers must allow for two outcomes besides a keyboard: null when the handle yields no
    /// wrapper, and an exception when the wrapper's board is null.
    /// </summary>
    private static TouchScreenKeyboard? Find(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<TouchScreenKeyboardWrapper>();
        // Null is an ordinary result that callers absorb with ?. and ??: GetText then answers
        // empty text, GetCharacterLimit 0 and GetStatus LostFocus.
        if (wrapper == null)
            return null;
        // Throwing here keeps a wrapper without a keyboard from being answered with the same
        // defaults as a missing wrapper.
        return wrapper.board ?? throw new NullReferenceException("The device has opened no keyboard.");
    }
}
