// Copies a picture and smooths its edges: along an edge, pixels are mixed with their neighbours on the same side of it.
@shader Drovan/Fxaa

@pass Fxaa
@keywords _LINEAR_TO_SRGB_CONVERSION UI_LINEAR_TO_SRGB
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

vec3 at(vec2 place) { return textureLod(_FXAAInputTexture, usedPart(place, size, _FXAAInputTexture_dynamicScale), 0.0).rgb; }

float brightness(vec3 c) { return sqrt(dot(clamp(c, 0.0, 1.0), vec3(0.299, 0.587, 0.114))); }

void main()
{
    size = vec2(textureSize(_FXAAInputTexture, 0));
    vec2 pixel = 1.0 / (size * _FXAAInputTexture_dynamicScale);
    vec4 middle = textureLod(_FXAAInputTexture, usedPart(uv, size, _FXAAInputTexture_dynamicScale), 0.0);
    float m = brightness(middle.rgb);
    float sw = brightness(at(uv + pixel * vec2(-1.0, -1.0)));
    float se = brightness(at(uv + pixel * vec2(1.0, -1.0)));
    float nw = brightness(at(uv + pixel * vec2(-1.0, 1.0)));
    float ne = brightness(at(uv + pixel * vec2(1.0, 1.0)));
    float darkest = min(m, min(min(sw, se), min(nw, ne)));
    float brightest = max(m, max(max(sw, se), max(nw, ne)));
    if (brightest - darkest < max(LEAST_CONTRAST, brightest * RELATIVE_CONTRAST))
    {
        color = forTarget(middle); // no edge here
        return;
    }

    // Across the steepest change lies the edge; the mixing goes along it.
    vec2 along = vec2((sw + se) - (nw + ne), (ne + se) - (nw + sw));
    float shortest = min(abs(along.x), abs(along.y)) + max((sw + se + nw + ne) * 0.03125, 1.0 / 128.0);
    along = clamp(along / shortest, -LONGEST_REACH, LONGEST_REACH) * pixel;

    vec3 close = 0.5 * (at(uv + along * (1.0 / 3.0 - 0.5)) + at(uv + along * (2.0 / 3.0 - 0.5)));
    vec3 wide = close * 0.5 + 0.25 * (at(uv - along * 0.5) + at(uv + along * 0.5));
    float w = brightness(wide);
    // Too wide a reach has left the edge and brought colours from elsewhere.
    color = forTarget(vec4(w < darkest || w > brightest ? close : wide, middle.a));
}
