/*
 * Turns the targets of successive passes into nested begin and end calls on the engine's render
 * context. Execute is the way in: it notes the target, opens a native render pass unless the open
 * one stands on the same attachment array, then opens a sub-pass unless the open one uses the same
 * colour and input indices. NativeRenderPassCompiler gives merged targets one shared array, so
 * comparing references is enough to recognise them. Init has to supply the context before the
 * first Execute of a frame, and Clear drops the state left by the frame before.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Opens, continues and closes native render passes and their sub-passes while the frame graph runs.</summary>
public sealed class NativeRenderPassDispatcher
{
    public const int MAX_ATTACHMENT_COUNT = 7;

    private readonly List<TargetInfo> targetInfos = [];
    private readonly AttachmentDescriptor[] m_AttachmentDescriptorsArray = new AttachmentDescriptor[MAX_ATTACHMENT_COUNT];

    // Of the sub-pass that is wanted, and of the one that is open.
    private readonly IndexArray<int> colors = new(MAX_ATTACHMENT_COUNT);
    private readonly IndexArray<int> inputs = new(MAX_ATTACHMENT_COUNT);
    private readonly IndexArray<int> lastColors = new(MAX_ATTACHMENT_COUNT);
    private readonly IndexArray<int> lastInputs = new(MAX_ATTACHMENT_COUNT);

    private RenderContext context = null!;
    private bool inRenderPass;
    private bool inSubPass;

    /// <summary>Of the one that was opened last, counted from 1 in each frame.</summary>
    internal int RenderPassNumber { get; private set; }

    /// <summary>Counted from 1 in each native render pass.</summary>
    internal int SubPassNumber { get; private set; }

    public void Init(RenderContext context) => this.context = context;

    /// <summary>What is recorded from now on draws to the target.</summary>
    public void Execute(TargetInfo info)
    {
        // Added before BeginRenderPass runs, which takes the previous target from the place before
        // the last.
        targetInfos.Add(info);
        BeginRenderPass(info);
        BeginSubPass(info);
    }

    /// <summary>The target that opens a native render pass decides what is loaded, cleared and stored.</summary>
    public void BeginRenderPass(TargetInfo info)
    {
        if (targetInfos.Count < 2 || !ReferenceEquals(targetInfos[^2].resources, info.resources))
            EndRenderPass();
        // A shared array alone does not prove that a render pass is open: a pass that runs outside
        // calls EndRenderPass but leaves the list as it is, so the next target may have to open
        // one again on the same array.
        if (inRenderPass)
            return;
        if (info.resourceCount > MAX_ATTACHMENT_COUNT)
            throw new NotSupportedException($"'{info.pass?.name}' has more than {MAX_ATTACHMENT_COUNT} attachments.");

        // The array is reused, so the slice keeps out entries of a larger earlier pass: with 3
        // attachments after 5, only indices 0 to 2 are handed over.
        Span<AttachmentDescriptor> attachments = m_AttachmentDescriptorsArray.AsSpan(0, info.resourceCount);
        for (int i = 0; i < attachments.Length; i++)
            attachments[i] = Describe(info, info.resources[i]!);
        inRenderPass = true;
        RenderPassNumber++;
        SubPassNumber = 0;
        RenderPassDescriptor size = info.renderPassDescriptor;
        context.BeginRenderPass(size.width, size.height, size.samples, attachments, info.depthIndex);
    }

    public void BeginSubPass(TargetInfo info)
    {
        Translate(info, info.colorIndices, colors);
        Translate(info, info.inputIndices, inputs);
        // The last indices count only while a sub-pass is open; at the start of a new render pass,
        // equal indices still open one.
        if (inSubPass && CanMergeLastSubPass(colors, inputs))
            return;
        EndSubPass();
        inSubPass = true;
        SubPassNumber++;
        lastColors.CopyValue(colors);
        lastInputs.CopyValue(inputs);
        context.BeginSubPass(colors.AsSpan(), inputs.AsSpan());
    }

    public bool CanMergeLastSubPass(IndexArray<int> colors, IndexArray<int> inputs) =>
        colors.AsSpan().SequenceEqual(lastColors.AsSpan()) && inputs.AsSpan().SequenceEqual(lastInputs.AsSpan());

    public void EndSubPass()
    {
        if (!inSubPass)
            return;
        inSubPass = false;
        context.EndSubPass();
        RenderTargetComparer.Reset();
    }

    public void EndRenderPass()
    {
        if (!inRenderPass)
            return;
        // The sub-pass is nested in the render pass, so it has to end first.
        EndSubPass();
        inRenderPass = false;
        context.EndRenderPass();
    }

    public void Clear()
    {
        targetInfos.Clear();
        // Only the flags drop, with no end call on the context. SubPassNumber can stay, since
        // BeginRenderPass sets it to 0.
        inRenderPass = inSubPass = false;
        colors.Length = inputs.Length = lastColors.Length = lastInputs.Length = 0;
        RenderPassNumber = 0;
    }

    /// <summary>What is neither loaded nor stored gets no texture: it exists only while the native render pass runs.</summary>
    private static AttachmentDescriptor Describe(TargetInfo info, TextureResource resource)
    {
        ref readonly RenderTextureDescriptor texture = ref resource.descriptor.descriptor;
        GraphicsFormat format = texture.GraphicsFormat != GraphicsFormat.None ? texture.GraphicsFormat : texture.DepthStencilFormat;
        if (format == GraphicsFormat.None)
            Log.Error(resource.name + " Graphic Format is NONE.");

        // Both action lookups rely on the compiler having added DontCare for each attachment
        // without an action.
        var attachment = new AttachmentDescriptor(format) { Load = info.loadActions[resource] };
        if (attachment.Load == LoadAction.Clear)
            attachment.ConfigureClear(resource.clearColor);
        bool loads = attachment.Load != LoadAction.DontCare;
        bool stores = info.storeActions[resource] != StoreAction.DontCare;
        if (loads || stores)
            attachment.ConfigureTarget(resource, loads, stores);
        return attachment;
    }

    private static void Translate(TargetInfo info, IndexArray<int>? own, IndexArray<int> translated)
    {
        // Works on a copy, so the pass keeps its own indices. If its attachment 0 sits at place 2
        // of the shared array, colour index 0 becomes 2 here.
        translated.CopyValue(own);
        for (int i = 0; i < translated.Length; i++)
            translated[i] = info.Remapped(translated[i]);
    }
}
