/*
 * Checks how the pool answers for a hash and a byte length: up to 512 bytes it returns the text it
 * has kept, beyond that it decodes the bytes anew and logs a warning.
 */
using System.Text;
using Engine;
using Tulk;
using Xunit;

namespace Tests.Store;

public sealed class StringPoolTests
{
    // Entries stay for the life of the process: hashes that no other test uses.
    private const int Hash = -1_900_000;

    [Fact]
    public void A_string_is_known_by_its_hash_and_length()
    {
        Assert.Equal("first", Query(Hash, "first"));
        // Both texts are 5 bytes long, so under one hash the second gets the entry of the first.
        Assert.Equal("first", Query(Hash, "other"));
        Assert.Equal("longer", Query(Hash, "longer"));
        Assert.Equal("other", Query(Hash + 1, "other"));
        Assert.Equal("first", StringPool.Query(Hash, 5, 0)); // its bytes are not looked at again
        Assert.Equal("", StringPool.Query(Hash, 0, 0));
        // Nothing of length 4 is kept under this hash, so the bytes would be needed, and the
        // address 0 has none.
        Assert.ThrowsAny<ArgumentException>(() => StringPool.Query(Hash, 4, 0));
        Assert.ThrowsAny<ArgumentException>(() => StringPool.Query(Hash, -5, 4096));
    }

    [Fact]
    public void Long_texts_are_decoded_each_time()
    {
        using var log = new LogCapture();
        Assert.Equal(new string('a', 512), Query(Hash, new string('a', 512)));
        // 512 is still a kept length: the b's come back as a's.
        Assert.Equal(new string('a', 512), Query(Hash, new string('b', 512)));
        Assert.Empty(log.Lines);
        Assert.Equal(new string('a', 513), Query(Hash, new string('a', 513)));
        Assert.Equal(new string('b', 513), Query(Hash, new string('b', 513)));
        Assert.Equal([(LogLevel.Warning, "String is too big, fallback to gc mode"), (LogLevel.Warning, "String is too big, fallback to gc mode")], log.Lines);
    }

    private static unsafe string Query(int hash, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        fixed (byte* address = bytes)
            return StringPool.Query(hash, bytes.Length, new LongPtr(address));
    }
}
