using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// Brings the settings of a profile to bear on cameras: everywhere, or in and around the colliders of its object.
/// Where volumes meet, the one of higher priority wins.
/// </summary>
public sealed class Volume : SceneComponent
{
    [Serialized] private VolumeProfile? _sharedProfile;
    private readonly List<IRegion> _colliders = [];
    private VolumeProfile? _ownProfile;

    [field: Serialized]
    public bool IsGlobal { get; set; } = true;

    [field: Serialized]
    public float Priority { get; set; }

    /// <summary>How far outside its colliders a local volume begins to count.</summary>
    [field: Serialized]
    public float BlendDistance { get; set; }

    /// <summary>From 0, no effect, to 1.</summary>
    [field: Serialized]
    public float Weight { get; set; } = 1;

    /// <summary>The profile as it is shared with other volumes.</summary>
    public VolumeProfile? SharedProfile
    {
        get => _sharedProfile;
        set => _sharedProfile = value;
    }

    /// <summary>A copy of the shared profile that belongs to this volume alone, made when first asked for.</summary>
    public VolumeProfile Profile
    {
        get => _ownProfile = _ownProfile.Alive() ?? (_sharedProfile != null ? Instantiate(_sharedProfile) : new VolumeProfile());
        set => _ownProfile = value;
    }

    /// <summary>The own profile, or else the shared one.</summary>
    internal VolumeProfile? ProfileInUse => _ownProfile.Alive() ?? _sharedProfile;

    protected override void OnEnable()
    {
        _colliders.Clear();
        GameObject.GetComponents(_colliders);
        VolumeManager.Register(this);
    }

    protected override void OnDisable() => VolumeManager.Unregister(this);

    internal override void NameAssets(AssetSearch search)
    {
        base.NameAssets(search);
        search.Add(_ownProfile);
    }

    /// <summary>How much the volume counts at a place, from 0 to 1.</summary>
    internal float ShareAt(Vector3 place)
    {
        float weight = Math.Clamp(Weight, 0, 1);
        if (IsGlobal)
            return weight;
        float nearest = float.PositiveInfinity;
        foreach (IRegion collider in _colliders)
            nearest = Math.Min(nearest, collider.SquaredDistanceTo(place));
        float reach = BlendDistance * BlendDistance;
        if (nearest > reach)
            return 0;
        return reach > 0 ? weight * (1 - nearest / reach) : weight;
    }
}
