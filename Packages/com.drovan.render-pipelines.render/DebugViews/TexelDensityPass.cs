/*
 * Measures texel density in two stages. UpdateColor sends the colour bands as global shader values
 * and stores in each usable material slot's property block the texture to measure, its tiling and
 * the used share of its area. The render step then draws the objects with one override material,
 * which finds those values per slot. The blocks stay on the renderers until Reset, so UpdateColor
 * must run again after meshes, materials or settings change.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Colours each surface by how many texels of its material's largest texture lie on a unit of the world.</summary>
public sealed class TexelDensityPass(bool opaque, ShaderTagId[] shaderTagIds, RenderQueueRange renderQueueRange)
    : DebugDrawPass("TexelDensityPass", opaque, shaderTagIds, renderQueueRange)
{
    /// <summary>The length of the shader's arrays.</summary>
    public const int maxDensitySettingCount = 10;

    private static readonly int DefaultColorId = Shader.PropertyToId("_TexelDefaultColor");
    private static readonly int ColorsId = Shader.PropertyToId("_TexelDensityColor");
    private static readonly int RangesId = Shader.PropertyToId("_TexelDensityRange");
    private static readonly int BandCountId = Shader.PropertyToId("_TexelDensityArrayLength");
    private static readonly int CheckerId = Shader.PropertyToId("_DensityTex");
    private static readonly int MeasuredTextureId = Shader.PropertyToId("_MainDensityTex");
    private static readonly int TilingId = Shader.PropertyToId("_TexTillingOffset");
    private static readonly int UsedAreaId = Shader.PropertyToId("_UVRect");

    /// <summary>
    /// A new texture or new settings take effect only at the next UpdateColor, which sends them to
    /// the shader.
    /// </summary>
    public Texture? densityTex = RendererResource.TexelDensityTexture;
    public TexelDensitySettings? settings = RendererResource.TexelDensitySettings;

    private readonly List<Vector4> globalColorList = [];
    private readonly List<Vector4> globalRangeList = [];
    private List<TexelDensityData> densityList = [];
    private Color defaultColor = new(0, 0, 0, 1);
    private Material? m_DensityMat;

    public Material? DensityMat => Made(ref m_DensityMat, RendererResource.TexelDensityShader);

    protected override Material? OverrideMaterial => DensityMat;

    /// <summary>Widens a box by texture coordinates that lie within the texture.</summary>
    public static void CompareUV(Vector2 uv, ref Vector2 minUv, ref Vector2 maxUv)
    {
        // Coordinates outside are skipped, not clamped: (1.5, 0.2) leaves the box as it was, so
        // tiled parts do not stretch it.
        if (uv is { X: >= 0 and <= 1, Y: >= 0 and <= 1 })
            (minUv, maxUv) = (Vector2.Min(minUv, uv), Vector2.Max(maxUv, uv));
    }

    /// <summary>When the view is switched on, and when the scene has changed.</summary>
    public void SetupPass() => UpdateColor();

    /// <summary>When the view is switched off: takes the blocks of all material slots away, also those that others have set.</summary>
    public void Reset()
    {
        foreach (Renderer renderer in SceneManager.FindActiveComponents<Renderer>())
        {
            for (int slot = renderer.SharedMaterials.Length - 1; slot >= 0; slot--)
                renderer.SetPropertyBlock(null, slot);
        }
    }

    /// <summary>Sends the bands to the shader, and tells each material slot of the scenes which texture to measure.</summary>
    public void UpdateColor()
    {
        // Without settings nothing is sent or marked, and earlier values stay in force.
        if (settings == null)
            return;
        SendBands(settings);
        foreach (Renderer renderer in SceneManager.FindActiveComponents<Renderer>())
        {
            Mesh? mesh = renderer switch
            {
                MeshRenderer => renderer.GetComponent<MeshFilter>()?.SharedMesh,
                SkinnedMeshRenderer skinned => skinned.SharedMesh,
                _ => null,
            };
            Material?[] materials = renderer.SharedMaterials;
            // Other kinds of renderer end here with a null mesh. The two counts must be above
            // zero, because the clamps below would otherwise give index -1.
            if (mesh == null || mesh.SubMeshCount == 0 || materials.Length == 0)
                continue;
            // The longer of the two lists sets the number of rounds, and the shorter one repeats
            // its last entry. Two parts with three materials give the pairs 0-0, 1-1 and 1-2 of
            // part and slot.
            for (int i = 0; i < Math.Max(mesh.SubMeshCount, materials.Length); i++)
            {
                int slot = Math.Min(i, materials.Length - 1);
                if (materials[slot] is { } material)
                    MarkSlot(renderer, slot, material, UsedArea(mesh, Math.Min(i, mesh.SubMeshCount - 1)));
            }
        }
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        BindPicture(context.CurrentCommandBufferEX, clear: false);
        DrawObjects(context);
    }

    /// <summary>The area of the box around a part's texture coordinates; 1 when none lies within the texture.</summary>
    private static float UsedArea(Mesh mesh, int part)
    {
        (Vector2 min, Vector2 max) = (Vector2.One, Vector2.Zero);
        // An unreadable mesh, or one without a first coordinate set, skips the loop. The box then
        // keeps its inverted start, and (0 - 1) * (0 - 1) gives the area 1.
        int dimension = mesh.IsReadable ? mesh.GetTexCoordDimension(0) : 0;
        if (dimension > 0)
        {
            // The coordinates are one flat run of floats, with as many per vertex as the
            // dimension. Index 5 with base vertex 100 and dimension 2 starts at float 210.
            ReadOnlySpan<float> coordinates = mesh.GetTexCoords<float>(0);
            int first = mesh.GetSubMesh(part).BaseVertex;
            foreach (int index in mesh.GetIndices(part))
                CompareUV(new Vector2(coordinates[((first + index) * dimension)..]), ref min, ref max);
        }
        // A box from (0.25, 0) to (0.75, 0.5) gives 0.5 * 0.5 = 0.25.
        return MathF.Abs((max.X - min.X) * (max.Y - min.Y));
    }

    private static void MarkSlot(Renderer renderer, int slot, Material material, float usedArea)
    {
        (int Id, float Texels) largest = default;
        // Size counts after tiling: 1024 x 1024 tiled 2 x 2 beats an untiled 2048 x 1024. Only 2D
        // textures compete, and on a tie the first one found stays.
        foreach (int id in material.GetTexturePropertyIds())
        {
            Vector2 scale = material.GetTextureScale(id);
            if (material.GetTexture(id) is Texture2D flat && scale.X * scale.Y * (flat.Width * flat.Height) is var texels && texels > largest.Texels)
                largest = (id, texels);
        }
        if (largest.Texels == 0)
            return;
        var block = new MaterialPropertyBlock();
        // The slot's present block is read first, so that values already set there survive when
        // the block is put back.
        renderer.GetPropertyBlock(block, slot);
        block.SetTexture(MeasuredTextureId, material.GetTexture(largest.Id));
        Vector2 offset = material.GetTextureOffset(largest.Id);
        // Scale goes into x and y, offset into z and w.
        block.SetVector(TilingId, new Vector4(material.GetTextureScale(largest.Id), offset.X, offset.Y));
        block.SetFloat(UsedAreaId, usedArea);
        renderer.SetPropertyBlock(block, slot);
    }

    private void SendBands(TexelDensitySettings source)
    {
        // Sorting comes before the cut, so of twelve bands the two with the highest minimum are
        // dropped. The list in the settings keeps its own order.
        densityList = [.. source.DensityList.OrderBy(static band => band.MinDensity).Take(maxDensitySettingCount)];
        defaultColor = source.DefaultColor;
        globalColorList.Clear();
        globalRangeList.Clear();
        // Fills the arrays to their full length by repeating the last band: with three bands,
        // entries 3 to 9 copy entry 2. The test for an empty list keeps the index from becoming
        // -1.
        for (int i = 0; i < maxDensitySettingCount && densityList.Count > 0; i++)
        {
            TexelDensityData band = densityList[Math.Min(i, densityList.Count - 1)];
            globalColorList.Add(band.GetColor());
            globalRangeList.Add(band.GetDensityRange());
        }
        Shader.SetGlobalColor(DefaultColorId, defaultColor);
        Shader.SetGlobalTexture(CheckerId, densityTex);
        Shader.SetGlobalVectorArray(ColorsId, CollectionsMarshal.AsSpan(globalColorList));
        Shader.SetGlobalVectorArray(RangesId, CollectionsMarshal.AsSpan(globalRangeList));
        // The number of real bands, without the copies that fill up the arrays.
        Shader.SetGlobalInteger(BandCountId, densityList.Count);
    }
}
