/*
 * Binds light cookies for the shaders, camera by camera. Setup binds the main light's cookie
 * directly; for the other lamps it filters the visible lights, has the atlas half of the class
 * place their cookies, and uploads matrices, rectangles and enable bits by shader slot. It then
 * sets the keyword if either part produced something. GetLightCookieShaderDataIndex answers from
 * the map that the latest Setup left, so it has to be asked after Setup for the same camera. The
 * atlas and shader data live until Dispose.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Hands the pictures that lights throw to the shaders: the main light's as it is, those of spot and point lights in one
/// atlas. A renderer that supports cookies owns one.
/// </summary>
public sealed partial class LightCookieManager(LightCookieManager.Settings settings) : IDisposable
{
    private const string SampleName = "Light Cookies";

    /// <summary>Half an hour at 60 frames a second.</summary>
    private const int FramesBetweenWarnings = 108000;

    /// <summary>
    /// The box is one unit wide and high because GetLightUVScaleOffset has already divided by the
    /// cookie's size.
    /// </summary>
    private static readonly Matrix4x4 s_DirLightProj = Projections.Orthographic(1, 1, -0.5f, 0.5f);

    /// <summary>
    /// Settings is a struct, so this is a copy: later changes to the owner's value do not arrive
    /// here.
    /// </summary>
    private readonly Settings m_Settings = settings;
    /// <summary>
    /// Scratch arrays that are used again by the next Setup; their content means nothing between
    /// calls.
    /// </summary>
    private readonly WorkMemory m_WorkMem = new();

    // Made for the first lamp with a cookie.
    private Texture2DAtlas? m_AdditionalLightsCookieAtlas;
    private LightCookieShaderData? m_AdditionalLightsCookieShaderData;
    /// <summary>
    /// Empty until the first lamp with a cookie, so that GetLightCookieShaderDataIndex gives -1 for
    /// any index before that.
    /// </summary>
    private int[] m_VisibleLightIndexToShaderDataIndex = [];

    private int m_PrevWarnFrame = -1;

    public struct AtlasSettings
    {
        public Vector2Int resolution;
        public GraphicsFormat format;
        public bool useMips;

        /// <summary>
        /// Looks at each edge by itself, so 1024 x 512 passes although it is not square.
        /// </summary>
        public readonly bool isPow2 => BitOperations.IsPow2(resolution.X) && BitOperations.IsPow2(resolution.Y);

        public readonly bool isSquare => resolution.X == resolution.Y;
    }

    public struct Settings
    {
        public AtlasSettings atlas;
        public int maxAdditionalLights;

        /// <summary>The edge of a cube cookie's square, in edges of its faces.</summary>
        public float cubeOctahedralSizeScale;

        /// <summary>
        /// Leaves useMips false, so InitAdditionalLights makes the plain atlas even though 1024 x
        /// 1024 is a power of two.
        /// </summary>
        public static Settings Create() => new()
        {
            atlas = new AtlasSettings { resolution = new Vector2Int(1024, 1024), format = GraphicsFormat.Rgba8Srgb },
            maxAdditionalLights = DrawCameraData.MaxAdditionalLights,
            cubeOctahedralSizeScale = 2.5f,
        };
    }

    public bool IsKeywordLightCookieEnabled { get; set; }

    /// <summary>
    /// InitAdditionalLights makes both and Dispose drops both, so one without the other counts as
    /// not ready.
    /// </summary>
    public bool isInitialized() => m_AdditionalLightsCookieAtlas is not null && m_AdditionalLightsCookieShaderData is not null;

    /// <summary>The slot of a visible light that has a cookie in the atlas, else -1.</summary>
    public int GetLightCookieShaderDataIndex(int visibleLightIndex) =>
        (uint)visibleLightIndex < (uint)m_VisibleLightIndexToShaderDataIndex.Length ? m_VisibleLightIndexToShaderDataIndex[visibleLightIndex] : -1;

    /// <summary>Once for each camera.</summary>
    public void Setup(CommandBufferEx cmd, ref LightData lightData)
    {
        cmd.BeginSample(SampleName);
        // A negative index means that there is no main light. SetupMainLight is then not called,
        // and its globals keep their values.
        bool main = lightData.mainLightIndex >= 0 && SetupMainLight(cmd, lightData.visibleLights[lightData.mainLightIndex]);
        bool additional = lightData.additionalLightsCount > 0 && SetupAdditionalLights(cmd, lightData);
        // Nothing was placed for this camera, but an earlier one may have left data. Without this
        // step the map would still give slots for lights of that camera.
        if (!additional && m_AdditionalLightsCookieShaderData is { isUploaded: true } uploaded)
        {
            m_VisibleLightIndexToShaderDataIndex.AsSpan().Fill(-1);
            uploaded.Clear(cmd);
        }
        // The keyword covers both kinds of cookie; with only one kind present, the neutral values
        // or cleared data of the other have to keep it without effect.
        IsKeywordLightCookieEnabled = main || additional;
        cmd.SetKeyword(ShaderKeywordStrings.LightCookies, IsKeywordLightCookieEnabled);
        cmd.EndSample(SampleName);
    }

    public void Dispose()
    {
        // The fields become null, so a second call does nothing and isInitialized turns false.
        m_AdditionalLightsCookieAtlas?.Release();
        m_AdditionalLightsCookieAtlas = null;
        m_AdditionalLightsCookieShaderData?.Dispose();
        m_AdditionalLightsCookieShaderData = null;
    }

    /// <summary>
    /// The first match wins: alpha-only, then red-only, and anything else counts as RGB, as the
    /// default atlas format Rgba8Srgb does.
    /// </summary>
    private static LightCookieShaderFormat GetLightCookieShaderFormat(GraphicsFormat cookieFormat) =>
        cookieFormat == GraphicsFormat.A8UNorm ? LightCookieShaderFormat.Alpha
        : cookieFormat.IsRedOnly() ? LightCookieShaderFormat.Red
        : LightCookieShaderFormat.RGB;

    /// <summary>The light's cookie size is its edge in the world.</summary>
    private static Matrix4x4 GetLightUVScaleOffset(DrovanAdditionalLightData additionalLightData) =>
        Matrix4x4.CreateTranslation(new Vector3(-additionalLightData.lightCookieOffset, 0))
        * Matrix4x4.CreateScale(new Vector3(Vector2.One / additionalLightData.lightCookieSize, 1));

    private static bool SetupMainLight(CommandBufferEx cmd, in VisibleLight visibleMainLight)
    {
        Light? light = visibleMainLight.Light;
        if (light == null || light.Cookie == null)
        {
            // White, identity and None replace what a camera before this one may have bound.
            BindMainLightCookie(cmd, Texture2D.White, Matrix4x4.Identity, LightCookieShaderFormat.None);
            return false;
        }
        // A light without the extra component keeps a cookie one unit wide and centred. With it,
        // the offset is subtracted before the division: size 10 and offset 2 take x = 7 to (7 - 2)
        // / 10 = 0.5.
        Matrix4x4 uvTransform = light.GameObject.TryGetComponent(out DrovanAdditionalLightData? data) ? GetLightUVScaleOffset(data) : Matrix4x4.Identity;
        // Matrices apply from left to right here: world to light space, then offset and size, then
        // projection. Another order would measure the offset in other units.
        Matrix4x4 worldToLight = RendererUtils.Inverse(visibleMainLight.LocalToWorld) * uvTransform * s_DirLightProj;
        BindMainLightCookie(cmd, light.Cookie, worldToLight, GetLightCookieShaderFormat(light.Cookie.GraphicsFormat));
        return true;
    }

    private static void BindMainLightCookie(CommandBufferEx cmd, Texture cookie, in Matrix4x4 worldToLight, LightCookieShaderFormat format)
    {
        cmd.SetGlobalTexture(ShaderProperty.mainLightTexture, cookie);
        cmd.SetGlobalMatrix(ShaderProperty.mainLightWorldToLight, worldToLight);
        cmd.SetGlobalFloat(ShaderProperty.mainLightCookieTextureFormat, (float)format);
    }

    private bool SetupAdditionalLights(CommandBufferEx cmd, in LightData lightData)
    {
        // No more room than there are visible lights is asked for, and no more than the settings
        // allow.
        m_WorkMem.Resize(Math.Min(m_Settings.maxAdditionalLights, lightData.visibleLights.Length));
        int wanted = FilterAndValidateAdditionalLights(lightData, m_WorkMem.lightMappings);
        // Leaves before the atlas is made, so a scene without such lamps does not pay for its
        // memory. White is bound in its place.
        if (wanted == 0)
        {
            cmd.SetGlobalTexture(ShaderProperty.additionalLightsCookieAtlasTexture, Texture2D.White);
            return false;
        }
        if (!isInitialized())
            InitAdditionalLights(wanted);
        // Limits the sort to the entries that were just written; the array behind it can be longer
        // and hold old ones.
        var mappings = new WorkSlice<LightCookieMapping>(m_WorkMem.lightMappings, wanted);
        // Sorts the mappings in place, so that rectangle i belongs to mapping i afterwards.
        // UploadAdditionalLights relies on this pairing.
        int placed = UpdateAdditionalLightsAtlas(cmd, mappings, m_WorkMem.uvRects);
        UploadAdditionalLights(cmd, lightData, mappings, new WorkSlice<Vector4>(m_WorkMem.uvRects, placed));
        // When not even one cookie fitted, the result is false and Setup clears the shader data.
        return placed > 0;
    }

    /// <summary>Lists the lamps with cookies; the list's last place stays empty.</summary>
    private int FilterAndValidateAdditionalLights(in LightData lightData, LightCookieMapping[] validLightMappings)
    {
        ReadOnlySpan<VisibleLight> lights = lightData.visibleLights;
        int capacity = validLightMappings.Length;
        int count = 0;
        for (int i = 0; i < lights.Length; i++)
        {
            Light? light = lights[i].Light;
            // The main light has its own binding, and lights without a cookie must not use up
            // places in the list.
            if (i == lightData.mainLightIndex || light == null || light.Cookie == null)
                continue;
            if (lights[i].LightType is not (LightType.Spot or LightType.Point))
            {
                Log.Warning($"Additional {lights[i].LightType} light called '{light.Name}' has a light cookie which will not be visible.", light);
                continue;
            }
            // The slot is the lamp's index in the shader arrays and differs from its place in this
            // list, which the sort changes later.
            int slot = lightData.SlotOf(i);
            // With a capacity of 8, slots 0 to 7 are accepted and at most 7 lamps are listed. The
            // first lamp that fails ends the search, and those after it are not looked at.
            if (slot < capacity && count + 1 < capacity)
            {
                validLightMappings[count++] = new LightCookieMapping((ushort)i, (ushort)slot, light);
                continue;
            }
            // The list can also end early while the visible lights are within the setting; that
            // case gives no warning.
            if (lights.Length > m_Settings.maxAdditionalLights && Time.FrameCount - m_PrevWarnFrame > FramesBetweenWarnings)
            {
                m_PrevWarnFrame = Time.FrameCount;
                Log.Warning($"Max light cookies ({capacity}) reached. Some visible lights ({lights.Length - i - 1}) might skip light cookie rendering.");
            }
            break;
        }
        return count;
    }

    private void UploadAdditionalLights(
        CommandBufferEx cmd, in LightData lightData, WorkSlice<LightCookieMapping> validLightMappings, WorkSlice<Vector4> validUvRects)
    {
        RenderTexture atlas = m_AdditionalLightsCookieAtlas!.AtlasTexture;
        cmd.SetGlobalTexture(ShaderProperty.additionalLightsCookieAtlasTexture, atlas);
        // The format is the atlas's and not that of the single cookies, because the shaders read
        // the copies.
        cmd.SetGlobalFloat(ShaderProperty.additionalLightsCookieAtlasTextureFormat, (float)GetLightCookieShaderFormat(atlas.GraphicsFormat));
        // Indexed by visible light and not by slot, so it has to cover all visible lights. It
        // grows here and does not shrink.
        if (m_VisibleLightIndexToShaderDataIndex.Length < lightData.visibleLights.Length)
            m_VisibleLightIndexToShaderDataIndex = new int[lightData.visibleLights.Length];
        // Marks all lights as having no cookie; the loop below then enters only those with a
        // rectangle.
        m_VisibleLightIndexToShaderDataIndex.AsSpan().Fill(-1);

        LightCookieShaderData data = m_AdditionalLightsCookieShaderData!;
        data.Resize(Math.Max(m_Settings.maxAdditionalLights, validLightMappings.capacity));
        // Light types and matrices of unused slots are not cleared here, so the enable bits have
        // to tell which slots are filled.
        Array.Clear(data.atlasUVRects);
        ShaderBitArray enabled = data.cookieEnableBits;
        enabled.Clear();
        // Runs over the rectangles and not the mappings: lamps whose cookies found no room keep -1
        // and a cleared enable bit.
        for (int i = 0; i < validUvRects.length; i++)
        {
            (ushort visibleIndex, ushort slot, _) = validLightMappings[i];
            ref readonly VisibleLight lamp = ref lightData.visibleLights[visibleIndex];
            m_VisibleLightIndexToShaderDataIndex[visibleIndex] = slot;
            data.lightTypes[slot] = (float)lamp.LightType;
            // Final for a point lamp, which needs only its own space; a spot lamp gets its
            // projection on top.
            data.worldToLights[slot] = RendererUtils.Inverse(lamp.LocalToWorld);
            data.atlasUVRects[slot] = validUvRects[i];
            enabled[slot] = true;

            // A lamp shines along positive z, and projections look the other way.
            if (lamp.LightType == LightType.Spot)
                data.worldToLights[slot] *= Matrix4x4.CreateScale(1, 1, -1) * Projections.Perspective(lamp.SpotAngle, 1, 0.001f, lamp.Range);
        }
        // Has to come last, after the arrays and the bits are complete.
        data.Upload(cmd);
    }

    /// <summary>
    /// The ids are looked up once, when the class is first used. The names must match the shaders'
    /// spelling, or the values set under them reach nothing.
    /// </summary>
    internal static class ShaderProperty
    {
        internal static readonly int mainLightTexture = PropertyID.PropertyToID("_MainLightCookieTexture");
        internal static readonly int mainLightWorldToLight = PropertyID.PropertyToID("_MainLightWorldToLight");
        internal static readonly int mainLightCookieTextureFormat = PropertyID.PropertyToID("_MainLightCookieTextureFormat");
        internal static readonly int additionalLightsCookieAtlasTexture = PropertyID.PropertyToID("_AdditionalLightsCookieAtlasTexture");
        internal static readonly int additionalLightsCookieAtlasTextureFormat = PropertyID.PropertyToID("_AdditionalLightsCookieAtlasTextureFormat");
        internal static readonly int additionalLightsCookieEnableBits = PropertyID.PropertyToID("_AdditionalLightsCookieEnableBits");
        internal static readonly int additionalLightsCookieAtlasUVRects = PropertyID.PropertyToID("_AdditionalLightsCookieAtlasUVRects");
        internal static readonly int additionalLightsWorldToLights = PropertyID.PropertyToID("_AdditionalLightsWorldToLights");
        internal static readonly int additionalLightsLightTypes = PropertyID.PropertyToID("_AdditionalLightsLightTypes");
        internal static readonly int additionalLightsCookieAtlasUVRectBuffer = PropertyID.PropertyToID("_AdditionalLightsCookieAtlasUVRectBuffer");
        internal static readonly int additionalLightsWorldToLightBuffer = PropertyID.PropertyToID("_AdditionalLightsWorldToLightBuffer");
        internal static readonly int additionalLightsLightTypeBuffer = PropertyID.PropertyToID("_AdditionalLightsLightTypeBuffer");
    }
}
