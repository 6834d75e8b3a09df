/*
 * Answers requests for zones, servers and roles from a JSON file. Serve registers the targets
 * through ServeList, which gives them the same steps: check the access token with AccountService,
 * read the file, and return the picked part under the target's key. Read also turns the extras
 * into texts before anything is picked.
 */
using System.Text.Json;
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>Zones and roles from a file, which is read anew for each request. Only the token of a request counts.</summary>
internal static class ZoneService
{
    private const int AccessTokenError = -130002;
    private const int SystemError = -130006;

    internal static void Serve(LocalDevice device, AccountService accounts, string? file)
    {
        // The empty variant gives the plain name. The variants share one handler, so their
        // additional parameters have no effect.
        foreach (string variant in (string[])["", "WithExtraInfo", "WithTimeout", "WithTimeoutAndExtraInfo"])
        {
            ServeList("requestZoneList" + variant, "zoneList", static content => content["zones"]);
            ServeList("requestServerAndRole" + variant, "serverAndRole", static content => content);
        }
        ServeList("requestRoleList", "roleList", static content => content["roles"]);
        ServeList("requestRoleListWithTimeout", "roleList", static content => content["roles"]);

        void ServeList(string target, string key, Func<JsonValue, JsonValue?> pick) => device.Serve(target, parameters =>
        {
            if (!accounts.IsIssued(parameters.Text("accessToken")))
                return Outcome.Failure(AccessTokenError, "the access token is not valid");
            // A file from the settings takes precedence over the one in the asset folder.
            string path = file ?? Path.Combine(AssetSystem.Folder, "Device", "zones.json");
            try
            {
                // If the content lacks the picked member, the answer is still a success, with null
                // under the key.
                return Outcome.Success().With(key, pick(Read(path)));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
            {
                // The log names the path and the cause, while the program gets only the code and a
                // general message.
                Log.Error($"The zones cannot be read from {path}: {error.Message}");
                return Outcome.Failure(SystemError, "the list of zones cannot be read");
            }
        });
    }

    private static JsonValue Read(string path)
    {
        JsonValue content = DeviceFiles.ReadObject(path);
        foreach (JsonValue? zone in content.List("zones"))
        {
            MakeExtrasTexts(zone);
            // A null zone or one without servers yields an empty list, so it needs no check.
            zone.List("servers").ForEach(MakeExtrasTexts);
        }
        return content;
    }

    /// <summary>The program reads these values as texts: one number among them would make the whole answer unreadable.</summary>
    private static void MakeExtrasTexts(JsonValue? holder)
    {
        if (holder?["extraKV"] is not { Kind: JsonKind.Object } extras)
            return;
        // The keys are copied first because the loop writes to the members it walks through. A
        // number 5 becomes "5", and null becomes an empty text.
        foreach (string key in extras.Members.Keys.ToArray())
            extras[key] = extras.Text(key);
    }
}
