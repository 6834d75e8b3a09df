// Makes a picture larger. Flat parts are only stretched; an edge is smoothed along its direction, which takes its steps
// away, and made steeper across it.
#include "color.glsl"

const float LEAST_EDGE = 0.02; // in squeezed brightness

vec3 squeezedAt(sampler2D picture, float scale, vec2 place) { return squeeze(readUsed(picture, scale, place).rgb); }

vec4 upscaled(sampler2D picture, float scale, vec2 place, bool followsEdges)
{
    vec2 size = usedSize(vec2(textureSize(picture, 0)), scale);
    vec2 texel = round((place * size - 0.5) * 256.0) / 256.0; // or at a texel's middle rounding would choose its neighbours
    vec2 between = fract(texel);
    ivec2 first = ivec2(floor(texel)), last = ivec2(size) - 1;
    vec4 stretched = vec4(0.0);
    vec3 least = vec3(1.0), most = vec3(0.0);
    for (int i = 0; i < 4; i++)
    {
        ivec2 corner = ivec2(i & 1, i >> 1);
        vec4 c = texelFetch(picture, clamp(first + corner, ivec2(0), last), 0);
        c.rgb = squeeze(c.rgb);
        vec2 shares = mix(1.0 - between, between, vec2(corner));
        if (shares.x * shares.y == 0.0)
            continue;
        stretched += c * (shares.x * shares.y);
        least = min(least, c.rgb);
        most = max(most, c.rgb);
    }

    // Drivers that run both sides of a branch still leave out the turns of a loop.
    bool hasEdge = largest(most - least) > LEAST_EDGE;
    int turns = hasEdge ? 4 : 0;
    vec3 around = vec3(0.0), rightwards = vec3(0.0), upwards = vec3(0.0);
    for (int i = 0; i < turns; i++)
    {
        vec2 side = vec2(i & 1, i >> 1) * 2.0 - 1.0;
        vec3 c = squeezedAt(picture, scale, place + side * 0.75 / size);
        around += 0.25 * c;
        rightwards += c * side.x;
        upwards += c * side.y;
    }

    // The direction in which the three channels change least, and how clearly there is one.
    float xx = dot(rightwards, rightwards), yy = dot(upwards, upwards), xy = dot(rightwards, upwards);
    vec2 along = xx > yy ? vec2(-xy, xx) : vec2(yy, -xy);
    along *= inversesqrt(max(dot(along, along), 1e-20));
    float clarity = min(sqrt(xx + yy) / (2.0 * length(most - least) + 1e-6), 1.0);
    turns = hasEdge && followsEdges ? 2 : 0;
    vec3 c = stretched.rgb;
    for (int i = 0; i < turns; i++)
        c += (squeezedAt(picture, scale, place + along * (float(i) * 1.6 - 0.8) / size) - stretched.rgb) * (0.33 * clarity);

    c = hasEdge ? clamp(c + (c - around) * 0.8, least, most) : c;
    return vec4(unsqueeze(c), stretched.a);
}
