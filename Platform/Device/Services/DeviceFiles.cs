using System.Text.Json;
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>The device side's folder. Where it is switched off or cannot be used, the services go on without it.</summary>
internal sealed class DeviceFiles(bool keepsFiles)
{
    private readonly HashSet<string> _complainedOf = [];

    /// <summary>Runs the work with the path of the file. A failure is logged once for each file.</summary>
    internal void Use(string name, Action<string> work)
    {
        if (!keepsFiles)
            return;
        lock (_complainedOf)
        {
            try
            {
                work(Path.Combine(Directory.CreateDirectory(Path.Combine(App.PersistentDataPath, "device")).FullName, name));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (_complainedOf.Add(name))
                    Log.Warning($"The device side cannot use its file {name}: {error.Message}");
            }
        }
    }

    /// <exception cref="JsonException">The file holds something else.</exception>
    internal static JsonValue ReadObject(string path) =>
        JsonValue.Parse(File.ReadAllText(path)) is { Kind: JsonKind.Object } content ? content : throw new JsonException("It is not an object.");

    /// <summary>A program that ends in the middle leaves the old file whole.</summary>
    internal static void Replace(string path, ReadOnlySpan<byte> content)
    {
        string temporary = $"{path}.{Environment.ProcessId}";
        try
        {
            File.WriteAllBytes(temporary, content);
            File.Move(temporary, path, overwrite: true);
        }
        finally
        {
            File.Delete(temporary); // a full disk lets it be made, but not written
        }
    }
}
