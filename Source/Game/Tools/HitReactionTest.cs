/*
 * Turns a mouse shot into a blend for the height of the hit and a scaled vector for its side, and
 * feeds both to an animator. Update fires on the press, and Hold fires again while the button
 * stays down. Fire casts the ray and passes a hit on the head or body object to ProcessHit, which
 * starts a marker routine, measures the point against three bones in the figure's own space and
 * leaves the animator to React. The camera and the animator are looked up once, in Start. The
 * marker routines and RemoveMarks share the list of marks.
 */
using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Shoots through the middle of the screen with the left mouse button, and tells the animator of the child "Root" where and
/// from which side the figure was hit.
/// </summary>
public sealed class HitReactionTest : SceneComponent
{
    private const int LeftButton = 0;
    private const int ReactionLayer = 18;
    private const float Range = 100;
    /// <summary>
    /// A shorter direction counts as none, since normalizing a vector of almost no length gives
    /// noise or NaN.
    /// </summary>
    private const float LeastLength = 1e-5f;

    // The objects whose colliders count.
    public Transform? HeadTrans;
    public Transform? BodyTrans;

    /// <summary>A copy marks each hit and shrinks away.</summary>
    public GameObject? ballPrefab;
    /// <summary>
    /// Seconds in which a mark shrinks to nothing. At 0 it is removed without being shrunk.
    /// </summary>
    public float ballDeadTime = 2;
    public Transform? bone_Root;
    public Transform? bone_Pelvis;
    public Transform? bone_Head;

    /// <summary>Seconds that the button is held before it fires by itself.</summary>
    public float burstModeThreshold = 0.2f;
    public float burstFireInterval = 0.1f;

    private readonly List<GameObject> _marks = [];
    /// <summary>
    /// Kept from shot to shot, and replaced by a larger one when a cast fills it.
    /// </summary>
    private RaycastHit[] _hits = new RaycastHit[16];
    private Camera? mainCamera;
    private Animator? characterAnimator;
    private float m_HitBlend;
    private float m_HitStrength;
    private bool isMousePressed;
    private float mousePressTime;
    private bool isBurstMode;
    private float lastBurstFireTime;

    /// <summary>The blend goes from 0 at the head to 1 at the pelvis; the strength fades from the pelvis down to the root.</summary>
    internal static (float Blend, float Strength) HitValues(float hit, float root, float pelvis, float head)
    {
        // With the root at 0, the pelvis at 1 and the head at 1.6, a hit at 1.8 gives (0, 1), one
        // at 1.3 gives (0.5, 1) and one at 0.5 gives (1, 0.5).
        if (hit > head)
            return (0, 1);
        // Pelvis and head at one height would make the divisor zero, so that case gets the head's
        // blend.
        if (hit >= pelvis)
            return (pelvis == head ? 0 : (hit - head) / (pelvis - head), 1);
        // The division is reached just for a hit from the root up to below the pelvis, so its
        // divisor is above zero. Lower hits get strength 0.
        return (1, hit >= root ? (hit - root) / (pelvis - root) : 0);
    }

    protected override void Start()
    {
        // Null when no camera is active at the start; Fire then warns and does nothing.
        mainCamera = Camera.Main.Alive() ?? SceneManager.FindActiveComponents<Camera>().FirstOrDefault();
        characterAnimator = Transform.Find("Root")?.GetComponent<Animator>();
    }

    protected override void Update()
    {
        if (Input.GetMouseButtonDown(LeftButton))
        {
            (isMousePressed, mousePressTime, isBurstMode) = (true, 0, false);
            Fire();
        }
        if (!Input.GetMouseButton(LeftButton))
            isMousePressed = isBurstMode = false;
        if (isMousePressed)
            Hold();
    }

    /// <summary>Nobody shrinks the marks any more.</summary>
    protected override void OnDisable()
    {
        // Switching off this component alone leaves the marks to their routines.
        if (!GameObject.ActiveInHierarchy)
            RemoveMarks();
    }

    protected override void OnDestroy() => RemoveMarks();

    protected override void OnDrawSelected()
    {
        DrawBone(bone_Root, new Color(1, 0, 0), bone_Pelvis);
        DrawBone(bone_Pelvis, new Color(1, 1, 0), bone_Head);
        DrawBone(bone_Head, new Color(0, 1, 0), next: null);
        DrawTarget(HeadTrans, new Color(0, 1, 1), 0.2f);
        DrawTarget(BodyTrans, new Color(1, 0, 1), 0.3f);
        // Puts the colour back, so that the last box's does not tint what is drawn next.
        Gizmos.Color = Color.White;
    }

    private static void DrawBone(Transform? bone, Color color, Transform? next)
    {
        if (bone == null)
            return;
        Gizmos.Color = color;
        Gizmos.DrawWireSphere(bone.Position, 0.1f);
        Gizmos.Color = Color.White;
        if (next != null)
            Gizmos.DrawLine(bone.Position, next.Position);
    }

    private static void DrawTarget(Transform? target, Color color, float size)
    {
        if (target == null)
            return;
        Gizmos.Color = color;
        Gizmos.DrawWireCube(target.Position, new Vector3(size));
    }

    private void Hold()
    {
        float now = (float)Time.Now;
        mousePressTime += Time.DeltaTime;
        // Entering the burst sets the last shot to now, so the first repeat waits one interval
        // more. With 0.2 and 0.1, shots come at the press, then after about 0.3 and 0.4 seconds.
        if (!isBurstMode && mousePressTime >= burstModeThreshold)
            (isBurstMode, lastBurstFireTime) = (true, now);
        // One shot a frame at most: the interval runs from the frame that fired, and lost time is
        // not made up.
        if (isBurstMode && now - lastBurstFireTime >= burstFireInterval)
        {
            lastBurstFireTime = now;
            Fire();
        }
    }

    private void Fire()
    {
        if (this.Lacks(mainCamera, "camera"))
            return;
        Ray ray = mainCamera.ScreenPointToRay(new Vector2(Screen.Width, Screen.Height) / 2);
        foreach (RaycastHit hit in CastThroughAll(ray))
        {
            Transform target = hit.Collider!.Transform;
            // The collider must sit on the very object that is assigned, not on a child of it.
            // Hits on other objects are passed over, so they do not shield the figure.
            if (target == HeadTrans || target == BodyTrans)
            {
                ProcessHit(ray.Direction, hit.Point);
                return;
            }
        }
    }

    private ReadOnlySpan<RaycastHit> CastThroughAll(Ray ray)
    {
        int count;
        // A full buffer may have left hits out, so the cast is repeated with twice the room until
        // a place stays free. The span returned lies over this buffer and holds until the next
        // cast.
        while ((count = Physics.DefaultScene.Raycast(ray.Origin, ray.Direction, _hits, Range)) == _hits.Length)
            _hits = new RaycastHit[2 * count];
        return _hits.AsSpan(0, count);
    }

    private void ProcessHit(Vector3 direction, Vector3 point)
    {
        // Comes before the check of the bones, so a hit is marked even when no reaction can be
        // worked out.
        StartRoutine(ShowMarker(point));
        if (this.Lacks(bone_Root, nameof(bone_Root)) || this.Lacks(bone_Pelvis, nameof(bone_Pelvis)) || this.Lacks(bone_Head, nameof(bone_Head)))
            return;

        // Takes the part along the figure's up axis out of the shot. For an upright, unturned
        // figure (0, -0.6, 0.8) becomes (0, 0, 1), and the side below (0, -1): a shot from behind.
        // A shot straight down has no side and gives zero.
        Vector3 level = direction - Transform.Up * Vector3.Dot(direction, Transform.Up);
        level = level.Length() < LeastLength ? Vector3.Zero : Vector3.Normalize(level);
        Vector3 local = Transform.InverseTransformDirection(level);
        var onGround = new Vector2(local.X, local.Z);
        Vector2 side = onGround.Length() > LeastLength ? -Vector2.Normalize(onGround) : Vector2.Zero;

        // Heights are taken along the figure's own axis, so they stay comparable when it is moved,
        // tilted or scaled.
        float hit = HeightOf(point), root = HeightOf(bone_Root.Position), pelvis = HeightOf(bone_Pelvis.Position), head = HeightOf(bone_Head.Position);
        (m_HitBlend, m_HitStrength) = HitValues(hit, root, pelvis, head);
        React(side);
        Log.Info($"Hit Position: {point}, Local Y: {hit}"
            + $"Root Y: {root}, Pelvis Y: {pelvis}, Head Y: {head}"
            + $"HitBlend: {m_HitBlend}, HitStrength: {m_HitStrength}"
            + $"HitDirection {side}"
            + $"Projected Hit Direction WS: {level}"
            + $"Projected Hit Direction Local {local}", this);
    }

    private float HeightOf(Vector3 world) => Transform.InverseTransformPoint(world).Y;

    /// <summary>A reaction that is playing is not cut short.</summary>
    /// <param name="side">Where the shot came from, as the figure sees it.</param>
    private void React(Vector2 side)
    {
        if (this.Lacks(characterAnimator, "animator on a child \"Root\"") || !characterAnimator.GetCurrentStateInfo(ReactionLayer).IsName("Empty"))
            return;
        // Even the weakest hit keeps a fifth of its direction: strength 0 gives length 0.2, 0.5
        // gives 0.6 and 1 gives 1.
        side *= 0.2f + 0.8f * m_HitStrength;
        characterAnimator.SetFloat("HitReactBlend", m_HitBlend);
        characterAnimator.SetFloat("HitDirectionX", side.X);
        characterAnimator.SetFloat("HitDirectionY", side.Y);
        characterAnimator.SetTrigger("HitReactTrigger");
    }

    private IEnumerator ShowMarker(Vector3 point)
    {
        if (ballPrefab == null)
        {
            Log.Warning("Ball prefab is not assigned!", this);
            yield break;
        }

        GameObject ball = Instantiate(ballPrefab);
        _marks.Add(ball);
        ball.Transform.SetPose(point, Quaternion.Identity);
        Vector3 scale = ball.Transform.LocalScale;
        // RemoveMarks may destroy the ball between two frames, so it is tested again before each
        // use. A time of 0 skips the loop and with it the division.
        for (float elapsed = 0; elapsed < ballDeadTime && ball != null; elapsed += Time.DeltaTime)
        {
            ball.Transform.LocalScale = scale * (1 - elapsed / ballDeadTime);
            yield return null;
        }
        _marks.Remove(ball!);
        Destroy(ball);
    }

    private void RemoveMarks()
    {
        _marks.ForEach(Destroy);
        _marks.Clear();
    }
}
