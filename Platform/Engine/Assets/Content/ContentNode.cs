using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Engine;

internal enum ContentKind
{
    Object,
    List,
    Text,
    Number,
    Boolean,
    Null,
}

/// <summary>
/// A value of a content file, with its place for error messages. The files are JSON; comments and a comma after the
/// last item are allowed.
/// </summary>
internal sealed partial class ContentNode
{
    private readonly string _file;
    private readonly int _line;
    private readonly ContentNode? _parent;
    private readonly string _label;
    private readonly string _text = "";
    private readonly List<ContentNode> _items = [];

    private ContentNode(string file, int line, ContentNode? parent, string label, ContentKind kind, string text = "")
    {
        _file = file;
        _line = line;
        _parent = parent;
        _label = label;
        Kind = kind;
        _text = text;
    }

    internal ContentKind Kind { get; }

    /// <summary>The name of the field that holds this value; empty for an item of a list.</summary>
    internal string Name => _label.StartsWith('[') ? "" : _label;

    /// <summary>The values of an object's fields or of a list, in the order of the file.</summary>
    internal IReadOnlyList<ContentNode> Items => _items;

    internal static ContentNode Parse(string file, ReadOnlySpan<byte> text)
    {
        if (text.StartsWith(Encoding.UTF8.Preamble))
            text = text[Encoding.UTF8.Preamble.Length..];
        var parser = new Parser(file, text);
        try
        {
            return parser.ReadAll();
        }
        catch (JsonException error)
        {
            int end = error.Message.IndexOf(" LineNumber", StringComparison.Ordinal);
            throw new AssetLoadException($"{file}({error.LineNumber + 1}): {(end < 0 ? error.Message : error.Message[..end])}", error);
        }
        catch (InvalidOperationException error) // letters that are none, as in a file that is not in UTF-8
        {
            throw new AssetLoadException($"{file}({parser.Line}): {error.Message}", error);
        }
    }

    internal ContentNode? Find(string name)
    {
        foreach (ContentNode item in _items)
        {
            if (Kind == ContentKind.Object && item._label == name)
                return item;
        }
        return null;
    }

    internal ContentNode Get(string name) => Find(name) ?? throw Error($"the field '{name}' is missing");

    /// <summary>Refuses fields that nobody would read: they are slips of the pen.</summary>
    internal void AllowOnly(params ReadOnlySpan<string> names)
    {
        Expect(ContentKind.Object);
        foreach (ContentNode item in _items)
        {
            if (!names.Contains(item._label))
                throw item.Error($"no such field; here stand {string.Join(", ", names)}");
        }
    }

    /// <summary>The name of the field, as a value that stands in its place.</summary>
    internal ContentNode NameAs(ContentKind kind) => new(_file, _line, _parent, _label, kind, _label);

    internal string AsText() => Expect(ContentKind.Text)._text;

    internal bool AsBoolean() => Expect(ContentKind.Boolean)._text == "true";

    internal float AsFloat() => AsNumber<float>();

    internal T AsNumber<T>() where T : struct, IParsable<T> =>
        T.TryParse(Expect(ContentKind.Number)._text, CultureInfo.InvariantCulture, out T number)
            ? number
            : throw Error($"'{_text}' does not fit a {typeof(T).Name}");

    /// <summary>A list of numbers whose count is one of those given.</summary>
    internal float[] AsFloats(params ReadOnlySpan<int> counts)
    {
        Expect(ContentKind.List);
        if (!counts.Contains(_items.Count))
            throw Error($"{string.Join(" or ", counts.ToArray())} numbers are expected, here are {_items.Count}");
        return _items.ConvertAll(static i => i.AsFloat()).ToArray();
    }

    internal ContentNode Expect(ContentKind kind) =>
        Kind == kind ? this : throw Error($"{Describe(kind)} is expected, here is {Describe(Kind)}");

    /// <summary>An error that names the file, the line and the field.</summary>
    internal AssetLoadException Error(string message) => new($"{_file}({_line}): {Path}{message}.");

    /// <summary>The fields from the file's root down to this value, as in <c>objects[2].components[0].Mesh: </c></summary>
    private string Path
    {
        get
        {
            var path = new StringBuilder();
            for (ContentNode? node = this; node?._parent is not null; node = node._parent)
                path.Insert(0, node._label.StartsWith('[') || node._parent._parent is null ? node._label : "." + node._label);
            return path.Length == 0 ? "" : path.Append(": ").ToString();
        }
    }

    private static string Describe(ContentKind kind) => kind switch
    {
        ContentKind.Object => "an object",
        ContentKind.List => "a list",
        ContentKind.Text => "a text",
        ContentKind.Number => "a number",
        ContentKind.Boolean => "true or false",
        _ => "null",
    };

    private ref struct Parser(string file, ReadOnlySpan<byte> text)
    {
        private static readonly JsonReaderOptions Options = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

        private readonly ReadOnlySpan<byte> _text = text;
        private Utf8JsonReader _reader = new(text, Options);
        private int _line = 1;
        private int _countedTo;

        /// <summary>Where the parser stands.</summary>
        internal readonly int Line => 1 + _text[..(int)_reader.TokenStartIndex].Count((byte)'\n');

        internal ContentNode ReadAll()
        {
            _reader.Read();
            ContentNode root = ReadValue(null, "");
            _reader.Read(); // raises an error for anything behind the value
            return root;
        }

        private ContentNode ReadValue(ContentNode? parent, string label)
        {
            int start = (int)_reader.TokenStartIndex;
            _line += _text[_countedTo..start].Count((byte)'\n');
            _countedTo = start;

            var node = _reader.TokenType switch
            {
                JsonTokenType.StartObject => new ContentNode(file, _line, parent, label, ContentKind.Object),
                JsonTokenType.StartArray => new ContentNode(file, _line, parent, label, ContentKind.List),
                JsonTokenType.String => new ContentNode(file, _line, parent, label, ContentKind.Text, _reader.GetString()!),
                JsonTokenType.Number => new ContentNode(file, _line, parent, label, ContentKind.Number, Encoding.UTF8.GetString(_reader.ValueSpan)),
                JsonTokenType.True => new ContentNode(file, _line, parent, label, ContentKind.Boolean, "true"),
                JsonTokenType.False => new ContentNode(file, _line, parent, label, ContentKind.Boolean, "false"),
                _ => new ContentNode(file, _line, parent, label, ContentKind.Null),
            };
            if (node.Kind == ContentKind.List)
            {
                while (_reader.Read() && _reader.TokenType != JsonTokenType.EndArray)
                    node._items.Add(ReadValue(node, $"[{node._items.Count}]"));
            }
            else if (node.Kind == ContentKind.Object)
            {
                while (_reader.Read() && _reader.TokenType != JsonTokenType.EndObject)
                {
                    string name = _reader.GetString()!;
                    _reader.Read();
                    bool repeated = node.Find(name) is not null;
                    ContentNode value = ReadValue(node, name);
                    if (repeated)
                        throw value.Error("this field has a value already");
                    node._items.Add(value);
                }
            }
            return node;
        }
    }
}
