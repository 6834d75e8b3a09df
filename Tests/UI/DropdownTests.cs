/*
 * Opens and closes the form's Quality dropdown by pointer, keys and code, and checks what is
 * chosen, where the list lies and what remains of it. The constructor hooks _chosen to the
 * dropdown before each test, so it holds the reported values in order. Person supplies the input,
 * and List looks up the open list beneath the dropdown.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

public sealed class DropdownTests : IDisposable
{
    private readonly FormStage _form = new();
    private readonly Dropdown _dropdown;
    private readonly List<int> _chosen = [];

    public DropdownTests()
    {
        _dropdown = _form.Find<Dropdown>("Quality");
        _dropdown.ValueChanged.Add(_chosen.Add);
    }

    private WidgetStage Person => _form.Person;

    /// <summary>
    /// Searched anew on each access; null when the dropdown has no list beneath it.
    /// </summary>
    private DropdownList? List => _dropdown.GameObject.GetComponentInChildren<DropdownList>(includeInactive: true);

    public void Dispose() => _form.Dispose();

    [Fact]
    public void A_click_beside_the_list_only_closes_it_and_nothing_is_left_of_it()
    {
        Toggle music = _form.Find<Toggle>("Music");
        // Counted before the first opening, so anything a closed list leaves behind shows up in
        // the comparison below.
        int objects = ObjectRegistry.All<GameObject>().Count();
        Person.Click(_dropdown);
        Assert.InRange(List!.GetComponent<CanvasGroup>()!.Alpha, 0, 0.5f);
        Person.Wait(0.2f);
        // The field must not take this click: the selection stays on the dropdown.
        Person.Click(_form.Find<InputField>("Name"));
        Assert.Equal((false, _dropdown.GameObject), (_dropdown.IsOpen, Person.Selected));
        Assert.InRange(List.GetComponent<CanvasGroup>()!.Alpha, 0.1f, 0.99f);

        // Opened again while it fades; the list lies over the toggle.
        Person.Click(_dropdown);
        // Hits the list item above the toggle, so one value is chosen and the music stays on.
        Person.Click(music);
        Person.Wait(0.2f);
        Assert.Equal((true, 1, objects), (music.IsOn, _chosen.Count, ObjectRegistry.All<GameObject>().Count()));

        _dropdown.Show();
        // Destroyed with its list still open; the next click proves that nothing remains in the
        // way.
        EngineObject.DestroyImmediate(_dropdown.GameObject);
        Person.Click(music);
        Assert.False(music.IsOn);
    }

    [Fact]
    public void A_click_beside_a_canvas_in_the_world_closes_the_list()
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        Canvas canvas = Person.Canvas.GetComponent<Canvas>()!;
        (canvas.RenderMode, canvas.WorldCamera, canvas.Transform.Position) = (CanvasRenderMode.WorldSpace, camera, new Vector3(0, 0, 900));
        canvas.Transform.LocalScale = new Vector3(0.5f);
        // The canvas is moved and scaled in the world, so positions have to be projected through
        // the camera to become screen points.
        Vector2 Seen(Component element) => camera.WorldToScreenPoint(element.Transform.Position).AsVector2();
        Person.Run();
        Person.Click(Seen(_dropdown));
        Person.Click(Seen(_form.Find<Toggle>("Item 1")));
        Person.Click(Seen(_dropdown));
        bool wasOpen = _dropdown.IsOpen;
        Person.Click(new Vector2(5));
        EngineObject.DestroyImmediate(camera.GameObject);
        Assert.Equal((1, true, false), (_dropdown.Value, wasOpen, _dropdown.IsOpen));
    }

    [Fact]
    public void Keys_walk_the_list_which_scrolls_after_them()
    {
        _dropdown.Select();
        // Escape drops the first step down, and choosing the current item again reports nothing.
        // The last opening therefore starts at item 1, and five steps lead to 6.
        foreach (Key key in new[] { Key.Enter, Key.Down, Key.Escape, Key.Enter, Key.Enter, Key.Enter, Key.Down, Key.Down, Key.Down, Key.Down, Key.Down })
            Person.Hit(key);
        Assert.Empty(_chosen);
        // Tests a point just above the item's lower edge, which lies in the list only if the list
        // has scrolled far enough.
        Assert.True(RectTools.Contains(List!.RectTransform!, PointOf(Person.Selected!.Transform, 0.5f, 0.05f), camera: null));
        Person.Hit(Key.Enter);
        Assert.Equal([6], _chosen);
        Assert.Equal(("Custom", false), (_dropdown.CaptionText!.Content, _dropdown.IsOpen));
    }

    [Fact]
    public void A_short_list_shrinks_and_opens_upwards_at_the_lower_edge()
    {
        _dropdown.Options = [new DropdownOption { Text = "a" }, new DropdownOption { Text = "b" }];
        Assert.Equal("b", _dropdown.CaptionText!.Content);
        _dropdown.Transform.SetParent(Person.Canvas.Transform);
        _dropdown.Transform.Position = new Vector3(400, 40, 0);
        _dropdown.Show();
        // The list spans -78 to -2, on the upper side of the dropdown.
        Assert.Equal((-78, 76), (PlaceOf(List!).Y, PlaceOf(List!).Height));
    }

    [Fact]
    public void The_list_lies_over_a_canvas_of_any_order()
    {
        Person.Canvas.GetComponent<Canvas>()!.SortingOrder = 32000;
        Person.Click(_dropdown);
        // The click reaches the item only if the list is sorted above its canvas.
        Person.Click(_form.Find<Toggle>("Item 3"));
        Assert.Equal([3], _chosen);
    }
}
