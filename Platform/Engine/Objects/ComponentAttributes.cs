namespace Engine;

/// <summary>Another component that is added before the marked one when the object lacks it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequireComponentAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}

/// <summary>An object can hold only one component of the marked type.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SingleComponentAttribute : Attribute;
