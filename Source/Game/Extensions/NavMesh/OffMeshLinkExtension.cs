using Engine;
using Engine.Navigation;

namespace Game;

/// <summary>Moves the link beside it into area 3 at the start.</summary>
public sealed class OffMeshLinkExtension : SceneComponent
{
    private const int LinkArea = 3;

    protected override void Start()
    {
        if (!GameObject.TryGetComponent(out OffMeshLink? link))
            return;

        // By way of another area, so that a link that is there already is joined to the ground anew too.
        link.Area = 0;
        link.Area = LinkArea;
    }
}
