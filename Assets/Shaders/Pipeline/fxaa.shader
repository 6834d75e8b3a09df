// Copies a picture and smooths its edges: along an edge, pixels are mixed with their neighbours on the same side of it.
@shader Drovan/Fxaa

@pass Fxaa
@keywords _LINEAR_TO_SRGB_CONVERSION UI_LINEAR_TO_SRGB _POINT_SAMPLING
@cull Off
@depth nowrite Always
@shared
#include "fullScreen.glsl"

@fragment
#include "encoding.glsl"
uniform sampler2D _FXAAInputTexture;
uniform float _FXAAInputTexture_dynamicScale;
layout(location = 0) out vec4 color;

const float LEAST_CONTRAST = 0.05;   // of brightness as it is seen, 0 to 1
const float RELATIVE_CONTRAST = 0.125;
const float LONGEST_REACH = 8.0;     // in pixels

vec2 size;

vec4 at(vec2 place) { return textureLod(_FXAAInputTexture, usedPart(place, size, _FXAAInputTexture_dynamicScale), 0.0); }

vec4 neighbour(int x, int y)
{
#ifdef _POINT_SAMPLING
    return texelFetch(_FXAAInputTexture, clamp(ivec2(uv * size) + ivec2(x, y), ivec2(0), ivec2(size) - 1), 0);
#else
    return at(uv + vec2(x, y) / (size * _FXAAInputTexture_dynamicScale));
#endif
}

float brightness(vec4 c) { return sqrt(dot(clamp(c.rgb, 0.0, 1.0), vec3(0.299, 0.587, 0.114))); }

void main()
{
    size = vec2(textureSize(_FXAAInputTexture, 0));
    vec4 middle = neighbour(0, 0);
    float m = brightness(middle);
    float sw = brightness(neighbour(-1, -1));
    float se = brightness(neighbour(1, -1));
    float nw = brightness(neighbour(-1, 1));
    float ne = brightness(neighbour(1, 1));
    float darkest = min(m, min(min(sw, se), min(nw, ne)));
    float brightest = max(m, max(max(sw, se), max(nw, ne)));
    bool hasEdge = brightest - darkest >= max(LEAST_CONTRAST, brightest * RELATIVE_CONTRAST);

    // Across the steepest change lies the edge; the mixing goes along it.
    vec2 along = vec2((sw + se) - (nw + ne), (ne + se) - (nw + sw));
    float shortest = min(abs(along.x), abs(along.y)) + max((sw + se + nw + ne) * 0.03125, 1.0 / 128.0);
    along = clamp(along / shortest, -LONGEST_REACH, LONGEST_REACH) / (size * _FXAAInputTexture_dynamicScale);

    // Drivers that run both sides of a branch still leave out the turns of a loop.
    int turns = hasEdge ? 4 : 0;
    vec4 close = vec4(0.0);
    vec4 wide = vec4(0.0);
    for (int i = 0; i < turns; i++)
    {
        vec4 c = at(uv + along * (float(i) / 3.0 - 0.5));
        wide += c * 0.25;
        if (i == 1 || i == 2)
            close += c * 0.5;
    }
    float w = brightness(wide);
    // Too wide a reach has left the edge and brought colours from elsewhere.
    vec4 smoothed = w < darkest || w > brightest ? close : wide;
    color = forTarget(hasEdge ? vec4(smoothed.rgb, middle.a) : middle);
}
