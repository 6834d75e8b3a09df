using System.Numerics;

namespace Engine;

/// <summary>
/// A turn of a bone on top of its animation, made anew in every frame. Where no clip has posed the bone since, the last
/// turn is still in it: taking it back first keeps the turns from adding up.
/// </summary>
public struct BoneCorrection
{
    /// <summary>A turn on top of this one that is taken back leaves its rotation normalised anew, not bit for bit.</summary>
    private const float Rounding = 1e-6f;

    private Transform? _bone;
    private Quaternion _before;
    private Quaternion _after;

    /// <summary>Called after the bone was turned, with the local rotation that it had before.</summary>
    public void Note(Transform bone, Quaternion before) => (_bone, _before, _after) = (bone, before, bone.LocalRotation);

    /// <summary>Does nothing when somebody else has set the bone's rotation meanwhile.</summary>
    public void TakeBack()
    {
        if (_bone != null && (_bone.LocalRotation - _after).Length() < Rounding)
            _bone.LocalRotation = _before;
        _bone = null;
    }
}
