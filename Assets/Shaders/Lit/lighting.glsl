// The light that falls straight on a surface, with shadows and cookies: for forward and deferred passes alike. Fragment
// stage; the pass takes its switches from lighting.keywords.
#include "lights.glsl"
#include "lamps.glsl"
#include "shadows.glsl"
#include "insetShadows.glsl"
#include "lampShadows.glsl"
#include "cookies.glsl"
#include "reflection.glsl"
#define HAS_DIRECT_LIGHT 1

struct LitPoint
{
    vec3 world;
    vec3 toEye;
    uvec4 object; // eight lights of a byte each, their number, rendering layers
    bool receivesShadows;
};

// The share of the main light that gets to a point.
vec3 mainLightReach(LitPoint p)
{
    return mainLightCookie(p.world) * (p.receivesShadows ? min(mainLightShadow(p.world), insetShadow(p.world)) : 1.0);
}

// Of all lights but the main one.
vec3 lampLight(LitPoint p, Surface s, Reflectance r)
{
    vec3 sum = vec3(0.0);
#ifdef SHADERQUALITY_LOW
    r.hasHighlights = false;
#endif
#ifdef HAS_LAMPS
    LampWalk walk = lampsAt(gl_FragCoord.xy, p.world, p.object);
    for (uint slot; nextLamp(walk, slot);)
    {
        if (!sharesLayer(floatBitsToUint(_AdditionalLightsLayerMasks[slot]), p.object.w))
            continue;
        LightSample lamp = additionalLight(slot, p.world);
        lamp.color *= lampCookie(slot, p.world) * (p.receivesShadows ? lampShadow(slot, p.world, lamp.direction) : 1.0);
        sum += litBy(lamp, s, r, p.toEye);
    }
#endif
    return sum;
}

vec3 directLight(LitPoint p, Surface s, Reflectance r)
{
    vec3 sum = lampLight(p, s, r);
    if (sharesLayer(uint(_MainLightLayerMask), p.object.w))
        sum += litBy(LightSample(_MainLightPosition.xyz, _MainLightColor.rgb * mainLightReach(p)), s, r, p.toEye);
    return sum;
}
