using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

public static partial class TextAssetImpl
{
    public static partial void Bind();

    // Text, address of a buffer for all its bytes.
    private static void Asset_TextAsset_getBytes(MemoryStore store)
    {
        ReadOnlySpan<byte> bytes = Read(store).Bytes;
        bytes.CopyTo(ScriptMemory.View<byte>(store.Read<LongPtr>(), bytes.Length));
    }

    private static void Asset_TextAsset_getText(MemoryStore store) => SharedInvokeStack.Return(Read(store).Text);

    private static void Asset_TextAsset_getDataSize(MemoryStore store) => SharedInvokeStack.Return(Read(store).DataSize);

    /// <summary>The asset of a live wrapper. A missing one fails the call at its first use.</summary>
    private static TextAsset Read(MemoryStore store) => store.ReadUnityObject<TextAsset>()!;
}
