using Engine.Rendering;

namespace Engine.UI;

/// <summary>How a masked or masking material uses the stencil buffer.</summary>
internal readonly record struct StencilUse(int Reference, StencilOperation Pass, CompareFunction Compare, int ReadMask, int WriteMask, ColorWriteMask Colors);

/// <summary>
/// Copies of materials with a stencil state. Graphics that need the same state of the same material share one copy, so
/// that they can still be drawn together; it is destroyed with its last user.
/// </summary>
internal static class StencilMaterials
{
    private static readonly int Reference = Shader.PropertyToId("_Stencil");
    private static readonly int Operation = Shader.PropertyToId("_StencilOp");
    private static readonly int Compare = Shader.PropertyToId("_StencilComp");
    private static readonly int ReadMask = Shader.PropertyToId("_StencilReadMask");
    private static readonly int WriteMask = Shader.PropertyToId("_StencilWriteMask");
    private static readonly int ColorMask = Shader.PropertyToId("_ColorMask");
    private static readonly List<Entry> Entries = [];

    private sealed class Entry(Material source, StencilUse use, Material copy)
    {
        public Material Source { get; } = source;

        public StencilUse Use { get; } = use;

        public Material Copy { get; } = copy;

        public int Users { get; set; }
    }

    internal static Material Take(Material source, StencilUse use)
    {
        Entry? entry = Find(source, use);
        if (entry is null)
        {
            if (!source.HasProperty(Reference))
            {
                Log.Warning($"Material {source.Name} doesn't have _Stencil property, so masks do not touch it.", source);
                return source;
            }
            var copy = new Material(source) { Name = $"{source.Name} (stencil {use.Reference})", HideFlags = HideFlags.HideAndDontSave };
            copy.SetFloat(Reference, use.Reference);
            copy.SetFloat(Operation, (int)use.Pass);
            copy.SetFloat(Compare, (int)use.Compare);
            copy.SetFloat(ReadMask, use.ReadMask);
            copy.SetFloat(WriteMask, use.WriteMask);
            copy.SetFloat(ColorMask, (int)use.Colors);
            entry = new Entry(source, use, copy);
            Entries.Add(entry);
        }
        entry.Users++;
        return entry.Copy;
    }

    internal static void Return(Material? copy)
    {
        int index = Entries.Count - 1;
        while (index >= 0 && !ReferenceEquals(Entries[index].Copy, copy))
            index--;
        if (index < 0 || --Entries[index].Users > 0)
            return;
        EngineObject.DestroyImmediate(Entries[index].Copy);
        Entries.RemoveAt(index);
    }

    private static Entry? Find(Material source, StencilUse use)
    {
        foreach (Entry entry in Entries)
        {
            if (ReferenceEquals(entry.Source, source) && entry.Use == use && entry.Copy != null)
                return entry;
        }
        return null;
    }
}
