// With the keyword DEBUG a lit surface shows one of its values in place of its colour. ShaderDebug/ids.txt names
// the ids: those below 100 are known with the surface, the others with its light. Under any other id it looks as always.
#include "Engine/colors.glsl"
#include "surface.glsl"

#ifdef DEBUG
uniform float _DebugId;
uniform float _DebugViewMode; // 1: pseudo-colours
uniform int _DebugViewRGBAMask;
uniform float _DebugViewMin;
uniform float _DebugViewMax;
uniform vec4 _PseudoColorTable[13]; // below the range, its start, ten steps, above it

int debugId()
{
    return int(round(_DebugId));
}

bool debugsSurface()
{
    return debugId() >= 1 && debugId() <= 10;
}

bool debugsLight()
{
    return debugId() >= 100 && debugId() <= 102;
}

vec3 pseudoColor(float value)
{
    if (value < _DebugViewMin)
        return _PseudoColorTable[0].rgb;
    if (value > _DebugViewMax)
        return _PseudoColorTable[12].rgb;
    float place = 10.0 * (value - _DebugViewMin) / max(_DebugViewMax - _DebugViewMin, 1e-20);
    int below = min(int(place), 9);
    return mix(_PseudoColorTable[below + 1].rgb, _PseudoColorTable[below + 2].rgb, place - float(below));
}

// One chosen channel is shown in grey; pseudo-colours show the mean of the chosen ones.
vec3 debugColor(vec4 value)
{
    int mask = (_DebugViewRGBAMask & 15) == 0 ? 7 : _DebugViewRGBAMask & 15;
    vec4 chosen = vec4(notEqual(ivec4(mask) & ivec4(1, 2, 4, 8), ivec4(0)));
    float mean = dot(value, chosen) / float(bitCount(mask));
    if (_DebugViewMode > 0.5)
        return toProjectColor(pseudoColor(mean));
    return max(bitCount(mask) == 1 ? vec3(mean) : value.rgb * chosen.rgb, 0.0);
}

vec4 surfaceValue(Surface s, vec3 world, vec2 place, vec3 surroundings)
{
    switch (debugId())
    {
        case 1: return vec4(s.baseColor, s.alpha);
        case 2: return vec4(s.metallic);
        case 3: return vec4(s.smoothness);
        case 4: return vec4(s.occlusion);
        case 5: return vec4(s.emission, 1.0);
        case 6: return vec4(s.normal * 0.5 + 0.5, 1.0);
        case 7: return vec4(world, 1.0);
        case 8: return vec4(distance(world, _WorldSpaceCameraPos.xyz));
        case 9: return vec4(fract(place), 0.0, 1.0);
        default: return vec4(surroundings, 1.0);
    }
}

#ifdef HAS_DIRECT_LIGHT
vec4 lightValue(LitPoint p, Surface s, Reflectance r)
{
    switch (debugId())
    {
        case 100: return vec4(directLight(p, s, r), 1.0);
        case 101: return vec4(lampLight(p, s, r), 1.0);
        default: return vec4(mainLightReach(p), 1.0);
    }
}

// For forward passes, which know both.
vec3 debugged(vec3 lit, LitPoint p, Surface s, Reflectance r, vec2 place, vec3 surroundings)
{
    if (debugsSurface())
        return debugColor(surfaceValue(s, p.world, place, surroundings));
    return debugsLight() ? debugColor(lightValue(p, s, r)) : lit;
}
#endif
#endif
