using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Navigation;

namespace Tulk;

/// <summary>Where the path query leaves its answer for the script. It is used for one query after the other.</summary>
public sealed class NavMeshPathQueryResult : BindingObject
{
    public readonly List<Corner> corners = [];
    public NavMeshLocation source;
    public NavMeshLocation target;
    public NavMeshPathStatus status = NavMeshPathStatus.Invalid;

    public NavMeshPathQueryResult(LongPtr twin)
        : base(binder: null) => SetupNewTwin(twin);

    /// <summary>A corner has exactly one of these.</summary>
    public enum CornerMask : byte
    {
        None = 0,
        Source = 1,
        Target = 2,
        Link = 4,
    }

    public void Reset()
    {
        source = target = default;
        status = NavMeshPathStatus.Invalid;
        corners.Clear();
    }

    /// <summary>The script gets it byte for byte: 16 bytes, of which the last three are 0.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public readonly struct Corner(Vector3 position, CornerMask mask)
    {
        public static readonly Corner Empty;

        public readonly Vector3 position = position;
        private readonly uint _mask = (byte)mask;

        public CornerMask mask => (CornerMask)_mask;
    }
}
