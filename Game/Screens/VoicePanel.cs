using Game.Calls;
using Game.World;

namespace Game.Screens;

/// <summary>The part of the pause menu that joins a voice room by its name. The room is kept while the battle goes on.</summary>
internal sealed class VoicePanel
{
    private const string Application = "lane-battle";

    /// <summary>Rooms are open to all who know their name.</summary>
    private const string Token = "guest";

    private const float SecondsBetweenChecks = 2;

    /// <summary>Two games on one machine share their guest account, but a room takes each name only once.</summary>
    private readonly string _user = $"player-{Environment.ProcessId}";
    private readonly InputField _room;
    private readonly Toggle _microphone;
    private readonly Toggle _speaker;
    private readonly Label _join;
    private readonly Label _state;
    private readonly SceneObject _noMicrophone;
    private bool _isInRoom;
    private float _untilCheck;

    public VoicePanel(SceneObject menu)
    {
        _room = menu.Child("Room").AsInputField();
        _microphone = menu.Child("Microphone").AsToggle();
        _speaker = menu.Child("Speaker").AsToggle();
        _join = new Label(menu.Child("Join/Label"));
        _state = new Label(menu.Child("VoiceState"));
        _noMicrophone = menu.Child("NoMicrophone");
        _room.OnEdit(submitted: _ => Join());
        _microphone.OnChange(SetMicrophone);
        _speaker.OnChange(VoiceChat.SetSpeaker);
        menu.Child("Join").AsButton().OnClick(() => (_isInRoom ? (Action)Leave : Join)());
        Show(isInRoom: false, "Games on this machine that join the same room hear each other.");
    }

    /// <summary>While the menu is open: a microphone may come or go at any time. One that is switched off is left alone.</summary>
    public void Update(float seconds)
    {
        if ((_untilCheck -= seconds) > 0)
            return;
        _untilCheck = SecondsBetweenChecks;
        _noMicrophone.SetActive(_isInRoom && _microphone.IsOn && !VoiceChat.FindMicrophone());
    }

    private void SetMicrophone(bool isOn)
    {
        VoiceChat.SetMicrophone(isOn);
        _untilCheck = 0;
    }

    private void Join()
    {
        string room = _room.Text.Trim();
        if (room.Length == 0)
        {
            Show(isInRoom: false, "Give the room a name first.");
            return;
        }
        VoiceChat.Start(Application);
        if (VoiceChat.Join(room, _user, Token) is var result and not JoinResult.Joined)
        {
            VoiceChat.Leave();
            Show(isInRoom: false, $"The room cannot be joined ({result}).");
            return;
        }
        VoiceChat.SetMicrophone(_microphone.IsOn);
        VoiceChat.SetSpeaker(_speaker.IsOn);
        Show(isInRoom: true, $"You are in the room \"{room}\".");
    }

    private void Leave()
    {
        VoiceChat.Leave();
        Show(isInRoom: false, "You have left the room.");
    }

    private void Show(bool isInRoom, string state)
    {
        (_isInRoom, _untilCheck) = (isInRoom, 0);
        _join.Show(isInRoom ? "Leave" : "Join");
        _state.Show(state);
        Control field = _room.Control;
        field.Interactable = !isInRoom;
    }
}
