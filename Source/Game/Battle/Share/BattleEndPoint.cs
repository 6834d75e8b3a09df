using Engine;

namespace Game;

/// <summary>Where the end of a battle is shown. Only stored.</summary>
public sealed class BattleEndPoint : SceneComponent
{
    public Camera? endCamera;
    public Transform? root;
}
