/*
 * Checks how OverwriteStencil merges the pipeline's stencil marks into a state block, once with
 * stencil settings of the content and once without.
 */
using Drovan.Rendering;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class RenderStatesTests
{
    [Fact]
    public void Marks_of_the_pipeline_leave_the_stencil_bits_of_the_content_alone()
    {
        var content = new RenderStateBlock(RenderStateMask.Nothing)
        {
            Stencil = new StencilState(true, 0xF3, 0x10, new StencilFace(CompareFunction.Disabled, StencilOperation.Invert), StencilFace.Default),
            StencilReference = 0x35,
        };

        RenderStateBlock marked = DrovanRenderPipeline.OverwriteStencil(content, 0x20, 0x40);
        var kept = new StencilFace(CompareFunction.Always, StencilOperation.Invert);
        // The write masks are joined, 0x10 | 0x20 = 0x30, while the read mask 0xF3 keeps only its
        // low four bits, 0x03. The disabled comparison becomes Always and the content's Invert
        // stays.
        Assert.Equal(new StencilState(true, 0x03, 0x30, kept, StencilFace.Default), marked.Stencil);
        // The reference takes its low bits from the content and the rest from the mark: 0x05 |
        // 0x40 = 0x45.
        Assert.Equal((0x45, RenderStateMask.Stencil), (marked.StencilReference, marked.Mask));

        RenderStateBlock plain = DrovanRenderPipeline.OverwriteStencil(new RenderStateBlock(RenderStateMask.Depth), 0xE0, 0x21);
        var replaced = new StencilFace(CompareFunction.Always, StencilOperation.Replace);
        Assert.Equal(new StencilState(true, 0, 0xE0, replaced), plain.Stencil);
        Assert.Equal((0x21, RenderStateMask.Depth | RenderStateMask.Stencil), (plain.StencilReference, plain.Mask));
    }
}
