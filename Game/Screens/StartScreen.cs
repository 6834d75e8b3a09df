/*
 * Shows one of three states on a single copied template: waiting, failure with a button to log in,
 * or progress with a bar. Each state goes through Show, which sets text, button and bar together,
 * so nothing of the previous state lingers.
 */
using Game.World;

namespace Game.Screens;

/// <summary>Covers everything until the battle is ready, and tells what the game is waiting for.</summary>
internal sealed class StartScreen
{
    public const string Key = "Ui/StartScreen";

    /// <summary>
    /// Copy looks the key up among the loaded templates and throws if it is absent, so this
    /// template must have arrived before the constructor runs.
    /// </summary>
    private readonly SceneObject _root = Template.Copy(Key);
    private readonly Label _zone;
    private readonly Label _state;
    private readonly SceneObject _progress;
    private readonly Picture _fill;
    private readonly SceneObject _logIn;

    public StartScreen(Action logIn)
    {
        // Loading a scene would otherwise destroy the copy; it stays until Close.
        _root.KeepOverScenes();
        _zone = new Label(_root.Child("Zone"));
        _state = new Label(_root.Child("State"));
        _progress = _root.Child("Progress");
        _fill = new Picture(_root.Child("Progress/Fill"));
        _logIn = _root.Child("LogIn");
        _logIn.AsButton().OnClick(logIn);
    }

    public string State => _state.Text;

    public void ShowZone(string name) => _zone.Show($"Zone: {name}");

    public void ShowWaiting(string forWhat) => Show(forWhat, offersLogin: false, hasProgress: false);

    /// <summary>With the button that tries again.</summary>
    public void ShowFailure(string why) => Show(why, offersLogin: true, hasProgress: false);

    public void ShowProgress(string work, float share)
    {
        Show(work, offersLogin: false, hasProgress: true);
        _fill.Fill(share);
    }

    public void Close() => _root.Destroy();

    private void Show(string state, bool offersLogin, bool hasProgress)
    {
        _state.Show(state);
        _logIn.SetActive(offersLogin);
        _progress.SetActive(hasProgress);
    }
}
