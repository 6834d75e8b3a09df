// Lays the decals of the DBuffer over opaque surfaces; the pass declares _DBUFFER_MRT3. Its three targets hold what the
// decals add, already weighted by their cover, and in alpha the share that is left to the surface:
//   0  base colour
//   1  the tilt of the normal, around 0.5
//   2  metal, smoothness
#include "surface.glsl"

#if defined(_DBUFFER_MRT3) && !defined(_SURFACE_TYPE_TRANSPARENT)
#define RECEIVES_DECALS 1
#endif

#ifdef FRAGMENT_STAGE
// A decal bends the normal that is there, so that it also looks right on the side of a step. The tilt is the sideways
// part of the normal in its map, in the world's axes.
vec3 tilted(vec3 normal, vec3 tilt)
{
    return normalize(normal * sqrt(max(1.0 - dot(tilt, tilt), 0.01)) + tilt);
}

#ifdef RECEIVES_DECALS
uniform sampler2D _DBufferTexture0;
uniform sampler2D _DBufferTexture1;
uniform sampler2D _DBufferTexture2;
#endif

vec3 withDecals(vec3 baseColor)
{
#ifdef RECEIVES_DECALS
    vec4 decals = texelFetch(_DBufferTexture0, ivec2(gl_FragCoord.xy), 0);
    return baseColor * decals.a + decals.rgb;
#else
    return baseColor;
#endif
}

Surface withDecals(Surface s)
{
#ifdef RECEIVES_DECALS
    vec4 finish = texelFetch(_DBufferTexture2, ivec2(gl_FragCoord.xy), 0);
    if (finish.a < 1.0)
    {
        s.baseColor = withDecals(s.baseColor);
        s.normal = tilted(s.normal, texelFetch(_DBufferTexture1, ivec2(gl_FragCoord.xy), 0).xyz * 2.0 - 1.0);
        s.metallic = s.metallic * finish.a + finish.r;
        s.smoothness = s.smoothness * finish.a + finish.g;
    }
#endif
    return s;
}
#endif
