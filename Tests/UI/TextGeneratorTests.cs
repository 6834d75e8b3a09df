/*
 * Checks TextGenerator on its own, without a canvas: a test populates _generator with a string and
 * settings, then reads lines, characters, vertices and bounds. Settings describes a room of 200 by
 * 100 at font size 20, and tests vary it with "with" expressions. Each Populate replaces the
 * result before it, so whatever is compared later must be copied first. Quads turns the vertices,
 * four to a character of the string with tags included, into rectangles and leaves out those
 * without width.
 */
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

    /// <summary>
    /// A break at the end opens one more line, so "one\ntwo\n" has three, and the empty text still
    /// has one. The Chinese text has 18 characters; at about 20 wide each they need some 360 and so
    /// two lines of 200.
    /// </summary>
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
        // One record more than the text has characters, for the place after the last. The vertices
        // have no such extra.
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
        // x and y are the shares of the free room to the left of and below the text. Y grows
        // upwards: UpperLeft has y = 1, so the text starts at 100 minus its height.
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
        // The letters a and b, and the three characters of "<x>".
        Assert.Equal(1 + 1 + 3, quads.Length); // the unknown tag stays as text
        Assert.Equal(new Color32(255, 0, 0), quads[1].Color);
        // Size 40 against 20 doubles the letter; 1.7 leaves some slack.
        Assert.True(quads[1].Size.Y > quads[0].Size.Y * 1.7f);
    }

    /// <summary>As when a text is typed out: what has not been typed yet is there, but not seen.</summary>
    [Theory]
    [InlineData("A \"Vex\" AVATAR, Yes. E\u0301", "<color=#00000000>", "</color>")]
    [InlineData("没有，空格。的中文。", "<b>", "</b>")]
    public void A_tag_that_changes_no_width_moves_no_letter(string text, string open, string close)
    {
        // Many widths, so that line ends fall at many places in the text.
        for (int width = 40; width < 200; width += 3)
        {
            TextGenerationSettings settings = Settings with { Extents = new Vector2(width, 100) };
            _generator.Populate(text, settings);
            // The copy is needed because the loop below populates the same generator again.
            TextCharacter[] expected = [.. _generator.Characters];
            // Tries each cut from before the first character to after the last, also between the E
            // and its combining accent.
            for (int at = 0; at <= text.Length; at++)
            {
                _generator.Populate(text[..at] + open + text[at..] + close, settings);
                Assert.Equal(expected[..at], _generator.Characters[..at]);
                // Characters behind the cut lie further on by the length of the opening tag: with
                // "<b>" at 2, expected[2] is compared with index 5. The ends drop the closing tag
                // and the end record.
                Assert.Equal(expected[at..^1], _generator.Characters[(at + open.Length)..^(close.Length + 1)]);
            }
        }
    }

    [Fact]
    public void A_ligature_is_cut_into_its_letters()
    {
        // Boxes: f is 60 wide, i 40, and both together 90.
        const string file = "AAEAAAAIAIAAAwAAR1NVQrEFtAgAAAG4AAAAUGNtYXAAfgDAAAABGAAAADxnbHlm4lXEGAAAAWAAAABYaGVhZC4cuqUAAACMAAAANmhoZWEArABLAAAA"
            + "xAAAACRobXR4APAAAAAAAQgAAAAQbG9jYQBCACwAAAFUAAAACm1heHAABgAGAAAA6AAAACAAAQAAAAEAAAS29dRfDzz1AAMAZAAAAADnVj56AAAAAOdWPn8AAAAAAFoAUAAA"
            + "AAMAAgAAAAAAAAABAAAAUP/sAAAAWgAAAAAAWgABAAAAAAAAAAAAAAAAAAAABAABAAAABAAEAAEAAAAAAAIAAAAAAAAAAAAAAAAAAAAAADIAAAA8AAAAKAAAAFoAAAAAAAIA"
            + "AAADAAAAFAADAAEAAAAUAAQAKAAAAAYABAABAAIAZgBp//8AAABmAGn///+b/5kAAQAAAAAAAAAAAAsAFgAhACwAAAABAAAAAAAyADIAAwAAMTUzFTIyMgAAAQAAAAAAPABQ"
            + "AAMAADE1MxU8UFAAAAEAAAAAACgAUAADAAAxNTMVKFBQAAABAAAAAABaAFAAAwAAMTUzFVpQUAAAAQAAAAoAHgAsAAFERkxUAAgABAAAAAD//wABAAAAAWxpZ2EACAAAAAEA"
            + "AAABAAQABAAAAAEACAABABIAAQAIAAEABAADAAIAAgABAAEAAQ==";
        string path = Path.GetTempFileName();
        File.WriteAllBytes(path, Convert.FromBase64String(file));
        var font = new Font([FontFace.Read(path)!], 100, ownsFaces: true);
        _generator.Populate("f<color=#FF0000>i</color>f", Settings with { Font = font, FontSize = 100 });
        // The first f and the i form the ligature although a tag stands between them. Its width of
        // 90 is cut into two halves of 45, each with its own colour. The last f stands alone and
        // keeps its 60, from 90 to 150.
        Assert.Equal(
            [new(new(0, 20), new(45, 100), new(255, 255, 255)), new(new(45, 20), new(90, 100), new(255, 0, 0)), new(new(90, 20), new(150, 100), new(255, 255, 255))],
            Quads());
        // The indices count the tags: i comes after f and 15 characters of opening tag, at 16, and
        // the last f after 8 more of closing tag, at 25.
        Assert.Equal([0, 45, 90], new[] { 0, 16, 25 }.Select(i => _generator.Characters[i].Cursor.X));
        // Vertex 1 is the upper right corner of the f, and vertex 64 the first corner of the i,
        // where the cut is.
        Assert.Equal(_generator.Vertices[1].TexCoord0, _generator.Vertices[16 * 4].TexCoord0); // the parts meet in the texture too
        EngineObject.DestroyImmediate(font);
        File.Delete(path);
    }

    [Fact]
    public void A_character_of_several_glyphs_begins_at_the_first()
    {
        _generator.Populate("xx\u0302", Settings); // the font has no such letter, and no such accent
        Assert.Equal(_generator.Characters[0].Width, _generator.Characters[1].Cursor.X, 0.01f);
        Assert.True(_generator.Characters[1].Width > _generator.Characters[0].Width + 1);
        // Too narrow for both letters, but the accent gets no line of its own: two lines, not
        // three.
        _generator.Populate("xx\u0302", Settings with { Extents = new Vector2(12, 100) });
        Assert.Equal(2, _generator.Lines.Length);
    }

    [Fact]
    public void Best_fit_takes_the_largest_size_that_fits()
    {
        TextGenerationSettings settings = Settings with { BestFit = true, BestFitMinSize = 5, BestFitMaxSize = 80 };
        _generator.Populate("some words to fit into the room", settings);
        // Kept before the next Populate, which runs without best fit.
        int size = _generator.BestFitSize;
        Assert.InRange(size, 15, 45);
        Assert.True(_generator.Bounds.Height <= 100);
        // One size larger must overflow in height or width; this shows that the size found is the
        // largest and not merely one that fits.
        _generator.Populate("some words to fit into the room", Settings with { FontSize = size + 1 });
        Assert.True(_generator.Bounds.Height > 100 || _generator.Bounds.Width > 200);
    }

    [Fact]
    public void Cuts_off_lines_that_do_not_fit()
    {
        string text = string.Join('\n', Enumerable.Repeat("line", 10));
        _generator.Populate(text, Settings with { VerticalOverflow = VerticalWrapMode.Truncate });
        // Each line takes 5 characters with its break, so this means about three to five lines.
        Assert.InRange(_generator.VisibleCharacterCount, 15, 25);
        // The lines cut off are still counted.
        Assert.Equal(10, _generator.Lines.Length);
        // Of each 5 visible characters the break draws nothing: 20 visible ones would give 16
        // quads.
        Assert.Equal(_generator.VisibleCharacterCount / 5 * 4, Quads().Length);
        _generator.Populate("one\ntwo\n<b>three</b>", Settings with { VerticalOverflow = VerticalWrapMode.Truncate, Extents = new Vector2(200, 30) });
        // Just "one" and its break; the tags in the part cut off add nothing.
        Assert.Equal(4, _generator.VisibleCharacterCount);
    }

    [Theory]
    [InlineData("<size=1e9>a</size>")]
    [InlineData("<size=Infinity>a</size>")]
    public void Letters_have_a_largest_size(string text)
    {
        _generator.Populate(text, Settings with { HorizontalOverflow = HorizontalWrapMode.Overflow });
        // One quad means the tag was understood, and the range shows its size was limited, not
        // ignored.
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
            // In each group of four, vertex 1 is the upper right corner and vertex 3 the lower
            // left. Characters that draw nothing have no width between them.
            Engine.UI.UIVertex upperRight = _generator.Vertices[i + 1], lowerLeft = _generator.Vertices[i + 3];
            if (upperRight.Position.X > lowerLeft.Position.X)
                quads.Add(new(new(lowerLeft.Position.X, lowerLeft.Position.Y), new(upperRight.Position.X, upperRight.Position.Y), lowerLeft.Color));
        }
        return [.. quads];
    }
}
