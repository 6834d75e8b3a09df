// All steps of colour grading, for the shaders that fill the table.
#include "table.glsl"

uniform vec4 _Lut_Params; // steps, half a texel across and up, steps / (steps - 1)
uniform vec4 _ColorBalance, _ColorFilter, _HueSatCon;
uniform vec4 _ChannelMixerRed, _ChannelMixerGreen, _ChannelMixerBlue;
uniform vec4 _Lift, _Gamma, _Gain;
uniform vec4 _Shadows, _Midtones, _Highlights, _ShaHiLimits;
uniform vec4 _SplitShadows, _SplitHighlights;
uniform sampler2D _CurveMaster, _CurveRed, _CurveGreen, _CurveBlue;
uniform sampler2D _CurveHueVsHue, _CurveHueVsSat, _CurveLumVsSat, _CurveSatVsSat;
layout(location = 0) out vec4 color;

const float MIDDLE_GREY = 0.18;
const float GAMMA = 2.2;

// From colours to what the eye's three kinds of cones feel.
const mat3 TO_CONES = mat3(0.3904, 0.0709, 0.0231, 0.5499, 0.9631, 0.1280, 0.0089, 0.0014, 0.9362);

// The coded colour that this texel of the table stands for.
vec3 tableEntry()
{
    vec2 texel = floor(gl_FragCoord.xy);
    float square = floor((texel.x + 0.5) / _Lut_Params.x);
    return vec3(texel.x - square * _Lut_Params.x, texel.y, square) / (_Lut_Params.x - 1.0);
}

vec3 raise(vec3 c, vec3 power) { return pow(max(c, 1e-10), power); }

float curve(sampler2D baked, float x)
{
    float width = float(textureSize(baked, 0).x);
    return textureLod(baked, vec2((clamp(x, 0.0, 1.0) * (width - 1.0) + 0.5) / width, 0.5), 0.0).r;
}

// Moves middle tones towards a colour, of which grey changes nothing; black and white stay.
vec3 toned(vec3 c, vec3 tone)
{
    vec3 shown = min(c, 1.0);
    return c + (2.0 * tone - 1.0) * shown * (1.0 - shown);
}

vec3 splitToning(vec3 c)
{
    c = raise(c, vec3(1.0 / GAMMA));
    float bright = clamp(luminance(min(c, 1.0)) + _SplitShadows.w, 0.0, 1.0);
    c = toned(c, mix(_SplitShadows.rgb, vec3(0.5), bright));
    return raise(toned(c, mix(vec3(0.5), _SplitHighlights.rgb, bright)), vec3(GAMMA));
}

float ramp(float from, float to, float x) { return smoothstep(from, max(to, from + 0.0001), x); }

vec3 threeRanges(vec3 c)
{
    float dark = 1.0 - ramp(_ShaHiLimits.x, _ShaHiLimits.y, luminance(c));
    float bright = ramp(_ShaHiLimits.z, _ShaHiLimits.w, luminance(c));
    return c * (_Shadows.rgb * dark + _Midtones.rgb * (1.0 - dark - bright) + _Highlights.rgb * bright);
}

// From 0 to 1: red, green, blue and red again.
float hueOf(vec3 c, float top, float span)
{
    vec3 sixths = vec3(c.g - c.b, c.b - c.r, c.r - c.g) / max(span, 1e-10) + vec3(0.0, 2.0, 4.0);
    return fract((top == c.r ? sixths.r : top == c.g ? sixths.g : sixths.b) / 6.0);
}

vec3 hueAndSaturation(vec3 c)
{
    float top = largest(c), span = top + largest(-c);
    float hue = hueOf(c, top, span);
    float saturation = _HueSatCon.y * 8.0
        * curve(_CurveHueVsSat, hue) * curve(_CurveSatVsSat, span / max(top, 1e-10)) * curve(_CurveLumVsSat, luminance(c));
    hue = fract(hue + _HueSatCon.x);
    hue += curve(_CurveHueVsHue, hue) - 0.5;
    vec3 pure = clamp(abs(fract(hue + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    c = top - span + span * pure;
    return mix(vec3(luminance(c)), c, saturation);
}

// Over brightness as it is seen. What is brighter than white goes on from the curve's end.
vec3 channelCurves(vec3 c)
{
    c = raise(c, vec3(1.0 / GAMMA));
    vec3 curved = vec3(
        curve(_CurveRed, curve(_CurveMaster, c.r)), curve(_CurveGreen, curve(_CurveMaster, c.g)), curve(_CurveBlue, curve(_CurveMaster, c.b)));
    return raise(curved * max(c, 1.0), vec3(GAMMA));
}

vec3 grade(vec3 c)
{
    c = inverse(TO_CONES) * (TO_CONES * c * _ColorBalance.rgb);
    c = MIDDLE_GREY * raise(c / MIDDLE_GREY, vec3(_HueSatCon.z));
    c = splitToning(c * _ColorFilter.rgb);
    c = max(vec3(dot(c, _ChannelMixerRed.rgb), dot(c, _ChannelMixerGreen.rgb), dot(c, _ChannelMixerBlue.rgb)), 0.0);
    c = threeRanges(c);
    c = min(raise(c * _Gain.rgb + _Lift.rgb, _Gamma.rgb), 65000.0);
    return channelCurves(hueAndSaturation(c));
}
