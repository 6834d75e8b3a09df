/*
 * Finds shaders and compute shaders by name and keeps each one once it is built. Find and
 * FindCompute look in their cache first, then ask FindFile for the path and have ShaderFile read
 * it. FindFile relies on an index of the whole folder, made at the first search from the first
 * directive of each file.
 */
namespace Engine.Rendering;

/// <summary>
/// The shaders of the content folder by the names that they give themselves. A file is read when its shader is first asked
/// for. Main thread.
/// </summary>
internal static class ShaderLibrary
{
    internal const string ShaderExtension = ".shader";
    internal const string ComputeExtension = ".compute";

    private static readonly Dictionary<string, Shader> Shaders = [];
    private static readonly Dictionary<string, ComputeShader> ComputeShaders = [];
    private static Dictionary<string, string>? _files;
    private static string _folder = "";

    internal static string Folder => Path.Combine(AssetSystem.Folder, "Shaders");

    /// <summary>
    /// Gives null if no file has the name. An entry that equals null is read again and replaced. If
    /// reading throws, nothing is stored, and the next call tries again.
    /// </summary>
    internal static Shader? Find(string name)
    {
        if (Shaders.TryGetValue(name, out Shader? known) && known != null)
            return known;
        if (!FindFile("@shader", name, out string path))
            return null;
        return Shaders[name] = new Shader(ShaderFile.ReadShader(path, Folder));
    }

    internal static ComputeShader? FindCompute(string name)
    {
        if (ComputeShaders.TryGetValue(name, out ComputeShader? known) && known != null)
            return known;
        if (!FindFile("@compute", name, out string path))
            return null;
        return ComputeShaders[name] = new ComputeShader(ShaderFile.ReadCompute(path, Folder));
    }

    private static bool FindFile(string directive, string name, out string path)
    {
        // The index is made anew only when the folder is another one, so a file added later to the
        // same folder is not found.
        if (_files is null || _folder != Folder)
        {
            _folder = Folder;
            _files = ReadNames(_folder);
        }
        return _files.TryGetValue($"{directive} {name}", out path!);
    }

    /// <summary>The first directive of each file, and the file.</summary>
    private static Dictionary<string, string> ReadNames(string folder)
    {
        var files = new Dictionary<string, string>();
        if (!Directory.Exists(folder))
            return files;
        // Sorted, because the file system promises no order: of two files with the same directive,
        // the first by path is kept on every machine.
        foreach (string path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            if (Path.GetExtension(path) is not (ShaderExtension or ComputeExtension))
                continue;
            string? first = File.ReadLines(path).FirstOrDefault(static l => l.StartsWith('@'));
            if (first is null)
                Log.Error($"{path}: the file names no shader (@shader or @compute).");
            else if (!files.TryAdd(string.Join(' ', first.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)), path))
                Log.Error($"{path}: there is another file for '{first}'.");
        }
        return files;
    }
}
