using Engine.Rendering;

namespace Engine.UI;

/// <summary>How a masked or masking material uses the stencil buffer.</summary>
internal readonly record struct StencilUse(int Reference, StencilOperation Pass, CompareFunction Compare, int ReadMask, int WriteMask, ColorWriteMask Colors);

/// <summary>
/// Copies of materials with a stencil state. Graphics that need the same state of the same material share one copy, so
/// that they can still be drawn together; it follows the changes of the original, and is destroyed with its last user.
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
        /// <summary>The versions of the source that the copy has been brought up to.</summary>
        private (uint State, uint Values, uint Keywords) _followed = VersionsOf(source);

        public Material Source { get; } = source;

        public StencilUse Use { get; } = use;

        public Material Copy { get; } = copy;

        public int Users { get; set; }

        /// <summary>Only what has changed is taken over: a value that was set on the copy stays until the source gets a new one.</summary>
        public void Follow()
        {
            if (Source == null || Copy == null || VersionsOf(Source) == _followed)
                return;
            if (Source.StateVersion != _followed.State)
            {
                if (Source.Shader != null && Source.Shader != Copy.Shader)
                    Copy.Shader = Source.Shader;
                Copy.CopySettingsFrom(Source);
            }
            if (Source.Keywords.Version != _followed.Keywords)
                Copy.Keywords.CopyFrom(Source.Keywords);
            for (int i = 0; i < Source.Values.Count; i++)
            {
                int id = Source.Values.IdAt(i);
                if (Source.Values[id].Version > _followed.Values)
                    Copy.Values.Set(id, Source.Values[id]);
            }
            SetStencil(Copy, Use);
            _followed = VersionsOf(Source);
        }

        private static (uint, uint, uint) VersionsOf(Material material) => (material.StateVersion, material.Values.Version, material.Keywords.Version);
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
            SetStencil(copy, use);
            entry = new Entry(source, use, copy);
            Entries.Add(entry);
        }
        entry.Follow(); // now, lest it come after what the caller sets on the copy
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

    internal static void FollowSources()
    {
        foreach (Entry entry in Entries)
            entry.Follow();
    }

    private static void SetStencil(Material copy, StencilUse use)
    {
        copy.SetFloat(Reference, use.Reference);
        copy.SetFloat(Operation, (int)use.Pass);
        copy.SetFloat(Compare, (int)use.Compare);
        copy.SetFloat(ReadMask, use.ReadMask);
        copy.SetFloat(WriteMask, use.WriteMask);
        copy.SetFloat(ColorMask, (int)use.Colors);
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
