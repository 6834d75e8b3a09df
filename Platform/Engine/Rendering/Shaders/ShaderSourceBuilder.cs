/*
 * Builds one text out of shader lines for the compiler, along with the list of files that they
 * came from. Append walks the lines, copies ordinary ones and calls itself for the lines of an
 * include, so included code lands exactly where it was asked for. The position of a file in the
 * shared list is its number in the line marks, so the list may only grow at its end. Build comes
 * after the last Append.
 */
using System.Text;

namespace Engine.Rendering;

/// <summary>
/// Puts the code of a stage together. Includes are resolved here, each file once, first beside the file that asks and
/// then in the shader folder. Line marks let the compiler name the original places.
/// </summary>
internal sealed class ShaderSourceBuilder(string rootFolder)
{
    private readonly StringBuilder _code = new();
    private readonly List<string> _files = [];

    internal ShaderSource Build() => new(_code.ToString(), _files);

    internal void Append(IReadOnlyList<ShaderLine> lines)
    {
        string file = "";
        // No line has this number, so the first line is sure to get a mark. That mark also enters
        // the file in the list before its includes are looked at.
        int next = -1;
        foreach (ShaderLine line in lines)
        {
            if (line.File != file || line.Number != next)
                _code.Append("#line ").Append(line.Number).Append(' ').Append(NumberOf(line.File)).Append('\n');
            file = line.File;
            next = line.Number + 1;
            if (FindInclude(line) is not { } path)
            {
                _code.Append(line.Text).Append('\n');
                continue;
            }
            // The included text now stands in between, so the next line needs a mark of its own
            // although its number follows on.
            next = -1;
            if (!_files.Contains(path))
                Append(ShaderLine.ReadAll(path));
        }
    }

    private int NumberOf(string file)
    {
        int number = _files.IndexOf(file);
        if (number >= 0)
            return number;
        _files.Add(file);
        return _files.Count - 1;
    }

    private string? FindInclude(ShaderLine line)
    {
        const string word = "#include";
        ReadOnlySpan<char> text = line.Text.AsSpan().Trim();
        if (!text.StartsWith(word, StringComparison.Ordinal))
            return null;
        // Full paths let two spellings, such as "a.h" and "x/../a.h", meet as one entry.
        string name = text[word.Length..].Trim().Trim('"').ToString();
        string beside = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(line.File)!, name));
        if (File.Exists(beside))
            return beside;
        string inRoot = Path.GetFullPath(Path.Combine(rootFolder, name));
        return File.Exists(inRoot) ? inRoot : throw new ShaderFileException(line.File, line.Number, $"there is no file '{name}' to include.");
    }
}

/// <summary>A line with its place.</summary>
internal readonly record struct ShaderLine(string File, int Number, string Text)
{
    internal static List<ShaderLine> ReadAll(string path)
    {
        var lines = new List<ShaderLine>();
        foreach (string text in System.IO.File.ReadLines(path))
            lines.Add(new ShaderLine(path, lines.Count + 1, text));
        return lines;
    }
}
