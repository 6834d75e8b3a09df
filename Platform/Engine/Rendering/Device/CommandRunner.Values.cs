/*
 * Carries out the commands that set shader values and keywords and those that upload, copy or read
 * back data. RunValue and RunTransfer each switch on the reader's kind and return false for a kind
 * that is not theirs, so that the caller can try the next group. Textures are named by identifiers
 * and looked up through Resolve when the command runs, so targets and camera set by earlier
 * commands decide what some of them mean. Buffers, materials, compute shaders and readback
 * requests come from the reader's object list by position.
 */
namespace Engine.Rendering;

/// <summary>Shader values, keywords and data that is moved about.</summary>
internal sealed partial class CommandRunner
{
    /// <summary>
    /// True means that the kind was known here, and Run then tries no other group.
    /// </summary>
    private bool RunValue(in CommandStream.Reader reader)
    {
        switch (reader.Kind)
        {
            case CommandKind.SetGlobalValue:
                var value = reader.Arguments<SetGlobalValue>();
                Shader.GlobalValues.SetArray(value.Property.Id, value.Type, reader.Data);
                return true;
            case CommandKind.SetGlobalTexture:
                var texture = reader.Arguments<SetGlobalTexture>();
                // The lookup happens now and not when the command was recorded: an identifier for
                // the current target gives the texture bound at this point in the stream.
                Shader.SetGlobalTexture(texture.Property.Id, Resolve(texture.Texture), texture.Element);
                return true;
            case CommandKind.SetGlobalBuffer:
                var buffer = reader.Arguments<SetGlobalBuffer>();
                Shader.GlobalValues.SetResource(buffer.Property.Id, PropertyKind.Buffer, reader.Objects[0], [(uint)buffer.ByteOffset, (uint)buffer.ByteSize]);
                return true;
            case CommandKind.SetKeyword:
                var keyword = reader.Arguments<SetKeyword>();
                Shader.SetKeyword(keyword.Keyword, keyword.Enabled);
                return true;
            case CommandKind.SetMaterialKeyword:
                var materialKeyword = reader.Arguments<SetMaterialKeyword>();
                ((Material)reader.Objects[0]!).SetKeyword(materialKeyword.Keyword, materialKeyword.Enabled);
                return true;
            case CommandKind.SetComputeKeyword:
                var computeKeyword = reader.Arguments<SetComputeKeyword>();
                ((ComputeShader)reader.Objects[0]!).Keywords[computeKeyword.Keyword.Id] = computeKeyword.Enabled;
                return true;
            case CommandKind.SetComputeValue:
                var computeValue = reader.Arguments<SetComputeValue>();
                ((ComputeShader)reader.Objects[0]!).Values.SetArray(computeValue.Property.Id, computeValue.Type, reader.Data);
                return true;
            case CommandKind.SetComputeTexture:
                var image = reader.Arguments<SetComputeTexture>();
                ((ComputeShader)reader.Objects[0]!).Kernels[image.Kernel].Values.SetResource(
                    image.Property.Id, PropertyKind.Texture, Resolve(image.Texture), [(uint)image.Element, (uint)image.Texture.MipLevel]);
                return true;
            case CommandKind.SetComputeBuffer:
                var target = reader.Arguments<SetComputeBuffer>();
                var shader = (ComputeShader)reader.Objects[0]!;
                // A negative kernel number addresses the values of the whole shader: -1 picks
                // shader.Values, 0 picks the sheet of Kernels[0].
                PropertySheet values = target.Kernel < 0 ? shader.Values : shader.Kernels[target.Kernel].Values;
                // The shader takes place 0 in the object list, so the buffer is at 1, while
                // SetGlobalBuffer finds its buffer at 0.
                values.SetResource(target.Property.Id, PropertyKind.Buffer, reader.Objects[1], [(uint)target.ByteOffset, (uint)target.ByteSize]);
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// A step whose resource is missing is skipped and still returns true; with false, Run would
    /// pass the command on to RunNativePass and RunDraw.
    /// </summary>
    private bool RunTransfer(in CommandStream.Reader reader)
    {
        switch (reader.Kind)
        {
            case CommandKind.SetBufferData:
                // A buffer may be released between recording and running; the pattern then fails
                // and the data is dropped.
                if (reader.Objects[0] is GraphicsBuffer { IsReleased: false } written)
                    written.Storage.Write(reader.Arguments<SetBufferData>().ByteOffset, reader.Data);
                return true;
            case CommandKind.CopyBuffer:
                // The list pattern asks for exactly two objects, both of them buffers that are not
                // released.
                if (reader.Objects is [GraphicsBuffer { IsReleased: false } source, GraphicsBuffer { IsReleased: false } destination])
                    device.CopyBuffer(source, destination);
                return true;
            case CommandKind.CopyTexture:
                var copy = reader.Arguments<CopyTexture>();
                if (Resolve(copy.Source) is { } from && Resolve(copy.Destination) is { } to)
                    device.CopyTexture(from, copy.SourceElement, copy.SourceMip, copy.Region, to, copy.DestinationElement, copy.DestinationMip, copy.DestinationPlace);
                return true;
            case CommandKind.GenerateMips:
                if (Resolve(reader.Arguments<GenerateMips>().Texture) is { } mipped)
                    device.GenerateMips(mipped);
                return true;
            case CommandKind.Resolve:
                var resolve = reader.Arguments<ResolveSamples>();
                // Only the source must be a render texture. A destination that resolves to
                // nothing, or to another kind of texture, reaches the device as null.
                if (Resolve(resolve.Source) is RenderTexture sampled)
                    device.Resolve(sampled, Resolve(resolve.Destination) as RenderTexture);
                return true;
            case CommandKind.RequestReadback:
                RequestReadback(reader);
                return true;
            case CommandKind.WaitForReadbacks:
                device.FinishReadbacks();
                return true;
            case CommandKind.IncrementUpdateCount:
                Resolve(reader.Arguments<IncrementUpdateCount>().Texture)?.IncrementUpdateCount();
                return true;
            case CommandKind.SetShadowSamplingMode:
                var sampling = reader.Arguments<SetShadowSampling>();
                // The mode is kept on the texture and not in _state, so it outlasts this run until
                // something sets it again.
                if (Resolve(sampling.Texture) is RenderTexture shadowMap)
                    shadowMap.SamplingOverride = sampling.Mode;
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// Each path either hands the request to the device or fails it, so that no request is left
    /// without an outcome.
    /// </summary>
    private void RequestReadback(in CommandStream.Reader reader)
    {
        var command = reader.Arguments<RequestReadback>();
        var request = (AsyncReadback)reader.Objects[0]!;
        // The object list holds the request and, for a buffer, the buffer behind it. Without a
        // live buffer the texture identifier is tried next.
        if (reader.Objects is [_, GraphicsBuffer { IsReleased: false } buffer])
        {
            request.Source = buffer.Storage;
            device.Read(request, buffer, command.ByteOffset, command.ByteSize);
        }
        else if (Resolve(command.Texture) is { } texture && (uint)command.MipLevel < (uint)texture.MipCount && device.EnsureStorage(texture))
        {
            // The unsigned comparison turns away negative levels too: with 5 levels, 4 passes, 5
            // fails, and -1 becomes 4294967295 and fails. EnsureStorage has to come before this
            // line, since it makes the storage that is read here.
            request.Source = texture.Storage;
            device.Read(request, texture, command.MipLevel);
        }
        else
        {
            // Reached when the texture does not resolve, the level is out of range or the device
            // cannot make the storage.
            request.Fail();
        }
    }
}
