using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// On the root of a character: gives the meshes below it a shadow map of their own while it is among the nearest. They are
/// collected each time it is enabled.
/// </summary>
public class InsetShadowCasterComponent : SceneComponent
{
    /// <summary>Coarser copies of the character, and its painted shadow.</summary>
    private static readonly string[] SkippedNames = ["LOD", "LOW", "Blob"];

    /// <summary>The corners of a box, in its extents.</summary>
    private static readonly Vector3[] vertexOffsets =
        [new(1, 1, 1), new(-1, 1, 1), new(1, 1, -1), new(-1, 1, -1), new(1, -1, 1), new(-1, -1, 1), new(1, -1, -1), new(-1, -1, -1)];

    /// <summary>Off: the box stays as it was when the renderers were collected.</summary>
    public bool updateCasterBoundsAlways = true;

    /// <summary>An <see cref="InsetShadowMapResolutionEnum"/>.</summary>
    public int insetShadowMapResolution = (int)InsetShadowMapResolutionEnum.Medium;

    // In texels.
    public float depthBias = 0.1f;
    public float normalBias = 0.5f;

    private readonly InsetShadowRenderData insetShadowRenderData = new();
    private readonly List<InsetShadowCasterRendererData> InsetShadowRendererDataList = [];
    private Bounds casterBounds;

    /// <summary>The packing needs sizes that divide one another: any other is taken as the next that does.</summary>
    internal int MapEdge => (int)BitOperations.RoundUpToPowerOf2(
        (uint)Math.Clamp(insetShadowMapResolution, (int)InsetShadowMapResolutionEnum.Low, (int)InsetShadowMapResolutionEnum.Ultra));

    /// <summary>The distances along a ray at which it enters and leaves a box; neither below 0.</summary>
    public static (float Entry, float Exit) IntersectAABB(Ray ray, Bounds bounds)
    {
        Vector3 toMin = (bounds.Min - ray.Origin) / ray.Direction;
        Vector3 toMax = (bounds.Max - ray.Origin) / ray.Direction;
        Vector3 near = Vector3.Min(toMin, toMax);
        Vector3 far = Vector3.Max(toMin, toMax);
        return (MathF.Max(MathF.Max(near.X, MathF.Max(near.Y, near.Z)), 0), MathF.Max(MathF.Min(far.X, MathF.Min(far.Y, far.Z)), 0));
    }

    public InsetShadowRenderData GetInsetShadowRenderData() => insetShadowRenderData;

    public int GetInsetShadowMapResolution() => insetShadowMapResolution;

    public void SetInsetShadowMapResolution(int resolution) => insetShadowMapResolution = resolution;

    /// <summary>Collects the renderers anew, after the character has changed its parts.</summary>
    public void UpdateInsetShadowRendererData()
    {
        ClearRendererData();
        InitializeRendererData();
    }

    public void UpdateInsetShadowCasterBounds()
    {
        foreach (InsetShadowCasterRendererData record in InsetShadowRendererDataList)
            record.Refresh();
        if (updateCasterBoundsAlways)
            MeasureBounds(startsWithFirst: true);
    }

    /// <summary>A caster that is left out of the atlas goes back into the cascades.</summary>
    public void UpdateInsetShadowCasterLayer(bool isCulled)
    {
        foreach (InsetShadowCasterRendererData record in InsetShadowRendererDataList)
        {
            if (record.CastsShadow && !isCulled)
                record.EnableInsetShadow();
            else
                record.DisableInsetShadow();
        }
    }

    /// <summary>Fits the light's view around the character as it stands now.</summary>
    public void UpdateInsetShadowParams(Light mainLight)
    {
        const float thinnest = 0.001f; // a box without a size has no projection
        UpdateInsetShadowCasterBounds();
        Matrix4x4 worldToLight = mainLight.Transform.WorldToLocal;
        var box = new Bounds(Vector3.Transform(casterBounds.Center, worldToLight), Vector3.Zero);
        foreach (Vector3 offset in vertexOffsets)
            box.Encapsulate(Vector3.Transform(casterBounds.Center + casterBounds.Extents * offset, worldToLight));
        box.Extents = Vector3.Max(box.Extents, new Vector3(thinnest));

        InsetShadowRenderData data = insetShadowRenderData;
        data.projectionMatrix = Projections.OrthographicOffCenter(box.Min.X, box.Max.X, box.Min.Y, box.Max.Y, box.Min.Z, box.Max.Z);
        data.viewMatrix = worldToLight * Matrix4x4.CreateScale(1, 1, -1);
        data.viewProjectionMatrix = data.viewMatrix * Projections.ForDevice(data.projectionMatrix);
        data.shadowBias = new Vector2(depthBias, normalBias);
        data.InsetShadowMapResolution = MapEdge;
        data.rendererData = InsetShadowRendererDataList;
    }

    protected override void OnEnable()
    {
        UpdateInsetShadowRendererData();
        InsetShadowCasterManager.Instance.RegisterCaster(this);
    }

    protected override void OnDisable()
    {
        ClearRendererData();
        InsetShadowCasterManager.Instance.DeregisterCaster(this);
    }

    private static bool IsCollected(Renderer renderer) =>
        renderer is MeshRenderer or SkinnedMeshRenderer
        && !Array.Exists(SkippedNames, part => renderer.Name.Contains(part, StringComparison.OrdinalIgnoreCase));

    private void InitializeRendererData()
    {
        var renderers = new List<Renderer>();
        GameObject.GetComponentsInChildren(renderers, includeInactive: true);
        foreach (Renderer renderer in renderers)
        {
            if (IsCollected(renderer))
                InsetShadowRendererDataList.Add(new InsetShadowCasterRendererData(renderer));
        }
        MeasureBounds(startsWithFirst: renderers.Count > 0 && IsCollected(renderers[0]));
    }

    private void ClearRendererData()
    {
        foreach (InsetShadowCasterRendererData record in InsetShadowRendererDataList)
            record.Clear();
        InsetShadowRendererDataList.Clear();
        insetShadowRenderData.Clear();
    }

    /// <summary>Unless it starts with the first renderer's box, it holds the character's own position too.</summary>
    private void MeasureBounds(bool startsWithFirst)
    {
        casterBounds = startsWithFirst && InsetShadowRendererDataList is [{ CastsShadow: true } first, ..]
            ? first.renderer.Bounds
            : new Bounds(Transform.Position, Vector3.Zero);
        foreach (InsetShadowCasterRendererData record in InsetShadowRendererDataList)
        {
            if (record.CastsShadow)
                casterBounds.Encapsulate(record.renderer.Bounds);
        }
    }
}
