using System.Numerics;
using Engine.Rendering;
using SharpGLTF.Schema2;
using ModelMaterial = SharpGLTF.Schema2.Material;

namespace Engine;

/// <summary>Where the pictures of a material lie: a set of a mesh's coordinates, and what is done to these.</summary>
internal readonly record struct PictureCoordinates(int Set, Matrix3x2 Transform)
{
    internal static PictureCoordinates Of(MaterialChannel channel) => channel.TextureTransform is { } moved
        ? new(moved.TextureCoordinateOverride ?? channel.TextureCoordinate,
            Matrix3x2.CreateScale(moved.Scale) * Matrix3x2.CreateRotation(-moved.Rotation) * Matrix3x2.CreateTranslation(moved.Offset))
        : new(channel.TextureCoordinate, Matrix3x2.Identity);
}

/// <summary>A material of a glTF model with its pictures, which are read on a worker thread.</summary>
internal sealed class ModelSurface
{
    private const string BaseColor = "BaseColor", Metal = "MetallicRoughness", Normal = "Normal", Emission = "Emissive", Occlusion = "Occlusion";

    private static readonly (string Channel, PictureUse Use, string Property, string? Keyword)[] Maps =
    [
        (BaseColor, PictureUse.Colors, "_BaseMap", null),
        (Metal, PictureUse.Surface, "_MetallicGlossMap", "_METALLICSPECGLOSSMAP"),
        (Normal, PictureUse.Normals, "_BumpMap", "_NORMALMAP"),
        (Emission, PictureUse.Colors, "_EmissionMap", null),
        (Occlusion, PictureUse.Surface, "_OcclusionMap", "_OCCLUSIONMAP"),
    ];

    private readonly ModelMaterial? _material;
    private readonly Dictionary<string, Texture2D> _textures = [];

    /// <param name="material">Null for the one that the format prescribes where a piece names none.</param>
    internal ModelSurface(ModelSource source, ModelMaterial? material, ModelPictures pictures)
    {
        _material = material;
        foreach ((string name, PictureUse use, _, _) in IsUnlit ? Maps[..1] : Maps)
        {
            if (Channel(name) is not { Texture: { } texture } channel)
                continue;
            if (Coordinates is { } common && common != PictureCoordinates.Of(channel))
                source.LeaveOut("pictures with other coordinates than the first of their material");
            else if (pictures.Read(texture, use) is { } read)
                (_textures[name], Coordinates) = (read, PictureCoordinates.Of(channel));
        }
    }

    /// <summary>The shaders lay all pictures by the same coordinates. Null without pictures.</summary>
    internal PictureCoordinates? Coordinates { get; }

    internal bool NeedsTangents => _textures.ContainsKey(Normal);

    internal bool CutsOut => _material?.Alpha == AlphaMode.MASK;

    /// <summary>Some piece that it is for has colours in its vertices.</summary>
    internal bool HasVertexColors { get; set; }

    private bool IsUnlit => _material is { Unlit: true };

    internal static IEnumerable<(SharpGLTF.Schema2.Texture, PictureUse)> PicturesOf(ModelMaterial material) =>
        Maps.Select(map => (Texture: material.FindChannel(map.Channel)?.Texture!, map.Use)).Where(static each => each.Texture is not null);

    /// <summary>Main thread. Null in content without shaders: the model has its shape alone.</summary>
    internal Material? MakeMaterial()
    {
        if (Shader.Find(IsUnlit ? "Drovan/Unlit" : "Drovan/Lit") is not { } shader)
            return null;
        var made = new Material(shader) { Name = _material?.Name ?? "" };
        made.Color = Color.FromVector4(Channel(BaseColor)?.Color ?? Vector4.One).ToSrgb();
        foreach ((string name, _, string property, string? keyword) in Maps)
        {
            if (!_textures.TryGetValue(name, out Texture2D? texture))
                continue;
            made.SetTexture(property, texture);
            if (keyword is not null)
                made.EnableKeyword(keyword);
        }
        if (!IsUnlit)
            SetLighting(made);
        SetAlpha(made);
        if (_material is { DoubleSided: true })
            made.SetFloat("_Cull", (int)CullMode.Off);
        return made;
    }

    private void SetLighting(Material made)
    {
        // Factors mostly stand at 1 where a picture has the values: without it they would make all metal, or let all glow.
        made.SetFloat("_Metallic", LacksPicture(Metal) ? 0 : Factor(Metal, "MetallicFactor"));
        float smoothness = 1 - Factor(Metal, "RoughnessFactor");
        made.SetFloat("_Smoothness", _textures.ContainsKey(Metal) ? 1 : smoothness);
        made.SetFloat("_LeastSmoothness", smoothness);
        made.SetFloat("_BumpScale", Factor(Normal, "NormalScale"));
        made.SetFloat("_OcclusionStrength", Factor(Occlusion, "OcclusionStrength"));
        Vector3 glow = (Channel(Emission)?.Color ?? default).AsVector3() * Factor(Emission, "EmissiveStrength");
        if (glow != Vector3.Zero && !LacksPicture(Emission))
        {
            made.SetColor("_EmissionColor", Color.FromVector4(new Vector4(glow, 1)).ToSrgb());
            made.EnableKeyword("_EMISSION");
        }
        if (HasVertexColors)
            made.EnableKeyword("_VERTEX_COLORS");
    }

    private void SetAlpha(Material made)
    {
        if (CutsOut)
        {
            made.SetFloat("_Cutoff", _material!.AlphaCutoff);
            made.EnableKeyword("_ALPHATEST_ON");
        }
        else if (_material?.Alpha == AlphaMode.BLEND)
        {
            made.SetFloat("_SrcBlend", (int)BlendFactor.SrcAlpha);
            made.SetFloat("_DstBlend", (int)BlendFactor.OneMinusSrcAlpha);
            made.SetFloat("_ZWrite", 0);
            made.EnableKeyword("_SURFACE_TYPE_TRANSPARENT");
            made.EnableKeyword("_CUT_OUT_SHADOW");
            made.RenderQueue = RenderQueue.Transparent;
        }
    }

    private MaterialChannel? Channel(string name) => _material?.FindChannel(name);

    private bool LacksPicture(string channel) => Channel(channel)?.Texture is not null && !_textures.ContainsKey(channel);

    /// <summary>Every factor that a file does not give is 1.</summary>
    private float Factor(string channel, string name) => Channel(channel)?.GetFactor(name) ?? 1;
}
