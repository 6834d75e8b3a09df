/*
 * Sends native calls by their id, as the script would, and checks what controls, layout groups and
 * settings wrappers make of them. A test builds components on the canvas of _stage, turns them
 * into integer handles with HandleOf, sends calls through Get, Set, Alloc, Bytes or Call itself,
 * and compares the reply or the component's own state. Refused calls show up as errors that
 * TakeErrors collects. Placement changes only after a layout, so a test runs a frame or sends a
 * layout call before it reads places.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using static Tests.UI.WidgetStage;
using static Tulk.MethodSigCS;

namespace Tests.UI;

/// <summary>The script's calls on controls, layout and the wrappers of their settings.</summary>
public sealed class WidgetCallTests : ScriptTest
{
    /// <summary>
    /// Entries are Name:kind, and the kind tells how many bytes are sent: b one, w two, i and f
    /// four, v eight, c sixteen. The space at the end matters, because the input fields add their
    /// own entries behind it and the test splits at each space.
    /// </summary>
    private const string FieldSettings = "ShouldHideMobileInput:b CaretBlinkRate:f CaretWidth:i CaretColor:c CustomCaretColor:b SelectionColor:c "
        + "CharacterLimit:i LineType:i InputType:i CharacterValidation:i ReadOnly:b AsteriskChar:w ";

    private readonly WidgetStage _stage = new();

    public override void Dispose()
    {
        // Destroying the canvas also runs two frames, here still with the base class undisposed.
        // Controls left alive would be counted by the test that expects exactly two selectables.
        _stage.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The padding test needs this width of 400, as its row takes up 325. Without a parent the
    /// element goes straight onto the canvas.
    /// </summary>
    private T Add<T>(Component? parent = null) where T : Component => _stage.Add<T>(new Rect(0, 0, 400, 50), parent);

    private static T Get<T>(MethodSigCS id, int handle) where T : unmanaged => Call.To(id).With(handle).Send().Read<T>();

    /// <summary>
    /// The value is sent as the type T that the compiler infers, so a float setting needs 100f: a
    /// plain 100 would send the bytes of an int.
    /// </summary>
    private static void Set<T>(MethodSigCS id, int handle, T value) where T : unmanaged => Call.To(id).With(handle).With(value).Send();

    private int Alloc(MethodSigCS id) => Call.To(id).With(NewTwin()).Send().Read<int>();

    /// <summary>
    /// Reads the reply to its end, so settings of any type compare as text and surplus bytes fail
    /// too. An int of 3 reads as 03000000, lowest byte first.
    /// </summary>
    private static string Bytes(MethodSigCS id, int handle) => Convert.ToHexString(Call.To(id).With(handle).Send().ReadRest());

    /// <summary>Writes each plain setting of a class by its setter: its getter must change, and no other one of them.</summary>
    [Theory]
    [InlineData(typeof(Selectable), "Selectable", "Transition:i Interactable:b")]
    [InlineData(typeof(Slider), "Slider", "MaxValue:f MinValue:f WholeNumbers:b")]
    [InlineData(typeof(Scrollbar), "Scrollbar", "Size:f NumberOfSteps:i Value:f")]
    [InlineData(typeof(Toggle), "Toggle", "ToggleTransition:i IsOn:b")]
    [InlineData(typeof(ToggleGroup), "ToggleGroup", "AllowSwitchOff:b")]
    [InlineData(typeof(ScrollRect), "ScrollRect", "Horizontal:b Vertical:b MovementType:i Elasticity:f Inertia:b DecelerationRate:f ScrollSensitivity:f Velocity:v "
        + "HorizontalScrollbarVisibility:i VerticalScrollbarVisibility:i HorizontalScrollbarSpacing:f VerticalScrollbarSpacing:f")]
    [InlineData(typeof(Dropdown), "Dropdown", "AlphaFadeSpeed:f")]
    [InlineData(typeof(DistanceFieldDropdown), "DropdownTMP", "AlphaFadeSpeed:f Interactable:b")]
    [InlineData(typeof(InputField), "InputField", FieldSettings + "ShouldActivateOnSelect:b KeyboardType:i")]
    [InlineData(typeof(DistanceFieldInputField), "InputFieldTMP", FieldSettings + "ShouldHideSoftKeyboard:b ScrollSensitivity:f PointSize:f LineLimit:i")]
    [InlineData(typeof(GridLayoutGroup), "GridLayoutGroup", "StartCorner:i StartAxis:i CellSize:v Spacing:v Constraint:i ConstraintCount:i")]
    [InlineData(typeof(VerticalLayoutGroup), "HorizontalOrVerticalLayoutGroup", "Spacing:f ChildForceExpandWidth:b ChildForceExpandHeight:b "
        + "ChildControlWidth:b ChildControlHeight:b ChildScaleWidth:b ChildScaleHeight:b ReverseArrangement:b")]
    [InlineData(typeof(LayoutElement), "LayoutElement", "IgnoreLayout:b MinWidth:f MinHeight:f PreferredWidth:f PreferredHeight:f FlexibleWidth:f FlexibleHeight:f LayoutPriority:i")]
    [InlineData(typeof(ContentSizeFitter), "ContentSizeFitter", "HorizontalFit:i VerticalFit:i")]
    [InlineData(typeof(AspectRatioFitter), "AspectRatioFitter", "AspectMode:i AspectRatio:f")]
    [InlineData(null, "ColorBlock", "NormalColor:c HighlightedColor:c PressedColor:c SelectedColor:c DisabledColor:c ColorMultiplier:f FadeDuration:f")]
    [InlineData(null, "Navigation", "Mode:i WrapAround:b")]
    [InlineData(null, "RectOffset", "Left:i Right:i Top:i Bottom:i")]
    public void Each_setting_is_kept_apart_from_the_others(Type? type, string prefix, string settings)
    {
        int handle = type is null ? Alloc(Enum.Parse<MethodSigCS>(prefix + "_Alloc")) : HandleOf(Add<RectTransform>().GameObject.AddComponent(type)!);
        string[] all = settings.Split(' ');
        // Cuts off the kind, so Size:f under Scrollbar reads Scrollbar_GetSize. Enum.Parse throws
        // on an unknown name, so a misspelt entry fails instead of being passed over.
        string[] ReadAll() => [.. all.Select(setting => Bytes(Enum.Parse<MethodSigCS>($"{prefix}_Get{setting[..^2]}"), handle))];
        for (int i = 0; i < all.Length; i++)
        {
            // Read anew in each round, since settings written in earlier rounds keep their values.
            // Only entry i is then replaced, so the last comparison catches a setter that touches
            // a neighbour.
            string[] expected = ReadAll();
            // Chooses the bytes to send: a bool is flipped, an int becomes 3, w becomes 0x0023,
            // the character #, and each float becomes 0.5, which is 0x3F000000. A Spacing:v is
            // thus 0000003F twice.
            string value = all[i][^1] switch
            {
                'b' => expected[i] == "00" ? "01" : "00",
                'i' => "03000000",
                'w' => "2300",
                var kind => string.Concat(Enumerable.Repeat("0000003F", kind switch { 'f' => 1, 'v' => 2, _ => 4 })),
            };
            // If the setting already held the value, a setter that does nothing would pass.
            Assert.NotEqual(value, expected[i]);
            Call call = Call.To(Enum.Parse<MethodSigCS>($"{prefix}_Set{all[i][..^2]}")).With(handle);
            // Sending byte by byte lets one loop serve every kind. The same line stores the value
            // as what entry i must read from now on.
            foreach (byte part in Convert.FromHexString(expected[i] = value))
                call = call.With(part);
            call.Send();
            Assert.Equal(expected, ReadAll());
        }
    }

    /// <summary>
    /// Each getter is asked with handle 0 and with a button, which is not the kind it is for, and
    /// must give the same answer both times. The whole reply is compared, so 1f must come back as
    /// exactly 0000803F.
    /// </summary>
    [Theory]
    [InlineData(Slider_GetMaxValue, 1f)]
    [InlineData(ScrollRect_GetNormalizedPosition, 0f, 0f)]
    [InlineData(InputField_GetSelectionColor, 0.658f, 0.807f, 1f, 0.752f)]
    [InlineData(InputFieldTMP_GetCaretBlinkRate, 0.85f)]
    [InlineData(InputFieldTMP_GetPointSize, 0f)]
    [InlineData(InputField_GetPreferredHeight, -1f)]
    [InlineData(ColorBlock_GetPressedColor, 1f, 1f, 1f, 1f)]
    [InlineData(ColorBlock_GetFadeDuration, 0.1f)]
    public void What_is_missing_reads_as_its_call_says(MethodSigCS id, params float[] expected)
    {
        foreach (int handle in new[] { 0, HandleOf(Add<Button>()) })
            Assert.Equal(Convert.ToHexString([.. expected.SelectMany(BitConverter.GetBytes)]), Bytes(id, handle));
    }

    /// <param name="outcomes">After handle 0, a handle of another kind and one that names nothing: kept or cleared, with ! for an error.</param>
    [Theory]
    [InlineData(typeof(Slider), "Slider_HandleRect", typeof(RectTransform), "cleared kept! kept!")]
    [InlineData(typeof(Scrollbar), "Scrollbar_HandleRect", typeof(RectTransform), "kept kept kept")]
    [InlineData(typeof(ScrollRect), "ScrollRect_VerticalScrollbar", typeof(Scrollbar), "kept kept kept")]
    [InlineData(typeof(Toggle), "Toggle_Group", typeof(ToggleGroup), "cleared kept kept")]
    [InlineData(typeof(Button), "Selectable_TargetGraphic", typeof(RawImage), "cleared kept! cleared")]
    [InlineData(typeof(Button), "Selectable_Image", typeof(Image), "cleared kept! kept!")]
    [InlineData(typeof(DistanceFieldDropdown), "DropdownTMP_CaptionText", typeof(DistanceFieldUIText), "kept kept kept")]
    [InlineData(typeof(InputField), "InputField_TextComponent", typeof(Engine.UI.Text), "cleared kept kept")]
    [InlineData(null, "Navigation_SelectOnLeft", typeof(Slider), "cleared kept cleared")]
    public void A_link_that_misses_is_kept_or_cleared(Type? type, string link, Type linkedType, string outcomes)
    {
        // The pattern with var matches whatever it gets and only names the object. That object
        // already has its rectangle, which is handed back when one is wanted; other kinds are
        // added as components.
        Component Make(Type made) => Add<RectTransform>().GameObject is var holder && made == typeof(RectTransform) ? holder.Transform : holder.AddComponent(made)!;
        MethodSigCS set = Enum.Parse<MethodSigCS>(link.Replace("_", "_Set")), get = Enum.Parse<MethodSigCS>(link.Replace("_", "_Get"));
        int handle = type is null ? Alloc(Navigation_Alloc) : HandleOf(Make(type)), linked = HandleOf(Make(linkedType));
        TakeErrors(); // registering the class of rectangles says that they have no switch
        // For a slider's HandleRect, handle 0 empties the link in silence, while the CanvasGroup
        // and the unknown number leave it and log one error each: cleared kept! kept!.
        Assert.Equal(outcomes, string.Join(' ', new[] { 0, HandleOf(Add<CanvasGroup>()), 99_999 }.Select(miss =>
        {
            // The link is set again before each miss, or one cleared by the miss before would look
            // cleared once more.
            Set(set, handle, linked);
            Assert.Equal(linked, HandleOf(Get<Twin>(get, handle)));
            Set(set, handle, miss);
            return (Get<Twin>(get, handle) == Twin.None ? "cleared" : "kept") + new string('!', TakeErrors().Length);
        })));
    }

    [Fact]
    public void A_padding_changed_through_its_wrapper_counts_at_the_next_layout()
    {
        var row = Add<HorizontalLayoutGroup>();
        int group = HandleOf(row), padding = Alloc(RectOffset_Alloc);
        LayoutElement[] children = [Add<LayoutElement>(row), Add<LayoutElement>(row), Add<LayoutElement>(row)];
        foreach (LayoutElement child in children)
            Set(LayoutElement_SetPreferredWidth, HandleOf(child), 100f);
        // With expansion on, the children would share the 75 that are left of the row's 400, and
        // the places below would shift.
        Set(HorizontalOrVerticalLayoutGroup_SetChildForceExpandWidth, group, false);
        Set(HorizontalOrVerticalLayoutGroup_SetSpacing, group, 10f);
        Set(RectOffset_SetLeft, padding, 5);
        Set(LayoutGroup_SetPadding, group, padding);
        _stage.Run();
        // The left padding is 5, and each child takes 100 and a gap of 10: 5, 115, 225. The last
        // child ends at 225 + 100 = 325, the preferred width.
        Assert.Equal([5, 115, 225], children.Select(child => PlaceOf(child).X));
        Assert.Equal(325, Get<float>(LayoutGroup_GetPreferredWidth, group));

        // The wrapper is changed after it was handed over, and handle 0 does not take it away: the
        // group still uses it, and the new 20 counts at the next layout.
        Set(RectOffset_SetLeft, padding, 20);
        Set(LayoutGroup_SetPadding, group, 0);
        // The call of the vertical class moves nothing in a horizontal group, so the child stays
        // at 5. The horizontal one lays out at once, without a frame.
        Call.To(VerticalLayoutGroup_SetLayoutHorizontal).With(group).Send();
        Assert.Equal(5, PlaceOf(children[0]).X);
        Call.To(HorizontalLayoutGroup_SetLayoutHorizontal).With(group).Send();
        Assert.Equal(20, PlaceOf(children[0]).X);
        Assert.Equal(new Rect(20, 0, 80, 50), Call.To(RectOffset_Remove).With(padding).With(new Rect(0, 0, 100, 50)).Send().Read<Rect>());

        Set(RectOffset_SetLeft, padding, 30);
        Set(LayoutGroup_SetPadding, group, padding);
        _stage.Run();
        Assert.Equal(30, PlaceOf(children[0]).X);

        // Earlier calls to the script are dropped first. Two reads then give the same twin without
        // a call, so the padding's wrapper is kept and not made anew.
        TakeCalls();
        Assert.Equal(Get<Twin>(LayoutGroup_GetPadding, group), Get<Twin>(LayoutGroup_GetPadding, group));
        Assert.Empty(TakeCalls());
        Set(LayoutGroup_SetPadding, group, group);
        Assert.Equal(["LayoutGroup_SetPadding Has padding_token But No Wrapper ! "], TakeErrors());
    }

    [Fact]
    public void Values_are_handed_out_as_copies_and_triggers_as_themselves()
    {
        Button button = Add<Button>();
        int handle = HandleOf(button);
        var colors = Get<Twin>(Selectable_GetColors, handle);
        Assert.Equal(colors, Call.To(ColorBlock_GetDefaultColorBlock).Send().Read<Twin>());
        // Only the wrapper changes. The button keeps its own block, so its next read must come
        // back as a different twin.
        Set(ColorBlock_SetFadeDuration, HandleOf(colors), 2f);
        Assert.NotEqual(colors, Get<Twin>(Selectable_GetColors, handle));
        Set(Selectable_SetColors, handle, HandleOf(colors));
        // Setting copies as well: the 3 written to the wrapper afterwards does not reach the
        // button, which stays at 2.
        Set(ColorBlock_SetFadeDuration, HandleOf(colors), 3f);
        Assert.Equal(2, button.Colors.FadeDuration);

        int first = Alloc(Navigation_Alloc), second = Alloc(Navigation_Alloc);
        // WrapAround is set on the first alone, and the two still count as equal; a SelectOnUp on
        // one side makes them differ.
        Set(Navigation_SetWrapAround, first, true);
        Assert.True(first != second && Call.To(Navigation_Equals).With(first).With(second).Send().Read<bool>());
        Set(Navigation_SetSelectOnUp, first, handle);
        Assert.False(Call.To(Navigation_Equals).With(first).With(second).Send().Read<bool>());

        // Unlike the colors, triggers are shared: what is written through the wrapper shows in the
        // button. Handle 0 takes them away, though it leaves a group's padding alone.
        int triggers = HandleOf(Get<Twin>(Selectable_GetAnimationTriggers, handle));
        Call.To(AnimationTriggers_SetPressedTrigger).With(triggers).WithInline("Down").Send();
        Assert.Equal("Down", button.AnimationTriggers!.PressedTrigger);
        Set(Selectable_SetAnimationTriggers, handle, 0);
        Assert.Equal(Twin.None, Get<Twin>(Selectable_GetAnimationTriggers, handle));
        Call.To(SpriteState_Alloc).With(Twin.None).Send();
        Assert.Contains("SpriteState_Alloc: Invalid native pointer", Assert.Single(TakeErrors()));
    }

    [Fact]
    public unsafe void Controls_are_listed_into_a_buffer_that_is_checked()
    {
        int[] handles = [HandleOf(Add<Button>()), HandleOf(Add<Toggle>())];
        // Address 1 marks a slot as untouched, which an empty twin with address 0 could not do.
        Twin* buffer = stackalloc Twin[] { new(1), new(1), new(1), new(1) };
        // With two controls and room for three, slots 0 and 1 are filled, slot 2 is cleared to 0,
        // and slot 3, past the given length, keeps its 1. With room for one the answer is the
        // number written, not the number of controls.
        Assert.Equal(2, Call.To(Selectable_AllSelectablesNoAlloc).With((nint)buffer).With(3).Send().Read<int>());
        Assert.Equal((handles[0], handles[1], 0, 1), (HandleOf(buffer[0]), HandleOf(buffer[1]), buffer[2].Address, buffer[3].Address));
        Assert.Equal(1, Call.To(Selectable_AllSelectablesNoAlloc).With((nint)buffer).With(1).Send().Read<int>());
        Call.To(Selectable_AllSelectablesNoAlloc).With((nint)buffer).With(-1).Send();
        Call.To(Selectable_AllSelectablesNoAlloc).With((nint)0).With(1).Send();
        Assert.Equal(2, TakeErrors().Length);
    }

    [Fact]
    public void The_script_may_change_a_group_while_it_is_told_of_its_toggles()
    {
        ToggleGroup group = Add<ToggleGroup>();
        Toggle[] toggles = [Add<Toggle>(), Add<Toggle>()];
        // Each toggle is switched on before it joins, so that the group has two members that are
        // on at once.
        foreach (Toggle toggle in toggles)
        {
            toggle.IsOn = true;
            group.RegisterToggle(toggle);
        }
        int handle = HandleOf(group);
        HandleOf(typeof(Toggle));
        // The toggles have no twins yet, so listing them asks the script for some, and this
        // handler takes toggles[1] out in the middle of it. Both must still be in the answer, so
        // the listing must not depend on the group staying as it was.
        Answer = call =>
        {
            group.UnregisterToggle(toggles[1]);
            return AnswerWithTwin(call);
        };
        Assert.Equal(2, Call.To(ToggleGroup_ActiveToggles).With(handle).Send().ReadArray<Twin>()!.Count(twin => twin != Twin.None));
        Call.To(ToggleGroup_NotifyToggleOn).With(handle).With(HandleOf(toggles[1])).With(true).Send();
        Assert.Contains("no member", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void Options_travel_without_presence_bits_and_their_sprites_are_announced_first()
    {
        var dropdown = Add<DistanceFieldDropdown>();
        int handle = HandleOf(dropdown);
        Sprite sprite = Sprite.Create(Texture2D.White, new Rect(0, 0, 1, 1), Vector2.Zero)!;
        dropdown.Options = [new DropdownOption { Text = "A", Sprite = sprite }];
        // The reply holds a compact count, then the sprite's twin and the text. A presence bit in
        // between would spoil the values, and one behind them would fail IsAtEnd.
        MessageReader answer = Call.To(DropdownTMP_GetOptions).With(handle).Send();
        (long count, Twin twin, string text) = (answer.ReadCompact(), answer.Read<Twin>(), answer.ReadText());
        Assert.Equal((1, "A", true), (count, text, answer.IsAtEnd));

        Call.To(DropdownTMP_AddOptions_OptionData).With(handle).WithCompact(1).With(HandleOf(twin)).WithInline("B").Send();
        Call.To(DropdownTMP_AddOptions_String).With(handle).WithCompact(1).WithInline("C").Send();
        // The first of the two handles is the dropdown's and no sprite, yet it adds an option,
        // with empty text and no sprite. The count of -1 in the next call leaves the list as it
        // is.
        Call.To(DropdownTMP_AddOptions_Sprite).With(handle).WithCompact(2).With(handle).With(HandleOf(twin)).Send();
        Call.To(DropdownTMP_SetOptions).With(handle).WithCompact(-1).Send();
        Assert.Single(TakeErrors());
        Assert.Equal([("A", true), ("B", true), ("C", false), ("", false), ("", true)], dropdown.Options.Select(option => (option.Text, option.Sprite == sprite)));

        Call.To(Dropdown_GetOptions).With(handle).Send();
        Assert.Equal(["Dropdown_GetOptions Get Null Dropdown ComponentWrapper ! "], TakeErrors());
        // The sprite is no child of the canvas, so disposing of the stage would not destroy it.
        EngineObject.DestroyImmediate(sprite);
    }

    [Fact]
    public void Each_request_for_the_keyboard_gets_a_twin_of_its_own()
    {
        int field = HandleOf(Add<InputField>());
        Assert.Equal(Twin.None, Get<Twin>(InputField_GetTouchScreenKeyboard, field));
        Call.To(InputField_ActivateInputField).With(field).Send();
        // Two reads in a row give different twins, unlike the padding's getter, which hands out
        // the one it has.
        Assert.NotEqual(Get<Twin>(InputField_GetTouchScreenKeyboard, field), Get<Twin>(InputField_GetTouchScreenKeyboard, field));
    }
}
