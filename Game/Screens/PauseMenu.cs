/*
 * Keeps the menu's visibility, its open flag and the running of time in step through Switch, which
 * the resume button calls too; Update reaches the voice panel only while the menu is open.
 */
using Game.Calls;
using Game.World;

namespace Game.Screens;

/// <summary>Holds the battle while it is open: the quality level and voice chat are set here.</summary>
internal sealed class PauseMenu
{
    private readonly SceneObject _root = Template.Copy("Ui/PauseMenu");
    private readonly VoicePanel _voice;

    public PauseMenu(SceneObject canvas, string zone, int level)
    {
        _root.SetParent(canvas);
        new Label(_root.Child("Panel/Zone")).Show($"Zone: {zone}");
        Dropdown quality = _root.Child("Panel/Quality").AsDropdown();
        quality.Show(level);
        // Attached after Show, so that filling in the current level does not pass through
        // ChosenLevel.Change.
        quality.OnChange(ChosenLevel.Change);
        _voice = new VoicePanel(_root.Child("Panel"));
        _root.Child("Panel/Resume").AsButton().OnClick(Switch);
    }

    public bool IsOpen { get; private set; }

    public void Update(float seconds)
    {
        if (IsOpen)
            _voice.Update(seconds);
    }

    public void Switch()
    {
        IsOpen = !IsOpen;
        _root.SetActive(IsOpen);
        Time.SetRunning(!IsOpen);
    }
}
