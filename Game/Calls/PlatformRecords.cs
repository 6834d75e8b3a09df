/*
 * Turns answers of the platform services into records, and writes servers back into a request.
 * Each Read takes its fields off the reader in the order they arrive, since C# evaluates arguments
 * from left to right, and leaves the reader at the next value. PlatformServices.Serve relies on
 * this when it reads an outcome, zones and roles one after another from the same message.
 * Reordering, adding or dropping one read therefore shifts all that follow.
 */
using Game.Client;

namespace Game.Calls;

/// <summary>How a request of the platform services ended.</summary>
internal sealed record Outcome(int Error, string Message)
{
    public static Outcome Success { get; } = new(0, "");

    public bool IsSuccess => Error == 0;

    /// <summary>A whole result record; its secondary code and texts are passed over.</summary>
    internal static Outcome Read(ref MessageReader message)
    {
        // A false flag means that no result fields follow, so none are read; -1 keeps IsSuccess
        // false.
        if (!message.Read<bool>())
            return new Outcome(-1, "no result");
        Outcome outcome = ReadFailure(ref message);
        // Read only to move past them: in a zone answer the list starts right behind.
        _ = (message.Read<int>(), message.ReadText(), message.ReadText(), message.Read<bool>());
        return outcome;
    }

    /// <summary>
    /// Expects no leading flag, unlike Read; callers use it once they know that the request failed.
    /// </summary>
    internal static Outcome ReadFailure(ref MessageReader message) => new(message.Read<int>(), message.ReadText());
}

internal enum LoginState
{
    /// <summary>
    /// As value 0 this is the default of Login.State, which Login.Read leaves unset for a
    /// successful login.
    /// </summary>
    LoggedIn,
    Failed,
    PanelClosed,
}

/// <summary>Not a record: their text form would put the token into every log line that names one.</summary>
internal sealed class Login
{
    public const int GuestAccount = 1;

    public LoginState State { get; private init; }

    public int AccountType { get; private init; }

    public string Token { get; private init; } = "";

    /// <summary>
    /// Null unless State is Failed.
    /// </summary>
    public Outcome? Failure { get; private init; }

    /// <summary>
    /// The state comes first and decides what else is read. Panel closed, or a number without a
    /// name here, carries only the state.
    /// </summary>
    internal static Login Read(ref MessageReader message) => message.Read<LoginState>() switch
    {
        LoginState.LoggedIn => new Login { AccountType = message.Read<int>(), Token = message.ReadText() },
        LoginState.Failed => new Login { State = LoginState.Failed, Failure = Outcome.ReadFailure(ref message) },
        var state => new Login { State = state },
    };
}

internal sealed record Zone(string Name, int Id, string Channel, string ExtraInfo, (string Key, string Value)[] Extras, Server[] Servers)
{
    internal static Zone Read(ref MessageReader message) => new(
        message.ReadText(), message.Read<int>(), message.ReadText(), message.ReadText(),
        message.ReadList(ReadExtra), message.ReadList(Server.Read));

    internal static (string, string) ReadExtra(ref MessageReader message) => (message.ReadText(), message.ReadText());
}

/// <param name="Type">1 formal, 2 experience, 3 audit, 4 test.</param>
/// <param name="Status">1 online, 2 in maintenance, 3 offline.</param>
/// <param name="Load">1 idle, 2 busy, 3 full, 9 not told.</param>
/// <param name="Milliseconds">What a ping has measured; -1 when it got no answer.</param>
internal sealed record Server(
    int Id, string Name, int Type, string Entry, int RealId, bool IsMerged, int Status, int Load, string ExtraInfo,
    (string Name, int Value)[] Tags, int OpenTime, (string Key, string Value)[] Extras, string PingAddress, int Milliseconds)
{
    internal static Server Read(ref MessageReader message) => new(
        message.Read<int>(), message.ReadText(), message.Read<int>(), message.ReadText(), message.Read<int>(), message.Read<bool>(),
        message.Read<int>(), message.Read<int>(), message.ReadText(),
        message.ReadList(static (ref MessageReader tag) => (tag.ReadText(), tag.Read<int>())),
        message.Read<int>(), message.ReadList(Zone.ReadExtra), message.ReadText(), message.Read<int>());

    /// <summary>
    /// Mirrors the order of Read, with a count before each list. It only appends, and drops what
    /// With returns, so it relies on the call itself being changed; Ping sends it after the last
    /// server.
    /// </summary>
    internal void Write(Call call)
    {
        call.With(Id).WithInline(Name).With(Type).WithInline(Entry).With(RealId).With(IsMerged)
            .With(Status).With(Load).WithInline(ExtraInfo);
        call.WithCompact(Tags.Length);
        foreach ((string name, int value) in Tags)
            call.WithInline(name).With(value);
        call.With(OpenTime).WithCompact(Extras.Length);
        foreach ((string key, string value) in Extras)
            call.WithInline(key).WithInline(value);
        call.WithInline(PingAddress).With(Milliseconds);
    }
}

/// <summary>A character of the player on one server.</summary>
internal sealed record Role(
    string Id, string Name, string Level, int RealServerId, string ServerName,
    long LoginTime, string AvatarUrl, string Job, string ExtraInfo)
{
    internal static Role Read(ref MessageReader message) => new(
        message.ReadText(), message.ReadText(), message.ReadText(), message.Read<int>(), message.ReadText(), message.Read<long>(),
        message.ReadText(), message.ReadText(), message.ReadText());
}
