using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>
/// What the device side remembers from run to run. Never a token. Another running game may use the same file, so a
/// change goes into what the file holds at that moment. For the operations, which run one at a time.
/// </summary>
internal sealed class StoredValues(DeviceFiles files)
{
    private const string FileName = "state.json";

    /// <summary>What this run has seen or set; all that there is where no file is kept.</summary>
    private readonly JsonValue _known = JsonValue.NewObject();

    internal JsonValue? this[string key]
    {
        get
        {
            if (_known[key] is null)
                files.Use(FileName, path => _known[key] = Read(path)[key]);
            return _known[key];
        }
        set
        {
            _known[key] = value;
            files.Use(FileName, path =>
                DeviceFiles.Replace(path, Encoding.UTF8.GetBytes(Read(path).With(key, value).ToJson(indented: true))));
        }
    }

    /// <summary>A random number of 16 digits, made when it is first asked for.</summary>
    internal string Id(string key) =>
        (this[key] ??= RandomNumberGenerator.GetInt32(1, 10) + RandomNumberGenerator.GetString("0123456789", 15))!.ToString();

    /// <summary>A broken file is put aside, not written over: it may be all that is left of the guest's account.</summary>
    private static JsonValue Read(string path)
    {
        if (!File.Exists(path))
            return JsonValue.NewObject();
        try
        {
            return DeviceFiles.ReadObject(path);
        }
        catch (JsonException error)
        {
            File.Move(path, path + ".broken", overwrite: true);
            Log.Warning($"The device side starts anew, and keeps its old file as {path}.broken: {error.Message}");
            return JsonValue.NewObject();
        }
    }
}
