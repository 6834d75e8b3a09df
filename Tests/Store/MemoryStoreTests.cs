/*
 * Pins down the byte format and the cursor of MemoryStore, which both sides of the script bridge
 * have to agree on. Bytes are given as hex: Written shows what a write has produced, Holding fills
 * the store for a read, and PassBlock passes an address and a length as the script does. Beside
 * the format, the tests cover failing reads, growth, files and direct access to the script's
 * memory. The code for integers of variable length is shared by all stores, so the test that
 * replaces it has to put it back.
 */
using System.Text;
using Tulk;
using Xunit;

namespace Tests.Store;

public sealed class MemoryStoreTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so this starts empty. Only the rows
    /// within one test have to clear or refill it.
    /// </summary>
    private readonly MemoryStore _store = new();

    /// <summary>
    /// A class, unlike Pair, so it can be null and a test can see whether a reader kept the object
    /// or made a new one.
    /// </summary>
    private sealed class Letter : IStreamWR
    {
        public byte Value;

        public void Write(MemoryStore store) => store.Write(Value);

        public void Read(MemoryStore store) => store.Read(ref Value);
    }

    /// <summary>Travels with its fields in another order than they lie in memory.</summary>
    private struct Pair : IStreamWR
    {
        public short Low;
        public short High;

        public readonly void Write(MemoryStore store)
        {
            // For Low = 1 and High = 2 this gives 02000100, while a raw copy of the memory would
            // give 01000200 on a little-endian machine.
            store.Write(High);
            store.Write(Low);
        }

        /// <summary>
        /// Has to follow the order of Write, or the two halves would be swapped.
        /// </summary>
        public void Read(MemoryStore store)
        {
            store.Read(ref High);
            store.Read(ref Low);
        }
    }

    /// <summary>
    /// A number n of variable length is first folded to 2n, or -2n - 1 if negative, and then cut
    /// into groups of seven bits, lowest first, with the top bit set while more follow. So -2
    /// becomes 3. Counts take the same form: "é" has two bytes and is written as 04 C3 A9, and a
    /// null array has the count -1, written 01. A null string is written as an empty one, 00.
    /// Characters beyond U+FFFF go as two halves of three bytes each.
    /// </summary>
    [Fact]
    public void Writes_the_form_that_the_script_reads()
    {
        // Nine elements need two marker bytes, one for each eight, with the lowest bit for the
        // first element. Elements 1 to 7 exist, so the first marker is binary 11111110 = FE,
        // followed by their seven values; the second, for element 8 alone, is 00.
        var nine = new Letter?[9];
        for (int i = 1; i < 8; i++)
            nine[i] = new Letter { Value = (byte)i };

        (string Hex, Action<MemoryStore> Write)[] table =
        [
            ("01", s => s.Write(true)),
            ("FEFFFFFF", s => s.Write(-2)),
            ("03", s => s.Write(-2, dyanmic_size: true)),
            ("FFFFFFFF0F", s => s.Write(int.MinValue, dyanmic_size: true)),
            ("FFFFFFFFFFFFFFFFFF01", s => s.Write(long.MinValue, dyanmic_size: true)),
            ("3412000000000000", s => s.Write(new LongPtr(0x1234))),
            ("4A000000", s => s.Write(MethodSigCS.GO_Find)),
            ("00", s => s.Write((string?)null)),
            ("00", s => s.Write("")),
            ("04C3A9", s => s.Write("\u00E9")),
            ("02E9", s => s.Write("\u00E9", force_ascii: true)),
            ("0E61EDA0BDEDB880", s => s.Write("a\U0001F600")),
            ("01", s => s.Write((string[]?)null)),
            ("0602610000", s => s.Write(["a", null, ""])),
            ("020261", s => s.Write(["a", "b"], 1)),
            ("0401000200", s => s.Write(new ushort[] { 1, 2 })),
            ("01", s => s.Write((ushort[]?)null)),
            ("040102", s => s.Write(new Stack<byte>([1, 2]))),
            ("040102", s => s.Write(new Queue<byte>([1, 2]))),
            ("02000100", s => s.Write(new Pair { Low = 1, High = 2 }, empty_marker: false)),
            ("0102000100", s => s.Write(new Pair { Low = 1, High = 2 }, empty_marker: true)),
            ("00", s => s.Write((Letter?)null, empty_marker: true)),
            ("01", s => s.Write((Letter?[]?)null, empty_marker: true)),
            ("00", s => s.Write(new Letter?[0], empty_marker: true)),
            ("12FE0102030405060700", s => s.Write(nine, empty_marker: true)),
        ];
        foreach ((string hex, Action<MemoryStore> write) in table)
        {
            // Each row has to start at the beginning, since Written shows all bytes up to the
            // length.
            _store.Clear();
            write(_store);
            Assert.Equal(hex, Written());
        }
    }

    /// <summary>
    /// The reader knows more forms than the writer produces. 01 is a null text, though null is
    /// written as 00. A character beyond U+FFFF may come as two halves of three bytes or in the
    /// usual four bytes of UTF-8. U+D7FF begins with the same byte ED as the halves do and must not
    /// be taken for one.
    /// </summary>
    [Theory]
    [InlineData("01", null)]
    [InlineData("00", "")]
    [InlineData("04C3A9", "\u00E9")]
    [InlineData("0CEDA0BDEDB880", "\U0001F600")]
    [InlineData("08F09F9880", "\U0001F600")]
    [InlineData("1061EDA0BDEDB88062", "a\U0001F600b")]
    [InlineData("06ED9FBF", "\uD7FF")]
    [InlineData("06EDA0BD", "\uFFFD\uFFFD\uFFFD")] // half a pair is no character
    public void Reads_text_in_every_form(string hex, string? expected)
    {
        // Not null, so that the row expecting null proves that the variable was really assigned.
        string? text = "before";
        Holding(hex).Read(ref text);
        Assert.Equal(expected, text);
        Assert.True(_store.EOF);
    }

    [Fact]
    public void Collections_come_back_in_their_order()
    {
        _store.Write(new Stack<int>([1, 2]));
        _store.Write(new List<int> { 3, 4 });
        _store.Write(Array.Empty<int>());
        _store.Write(new[] { new Letter { Value = 5 }, null }, empty_marker: true);
        _store.PrepareRead();

        // The elements were written from the bottom up, 1 and then 2, so pushing them in that
        // order puts 2 on top again.
        Stack<int>? stack = null;
        _store.Read(ref stack);
        Assert.Equal(2, stack!.Pop());
        // Filled with more elements than are read, to show that a list is replaced and not
        // extended. The next read takes an empty array into the same list: arrays and lists share
        // one form.
        var list = new List<int> { 9, 9, 9 };
        _store.Read(list);
        Assert.Equal([3, 4], list);
        _store.Read(list);
        Assert.Empty(list);
        Letter?[]? letters = null;
        _store.Read(ref letters, empty_marker: true);
        Assert.Equal(5, letters![0]!.Value);
        Assert.Null(letters[1]);
    }

    [Fact]
    public void An_array_that_exists_keeps_what_the_store_does_not_hold()
    {
        var first = new Letter { Value = 1 };
        var second = new Letter { Value = 2 };
        Letter?[] letters = [first, second];
        // 04 is the count 2, and the marker 02 has only its second bit set. Element 0 is thus
        // absent and keeps its object, while element 1 gets a new one with the value 7.
        Holding("040207").Read(letters, empty_marker: true);
        Assert.Same(first, letters[0]);
        Assert.NotSame(second, letters[1]);
        Assert.Equal(7, letters[1]!.Value);

        // 04 announces two elements and none follow. The mismatch with the array of three is
        // reported first, before bytes are found missing.
        Assert.Equal("failed to match array length!", Assert.Throws<InvalidOperationException>(() => Holding("04").Read(new int[3])).Message);
        Assert.Equal("can not deserialize an empty array!", Assert.Throws<InvalidOperationException>(() => Holding("04").Read((int[])null!)).Message);
        // 09 stands for -5. A negative count passes as no elements, which fits an empty array.
        Holding("09").Read(Array.Empty<int>());
    }

    /// <summary>
    /// "Taken" is the cursor's position after the failure. A number that is cut off takes nothing;
    /// where a complete count comes first, the count stays consumed but nothing behind it. In
    /// "0661" the count 3 takes one byte, and the single byte of text is left.
    /// </summary>
    [Fact]
    public void Missing_bytes_are_an_error_that_takes_nothing()
    {
        string? text = null;
        string?[]? texts = null;
        long[]? numbers = null;
        Letter?[]? letters = null;
        var other = new MemoryStore();
        (string Hex, int Taken, Action<MemoryStore> Read)[] table =
        [
            ("010203", 0, s => s.Read<int>()),
            ("", 0, s => s.ReadDynamicInt()),
            ("8080", 0, s => s.ReadDynamicInt()),
            ("0661", 1, s => s.Read(ref text)),
            ("FEFFFFFF0F", 5, s => s.Read(ref text)),
            ("FEFFFFFF0F", 5, s => s.Read(ref texts)),
            ("FEFFFFFF0F", 5, s => s.Read(ref numbers)), // 2^31 - 1 elements must not be made first
            ("FEFFFFFF0F", 5, s => s.Read(ref letters, empty_marker: true)),
            ("FFFFFF7F", 4, s => s.Read(other)),
            ("01", 0, s => s.Read(new byte[2], 0, 2)),
        ];
        foreach ((string hex, int taken, Action<MemoryStore> read) in table)
        {
            Holding(hex);
            Assert.Throws<IndexOutOfRangeException>(() => read(_store));
            Assert.Equal(taken, _store.position);
        }
        // The last but one row but one announced 2^31 - 1 bytes for this store. It must not have
        // grown before the bytes were found missing.
        Assert.Equal(256, other.capacity);
    }

    [Fact]
    public void One_cursor_serves_reading_and_writing()
    {
        _store.Write(1L);
        _store.Write(2);
        _store.position = 0;
        // Writing sets the length to where the cursor ends. The twelve bytes from before are cut
        // to these four.
        _store.Write(3);
        Assert.Equal("03000000", Written());

        _store.write_pos = _store.capacity;
        // write_pos and position are the same cursor. It may stand at the capacity, as here, but
        // not beyond it, while a length equal to the capacity is refused.
        Assert.Equal(256, _store.position);
        Assert.Throws<ArgumentOutOfRangeException>("length", () => _store.length = 256);
        Assert.Throws<ArgumentOutOfRangeException>("position", () => _store.position = 257);
        Assert.Throws<ArgumentOutOfRangeException>("size", () => _store.Skip(1));
        // The cursor stands at the end of the buffer, so one more byte doubles it.
        _store.Write((byte)1);
        Assert.Equal(512, _store.capacity);

        Assert.Throws<InvalidOperationException>(() => _store.Reserve(int.MaxValue));

        var copy = new MemoryStore(Array.Empty<byte>());
        // WriteStream takes the bytes up to the cursor, which are three. Write then appends all
        // 257 up to the length, and 3 + 257 makes 260.
        _store.position = 3;
        copy.WriteStream(_store);
        Assert.Equal((3, 16), (copy.length, copy.capacity));
        copy.Write(_store);
        Assert.Equal((260, 512), (copy.length, copy.capacity));
    }

    /// <summary>This bridge writes the number of a value's bytes, then these.</summary>
    [Fact]
    public unsafe void Integers_of_variable_length_have_the_code_of_the_bridge()
    {
        static void Encode(long value, byte* buffer, out int size)
        {
            size = 2;
            // Looks for the fewest bytes that hold the value with its sign. For 128 and one byte,
            // 128 >> 7 is 1, so the sign would be lost and a second byte is added; 128 >> 15 is 0
            // and fits. At nine, the count and eight bytes, a long always fits.
            while (size < 9 && value >> (8 * size - 9) is not (0 or -1))
                size++;
            *buffer = (byte)(size - 1);
            for (int i = 1; i < size; i++)
                buffer[i] = (byte)(value >> (8 * i - 8));
        }
        static long Decode(byte* buffer, int length, out int used)
        {
            // Without the announced bytes, "used" stays 0, which the store turns into its error
            // for missing bytes.
            used = *buffer < length ? *buffer + 1 : 0;
            // The highest byte is read as signed and so brings the sign; the loop then adds the
            // lower ones. For 02 80 00 it starts with 0 and then takes in 80, which gives 128.
            long value = used == 0 ? 0 : (sbyte)buffer[used - 1];
            for (int i = used - 2; i > 0; i--)
                value = value << 8 | buffer[i];
            return value;
        }

        IntegerCode.Adopt(&Encode, &Decode);
        try
        {
            long[] values = [-1, 127, 128, int.MinValue, long.MinValue];
            foreach (long value in values)
                _store.Write(value, dyanmic_size: true);
            Assert.Equal("01FF" + "017F" + "028000" + "0400000080" + "080000000000000080", Convert.ToHexString(_store.buffer, 0, _store.length));
            _store.PrepareRead();
            foreach (long value in values)
            {
                long back = 0;
                _store.Read(ref back, dyanmic_size: true);
                Assert.Equal(value, back);
            }
            _store.Clear();
            // Announces three bytes of which none follow.
            _store.Write((byte)3);
            _store.PrepareRead();
            Assert.Throws<IndexOutOfRangeException>(() => _store.ReadDynamicInt());
        }
        finally
        {
            // The code is static. Left in place, the one above would change the bytes that later
            // tests expect.
            IntegerCode.Adopt(&Tulk.Internal.Native.DynamicInteger_Encode, &Tulk.Internal.Native.DynamicInteger_Decode);
        }
        _store.Clear();
        // Shows that the usual code is back: 300 is folded to 600, whose low seven bits are 58,
        // with the top bit D8, and the rest is 4.
        _store.Write(300, dyanmic_size: true);
        Assert.Equal("D804", Convert.ToHexString(_store.buffer, 0, _store.length));
    }

    /// <summary>
    /// Without empty_marker these calls go to the overloads for raw values. Copying the memory
    /// there would send Low before High, which Read would take the wrong way round, so a type with
    /// its own Write is refused, alone and in an array.
    /// </summary>
    [Fact]
    public void A_record_never_passes_for_raw_bytes()
    {
        Assert.Throws<NotSupportedException>(() => _store.Write(new Pair()));
        Assert.Throws<NotSupportedException>(() => _store.Write(new Pair[1]));
    }

    [Fact]
    public unsafe void Memory_of_the_script_is_read_in_place()
    {
        byte[] script = Encoding.UTF8.GetBytes("\u00E9!");
        // Keeps the garbage collector from moving the array while its bare address is in the
        // store.
        fixed (byte* address = script)
        {
            PassBlock(new LongPtr(address), 3);
            Assert.Equal("\u00E9!", _store.ReadStringByPointer());

            PassBlock(new LongPtr(address), 3);
            Span<byte> view = default;
            // The span lies directly on the script's memory, so a change to it shows in the array
            // without writing anything back.
            _store.Read(ref view, reverse_read: true);
            view[2] = (byte)'?';
            Assert.Equal((byte)'?', script[2]);

            PassBlock(new LongPtr(address), 3);
            // The result is checked after the block has ended, when the change has to have reached
            // the script's memory.
            using (var fetched = new AutoFetchPtr<byte>(_store, reverse_read: true, auto_fetch: true))
                fetched.managed[2] = (byte)'.';
            Assert.Equal((byte)'.', script[2]);
        }

        // A null address with a negative length is a valid way to pass no elements, unlike the
        // pairs in the next test.
        PassBlock(0, -3);
        Assert.Empty(_store.ReadNativeArrayFromPointer<long>(inv_read_order: true));
        Assert.True(_store.EOF);
    }

    /// <summary>
    /// Both pairs have to be refused before memory is touched, since a read from such an address
    /// could end the whole process. ThrowsAny also accepts the exceptions derived from
    /// ArgumentException.
    /// </summary>
    [Theory]
    [InlineData(0, 5)]
    [InlineData(4096, -1)]
    public void Blocks_that_cannot_be_are_ordinary_errors(ulong address, int length)
    {
        Action[] reads =
        [
            () => _store.ReadStringByPointer(),
            () => new AutoFetchPtr<int>(_store, reverse_read: true, auto_fetch: false).Dispose(),
            () =>
            {
                Span<int> view = default;
                _store.Read(ref view, reverse_read: true);
            },
        ];
        foreach (Action read in reads)
        {
            // Passed anew for each reader, because a failed one may have moved the cursor.
            PassBlock(address, length);
            Assert.ThrowsAny<ArgumentException>(read);
        }
    }

    [Fact]
    public void Files_hold_the_bytes_up_to_the_length()
    {
        string path = Path.GetTempFileName();
        try
        {
            // Longer than what is saved next, so that leftovers would show if the file were not
            // cut.
            File.WriteAllText(path, "a longer text than the store holds");
            // The count 4 is written as 8, which is the character \b that the loaded text begins
            // with. With four letters that makes five bytes.
            _store.Write("text", force_ascii: true);
            _store.SaveAsFile(path);
            var loaded = new MemoryStore(path);
            Assert.Equal((0, 5, 5), (loaded.position, loaded.length, loaded.capacity));
            Assert.Equal("\btext", MemoryStore.LoadFileStrings(path));
        }
        finally
        {
            File.Delete(path);
        }
        Assert.Equal("Failed to load target path " + path, Assert.Throws<FileNotFoundException>(() => MemoryStore.LoadFileStrings(path)).Message);
    }

    /// <summary>
    /// Writes the address before the length and then sets the store up for reading both.
    /// </summary>
    private void PassBlock(LongPtr address, int length)
    {
        _store.Clear();
        _store.Write(address);
        _store.Write(length);
        _store.PrepareRead();
    }

    /// <summary>
    /// PrepareReadBuffer comes first, as it makes room and sets how many bytes count as present;
    /// the buffer is only then looked up and filled. Returns the test's own store, so the cursor
    /// can be checked on it afterwards.
    /// </summary>
    private MemoryStore Holding(string hex)
    {
        byte[] bytes = Convert.FromHexString(hex);
        _store.PrepareReadBuffer(bytes.Length);
        bytes.CopyTo(_store.buffer, 0);
        return _store;
    }

    /// <summary>
    /// Stops at the length, since the buffer behind it may hold bytes of earlier writes.
    /// </summary>
    private string Written() => Convert.ToHexString(_store.buffer, 0, _store.length);
}
