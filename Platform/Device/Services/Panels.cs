using Engine;

namespace Device.Services;

internal sealed record PanelButton(string Label, Action Press)
{
    internal bool Closes { get; init; } = true;

    /// <summary>A panel that answers by itself leaves this button alone.</summary>
    internal bool IsForPeople { get; init; }
}

/// <param name="Name">A panel replaces an open one of the same name, which then answers nothing.</param>
internal sealed record Panel(string Name, string Title, string Text, params PanelButton[] Buttons);

/// <summary>
/// The open panels of the device side. Operations ask for them from any thread; they appear in a later frame, and their
/// buttons act like operations, one at a time. Without a person the buttons are pressed in order until one closes the panel.
/// </summary>
internal sealed class Panels(bool areShown)
{
    private readonly Dictionary<string, (Panel Panel, GameObject? View)> _open = [];
    private bool _hasEnded;

    internal void Show(Panel panel) => MainThreadQueue.Post(() =>
    {
        if (_hasEnded)
            return;
        Close(panel.Name);
        _open[panel.Name] = (panel, areShown ? PanelView.Create(panel, button => Press(panel, button)) : null);
        if (!areShown)
            MainThreadQueue.Post(() => AnswerAlone(panel));
    });

    /// <summary>As if the user had; nothing happens when there is no such panel.</summary>
    internal void Press(string name, string label) => MainThreadQueue.Post(() =>
    {
        if (_open.TryGetValue(name, out (Panel Panel, GameObject?) open))
            Press(open.Panel, open.Panel.Buttons.Single(button => button.Label == label));
    });

    /// <summary>For good, and without answers. Main thread.</summary>
    internal void CloseAll()
    {
        _hasEnded = true;
        foreach (string name in _open.Keys.ToArray())
            Close(name);
    }

    private void AnswerAlone(Panel panel)
    {
        foreach (PanelButton button in panel.Buttons.Where(static button => !button.IsForPeople))
            Press(panel, button);
    }

    private void Press(Panel panel, PanelButton button)
    {
        if (!ReferenceEquals(_open.GetValueOrDefault(panel.Name).Panel, panel))
            return;
        if (button.Closes)
            Close(panel.Name);
        LocalDevice.Current.RunAsOperation(button.Press);
    }

    private void Close(string name)
    {
        if (_open.Remove(name, out (Panel, GameObject? View) open) && open.View != null)
            EngineObject.DestroyImmediate(open.View);
    }
}
