namespace Engine;

/// <summary>
/// Marks a private field as part of an object's stored state: it is copied by instantiation. Public fields are
/// stored without a mark, unless they carry <see cref="NonSerializedAttribute"/>. All other fields are run-time
/// state and start empty in a copy.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializedAttribute : Attribute;
