/*
 * Carries out draws and compute dispatches in OpenGL. A caller reserves instance data, and motions
 * if it has them, in the stream buffer; Draw then makes the shader variant ready, selects its
 * program, hands it its values, applies state and scissor, and ends in DrawMesh or DrawVertices.
 * Dispatches take a shorter way through PrepareDispatch, which may find that the kernel has no
 * working program. The program and vertex array in use are remembered, so selecting them again
 * costs no call. Work that may write raises _hasUnseenWrites once it is issued, and Use waits for
 * earlier work before a program gets its values.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Draws and compute work.</summary>
internal sealed unsafe partial class OpenGLDevice
{
    private const string ErrorShader = "Hidden/Error";
    private readonly GlStates _states = new();
    private readonly uint _emptyVertexArray;
    private readonly GraphicsBuffer _zeros = new(4096, 4) { Name = "Nothing" };
    private readonly GraphicsBuffer _waste = new(4096, 4) { Name = "Nowhere" };
    private uint _program;
    private uint _vertexArray;
    private uint _instanceBuffer;
    /// <summary>
    /// The range of the latest ReserveMotions. Draw passes it on for calls with HasMotions, so it
    /// must still be the one meant when they are drawn.
    /// </summary>
    private GlRange _motions;
    private bool _hasUnseenWrites;

    /// <summary>
    /// Storage that is disposed or belongs to another device is replaced by a fresh GlMesh. The
    /// upload runs when the versions differ and the mesh is readable; a mesh that is not readable
    /// keeps whatever its storage has, and DrawMesh skips it while that version is 0.
    /// </summary>
    internal override void EnsureStorage(Mesh mesh)
    {
        if (mesh.Storage is not GlMesh { IsDisposed: false } storage || !ReferenceEquals(storage.Device, this))
        {
            mesh.Storage?.Dispose();
            mesh.Storage = storage = new GlMesh(this);
        }
        if (storage.ContentVersion != mesh.ContentVersion && mesh.IsReadable)
            storage.Upload(mesh);
    }

    /// <summary>
    /// A living program of this device ends the call at once, so a variant is compiled once. On a
    /// fault the variant gets the program of the error shader's first pass instead, and with that
    /// in place later calls take the early way out too.
    /// </summary>
    internal override void Prepare(ShaderVariant variant)
    {
        if (variant.Program is GlProgram { IsDisposed: false } known && ReferenceEquals(known.Device, this))
            return;
        Statistics.Compiles++;
        variant.Program?.Dispose();
        variant.Program = _programs.Load(variant);
        variant.HasFaults = variant.Program is null;
        if (!variant.HasFaults)
            return;
        Graphics.HasMetFaultyShaders = true;
        if (variant.Pass.Shader.Name == ErrorShader || Shader.Find(ErrorShader) is not { } error)
            throw new GraphicsException($"The shader {variant.Pass.Shader.Name} has faults, and there is no working '{ErrorShader}' to draw in its place.");
        variant.Program = _programs.Load(error.Passes[0].GetVariant(0));
    }

    internal override void Prepare(ComputeKernel kernel, ulong keywords)
    {
        // A FaultyProgram counts as found whatever the device, so a kernel with faults is not
        // compiled again; a GlProgram of another device is replaced.
        if (kernel.FindProgram(keywords) is { } found && (found is not GlProgram other || ReferenceEquals(other.Device, this)))
            return;
        Statistics.Compiles++;
        kernel.SetProgram(keywords, _programs.Load(kernel, keywords) ?? (DeviceProgram)new FaultyProgram());
    }

    internal override Span<byte> ReserveInstances(int count, int stride, out int byteOffset)
    {
        // The stride is also the alignment asked for, so that the offset divides evenly into whole
        // instances when Draw turns it into a first instance.
        Span<byte> memory = Stream.Reserve(count * stride, stride, out byteOffset);
        _instanceBuffer = Stream.Buffer;
        return memory;
    }

    internal override Span<InstanceMotion> ReserveMotions(int count)
    {
        Span<byte> memory = Stream.Reserve(count * sizeof(InstanceMotion), _storageAlignment, out int byteOffset);
        _motions = new GlRange(Stream.Buffer, byteOffset, memory.Length);
        return MemoryMarshal.Cast<byte, InstanceMotion>(memory);
    }

    internal override void Draw(in DrawCall call, in DrawState state)
    {
        Prepare(call.Variant);
        var program = (GlProgram)call.Variant.Program!;
        if (call.Mesh != null && !program.ReadsVertices)
        {
            // Each of the mesh's triangles would lie over the whole picture, wherever its object stands.
            if (!program.HasRefusedMesh)
                Log.Warning($"The shader {call.Variant.Pass.Shader.Name} is made for whole pictures. Meshes that have it are not drawn.");
            program.HasRefusedMesh = true;
            return;
        }
        Use(program);
        program.Apply(call.Values, call.Material.Values, call.HasMotions ? _motions : default);

        // Only now: a texture with samples is resolved when the program gets it, which opens the scissor and all masks.
        _states.Apply(Gl, state);
        ApplyScissor(_wantedScissor);

        // Counting from the buffer's start leaves a mesh's vertex array as it is from draw to draw.
        bool isShared = call.InstanceStride == 0;
        // Stride 0 means one set of data for all instances: the binding itself then starts at the
        // offset and the first instance is 0, which also keeps the division below from dividing by
        // zero. Otherwise offset 640 with stride 64 becomes first instance 10 on a binding that
        // starts at 0.
        var instances = new GlInstances(_instanceBuffer, isShared ? call.InstanceOffset : 0, call.InstanceStride);
        uint firstInstance = isShared ? 0 : (uint)(call.InstanceOffset / call.InstanceStride);
        Statistics.Draws++;
        Statistics.Instances += call.InstanceCount;
        if (call.Mesh is { } mesh)
            DrawMesh(call, mesh, instances, firstInstance);
        else
            DrawVertices(call, instances, firstInstance);
        _hasUnseenWrites |= program.Writes;
        MarkRefreshedTargetsDrawnTo();
    }

    internal override void Dispatch(ComputeKernel kernel, int groupsX, int groupsY, int groupsZ)
    {
        if (!PrepareDispatch(kernel))
            return;
        Gl.DispatchCompute((uint)groupsX, (uint)groupsY, (uint)groupsZ);
        _hasUnseenWrites = true;
    }

    internal override void Dispatch(ComputeKernel kernel, GraphicsBuffer arguments, int byteOffset)
    {
        if (!PrepareDispatch(kernel))
            return;
        Gl.BindBuffer(BufferTargetARB.DispatchIndirectBuffer, ((GlBuffer)arguments.Storage).Name);
        Gl.DispatchComputeIndirect(byteOffset);
        _hasUnseenWrites = true;
    }

    /// <summary>For a storage block without a buffer. Programs that only read get zeros, whatever others have written.</summary>
    internal GlRange EmptyStorage(bool mayBeWritten)
    {
        GraphicsBuffer buffer = mayBeWritten ? _waste : _zeros;
        return new GlRange(((GlBuffer)buffer.Storage).Name, 0, buffer.ByteSize);
    }

    private bool PrepareDispatch(ComputeKernel kernel)
    {
        // The keywords are chosen once and used for both the preparation and the lookup, so both
        // speak of the same program. A faulty one gives false, and the callers then issue nothing
        // and leave the write flag alone.
        ulong keywords = kernel.ChooseKeywords();
        Prepare(kernel, keywords);
        if (kernel.FindProgram(keywords) is not GlProgram program)
            return false; // its faults are in the log
        Statistics.Dispatches++;
        Use(program);
        program.Apply(kernel.Values, kernel.Shader.Values);
        return true;
    }

    /// <summary>
    /// The driver keeps no order for what shaders write: a program that may write could overtake the draws that still read
    /// the old content, so it waits for all before it.
    /// </summary>
    private void Use(GlProgram program)
    {
        if (program.Writes)
            WaitForAll();
        else
            WaitForWrites();
        if (_program == program.Name)
            return;
        _program = program.Name;
        Gl.UseProgram(program.Name);
    }

    /// <summary>
    /// Binding goes through here so that the remembered name stays true; a direct bind elsewhere
    /// would make a later call skip one that is needed.
    /// </summary>
    private void UseVertexArray(uint name)
    {
        if (_vertexArray == name)
            return;
        _vertexArray = name;
        Gl.BindVertexArray(name);
    }

    private void DrawMesh(in DrawCall call, Mesh mesh, in GlInstances instances, uint firstInstance)
    {
        EnsureStorage(mesh);
        var storage = (GlMesh)mesh.Storage!;
        if (storage.ContentVersion == 0)
            return; // its content went to an earlier device alone, and drivers crash without indices
        storage.BindInstances(instances);
        UseVertexArray(storage.VertexArray);
        // With indirect arguments the device reads the counts, base vertex and first instance from
        // the buffer at ArgumentOffset, so those in the call and firstInstance play no part.
        if (call.Arguments is { } arguments)
        {
            Gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, ((GlBuffer)arguments.Storage).Name);
            Gl.DrawElementsIndirect(Topology(call.Topology), DrawElementsType.UnsignedInt, (void*)call.ArgumentOffset);
            return;
        }
        // First counts indices, but OpenGL wants bytes: First 6 becomes offset 24 with indices of
        // four bytes.
        Gl.DrawElementsInstancedBaseVertexBaseInstance(
            Topology(call.Topology), (uint)call.Count, DrawElementsType.UnsignedInt, (void*)(call.First * sizeof(int)),
            (uint)call.InstanceCount, call.BaseVertex, firstInstance);
    }

    private void DrawVertices(in DrawCall call, in GlInstances instances, uint firstInstance)
    {
        // Draws without a mesh share one vertex array, so its instance binding, and below its
        // index buffer, are set anew for each draw.
        GlMesh.BindInstances(Gl, _emptyVertexArray, instances);
        UseVertexArray(_emptyVertexArray);
        if (call.Arguments is { } arguments)
            Gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, ((GlBuffer)arguments.Storage).Name);
        if (call.Indices is { } indices)
        {
            Gl.VertexArrayElementBuffer(_emptyVertexArray, ((GlBuffer)indices.Storage).Name);
            if (call.Arguments is not null)
                Gl.DrawElementsIndirect(Topology(call.Topology), DrawElementsType.UnsignedInt, (void*)call.ArgumentOffset);
            else
                Gl.DrawElementsInstancedBaseInstance(Topology(call.Topology), (uint)call.Count, DrawElementsType.UnsignedInt, null, (uint)call.InstanceCount, firstInstance);
        }
        else if (call.Arguments is not null)
        {
            Gl.DrawArraysIndirect(Topology(call.Topology), (void*)call.ArgumentOffset);
        }
        else
        {
            Gl.DrawArraysInstancedBaseInstance(Topology(call.Topology), call.First, (uint)call.Count, (uint)call.InstanceCount, firstInstance);
        }
    }

    private void Set(EnableCap capability, bool enabled)
    {
        if (enabled)
            Gl.Enable(capability);
        else
            Gl.Disable(capability);
    }

    private static PrimitiveType Topology(MeshTopology topology) => topology switch
    {
        MeshTopology.Lines => PrimitiveType.Lines,
        MeshTopology.LineStrip => PrimitiveType.LineStrip,
        MeshTopology.Points => PrimitiveType.Points,
        _ => PrimitiveType.Triangles,
    };

    /// <summary>Stands for a kernel that cannot be compiled, so that its faults are told once.</summary>
    private sealed class FaultyProgram : DeviceProgram
    {
        /// <summary>
        /// Nothing to free, as no device object was made for it.
        /// </summary>
        protected override void Release()
        {
        }
    }
}
