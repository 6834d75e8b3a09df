using Engine;

namespace Tulk.Impl;

public static partial class TextAssetImpl
{
    public static partial void Bind();

    /// handle text asset, address for all its bytes
    private static void Asset_TextAsset_getBytes(MemoryStore store)
    {
        ReadOnlySpan<byte> bytes = Read(store).Bytes;
        bytes.CopyTo(ScriptMemory.View<byte>(store.Read<LongPtr>(), bytes.Length));
    }

    /// handle text asset -> text
    private static void Asset_TextAsset_getText(MemoryStore store) => SharedInvokeStack.Return(Read(store).Text);

    /// handle text asset -> int64
    private static void Asset_TextAsset_getDataSize(MemoryStore store) => SharedInvokeStack.Return(Read(store).DataSize);

    /// <summary>The asset of a live wrapper. A missing one fails the call at its first use.</summary>
    private static TextAsset Read(MemoryStore store) => store.ReadUnityObject<TextAsset>()!;
}
