/*
 * Turns the content tree of the "Init" bank into a ProjectDefinition, with names stored as ids.
 * Sections are read in order of dependence: curves look up their parameter, and buses their
 * parent, among what is already in the project, so moving a section up would make valid references
 * fail.
 */
using Engine;

namespace SoundEngine;

/// <summary>Reads what only the bank "Init" holds.</summary>
internal static class ProjectReader
{
    internal static ProjectDefinition Read(ContentNode root)
    {
        var project = new ProjectDefinition();
        foreach (ContentNode node in root.Entries("parameters"))
        {
            node.AllowOnly("default", "glide");
            // Written in milliseconds, kept in seconds: 250 becomes 0.25, and 60 is the longest.
            float glide = node.Number("glide", 0, 0, 60000) / 1000;
            project.Parameters[SoundIds.Of(node.Name)] = new ParameterDefinition(node.Number("default", 0, float.MinValue, float.MaxValue), glide);
        }
        foreach (ContentNode node in root.Entries("curves"))
            project.Curves[SoundIds.Of(node.Name)] = ReadCurve(node, project);
        foreach (ContentNode node in root.Entries("buses"))
        {
            node.AllowOnly("parent", "gain", "curves");
            uint parent = node.Find("parent")?.Reference(project.Buses, "earlier bus") ?? 0; // so that there are no circles
            // A repeated parameter or curve replaces the earlier one, but a repeated bus must
            // fail: its second entry could name the first as parent and so become its own.
            if (!project.Buses.TryAdd(SoundIds.Of(node.Name), new BusDefinition(parent, node.Gain(), node.Curves(project))))
                throw node.Error("another bus has the same id");
        }
        ReadGroups(root.Entries("states"), project.States);
        ReadGroups(root.Entries("switches"), project.Switches);
        return project;
    }

    private static GainCurve ReadCurve(ContentNode node, ProjectDefinition project)
    {
        node.AllowOnly("parameter", "points");
        var points = new List<(float Value, float Gain)>();
        foreach (ContentNode point in node.Get("points").Expect(ContentKind.List).Items)
        {
            float value = point.AsFloats(2)[0];
            // GainAt divides by the distance between neighbours, so 0, 10, 10 fails at the third
            // point. NaN would pass the comparison alone.
            if (!float.IsFinite(value) || points.Count > 0 && value <= points[^1].Value)
                throw point.Error("the values must rise from point to point");
            points.Add((value, point.Items[1].Within(0, 16)));
        }
        // GainAt reads the first point unchecked.
        return points.Count > 0
            ? new GainCurve(node.Get("parameter").Reference(project.Parameters, "parameter"), [.. points])
            : throw node.Error("a curve needs a point");
    }

    private static void ReadGroups(IReadOnlyList<ContentNode> nodes, Dictionary<uint, uint[]> groups)
    {
        foreach (ContentNode node in nodes)
        {
            // The order is kept, because the first value is the initial one.
            uint[] values = [.. node.Expect(ContentKind.List).Items.Select(static value => SoundIds.Of(value.AsText()))];
            groups[SoundIds.Of(node.Name)] = values.Length > 0 ? values : throw node.Error("a group needs a value");
        }
    }
}
