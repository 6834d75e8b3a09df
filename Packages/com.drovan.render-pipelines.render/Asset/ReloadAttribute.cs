namespace Drovan.Rendering;

/// <summary>
/// Says what a field of a resource asset is to hold, by the names under which content finds it. It is for the tools that
/// write such assets: the game takes them as they are.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReloadAttribute(string[] paths, ReloadAttribute.Package package = ReloadAttribute.Package.Root) : Attribute
{
    public ReloadAttribute(string path, Package package = Package.Root) : this([path], package)
    {
    }

    /// <summary>For a list of numbered files; the end of the range is not among them.</summary>
    public ReloadAttribute(string pathFormat, int rangeMin, int rangeMax, Package package = Package.Root)
        : this([.. Enumerable.Range(rangeMin, rangeMax - rangeMin).Select(number => string.Format(pathFormat, number))], package)
    {
    }

    /// <summary>Who brings the files: the engine, or the pipeline.</summary>
    public enum Package
    {
        Builtin = 0,
        Root = 1,
    }

    public IReadOnlyList<string> paths { get; } = paths;

    public Package package { get; } = package;
}

/// <summary>On a group of a resource asset: its fields may carry a <see cref="ReloadAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReloadGroupAttribute : Attribute;
