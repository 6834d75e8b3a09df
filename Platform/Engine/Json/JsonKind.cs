namespace Engine.Json;

/// <summary>What a <see cref="JsonValue"/> holds. A new value has no kind yet.</summary>
public enum JsonKind : byte
{
    None,
    Object,
    Array,
    String,
    Int32,
    Int64,
    Double,
    Boolean,
}
