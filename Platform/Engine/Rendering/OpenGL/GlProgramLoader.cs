/*
 * Turns shader passes and compute kernels into linked programs that know their own inputs. Each
 * Load puts a generated head before the shader's code and hands the stages to Link, which compiles
 * and links them and returns null on failure. Reflect then asks the linked program for its
 * uniforms, samplers, images and blocks, and gives them the units and bindings that
 * GlProgram.Apply later fills by index. Uniform blocks are shared between programs through one
 * list. All of it calls OpenGL, so it belongs on the thread with the context.
 */
using System.Text;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Compiles programs and reads their declarations.</summary>
internal sealed class GlProgramLoader(OpenGLDevice device)
{
    /// <summary>
    /// Each distinct uniform block met so far, so that programs which declare the same one share a
    /// GlUniformBlock. Entries are added and not removed.
    /// </summary>
    private readonly List<GlUniformBlock> _blocks = [];

    /// <summary>Null, with the compiler's words in the log, when the code has faults.</summary>
    internal GlProgram? Load(ShaderVariant variant)
    {
        ShaderPassDefinition pass = variant.Pass.Definition;
        string defines = Defines(variant.KeywordNames());
        ShaderProperty[] instanced = variant.Pass.Shader.InstancedProperties;
        string place = $"{variant.Pass.Shader.Name}, pass {pass.Name}";
        return Link(
            place, variant.Pass.Shader.Definition.Properties,
            (ShaderType.VertexShader, VertexHead(defines, instanced) + pass.Vertex.Code + VertexEnd(instanced), pass.Vertex.Files),
            (ShaderType.FragmentShader, FragmentHead(defines, instanced) + pass.Fragment.Code, pass.Fragment.Files));
    }

    internal GlProgram? Load(ComputeKernel kernel, ulong keywords)
    {
        ComputeKernelDefinition definition = kernel.Definition;
        // The version must come before all other code, and the group size is written here from the
        // definition: a size of 8, 8, 1 gives local_size_x = 8, local_size_y = 8, local_size_z =
        // 1.
        string head = $"#version 450 core\n#define COMPUTE_STAGE 1\n"
            + Defines(kernel.NamesOf(keywords))
            + $"layout(local_size_x = {definition.GroupSize.X}, local_size_y = {definition.GroupSize.Y}, local_size_z = {definition.GroupSize.Z}) in;\n";
        // Kernels hand over no properties, so each of their samplers falls back to the black
        // texture.
        return Link($"{kernel.Shader.Name}, kernel {definition.Name}", [], (ShaderType.ComputeShader, head + definition.Source.Code, definition.Source.Files));
    }

    private static string Defines(IEnumerable<string> keywords)
    {
        // Read from the current capabilities at each load; a program compiled before they change
        // keeps its old depth convention.
        if (GraphicsCapabilities.Current.ClipDepthFromZero)
            keywords = keywords.Append("CLIP_DEPTH_FROM_ZERO");
        return string.Concat(keywords.Select(static k => $"#define {k} 1\n"));
    }

    // Instanced properties are vertex inputs that go on to the fragments. The shader's main function gets another name, so
    // that one of ours can hand them on.

    private static string VertexHead(string defines, ShaderProperty[] instanced)
    {
        var head = new StringBuilder("#version 450 core\n#define VERTEX_STAGE 1\n#define VARYING out\n").Append(defines);
        for (int i = 0; i < instanced.Length; i++)
        {
            string name = instanced[i].Name;
            // Locations 8 to 11 hold the four vectors of InstanceData, and GlMesh sets up the
            // properties from 12 on, so the order here must match that of the instance records. A
            // Float property _Glow at index 1 gets location 13, and _Glow in the code becomes
            // eng_In_Glow.x.
            head.Append($"layout(location = {12 + i}) in vec4 eng_In{name};\nflat out vec4 eng_Out{name};\n#define {name} eng_In{name}{Part(instanced[i])}\n");
        }
        return instanced.Length > 0 ? head.Append("#define main eng_ShaderMain\n").ToString() : head.ToString();
    }

    /// <summary>
    /// Must go with the renaming in VertexHead, under the same condition. The undef comes first, or
    /// our own main would be renamed as well, and the line break before it keeps the directive at
    /// the start of a line.
    /// </summary>
    private static string VertexEnd(ShaderProperty[] instanced) => instanced.Length == 0
        ? ""
        : $"\n#undef main\nvoid main() {{ {string.Concat(instanced.Select(static p => $"eng_Out{p.Name} = eng_In{p.Name}; "))}eng_ShaderMain(); }}\n";

    /// <summary>
    /// The eng_Out names must equal those from VertexHead, as the linker joins the stages by name.
    /// The same property name thus reads the input in one stage and the handed-on value in the
    /// other.
    /// </summary>
    private static string FragmentHead(string defines, ShaderProperty[] instanced)
    {
        var head = new StringBuilder("#version 450 core\n#define FRAGMENT_STAGE 1\n#define VARYING in\n").Append(defines);
        foreach (ShaderProperty property in instanced)
            head.Append($"flat in vec4 eng_Out{property.Name};\n#define {property.Name} eng_Out{property.Name}{Part(property)}\n");
        return head.ToString();
    }

    /// <summary>
    /// Every instanced input is a vec4; single numbers sit in its first component, so the shader
    /// sees a scalar under the property's name.
    /// </summary>
    private static string Part(ShaderProperty property) => property.Type is ShaderPropertyType.Float or ShaderPropertyType.Integer ? ".x" : "";

    private GlProgram? Link(string place, List<ShaderProperty> properties, params ReadOnlySpan<(ShaderType Type, string Code, IReadOnlyList<string> Files)> stages)
    {
        GL gl = device.Gl;
        uint program = gl.CreateProgram();
        bool good = true;
        var writable = new HashSet<int>();
        foreach (var (type, code, files) in stages)
        {
            // Taken from the source text and turned into property ids, so that Reflect can compare
            // them with what is active after linking.
            writable.UnionWith(GlWrites.WritableNames(code).Select(Shader.PropertyToId));
            uint stage = gl.CreateShader(type);
            gl.ShaderSource(stage, code);
            gl.CompileShader(stage);
            if (gl.GetShader(stage, ShaderParameterName.CompileStatus) == 0)
            {
                // The loop goes on, so that the log gets the faults of every stage at once.
                good = false;
                Log.Error($"The shader {place} has faults:\n{NameFiles(gl.GetShaderInfoLog(stage), files)}");
            }
            gl.AttachShader(program, stage);
            // While attached, the stage is only marked for deletion; it goes away together with
            // the program.
            gl.DeleteShader(stage);
        }
        if (good)
        {
            gl.LinkProgram(program);
            good = gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0;
            if (!good)
                Log.Error($"The shader {place} cannot be linked:\n{gl.GetProgramInfoLog(program)}");
        }
        if (good)
            return Reflect(program, properties, writable);
        gl.DeleteProgram(program);
        return null;
    }

    /// <summary>The compiler begins its lines with the number of the file, as in 0:12.</summary>
    private static string NameFiles(string log, IReadOnlyList<string> files) => string.Join('\n', log.Split('\n').Select(line =>
    {
        // With Sky.glsl as the first file, 0:12 becomes Sky.glsl:12. Lines that don't begin with a
        // known file number stay as they are.
        int colon = line.IndexOf(':');
        return colon > 0 && int.TryParse(line.AsSpan(0, colon), out int number) && number < files.Count ? files[number] + line[colon..] : line;
    }));

    private GlProgram Reflect(uint program, List<ShaderProperty> properties, HashSet<int> writable)
    {
        GL gl = device.Gl;
        var uniforms = new List<GlUniform>();
        var samplers = new List<GlSampler>();
        var images = new List<GlImage>();
        var members = new Dictionary<int, List<GlBlockMember>>();
        int count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string name = gl.GetActiveUniform(program, i, out int size, out UniformType type);
            int bracket = name.IndexOf('[');
            // Arrays are reported with their first element, as in _Weights[0]. The id is that of
            // _Weights, and size holds the number of elements.
            int id = Shader.PropertyToId(bracket < 0 ? name : name[..bracket]);
            // Negative for a uniform outside of all blocks. Members of a block have no location
            // and are told by their offset instead.
            int block = Ask(program, i, UniformPName.BlockIndex);
            int location = gl.GetUniformLocation(program, name);
            if (block >= 0)
            {
                if (!members.TryGetValue(block, out List<GlBlockMember>? list))
                    members.Add(block, list = []);
                // OpenGL answers in bytes, while the members count in words of four: an offset of
                // 32 and an array stride of 16 become 8 and 4.
                list.Add(new GlBlockMember(
                    id, TypeOf(type), size, Ask(program, i, UniformPName.Offset) / 4,
                    Ask(program, i, UniformPName.ArrayStride) / 4, Ask(program, i, UniformPName.MatrixStride) / 4));
            }
            else if (GlSamplerTypes.TryGet(type, out TextureTarget target, out bool compares))
            {
                // Units are counted per program in the order of discovery. The sampler is set to
                // its unit once here, and later only the texture bound there changes.
                uint unit = (uint)samplers.Count;
                gl.ProgramUniform1(program, location, (int)unit);
                ShaderProperty? property = properties.Find(p => p.Id == id);
                samplers.Add(new GlSampler(id, unit, target, compares, property?.DefaultTexture ?? "black"));
            }
            else if (GlSamplerTypes.IsImage(type))
            {
                // Image units are separate from texture units, so both counts begin at 0.
                uint unit = (uint)images.Count;
                gl.ProgramUniform1(program, location, (int)unit);
                images.Add(new GlImage(id, unit));
            }
            else
            {
                uniforms.Add(new GlUniform(id, location, TypeOf(type), size));
            }
        }
        // Writes becomes true only if a name found writable is also an active storage block or
        // image; declarations that the compiler dropped don't count.
        int[] buffers = ReflectBuffers(program);
        return new GlProgram(device, program)
        {
            Uniforms = [.. uniforms],
            Samplers = [.. samplers],
            Images = [.. images],
            Blocks = ReflectBlocks(program, members),
            Buffers = buffers,
            Writes = writable.Overlaps(buffers.Concat(images.Select(static image => image.PropertyId))),
            ReadsVertices = ReadsVertices(program),
        };
    }

    private bool ReadsVertices(uint program)
    {
        int count = device.Gl.GetProgram(program, ProgramPropertyARB.ActiveAttributes);
        for (uint i = 0; i < count; i++)
        {
            // Built-in inputs such as gl_VertexID are listed as attributes too but need no mesh.
            // Any other active input counts, those of instances included.
            if (!device.Gl.GetActiveAttrib(program, i, out _, out _).StartsWith("gl_", StringComparison.Ordinal))
                return true;
        }
        return false;
    }

    private GlUniformBlock[] ReflectBlocks(uint program, Dictionary<int, List<GlBlockMember>> members)
    {
        GL gl = device.Gl;
        var blocks = new GlUniformBlock[gl.GetProgram(program, ProgramPropertyARB.ActiveUniformBlocks)];
        for (uint i = 0; i < blocks.Length; i++)
        {
            gl.GetActiveUniformBlockName(program, i, 256, out _, out string name);
            gl.GetActiveUniformBlock(program, i, UniformBlockPName.DataSize, out int byteSize);
            // A block without listed members gets an empty array.
            GlBlockMember[] own = [.. members.GetValueOrDefault((int)i, [])];
            GlUniformBlock? block = _blocks.Find(b => b.Matches(name, byteSize, own));
            if (block is null)
                _blocks.Add(block = new GlUniformBlock(device, name, byteSize, own));
            // The binding equals the index in the array, which GlProgram.Apply relies on when it
            // binds block i to i.
            gl.UniformBlockBinding(program, i, i);
            blocks[i] = block;
        }
        return blocks;
    }

    private int[] ReflectBuffers(uint program)
    {
        GL gl = device.Gl;
        gl.GetProgramInterface(program, ProgramInterface.ShaderStorageBlock, ProgramInterfacePName.ActiveResources, out int count);
        var buffers = new int[count];
        for (uint i = 0; i < count; i++)
        {
            gl.GetProgramResourceName(program, ProgramInterface.ShaderStorageBlock, i, 256, out _, out string name);
            // Replaces any binding written in the shader, so that the index in the array is the
            // binding here too.
            gl.ShaderStorageBlockBinding(program, i, i);
            buffers[i] = Shader.PropertyToId(name);
        }
        return buffers;
    }

    private int Ask(uint program, uint uniform, UniformPName what)
    {
        device.Gl.GetActiveUniforms(program, 1, in uniform, what, out int value);
        return value;
    }

    /// <summary>
    /// Vectors are one column of rows, and bools travel as ints. GlUniform.Set has a case for each
    /// shape listed here and sends nothing for others, so a new type needs a case there as well.
    /// </summary>
    private static GlValueType TypeOf(UniformType type) => type switch
    {
        UniformType.Float => new(GlComponent.Float, 1),
        UniformType.FloatVec2 => new(GlComponent.Float, 2),
        UniformType.FloatVec3 => new(GlComponent.Float, 3),
        UniformType.FloatVec4 => new(GlComponent.Float, 4),
        UniformType.FloatMat3 => new(GlComponent.Float, 3, 3),
        UniformType.FloatMat4 => new(GlComponent.Float, 4, 4),
        UniformType.Int or UniformType.Bool => new(GlComponent.Int, 1),
        UniformType.IntVec2 => new(GlComponent.Int, 2),
        UniformType.IntVec3 => new(GlComponent.Int, 3),
        UniformType.IntVec4 => new(GlComponent.Int, 4),
        UniformType.UnsignedInt => new(GlComponent.UInt, 1),
        UniformType.UnsignedIntVec2 => new(GlComponent.UInt, 2),
        UniformType.UnsignedIntVec3 => new(GlComponent.UInt, 3),
        UniformType.UnsignedIntVec4 => new(GlComponent.UInt, 4),
        _ => throw new NotSupportedException($"Uniforms of the type {type} get no values."),
    };
}
