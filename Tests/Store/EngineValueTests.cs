/*
 * Guards the binary form in which engine values pass between the engine and the script. Each test
 * writes values into one MemoryStore and then checks the number of bytes, picks out single fields,
 * or reads the value back and compares it. Raw values are copied as they lie in memory, so their
 * size is the contract; the others go field by field through WriteExt and ReadExt. The game object
 * only carries the components that a collision refers to.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Navigation;
using Engine.Rendering;
using Tulk;
using Xunit;

namespace Tests.Store;

/// <summary>The script library, which is built separately, relies on these layouts byte for byte.</summary>
public sealed class EngineValueTests : IDisposable
{
    private readonly MemoryStore _store = new();
    private readonly GameObject _object = new("body");

    public void Dispose() => EngineObject.DestroyImmediate(_object);

    [Fact]
    public void Raw_values_have_their_published_size()
    {
        (int Expected, int Actual)[] table =
        [
            (8, Unsafe.SizeOf<Vector2Int>()),
            (16, Unsafe.SizeOf<Color>()),
            (4, Unsafe.SizeOf<Color32>()),
            (16, Unsafe.SizeOf<Rect>()),
            (16, Unsafe.SizeOf<RectInt>()),
            (24, Unsafe.SizeOf<Bounds>()),
            (28, Unsafe.SizeOf<Keyframe>()),
            (44, Unsafe.SizeOf<RaycastHit>()),
            (36, Unsafe.SizeOf<NavMeshHit>()),
            (36, Unsafe.SizeOf<AnimatorStateInfo>()),
            (32, Unsafe.SizeOf<AnimatorTransitionInfo>()),
            (8, Unsafe.SizeOf<AnimatorClipInfo>()),
            (20, Unsafe.SizeOf<GradientColorKey>()),
            (8, Unsafe.SizeOf<GradientAlphaKey>()),
            (8, Unsafe.SizeOf<RangeInt>()),
            (8, Unsafe.SizeOf<RefreshRate>()),
            (16, Unsafe.SizeOf<Resolution>()),
            (4, Unsafe.SizeOf<Scene>()),
        ];
        // Assert.All goes through the whole table and reports all rows that fail, where a plain
        // loop would stop at the first.
        Assert.All(table, row => Assert.Equal(row.Expected, row.Actual));

        // By columns for the script's column vectors: the translation stands last.
        _store.Write(Matrix4x4.CreateTranslation(1, 2, 3));
        // Three columns of four floats take 3 * 16 = 48 bytes, so the fourth begins there.
        // Matrix4x4 keeps the translation in its last four floats, M41 to M44.
        Assert.Equal(new Vector4(1, 2, 3, 1), Unsafe.ReadUnaligned<Vector4>(ref _store.buffer[48]));
    }

    [Fact]
    public void A_render_texture_keeps_the_flags_that_were_sent()
    {
        var sent = new RenderTextureDescriptor(64, 32, GraphicsFormat.Rgba8Srgb, 24, 3) { MsaaSamples = 4, VolumeDepth = 2 };
        // Set after construction, since the constructor derives flags from the format. Reading
        // back must not derive them again, or the comparison below fails.
        sent.CreationFlags = RenderTextureCreationFlags.MipMap; // the format itself asks for another flag
        _store.WriteExt(sent);
        Assert.Equal(48, _store.length);
        _store.PrepareRead();
        RenderTextureDescriptor read = default;
        _store.ReadExt(ref read);
        Assert.Equal(sent, read);
        // The reader has to consume exactly what the writer produced; otherwise the value after
        // this one would be read from the wrong place.
        Assert.True(_store.EOF);
    }

    [Fact]
    public void Sub_meshes_come_back_and_impossible_counts_are_refused()
    {
        var sent = new SubMeshDescriptor(6, 12, MeshTopology.Lines) { Bounds = new Bounds(Vector3.One, Vector3.One), BaseVertex = 1, FirstVertex = 2, VertexCount = 3 };
        // The array's form is put together by hand: the count at variable length, then the
        // elements.
        _store.Write(1, dyanmic_size: true);
        _store.WriteExt(sent);
        _store.PrepareRead();
        SubMeshDescriptor[]? read = null;
        _store.ReadExt(ref read);
        Assert.Equal([sent], read!);

        _store.Clear();
        // Announces two elements but supplies one. The reader must refuse this, not return a
        // half-filled array.
        _store.Write(2, dyanmic_size: true);
        _store.WriteExt(sent);
        _store.PrepareRead();
        Assert.Throws<IndexOutOfRangeException>(() => _store.ReadExt(ref read));
    }

    [Fact]
    public void A_collision_names_what_is_gone_by_0()
    {
        var body = _object.AddComponent<Rigidbody>()!;
        var collider = _object.AddComponent<SphereCollider>()!;
        var contact = new ContactPoint { Point = Vector3.UnitX, OtherCollider = collider, Separation = -1 };
        _store.WriteExt(new Collision { Body = body, Collider = collider, Contacts = new[] { contact } });
        // The head takes 37 bytes: two IDs and the number of contacts at 4 each, 24 bytes that are
        // skipped below, and 1 for the array's count. The one contact takes 48, which are the 36
        // skipped bytes, two IDs and the separation.
        Assert.Equal(37 + 48, _store.length);
        _store.position = 0;
        Assert.Equal((body.InstanceId, collider.InstanceId, 1), (_store.Read<int>(), _store.Read<int>(), _store.Read<int>()));
        _store.Skip(24 + 1 + 36);
        // The contact's own collider was never set and is written as 0, just as a destroyed one
        // would be.
        Assert.Equal((0, collider.InstanceId, -1f), (_store.Read<int>(), _store.Read<int>(), _store.Read<float>()));

        // The variable still refers to the C# object after this. The writer has to notice that the
        // engine object is gone and send 0 instead of its old ID.
        EngineObject.DestroyImmediate(body);
        _store.Clear();
        _store.WriteExt(new Collision { Body = body, Collider = collider });
        _store.position = 0;
        Assert.Equal((0, collider.InstanceId, 0), (_store.Read<int>(), _store.Read<int>(), _store.Read<int>()));
        _store.Skip(24);
        // Contacts that were not given are sent as a null array, whose count is -1, while the
        // fixed count in the head is 0.
        Assert.Equal(-1, _store.ReadDynamicInt());
        Assert.True(_store.EOF);

        _store.Clear();
        _store.WriteExt(new ControllerHit { Collider = collider });
        // The size stays the same although only the collider is set, as the fields left out are
        // written too.
        Assert.Equal(48, _store.length);
    }
}
