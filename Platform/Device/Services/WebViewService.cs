using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>There is no browser in the program: a panel shows title and address, and plays what a page can do.</summary>
internal static class WebViewService
{
    private const string PanelName = "Web view";
    private const string ExitEvent = "requestExitResult";
    private const string DataEvent = "requestCustomCallbackResult";
    private const int UrlEmpty = -140001;
    private const int UrlWrong = -140002;

    internal static void Serve(LocalDevice device, Panels panels, string? pageData)
    {
        device.DeclareEvent(ExitEvent);
        device.DeclareEvent(DataEvent);
        device.Serve("requestShowWebViewController", parameters => Show(parameters?["data"], reports: false));
        device.Serve("requestShowWebViewWithCallbackController", parameters => Show(parameters?["data"], reports: true));
        device.Accept("requestCloseWebView", _ => panels.Press(PanelName, "Close"));

        // The listeners of an earlier view are still there: a view without callbacks must not speak to them.
        JsonValue Show(JsonValue? view, bool reports)
        {
            string url = view.Text("url");
            if (url.Length == 0)
                return Outcome.Failure(UrlEmpty, "the address is empty");
            if (UrlOpener.Parse(url) is not { } address)
                return Outcome.Failure(UrlWrong, "the address is not a web address");

            List<PanelButton> buttons = [new("Open in browser", () => UrlOpener.Open(url)) { Closes = false, IsForPeople = true }];
            if (reports && pageData is not null)
                buttons.Add(new("Send", () => device.RaiseEvent(DataEvent, Outcome.Success().With("data", pageData))) { Closes = false });
            buttons.Add(new("Close", reports ? () => device.RaiseEvent(ExitEvent, Outcome.Success()) : static () => { }));
            panels.Show(new Panel(PanelName, view.Text("title"), UrlOpener.WithoutSecrets(address), [.. buttons]));
            return Outcome.Success();
        }
    }
}
