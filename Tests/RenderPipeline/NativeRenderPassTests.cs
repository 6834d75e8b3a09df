/*
 * Checks how NativeFrameGraph merges neighbouring passes into native render passes and which load
 * and store actions follow from that. Run turns each word into a pass: Declare sets up its
 * textures and attachments during setup, and Watch records a Seen while the pass renders. Nothing
 * is recorded before graph.Run, and the setups have to be done before the first render callback,
 * since Watch may ask for a texture that only a later pass declares.
 */
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

/// <summary>
/// Passes are written as the letters of their attachments: capitals are drawn to, d is the depth. After a dash stand
/// marks: "outside" supports no native render pass, "plain" belongs to a camera without them, "small" has another size.
/// </summary>
public sealed class NativeRenderPassTests
{
    /// <summary>
    /// The numbers are native pass and subpass; a pass without them drew outside a native one. BCd
    /// holds all of Bd but not of ABd, so it opens pass 2, while CdBA holds both and joins as 1.3.
    /// </summary>
    [Theory]
    [InlineData("ABd Bd", "1.1 AB, 1.2 B")]
    [InlineData("ABd ABd", "1.1 AB, 1.1 AB")]
    [InlineData("Bd ABd", "1.1 B, 1.2 AB")]
    [InlineData("Ad Ad-small", "1.1 A, 2.1 A")]
    [InlineData("ABd Bd Cd", "1.1 AB, 1.2 B, 2.1 C")]
    [InlineData("ABd Bd BCd", "1.1 AB, 1.2 B, 2.1 BC")] // the backward scan tries the second pass again, in vain
    [InlineData("ABd Bd CdBA", "1.1 AB, 1.2 B, 1.3 CBA")] // and here with success
    [InlineData("Ad Ad-outside Ad", "1.1 A, A, 2.1 A")]
    [InlineData("ABd Bd Cd-plain", "1.1 AB, 1.2 B, C")]
    [InlineData("Cd-plain Cd-plain ABd", "C, C, 1.1 AB")]
    public void Neighbours_share_a_native_pass_and_draw_to_their_own_attachments(string passes, string expected) =>
        Assert.Equal(expected, string.Join(", ", Run(passes).Select(static pass => pass.Place + pass.Colors)));

    /// <summary>
    /// In "ABd Bd" nobody needs A afterwards, so it is neither loaded nor stored and has no memory,
    /// even with a clear. In "ABd Bd ACd" the last pass opens a second native pass, so A must be
    /// stored in between.
    /// </summary>
    [Theory]
    [InlineData("ABd Bd", "A", LoadAction.DontCare, StoreAction.DontCare)]
    [InlineData("ABd Bd ACd", "A", LoadAction.Load, StoreAction.Store)]
    [InlineData("ABd ABd-outside ABd-small", "A", LoadAction.Load, StoreAction.Store)]
    [InlineData("ABd-clear Bd", "A", LoadAction.DontCare, StoreAction.DontCare)]
    [InlineData("ABd-clear Bd ACd", "A", LoadAction.Clear, StoreAction.Store)]
    [InlineData("Bd ABd-clear Ad-outside", "A", LoadAction.Load, StoreAction.Store)] // a later clear comes too late
    [InlineData("Bd-clear ABd Ad-outside", "A", LoadAction.Load, StoreAction.Store)] // the first pass does not know A
    public void The_first_pass_loads_stores_and_backs_only_what_is_needed_outside(string passes, string name, LoadAction load, StoreAction store)
    {
        Seen first = Run(passes, name[0])[0];
        Assert.Equal((load, store, store == StoreAction.Store), (first.Load, first.Store, first.HasMemory));
    }

    /// <summary>
    /// Place ends in a space or is empty, so that Place + Colors gives "1.1 AB" or just "C".
    /// </summary>
    private sealed record Seen(string Place, string Colors, LoadAction Load, StoreAction Store, bool HasMemory);

    private static List<Seen> Run(string passes, char watched = 'd')
    {
        using var graph = new GraphHarness(new NativeFrameGraph());
        graph.Graph.Context.NativeRenderPassDispatcher.Init(graph.Graph.Context.Context);
        var textures = new Dictionary<char, TextureResource>();
        var seen = new List<Seen>();
        foreach (string text in passes.Split(' '))
        {
            string letters = text.Split('-')[0];
            // Each turn of the loop has its own variable, which setup fills and Watch reads later.
            FrameGraphPass pass = null!;
            // The switch sits on the shared context, so its value must be taken over as the pass
            // is added: "ABd Bd Cd-plain" leaves it false, yet the first two passes still merge.
            graph.Graph.Context.useRenderPass = !text.EndsWith("plain");
            graph.Add(text, builder => pass = Declare(builder, letters, text), Watch, FGPassFlag.NeverCull, !text.EndsWith("outside"));

            void Watch(RenderPipelineContext context)
            {
                TargetInfo target = pass.targetInfo!;
                NativeRenderPassDispatcher dispatcher = context.NativeRenderPassDispatcher;
                // The dispatcher's numbers move on from pass to pass, so they are copied while
                // this one draws.
                seen.Add(new Seen(
                    ((FrameGraphNativePass)pass).IsInRenderPass ? $"{dispatcher.RenderPassNumber}.{dispatcher.SubPassNumber} " : "",
                    string.Concat(Enumerable.Range(0, target.colorIndices!.Length).Select(i => target.ColorAttachment(i).name)),
                    target.loadActions.GetValueOrDefault(textures[watched]), target.storeActions.GetValueOrDefault(textures[watched]),
                    textures[watched].HoldsMemory));
                Assert.Equal("d", target.DepthAttachment!.name);
            }
        }
        graph.Run();
        return seen;

        FrameGraphPass Declare(GraphBuilder builder, string letters, string text)
        {
            foreach (char letter in letters)
            {
                // The first pass to name a letter creates its texture; later ones consume and
                // produce it, which ties them to the earlier content. A small pass reuses the 64 x
                // 32 textures too, and only its descriptor says 32 x 32.
                if (textures.TryGetValue(letter, out TextureResource? known))
                    builder.ProduceResource(builder.ConsumeResource(known));
                else
                    textures[letter] = builder.ProduceResource(builder.CreateTexture(GraphHarness.Texture(), $"{letter}", optimized: true));
            }
            var colors = new IndexArray<int>(letters.Length - 1);
            // Colour indices step over the depth: in CdBA, d is at 1, so they are 0, 2 and 3,
            // giving C, B, A.
            for (int i = 0; i < colors.Length; i++)
                colors[i] = i < letters.IndexOf('d') ? i : i + 1;
            builder.CreateTargetInfo(new RenderingData
            {
                rendererColorTargetDescriptor = new RenderTextureDescriptor(text.EndsWith("small") ? 32 : 64, 32),
                rendererDepthTargetResource = textures['d'],
            });
            builder.SetNativeResources([.. letters.Select(letter => textures[letter])]);
            builder.SetColorDepthAttachmentIndices(colors, letters.IndexOf('d'));
            builder.SetClearFlag(text.EndsWith("clear") ? ClearFlags.All : ClearFlags.None);
            return builder.Pass;
        }
    }
}
