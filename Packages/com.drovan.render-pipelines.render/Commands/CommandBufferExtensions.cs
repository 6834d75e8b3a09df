using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Arrays for binds of several targets, by the number of colour targets, so that no bind allocates. Entry 0 serves a bind
/// of depth alone: its slot stays the empty identifier, which is no target.
/// </summary>
internal static class CommandBufferExtensions
{
    internal const int MaxColorTargets = 6;

    internal static readonly RenderTargetIdentifier[][] RenderTargetIdentifierArray = MakeArrays<RenderTargetIdentifier>();
    internal static readonly LoadAction[][] LoadActionsArray = MakeArrays<LoadAction>();
    internal static readonly StoreAction[][] StoreActionsArray = MakeArrays<StoreAction>();

    private static T[][] MakeArrays<T>()
    {
        var arrays = new T[MaxColorTargets + 1][];
        for (int count = 0; count < arrays.Length; count++)
            arrays[count] = new T[Math.Max(count, 1)];
        return arrays;
    }
}
