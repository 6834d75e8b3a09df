using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// A picture of the sky in all directions, for shiny things. Drawn when somebody asks and the sky has changed since.
/// </summary>
internal static class SkyReflection
{
    /// <summary>Of a face, in pixels. All six are drawn anew with each change of the sky, and no reflection shows finer detail.</summary>
    private const int ShortestSide = 16, LongestSide = 512;

    private static readonly int SunColor = Shader.PropertyToId("_MainLightColor");
    private static readonly CommandStream Commands = new();
    private static RenderTexture? _cube;
    private static Material? _sky;
    private static uint _valuesVersion;

    /// <summary>Null without a sky.</summary>
    internal static Texture? Get(Material? sky, int resolution)
    {
        if (sky == null)
            return null;
        resolution = Math.Clamp(resolution, ShortestSide, LongestSide);
        if (_cube == null || _cube.Width != resolution)
        {
            EngineObject.DestroyImmediate(_cube);
            _cube = Create(resolution);
            _sky = null;
        }
        if (!ReferenceEquals(_sky, sky) || _valuesVersion != sky.Values.Version || !_cube.IsCreated)
        {
            _sky = sky;
            _valuesVersion = sky.Values.Version;
            Draw(_cube);
        }
        return _cube;
    }

    private static RenderTexture Create(int resolution) => new(
        new RenderTextureDescriptor(resolution, resolution, GraphicsCapabilities.Current.GetFormat(DefaultFormat.HighRange), 0, 0)
        {
            Dimension = TextureDimension.Cube,
            UseMipMap = true,
        })
    {
        Name = "Sky reflection",
        HideFlags = HideFlags.HideAndDontSave,
        FilterMode = FilterMode.Trilinear,
    };

    private static void Draw(RenderTexture cube)
    {
        Commands.Clear();
        for (CubemapFace face = CubemapFace.PositiveX; face <= CubemapFace.NegativeZ; face++)
        {
            // Cube maps are seen from inside: their faces are mirrored.
            (Vector3 forward, Vector3 up) = CubeFaces.Directions(face);
            Matrix4x4 view = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Rotation.LookAlong(forward, up))) * Matrix4x4.CreateScale(-1, 1, -1);
            var target = new RenderTargetAttachment(new RenderTargetIdentifier(cube, 0, face), LoadAction.DontCare);
            Commands.Add(new SetRenderTarget(1, default), System.Runtime.InteropServices.MemoryMarshal.AsBytes([target]));
            Commands.Add(new SetViewProjection(view, Projections.Perspective(90, 1, 0.1f, 10)));
            Commands.Add(new DrawSky());
        }

        // Without the sun: its light is worked out by itself, and it moves while this picture stays.
        Vector4 sun = Shader.GetGlobalVector(SunColor);
        Shader.SetGlobalVector(SunColor, Vector4.Zero);
        GraphicsDevice.Current.Execute(Commands);
        Shader.SetGlobalVector(SunColor, sun);
        Commands.Clear();
    }
}
