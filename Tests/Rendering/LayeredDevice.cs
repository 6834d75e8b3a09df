using Engine.Rendering;

namespace Tests.Rendering;

/// <summary>
/// The pipeline fixes its limits by the device once for a process. Tests with
/// <c>[Trait(LayeredDevice.Trait, LayeredDevice.Too)]</c> therefore run again in a second one, which plays a device of the newer
/// interfaces. To run them there by hand, set TEST_DEVICE=layered.
/// </summary>
internal static class LayeredDevice
{
    internal const string Trait = "Layered";
    internal const string Too = "Too";
    internal const string Variable = "TEST_DEVICE";
    internal const string Name = "layered";

    internal static bool IsPlayed { get; } = Environment.GetEnvironmentVariable(Variable) == Name;

    /// <summary>The null device plays it too, since it may be asked first.</summary>
    internal static void Prepare()
    {
        if (IsPlayed)
            GraphicsCapabilities.Current = new GraphicsCapabilities { Api = GraphicsApi.Vulkan, ClipDepthFromZero = true };
    }
}
