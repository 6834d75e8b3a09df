using Engine;

namespace Game;

/// <summary>The number by which a tutorial knows an object. Only stored.</summary>
public sealed class TutorialIdentity : SceneComponent
{
    public int Id;
}
