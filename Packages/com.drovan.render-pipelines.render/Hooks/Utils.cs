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

    // No core pass invokes the following: they are for passes that want these draws.
    public static Action<CommandBufferEx, bool>? DrawExpand_Opaque_PreDraw;
    public static Action<CommandBufferEx, bool>? DrawExpand_Opaque_PerDepth;
    public static Action<CommandBufferEx, bool>? DrawExpand_Dynamic_PreShadow;
    public static Action<CommandBufferEx, bool>? DrawExpand_NPCMask;

    /// <summary>Takes an entry off a hook and, if it shall be attached, appends it: so it never stands there twice.</summary>
    internal static void SetEntry(ref Action<CommandBufferEx, bool>? hook, Action<CommandBufferEx, bool> entry, bool attached)
    {
        hook -= entry;
        if (attached)
            hook += entry;
    }
}
