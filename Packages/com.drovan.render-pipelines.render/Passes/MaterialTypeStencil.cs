using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>How the stencil tells the type of a pixel's material, so that deferred lighting can choose pixels by it.</summary>
internal static class MaterialTypeStencil
{
    internal const int Mask = 0b1110_0000;
    internal const int Unlit = 0;
    internal const int Lit = 32;
    internal const int SimpleLit = 64;
    internal const int Foliage = 96;
    internal const int ClearCoat = 128;

    /// <summary>The G-buffer pass sets it for all types but the unlit one.</summary>
    internal const int IsLitBit = 1;

    /// <summary>The states that those of the types are made from: what is drawn replaces the stencil.</summary>
    internal static RenderStateBlock BaseOverride(StencilState stencilState, int stencilReference) => new(RenderStateMask.Stencil)
    {
        Stencil = stencilState with
        {
            Front = stencilState.Front with { Pass = StencilOperation.Replace },
            Back = stencilState.Back with { Pass = StencilOperation.Replace },
        },
        StencilReference = stencilReference,
    };
}
