using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Flies an object: W, A, S, D, Q and E move it, faster with the left Shift key; the mouse turns it while its right button is
/// held; the wheel sets the speed.
/// </summary>
public sealed class FreeCameraController : SceneComponent
{
    private const int RightButton = 1;

    public Transform? freeTarget;
    public float freeCameraMoveSpeed = 10;

    /// <summary>Degrees for each unit of the mouse's axes, which is ten pixels.</summary>
    public float freeCameraRotationSpeed = 2;
    public float freeCameraSpeedMultiplier = 2;

    private bool isFreeCameraDragging;

    /// <summary>Locking the cursor can make it jump, which is no movement of the hand.</summary>
    private bool skipFirstMouseInput;
    private float currentMoveSpeed;

    public float GetCurrentMoveSpeed() => currentMoveSpeed;

    /// <summary>Held between 1 and 100.</summary>
    public void SetMoveSpeed(float speed)
    {
        if (!float.IsNaN(speed))
            currentMoveSpeed = Math.Clamp(speed, 1, 100);
    }

    public void ResetCameraState()
    {
        EndDragging();
        currentMoveSpeed = freeCameraMoveSpeed;
    }

    protected override void Start()
    {
        if (freeTarget == null)
            Log.Warning("Free Target is not assigned!", this);
        currentMoveSpeed = freeCameraMoveSpeed;
    }

    protected override void Update()
    {
        if (freeTarget != null)
        {
            Move(freeTarget);
            Turn(freeTarget);
        }
        else
        {
            EndDragging();
        }

        float wheel = Input.GetAxis("Mouse ScrollWheel");
        if (Math.Abs(wheel) > 0.01f)
            SetMoveSpeed(currentMoveSpeed + 5 * wheel);
    }

    /// <summary>Nobody would be left to free the cursor.</summary>
    protected override void OnDisable() => EndDragging();

    protected override void OnValuesEdited()
    {
        if (currentMoveSpeed <= 0)
            currentMoveSpeed = freeCameraMoveSpeed;
    }

    private static float Pull(Key forth, Key back) => (Input.GetKey(forth) ? 1 : 0) - (Input.GetKey(back) ? 1 : 0);

    private void Move(Transform target)
    {
        var wish = new Vector3(Pull(Key.D, Key.A), Pull(Key.E, Key.Q), Pull(Key.W, Key.S));
        if (wish == Vector3.Zero)
            return;
        float multiplier = Input.GetKey(Key.LeftShift) ? freeCameraSpeedMultiplier : 1;
        target.Position += target.TransformDirection(Vector3.Normalize(wish)) * (currentMoveSpeed * multiplier * Time.DeltaTime);
    }

    private void Turn(Transform target)
    {
        if (Input.GetMouseButtonDown(RightButton))
        {
            isFreeCameraDragging = skipFirstMouseInput = true;
            Cursor.LockState = CursorLockMode.Locked;
        }
        if (!Input.GetMouseButton(RightButton))
            EndDragging();
        if (!isFreeCameraDragging)
            return;
        if (skipFirstMouseInput)
        {
            skipFirstMouseInput = false;
            return;
        }
        target.Rotate(Vector3.UnitY, Input.GetAxis("Mouse X") * freeCameraRotationSpeed, RotationSpace.World);
        target.Rotate(Vector3.UnitX, -Input.GetAxis("Mouse Y") * freeCameraRotationSpeed);
    }

    private void EndDragging()
    {
        if (isFreeCameraDragging)
            Cursor.LockState = CursorLockMode.None;
        isFreeCameraDragging = false;
    }
}
