// Mixes the new frame into the history. Old colours count only as far as the pixel's new neighbours make them likely.
// QUALITY, from 0: 1 gives edges the motion of what is in front, 2 looks at eight neighbours in place of four and finds what
// has moved without a known motion, 3 reads the history without blurring it, 4 filters the new frame to the pixel's middle.
#include "color.glsl"

uniform sampler2D _TaaSourceTex;
uniform float _TaaSourceTex_dynamicScale;
uniform sampler2D _TaaAccumulationTex;
uniform float _TaaAccumulationTex_dynamicScale;
uniform sampler2D _TaaMotionVectorTex;
uniform sampler2D _CameraDepthTexture;
uniform float _TaaFrameInfluence;
uniform float _TaaVarianceClampScale;
uniform float _TaaFilterWeights[10];
uniform int _TaaFrameIndex;
uniform vec4 _TaaJitter; // where in its pixels the new frame has looked, from their middles
layout(location = 0) out vec4 color;

const int NEIGHBOURHOOD = QUALITY >= 2 ? 9 : 5;
const ivec2 OFFSETS[9] = ivec2[](
    ivec2(0, 0), ivec2(0, 1), ivec2(1, 0), ivec2(-1, 0), ivec2(0, -1), ivec2(-1, 1), ivec2(1, -1), ivec2(1, 1), ivec2(-1, -1));

// Mixed as it is, one very bright sample would outshine all others and the edge would keep its steps.
vec3 toWorking(vec3 c)
{
    c = mix(vec3(0.0), min(c, 65000.0), greaterThan(c, vec3(0.0)));
#ifdef _TAA_USE_PERCEPTUAL_SPACE
    c /= 1.0 + largest(c);
#endif
    return toYCoCg(c);
}

vec3 fromWorking(vec3 c)
{
    c = max(fromYCoCg(c), 0.0);
#ifdef _TAA_USE_PERCEPTUAL_SPACE
    c /= max(1.0 - largest(c), 0.0001);
#endif
    return c;
}

ivec2 neighbour(int i)
{
    ivec2 last = ivec2(ceil(vec2(textureSize(_TaaSourceTex, 0)) * _TaaSourceTex_dynamicScale)) - 1;
    return clamp(ivec2(gl_FragCoord.xy) + OFFSETS[i], ivec2(0), last);
}

#if QUALITY >= 2
// How far the neighbourhood's mean has moved from what it was, seen through the same places in the pixels, as a share of the
// contrast then and now. Drivers that run both sides of a branch still leave out the turns of a loop.
float changeSince(vec2 before, vec3 mean, vec3 least, vec3 most)
{
    vec2 size = usedSize(vec2(textureSize(_TaaAccumulationTex, 0)), _TaaAccumulationTex_dynamicScale);
    vec2 place = before * size; // beyond the picture's rim lies nothing to compare with
    bool isWanted = largest(most - least) > 0.02 && place == clamp(place, vec2(1.0), size - 1.0);

    // A filter of the texture would mix before the colours are squeezed, and a bright edge at rest would seem to have moved.
    place += _TaaJitter.xy - 0.5;
    vec2 part = fract(place);
    vec4 across = vec4(1.0 - part.x, 1.0, 1.0, part.x) / 3.0, up = vec4(1.0 - part.y, 1.0, 1.0, part.y) / 3.0;
    vec3 change = mean;
    for (int i = 0; i < (isWanted ? 16 : 0); i++)
    {
        ivec2 pixel = ivec2(floor(place)) + ivec2(i & 3, i >> 2) - 1;
        vec3 c = toWorking(texelFetch(_TaaAccumulationTex, clamp(pixel, ivec2(0), ivec2(size) - 1), 0).rgb);
        change -= c * (across[i & 3] * up[i >> 2]);
        least = min(least, c);
        most = max(most, c);
    }
    return isWanted ? largest(abs(change)) / (largest(most - least) + 0.02) : 0.0;
}

// The new frame alone, with its edges smoothed; only where it is wanted.
vec3 smoothed(bool isWanted)
{
    vec4 sum = vec4(0.0, 0.0, 0.0, 0.0001);
    for (int i = 0; i < (isWanted ? 9 : 0); i++)
    {
        vec2 away = vec2(OFFSETS[i]) + _TaaJitter.xy;
        float nearness = max(1.0 - 0.5 * dot(away, away), 0.0);
        sum += vec4(toWorking(texelFetch(_TaaSourceTex, neighbour(i), 0).rgb), 1.0) * (nearness * nearness);
    }
    return sum.rgb / sum.w;
}
#endif

vec2 motionHere()
{
    ivec2 chosen = neighbour(0);
#if QUALITY >= 1
    float nearest = 2.0;
    for (int i = 0; i < 5; i++)
    {
        float depth = texelFetch(_CameraDepthTexture, neighbour(i), 0).r;
        chosen = depth < nearest ? neighbour(i) : chosen;
        nearest = min(nearest, depth);
    }
#endif
    return texelFetch(_TaaMotionVectorTex, chosen, 0).xy;
}

// The history has six bits for red and green and five for blue: a twentieth of a difference would always be rounded away.
// Rounded up or down by chance, it arrives on average.
vec3 roundedByChance(vec3 c)
{
    const uvec3 DROPPED = uvec3(0x1FFFFu, 0x1FFFFu, 0x3FFFFu);
    uvec2 pixel = uvec2(gl_FragCoord.xy);
    uint chance = pixel.x * 0xC13FA9A9u + pixel.y * 0x91E10DA5u + uint(_TaaFrameIndex) * 0x9E3779B9u;
    return uintBitsToFloat((floatBitsToUint(c) + (uvec3(chance) >> uvec3(15, 15, 14))) & ~DROPPED);
}

void main()
{
    vec4 filtered = vec4(0.0);
    vec3 sum = vec3(0.0), squares = vec3(0.0), least = vec3(1e9), most = vec3(-1e9);
    for (int i = 0; i < NEIGHBOURHOOD; i++)
    {
        vec3 c = toWorking(texelFetch(_TaaSourceTex, neighbour(i), 0).rgb);
        // Squared, the filter is about as narrow as a pixel.
        filtered += vec4(c, 1.0) * (QUALITY >= 4 ? _TaaFilterWeights[i] * _TaaFilterWeights[i] : float(i == 0));
        sum += c;
        squares += c * c;
        least = min(least, c);
        most = max(most, c);
    }
    vec3 current = filtered.rgb / filtered.w;
    vec3 mean = sum / float(NEIGHBOURHOOD);
    vec3 reach = _TaaVarianceClampScale * sqrt(max(squares / float(NEIGHBOURHOOD) - mean * mean, 0.0));
    vec2 motion = motionHere();
    vec2 before = uv - motion;
#if QUALITY >= 2
    float change = changeSince(before, mean, least, most);
#endif
#ifdef TAA_LOW_PRECISION_SOURCE
    reach += mean.x / 64.0; // a step of the source: less than that is no evidence against the history
#endif
    least = min(max(least, mean - reach), current);
    most = max(min(most, mean + reach), current);

#if QUALITY >= 3
    vec3 history = readUsedSharply(_TaaAccumulationTex, _TaaAccumulationTex_dynamicScale, before).rgb;
#else
    vec3 history = readUsed(_TaaAccumulationTex, _TaaAccumulationTex_dynamicScale, before).rgb;
#endif

    // What moves is blurred a little by each reading, so its history is kept shorter.
    float speed = length(motion * vec2(textureSize(_TaaSourceTex, 0)));
    float influence = mix(clamp(_TaaFrameInfluence, 0.0, 1.0), 1.0, 0.25 * min(speed, 1.0));

    // A frame sees one side of an edge or the other, and the edge would shimmer with it. So where neighbours differ much the
    // new frame gets a small share, unless it contradicts the history. On busy ground that would keep what has moved on.
    vec3 known = toWorking(history), likely = clamp(known, least, most);
    float doubt = max(speed, 8.0 * largest(abs(known - likely)));
    float evenness = 2.5 - 3.0 * largest(most - least) / max(most.x, 0.0001);
    influence = mix(min(influence, 0.04), influence, clamp(max(doubt, evenness), 0.0, 1.0));
    influence = before == clamp(before, 0.0, 1.0) ? influence : 1.0;
    vec3 result = mix(likely, current, influence);

#if QUALITY >= 2
    // Trails, particles and limbs move without a known motion. Their old edges are colours that the new neighbours make likely,
    // so they would stay. At rest means differ by less: by a sixth of the contrast, seldom by a quarter.
    result = mix(result, smoothed(change > 0.25), smoothstep(0.25, 0.45, change));
#endif
    color = vec4(roundedByChance(fromWorking(result)), 1.0);
}
