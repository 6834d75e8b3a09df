/*
 * Turns the commands of a native render pass into ordinary target changes; RunNativePass returns
 * false for a command that is not one of these. BeginPass lists a texture for each descriptor in
 * _attachments, BeginStep picks from that list by index, clears what is used for the first time
 * and binds it, and EndPass gives temporary textures back and empties the list. Steps therefore
 * have to come between begin and end, and their numbers follow the order of the descriptors.
 */
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// Native render passes on a device without them: each step binds its own targets, and what a step reads of another is a
/// texture.
/// </summary>
internal sealed partial class CommandRunner
{
    /// <summary>
    /// Numbered by the place among a step's inputs, not by attachment. The eight names also limit a
    /// step to eight inputs.
    /// </summary>
    private static readonly int[] InputNames = [.. Enumerable.Range(0, 8).Select(static i => Shader.PropertyToId($"_InputAttachment{i}"))];
    private readonly List<PassAttachment> _attachments = [];
    /// <summary>
    /// Index of the depth attachment in _attachments; negative for a pass without depth.
    /// </summary>
    private int _passDepth;

    private struct PassAttachment
    {
        internal AttachmentDescriptor Descriptor;
        internal RenderTexture Texture;

        /// <summary>Without a target: it goes back when the pass ends.</summary>
        internal bool IsTemporary;
        internal bool IsCleared;
    }

    private bool RunNativePass(in CommandStream.Reader reader)
    {
        switch (reader.Kind)
        {
            case CommandKind.BeginRenderPass:
                BeginPass(reader.Arguments<BeginRenderPass>(), MemoryMarshal.Cast<byte, AttachmentDescriptor>(reader.Data));
                return true;
            case CommandKind.BeginSubPass:
                ReadOnlySpan<int> numbers = MemoryMarshal.Cast<byte, int>(reader.Data);
                int colors = reader.Arguments<BeginSubPass>().ColorCount;
                // Colours and inputs lie in one run of numbers. With a colour count of 2, the
                // numbers 0, 1, 3 draw into 0 and 1 and read 3.
                BeginStep(numbers[..colors], numbers[colors..]);
                return true;
            case CommandKind.EndRenderPass:
                EndPass();
                return true;
            default:
                return false;
        }
    }

    private void BeginPass(in BeginRenderPass command, ReadOnlySpan<AttachmentDescriptor> descriptors)
    {
        // Returns the temporary textures of a pass that was not ended; with an empty list it does
        // nothing.
        EndPass();
        _passDepth = command.DepthIndex;
        foreach (ref readonly AttachmentDescriptor descriptor in descriptors)
        {
            // A target that resolves to nothing, or to something other than a render texture, gets
            // a temporary one of the pass's size.
            var texture = Resolve(descriptor.Target) as RenderTexture;
            bool isTemporary = texture is null;
            if (texture is null)
            {
                bool isDepth = descriptor.Format.IsDepth();
                texture = RenderTexture.GetTemporary(new RenderTextureDescriptor(command.Width, command.Height, isDepth ? GraphicsFormat.None : descriptor.Format)
                {
                    DepthStencilFormat = isDepth ? descriptor.Format : GraphicsFormat.None,
                    MsaaSamples = command.Samples,
                });
            }
            _attachments.Add(new PassAttachment { Descriptor = descriptor, Texture = texture, IsTemporary = isTemporary });
        }
    }

    private void BeginStep(ReadOnlySpan<int> colors, ReadOnlySpan<int> inputs)
    {
        // The clears come before the binding, since ClearOnce sets targets of its own and would
        // replace those of the step.
        foreach (int color in colors)
            ClearOnce(color, ClearFlags.Color);
        if (_passDepth >= 0)
            ClearOnce(_passDepth, ClearFlags.DepthStencil);

        for (int i = 0; i < colors.Length; i++)
            _colors[i] = new TargetSlot(_attachments[colors[i]].Texture);
        TargetSlot depth = _passDepth >= 0 ? new TargetSlot(_attachments[_passDepth].Texture) : default;
        // A step with depth only has its depth texture as the current target.
        _target = colors.Length > 0 ? _colors[0].Texture : depth.Texture;
        device.SetTargets(_colors.AsSpan(0, colors.Length), depth);
        if (inputs.IsEmpty)
            return;
        device.LetTargetsBeRead();
        for (int i = 0; i < inputs.Length; i++)
            Shader.SetGlobalTexture(InputNames[i], _attachments[inputs[i]].Texture);
    }

    /// <summary>Each attachment has a colour of its own, so that each is cleared by itself, before the first step that uses it.</summary>
    private void ClearOnce(int index, ClearFlags flags)
    {
        // Taken by reference, because the list's indexer returns a copy of the struct and the mark
        // set below would be lost. The list must not grow while the reference is in use.
        ref PassAttachment attachment = ref CollectionsMarshal.AsSpan(_attachments)[index];
        if (attachment.IsCleared || attachment.Descriptor.Load != LoadAction.Clear)
            return;
        attachment.IsCleared = true;
        var slot = new TargetSlot(attachment.Texture);
        bool isColor = flags == ClearFlags.Color;
        // Only this attachment is bound, so the clear cannot touch the others.
        device.SetTargets(isColor ? [slot] : [], isColor ? default : slot);
        device.Clear(flags, attachment.Descriptor.ClearColor.ToVector4(), attachment.Descriptor.ClearDepth, attachment.Descriptor.ClearStencil);
    }

    private void EndPass()
    {
        foreach (PassAttachment attachment in _attachments)
        {
            // Textures that the descriptors named are left alone; only those taken in BeginPass go
            // back.
            if (attachment.IsTemporary)
                RenderTexture.ReleaseTemporary(attachment.Texture);
        }
        _attachments.Clear();
    }
}
