using System.Numerics;

namespace Engine;

/// <summary>
/// Place, rotation and scale of a scene object, and its place in the tree. Matrices are those of row vectors
/// (<c>v * M</c>), as in <see cref="Matrix4x4"/>.
/// </summary>
public class Transform : Component
{
    /// <summary>Trees are walked by recursion: this many levels fit on the stack.</summary>
    private const int MostLevels = 512;

    /// <summary>
    /// How far the squared length of a rotation may be from 1: twice as far as rounding leads a normalized one. Within that it
    /// is kept as it is, so that it can be read and written back without a change.
    /// </summary>
    private const float UnitSlack = 1e-6f;

    private readonly List<Transform> _children = [];
    [Serialized] private Vector3 _localPosition;
    [Serialized] private Quaternion _localRotation = Quaternion.Identity;
    [Serialized] private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _localToWorld;
    private Quaternion _rotation;

    // While a transform is stale, its whole subtree is: marking stops at the first stale one.
    private bool _stale = true;

    public Transform? Parent { get; private set; }

    public int ChildCount => _children.Count;

    public Transform Root
    {
        get
        {
            Transform level = this;
            while (level.Parent is { } parent)
                level = parent;
            return level;
        }
    }

    internal List<Transform> ChildList => _children;

    /// <summary>
    /// Watched transforms that have moved. Who watches takes them out and reads their poses: until then a transform does
    /// not come up again.
    /// </summary>
    internal static List<Transform> Moved { get; } = [];

    /// <summary>How many components want to find the transform in <see cref="Moved"/>.</summary>
    internal int Watchers { get; set; }

    /// <summary>
    /// Grows each time the world pose may have changed since it was last read. Who keeps it to notice moves must
    /// also read the pose, or later moves do not show.
    /// </summary>
    public uint PoseVersion { get; private set; } = 1;

    /// <summary>
    /// How often its own place and its own rotation were set, also to what they were. The moves of a parent do not count, nor
    /// does a new parent under which it stays where it is.
    /// </summary>
    internal uint TimesPlaced { get; private set; }

    internal uint TimesTurned { get; private set; }

    public Vector3 LocalPosition
    {
        get
        {
            ThrowIfDestroyed();
            return _localPosition;
        }
        set
        {
            ThrowIfDestroyed();
            _localPosition = value;
            TimesPlaced++;
            OnLocalPositionSet(value);
            MarkStale();
        }
    }

    public Quaternion LocalRotation
    {
        get
        {
            ThrowIfDestroyed();
            return _localRotation;
        }
        set
        {
            ThrowIfDestroyed();
            _localRotation = MathF.Abs(value.LengthSquared() - 1) < UnitSlack ? value : Engine.Rotation.Normalize(value);
            TimesTurned++;
            MarkStale();
        }
    }

    public Vector3 LocalScale
    {
        get
        {
            ThrowIfDestroyed();
            return _localScale;
        }
        set
        {
            ThrowIfDestroyed();
            _localScale = value;
            MarkStale();
        }
    }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Vector3.Transform(value, Parent.WorldToLocal);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return _rotation;
        }
        set
        {
            if (Parent is null)
            {
                LocalRotation = value;
                return;
            }
            Quaternion above = Parent.Rotation;
            bool isSame = above * _localRotation == value; // or one that is read and written back would change in its last bits
            LocalRotation = isSame ? _localRotation : Quaternion.Inverse(above) * value;
        }
    }

    public Vector3 EulerAngles
    {
        get => Engine.Rotation.ToEuler(Rotation);
        set => Rotation = Engine.Rotation.FromEuler(value);
    }

    public Vector3 LocalEulerAngles
    {
        get => Engine.Rotation.ToEuler(LocalRotation);
        set => LocalRotation = Engine.Rotation.FromEuler(value);
    }

    /// <summary>
    /// The local angles that content gives, since a rotation can be written in angles in several ways. They count as long as
    /// they make the rotation.
    /// </summary>
    internal Vector3 WrittenAngles { get; set; }

    /// <summary>The scale in the world as far as three numbers can tell: a turned child of a stretched parent is skewed.</summary>
    public Vector3 LossyScale
    {
        get
        {
            ref readonly Matrix4x4 world = ref LocalToWorld;
            Matrix4x4 unturned = world * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(_rotation));
            return new Vector3(unturned.M11, unturned.M22, unturned.M33);
        }
    }

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return ref _localToWorld;
        }
    }

    /// <summary>The inverse of <see cref="LocalToWorld"/>; zero when a scale of 0 leaves none.</summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out Matrix4x4 inverse) ? inverse : default;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public void SetLocalPose(Vector3 position, Quaternion rotation)
    {
        LocalPosition = position;
        LocalRotation = rotation;
    }

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public void LookAt(Vector3 target, Vector3 up) => Rotation = Engine.Rotation.LookAlong(target - Position, up);

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    /// <summary>Turned, but neither moved nor scaled.</summary>
    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseTransformDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>Turned and scaled, but not moved.</summary>
    public Vector3 TransformVector(Vector3 local) => Vector3.TransformNormal(local, LocalToWorld);

    public Vector3 InverseTransformVector(Vector3 world) => Vector3.TransformNormal(world, WorldToLocal);

    public Transform GetChild(int index)
    {
        ThrowIfDestroyed();
        if ((uint)index >= (uint)_children.Count)
            throw new ArgumentOutOfRangeException(nameof(index), "Transform child out of bounds");
        return _children[index];
    }

    /// <summary>
    /// A descendant by a path of names with slashes between, active or not; ".." goes up. An empty path is this transform.
    /// </summary>
    public Transform? Find(string path)
    {
        ThrowIfDestroyed();
        Transform? level = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            ReadOnlySpan<char> name = path.AsSpan(part);
            if (name.IsEmpty)
                continue;
            level = name is ".." ? level.Parent : level.FindChild(name);
            if (level is null)
                return null;
        }
        return level;
    }

    public bool IsChildOf(Transform ancestor)
    {
        for (Transform? level = this; level is not null; level = level.Parent)
        {
            if (ReferenceEquals(level, ancestor))
                return true;
        }
        return false;
    }

    public int SiblingIndex
    {
        get
        {
            ThrowIfDestroyed();
            return Parent is not null ? Parent._children.IndexOf(this) : GameObject.Scene?.Roots.IndexOf(GameObject) ?? 0;
        }
        set
        {
            ThrowIfDestroyed();
            if (Parent is not null)
            {
                Move(Parent._children, this, value);
                OnOrderChanged();
            }
            else if (GameObject.Scene is { } scene)
                Move(scene.Roots, GameObject, value);
        }
    }

    /// <summary>
    /// Hangs the object under another, or makes it a root of its scene. The world pose is kept, or else the local one.
    /// An object cannot come under itself, nor leave a tree that is being destroyed: that is refused with an error in the log.
    /// </summary>
    public void SetParent(Transform? parent, bool worldPositionStays = true)
    {
        ThrowIfDestroyed();
        if (!CanGoTo(ref parent) || worldPositionStays && OnKeepingPlace() && (IsDestroyed || !CanGoTo(ref parent)))
            return;
        Matrix4x4 world = LocalToWorld;
        Quaternion rotation = Rotation;
        LeaveTree();
        Parent = parent;
        GameObject gameObject = GameObject;
        bool isNew = gameObject.IsTemplate;
        gameObject.MoveToScene(parent is null ? gameObject.Scene ?? SceneManager.ActiveState : parent.GameObject.Scene);
        if (parent is null)
            gameObject.Scene!.Roots.Add(gameObject);
        else
            parent._children.Add(this);

        MarkStale();
        if (worldPositionStays)
            KeepWorldPose(world, rotation);
        if (isNew)
            RefreshRects();
        else
            OnParentRectChanged();
        Lifecycle.TellParentChanged(gameObject);
        if (!gameObject.IsDestroyed)
            gameObject.RefreshActive();
    }

    /// <summary>False also where the object is already. A destroyed parent counts as none.</summary>
    private bool CanGoTo(ref Transform? parent)
    {
        if (parent == null)
            parent = null;
        if (ReferenceEquals(parent, Parent) && !(parent is null && GameObject.IsTemplate))
            return false;
        if (GameObject.IsEnding)
        {
            Log.Error($"Can't set the parent of {Name}: it is being destroyed.", this);
            return false;
        }
        if (parent is not null && parent.IsChildOf(this))
        {
            Log.Error($"Can't set the parent of {Name}: the new parent is the object itself or one below it.", this);
            return false;
        }
        if (parent is not null && parent.CountLevelsUp() + CountLevelsDown() > MostLevels)
        {
            Log.Error($"Can't set the parent of {Name}: a tree of objects has at most {MostLevels} levels.", this);
            return false;
        }
        return true;
    }

    private int CountLevelsUp() => 1 + (Parent?.CountLevelsUp() ?? 0);

    private int CountLevelsDown()
    {
        int below = 0;
        foreach (Transform child in _children)
            below = Math.Max(below, child.CountLevelsDown());
        return 1 + below;
    }

    /// <summary>Walks the children as they are at each step.</summary>
    public ChildEnumerator GetEnumerator() => new(_children);

    public struct ChildEnumerator(List<Transform> children)
    {
        private int _index = -1;

        public readonly Transform Current => children[_index];

        public bool MoveNext() => ++_index < children.Count;
    }

    /// <summary>A rectangle keeps its anchored position in step with a local position that was set.</summary>
    private protected virtual void OnLocalPositionSet(Vector3 position)
    {
    }

    /// <summary>The object is about to go to another parent and to stay where it is. True when listeners were called, who may have changed the tree.</summary>
    private protected virtual bool OnKeepingPlace() => false;

    /// <summary>The place among the parent's children is another one.</summary>
    private protected virtual void OnOrderChanged()
    {
    }

    /// <summary>The parent, or the parent's rectangle, is another one.</summary>
    private protected virtual void OnParentRectChanged()
    {
    }

    /// <summary>Computes the rectangles of a tree that was made without telling them about their parents, or has come into a scene.</summary>
    internal void RefreshRects()
    {
        OnParentRectChanged();
        if (_children.Count == 0)
            return;
        using var children = Snapshot<Transform>.Of(_children); // listeners may take them elsewhere or destroy them
        foreach (Transform child in children.Items)
        {
            if (!child.IsDestroyed)
                child.RefreshRects();
        }
    }

    /// <summary>Stores a local position that a derived transform computed, without telling it back.</summary>
    private protected void StoreLocalPosition(Vector3 position)
    {
        if (_localPosition == position)
            return;
        _localPosition = position;
        MarkStale();
    }

    private protected void MarkStale()
    {
        if (_stale)
            return;
        _stale = true;
        PoseVersion++;
        if (Watchers > 0)
            Moved.Add(this);
        foreach (Transform child in _children)
            child.MarkStale();
    }

    /// <summary>Takes the place, the pose and the children of the transform that this one replaces.</summary>
    internal void TakeOver(Transform old)
    {
        _localPosition = old._localPosition;
        _localRotation = old._localRotation;
        _localScale = old._localScale;
        WrittenAngles = old.WrittenAngles;
        Watchers = old.Watchers;
        if (Watchers > 0)
            Moved.Add(this);
        Parent = old.Parent;
        if (Parent is not null)
            Parent._children[Parent._children.IndexOf(old)] = this;
        foreach (Transform child in old._children)
        {
            child.Parent = this;
            child.MarkStale();
            _children.Add(child);
        }
        old._children.Clear();
        old.PoseVersion++; // whoever follows the old one's pose notices
        OnLocalPositionSet(_localPosition);
        RefreshRects();
    }

    /// <summary>Hangs a tree that does not run yet under another one.</summary>
    internal void JoinAsleep(Transform parent)
    {
        Parent = parent;
        parent._children.Add(this);
        MarkStale();
    }

    /// <summary>Takes the object out of its parent's children or its scene's roots.</summary>
    internal void LeaveTree()
    {
        if (Parent is not null)
            Parent._children.Remove(this);
        else
            GameObjectOrNull!.Scene?.Roots.Remove(GameObjectOrNull);
    }

    private Transform? FindChild(ReadOnlySpan<char> name)
    {
        foreach (Transform child in _children)
        {
            if (name.SequenceEqual(child.Name))
                return child;
        }
        return null;
    }

    private void KeepWorldPose(in Matrix4x4 world, Quaternion rotation)
    {
        (uint timesPlaced, uint timesTurned) = (TimesPlaced, TimesTurned);
        LocalPosition = Parent is null ? world.Translation : Vector3.Transform(world.Translation, Parent.WorldToLocal);
        Rotation = rotation;
        Matrix4x4 unturned = world * (Parent?.WorldToLocal ?? Matrix4x4.Identity)
            * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(_localRotation));
        LocalScale = new Vector3(unturned.M11, unturned.M22, unturned.M33);
        (TimesPlaced, TimesTurned) = (timesPlaced, timesTurned);
    }

    private void Refresh()
    {
        ThrowIfDestroyed();
        if (!_stale)
            return;

        var local = Matrix4x4.CreateFromQuaternion(_localRotation);
        local.M11 *= _localScale.X;
        local.M12 *= _localScale.X;
        local.M13 *= _localScale.X;
        local.M21 *= _localScale.Y;
        local.M22 *= _localScale.Y;
        local.M23 *= _localScale.Y;
        local.M31 *= _localScale.Z;
        local.M32 *= _localScale.Z;
        local.M33 *= _localScale.Z;
        local.Translation = _localPosition;
        if (Parent is null)
        {
            _localToWorld = local;
            _rotation = _localRotation;
        }
        else
        {
            Parent.Refresh();
            _localToWorld = local * Parent._localToWorld;
            _rotation = Parent._rotation * _localRotation;
        }
        _stale = false;
    }

    private static void Move<T>(List<T> list, T item, int index)
    {
        list.Remove(item);
        list.Insert(Math.Clamp(index, 0, list.Count), item);
    }
}
