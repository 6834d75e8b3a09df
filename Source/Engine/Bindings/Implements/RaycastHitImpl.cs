using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Tulk.Impl;

/// <summary>What the script cannot read from a hit record itself.</summary>
public static partial class RaycastHitImpl
{
    /// <summary>An instance id, seen as the engine's record of a found collider as well.</summary>
    [StructLayout(LayoutKind.Explicit)]
    public struct ColliderWrapper
    {
        [FieldOffset(0)] public int collider;
        [FieldOffset(0)] public ColliderHit container;

        public static implicit operator ColliderWrapper(int collider) => new() { collider = collider };

        public static implicit operator ColliderWrapper(Collider? collider) => collider != null ? collider.InstanceId : 0;

        public static implicit operator ColliderWrapper(ColliderHit container) => new() { container = container };

        public static implicit operator ColliderHit(ColliderWrapper wrapper) => wrapper.container;

        /// <summary>None when the id names no live collider.</summary>
        public static implicit operator Collider?(ColliderWrapper wrapper) => wrapper.container.Collider;
    }

    public static partial void Bind();

    /// address of a hit -> vector2
    private static void RaycastHit_GetTextureCoord(MemoryStore store) => SharedInvokeStack.Return(ReadHit(store).TextureCoordinate);

    /// address of a hit -> vector2
    private static void RaycastHit_GetTextureCoord2(MemoryStore store) => SharedInvokeStack.Return(ReadHit(store).SecondTextureCoordinate);

    /// address of a hit -> vector2
    private static void RaycastHit_GetLightmapCoord(MemoryStore store) => SharedInvokeStack.Return(ReadHit(store).LightmapCoordinate);

    /// int instance id of a collider -> its twin, or 0
    private static void RaycastHit_GetCollider(MemoryStore store) => SharedInvokeStack.Return(ReadCollider(store).ToNativePointer());

    /// int instance id of a collider -> twin of its body, or 0
    private static void RaycastHit_GetRigidbody(MemoryStore store) =>
        SharedInvokeStack.Return(ReadCollider(store).Alive()?.AttachedRigidbody.ToNativePointer() ?? 0);

    /// int instance id of a collider -> twin of its body's object, or of its own when it has no body
    private static void RaycastHit_GetTransform(MemoryStore store)
    {
        Collider? collider = ReadCollider(store);
        Component? owner = collider.Alive()?.AttachedRigidbody.Alive() ?? (Component?)collider;
        SharedInvokeStack.Return((owner.Alive()?.GameObject).ToNativePointer());
    }

    private static RaycastHit ReadHit(MemoryStore store) => ScriptMemory.View<RaycastHit>(store.Read<LongPtr>(), 1)[0];

    /// <summary>A live one, or none.</summary>
    private static Collider? ReadCollider(MemoryStore store)
    {
        ColliderWrapper wrapper = store.Read<int>();
        return wrapper;
    }
}
