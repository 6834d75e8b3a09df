// How a surface lies in the four targets of the G-buffer:
//   0  base colour; flags
//   1  metal, smoothness, clear coat or translucency, the coat's smoothness
//   2  normal: as it is, or with _GBUFFER_NORMALS_OCT as two numbers of twelve bits; in alpha 1 where there is none
//   3  rendering layers
// The stencil tells the type of its material.
#include "Engine/octahedron.glsl"
#include "surface.glsl"

const uint ReceivesShadows = 1u;
const uint HasHighlights = 2u;
const vec4 NoNormal = vec4(0.0, 0.0, 0.0, 1.0); // what unlit surfaces leave

vec4 packNormal(vec3 normal)
{
#ifdef _GBUFFER_NORMALS_OCT
    uvec2 place = uvec2(round((toOctahedron(normal) * 0.5 + 0.5) * 4094.0)); // an even number keeps the axes exact
    return unpackUnorm4x8(place.x | place.y << 12);
#else
    return vec4(normal, 0.0);
#endif
}

vec3 unpackNormal(vec4 texel)
{
#ifdef _GBUFFER_NORMALS_OCT
    uint bits = packUnorm4x8(texel);
    return fromOctahedron(vec2(bits & 4095u, bits >> 12 & 4095u) / 2047.0 - 1.0);
#else
    return normalize(texel.xyz);
#endif
}

void packSurface(Surface s, uint flags, out vec4 albedo, out vec4 specular, out vec4 normal)
{
    albedo = vec4(s.baseColor, float(flags) / 255.0);
    specular = vec4(s.metallic, s.smoothness, max(s.clearCoat, s.translucency), s.clearCoatSmoothness);
    normal = packNormal(s.normal);
}

Surface unpackSurface(vec4 albedo, vec4 specular, vec4 normal, out uint flags)
{
    Surface s = emptySurface();
    flags = uint(round(albedo.a * 255.0));
    s.baseColor = albedo.rgb;
    s.metallic = specular.r;
    s.smoothness = specular.g;
    s.clearCoat = s.translucency = specular.b; // each type reads one of them at most
    s.clearCoatSmoothness = specular.a;
    s.normal = unpackNormal(normal);
    return s;
}
