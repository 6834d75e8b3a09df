/*
 * Writes engine structs into a MemoryStore and rebuilds some of them from it. Nothing in the bytes
 * names a field, so a reader must take the values in exactly the order in which they were written.
 * An array is preceded by its length, with -1 for null. Collisions, controller hits and vertex
 * attributes are only written here; for the first two, IdOf turns object references into ids.
 */
using Engine;
using Engine.Rendering;

namespace Tulk;

/// <summary>
/// Engine values that cross field by field, since their memory holds references or derived state. Objects in them
/// are named by their instance ids, 0 for one that is missing or destroyed.
/// </summary>
public static partial class SerializeExtensions
{
    public static void ReadExt(this MemoryStore store, ref RenderTextureDescriptor value)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        // Width and height are read first because the constructor needs them. The initializers
        // then run in the order of the text, so moving a line changes which bytes a property
        // receives.
        value = new RenderTextureDescriptor(width, height)
        {
            MsaaSamples = store.Read<int>(),
            VolumeDepth = store.Read<int>(),
            MipCount = store.Read<int>(),
            GraphicsFormat = store.Read<GraphicsFormat>(),
            StencilFormat = store.Read<GraphicsFormat>(),
            DepthStencilFormat = store.Read<GraphicsFormat>(),
            Dimension = store.Read<TextureDimension>(),
            ShadowSamplingMode = store.Read<ShadowSamplingMode>(),
            Memoryless = store.Read<RenderTextureMemoryless>(),
            CreationFlags = store.Read<RenderTextureCreationFlags>(), // last: the format sets flags of its own
        };
    }

    public static void WriteExt(this MemoryStore store, in RenderTextureDescriptor value)
    {
        store.Write(value.Width);
        store.Write(value.Height);
        store.Write(value.MsaaSamples);
        store.Write(value.VolumeDepth);
        store.Write(value.MipCount);
        store.Write(value.GraphicsFormat);
        store.Write(value.StencilFormat);
        store.Write(value.DepthStencilFormat);
        store.Write(value.Dimension);
        store.Write(value.ShadowSamplingMode);
        store.Write(value.Memoryless);
        store.Write(value.CreationFlags);
    }

    public static void ReadExt(this MemoryStore store, ref SubMeshDescriptor value)
    {
        // Bounds and topology lie before the index range in the message, while the constructor
        // wants the range first. Locals keep the reading order apart from the argument order.
        Bounds bounds = store.Read<Bounds>();
        MeshTopology topology = store.Read<MeshTopology>();
        int start = store.Read<int>();
        int count = store.Read<int>();
        value = new SubMeshDescriptor(start, count, topology)
        {
            Bounds = bounds,
            BaseVertex = store.Read<int>(),
            FirstVertex = store.Read<int>(),
            VertexCount = store.Read<int>(),
        };
    }

    public static void ReadExt(this MemoryStore store, ref SubMeshDescriptor[]? value)
    {
        // Bounds 24, topology 4 and five ints of 4 make 48; a changed field must change this too.
        const int bytes = 48;
        int count = store.ReadCount(bytes);
        value = count < 0 ? null : new SubMeshDescriptor[count];
        for (int i = 0; i < count; i++)
            store.ReadExt(ref value![i]);
    }

    public static void WriteExt(this MemoryStore store, in SubMeshDescriptor value)
    {
        store.Write(value.Bounds);
        store.Write(value.Topology);
        store.Write(value.IndexStart);
        store.Write(value.IndexCount);
        store.Write(value.BaseVertex);
        store.Write(value.FirstVertex);
        store.Write(value.VertexCount);
    }

    public static void WriteExt(this MemoryStore store, in VertexAttributeDescriptor value)
    {
        store.Write(value.Attribute);
        store.Write(value.Format);
        store.Write(value.Dimension);
        store.Write(value.Stream);
    }

    public static void WriteExt(this MemoryStore store, VertexAttributeDescriptor[]? value)
    {
        // A null array is written as -1 alone and an empty one as 0, so the two stay distinct.
        store.Write(value?.Length ?? -1, dyanmic_size: true);
        foreach (VertexAttributeDescriptor attribute in value ?? [])
            store.WriteExt(attribute);
    }

    public static void WriteExt(this MemoryStore store, in Collision value)
    {
        ArraySegment<ContactPoint> contacts = value.Contacts;
        store.Write(IdOf(value.Body));
        store.Write(IdOf(value.Collider));
        // The count goes out twice: here as a plain int among the fixed fields, and below as the
        // length of the contact list, where -1 stands for no array. Three contacts give 3 and 3; a
        // default segment gives 0 and -1, and no contacts follow.
        store.Write(contacts.Count);
        store.Write(value.RelativeVelocity);
        store.Write(value.Impulse);
        store.Write(contacts.Array is null ? -1 : contacts.Count, dyanmic_size: true);
        foreach (ref readonly ContactPoint contact in contacts.AsSpan())
        {
            store.Write(contact.Point);
            store.Write(contact.Normal);
            store.Write(contact.Impulse);
            store.Write(IdOf(contact.ThisCollider));
            store.Write(IdOf(contact.OtherCollider));
            store.Write(contact.Separation);
        }
    }

    public static void WriteExt(this MemoryStore store, in ControllerHit value)
    {
        store.Write(IdOf(value.Controller));
        store.Write(IdOf(value.Collider));
        store.Write(value.MoveLength);
        store.Write(value.Point);
        store.Write(value.Normal);
        store.Write(value.MoveDirection);
    }

    /// <summary>
    /// The != operator of engine objects also treats a destroyed one as null. A pattern test such
    /// as "is not null" would let it through to InstanceId.
    /// </summary>
    private static int IdOf(EngineObject? value) => value != null ? value.InstanceId : 0;
}
