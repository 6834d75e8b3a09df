using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Sprites: their shape, their pictures, and making them.</summary>
public static partial class SpriteImpl
{
    public static partial void Bind();

    /// handle sprite -> box
    private static void Asset_Sprite_getBounds(MemoryStore store) => SharedInvokeStack.Return(Read(store).Bounds);

    /// handle sprite -> rectangle
    private static void Asset_Sprite_getRect(MemoryStore store) => SharedInvokeStack.Return(Read(store).Rect);

    /// handle sprite -> vector4
    private static void Asset_Sprite_getBorder(MemoryStore store) => SharedInvokeStack.Return(Read(store).Border);

    /// handle sprite -> twin, or 0
    private static void Asset_Sprite_getTexture(MemoryStore store) => SharedInvokeStack.Return(Read(store).Texture.ToNativePointer());

    /// handle sprite -> float
    private static void Asset_Sprite_getPixelsPerUnit(MemoryStore store) => SharedInvokeStack.Return(Read(store).PixelsPerUnit);

    /// handle sprite -> float
    private static void Asset_Sprite_getSpriteAtlasTextureScale(MemoryStore store) => SharedInvokeStack.Return(Read(store).AtlasTextureScale);

    /// handle sprite -> twin, or 0
    private static void Asset_Sprite_getAssociatedAlphaSplitTexture(MemoryStore store) => SharedInvokeStack.Return(Read(store).AlphaTexture.ToNativePointer());

    /// handle sprite -> vector2
    private static void Asset_Sprite_getPivot(MemoryStore store) => SharedInvokeStack.Return(Read(store).Pivot);

    /// handle sprite -> bool
    private static void Asset_Sprite_getPacked(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsPacked);

    /// handle sprite -> int `SpritePackingMode`
    private static void Asset_Sprite_getPackingMode(MemoryStore store) => SharedInvokeStack.Return(Read(store).PackingMode);

    /// handle sprite -> int `SpritePackingRotation`
    private static void Asset_Sprite_getPackingRotation(MemoryStore store) => SharedInvokeStack.Return(Read(store).PackingRotation);

    /// handle sprite -> rectangle
    private static void Asset_Sprite_getTextureRect(MemoryStore store) => SharedInvokeStack.Return(Read(store).TextureRect);

    /// handle sprite -> vector2
    private static void Asset_Sprite_getTextureRectOffset(MemoryStore store) => SharedInvokeStack.Return(Read(store).TextureRectOffset);

    /// handle sprite -> array of vector2
    private static void Asset_Sprite_getVertices(MemoryStore store) => SharedInvokeStack.Return(Read(store).Vertices);

    /// handle sprite -> array of uint16
    private static void Asset_Sprite_getTriangles(MemoryStore store) => SharedInvokeStack.Return(Read(store).Triangles);

    /// handle sprite -> array of vector2
    private static void Asset_Sprite_getUv(MemoryStore store) => SharedInvokeStack.Return(Read(store).Uv);

    /// handle sprite -> int
    private static void Asset_Sprite_GetSecondaryTextureCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).SecondaryTextures.Length);

    // The twins of all textures are made before the answer is begun.
    /// handle sprite, int capacity -> int count, then for each: text name, twin of the texture
    private static void Asset_Sprite_GetSecondaryTextures(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<SpriteWrapper>();
        int capacity = store.Read<int>();
        ReadOnlySpan<SecondaryTexture> all = wrapper != null && wrapper.sprite != null ? wrapper.sprite.SecondaryTextures : default;
        int count = Math.Clamp(capacity, 0, all.Length);
        Span<SecondaryTexture> textures = SharedBuffer.secondary_sprite_textures.Request(count).AsSpan(0, count);
        all[..count].CopyTo(textures);
        foreach (SecondaryTexture texture in textures)
            texture.Texture.ToNativePointer();

        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(textures.Length);
        foreach (SecondaryTexture texture in textures)
            answer.Write<SecondarySpriteTexture>(texture, empty_marker: false);
        SharedInvokeStack.Push();
    }

    /// handle sprite, array of vector2 vertices, array of uint16 triangles
    private static void Asset_Sprite_OverrideGeometry(MemoryStore store)
    {
        Sprite sprite = Read(store);
        Vector2[]? vertices = null;
        ushort[]? triangles = null;
        store.Read(ref vertices);
        store.Read(ref triangles);
        sprite.OverrideGeometry(vertices, triangles);
    }

    /// handle texture, rectangle, vector2 pivot, float pixels per unit, uint extrude, byte `SpriteMeshType`, vector4 border, bool physics shape, int count, then for each: inline text name, handle texture -> twin, 0 without a texture
    private static void Asset_Sprite_Create(MemoryStore store)
    {
        var texture = store.ReadManagedObject<Texture2DWrapper>();
        var rect = store.Read<Rect>();
        var pivot = store.Read<Vector2>();
        float pixelsPerUnit = store.Read<float>();
        uint extrude = store.Read<uint>();
        var meshType = store.Read<SpriteMeshType>();
        var border = store.Read<Vector4>();
        store.Read<bool>(); // sprites have no physics shape here
        SecondaryTexture[]? secondary = ReadSecondaryTextures(store);

        Texture2D? picture = texture != null ? texture.texture2D : null;
        SharedInvokeStack.Return(Sprite.Create(picture, rect, pivot, pixelsPerUnit, extrude, meshType, border, secondary).ToNativePointer());
    }

    private static SecondaryTexture[]? ReadSecondaryTextures(MemoryStore store)
    {
        const int smallestRecord = 5; // an empty name and a handle
        int count = store.Read<int>();
        if (count < 0 || (long)count * smallestRecord > store.length - store.position)
            throw new ArgumentOutOfRangeException(nameof(count), count, "The message does not hold so many secondary textures.");
        if (count == 0)
            return null;
        var textures = new SecondaryTexture[count];
        foreach (ref SecondaryTexture texture in textures.AsSpan())
        {
            SecondarySpriteTexture record = default;
            record.Read(store);
            texture = record;
        }
        return textures;
    }

    /// <summary>The sprite of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Sprite Read(MemoryStore store) => store.ReadUnityObject<Sprite>()!;

    /// <summary>
    /// A secondary texture as it crosses: the name, and the texture as a handle towards the host, as a twin's address
    /// towards the script.
    /// </summary>
    public struct SecondarySpriteTexture : IStreamWR
    {
        public SecondaryTexture texture;

        public static implicit operator SecondarySpriteTexture(SecondaryTexture value) => new() { texture = value };

        public static implicit operator SecondaryTexture(SecondarySpriteTexture value) => value.texture;

        public readonly void Write(MemoryStore store)
        {
            LongPtr twin = texture.Texture.ToNativePointer();
            store.Write(texture.Name);
            store.Write(twin);
        }

        public void Read(MemoryStore store)
        {
            string? name = null;
            store.Read(ref name);
            var wrapper = store.ReadManagedObject<Texture2DWrapper>();
            texture = new SecondaryTexture(name ?? "", wrapper != null ? wrapper.texture2D : null);
        }
    }
}
