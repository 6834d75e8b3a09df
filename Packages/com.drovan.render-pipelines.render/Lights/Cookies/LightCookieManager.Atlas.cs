/*
 * Finds the lamps' cookies places in one shared atlas and turns each place into a scale and offset
 * for the shaders. UpdateAdditionalLightsAtlas sorts the lamps, estimates a divisor from the
 * pixels requested and has FetchUVRects place or refresh the cookies in turn. When one finds no
 * room, the atlas is emptied and all are tried again, later with a larger divisor. Atlas and
 * divisor persist between calls, and InitAdditionalLights must have run first.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The atlas keeps its cookies from frame to frame. When they do not fit, all are made smaller by one divisor.</summary>
public sealed partial class LightCookieManager
{
    /// <summary>Beyond it cookies are left out.</summary>
    private const int k_MaxCookieSizeDivisor = 16;

    /// <summary>
    /// Fetch raises shorter edges to this: 32 pixels at divisor 16 would be 2 and become 4.
    /// </summary>
    private const int SmallestCookieEdge = 4;
    private const int MipPadding = 4;

    /// <summary>
    /// May change only together with ResetAllocator. Fetch computes a cookie's size from it even
    /// when the cookie is cached, so a cookie placed under another divisor would get a wrong
    /// border.
    /// </summary>
    private int m_CookieSizeDivisor = 1;

    /// <summary>The sizes that last made the divisor grow. Any others may fit without.</summary>
    private int m_PrevCookieSizes;

    /// <param name="sizes">Differs with the cookies' sizes.</param>
    private static uint ComputeCookieRequestPixelCount(WorkSlice<LightCookieMapping> validLightMappings, out int sizes)
    {
        long pixels = 0;
        var all = default(HashCode);
        for (int i = 0; i < validLightMappings.length; i++)
        {
            Texture cookie = validLightMappings[i].Cookie;
            // Lamps that share a cookie share its place, so it counts once. This sees only
            // neighbours in the list and therefore needs the sorted order.
            if (i > 0 && cookie == validLightMappings[i - 1].Cookie)
                continue;
            pixels += validLightMappings[i].PixelCount;
            all.Add((cookie.Width, cookie.Height, cookie.Dimension));
        }
        sizes = all.ToHashCode();
        // Stops at the largest uint; wrapping around would make a huge request look small.
        return uint.CreateSaturating(pixels);
    }

    /// <summary>
    /// Dividing both edges by n divides the area by n * n, hence the root. A request of 2.5 atlases
    /// gives 1.58, rounded up to 2; one of 0.3 gives 1, the least divisor.
    /// </summary>
    private static int ApproximateCookieSizeDivisor(float requestAtlasRatio) => (int)MathF.Max(MathF.Ceiling(MathF.Sqrt(requestAtlasRatio)), 1);

    /// <summary>
    /// An amount of 0.5 takes half a texel off each side: a cookie 256 wide is passed on as 255
    /// with a padding of 1.
    /// </summary>
    private static Vector4 ShrinkUVRect(Vector4 uvScaleOffset, float amountPixels, Vector2 cookieSize) =>
        Texture2DAtlas.GetPayloadScaleOffset(cookieSize - new Vector2(2 * amountPixels), new Vector2(2 * amountPixels), uvScaleOffset);

    private void InitAdditionalLights(int size)
    {
        const string name = "Light Cookie Atlas";
        AtlasSettings atlas = m_Settings.atlas;
        m_AdditionalLightsCookieAtlas = atlas is { useMips: true, isPow2: true }
            ? new PowerOfTwoTextureAtlas(atlas.resolution.X, MipPadding, atlas.format, FilterMode.Bilinear, name + " With Mips")
            : new Texture2DAtlas(atlas.resolution.X, atlas.resolution.Y, atlas.format, FilterMode.Bilinear, name);
        m_AdditionalLightsCookieShaderData = new LightCookieShaderData(size, useStructuredBuffer: false);
        // New entries are 0, which is a valid slot, so UploadAdditionalLights fills them with -1
        // before it enters the lamps.
        m_VisibleLightIndexToShaderDataIndex = new int[m_Settings.maxAdditionalLights + 1];
        m_CookieSizeDivisor = 1;
    }

    /// <summary>Sorts the lamps, and gives how many of the first ones have a rectangle.</summary>
    private int UpdateAdditionalLightsAtlas(CommandBufferEx cmd, WorkSlice<LightCookieMapping> validLightMappings, Vector4[] textureAtlasUVRects)
    {
        Texture2DAtlas atlas = m_AdditionalLightsCookieAtlas!;
        validLightMappings.Sort(LightCookieMapping.s_CompareByCookieSize);
        uint requested = ComputeCookieRequestPixelCount(validLightMappings, out int sizes);
        int estimate = ApproximateCookieSizeDivisor((float)requested / (atlas.AtlasTexture.Width * atlas.AtlasTexture.Height));
        // Cookies may grow again only when the estimate allows it and the sizes are not those that
        // last forced the divisor up. Without the second test, a set that is estimated at 1 but
        // fits only at 2 would empty the atlas on each call.
        bool isEmptied = estimate < m_CookieSizeDivisor && sizes != m_PrevCookieSizes;
        if (isEmptied)
        {
            atlas.ResetAllocator();
            m_CookieSizeDivisor = estimate;
        }
        // With divisor 1 and estimate 2, a first failure empties the atlas and tries 1 again; a
        // second failure on the empty atlas raises the divisor to 2 and notes the sizes. Each
        // restart writes the rectangles from index 0, since emptying makes the earlier ones
        // invalid.
        while (true)
        {
            int count = FetchUVRects(cmd, validLightMappings, textureAtlasUVRects, m_CookieSizeDivisor);
            if (count == validLightMappings.length)
                return count;
            // Tested before the atlas is emptied, so the rectangles counted so far stay valid for
            // the caller.
            if (isEmptied && m_CookieSizeDivisor > k_MaxCookieSizeDivisor)
            {
                Log.Warning("Light cookies atlas is extremely full! Some of the light cookies were discarded. "
                    + "Increase light cookie atlas space or reduce the amount of unique light cookies.");
                return count;
            }

            // Cookies that nobody shows any more may have taken the room.
            atlas.ResetAllocator();
            if (isEmptied)
            {
                m_CookieSizeDivisor = Math.Max(m_CookieSizeDivisor + 1, estimate);
                m_PrevCookieSizes = sizes;
            }
            isEmptied = true;
        }
    }

    /// <summary>Stops at the first cookie that does not fit, and gives how many have a rectangle.</summary>
    private int FetchUVRects(CommandBufferEx cmd, WorkSlice<LightCookieMapping> validLightMappings, Vector4[] textureAtlasUVRects, int cookieSizeDivisor)
    {
        for (int i = 0; i < validLightMappings.length; i++)
        {
            Texture cookie = validLightMappings[i].Cookie;
            Vector4 region = cookie.Dimension == TextureDimension.Cube
                ? FetchCube(cmd, cookie, cookieSizeDivisor)
                : Fetch2D(cmd, cookie, cookieSizeDivisor);
            // Zeros mean that there was no room. The test has to come before the flip, which would
            // turn W into 1 and hide the failure.
            if (region == Vector4.Zero)
                return i;
            // Mirrors the rectangle vertically: with scale 0.25 and offset 0.5 it covers 0.5 to
            // 0.75, and the new offset 0.25 makes it cover 0.25 to 0.5.
            if (!GraphicsCapabilities.Current.TextureOriginAtTop)
                region.W = 1 - region.W - region.Y;
            textureAtlasUVRects[i] = region;
        }
        return validLightMappings.length;
    }

    private Vector4 Fetch2D(CommandBufferEx cmd, Texture cookie, int cookieSizeDivisor) =>
        Fetch(cmd, cookie, cookie.Width / cookieSizeDivisor, cookie.Height / cookieSizeDivisor);

    private Vector4 FetchCube(CommandBufferEx cmd, Texture cookie, int cookieSizeDivisor)
    {
        int side = ComputeOctahedralCookieSize(cookie) / cookieSizeDivisor;
        return Fetch(cmd, cookie, side, side);
    }

    private Vector4 Fetch(CommandBufferEx cmd, Texture cookie, int width, int height)
    {
        Texture2DAtlas atlas = m_AdditionalLightsCookieAtlas!;
        (width, height) = (Math.Max(width, SmallestCookieEdge), Math.Max(height, SmallestCookieEdge));
        if (atlas.IsCached(out Vector4 region, cookie))
            cmd.UpdateTexture2DAtlas(atlas, cookie, ref region);
        else
            cmd.AllocateTexture2DAtlas(atlas, ref region, cookie, width, height);
        return AdjustUVRect(region, new Vector2(width, height));
    }

    private int ComputeOctahedralCookieSize(Texture cookie)
    {
        // With a scale of 2.5 and faces of 128, a power-of-two atlas drops the fraction and gives
        // 2 * 128 = 256; any other gives 320.
        int edge = Math.Max(cookie.Width, cookie.Height);
        return m_Settings.atlas.isPow2
            ? edge * (int)BitOperations.RoundUpToPowerOf2((uint)m_Settings.cubeOctahedralSizeScale)
            : (int)(m_Settings.cubeOctahedralSizeScale * edge + 0.5f);
    }

    /// <summary>Keeps filters from reaching the neighbours. A rectangle of zeros stays one.</summary>
    private Vector4 AdjustUVRect(Vector4 uvScaleOffset, Vector2 cookieSize)
    {
        if (!m_Settings.atlas.useMips)
            return ShrinkUVRect(uvScaleOffset, 0.5f, cookieSize);
        // The border doubles with each level: level 1 gives 2 << 1 = 4 texels, level 4 gives 32.
        int level = m_AdditionalLightsCookieAtlas is PowerOfTwoTextureAtlas padded ? padded.MipPadding : 1;
        return Texture2DAtlas.GetPayloadScaleOffset(cookieSize, new Vector2(2 << level), uvScaleOffset);
    }
}
