using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>The river and the music. Each is an object that sounds when it is switched on.</summary>
internal sealed class Soundscape
{
    public const string Key = "Templates/Soundscape";

    private SceneObject? _root;
    private string _music = "Battle"; // the system begins with it

    public void Update(Team? winner)
    {
        if (!Sound.IsReady)
            return;
        _root ??= Template.Copy(Key);
        string music = winner == null ? "Battle" : winner == Team.Blue ? "Victory" : "Defeat";
        if (music == _music)
            return;
        _root.Child(_music).SetActive(false);
        _root.Child(_music = music).SetActive(true);
    }
}
