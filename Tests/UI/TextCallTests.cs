/*
 * Exercises the text calls that the script makes into the engine. A test sends a MethodSigCS
 * message through Call.To, names objects by the integer handles that HandleOf gives, and checks
 * the answer or the engine object itself. The constructor puts the shared _text on an overlay
 * canvas in a rectangle of 300 by 100. Where the engine calls the script, a test sets Answer to
 * play the script's part and ends it with AnswerWithTwin, so that the call still gets its usual
 * answer.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.Impl;
using Xunit;

namespace Tests.UI;

public sealed class TextCallTests : ScriptTest
{
    private readonly AssetHandle<Font> _font = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
    private readonly EngineText _text = new GameObject("text").AddComponent<EngineText>()!;

    public TextCallTests()
    {
        Canvas canvas = new GameObject("canvas").AddComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        _text.Transform.SetParent(canvas.Transform, worldPositionStays: false);
        _text.RectTransform!.SizeDelta = new Vector2(300, 100);
    }

    public override void Dispose()
    {
        _font.Release();
        base.Dispose();
    }

    private int FontHandle => HandleOf(_font.Result.ToNativePointer());

    [Fact]
    public void A_font_goes_with_0_and_stays_with_a_handle_that_names_none()
    {
        TextMesh mesh = new GameObject("mesh").AddComponent<TextMesh>()!;
        int text = HandleOf(_text), meshHandle = HandleOf(mesh), font = FontHandle;
        // The first round sets the font. The second sends a handle that names nothing, and the
        // font of the first round must still be there.
        foreach (int handle in new[] { font, 9999 })
        {
            Call.To(MethodSigCS.Text_SetFont).With(text).With(handle).Send();
            Call.To(MethodSigCS.TextMesh_SetFont).With(meshHandle).With(handle).Send();
            Assert.Equal((_font.Result, _font.Result), (_text.Font, mesh.Font));
        }
        // Only the call for the TextMesh reports the unknown handle; the one for the Text ignores
        // it silently.
        Assert.Equal(["TextMesh_SetFont Get Font Token But No Wrapper ! "], TakeErrors());
        Call.To(MethodSigCS.Text_SetFont).With(text).With(0).Send();
        Call.To(MethodSigCS.TextMesh_SetFont).With(meshHandle).With(0).Send();
        Assert.Equal((null, null), (_text.Font, mesh.Font));
    }

    [Fact]
    public void Text_arrives_in_both_forms_and_grows_the_preferred_width()
    {
        _text.Font = _font.Result;
        int text = HandleOf(_text);
        // Asks anew at each use, so it measures the text of that moment.
        float Width() => Call.To(MethodSigCS.Text_GetPreferredWidth).With(text).Send().Read<float>();

        Call.To(MethodSigCS.Text_SetText).With(text).WithInline("你好").Send();
        Assert.Equal("你好", Call.To(MethodSigCS.Text_GetText).With(text).Send().ReadText());
        float narrow = Width();
        Call.To(MethodSigCS.Text_SetText_StringPool).With(text).WithPooled("你好, world").Send();
        Assert.Equal("你好, world", _text.Content);
        // The second text adds seven characters to the two ideographs. The wide range keeps the
        // test free of the font's exact measures.
        Assert.InRange(Width(), narrow * 2, narrow * 6);

        // These two calls get the instance id of the game object, not the handle of the text
        // component as the calls above do.
        int owner = _text.GameObject.InstanceId;
        Assert.Equal(-1, Call.To(MethodSigCS.Text_GetFlexibleWidth).With(owner).Send().Read<float>());
        Assert.Equal(0, Call.To(MethodSigCS.Text_GetLayoutPriority).With(owner).Send().Read<int>());
    }

    [Fact]
    public void The_script_lays_text_out_itself()
    {
        int font = FontHandle;
        int generator = Call.To(MethodSigCS.TextGenerator_Alloc).With(NewTwin()).Send().Read<int>();
        // The values go without names, so their order and type carry the meaning: 20 must stay an
        // int and 1f a float.
        Call.To(MethodSigCS.TextGenerator_Populate).With(generator).With("two\nlines")
            .With(font).With(Color.White).With(20).With(1f).With(10).With(40).With(1f).With(FontStyle.Normal).With(true).With(TextAnchor.UpperLeft)
            .With(false).With(false).With(false).With(HorizontalWrapMode.Wrap).With(VerticalWrapMode.Overflow)
            .With(new Vector2(200, 100)).With(Vector2.Zero).Send();
        // "two\nlines" has 9 characters. The count is 10 because the end has a record too, and 9 *
        // 4 = 36 vertices include four for the line break.
        Assert.Equal((10, 2, 36), (Count(MethodSigCS.TextGenerator_GetCharacterCount), Count(MethodSigCS.TextGenerator_GetLineCount), Count(MethodSigCS.TextGenerator_GetVertexCount)));

        // Twice the room: what is behind the records stays as it was.
        Span<int> lines = stackalloc int[16];
        // The -7 shows which places were written. Two lines fill eight ints, so the records start
        // at lines[0] = 0 and lines[4] = 4, the index after "two\n", and lines[8] is the first
        // place left alone.
        lines.Fill(-7);
        CopyInto(MethodSigCS.TextGenerator_GetLines, lines);
        Assert.Equal((0, 4, -7), (lines[0], lines[4], lines[8]));
        lines.Fill(-7);
        // Room for one int is less than a record: the copy must stop after four bytes, even in the
        // middle of it.
        CopyInto(MethodSigCS.TextGenerator_GetLines, lines[..1]);
        Assert.Equal((0, -7), (lines[0], lines[1]));

        // A generator that was never populated, asked with a null address and no room. An error of
        // another kind than NullReferenceException would fail the check of TakeErrors below.
        int empty = Call.To(MethodSigCS.TextGenerator_Alloc).With(NewTwin()).Send().Read<int>();
        Call.To(MethodSigCS.TextGenerator_GetCharacters).With(empty).With(0L).With(0).Send();

        // Without a target the engine side logs the exception and sends no value, so it is the
        // Read here that throws.
        foreach (MethodSigCS id in new[] { MethodSigCS.TextGenerator_GetLineCount, MethodSigCS.TextGenerator_Alloc })
            Assert.Throws<InvalidOperationException>(() => Call.To(id).With(0L).Send().Read<int>());
        Assert.All(TakeErrors(), static error => Assert.Contains("NullReferenceException", error));

        int Count(MethodSigCS id) => Call.To(id).With(generator).Send().Read<int>();

        unsafe void CopyInto(MethodSigCS id, Span<int> target)
        {
            // The call writes through a raw address, so the span must stay pinned until Send
            // returns. The size goes in bytes, not in ints.
            fixed (int* address = target)
                Call.To(id).With(generator).With((nint)address).With(target.Length * sizeof(int)).Send();
        }
    }

    [Fact]
    public void A_text_has_one_generator_for_the_script()
    {
        int text = HandleOf(_text);
        // Drops the calls made so far, so that Single below counts only the one allocation that
        // both getters share.
        TakeCalls();
        Twin twin = Call.To(MethodSigCS.Text_GetCachedTextGenerator).With(text).Send().Read<Twin>();
        Assert.Equal(twin, Call.To(MethodSigCS.Text_GetCachedTextGeneratorForLayout).With(text).Send().Read<Twin>());
        Assert.StartsWith("TextGeneratorAlloc", Assert.Single(TakeCalls()));
    }

    [Fact]
    public void The_script_changes_the_corners_of_a_mesh_before_it_is_drawn()
    {
        _text.Font = _font.Result;
        _text.Content = "ab";
        int text = HandleOf(_text);
        // The numbers 1 and 2 are callback tokens. Answer below also uses them as corner index and
        // as green value, which shows afterwards which callback changed which corner.
        Call.To(MethodSigCS.MixGraphicAndText_RegisterClickCallBack).With(text).With(1).Send();
        Call.To(MethodSigCS.MixGraphicAndText_RegisterClickCallBack).With(text).With(2).Send();
        TakeCalls();
        Answer = call =>
        {
            if (call.Id == MethodSigScript.CallbackInvokeManaged)
            {
                MessageReader arguments = call.Read();
                int token = arguments.Read<int>();
                // The mesh arrives as a twin; its address is turned back into a pointer to get the
                // handle that the calls need.
                int mesh = HandleOf((LongPtr)(ulong)arguments.Read<Twin>().Address);
                // Two letters with four corners each, so the valid indices are 0 to 7 and the
                // write to 8 below fails once in each callback.
                Assert.Equal(8, Call.To(MethodSigCS.VertexHelper_getCurrentVertCount).With(mesh).Send().Read<int>());
                UIVertex corner = Call.To(MethodSigCS.VertexHelper_PopulateUIVertex).With(mesh).With(token).Send().Read<UIVertex>();
                corner.Color = new Color32(255, (byte)token, 0);
                Call.To(MethodSigCS.VertexHelper_SetUIVertex).With(mesh).With(corner).With(token).Send();
                Call.To(MethodSigCS.VertexHelper_SetUIVertex).With(mesh).With(corner).With(8).Send();
            }
            return AnswerWithTwin(call);
        };
        Canvas.UpdateAll();
        // Both callbacks share one VertexHelper, so it is allocated once.
        Assert.Equal(["VertexHelperAlloc", "CallbackInvokeManaged", "CallbackInvokeManaged"], TakeReceived().Select(static call => call.Id.ToString()));
        Assert.Equal(2, TakeErrors().Length); // there is no corner 8

        ReadOnlySpan<UIVertex> drawn = _text.CanvasRenderer.Vertices;
        Assert.Equal(new Color32(255, 1, 0), drawn[1].Color);
        Assert.Equal(new Color32(255, 2, 0), drawn[2].Color);
        Assert.Equal(UIVertex.Default, Call.To(MethodSigCS.VertexHelper_PopulateUIVertex).With(0).With(0).Send().Read<UIVertex>());
    }

    [Fact]
    public void A_text_may_end_while_its_mesh_is_being_changed()
    {
        int text = HandleOf(_text);
        Call.To(MethodSigCS.MixGraphicAndText_RegisterClickCallBack).With(text).With(1).Send();
        Answer = call =>
        {
            // Destroys the text from inside its own mesh update; the rest of that update has to
            // get by without it.
            if (call.Id == MethodSigScript.CallbackInvokeManaged)
                EngineObject.DestroyImmediate(_text.GameObject);
            return AnswerWithTwin(call);
        };
        Canvas.UpdateAll();
        // The field still holds its reference, so this is true only because engine objects compare
        // equal to null once destroyed. It also proves that the callback ran.
        Assert.True(_text == null);
        Assert.Empty(TakeErrors());
    }
}
