using System.Security.Cryptography;
using System.Text;
using Engine.Json;

namespace Device.Services;

/// <summary>What the device side remembers from run to run. Never a token. For the operations, which run one at a time.</summary>
internal sealed class StoredValues(DeviceFiles files)
{
    private const string FileName = "state.json";

    private JsonValue Values => field ??= Load();

    internal JsonValue? this[string key]
    {
        get => Values[key];
        set
        {
            Values[key] = value;
            files.Use(FileName, path => DeviceFiles.Replace(path, Encoding.UTF8.GetBytes(Values.ToJson(indented: true))));
        }
    }

    /// <summary>A random number of 16 digits, made when it is first asked for.</summary>
    internal string Id(string key) =>
        (this[key] ??= RandomNumberGenerator.GetInt32(1, 10) + RandomNumberGenerator.GetString("0123456789", 15))!.ToString();

    private JsonValue Load()
    {
        JsonValue? stored = null;
        files.Use(FileName, path => stored = File.Exists(path) ? JsonValue.Parse(File.ReadAllText(path)) : null);
        return stored is { Kind: JsonKind.Object } ? stored : JsonValue.NewObject();
    }
}
