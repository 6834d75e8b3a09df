/*
 * Walks through a command stream once and turns each command into a device call, a change of
 * _state or a new shader value. Run(CommandStream, bool) resets the draw state and passes each
 * command to the switch in Run(Reader), which offers kinds it does not list to the other groups in
 * turn. SetTargets and SetupCamera leave _target and _camera behind, and Resolve reads these for
 * built-in identifiers, so the order of the commands decides which texture such an identifier
 * stands for.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// Takes recorded commands apart, in order: keeps the state that lasts from one to the next and hands single steps to the
/// device. The bound targets last from one run to the next.
/// </summary>
internal sealed partial class CommandRunner(GraphicsDevice device)
{
    /// <summary>
    /// Reused by each SetTargets call. Only the first count slots belong to the current call; those
    /// behind them may still hold older targets.
    /// </summary>
    private readonly TargetSlot[] _colors = new TargetSlot[DrawState.MaximumTargets];
    private DrawState _state;
    /// <summary>
    /// Not reset by Run, so a stream that sets up no camera still resolves against the one from an
    /// earlier run.
    /// </summary>
    private Camera? _camera;
    /// <summary>
    /// The first bound colour target, or the depth target when there is no colour, or null. This is
    /// what CurrentActive resolves to.
    /// </summary>
    private RenderTexture? _target;

    internal void Run(CommandStream commands, bool invertCulling)
    {
        // A new state for each run keeps wireframe, depth bias and clamping of an earlier stream
        // from leaking into this one.
        _state = new DrawState { InvertCulling = invertCulling };
        _hasDrawValues = false;
        CommandStream.Reader reader = commands.Read();
        while (reader.Next())
            Run(reader);
    }

    /// <summary>The live texture that an identifier stands for now, or null.</summary>
    internal Texture? Resolve(in RenderTargetIdentifier identifier)
    {
        switch (identifier.Kind)
        {
            case RenderTargetKind.Texture:
                return EngineObject.FindByInstanceId<Texture>(identifier.TextureId);
            case RenderTargetKind.Property:
                return Shader.GetGlobalTexture(identifier.PropertyId);
            case RenderTargetKind.Builtin when (BuiltinRenderTarget)identifier.PropertyId == BuiltinRenderTarget.CurrentActive:
                return _target;
            case RenderTargetKind.Builtin:
                // Any other built-in target means the camera's own texture, or the back buffer
                // when there is no camera or it has no texture.
                return _camera != null && _camera.TargetTexture != null ? _camera.TargetTexture : BackBuffer.Texture;
            default:
                return null;
        }
    }

    private void Run(in CommandStream.Reader reader)
    {
        switch (reader.Kind)
        {
            case CommandKind.SetRenderTarget:
                // The colour attachments lie behind the command as raw bytes and are viewed in
                // place; their number follows from the length of the data.
                SetTargets(reader.Arguments<SetRenderTarget>(), MemoryMarshal.Cast<byte, RenderTargetAttachment>(reader.Data));
                break;
            case CommandKind.ClearRenderTarget:
                var clear = reader.Arguments<ClearRenderTarget>();
                device.Clear(clear.Flags, clear.Color.ToVector4(), clear.Depth, clear.Stencil);
                break;
            case CommandKind.SetViewport:
                device.SetViewport(reader.Arguments<SetViewport>().Pixels);
                break;
            case CommandKind.SetScissor:
                var scissor = reader.Arguments<SetScissor>();
                device.SetScissor(scissor.Enabled, scissor.Pixels);
                break;
            case CommandKind.SetInvertCulling:
                _state.InvertCulling = reader.Arguments<SetInvertCulling>().Inverted;
                break;
            case CommandKind.SetWireframe:
                _state.Wireframe = reader.Arguments<SetWireframe>().Enabled;
                break;
            case CommandKind.SetDepthBias:
                var bias = reader.Arguments<SetDepthBias>();
                _state.DepthBias = bias.Bias;
                _state.DepthSlopeBias = bias.SlopeBias;
                break;
            case CommandKind.SetDepthClamp:
                _state.ClampsDepth = reader.Arguments<SetDepthClamp>().Enabled;
                break;
            case CommandKind.SetViewProjection:
                var matrices = reader.Arguments<SetViewProjection>();
                CameraValues.SetMatrices(matrices.View, matrices.Projection);
                break;
            case CommandKind.SetupCamera:
                _camera = (Camera)reader.Objects[0]!;
                // With a null camera the shader values stay as they were, but built-in targets now
                // resolve to the back buffer.
                if (_camera != null)
                    CameraValues.SetAll(_camera);
                break;
            case CommandKind.BeginSample:
                device.BeginSample((string)reader.Objects[0]!);
                break;
            case CommandKind.EndSample:
                device.EndSample();
                break;
            case CommandKind.SignalFence or CommandKind.WaitForFence:
                break; // one queue: all earlier work is done first
            default:
                // The groups are asked from left to right until one returns true; RunDraw gets
                // only what all three turned down.
                if (!RunValue(reader) && !RunTransfer(reader) && !RunNativePass(reader))
                    RunDraw(reader);
                break;
        }
    }

    /// <summary>
    /// Binds first and clears or discards afterwards, because the device's Clear and DiscardTargets
    /// work on the bound targets.
    /// </summary>
    private void SetTargets(in SetRenderTarget command, ReadOnlySpan<RenderTargetAttachment> colors)
    {
        int count = 0;
        TargetSlot depth = Slot(command.Depth.Target);
        RenderTargetAttachment depthAttachment = command.Depth;
        bool clearColor = false;
        // One flag serves all colours. A single Clear sets clearColor, while discarding needs
        // DontCare on all: DontCare with DontCare gives true, DontCare with Load gives false.
        bool discardColor = colors.Length > 0;
        foreach (ref readonly RenderTargetAttachment attachment in colors)
        {
            TargetSlot slot = Slot(attachment.Target);
            // An attachment without a render texture takes no slot and later ones move up: A,
            // missing, C binds A at 0 and C at 1.
            if (slot.Texture is null)
                continue;
            bool hasColor = slot.Texture.Descriptor.GraphicsFormat != GraphicsFormat.None;
            if (depth.Texture is null && slot.Texture.Descriptor.DepthStencilFormat != GraphicsFormat.None)
            {
                // A texture without a depth target beside it brings its own; one of depth alone is the depth target.
                depth = slot;
                // The load action must come from the attachment that supplied the depth, as it
                // decides below about clearing and discarding.
                depthAttachment = attachment;
            }
            // A texture of depth alone takes no colour slot, and its load action leaves the colour
            // flags untouched.
            if (!hasColor)
                continue;
            _colors[count++] = slot;
            clearColor |= attachment.Load == LoadAction.Clear;
            discardColor &= attachment.Load == LoadAction.DontCare;
        }

        _target = count > 0 ? _colors[0].Texture : depth.Texture;
        device.SetTargets(_colors.AsSpan(0, count), depth);
        bool clearDepth = depthAttachment.Load == LoadAction.Clear && depth.Texture is not null;
        if (clearColor || clearDepth)
            device.Clear((clearColor ? ClearFlags.Color : 0) | (clearDepth ? ClearFlags.DepthStencil : 0), Vector4.Zero, 1, 0);
        bool discardDepth = depth.Texture is not null && depthAttachment.Load == LoadAction.DontCare;
        // The test of count matters because discardColor stays true when no attachment had colour:
        // a lone depth texture with DontCare gives count 0 and ends in DiscardTargets(false,
        // true).
        if (count > 0 && discardColor || discardDepth)
            device.DiscardTargets(count > 0 && discardColor, discardDepth);
    }

    /// <summary>
    /// Anything but a render texture gives the default slot, whose null texture tells SetTargets to
    /// leave it out.
    /// </summary>
    private TargetSlot Slot(in RenderTargetIdentifier identifier)
    {
        if (Resolve(identifier) is not RenderTexture texture)
            return default;
        // The face counts only for a cube texture and when it is not negative; otherwise the depth
        // slice is the layer.
        int layer = identifier.CubeFace >= 0 && texture.Dimension == TextureDimension.Cube ? (int)identifier.CubeFace : identifier.DepthSlice;
        // Encoding needs all three: the camera target was asked for, it resolved to the back
        // buffer itself, and the project is linear. A camera with its own texture gets none.
        bool encodes = identifier == BuiltinRenderTarget.CameraTarget
            && ReferenceEquals(texture, BackBuffer.Texture) && GraphicsSettings.ColorSpace == ColorSpace.Linear;
        return new TargetSlot(texture, identifier.MipLevel, layer, encodes);
    }
}
