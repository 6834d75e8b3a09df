using static SDL.SDL3;

namespace Engine;

/// <summary>Opens web and mail addresses in the user's own programs.</summary>
public static class UrlOpener
{
    /// <summary>Gets each address that has passed the check. Tests and runs without a person replace it.</summary>
    public static Action<Uri> Launcher { get; set; } = static address => SdlError.LogIfFailed(SDL_OpenURL(address.AbsoluteUri), "SDL_OpenURL");

    /// <summary>Only http, https and mailto pass: the desktop would also open local files and start programs.</summary>
    public static Uri? Parse(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https" or "mailto" ? address : null;

    /// <summary>For showing and logging: a query or a user's name may hold a token.</summary>
    public static string WithoutSecrets(Uri address) =>
        address.GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped);

    /// <summary>Anything that <see cref="Parse"/> refuses is logged as an error, without the text, which may hold a token.</summary>
    public static void Open(string? url)
    {
        if (Parse(url) is { } address)
            Launcher(address);
        else
            Log.Error("Only http, https and mailto addresses can be opened.");
    }
}
