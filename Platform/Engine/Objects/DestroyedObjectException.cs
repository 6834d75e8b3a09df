namespace Engine;

/// <summary>A destroyed engine object was used.</summary>
public sealed class DestroyedObjectException(EngineObject target)
    : InvalidOperationException($"The object of type '{target.GetType().Name}' has been destroyed but you are still trying to access it.");
