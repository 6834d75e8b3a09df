/*
 * Drives an animator's parameters from the keyboard and mouse, so that the layer weights that
 * result can be read in the log. Awake finds the animator and hashes the parameter names; Update
 * then handles reloading and firing, then movement, and logs last. Without an animator, Update
 * does nothing.
 */
using Engine;

namespace Game;

/// <summary>Lets a figure reload, fire and run by keys, and logs in every frame how its layers are weighted.</summary>
public sealed class ReloadLayeredAnimatorTest : SceneComponent
{
    private const float ReloadSeconds = 2.24f;
    private const float BlendSeconds = 0.1f;

    /// <summary>Without one, the one beside it.</summary>
    public Animator? animator;
    public string reloadTriggerName = "Reload";
    public string isMovingBoolName = "isMoving";
    public string isRunMovingBoolName = "isRunMoving";
    public Key reloadKey = Key.R;
    public Key moveKey = Key.W;

    private int _idReload;
    private int _idIsMoving;
    private int _idIsRunMoving;
    private float _reloadTimer;
    private float _idleToWalkBlend;

    public bool IsValidLayer(int index) => animator != null && index >= 0 && index < animator.LayerCount;

    protected override void Awake()
    {
        if (animator == null)
            animator = GetComponent<Animator>();
        HashNames();
        if (!this.Lacks(animator, "animator"))
            animator.SetFloat("RealVelocityY", 1);
    }

    /// <summary>
    /// The ids are what Update uses, so a name changed in the editor has no effect until it is
    /// hashed again.
    /// </summary>
    protected override void OnValuesEdited() => HashNames();

    protected override void Update()
    {
        if (animator == null)
            return;
        DriveWeapon(animator);
        DriveMovement(animator);
        Log.Info($"3-4 {animator.GetLayerWeight(3)}--{animator.GetLayerWeight(4)}\n"
            + $" 7-8 {animator.GetLayerWeight(7)}--{animator.GetLayerWeight(8)}\n"
            + $" 11-12 {animator.GetLayerWeight(11)}--{animator.GetLayerWeight(12)}", this);
    }

    private void HashNames()
    {
        _idReload = Animator.StringToHash(reloadTriggerName);
        _idIsMoving = Animator.StringToHash(isMovingBoolName);
        _idIsRunMoving = Animator.StringToHash(isRunMovingBoolName);
    }

    private void DriveWeapon(Animator figure)
    {
        if (Input.GetKeyDown(reloadKey))
        {
            figure.SetTrigger(_idReload);
            figure.SetBool("IsReloading", true);
            // The timer also runs while nothing reloads, so it must start afresh here for the flag
            // to last its full time. A second press during a reload starts the time over.
            _reloadTimer = 0;
        }
        if (Input.GetMouseButtonDown(0))
            figure.SetTrigger("Fire");

        _reloadTimer += Time.DeltaTime;
        if (_reloadTimer >= ReloadSeconds)
        {
            figure.SetBool("IsReloading", false);
            _reloadTimer = 0;
        }
    }

    private void DriveMovement(Animator figure)
    {
        bool moves = Input.GetKey(moveKey);
        figure.SetBool(_idIsMoving, moves);
        figure.SetBool(_idIsRunMoving, moves);
        figure.SetBool("IsSprintMoving", moves);
        // Moves by a fixed rate towards 1 or 0 and stops there. At 0.02 seconds a frame the step
        // is 0.2, so the full way takes five frames.
        _idleToWalkBlend = Math.Clamp(_idleToWalkBlend + (moves ? 1 : -1) * Time.DeltaTime / BlendSeconds, 0, 1);
        figure.SetFloat("UpperBlend", _idleToWalkBlend);
    }
}
