using System.Numerics;

namespace Engine.Rendering;

/// <summary>A switch of shader variants that holds for all shaders.</summary>
public readonly record struct GlobalKeyword
{
    public GlobalKeyword(string name) => Id = KeywordNames.Table.GetId(name);

    internal int Id { get; }

    public string Name => KeywordNames.Table.GetName(Id);

    public override string ToString() => Name;
}

/// <summary>A switch that one shader declares.</summary>
public readonly record struct LocalKeyword
{
    internal LocalKeyword(int id, bool isValid)
    {
        Id = id;
        IsValid = isValid;
    }

    internal int Id { get; }

    public string Name => KeywordNames.Table.GetName(Id);

    /// <summary>The shader declares it.</summary>
    public bool IsValid { get; }

    /// <summary>The global switch of the same name turns it on too.</summary>
    public bool IsOverridable => IsValid;

    /// <summary>Decided while the shader runs, without variants: this engine has none such.</summary>
    public bool IsDynamic => false;

    public override string ToString() => Name;
}

internal static class KeywordNames
{
    internal static readonly NameTable Table = new();
}

/// <summary>Keywords that are on, by id.</summary>
internal sealed class KeywordSet
{
    private readonly List<ulong> _bits = [];

    /// <summary>Grows with each change.</summary>
    internal uint Version { get; private set; } = 1;

    internal bool this[int id]
    {
        get => id >> 6 < _bits.Count && (_bits[id >> 6] & 1ul << id) != 0;
        set
        {
            if (this[id] == value)
                return;
            while (id >> 6 >= _bits.Count)
                _bits.Add(0);
            _bits[id >> 6] ^= 1ul << id;
            Version++;
        }
    }

    internal void CopyFrom(KeywordSet source)
    {
        _bits.Clear();
        _bits.AddRange(source._bits);
        Version++;
    }

    internal string[] Names()
    {
        var names = new List<string>();
        for (int word = 0; word < _bits.Count; word++)
        {
            for (ulong rest = _bits[word]; rest != 0; rest &= rest - 1)
                names.Add(KeywordNames.Table.GetName(word * 64 + BitOperations.TrailingZeroCount(rest)));
        }
        return [.. names];
    }
}
