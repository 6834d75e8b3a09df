namespace Engine;

/// <summary>Marks a place from which reflections would be taken. It has only that place: nothing is drawn for it.</summary>
public sealed class ReflectionProbe : Behaviour;
