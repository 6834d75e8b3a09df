using System.Numerics;
using Engine;

namespace Game;

/// <summary>Lets a crosshair on an overlay canvas follow the mouse, and shows the angles that it stands for on the aim mixer.</summary>
public sealed class MouseCrosshair : SceneComponent
{
    public RectTransform? crosshairImage;

    private AimOffsetPoseMixer? aimOffset;

    protected override void Start() => aimOffset = GetComponent<AimOffsetPoseMixer>();

    protected override void Update()
    {
        if (crosshairImage == null)
            return;
        Vector2 mouse = Input.MousePosition;
        if (!this.Lacks(aimOffset, "aim mixer"))
        {
            // Only to be looked at: the mixer takes its aim from its animator's parameters.
            aimOffset.BlendPosX = Math.Clamp(mouse.X / Screen.Width, 0, 1) * 180 - 90;
            aimOffset.BlendPosY = Math.Clamp(mouse.Y / Screen.Height, 0, 1) * 130 - 65;
        }
        crosshairImage.Position = new Vector3(mouse, 0);
    }
}
