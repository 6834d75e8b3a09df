using System.Numerics;
using Engine;

namespace Tulk;

/// <summary>
/// Scratch arrays for the results of frequent queries. Each thread has its own set, except for
/// <see cref="st_bytes"/>: strings are written into stores on one thread at a time. An area whose scratch needs
/// types of its own adds it in a part of this class beside them.
/// </summary>
public static partial class SharedBuffer
{
    private const int InitialCapacity = 16;

    /// <summary>Where the stores code strings.</summary>
    internal static readonly UnmanagedBuffer<byte> st_bytes = new(InitialCapacity);

    [ThreadStatic] private static UnmanagedBuffer<RaycastHit>? _raycast_hit;
    [ThreadStatic] private static UnmanagedBuffer<Collider>? _colliders;
    [ThreadStatic] private static UnmanagedBuffer<SecondaryTexture>? _secondary_sprite_textures;
    [ThreadStatic] private static UnmanagedBuffer<Vector3>? _positions;

    public static UnmanagedBuffer<RaycastHit> raycast_hit => _raycast_hit ??= new(InitialCapacity);

    public static UnmanagedBuffer<Collider> colliders => _colliders ??= new(InitialCapacity);

    public static UnmanagedBuffer<SecondaryTexture> secondary_sprite_textures => _secondary_sprite_textures ??= new(InitialCapacity);

    public static UnmanagedBuffer<Vector3> positions => _positions ??= new(InitialCapacity);
}
