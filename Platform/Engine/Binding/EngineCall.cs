using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Tulk;

namespace Engine;

/// <summary>
/// A call of the script to the engine: arguments and answer are raw bytes on the shared stack. The answer takes the
/// place of the arguments, so all of them are read first, before anything that may call the script in its turn.
/// </summary>
public unsafe ref struct EngineCall
{
    private readonly BridgeApi* _api;
    private int _position = sizeof(int); // behind the id
    private bool _answers;

    internal EngineCall(BridgeApi* api) => _api = api;

    public T Read<T>() where T : unmanaged
    {
        BridgeStack* stack = _api->Stack;
        if (_answers || _position + sizeof(T) > stack->Length)
            throw new InvalidDataException($"The call has no argument left for a {typeof(T).Name}.");

        byte* source = stack->Bytes + _position;
        _position += sizeof(T);
        if (typeof(T) == typeof(bool))
            return Unsafe.BitCast<bool, T>(*source != 0); // the script may send any value but 0 for true
        return Unsafe.ReadUnaligned<T>(source);
    }

    /// <summary>An object by its instance id. A missing or destroyed one, or one of another kind, ends the call.</summary>
    public T ReadObject<T>() where T : EngineObject
    {
        int id = Read<int>();
        return EngineObject.FindByInstanceId<T>(id) ?? throw new ArgumentException($"The script named {id}, which is no {typeof(T).Name}.");
    }

    /// <summary>Elements in the script's own memory, address first: valid during the call only.</summary>
    public Span<T> ReadBlock<T>() where T : unmanaged
    {
        long address = Read<long>();
        int count = Read<int>();
        if (count < 0 || (count > 0 && address == 0))
            throw new ArgumentException($"The script passed {count} elements at address {address}.");

        return new Span<T>((void*)address, count);
    }

    /// <summary>Their number, then the texts, as <see cref="ReadText"/> reads one.</summary>
    public string[] ReadTexts()
    {
        int count = Read<int>();
        if (count < 0 || (long)count * (sizeof(long) + sizeof(int)) > _api->Stack->Length - _position)
            throw new InvalidDataException($"The call announces {count} texts that are not there.");
        var texts = new string[count];
        for (int i = 0; i < count; i++)
            texts[i] = ReadText();
        return texts;
    }

    public string ReadText() => Utf8Text.Decode(ReadBlock<byte>());

    /// <summary>Several values follow one another in the answer.</summary>
    public void Answer<T>(T value) where T : unmanaged => Unsafe.WriteUnaligned(Extend(sizeof(T)), value);

    /// <summary>The elements behind their count.</summary>
    public void Answer<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        AnswerCount(values.Length);
        Write(MemoryMarshal.AsBytes(values));
    }

    public void Answer(string text)
    {
        var bytes = new byte[text.Length * Utf8Text.MaxBytesPerUnit];
        int length = Utf8Text.Encode(text, bytes);
        AnswerCount(length);
        Write(bytes.AsSpan(0, length));
    }

    /// <summary>The texts behind their number, which is a plain int.</summary>
    public void Answer(string[] texts)
    {
        Answer(texts.Length);
        foreach (string text in texts)
            Answer(text);
    }

    private void AnswerCount(int count)
    {
        Span<byte> code = stackalloc byte[DynamicInteger.MaxBytes];
        Write(code[..DynamicInteger.Encode(count, code)]);
    }

    private void Write(scoped ReadOnlySpan<byte> bytes) => bytes.CopyTo(new Span<byte>(Extend(bytes.Length), bytes.Length));

    private byte* Extend(int size)
    {
        BridgeStack* stack = _api->Stack;
        int start = _answers ? stack->Length : 0;
        int end = checked(start + size);
        if (end > stack->Capacity)
            _api->Reserve(end);

        _answers = true;
        stack->Position = 0;
        stack->Length = end;
        return stack->Bytes + start;
    }
}
