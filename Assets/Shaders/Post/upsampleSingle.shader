// The upscaler of one draw, over the whole picture or only over a region of it.
@shader Drovan/UpsampleSingle
@keywords USE_EDGE_DIRECTION DISPLAY_UPSAMPLE_REGION _LINEAR_TO_SRGB_CONVERSION

@common
uniform vec4 partialScale; // the region: left, right, bottom, top
VARYING vec2 uv;

#ifdef VERTEX_STAGE
uniform vec4 _ScaleBias;

void placeAt(vec2 corner)
{
    uv = corner * _ScaleBias.xy + _ScaleBias.zw;
    gl_Position = vec4(corner * 2.0 - 1.0, 0.0, 1.0);
}

// Six vertices make a rectangle.
void placeIn(vec4 sides)
{
    const vec2 CORNERS[6] = vec2[](vec2(0, 0), vec2(0, 1), vec2(1, 0), vec2(1, 0), vec2(0, 1), vec2(1, 1));
    placeAt(mix(sides.xz, sides.yw, greaterThan(CORNERS[gl_VertexID % 6], vec2(0.5))));
}
#else
#include "Pipeline/encoding.glsl"
#include "Pipeline/reading.glsl"
#include "edgeUpscaling.glsl"
uniform sampler2D InputTexture;
uniform float InputTexture_dynamicScale;
layout(location = 0) out vec4 color;

vec4 stretched() { return readUsed(InputTexture, InputTexture_dynamicScale, uv); }

vec4 inRegion()
{
#ifdef USE_EDGE_DIRECTION
    vec4 c = upscaled(InputTexture, InputTexture_dynamicScale, uv, true);
#else
    vec4 c = upscaled(InputTexture, InputTexture_dynamicScale, uv, false);
#endif
#ifdef DISPLAY_UPSAMPLE_REGION
    c.rgb = mix(c.rgb, vec3(1.0, 0.0, 0.0), 0.2);
#endif
    return c;
}
#endif

@pass Whole
@cull Off
@depth nowrite Always
@vertex
void main() { placeAt(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0); }
@fragment
void main()
{
    color = inRegion();
    for (bool isOutside = uv != clamp(uv, partialScale.xz, partialScale.yw); isOutside; isOutside = false)
        color = stretched(); // a loop, so that it costs nothing inside
    color = forTarget(color);
}

@pass Region
@cull Off
@depth nowrite Always
@vertex
void main() { placeIn(partialScale); }
@fragment
void main() { color = forTarget(inRegion()); }

@pass Border
@cull Off
@depth nowrite Always
@vertex
void main()
{
    vec4 r = partialScale;
    vec4 strips[4] = vec4[](vec4(0, 1, 0, r.z), vec4(0, 1, r.w, 1), vec4(0, r.x, r.zw), vec4(r.y, 1, r.zw));
    placeIn(strips[gl_VertexID / 6]);
}
@fragment
void main() { color = forTarget(stretched()); }
