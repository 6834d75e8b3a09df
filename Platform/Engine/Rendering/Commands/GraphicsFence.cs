namespace Engine.Rendering;

/// <summary>
/// A point in the recorded work that other work can wait for. The default is no fence. With the one queue of this device
/// a fence that stands before its wait is always passed.
/// </summary>
public readonly record struct GraphicsFence(int Number)
{
    private static int _last;

    internal static GraphicsFence Next() => new(Interlocked.Increment(ref _last));
}
