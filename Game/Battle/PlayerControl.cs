using System.Numerics;
using Engine;
using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>Turns clicks and drags on the ground into the hero's orders, and shows where he goes.</summary>
internal sealed class PlayerControl(Calls.Camera camera)
{
    private const float MarkSeconds = 0.5f;
    private readonly SceneObject _mark = Template.Copy("Models/Mark");
    private bool _wasPressed;
    private bool _isForCanvas;
    private float _markLeft = MarkSeconds;

    /// <summary>The press that is under way belongs to a button: the hero stays where he is.</summary>
    public void LeaveToCanvas() => _isForCanvas = true;

    public void Update(Battle battle, bool takesOrders, float seconds)
    {
        _isForCanvas |= !takesOrders;
        // Buttons hear of a press after the script's turn, so an order waits for the next one. A click can be over by then.
        bool isPressed = Input.GetMouseButton(0) || Input.GetMouseButtonDown(0);
        if (_wasPressed && !_isForCanvas && Ground.TryFind(camera.ScreenPointToRay(Input.MousePosition), out Vector2 place))
        {
            battle.Hero.Go(place);
            _mark.Place(battle.Ground.At(Ground.Clamp(place)) + new Vector3(0, 0.06f, 0), 0);
            _markLeft = MarkSeconds;
        }
        _isForCanvas &= isPressed;
        _wasPressed = isPressed;

        _markLeft = Math.Max(0, _markLeft - seconds);
        Calls.Transform mark = _mark.Transform;
        mark.LocalScale = new Vector3(_markLeft / MarkSeconds);
    }
}
