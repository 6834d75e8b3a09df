using System.Numerics;
using Engine;
using Curve = Engine.AnimationCurve;

namespace Tulk;

/// <summary>
/// A chain of bones that swings, such as hair. The script simulates it: this component asks for the script's part when it
/// starts and sends its values, once. Each curve spreads its value along the chain.
/// </summary>
public sealed class DynamicBone : SceneComponent
{
    public Transform? root;
    public float update_rate = 60;
    public UpdateMode update_mode;
    public float damping = 0.1f;
    public Curve? damping_distrib;
    public float elasticity = 0.1f;
    public Curve? elasticity_distrib;
    public float stiffness = 0.1f;
    public Curve? stiffness_distrib;
    public float inert;
    public Curve? inert_distrib;
    public float friction;
    public Curve? friction_distrib;
    public float radius;
    public Curve? radius_distrib;
    public float end_length;
    public Vector3 end_offset;
    public Vector3 gravity;
    public Vector3 force;
    public FreezeAxis freeze_axis;
    public uint max_particle_count = 16;
    public List<DynamicBoneColliderBase?> colliders = [];
    public List<Transform?> exclusions = [];

    private LongPtr _native_comp_ptr;

    public enum UpdateMode
    {
        Normal = 0,
        AnimatePhysics = 1,
        UnscaledTime = 2,
    }

    public enum FreezeAxis
    {
        None = 0,
        X = 1,
        Y = 2,
        Z = 3,
    }

    /// <summary>Of the script's part.</summary>
    public enum State
    {
        None = 0,
        Disable = 1,
        Recover = 2,
    }

    /// <summary>Does nothing: the script's part has no weight.</summary>
    public void SetWeight(float weight)
    {
    }

    protected override void Start()
    {
        if (root == null)
        {
            Log.Error($"The dynamic bone of {Name} has no root.", this);
            return;
        }

        // Every twin is a call of its own, so all are there before the values are written.
        GameObject rootObject = root.GameObject;
        _native_comp_ptr = InvokerForScript.CppComAlloc(GameObject.ToNativePointer(), "Tulk.DynamicBone");
        LongPtr rootTwin = rootObject.ToNativePointer();
        (float Value, LongPtr Curve)[] spread =
        [
            (damping, TwinOf(damping_distrib)), (elasticity, TwinOf(elasticity_distrib)), (stiffness, TwinOf(stiffness_distrib)),
            (inert, TwinOf(inert_distrib)), (friction, TwinOf(friction_distrib)), (radius, TwinOf(radius_distrib)),
        ];
        LongPtr[] colliderTwins = TwinsOf(colliders), exclusionTwins = TwinsOf(exclusions);
        if (IsDestroyed)
            return; // by the script, in one of these calls

        InvokerForScript.DynamicBoneSetParams(_native_comp_ptr, store =>
        {
            store.Write(rootTwin);
            store.Write(update_rate);
            store.Write(update_mode);
            foreach ((float value, LongPtr curve) in spread)
            {
                store.Write(value);
                store.Write(curve);
            }
            store.Write(end_length);
            store.Write(end_offset);
            store.Write(gravity);
            store.Write(force);
            store.Write(freeze_axis);
            store.Write(max_particle_count);
            WriteTwins(store, colliderTwins);
            WriteTwins(store, exclusionTwins);
        });
    }

    protected override void OnDestroy() => _native_comp_ptr = 0;

    protected override void OnValuesEdited()
    {
        update_rate = Math.Max(update_rate, 0);
        damping = Math.Clamp(damping, 0, 1);
        elasticity = Math.Clamp(elasticity, 0, 1);
        stiffness = Math.Clamp(stiffness, 0, 1);
        inert = Math.Clamp(inert, 0, 1);
        friction = Math.Clamp(friction, 0, 1);
        radius = Math.Max(radius, 0);
    }

    protected override void OnDrawSelected()
    {
        if (Enabled && root != null && _native_comp_ptr != 0)
            InvokerForScript.DynamicBoneDrawGizmosSelected(_native_comp_ptr);
    }

    private static LongPtr TwinOf(Curve? curve) => curve is null ? 0 : new AnimationCurve(curve).native_token;

    /// <summary>Of the objects of those that are set.</summary>
    private static LongPtr[] TwinsOf(IEnumerable<Component?> components) =>
        [.. components.Where(static c => c != null).Select(static c => c!.GameObject.ToNativePointer())];

    private static void WriteTwins(MemoryStore store, LongPtr[] twins)
    {
        store.Write(twins.Length);
        foreach (LongPtr twin in twins)
            store.Write(twin);
    }
}
