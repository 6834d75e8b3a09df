namespace Drovan.Rendering;

/// <summary>
/// Draws that crowds and props add to the core passes, right after the passes' own. Components add a handler when they are
/// enabled and take it away when they are disabled.
/// </summary>
public static class Utils
{
    public static Action<CommandBufferEx, bool>? DrawExpand_Opaque;
    public static Action<CommandBufferEx, bool>? DrawExpand_Dynamic_Shadow;
    public static Action<CommandBufferEx, bool>? DrawExpand_Depth_Only;
}
