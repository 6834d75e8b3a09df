using System.Numerics;
using Engine;
using Xunit;

namespace Tests.UI;

public sealed class TextGeneratorTests : IDisposable
{
    private readonly AssetHandle<Font> _font = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
    private readonly TextGenerator _generator = new();

    private TextGenerationSettings Settings => new()
    {
        Font = _font.Result,
        Color = Color.White,
        FontSize = 20,
        ScaleFactor = 1,
        LineSpacing = 1,
        RichText = true,
        Extents = new Vector2(200, 100),
        VerticalOverflow = VerticalWrapMode.Overflow,
    };

    public void Dispose() => _font.Release();

    [Theory]
    [InlineData("short", 1)]
    [InlineData("several words that are so much wider than the room they have", 3)]
    [InlineData("one\ntwo\n", 3)]
    [InlineData("", 1)]
    [InlineData("没有空格的中文句子也会在行尾换行显示", 2)]
    public void Breaks_lines_between_words_and_ideographs(string text, int lines)
    {
        Assert.True(_generator.Populate(text, Settings));
        Assert.Equal(lines, _generator.Lines.Length);
        Assert.Equal(text.Length + 1, _generator.Characters.Length);
        Assert.Equal(text.Length * 4, _generator.Vertices.Length);
        foreach (UIVertexBounds quad in Quads())
            Assert.True(quad.Max.X <= 201, $"a letter ends at {quad.Max.X}");
    }

    [Theory]
    [InlineData(TextAnchor.UpperLeft, 0, 1)]
    [InlineData(TextAnchor.MiddleCenter, 0.5f, 0.5f)]
    [InlineData(TextAnchor.LowerRight, 1, 0)]
    public void Anchors_place_the_text_in_its_room(TextAnchor anchor, float x, float y)
    {
        _generator.Populate("Hxg", Settings with { Anchor = anchor });
        Rect bounds = _generator.Bounds;
        Assert.Equal((200 - bounds.Width) * x, bounds.X, 0.01);
        Assert.Equal((100 - bounds.Height) * y, bounds.Y, 0.01);
        foreach (UIVertexBounds quad in Quads())
            Assert.True(quad.Min.X >= bounds.X - 2 && quad.Max.Y <= bounds.YMax + 2 && quad.Min.Y >= bounds.Y - 2);
    }

    [Fact]
    public void Tags_change_the_look_and_are_not_shown()
    {
        _generator.Populate("a<color=#FF0000><size=40>b</size></color><x>", Settings with { HorizontalOverflow = HorizontalWrapMode.Overflow });
        UIVertexBounds[] quads = Quads();
        Assert.Equal(1 + 1 + 3, quads.Length); // the unknown tag stays as text
        Assert.Equal(new Color32(255, 0, 0), quads[1].Color);
        Assert.True(quads[1].Size.Y > quads[0].Size.Y * 1.7f);
    }

    [Fact]
    public void Best_fit_takes_the_largest_size_that_fits()
    {
        TextGenerationSettings settings = Settings with { BestFit = true, BestFitMinSize = 5, BestFitMaxSize = 80 };
        _generator.Populate("some words to fit into the room", settings);
        int size = _generator.BestFitSize;
        Assert.InRange(size, 15, 45);
        Assert.True(_generator.Bounds.Height <= 100);
        _generator.Populate("some words to fit into the room", Settings with { FontSize = size + 1 });
        Assert.True(_generator.Bounds.Height > 100 || _generator.Bounds.Width > 200);
    }

    [Fact]
    public void Cuts_off_lines_that_do_not_fit()
    {
        string text = string.Join('\n', Enumerable.Repeat("line", 10));
        _generator.Populate(text, Settings with { VerticalOverflow = VerticalWrapMode.Truncate });
        Assert.InRange(_generator.VisibleCharacterCount, 15, 25);
        Assert.Equal(10, _generator.Lines.Length);
        Assert.Equal(_generator.VisibleCharacterCount / 5 * 4, Quads().Length);
        _generator.Populate("one\ntwo\n<b>three</b>", Settings with { VerticalOverflow = VerticalWrapMode.Truncate, Extents = new Vector2(200, 30) });
        Assert.Equal(4, _generator.VisibleCharacterCount);
    }

    [Theory]
    [InlineData("<size=1e9>a</size>")]
    [InlineData("<size=Infinity>a</size>")]
    public void Letters_have_a_largest_size(string text)
    {
        _generator.Populate(text, Settings with { HorizontalOverflow = HorizontalWrapMode.Overflow });
        Assert.InRange(Assert.Single(Quads()).Size.Y, 300, 1000);
    }

    private readonly record struct UIVertexBounds(Vector2 Min, Vector2 Max, Color32 Color)
    {
        public Vector2 Size => Max - Min;
    }

    /// <summary>The letters that show something.</summary>
    private UIVertexBounds[] Quads()
    {
        var quads = new List<UIVertexBounds>();
        for (int i = 0; i < _generator.Vertices.Length; i += 4)
        {
            Engine.UI.UIVertex upperRight = _generator.Vertices[i + 1], lowerLeft = _generator.Vertices[i + 3];
            if (upperRight.Position.X > lowerLeft.Position.X)
                quads.Add(new(new(lowerLeft.Position.X, lowerLeft.Position.Y), new(upperRight.Position.X, upperRight.Position.Y), lowerLeft.Color));
        }
        return [.. quads];
    }
}
