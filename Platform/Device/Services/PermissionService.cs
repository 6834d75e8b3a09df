/*
 * Lets the program request, list and change permissions. Nothing is kept here: the handlers read
 * and write Permissions, so a change made through one target shows in the others. A request is
 * answered by an event once the queue of the main thread reaches it, while the list of states is
 * returned directly.
 */
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>The platform services' view of the program's one setting of <see cref="Permissions"/>.</summary>
internal static class PermissionService
{
    private const string ResultEvent = "requestPermissionsResult";

    /// <summary>The platform services number their kinds of permissions from 1, in this order.</summary>
    private static readonly string[] ByKind =
    [
        "android.permission.CAMERA",
        "android.permission.READ_MEDIA_IMAGES",
        "android.permission.WRITE_EXTERNAL_STORAGE",
        Permissions.Microphone,
        "android.permission.ACCESS_ADSERVICES_AD_ID",
        Permissions.Location,
        "android.permission.READ_CONTACTS",
        "android.permission.READ_PHONE_STATE",
        "android.permission.READ_SMS",
        "android.permission.READ_EXTERNAL_STORAGE",
    ];

    internal static void Serve(LocalDevice device)
    {
        device.DeclareEvent(ResultEvent);
        device.DeclareEvent("privacyResult");
        device.Accept("requestPermission", parameters =>
        {
            string[] names = [.. parameters.List("permissions").Select(static name => name?.ToString() ?? "")];
            foreach (string name in names)
                Permissions.Request(name);
            // One event answers the whole list, and Describe reads the states only when this runs,
            // not when the request came in.
            MainThreadQueue.Post(() => device.RaiseEvent(ResultEvent, Describe(names))); // behind the user's answers
        });
        device.Serve("getAllPermissionsStates", _ =>
        {
            JsonValue states = JsonValue.NewObject();
            // The keys are the kinds as text, one above the index: the microphone at index 3 is
            // reported under "4".
            foreach ((int index, string name) in ByKind.Index())
                states[$"{index + 1}"] = Permissions.IsGranted(name) ? 1 : 0;
            return states;
        });
        device.Accept("changePermissionState", parameters =>
        {
            // Kind 4 becomes index 3. A missing number counts as 0 and gives index -1, which finds
            // no name, as does a kind above 10, so nothing changes. A missing newState reads as
            // false and denies.
            if (ByKind.ElementAtOrDefault((int)(parameters.Number("permission") ?? 0) - 1) is { } name)
                Permissions.Set(name, parameters.Flag("newState") ? PermissionState.Granted : PermissionState.Denied);
        });
    }

    /// <summary>
    /// The two arrays run in step: for one granted and one denied name, grantResults is 0, -1 and
    /// isAllGranted is false. An empty list counts as all granted.
    /// </summary>
    private static JsonValue Describe(string[] names)
    {
        JsonValue permissions = JsonValue.NewArray(), results = JsonValue.NewArray();
        foreach (string name in names)
        {
            permissions.Add(name);
            results.Add(Permissions.Get(name) switch { PermissionState.Granted => 0, PermissionState.DeniedForGood => -2, _ => -1 });
        }
        return Outcome.Success().With("isAllGranted", names.All(Permissions.IsGranted))
            .With("permissions", permissions).With("grantResults", results);
    }
}
