// All effects that work pixel by pixel, in the order of a camera: lens, glow, vignette, grading, film.
@shader Drovan/Uber
@keywords _DISTORTION _CHROMATIC_ABERRATION _UBER_FXAA_LOW _UBER_FXAA_HIGH _POINT_SAMPLING
@keywords _DKBLOOM _BLOOM_LQ _LENS_DIRT _VIGNETTE _FILM_GRAIN _LINEAR_TO_SRGB_CONVERSION
@keywords _HDR_GRADING _SAMPLE_COLOR_LOOKUP _USER_LUT _TONEMAP_OPTIMIZED_ACES _TONEMAP_ACES _TONEMAP_NEUTRAL

@pass Uber
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "Pipeline/encoding.glsl"
#include "Pipeline/fxaa.glsl"
#include "table.glsl"
#include "tonemapping.glsl"

uniform sampler2D _SourceTex;
uniform float _SourceTex_dynamicScale;
uniform vec4 _Distortion_Params1; // centre from -1 to 1, share across and up
uniform vec4 _Distortion_Params2; // angle (its reciprocal for a pinch), twice the tangent of half the angle, 1 / scale, percent
uniform float _Chroma_Params;
uniform sampler2D _Bloom_Texture;
uniform float _Bloom_Texture_dynamicScale;
uniform vec4 _Bloom_Params;       // intensity, tint
uniform float _Bloom_RGBM;
uniform sampler2D _LensDirt_Texture;
uniform vec4 _LensDirt_Params;    // scale and offset
uniform float _LensDirt_Intensity;
uniform vec4 _Vignette_Params1;   // colour in sRGB, width by height
uniform vec4 _Vignette_Params2;   // centre, intensity, smoothness
uniform sampler2D _InternalLut;
uniform vec4 _Lut_Params;         // the table's sizes, exposure
uniform sampler2D _UserLut;
uniform vec4 _UserLut_Params;     // the table's sizes, contribution
uniform sampler2D _Grain_Texture;
uniform vec4 _Grain_Params;       // intensity, response
uniform vec4 _Grain_TilingParams; // scale and offset
layout(location = 0) out vec4 color;

vec2 throughLens(vec2 place)
{
#ifdef _DISTORTION
    place = (place - 0.5) * _Distortion_Params2.z + 0.5;
    vec2 outwards = _Distortion_Params1.zw * (place - 0.5 - 0.5 * _Distortion_Params1.xy);
    float radius = max(length(outwards), 0.00001);
    float bent = _Distortion_Params2.w > 0.0
        ? tan(min(radius * _Distortion_Params2.x, 1.55)) / _Distortion_Params2.y
        : atan(radius * _Distortion_Params2.y) * _Distortion_Params2.x;
    place += outwards * (bent / radius - 1.0);
#endif
    return place;
}

vec4 readPicture(vec2 place)
{
#if defined(_UBER_FXAA_HIGH)
    vec4 c = smoothEdges(_SourceTex, _SourceTex_dynamicScale, place, true);
#elif defined(_UBER_FXAA_LOW)
    vec4 c = smoothEdges(_SourceTex, _SourceTex_dynamicScale, place, false);
#else
    vec4 c = pixelNear(_SourceTex, _SourceTex_dynamicScale, place, 0, 0);
#endif
#ifdef _CHROMATIC_ABERRATION
    vec2 outwards = place * 2.0 - 1.0;
    vec2 apart = outwards * (dot(outwards, outwards) * _Chroma_Params / 3.0);
    c.r = readUsed(_SourceTex, _SourceTex_dynamicScale, place + apart).r;
    c.b = readUsed(_SourceTex, _SourceTex_dynamicScale, place - apart).b;
#endif
    return c;
}

vec3 withGlow(vec3 c, vec2 place)
{
#if defined(_DKBLOOM) || defined(_BLOOM_LQ)
    vec4 stored = readUsed(_Bloom_Texture, _Bloom_Texture_dynamicScale, place);
#ifdef _BLOOM_LQ
    stored.rgb = _Bloom_RGBM > 0.5 ? fromRgbm(stored) : stored.rgb;
#endif
    vec3 glow = stored.rgb * _Bloom_Params.x;
    c += glow * _Bloom_Params.yzw;
#ifdef _LENS_DIRT
    c += glow * texture(_LensDirt_Texture, uv * _LensDirt_Params.xy + _LensDirt_Params.zw).rgb * _LensDirt_Intensity;
#endif
#endif
    return c;
}

vec3 withVignette(vec3 c, vec2 place)
{
#ifdef _VIGNETTE
    vec2 outwards = (place - _Vignette_Params2.xy) * vec2(_Vignette_Params1.w, 1.0) * _Vignette_Params2.z;
    float clear = pow(clamp(1.0 - dot(outwards, outwards), 1e-10, 1.0), _Vignette_Params2.w);
    c *= mix(_Vignette_Params1.rgb * _Vignette_Params1.rgb, vec3(1.0), clear);
#endif
    return c;
}

vec3 throughUserTable(vec3 c)
{
#ifdef _USER_LUT
    vec3 encoded = toSrgb(c);
    c = fromSrgb(mix(encoded, lookUp(_UserLut, _UserLut_Params.xyz, encoded), _UserLut_Params.w));
#endif
    return c;
}

vec3 graded(vec3 c)
{
#if defined(_HDR_GRADING)
    c = fromHighRangeTable(lookUp(_InternalLut, _Lut_Params.xyz, toHighRangeTable(c * _Lut_Params.w)));
    return throughUserTable(c);
#elif defined(_SAMPLE_COLOR_LOOKUP)
    c = throughUserTable(tonemap(c * _Lut_Params.w));
    return fromLowRangeTable(lookUp(_InternalLut, _Lut_Params.xyz, toLowRangeTable(c)));
#else
    return throughUserTable(tonemap(c));
#endif
}

vec3 withGrain(vec3 c)
{
#ifdef _FILM_GRAIN
    float grain = textureLod(_Grain_Texture, fract(uv * _Grain_TilingParams.xy + _Grain_TilingParams.zw), 0.0).a * 2.0 - 1.0;
    float dark = 1.0 - _Grain_Params.y * sqrt(clamp(luminance(c), 0.0, 1.0));
    c *= max(1.0 + grain * _Grain_Params.x * dark, 0.0);
#endif
    return c;
}

void main()
{
    vec2 place = throughLens(uv);
    vec4 picture = readPicture(place);
    vec3 c = withVignette(withGlow(fromProject(picture.rgb), place), place);
    color = forTarget(vec4(toProject(withGrain(graded(c))), picture.a));
}
