/*
 * Sends blend, depth, stencil and raster state to the context, using fields that remember what was
 * sent before to leave out calls that would change nothing. Apply runs for a draw and compares
 * each group with its field; the group's own method sends the differences and stores the new
 * state. ResetMasks opens the write masks through the same fields, so the next Apply sees the
 * change and restores what its draw needs. State changed on the context elsewhere would go
 * unnoticed here.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>The fixed state that the context has; only differences are sent.</summary>
internal sealed class GlStates
{
    /// <summary>
    /// The last blend state sent for all targets together. It survives ApplyTargetBlends, so
    /// ResetMasks can go back to it.
    /// </summary>
    private BlendState _blend = BlendState.Default;

    /// <summary>The targets blend each in its own way: the one state above tells nothing.</summary>
    private bool _blendsByTarget;
    private DepthState _depth = new(true, CompareFunction.Disabled);
    private StencilState _stencil;
    private int _stencilReference;
    private CullMode _cull = CullMode.Off;
    private bool _inverted;
    private PolygonMode _fill = PolygonMode.Fill;
    private bool _clampsDepth;
    private (float Slope, float Units) _bias;
    /// <summary>
    /// The mask the context really has. It can differ from the one in _stencil, since ApplyStencil
    /// stores a disabled state without sending its mask.
    /// </summary>
    private byte _stencilWriteMask = 255;

    internal void Apply(GL gl, in DrawState state)
    {
        // States by target are sent on each such draw, without comparing them to the last ones.
        if (state.TargetBlends is { } blends)
            ApplyTargetBlends(gl, blends);
        else if (_blendsByTarget || _blend != state.Blocks.Blend)
            ApplyBlend(gl, state.Blocks.Blend);
        if (_depth != state.Blocks.Depth)
            ApplyDepth(gl, state.Blocks.Depth);
        // A new reference matters only while the test is on. If it changes while the test is off,
        // it is sent once the test is enabled, because the state then differs.
        if (_stencil != state.Blocks.Stencil || _stencil.Enabled && _stencilReference != state.Blocks.StencilReference)
            ApplyStencil(gl, state.Blocks.Stencil, state.Blocks.StencilReference);
        ApplyRaster(gl, state);
    }

    /// <summary>Lets clears and copies write everything.</summary>
    internal void ResetMasks(GL gl)
    {
        if (_blendsByTarget || _blend.WriteMask != ColorWriteMask.All)
            ApplyBlend(gl, _blend with { WriteMask = ColorWriteMask.All });
        if (!_depth.WriteEnabled)
            ApplyDepth(gl, _depth with { WriteEnabled = true });
        SetStencilWriteMask(gl, 255);
    }

    private void ApplyBlend(GL gl, in BlendState blend)
    {
        // After blending by target, the remembered state holds for no target, so the switch and
        // the mask are sent whatever it says. The calls without an index set all targets at once.
        if (_blendsByTarget || _blend.IsOpaque != blend.IsOpaque)
            Set(gl, EnableCap.Blend, !blend.IsOpaque);
        // An opaque state leaves the old factors in the context. That does no harm: a later
        // blending state differs from the stored one and sends its own.
        if (!blend.IsOpaque)
        {
            gl.BlendFuncSeparate(Factor(blend.SourceColor), Factor(blend.DestinationColor), Factor(blend.SourceAlpha), Factor(blend.DestinationAlpha));
            gl.BlendEquationSeparate(Operation(blend.ColorOperation), Operation(blend.AlphaOperation));
        }
        if (_blendsByTarget || _blend.WriteMask != blend.WriteMask)
        {
            gl.ColorMask(
                (blend.WriteMask & ColorWriteMask.Red) != 0, (blend.WriteMask & ColorWriteMask.Green) != 0,
                (blend.WriteMask & ColorWriteMask.Blue) != 0, (blend.WriteMask & ColorWriteMask.Alpha) != 0);
        }
        _blend = blend;
        _blendsByTarget = false;
    }

    private void ApplyTargetBlends(GL gl, BlendState[] blends)
    {
        _blendsByTarget = true;
        // Targets beyond the end of the array keep the state they had.
        for (uint i = 0; i < blends.Length; i++)
        {
            BlendState blend = blends[i];
            if (blend.IsOpaque)
                gl.Disable(EnableCap.Blend, i);
            else
                gl.Enable(EnableCap.Blend, i);
            gl.BlendFuncSeparate(i, Factor(blend.SourceColor), Factor(blend.DestinationColor), Factor(blend.SourceAlpha), Factor(blend.DestinationAlpha));
            gl.BlendEquationSeparate(i, Operation(blend.ColorOperation), Operation(blend.AlphaOperation));
            ColorWriteMask mask = blend.WriteMask;
            gl.ColorMask(
                i, (mask & ColorWriteMask.Red) != 0, (mask & ColorWriteMask.Green) != 0, (mask & ColorWriteMask.Blue) != 0, (mask & ColorWriteMask.Alpha) != 0);
        }
    }

    private void ApplyDepth(GL gl, in DepthState depth)
    {
        bool tests = depth.Compare != CompareFunction.Disabled;
        if (tests != (_depth.Compare != CompareFunction.Disabled))
            Set(gl, EnableCap.DepthTest, tests);
        // With the test off no function is sent. Turning it on again changes the stored state,
        // which leads back here.
        if (tests)
            gl.DepthFunc((DepthFunction)Compare(depth.Compare));
        if (_depth.WriteEnabled != depth.WriteEnabled)
            gl.DepthMask(depth.WriteEnabled);
        _depth = depth;
    }

    private void ApplyStencil(GL gl, in StencilState stencil, int reference)
    {
        if (_stencil.Enabled != stencil.Enabled)
            Set(gl, EnableCap.StencilTest, stencil.Enabled);
        if (stencil.Enabled)
        {
            ApplyFace(gl, TriangleFace.Front, stencil.Front, reference, stencil.ReadMask);
            ApplyFace(gl, TriangleFace.Back, stencil.Back, reference, stencil.ReadMask);
            SetStencilWriteMask(gl, stencil.WriteMask);
        }
        _stencil = stencil;
        _stencilReference = reference;
    }

    private void ApplyRaster(GL gl, in DrawState state)
    {
        RasterState raster = state.Blocks.Raster;
        if (_cull != raster.Cull)
        {
            // Going from Front to Back changes only the side; the switch is touched only on the
            // way to or from Off.
            if (_cull == CullMode.Off || raster.Cull == CullMode.Off)
                Set(gl, EnableCap.CullFace, raster.Cull != CullMode.Off);
            if (raster.Cull != CullMode.Off)
                gl.CullFace(raster.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
            _cull = raster.Cull;
        }
        // Culling keeps its side and the winding is swapped instead, which also swaps the
        // triangles that the front and back stencil faces apply to.
        if (_inverted != state.InvertCulling)
            gl.FrontFace((_inverted = state.InvertCulling) ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        // Drawing corners wins over wireframe.
        PolygonMode fill = raster.DrawsCorners ? PolygonMode.Point : state.Wireframe ? PolygonMode.Line : PolygonMode.Fill;
        if (_fill != fill)
            gl.PolygonMode(TriangleFace.FrontAndBack, _fill = fill);
        // Either source can ask for clamping: the draw itself, or a raster state that does not
        // clip by depth.
        bool clampsDepth = state.ClampsDepth || !raster.DepthClip;
        if (_clampsDepth != clampsDepth)
            Set(gl, EnableCap.DepthClamp, _clampsDepth = clampsDepth);
        (float, float) bias = (raster.DepthSlopeBias + state.DepthSlopeBias, raster.DepthBias + state.DepthBias);
        // The biases of raster state and draw are added: slopes of 1 and 0.5 give 1.5, while 1 and
        // -1 cancel out and can switch the offset off.
        if (_bias == bias)
            return;
        // The two differ here, so at most one is zero. From (1, 1) to (2, 1) only the values are
        // sent; from (2, 1) to (0, 0) the switch goes off as well.
        if (_bias == default || bias == default)
            Set(gl, EnableCap.PolygonOffsetFill, bias != default);
        _bias = bias;
        gl.PolygonOffset(_bias.Slope, _bias.Units);
    }

    private static void ApplyFace(GL gl, TriangleFace side, in StencilFace face, int reference, byte readMask)
    {
        gl.StencilFuncSeparate(side, (StencilFunction)Compare(face.Compare), reference, readMask);
        gl.StencilOpSeparate(side, Operation(face.Fail), Operation(face.DepthFail), Operation(face.Pass));
    }

    private void SetStencilWriteMask(GL gl, byte mask)
    {
        if (_stencilWriteMask == mask)
            return;
        _stencilWriteMask = mask;
        // Say a draw used mask 15 and ResetMasks then sends 255. If 15 stayed in _stencil, the
        // same draw would look unchanged and write through 255.
        _stencil.WriteMask = mask; // the next draw with another one notices
        gl.StencilMask(mask);
    }

    private static void Set(GL gl, EnableCap capability, bool enabled)
    {
        if (enabled)
            gl.Enable(capability);
        else
            gl.Disable(capability);
    }

    /// <summary>
    /// Depth and stencil functions share these values, so callers cast the result to their own
    /// enum. Disabled becomes Always, which matters for stencil faces only: ApplyDepth does not ask
    /// for it.
    /// </summary>
    private static GLEnum Compare(CompareFunction function) => function switch
    {
        CompareFunction.Never => GLEnum.Never,
        CompareFunction.Less => GLEnum.Less,
        CompareFunction.Equal => GLEnum.Equal,
        CompareFunction.LessEqual => GLEnum.Lequal,
        CompareFunction.Greater => GLEnum.Greater,
        CompareFunction.NotEqual => GLEnum.Notequal,
        CompareFunction.GreaterEqual => GLEnum.Gequal,
        _ => GLEnum.Always,
    };

    private static StencilOp Operation(StencilOperation operation) => operation switch
    {
        StencilOperation.Zero => StencilOp.Zero,
        StencilOperation.Replace => StencilOp.Replace,
        StencilOperation.IncrementSaturate => StencilOp.Incr,
        StencilOperation.DecrementSaturate => StencilOp.Decr,
        StencilOperation.Invert => StencilOp.Invert,
        StencilOperation.IncrementWrap => StencilOp.IncrWrap,
        StencilOperation.DecrementWrap => StencilOp.DecrWrap,
        _ => StencilOp.Keep,
    };

    /// <summary>
    /// Min and Max ignore the blend factors. Anything unlisted adds.
    /// </summary>
    private static BlendEquationModeEXT Operation(BlendOperation operation) => operation switch
    {
        BlendOperation.Subtract => BlendEquationModeEXT.FuncSubtract,
        BlendOperation.ReverseSubtract => BlendEquationModeEXT.FuncReverseSubtract,
        BlendOperation.Min => BlendEquationModeEXT.Min,
        BlendOperation.Max => BlendEquationModeEXT.Max,
        _ => BlendEquationModeEXT.FuncAdd,
    };

    /// <summary>
    /// Anything unlisted counts as Zero.
    /// </summary>
    private static BlendingFactor Factor(BlendFactor factor) => factor switch
    {
        BlendFactor.One => BlendingFactor.One,
        BlendFactor.DstColor => BlendingFactor.DstColor,
        BlendFactor.SrcColor => BlendingFactor.SrcColor,
        BlendFactor.OneMinusDstColor => BlendingFactor.OneMinusDstColor,
        BlendFactor.SrcAlpha => BlendingFactor.SrcAlpha,
        BlendFactor.OneMinusSrcColor => BlendingFactor.OneMinusSrcColor,
        BlendFactor.DstAlpha => BlendingFactor.DstAlpha,
        BlendFactor.OneMinusDstAlpha => BlendingFactor.OneMinusDstAlpha,
        BlendFactor.SrcAlphaSaturate => BlendingFactor.SrcAlphaSaturate,
        BlendFactor.OneMinusSrcAlpha => BlendingFactor.OneMinusSrcAlpha,
        _ => BlendingFactor.Zero,
    };
}
