using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Tulk;

/// <summary>Whole text files; a failure is a result and a line in the log.</summary>
public static class FileHelper
{
    /// <summary>UTF-8, unless the file's first bytes name another encoding.</summary>
    public static bool TryRead(string path, [NotNullWhen(true)] out string? text)
    {
        try
        {
            text = File.ReadAllText(path);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"Failed to read file<{path}>!\n{error}");
            text = null;
            return false;
        }
    }

    public static bool TryWrite(string path, string? text) => TryWrite(path, ref text);

    /// <summary>Replaces the file's content, in UTF-8; no text leaves it empty.</summary>
    public static bool TryWrite(string path, ref string? text)
    {
        try
        {
            File.WriteAllText(path, text);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"Failed to write file<{path}>!\n{error}");
            return false;
        }
    }
}
