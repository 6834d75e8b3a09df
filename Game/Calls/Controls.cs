/*
 * Wraps each kind of control in a small value around its component's handle. Shared work sits in
 * Control, whose Get and Set put the handle first and which the other types reach through their
 * Control property. Listeners do not cross to the engine themselves: Callbacks keeps them and
 * gives a number, that number is registered, and the engine later calls back with it. Text takes
 * its own path, since Get and Set accept unmanaged types only.
 */
using Game.Client;
using Tulk;

namespace Game.Calls;

// Controls of the user interface, by the handles of their components. Setting a value calls the listeners before it
// returns; Show does not call them.

/// <summary>Any control.</summary>
internal readonly record struct Control(int Handle)
{
    public bool Interactable
    {
        get => Get<bool>(MethodSigCS.Selectable_GetInteractable);
        set => Set(MethodSigCS.Selectable_SetInteractable, value);
    }

    /// <summary>Keys work this one from now on.</summary>
    public void Select() => Call.To(MethodSigCS.Selectable_Select).With(Handle).Send();

    /// <summary>
    /// Internal, so that the types below can send their own ids through it; the id must suit the
    /// kind of control behind the handle.
    /// </summary>
    internal T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Handle).Send().Read<T>();

    internal void Set<T>(MethodSigCS id, T value) where T : unmanaged => Call.To(id).With(Handle).With(value).Send();
}

internal readonly record struct Button(int Handle)
{
    public Control Control => new(Handle);

    /// <summary>
    /// The listener stays in Callbacks until its Reset, and each call here adds another one, so
    /// register once for a button and not at every refresh.
    /// </summary>
    public void OnClick(Action clicked) => Control.Set(MethodSigCS.Button_RegisterClickCallBack, Callbacks.Add(clicked));
}

internal readonly record struct Toggle(int Handle)
{
    public Control Control => new(Handle);

    public bool IsOn
    {
        get => Control.Get<bool>(MethodSigCS.Toggle_GetIsOn);
        set => Control.Set(MethodSigCS.Toggle_SetIsOn, value);
    }

    /// <summary>
    /// For bringing the toggle in line with a stored setting: through IsOn, the OnChange listener
    /// would run as if the player had clicked.
    /// </summary>
    public void Show(bool isOn) => Control.Set(MethodSigCS.Toggle_SetIsOnWithoutNotify, isOn);

    public void OnChange(Action<bool> changed) => Control.Set(MethodSigCS.Toggle_RegisterValueChangedCallBack, Callbacks.Add(changed));
}

internal readonly record struct Slider(int Handle)
{
    public Control Control => new(Handle);

    public float Value
    {
        get => Control.Get<float>(MethodSigCS.Slider_GetValue);
        set => Control.Set(MethodSigCS.Slider_SetValue, value);
    }

    /// <summary>
    /// Lets a listener correct the slider's value without being called again by its own change.
    /// </summary>
    public void Show(float value) => Control.Set(MethodSigCS.Slider_SetValueWithoutNotify, value);

    public void OnChange(Action<float> changed) => Control.Set(MethodSigCS.Slider_RegisterSliderCallBack, Callbacks.Add(changed));
}

internal readonly record struct Dropdown(int Handle)
{
    public Control Control => new(Handle);

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get => Control.Get<int>(MethodSigCS.Dropdown_GetValue);
        set => Control.Set(MethodSigCS.Dropdown_SetValue, value);
    }

    public void Show(int value) => Control.Set(MethodSigCS.Dropdown_SetValueWithoutNotify, value);

    /// <summary>
    /// Sends the whole list in one call, with the count ahead of the entries so that the receiver
    /// knows how many follow. An empty list sends a count of 0.
    /// </summary>
    public void SetOptions(params ReadOnlySpan<string> texts)
    {
        const int noSprite = 0;
        Call call = Call.To(MethodSigCS.Dropdown_SetOptions).With(Handle).WithCompact(texts.Length);
        // Each entry is a sprite number and then its text: "Low" and "High" go out as 2, 0, "Low",
        // 0, "High" after the handle. What With returns is kept, so that the next entry continues
        // from it.
        foreach (string text in texts)
            call = call.With(noSprite).WithInline(text);
        call.Send();
    }

    /// <summary>
    /// The listener gets the index of the option, not its text.
    /// </summary>
    public void OnChange(Action<int> changed) => Control.Set(MethodSigCS.Dropdown_RegisterDropdownCallBack, Callbacks.Add(changed));
}

internal readonly record struct InputField(int Handle)
{
    public Control Control => new(Handle);

    /// <summary>
    /// Reading fetches the text from the engine each time; nothing is kept here.
    /// </summary>
    public string Text
    {
        get => Call.To(MethodSigCS.InputField_GetText).With(Handle).Send().ReadText();
        set => Call.To(MethodSigCS.InputField_SetText).With(Handle).WithInline(value).Send();
    }

    public void Show(string text) => Call.To(MethodSigCS.InputField_SetTextWithoutNotify).With(Handle).WithInline(text).Send();

    /// <param name="ended">The field has lost the focus; after Enter, <paramref name="submitted"/> is called first.</param>
    public void OnEdit(Action<string>? changed = null, Action<string>? ended = null, Action<string>? submitted = null) =>
        Call.To(MethodSigCS.InputField_RegisterInputFieldCallBack).With(Handle)
            .With(Callbacks.AddForText(changed)).With(Callbacks.AddForText(ended)).With(Callbacks.AddForText(submitted)).Send();
}
