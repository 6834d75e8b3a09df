using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Engine.Rendering;

/// <summary>
/// Reads shader and compute files. Lines that begin with @ are directives, all others are GLSL of the section that they
/// stand in. <c>Assets/Shaders/README.md</c> describes them all.
/// </summary>
internal sealed partial class ShaderFile
{
    /// <summary>A variant is named by a number with a bit for each.</summary>
    private const int MaximumSwitches = 64;

    private readonly string _rootFolder;
    private readonly List<ShaderLine> _common = [];
    /// <summary>
    /// The files being read at this moment, from the outermost to the innermost. A path leaves the
    /// set when its file ends, so a file may be included twice in a row, but not from within
    /// itself.
    /// </summary>
    private readonly HashSet<string> _openFiles = [];
    /// <summary>
    /// Keywords declared before the first pass. Each pass starts with a copy of them, and a compute
    /// shader takes them as its own.
    /// </summary>
    private readonly List<int> _keywords = [];
    private readonly List<(ShaderPassDefinition Pass, List<ShaderLine> Shared, List<ShaderLine> Vertex, List<ShaderLine> Fragment)> _passes = [];
    private readonly List<(string Name, (int, int, int) GroupSize, List<ShaderLine> Code)> _kernels = [];
    private ShaderDefinition? _shader;
    private ComputeDefinition? _compute;
    /// <summary>
    /// The list that lines of code go to, shared with _common, _passes or _kernels. While it is
    /// null, a line of code is an error.
    /// </summary>
    private List<ShaderLine>? _section;
    private ShaderLine _line;

    /// <summary>What the directives about blending write to.</summary>
    private ShaderBlendState _blend = new();

    private ShaderFile(string path, string rootFolder)
    {
        _rootFolder = rootFolder;
        Read(path);
    }

    private void Read(string path)
    {
        if (!_openFiles.Add(path))
            throw Error("the file includes itself.");
        foreach (ShaderLine line in ShaderLine.ReadAll(path))
        {
            _line = line;
            // Directives may be indented. Within a section blank lines and comments are kept as
            // well; outside of one they are the only lines allowed besides directives.
            ReadOnlySpan<char> text = line.Text.AsSpan().TrimStart();
            if (text.StartsWith('@'))
                ReadDirective([.. Words().Matches(text[1..].ToString()).Select(static word => word.Value.Trim('"'))]);
            else if (_section is not null)
                _section.Add(line);
            else if (!text.IsEmpty && !text.StartsWith("//"))
                throw Error("this is neither a directive nor within a section of code.");
        }
        _openFiles.Remove(path);
    }

    internal static ShaderDefinition ReadShader(string path, string rootFolder)
    {
        var file = new ShaderFile(path, rootFolder);
        ShaderDefinition shader = file._shader ?? throw file.Error("the file names no shader (@shader).");
        // Common code comes first, then what the stages share, then the stage, so later parts can
        // use what earlier ones declare. The limit counts keywords and optional textures together
        // because ShaderPass numbers keywords from bit 0 up and textures from bit 63 down: 60
        // keywords take bits 0 to 59 and 4 textures bits 63 to 60, and one more of either would
        // make two switches share a bit.
        foreach (var (pass, shared, vertex, fragment) in file._passes)
        {
            pass.Vertex = file.Build(file._common, shared, vertex);
            pass.Fragment = file.Build(file._common, shared, fragment);
            shader.Passes.Add(pass);
            if (pass.Keywords.Count + shader.Properties.Count(static p => (p.Role & ShaderPropertyRole.Optional) != 0) > MaximumSwitches)
                throw file.Error($"the pass {pass.Name} has more than {MaximumSwitches} keywords and optional textures.");
        }
        return shader;
    }

    internal static ComputeDefinition ReadCompute(string path, string rootFolder)
    {
        var file = new ShaderFile(path, rootFolder);
        ComputeDefinition compute = file._compute ?? throw file.Error("the file names no compute shader (@compute).");
        compute.Keywords.AddRange(file._keywords);
        foreach (var (name, groupSize, code) in file._kernels)
            compute.Kernels.Add(new ComputeKernelDefinition(name, groupSize, file.Build(file._common, code)));
        return compute;
    }

    private ShaderSource Build(params ReadOnlySpan<List<ShaderLine>> sections)
    {
        var builder = new ShaderSourceBuilder(_rootFolder);
        foreach (List<ShaderLine> section in sections)
            builder.Append(section);
        return builder.Build();
    }

    private void ReadDirective(string[] words)
    {
        string name = words.Length > 0 ? words[0] : "";
        // A lone @ gives no words at all. Then the slice starts at 0 and stays empty, and the
        // empty name ends in the default case as an error.
        ReadOnlySpan<string> rest = words.AsSpan(Math.Min(1, words.Length));
        ShaderPassDefinition? pass = _passes.Count > 0 ? _passes[^1].Pass : null;
        switch (name)
        {
            case "shader":
                _shader = new ShaderDefinition { Name = Word(rest, 0) };
                break;
            case "compute":
                _compute = new ComputeDefinition(Word(rest, 0));
                break;
            case "queue":
                Shader.Queue = (int)Number(Word(rest, 0));
                break;
            case "dependency":
                Shader.Dependencies.Add(Word(rest, 0), Word(rest, 1));
                break;
            case "property":
                Shader.Properties.Add(ReadProperty(rest));
                break;
            // Before the first pass a tag belongs to the shader, after that to the latest pass. A
            // tag given twice keeps its last value.
            case "tag":
                (pass?.Tags ?? Shader.Tags)[new ShaderTagId(Word(rest, 0))] = new ShaderTagId(Word(rest, 1));
                break;
            // After the first pass has begun, keywords go to the latest pass alone; earlier and
            // later passes do not get them.
            case "keywords":
                foreach (string keyword in rest)
                    (pass?.Keywords ?? _keywords).Add(KeywordNames.Table.GetId(keyword));
                break;
            case "include":
                // The path counts from the root folder, not from the folder of the including file.
                // The full path gives two spellings such as a/../b and b the same entry in
                // _openFiles.
                string included = Path.GetFullPath(Path.Combine(_rootFolder, Word(rest, 0)));
                // The included lines act as if they stood here: code joins the open section, and a
                // section or pass that the included file begins stays open after it.
                Read(File.Exists(included) ? included : throw Error($"there is no file '{rest[0]}' to include."));
                break;
            case "common":
                _section = _common;
                break;
            case "pass":
                BeginPass(Word(rest, 0), rest.Length > 1 ? rest[1] : "");
                break;
            case "shared" when pass is not null:
                _section = _passes[^1].Shared;
                break;
            case "vertex" when pass is not null:
                _section = _passes[^1].Vertex;
                break;
            case "fragment" when pass is not null:
                _section = _passes[^1].Fragment;
                break;
            case "kernel" when _compute is not null:
                // The same list goes into _kernels and _section, so the lines that follow become
                // the code of this kernel.
                _section = [];
                _kernels.Add((Word(rest, 0), ((int)Number(Word(rest, 1)), (int)Number(Word(rest, 2)), (int)Number(Word(rest, 3))), _section));
                break;
            default:
                if (pass is null || !ReadState(pass.State, name, rest))
                    throw Error($"'@{name}' is not known here.");
                break;
        }
    }

    private ShaderDefinition Shader => _shader ?? throw Error("'@shader' comes first.");

    /// <summary>What stands in double quotes is one word.</summary>
    [GeneratedRegex("\"[^\"]*\"|\\S+")]
    private static partial Regex Words();

    private void BeginPass(string name, string tag)
    {
        var pass = new ShaderPassDefinition(name, new ShaderTagId(tag));
        pass.Keywords.AddRange(_keywords);
        _passes.Add((pass, [], [], []));
        _blend = pass.State.Blend;
        _section = null;
    }

    /// <summary>property TYPE NAME DEFAULT... [main] [instanced]</summary>
    private ShaderProperty ReadProperty(ReadOnlySpan<string> words)
    {
        if (!Enum.TryParse(Word(words, 0), ignoreCase: true, out ShaderPropertyType type))
            throw Error($"'{words[0]}' is no type of property: float, integer, vector, color or texture.");
        var role = ShaderPropertyRole.None;
        // Takes role words off the end until a word is none, and leaves type and name alone.
        // Enum.TryParse also accepts digits, so without the test of the first character a default
        // of 1 would be taken for the role Main.
        while (words.Length > 2 && Enum.TryParse(words[^1], ignoreCase: true, out ShaderPropertyRole last) && !char.IsAsciiDigit(words[^1][0]))
        {
            role |= last;
            words = words[..^1];
        }
        if (type == ShaderPropertyType.Texture)
            return new ShaderProperty(Word(words, 1), type, default, words.Length > 2 ? words[2] : "white", role);
        // Missing numbers stay zero and those after the fourth are ignored: the defaults 1 0.5
        // give (1, 0.5, 0, 0).
        var value = Vector4.Zero;
        for (int i = 2; i < words.Length && i < 6; i++)
            value[i - 2] = Number(words[i]);
        return new ShaderProperty(Word(words, 1), type, value, "", role);
    }

    private bool ReadState(ShaderPassState state, string name, ReadOnlySpan<string> words)
    {
        switch (name)
        {
            case "cull":
                state.Cull = Value<CullMode>(Word(words, 0));
                return true;
            case "depth": // depth write|nowrite COMPARE
                // A word other than these two goes through Value, so a name in brackets can leave
                // the choice to the material. Whatever is not 0 when resolved writes depth.
                state.DepthWrite = Word(words, 0) switch
                {
                    "write" => new StateValue(1),
                    "nowrite" => new StateValue(0),
                    string other => Value<CompareFunction>(other),
                };
                state.DepthCompare = Value<CompareFunction>(Word(words, 1));
                return true;
            case "corners":
                state.DrawsCorners = true;
                return true;
            case "bias":
                state.DepthSlopeBias = Number(Word(words, 0));
                state.DepthBias = Number(Word(words, 1));
                return true;
            case "target":
                int target = (int)Number(Word(words, 0));
                if (target is < 0 or >= DrawState.MaximumTargets)
                    throw Error($"colour targets have the numbers 0 to {DrawState.MaximumTargets - 1}.");
                _blend = state.TargetBlends[target] = state.Blend with { };
                return true;
            case "colormask":
                _blend.ColorMask = Value<ColorWriteMask>(Word(words, 0));
                return true;
            case "blend": // blend SOURCE DESTINATION [SOURCE DESTINATION for alpha]
                _blend.SourceColor = Value<BlendFactor>(Word(words, 0));
                _blend.DestinationColor = Value<BlendFactor>(Word(words, 1));
                // With null, ShaderBlendState derives the alpha factors from those for colour.
                // This also drops alpha factors that a target copied from its pass.
                _blend.Alpha = words.Length > 2 ? (Value<BlendFactor>(words[2]), Value<BlendFactor>(Word(words, 3))) : null;
                return true;
            case "blendop":
                _blend.Operation = Value<BlendOperation>(Word(words, 0));
                return true;
            case "stencil":
                ReadStencil(state, words);
                return true;
            default:
                return false;
        }
    }

    private void ReadStencil(ShaderPassState state, ReadOnlySpan<string> words)
    {
        state.HasStencil = true;
        foreach (string word in words)
        {
            // Without = the mark is -1: the value is then the whole word, the key is empty, and
            // the default case reports it.
            int mark = word.IndexOf('=');
            string value = word[(mark + 1)..];
            switch (mark < 0 ? "" : word[..mark])
            {
                case "ref":
                    state.StencilReference = Value<StencilOperation>(value);
                    break;
                case "read":
                    state.StencilReadMask = Value<StencilOperation>(value);
                    break;
                case "write":
                    state.StencilWriteMask = Value<StencilOperation>(value);
                    break;
                case "compare":
                    state.StencilCompare = Value<CompareFunction>(value);
                    break;
                case "pass":
                    state.StencilPass = Value<StencilOperation>(value);
                    break;
                case "fail":
                    state.StencilFail = Value<StencilOperation>(value);
                    break;
                case "depthfail":
                    state.StencilDepthFail = Value<StencilOperation>(value);
                    break;
                default:
                    throw Error($"'{word}' is no stencil setting: ref, read, write, compare, pass, fail or depthfail, with = and a value.");
            }
        }
    }

    /// <summary>A name of the enumeration, a number, or the name of a shader value in brackets.</summary>
    private StateValue Value<T>(string word) where T : struct, Enum
    {
        if (word.StartsWith('[') && word.EndsWith(']'))
        {
            int id = Engine.Shader.PropertyToId(word[1..^1]);
            // Needs a pass, which holds because ReadState is called only within one. The flag
            // stays set once a name was not among the properties declared so far, so properties
            // belong above the passes that use them.
            _passes[^1].Pass.State.NamesGlobalValues |= !Shader.Properties.Exists(p => p.Id == id);
            return new StateValue(0, id);
        }
        // Numbers are taken as they are, without a check that the enumeration has such a member.
        if (int.TryParse(word, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            return new StateValue(number);
        return Enum.TryParse(word, ignoreCase: true, out T value)
            ? new StateValue(Convert.ToInt32(value, CultureInfo.InvariantCulture))
            : throw Error($"'{word}' is none of {string.Join(", ", Enum.GetNames<T>())}.");
    }

    private string Word(ReadOnlySpan<string> words, int index) =>
        index < words.Length ? words[index] : throw Error("the directive is too short.");

    private float Number(string word) => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
        ? value
        : throw Error($"'{word}' is not a number.");

    private ShaderFileException Error(string message) => new(_line.File, _line.Number, message);
}
