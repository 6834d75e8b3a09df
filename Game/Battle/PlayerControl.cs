using System.Numerics;
using Engine;
using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>Turns clicks and drags on the ground into the hero's orders, and shows where he goes.</summary>
internal sealed class PlayerControl(Calls.Camera camera)
{
    private const float MarkSeconds = 0.5f;
    private readonly SceneObject _mark = Template.Copy("Effects/Mark");
    private bool _wasPressed;
    private bool _isForCanvas;
    private float _markLeft = MarkSeconds;
    private bool _hasBegun;

    /// <summary>The press that is under way belongs to a button: the hero stays where he is.</summary>
    public void LeaveToCanvas() => _isForCanvas = true;

    public void Update(Battle battle, bool takesOrders, float seconds)
    {
        // Around the hero at first, so that its shader is ready before the first order.
        if (!_hasBegun)
            ShowMark(battle.Ground.At(battle.Hero.Place));
        _hasBegun = true;

        _isForCanvas |= !takesOrders;
        // Buttons hear of a press after the script's turn, so an order waits for the next one. A click can be over by then.
        bool isPressed = Input.GetMouseButton(0) || Input.GetMouseButtonDown(0);
        if (_wasPressed && !_isForCanvas && Ground.TryFind(camera.ScreenPointToRay(Input.MousePosition), out Vector2 place))
        {
            battle.Hero.Go(place);
            ShowMark(battle.Ground.At(Ground.Clamp(place)));
        }
        _isForCanvas &= isPressed;
        _wasPressed = isPressed;
        if (_markLeft > 0)
            ShrinkMark(seconds);
    }

    private void ShowMark(Vector3 place)
    {
        Calls.Transform mark = _mark.Transform;
        mark.Position = place;
        if (_markLeft <= 0)
            _mark.SetActive(true);
        _markLeft = MarkSeconds;
    }

    /// <summary>At its end it is switched off: a frame without any decal saves a pass and a copy of the depth.</summary>
    private void ShrinkMark(float seconds)
    {
        _markLeft -= seconds;
        Calls.Transform mark = _mark.Transform;
        if (_markLeft > 0)
            mark.LocalScale = new Vector3(new Vector2(_markLeft / MarkSeconds), 1);
        else
            _mark.SetActive(false);
    }
}
