using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>What a property holds. Numbers are kept as the bits that were given; shaders get them by their own type.</summary>
internal enum PropertyKind : byte
{
    None,
    Float,
    Integer,
    Vector,

    /// <summary>Four floats in sRGB, which shaders get in the project's colour space; also an array of such colours.</summary>
    Color,
    Matrix,
    FloatArray,
    VectorArray,
    MatrixArray,
    Texture,
    Buffer,
}

/// <summary>One value of a sheet, valid until the sheet changes.</summary>
internal readonly ref struct PropertyValue(PropertyKind kind, ReadOnlySpan<uint> words, object? resource, uint version)
{
    internal PropertyKind Kind { get; } = kind;

    internal ReadOnlySpan<uint> Words { get; } = words;

    /// <summary>The texture or buffer; null when the property was set to none.</summary>
    internal object? Resource { get; } = resource;

    internal uint Version { get; } = version;

    internal bool IsSet => Kind != PropertyKind.None;
}

/// <summary>
/// Values of shader properties by id: the content of a material, a property block, a compute shader, and of the global
/// table. Each value carries the sheet's version at its last real change.
/// </summary>
internal sealed class PropertySheet
{
    private const int LinearSearchLimit = 8;

    private readonly Dictionary<int, int> _places = [];
    private Entry[] _entries = new Entry[4];
    private uint[] _words = new uint[16];
    private int _count;
    private int _wordCount;

    private struct Entry
    {
        internal int Id;
        internal PropertyKind Kind;
        internal int Start;
        internal int Capacity;
        internal int Length;
        internal uint Version;
        internal object? Resource;
    }

    /// <summary>Grows with each change of a value.</summary>
    internal uint Version { get; private set; } = 1;

    internal int Count => _count;

    internal long ByteSize => (long)_entries.Length * Unsafe.SizeOf<Entry>() + _words.Length * sizeof(uint);

    internal PropertyValue this[int id]
    {
        get
        {
            int place = Find(id);
            if (place < 0)
                return default;
            ref Entry entry = ref _entries[place];
            return new PropertyValue(entry.Kind, _words.AsSpan(entry.Start, entry.Length), entry.Resource, entry.Version);
        }
    }

    /// <summary>The ids in order of their first setting.</summary>
    internal int IdAt(int place) => _entries[place].Id;

    internal void Set<T>(int id, PropertyKind kind, in T value) where T : unmanaged =>
        Set(id, kind, MemoryMarshal.Cast<T, uint>(new ReadOnlySpan<T>(in value)), null);

    internal void SetArray<T>(int id, PropertyKind kind, ReadOnlySpan<T> values) where T : unmanaged =>
        Set(id, kind, MemoryMarshal.Cast<T, uint>(values), null);

    /// <summary>The words tell which part of the resource is meant.</summary>
    internal void SetResource(int id, PropertyKind kind, object? resource, ReadOnlySpan<uint> part = default) => Set(id, kind, part, resource);

    internal void Set(int id, in PropertyValue value) => Set(id, value.Kind, value.Words, value.Resource);

    internal void Remove(int id)
    {
        int place = Find(id);
        if (place < 0 || _entries[place].Kind == PropertyKind.None)
            return;
        _entries[place].Kind = PropertyKind.None;
        _entries[place].Resource = null;
        _entries[place].Version = ++Version;
    }

    internal void Clear()
    {
        _places.Clear();
        Array.Clear(_entries, 0, _count);
        _count = 0;
        _wordCount = 0;
        Version++;
    }

    internal void CopyFrom(PropertySheet source)
    {
        for (int i = 0; i < source._count; i++)
        {
            int id = source._entries[i].Id;
            Set(id, source[id]);
        }
    }

    internal void NameAssets(AssetSearch search)
    {
        for (int i = 0; i < _count; i++)
            search.Add(_entries[i].Resource as Texture);
    }

    internal float GetFloat(int id)
    {
        PropertyValue value = this[id];
        if (value.Words.IsEmpty)
            return 0;
        return value.Kind == PropertyKind.Integer ? (int)value.Words[0] : BitConverter.UInt32BitsToSingle(value.Words[0]);
    }

    internal int GetInteger(int id)
    {
        PropertyValue value = this[id];
        if (value.Words.IsEmpty)
            return 0;
        return value.Kind == PropertyKind.Integer ? (int)value.Words[0] : (int)BitConverter.UInt32BitsToSingle(value.Words[0]);
    }

    internal Vector4 GetVector(int id)
    {
        PropertyValue value = this[id];
        return value.Words.Length >= 4 ? Unsafe.As<uint, Vector4>(ref MemoryMarshal.GetReference(value.Words)) : default;
    }

    internal Matrix4x4 GetMatrix(int id)
    {
        PropertyValue value = this[id];
        return value.Words.Length >= 16 ? Unsafe.As<uint, Matrix4x4>(ref MemoryMarshal.GetReference(value.Words)) : default;
    }

    /// <summary>The elements of an array, or a single value as an array of one; empty for what is no list of floats.</summary>
    internal ReadOnlySpan<T> GetArray<T>(int id) where T : unmanaged
    {
        PropertyValue value = this[id];
        return value.Kind is PropertyKind.Integer or PropertyKind.Texture or PropertyKind.Buffer ? default : MemoryMarshal.Cast<uint, T>(value.Words);
    }

    private void Set(int id, PropertyKind kind, ReadOnlySpan<uint> words, object? resource)
    {
        int place = Find(id);
        if (place < 0)
            place = Add(id);
        ref Entry entry = ref _entries[place];
        if (entry.Kind == kind && ReferenceEquals(entry.Resource, resource) && entry.Length == words.Length
            && words.SequenceEqual(_words.AsSpan(entry.Start, entry.Length)))
            return;

        if (words.Length > entry.Capacity)
        {
            if (_wordCount + words.Length > _words.Length)
                Array.Resize(ref _words, Math.Max(_words.Length * 2, _wordCount + words.Length));
            entry.Start = _wordCount;
            entry.Capacity = words.Length;
            _wordCount += words.Length;
        }
        words.CopyTo(_words.AsSpan(entry.Start));
        entry.Length = words.Length;
        entry.Kind = kind;
        entry.Resource = resource;
        entry.Version = ++Version;
    }

    private int Find(int id)
    {
        if (_count > LinearSearchLimit)
            return _places.TryGetValue(id, out int place) ? place : -1;
        for (int i = 0; i < _count; i++)
        {
            if (_entries[i].Id == id)
                return i;
        }
        return -1;
    }

    private int Add(int id)
    {
        if (_count == _entries.Length)
            Array.Resize(ref _entries, _count * 2);
        _entries[_count].Id = id;
        _places.Add(id, _count);
        return _count++;
    }
}
