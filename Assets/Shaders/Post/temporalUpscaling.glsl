// Gathers small frames, each of which has looked at other places, in a history of the full size. Whoever includes this
// says in smallColor how a pixel of the small frame is read, squeezed.
#include "Pipeline/reading.glsl"
#include "color.glsl"
#include "motionCoding.glsl"

layout(std140) uniform Sgsr2ConstantBuffer
{
    mat4 clipToPrevClip;
    vec2 renderSize, displaySize, renderSizeRcp, displaySizeRcp;
    vec2 jitterOffset; // in large pixels
    vec2 scaleRatio;
    float cameraFovAngleHor;
    float minLerpContribution; // the least share of the new frame where something has come into view
    uint reset;
    uint bSameCamera;
    float preExposure;
    float cameraNear;
};
uniform sampler2D InputColor;
uniform sampler2D InputDepth;
uniform sampler2D InputVelocity;
uniform sampler2D MotionDepthClipAlphaBuffer;
uniform sampler2D PrevOutput;

vec3 smallColor(ivec2 pixel);

ivec2 inSmallFrame(ivec2 pixel) { return clamp(pixel, ivec2(0), ivec2(renderSize) - 1); }

// For a small pixel: the motion of the nearest thing around it, and how much the pixel's own differs from that.
vec4 convert(ivec2 pixel)
{
    ivec2 chosen = pixel;
    float nearest = texelFetch(InputDepth, pixel, 0).r;
    for (int i = 0; i < 4; i++)
    {
        ivec2 corner = inSmallFrame(pixel + ivec2(i & 1, i >> 1) * 2 - 1);
        float depth = texelFetch(InputDepth, corner, 0).r;
        chosen = depth < nearest ? corner : chosen;
        nearest = min(nearest, depth);
    }
    vec2 motion = fromUnsignedMotion(texelFetch(InputVelocity, chosen, 0).xy);
    vec2 own = fromUnsignedMotion(texelFetch(InputVelocity, pixel, 0).xy);
    return vec4(motion, min(length((motion - own) * displaySize), 1.0), 1.0);
}

// The colour of a large pixel, whose middle lies at a place from 0 to 1.
vec3 gather(vec2 place)
{
    vec2 small = (place - jitterOffset * displaySizeRcp) * renderSize;
    ivec2 nearest = ivec2(floor(small));

    // How far the nine samples around lie from here. Alone they must cover a small pixel; the history wants the close ones.
    vec2 off = vec2(nearest) + 0.5 - small;
    vec3 across = off.x + vec3(-1.0, 0.0, 1.0), up = off.y + vec3(-1.0, 0.0, 1.0);
    vec3 wideAcross = exp2(-3.3 * across * across), wideUp = exp2(-3.3 * up * up);
    float narrowing = -6.0 * max(scaleRatio.x * scaleRatio.x, 1.0);
    vec3 closeAcross = exp2(max(narrowing * across * across, -30.0)), closeUp = exp2(max(narrowing * up * up, -30.0));

    vec4 wide = vec4(0.0), close = vec4(0.0);
    vec3 mean = vec3(0.0);
    vec3 least = vec3(1.0), most = vec3(0.0);
    for (int i = 0; i < 9; i++)
    {
        int x = i % 3, y = i / 3;
        vec3 c = smallColor(inSmallFrame(nearest + ivec2(x, y) - 1));
        wide += vec4(c, 1.0) * (wideAcross[x] * wideUp[y]);
        close += vec4(c, 1.0) * (closeAcross[x] * closeUp[y]);
        mean += c / 9.0;
        least = min(least, c);
        most = max(most, c);
    }

    vec3 motion = texelFetch(MotionDepthClipAlphaBuffer, inSmallFrame(nearest), 0).xyz;
    vec2 before = place - motion.xy;
    if (reset != 0u || before != clamp(before, 0.0, 1.0))
        return unsqueeze(wide.rgb / wide.w);

    // A history that the new frame contradicts shows something else: it gives way, and so does one that moves and blurs.
    vec3 history = squeeze(readUsed(PrevOutput, 1.0, before).rgb);
    vec3 likely = clamp(history, least, most);
    float doubt = max(motion.z * minLerpContribution, min(4.0 * largest(abs(history - likely)), 1.0));

    // What moves without a known motion leaves old edges that are as likely: there the mean has moved.
    vec3 meanBefore = vec3(0.0);
    for (int i = 0; i < 4; i++)
    {
        vec2 corner = (vec2(i & 1, i >> 1) * 4.0 - 2.0) / 3.0;
        meanBefore += 0.25 * squeeze(readUsed(PrevOutput, 1.0, before + (off + corner) * renderSizeRcp).rgb);
    }
    doubt = max(doubt, smoothstep(0.3, 0.5, largest(abs(mean - meanBefore)) / (largest(most - least) + 0.04)));
    float influence = min(close.w, 1.0) * mix(0.2, 0.5, min(length(motion.xy * displaySize), 1.0));
    return unsqueeze(mix(mix(likely, wide.rgb / wide.w, doubt), close.rgb / close.w, influence));
}
