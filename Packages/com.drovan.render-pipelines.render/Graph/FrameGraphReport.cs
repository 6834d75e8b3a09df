/*
 * Builds the text by watching which of the frame's resources hold memory. Execute calls BeginPass
 * once a pass's resources are backed and EndPass once they are released, and the difference to the
 * held set gives the "takes" and "returns" lines.
 */
using System.Globalization;
using System.Text;

namespace Drovan.Rendering;

/// <summary>A readable account of the last frame: its passes in order, their native render passes, and what they take and return.</summary>
public sealed class FrameGraphReport
{
    private readonly StringBuilder _text = new();
    /// <summary>
    /// Resources already reported as taken and not yet as returned.
    /// </summary>
    private readonly HashSet<FrameGraphResource> _held = [];

    public override string ToString() => _text.ToString();

    internal void BeginFrame(uint frame, int passCount)
    {
        _text.Clear();
        _held.Clear();
        _text.Append(CultureInfo.InvariantCulture, $"frame {frame}, {passCount} passes\n");
    }

    internal void AddCulled(FrameGraphPass pass) => AddLine(pass, "culled");

    internal void BeginPass(FrameGraphPass pass, List<FrameGraphResource> resources)
    {
        AddLine(pass, pass.IsAsyncCompute ? "runs on the compute queue" : "runs");
        foreach (FrameGraphResource resource in resources)
        {
            // Add fails for a resource that is already held, so a texture created in pass 3 and
            // last read in pass 7 is listed as taken under 3 alone.
            if (resource.HoldsMemory && _held.Add(resource))
                _text.Append("       takes ").Append(resource).Append('\n');
        }
    }

    internal void AddSubPass(int renderPass, int subPass) =>
        _text.Append(CultureInfo.InvariantCulture, $"       in native render pass {renderPass}, sub-pass {subPass}\n");

    internal void EndPass(List<FrameGraphResource> resources)
    {
        foreach (FrameGraphResource resource in resources)
        {
            // Remove fails for resources that never held memory, so these get no line.
            if (!resource.HoldsMemory && _held.Remove(resource))
                _text.Append("       returns ").Append(resource).Append('\n');
        }
    }

    private void AddLine(FrameGraphPass pass, string what) =>
        _text.Append(CultureInfo.InvariantCulture, $"{pass.idx,4}  {pass.name}: {what}\n");
}
