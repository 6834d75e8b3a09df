/*
 * Carries out the draw and compute commands of a stream. RunDraw chooses by kind and unpacks
 * arguments and objects; meshes go through DrawMeshes and bare vertices through DrawVertices, and
 * both end in Draw, which writes the instance data and issues one device draw for each shader
 * pass. Property values wait in _drawValues and count only while _hasDrawValues is set.
 * SetDrawProperties leaves them for the command that follows, whose end drops them.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>Single draws and compute work.</summary>
internal sealed partial class CommandRunner
{
    private readonly PropertySheet _drawValues = new();
    private readonly ObjectDrawing _objects = new(device);
    private readonly ShadowDrawing _shadows = new(device);
    /// <summary>
    /// Must be asked before _drawValues is used: after a command only this flag is reset, while the
    /// sheet keeps its old content.
    /// </summary>
    private bool _hasDrawValues;

    private void RunDraw(in CommandStream.Reader reader)
    {
        ReadOnlySpan<object?> objects = reader.Objects;
        switch (reader.Kind)
        {
            case CommandKind.SetDrawProperties:
                // The first two object slots are left to the command itself; objects that belong
                // to property values start at the third, as in ReadValues.
                PackedProperties.Read(reader.Data, objects[2..], _drawValues);
                _hasDrawValues = true;
                return; // they are for the next command
            case CommandKind.DrawMesh:
                var mesh = reader.Arguments<DrawMesh>();
                ReadValues(reader);
                DrawMeshes((Mesh)objects[0]!, (Material)objects[1]!, mesh.SubMesh, mesh.Pass, [mesh.World], 1, null, 0);
                break;
            case CommandKind.DrawMeshInstanced:
                var instanced = reader.Arguments<DrawMeshInstanced>();
                // The data holds the matrices here, so property values can only come from a
                // SetDrawProperties before it.
                DrawMeshes(
                    (Mesh)objects[0]!, (Material)objects[1]!, instanced.SubMesh, instanced.Pass,
                    MemoryMarshal.Cast<byte, Matrix4x4>(reader.Data), instanced.InstanceCount, null, 0);
                break;
            case CommandKind.DrawMeshIndirect:
                var indirect = reader.Arguments<DrawMeshIndirect>();
                // The third object is the argument buffer, so no values are read from this
                // command. The instance count of 1 only gets past the check in DrawMeshes; the
                // call carries the buffer for the real counts. Without matrices, Draw writes a
                // single identity entry.
                DrawMeshes(
                    (Mesh)objects[0]!, (Material)objects[1]!, indirect.SubMesh, indirect.Pass,
                    [], 1, (GraphicsBuffer)objects[2]!, indirect.ArgumentOffset);
                break;
            case CommandKind.DrawProcedural:
                var procedural = reader.Arguments<DrawProcedural>();
                ReadValues(reader);
                DrawVertices((Material)objects[0]!, procedural.Pass, procedural.World, new DrawCall
                {
                    Topology = procedural.Topology,
                    Count = procedural.VertexCount,
                    InstanceCount = procedural.InstanceCount,
                    Indices = (GraphicsBuffer?)objects[1],
                });
                break;
            case CommandKind.DrawProceduralIndirect:
                var counted = reader.Arguments<DrawProceduralIndirect>();
                DrawVertices((Material)objects[0]!, counted.Pass, counted.World, new DrawCall
                {
                    Topology = counted.Topology,
                    InstanceCount = 1,
                    Arguments = (GraphicsBuffer)objects[1]!,
                    ArgumentOffset = counted.ArgumentOffset,
                    Indices = objects.Length > 2 ? (GraphicsBuffer?)objects[2] : null,
                });
                break;
            case CommandKind.DrawRenderer:
                var single = reader.Arguments<DrawRenderer>();
                ReadValues(reader);
                DrawOne((Renderer)objects[0]!, (Material)objects[1]!, single);
                break;
            case CommandKind.DrawRenderers:
                var many = reader.Arguments<DrawRenderers>();
                _objects.Draw((CullingResults)objects[0]!, (RendererDraw)objects[1]!, many.Filtering, many.States, _state);
                break;
            case CommandKind.DrawShadows:
                _shadows.Draw((CullingResults)objects[0]!, reader.Arguments<DrawShadows>(), _state);
                break;
            case CommandKind.DrawSky:
                SkyDrawing.Draw(device, _state);
                break;
            case CommandKind.Dispatch:
                var work = reader.Arguments<Dispatch>();
                // A group count of zero or less in one direction skips the whole dispatch.
                if (work is { GroupsX: > 0, GroupsY: > 0, GroupsZ: > 0 })
                    device.Dispatch(((ComputeShader)objects[0]!).Kernels[work.Kernel], work.GroupsX, work.GroupsY, work.GroupsZ);
                break;
            case CommandKind.DispatchIndirect:
                var counts = reader.Arguments<DispatchIndirect>();
                // A buffer that is null or already released skips the dispatch.
                if (objects[1] is GraphicsBuffer { IsReleased: false } groups)
                    device.Dispatch(((ComputeShader)objects[0]!).Kernels[counts.Kernel], groups, counts.ArgumentOffset);
                break;
            default:
                throw new InvalidOperationException($"The command {reader.Kind} has no one to do it.");
        }
        // Reached also when a draw was skipped for a missing mesh or material, so values never
        // pass on to a later command.
        _hasDrawValues = false;
    }

    private void ReadValues(in CommandStream.Reader reader)
    {
        // A command without values of its own keeps those that SetDrawProperties set just before.
        if (reader.Data.IsEmpty)
            return;
        PackedProperties.Read(reader.Data, reader.Objects[2..], _drawValues);
        _hasDrawValues = true;
    }

    private void DrawOne(Renderer renderer, Material material, in DrawRenderer command)
    {
        if (renderer == null || renderer.DrawnMesh is not { } mesh)
            return;
        if (renderer is SkinnedMeshRenderer)
            renderer.UpdateVertices(); // it may be out of every view
        // Values of the command replace the renderer's own as a whole; the two are not mixed. The
        // sheet is cleared first, because it may still hold the values of an earlier command.
        if (!_hasDrawValues && renderer.PropertiesOf(command.SubMesh) is { } own)
        {
            _drawValues.Clear();
            _drawValues.CopyFrom(own);
            _hasDrawValues = true;
        }
        // The renderer's layers are handed on only here; the other draws of this class that reach
        // Draw carry all layer bits.
        DrawMeshes(mesh, material, command.SubMesh, command.Pass, [renderer.LocalToWorld], 1, null, 0, renderer.RenderingLayerMask);
    }

    private void DrawMeshes(
        Mesh mesh, Material material, int subMesh, int pass, ReadOnlySpan<Matrix4x4> worlds, int instances,
        GraphicsBuffer? arguments, int argumentOffset, uint renderingLayers = uint.MaxValue)
    {
        // Commands whose mesh or material is gone, that have no instances, or that name a sub-mesh
        // past the last are skipped without an error.
        if (mesh == null || material == null || instances <= 0 || subMesh >= mesh.SubMeshCount)
            return;
        SubMeshDescriptor part = mesh.GetSubMesh(subMesh);
        Draw(material, pass, worlds, renderingLayers, new DrawCall
        {
            Mesh = mesh,
            Topology = part.Topology,
            First = part.IndexStart,
            Count = part.IndexCount,
            BaseVertex = part.BaseVertex,
            InstanceCount = instances,
            Arguments = arguments,
            ArgumentOffset = argumentOffset,
        });
    }

    private void DrawVertices(Material material, int pass, in Matrix4x4 world, in DrawCall call)
    {
        if (material != null)
            Draw(material, pass, [world], uint.MaxValue, call);
    }

    /// <summary>Draws one pass of the material or, for -1, all. Without matrices the shader places the instances.</summary>
    private void Draw(Material material, int pass, ReadOnlySpan<Matrix4x4> worlds, uint renderingLayers, DrawCall call)
    {
        PropertySheet? values = _hasDrawValues ? _drawValues : null;
        ShaderPass[] passes = material.Shader.Passes;
        // For a material with three passes, -1 gives 0 to 2 and 1 gives 1 to 1; 5 gives first 5
        // and last 2, so nothing is drawn.
        int first = pass < 0 ? 0 : pass;
        int last = pass < 0 ? passes.Length - 1 : Math.Min(pass, passes.Length - 1);
        if (first > last || call.Arguments is { IsReleased: true } || call.Indices is { IsReleased: true })
            return;

        ShaderProperty[] properties = material.Shader.InstancedProperties;
        call.Material = material;
        call.Values = values;
        // Each entry is an InstanceData followed directly by one slot for each instanced property
        // of the shader; the writes below rely on this layout.
        int stride = InstanceData.ByteSize + properties.Length * InstanceData.PropertyByteSize;
        int count = Math.Max(1, worlds.Length);
        // Entries are stepped through only if there is exactly one for each instance. A procedural
        // draw of 100 instances has one matrix, and an indirect draw has its count in a buffer, so
        // both get 0.
        call.InstanceStride = call.Arguments is null && call.InstanceCount == count ? stride : 0;
        Span<byte> memory = device.ReserveInstances(count, stride, out call.InstanceOffset);
        DrawState state = _state;
        for (int i = 0; i < count; i++)
        {
            Span<byte> target = memory.Slice(i * stride, stride);
            var instance = new InstanceData { RenderingLayers = renderingLayers };
            instance.SetWorld(worlds.IsEmpty ? Matrix4x4.Identity : worlds[i]);
            MemoryMarshal.Write(target, instance);
            // Toggled, not set: a mirrored object under culling that is already inverted gets the
            // normal culling back. The first instance decides for the whole draw.
            if (i == 0)
                state.InvertCulling ^= instance.IsMirrored; // in one draw all are, or none
            InstancedValues.Write(properties, values, material.Values, MemoryMarshal.Cast<byte, Vector4>(target[InstanceData.ByteSize..]));
        }

        // The instance data is written once and shared by all passes; only states and shader
        // variant change between them. The variant depends on the values of this draw as well as
        // on the material.
        for (int i = first; i <= last; i++)
        {
            MaterialPass view = material.GetPass(passes[i]);
            view.WriteStates(ref state);
            call.Variant = view.GetVariant(values);
            device.Draw(call, state);
        }
    }
}
