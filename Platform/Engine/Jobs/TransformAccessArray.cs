using System.Numerics;

namespace Engine.Jobs;

/// <summary>What a job can read of a transform.</summary>
public readonly struct TransformAccess(Transform transform)
{
    public Matrix4x4 LocalToWorld { get; } = transform.LocalToWorld;

    public Quaternion Rotation { get; } = transform.Rotation;

    public Vector3 LocalScale { get; } = transform.LocalScale;

    public Vector3 Position => LocalToWorld.Translation;

    internal bool IsAlive { get; } = true;

    internal uint PoseVersion { get; } = transform.PoseVersion;
}

/// <summary>
/// Transforms for jobs to read. A transform works out its matrix when it is asked, which only the main thread may do: the list
/// keeps a copy of each pose and renews those that have moved before a job starts. Changing the list waits for that job.
/// </summary>
public sealed class TransformAccessArray(int capacity = 0) : IDisposable
{
    private readonly List<Transform?> _transforms = new(capacity);
    private TransformAccess[] _poses = new TransformAccess[capacity];

    public int Length => _transforms.Count;

    /// <summary>The last job over the list.</summary>
    internal JobHandle Reader { get; set; }

    public Transform? this[int index] => _transforms[index];

    public void Add(Transform? transform)
    {
        Reader.Complete();
        if (Length == _poses.Length)
            Array.Resize(ref _poses, Math.Max(8, Length * 2));
        _poses[Length] = default;
        _transforms.Add(transform);
    }

    /// <summary>The last transform takes the place.</summary>
    public void RemoveAtSwapBack(int index)
    {
        Reader.Complete();
        int last = Length - 1;
        _transforms[index] = _transforms[last];
        _poses[index] = _poses[last];
        _transforms.RemoveAt(last);
    }

    public void Dispose()
    {
        Reader.Complete();
        _transforms.Clear();
        _poses = [];
    }

    internal TransformAccess[] TakePoses()
    {
        Reader.Complete();
        for (int i = 0; i < Length; i++)
        {
            Transform? transform = _transforms[i];
            if (transform == null)
                _poses[i] = default;
            else if (!_poses[i].IsAlive || _poses[i].PoseVersion != transform.PoseVersion)
                _poses[i] = new TransformAccess(transform);
        }
        return _poses;
    }
}
