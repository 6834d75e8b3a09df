namespace Engine;

/// <summary>What particles bounce off. Curves run over a particle's life.</summary>
[Serializable]
public sealed class CollisionModule
{
    public bool Enabled;
    public ParticleCollisionType Type;

    /// <summary>The share of its speed that a particle loses when it hits.</summary>
    public ParticleCurve Dampen = 0;

    /// <summary>The share of its speed against the surface that it gets back.</summary>
    public ParticleCurve Bounce = 1;

    /// <summary>The share of its whole life that a hit costs.</summary>
    public ParticleCurve LifetimeLoss = 0;

    /// <summary>A particle dies when a hit leaves it slower than this, or faster than the next.</summary>
    public float MinKillSpeed;
    public float MaxKillSpeed = 10000;

    /// <summary>Times half the size at birth: how far its middle stays from surfaces.</summary>
    public float RadiusScale = 1;

    /// <summary>The layers of the scene that count, a bit each.</summary>
    public int CollidesWith = Physics.AllLayers;

    /// <summary>Colliders that belong to a body count too.</summary>
    public bool EnableDynamicColliders = true;

    /// <summary>Only stored, as are the fields below.</summary>
    public ParticleCollisionMode Mode;
    public ParticleCollisionQuality Quality;
    public float VoxelSize = 0.5f;
    public int MaxCollisionShapes = 256;
    public bool SendCollisionMessages;
    public float ColliderForce;
    public bool MultiplyColliderForceByCollisionAngle = true;
    public bool MultiplyColliderForceByParticleSpeed;
    public bool MultiplyColliderForceByParticleSize;

    /// <summary>Each goes through its transform and is solid from above, along its y axis. Places may be empty.</summary>
    [field: Serialized]
    public List<Transform?> Planes { get; set => field = value ?? []; } = [];

    public Transform? GetPlane(int index) => Planes[PlaneIndex(index)].Alive();

    public void SetPlane(int index, Transform? plane) => Planes[PlaneIndex(index)] = plane;

    public void RemovePlaneAt(int index) => Planes.RemoveAt(PlaneIndex(index));

    /// <summary>Takes out the first place that holds it; for none, the first empty one.</summary>
    public void RemovePlane(Transform? plane)
    {
        for (int i = 0; i < Planes.Count; i++)
        {
            if (GetPlane(i) != plane)
                continue;
            Planes.RemoveAt(i);
            return;
        }
    }

    private int PlaneIndex(int index) => RangeChecks.Index(index, Planes.Count, "planes");
}
