/*
 * Sends the script side's calls for input, sensors, keyboard, cursor, screen and application, and
 * compares the answers with the engine's own state. Most objects are named by integer handles and
 * by twins, both numbered in the order in which they are made. Input, Screen, App and the
 * environment are process-wide, so tests that change them put them back, in Dispose or at their
 * own end.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

using Input = Engine.Input;

public sealed class DeviceBindingTests : ScriptTest
{
    public override void Dispose()
    {
        // Screen settings outlive a test, so each one leaves a window size of 1280 by 720 behind.
        Screen.SetResolution(1280, 720, FullScreenMode.Windowed, default);
        base.Dispose();
    }

    /// <summary>
    /// The record of a touch is 68 bytes long. A wanted size of 100 is cut to 68, and -1 counts as
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(12, 12)]
    [InlineData(68, 68)]
    [InlineData(100, 68)]
    [InlineData(0, 0)]
    [InlineData(-1, 0)]
    public unsafe void A_touch_fills_no_more_than_its_record(int wanted, int filled)
    {
        Input.Post(InputEvent.Touch(1, TouchPhase.Began, new Vector2(3, 4)));
        MainLoop.RunFrame(0.1f);

        byte* buffer = stackalloc byte[128];
        // The filler shows each byte that the call writes: the buffer has to match the touch up to
        // the expected length and keep 0xEE from there to its end.
        new Span<byte>(buffer, 128).Fill(0xEE);
        Call.To(MethodSigCS.Input_GetTouch).With(0).With((nint)buffer).With(wanted).Send();

        Span<byte> expected = stackalloc byte[128];
        expected.Fill(0xEE);
        MemoryMarshal.AsBytes(Input.Touches[..1])[..filled].CopyTo(expected);
        Assert.True(expected.SequenceEqual(new Span<byte>(buffer, 128)));

        // Lets go of the touch and runs a frame, so that the next case does not start with it.
        Input.LetGo();
        MainLoop.RunFrame(0.1f);
    }

    [Fact]
    public void The_compass_has_one_twin_and_a_location_service_one_each_time()
    {
        Twin compass = Call.To(MethodSigCS.Input_GetCompass).Send().Read<Twin>();
        Assert.Equal(compass, Call.To(MethodSigCS.Input_GetCompass).Send().Read<Twin>());
        // Freeing the compass drops its twin, so the next request has to make a new one.
        Call.To(MethodSigCS.ObjectFreeWrapper).With(HandleOf(compass)).Send();
        Assert.NotEqual(compass, Call.To(MethodSigCS.Input_GetCompass).Send().Read<Twin>());

        Twin service = Call.To(MethodSigCS.Input_GetLocation).Send().Read<Twin>();
        Assert.NotEqual(service, Call.To(MethodSigCS.Input_GetLocation).Send().Read<Twin>());
        // The second CompassAlloc has handle 1 again, since freeing the compass released it. The
        // location services, neither of them freed, get 2 and 3.
        Assert.Equal(
            ["CompassAlloc 1", "ObjectFreeNativePtr t1", "CompassAlloc 1", "LocationServiceAlloc 2", "LocationServiceAlloc 3"],
            TakeCalls());
    }

    [Theory]
    [InlineData(MethodSigCS.Compass_Alloc)]
    [InlineData(MethodSigCS.LocationService_Alloc)]
    public void A_sensor_of_the_script_needs_a_twin(MethodSigCS alloc)
    {
        Assert.Equal(1, Call.To(alloc).With(NewTwin()).Send().Read<int>());
        Call.To(alloc).With(Twin.None).Send();
        Assert.Contains($"{alloc} handle", Assert.Single(TakeErrors()));
        // The refused attempt has used up no handle, so the second sensor gets 2.
        Assert.Equal(2, Call.To(alloc).With(NewTwin()).Send().Read<int>());
    }

    [Fact]
    public void A_keyboard_is_edited_by_its_handle_and_a_missing_one_answers_defaults()
    {
        // The last argument, 6, limits the length of the text, which the values read back below
        // depend on.
        Twin twin = Call.To(MethodSigCS.TouchScreenKeyboard_Open)
            .WithInline("text").With(TouchKeyboardType.Search).With(true).With(false).With(false).With(false).WithInline("hint").With(6)
            .Send().Read<Twin>();
        int keyboard = HandleOf(twin);
        Call.To(MethodSigCS.TouchScreenKeyboard_SetText).With(keyboard).WithInline("a longer one").Send();
        Call.To(MethodSigCS.TouchScreenKeyboard_SetSelection).With(keyboard).With(new RangeInt(4, 9)).Send();

        // "a longer one" is cut to its first six characters. The selection asks for nine
        // characters from position 4, but only two are left, so its length becomes 2.
        Assert.Equal("a long", Call.To(MethodSigCS.TouchScreenKeyboard_GetText).With(keyboard).Send().ReadText());
        Assert.Equal(new RangeInt(4, 2), Call.To(MethodSigCS.TouchScreenKeyboard_GetSelection).With(keyboard).Send().Read<RangeInt>());
        Assert.Equal(10, Call.To(MethodSigCS.TouchScreenKeyboard_GetTouchScreenKeyboardType).With(keyboard).Send().Read<int>());

        Call.To(MethodSigCS.TouchScreenKeyboard_SetActive).With(keyboard).With(false).Send();
        Assert.Equal(1, Call.To(MethodSigCS.TouchScreenKeyboard_GetStatus).With(keyboard).Send().Read<int>());

        // Handle 0 stands for no keyboard: reading gives an empty text and status 3, and setting
        // the text does nothing, all without an exception.
        Assert.Equal("", Call.To(MethodSigCS.TouchScreenKeyboard_GetText).With(0).Send().ReadText());
        Assert.Equal(3, Call.To(MethodSigCS.TouchScreenKeyboard_GetStatus).With(0).Send().Read<int>());
        Call.To(MethodSigCS.TouchScreenKeyboard_SetText).With(0).WithInline("x").Send();
    }

    [Fact]
    public void The_cursor_shows_a_live_texture_or_none()
    {
        var image = new Texture2D(2, 2);
        int handle = HandleOf(image.ToNativePointer());
        void Set(int texture) => Call.To(MethodSigCS.Cursor_SetCursor).With(texture).With(Vector2.One).With(CursorMode.Auto).Send();

        Set(handle);
        Assert.Same(image, Cursor.Image);
        Call.To(MethodSigCS.ObjectFreeWrapper).With(handle).Send();
        // The handle is freed and leads to no texture, so the call leaves the cursor as it is.
        // Only 0 takes the image away.
        Set(handle);
        Assert.Same(image, Cursor.Image);
        Set(0);
        Assert.Null(Cursor.Image);
    }

    [Fact]
    public void Display_records_travel_field_by_field()
    {
        using var window = new GameWindow(new WindowOptions { Width = 64, Height = 32, Offscreen = true });
        Screen.Window = window;
        DisplayInfo display = Screen.MainWindowDisplay;

        MessageReader layout = Call.To(MethodSigCS.Screen_GetDisplayLayout).Send();
        // The list starts with its length in compact form, then come the fields of each display in
        // a fixed order. Reading exactly to the end proves that no field is missing or extra.
        Assert.Equal(1, layout.ReadCompact());
        Assert.Equal((display.Width, display.Height), (layout.Read<int>(), layout.Read<int>()));
        Assert.Equal(display.RefreshRate, layout.Read<RefreshRate>());
        Assert.Equal(display.WorkArea, layout.Read<RectInt>());
        Assert.Equal(display.Name, layout.ReadText());
        Assert.True(layout.IsAtEnd);

        // Offscreen nothing moves, but a missing last argument shows where the record was taken to end.
        Call Move() => Call.To(MethodSigCS.Screen_MoveMainWindowTo)
            .With(display.Width).With(display.Height).With(display.RefreshRate).With(display.WorkArea).WithInline(display.Name).With(30);
        // With both coordinates the message is read without an error; without the second one the
        // read runs past the end and logs one. A record read too long would already fail here, one
        // read too short would hide the gap below.
        Move().With(40).Send();
        Assert.Empty(TakeErrors());
        Move().Send();
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void Quitting_hands_on_the_exit_code()
    {
        Call.To(MethodSigCS.Application_Quit).With(-7).Send();
        Assert.Equal((true, -7), (App.IsQuitting, App.ExitCode));
        // The flag is process-wide and would otherwise still be set for later tests.
        App.IsQuitting = false;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // a file is in the way
    public void The_folder_for_what_may_be_lost_is_the_users_alone(bool canBeMade)
    {
        const string place = "XDG_CACHE_HOME";
        string? before = Environment.GetEnvironmentVariable(place);
        DirectoryInfo cache = Directory.CreateTempSubdirectory("test-cache");
        string own = Path.Combine(cache.FullName, App.Identifier);
        if (canBeMade)
            Directory.CreateDirectory(own); // of an earlier start, open to all
        else
            File.WriteAllText(own, "");
        // Points the user's cache folder at a temporary one, in which the application's own name
        // is already taken by a folder or by a file.
        Environment.SetEnvironmentVariable(place, cache.FullName);
        App.TemporaryCachePath = null!; // the next question finds it anew

        string answer = Call.To(MethodSigCS.Application_getTemporaryCachePath).Send().ReadText();
        // Read before the clean-up deletes the folder.
        UnixFileMode mode = File.GetUnixFileMode(answer);
        // Everything is put back before the assertion, so that a failure does not leave later
        // tests with the changed path.
        Environment.SetEnvironmentVariable(place, before);
        App.TemporaryCachePath = null!;
        cache.Delete(recursive: true);
        // With a file in the way, the answer is a folder outside the temporary cache, which the
        // deletion above does not reach.
        if (!canBeMade)
            Directory.Delete(answer);

        // The existing folder is used but closed to others; otherwise another place is answered.
        // Either way only the user may read, write and enter it.
        Assert.Equal((canBeMade, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute), (answer == own, mode));
    }
}
