/*
 * Checks how letters are drawn into a texture and how a text is shaped into glyphs. The first
 * tests fill a small atlas of their own to see when it doubles, empties or refuses a picture. The
 * others use a loaded font, where a letter must be requested before TryGetCharacter finds it.
 * Growth moves the pictures and emptying drops them, so a glyph has to be looked up again after
 * either.
 */
using Engine;
using Xunit;

namespace Tests.Text;

public sealed class FontTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so this load and the release in Dispose form a
    /// pair around it.
    /// </summary>
    private readonly AssetHandle<Font> _handle = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");

    private Font Font => _handle.Result!;

    public void Dispose() => _handle.Release();

    [Fact]
    public void A_full_texture_begins_anew_once_a_frame()
    {
        var atlas = new GlyphAtlas("letters", startSize: 16, maximumSize: 32);
        var changes = new List<AtlasChange>();
        atlas.Changed += changes.Add;
        // One picture fits into 16 by 16 and at most nine into 32 by 32, so 20 of them overflow
        // the full-sized texture twice. The first time empties it; the second time, in the same
        // frame, Add returns null.
        for (int i = 0; i < 20; i++)
            atlas.Add(new byte[100], 10, 10);
        Assert.Equal([AtlasChange.Doubled, AtlasChange.Emptied], changes);
        Assert.Null(atlas.Add(new byte[100], 10, 10));
        MainLoop.RunFrame(0.01f);
        Assert.NotNull(atlas.Add(new byte[100], 10, 10));
        atlas.Destroy();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_texture_that_the_script_has_spoilt_is_made_anew(bool unreadable)
    {
        var atlas = new GlyphAtlas("letters", startSize: 16, maximumSize: 32);
        var changes = new List<AtlasChange>();
        atlas.Changed += changes.Add;
        // Either way the atlas cannot write the picture into its texture: it is unreadable, or 2
        // rows high for a picture of 10.
        if (unreadable)
            atlas.Texture.Apply(makeNoLongerReadable: true);
        else
            atlas.Texture.Reinitialize(16, 2);
        Assert.NotNull(atlas.Add(new byte[100], 10, 10));
        Assert.Equal([AtlasChange.Emptied], changes);
        atlas.Destroy();
    }

    [Fact]
    public void A_requested_letter_is_answered_with_its_picture()
    {
        Assert.False(Font.TryGetCharacter('塔', out _, 20));
        Font.RequestCharacters("塔l ", 20);
        Assert.True(Font.TryGetCharacter('塔', out Glyph tower, 20));
        Assert.True(Font.TryGetCharacter(' ', out Glyph blank, 20));
        Assert.False(Font.TryGetCharacter('塔', out _, 20, FontStyle.Bold));
        Assert.False(Font.HasCharacter('\uE123'));

        Assert.Equal(('塔', 20, 20f), (tower.Index, tower.Size, tower.Advance));
        Assert.InRange(tower.Vertices.Height, 16, 22);
        Assert.Equal((0f, true), (blank.Vertices.Width, blank.Advance > 3));
        // A vertical stroke: every row of its picture has ink.
        Assert.True(Font.TryGetCharacter('l', out Glyph stroke, 20));
        Assert.All(ReadRows(stroke), row => Assert.True(row > 0.5f));
    }

    [Fact]
    public void Letters_keep_their_picture_while_the_texture_grows_and_come_back_after_it_was_emptied()
    {
        int changes = 0;
        Font.TextureChanged += () => changes++;
        Font.RequestCharacters("塔", 24);
        Font.TryGetCharacter('塔', out Glyph small, 24);
        float[] rows = ReadRows(small);
        int size = Font.Texture.Width;

        // Adds letters until one makes the texture grow. The glyph taken before is stale from then
        // on, as its place is a fraction of the old size.
        for (char letter = '一'; Font.Texture.Width == size; letter++)
            Font.RequestCharacters([letter], 100);
        Assert.True(Font.TryGetCharacter('塔', out Glyph moved, 24));
        Assert.Equal(rows, ReadRows(moved));

        for (char letter = '一'; Font.TryGetCharacter('塔', out _, 24); letter++)
            Font.RequestCharacters([letter], 700);
        Font.RequestCharacters("塔", 24);
        Assert.True(Font.TryGetCharacter('塔', out Glyph again, 24));
        Assert.Equal(rows, ReadRows(again));
        // Three doublings that end at 4096 mean a start at 512, so the count below holds for a
        // font whose texture has not grown yet.
        Assert.Equal(4096, Font.Texture.Width);
        Assert.Equal(4, changes); // doubled three times, emptied once
    }

    [Fact]
    public void A_letter_without_room_is_drawn_once_a_frame_and_not_at_each_place()
    {
        var glyphs = new List<ShapedGlyph>();
        Font.Shape([.. Enumerable.Range('一', 200).Select(letter => (char)letter)], 1000, glyphs);
        ShapedGlyph leftOut = glyphs.First(glyph => Font.GetGlyph(glyph, 1000).Uv.Width == 0);
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        // Same letter, same frame: the answer must come without drawing it again, which the bound
        // on allocated bytes shows.
        Assert.Equal(0, Font.GetGlyph(leftOut, 1000).Uv.Width);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 10_000);
        MainLoop.RunFrame(0.01f);
        Assert.NotEqual(0, Font.GetGlyph(leftOut, 1000).Uv.Width);
    }

    [Fact]
    public void Shaping_places_letters_of_all_kinds_in_one_line()
    {
        var glyphs = new List<ShapedGlyph>();
        Font.Shape("A战é😀b", 32, glyphs);
        Assert.Equal([0, 1, 2, 3, 5], glyphs.Select(g => g.Cluster)); // the smiley takes two places in the text
        Assert.Equal(0, glyphs[3].Id); // and is a sign that this font does not have
        Assert.Equal(32, glyphs[1].Advance, 0.5f);
        Assert.All(glyphs, g => Assert.True(g.Advance > 5));
    }

    /// <summary>The mean ink of each row of a letter's picture.</summary>
    private float[] ReadRows(Glyph glyph)
    {
        int size = Font.Texture.Width;
        // The place in the texture is a fraction of its size: 0.25 of 512 is pixel 128. The width
        // serves for both axes, so the texture must be square.
        var place = new RectInt((int)(glyph.Uv.X * size), (int)(glyph.Uv.Y * size), (int)glyph.Vertices.Width, (int)glyph.Vertices.Height);
        return [.. Font.Texture.GetPixels(place).Chunk(place.Width).Select(row => row.Average(c => c.A))];
    }
}
