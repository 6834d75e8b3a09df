using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>A linked program with what its declarations say about the values that it wants.</summary>
internal sealed unsafe class GlProgram(OpenGLDevice device, uint name) : DeviceProgram
{
    private static readonly int MotionsId = Shader.PropertyToId(InstanceMotion.BlockName);
    private PropertySheet? _material;
    private uint _materialVersion;
    private uint _globalVersion;
    private uint _resourceVersion;
    private bool _hadOwnValues = true;

    /// <summary>The blocks with a member whose value is not the global one, a bit each.</summary>
    private UInt128 _blocksWithOwnValues;

    internal OpenGLDevice Device { get; } = device;

    internal uint Name { get; } = name;

    internal GlUniform[] Uniforms { get; init; } = [];

    internal GlSampler[] Samplers { get; init; } = [];

    internal GlImage[] Images { get; init; } = [];

    /// <summary>In the order of their bindings.</summary>
    internal GlUniformBlock[] Blocks { get; init; } = [];

    /// <summary>Storage blocks in the order of their bindings: the property whose buffer goes there.</summary>
    internal int[] Buffers { get; init; } = [];

    /// <summary>The program may write to textures or buffers.</summary>
    internal bool Writes { get; init; }

    /// <summary>False where the vertex stage makes its corners from their numbers alone, as for the sky or a blit.</summary>
    internal bool ReadsVertices { get; init; }

    /// <summary>It was given a mesh that it cannot draw, and the log has said so.</summary>
    internal bool HasRefusedMesh { get; set; }

    /// <summary>Gives the program its values: the object's own first, then the material's, then the global ones.</summary>
    internal void Apply(PropertySheet? own, PropertySheet material, in GlRange motions = default)
    {
        PropertySheet globals = Shader.GlobalValues;
        bool same = own is null && !_hadOwnValues && ReferenceEquals(_material, material) && _materialVersion == material.Version
            && _globalVersion == globals.Version && _resourceVersion == Device.ResourceVersion;
        if (!same)
        {
            _material = material;
            _materialVersion = material.Version;
            _globalVersion = globals.Version;
            _resourceVersion = Device.ResourceVersion;
            _hadOwnValues = own is not null;
            foreach (GlUniform uniform in Uniforms)
                uniform.Apply(Device.Gl, Name, Find(uniform.PropertyId, own, material));
            foreach (GlSampler sampler in Samplers)
                sampler.Texture = Device.ChooseTexture(sampler, Find(sampler.PropertyId, own, material));
            _blocksWithOwnValues = 0;
            for (int i = 0; i < Blocks.Length; i++)
            {
                if (Blocks[i].IsSetIn(own) || Blocks[i].IsSetIn(material))
                    _blocksWithOwnValues |= UInt128.One << i;
            }
        }
        foreach (GlSampler sampler in Samplers)
            Device.BindTexture(sampler.Unit, sampler.Texture);
        foreach (GlImage image in Images)
            Device.BindImage(image, Find(image.PropertyId, own, material));
        for (int i = 0; i < Blocks.Length; i++)
        {
            GlUniformBlock block = Blocks[i];
            if (!GlRange.TryGet(Find(block.PropertyId, own, material), out GlRange range))
                range = (_blocksWithOwnValues >> i & 1) != 0 ? block.WithValues(own, material) : block.WithGlobalValues();
            Device.UniformBindings.Bind(i, range);
        }
        for (int i = 0; i < Buffers.Length; i++)
        {
            if (!GlRange.TryGet(Find(Buffers[i], own, material), out GlRange range))
                range = Buffers[i] == MotionsId && motions.Size > 0 ? motions : Device.EmptyStorage(Writes);
            Device.StorageBindings.Bind(i, range);
        }
    }

    protected override void Release() => Device.Garbage.Add(GlObjectKind.Program, Name);

    private static PropertyValue Find(int id, PropertySheet? own, PropertySheet material)
    {
        if (own is not null && own[id] is { IsSet: true } first)
            return first;
        PropertyValue second = material[id];
        return second.IsSet ? second : Shader.GlobalValues[id];
    }
}

/// <summary>A plain uniform with the value that the program has.</summary>
internal sealed unsafe class GlUniform(int propertyId, int location, GlValueType type, int count)
{
    private readonly uint[] _current = new uint[type.Rows * type.Columns * count];
    private readonly uint[] _next = new uint[type.Rows * type.Columns * count];

    internal int PropertyId { get; } = propertyId;

    internal void Apply(GL gl, uint program, in PropertyValue value)
    {
        _next.AsSpan().Clear();
        if (value.IsSet)
            GlValues.Write(value, type, count, type.Rows * type.Columns, type.Rows, _next);
        if (_next.AsSpan().SequenceEqual(_current))
            return;
        _next.CopyTo(_current, 0);
        fixed (uint* words = _current)
            Set(gl, program, words);
    }

    private void Set(GL gl, uint program, uint* words)
    {
        uint elements = (uint)count;
        switch (type.Component, type.Columns, type.Rows)
        {
            case (GlComponent.Float, 4, 4):
                gl.ProgramUniformMatrix4(program, location, elements, false, (float*)words);
                break;
            case (GlComponent.Float, 3, 3):
                gl.ProgramUniformMatrix3(program, location, elements, false, (float*)words);
                break;
            case (GlComponent.Float, 1, 1):
                gl.ProgramUniform1(program, location, elements, (float*)words);
                break;
            case (GlComponent.Float, 1, 2):
                gl.ProgramUniform2(program, location, elements, (float*)words);
                break;
            case (GlComponent.Float, 1, 3):
                gl.ProgramUniform3(program, location, elements, (float*)words);
                break;
            case (GlComponent.Float, 1, 4):
                gl.ProgramUniform4(program, location, elements, (float*)words);
                break;
            case (GlComponent.Int, _, 1):
                gl.ProgramUniform1(program, location, elements, (int*)words);
                break;
            case (GlComponent.Int, _, 2):
                gl.ProgramUniform2(program, location, elements, (int*)words);
                break;
            case (GlComponent.Int, _, 3):
                gl.ProgramUniform3(program, location, elements, (int*)words);
                break;
            case (GlComponent.Int, _, 4):
                gl.ProgramUniform4(program, location, elements, (int*)words);
                break;
            case (GlComponent.UInt, _, 1):
                gl.ProgramUniform1(program, location, elements, words);
                break;
            case (GlComponent.UInt, _, 2):
                gl.ProgramUniform2(program, location, elements, words);
                break;
            case (GlComponent.UInt, _, 3):
                gl.ProgramUniform3(program, location, elements, words);
                break;
            case (GlComponent.UInt, _, 4):
                gl.ProgramUniform4(program, location, elements, words);
                break;
        }
    }
}

/// <summary>A sampler with its unit and the texture that it reads now.</summary>
internal sealed class GlSampler(int propertyId, uint unit, TextureTarget target, bool compares, string defaultTexture)
{
    internal int PropertyId { get; } = propertyId;

    internal uint Unit { get; } = unit;

    internal TextureTarget Target { get; } = target;

    /// <summary>The shader compares with a depth.</summary>
    internal bool Compares { get; } = compares;

    /// <summary>What it reads while its property has no texture.</summary>
    internal string DefaultTexture { get; } = defaultTexture;

    internal uint Texture { get; set; }
}

/// <summary>A texture that the shader reads and writes texel by texel.</summary>
internal readonly record struct GlImage(int PropertyId, uint Unit);
