namespace Engine;

/// <summary>How a permission stands, and what the user says when asked for it.</summary>
public enum PermissionState
{
    Granted,

    /// <summary>Not held yet; the user agrees when asked.</summary>
    GrantedWhenAsked,

    Denied,

    /// <summary>Refused, and the user does not want to be asked again.</summary>
    DeniedForGood,
}

/// <summary>
/// The program's runtime permissions, by the platform's names: one setting for the microphone, voice chat and the
/// platform services alike. A desktop has no such dialogs, so everything is granted unless it was set otherwise. Any thread.
/// </summary>
public static class Permissions
{
    public const string Microphone = "android.permission.RECORD_AUDIO";
    public const string Location = "android.permission.ACCESS_FINE_LOCATION";

    /// <summary>Also its own lock.</summary>
    private static readonly Dictionary<string, PermissionState> States = [];

    public static bool IsGranted(string permission) => Get(permission) == PermissionState.Granted;

    public static PermissionState Get(string permission)
    {
        lock (States)
            return States.GetValueOrDefault(permission, PermissionState.Granted);
    }

    public static void Set(string permission, PermissionState state)
    {
        lock (States)
            States[permission] = state;
    }

    /// <summary>Grants everything again.</summary>
    public static void Reset()
    {
        lock (States)
            States.Clear();
    }

    /// <summary>Asks the user and comes back at once. The answer counts, and is told, on the main thread in a later frame.</summary>
    public static void Request(string permission, Action<PermissionState>? answered = null)
    {
        MainThreadQueue.Post(() =>
        {
            if (Get(permission) == PermissionState.GrantedWhenAsked)
                Set(permission, PermissionState.Granted);
            answered?.Invoke(Get(permission));
        });
    }
}
