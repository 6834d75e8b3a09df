// The forward pass of simple surfaces: ambient and main light are worked out at the vertices, colour and all.
#include "Engine/object.glsl"
#include "Engine/fog.glsl"
#include "lights.glsl"
#include "dBuffer.glsl"

// Decals take the place of the colour, so with them it has to wait for the pixels. They cannot bend the normal here.
#ifdef RECEIVES_DECALS
#define EARLY_COLOR vec3(1.0)
#else
#define EARLY_COLOR _BaseColor.rgb
#endif

#if defined(HAS_BaseMap) || defined(_EMISSION) || defined(DEBUG)
#define NEEDS_TEXTURE_PLACE 1
VARYING vec2 uv;
#endif
#if defined(HAS_LAMPS) || defined(DEBUG)
#define NEEDS_NORMAL 1
VARYING vec3 worldNormal;
#endif
#if defined(RECEIVES_MAIN_SHADOWS) || defined(RECEIVES_INSET_SHADOWS) || defined(_LIGHT_COOKIES) || defined(NEEDS_NORMAL)
#define LIGHTS_PIXELS 1
VARYING vec3 worldPosition;
VARYING vec3 mainLight;
#endif
#ifdef NEEDS_OBJECT_DATA
flat VARYING uvec4 objectData; // eight lights of a byte each, their number, rendering layers
#endif
VARYING vec3 surroundings;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;

void main()
{
    vec3 world = objectToWorld(position);
    vec3 n = normalize(objectToWorldNormal(normal));
    vec3 direct = EARLY_COLOR * _MainLightColor.rgb * max(dot(n, _MainLightPosition.xyz), 0.0);
    direct *= float(sharesLayer(uint(_MainLightLayerMask), eng_ObjectData.w));
    surroundings = EARLY_COLOR * ambientLight(n);
#ifdef LIGHTS_PIXELS
    worldPosition = world;
    mainLight = direct;
#else
    surroundings += direct;
#endif
#ifdef NEEDS_NORMAL
    worldNormal = n;
#endif
#ifdef NEEDS_OBJECT_DATA
    objectData = eng_ObjectData;
#endif
#ifdef NEEDS_TEXTURE_PLACE
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
#endif
    measureFog(world);
    gl_Position = eng_MatrixVP * vec4(world, 1.0);
}
#endif

#ifdef FRAGMENT_STAGE
#include "lighting.glsl"
#include "debugOutput.glsl"
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
#ifdef _ALPHATEST_ON
uniform float _Cutoff;
#endif
#ifdef _EMISSION
uniform sampler2D _EmissionMap;
uniform vec4 _EmissionColor;
#endif
layout(location = 0) out vec4 color;

void main()
{
    vec3 light = surroundings;
#ifdef LIGHTS_PIXELS
    LitPoint p = LitPoint(worldPosition, vec3(0.0), OBJECT_DATA, true);
    light += mainLight * mainLightReach(p);
#endif
#ifdef NEEDS_NORMAL
    Surface s = emptySurface();
    s.baseColor = EARLY_COLOR;
    s.normal = normalize(worldNormal);
    light += lampLight(p, s, reflectanceOf(s));
#endif
    vec4 map = vec4(1.0);
#ifdef HAS_BaseMap
    map = texture(_BaseMap, uv);
#endif
#ifdef RECEIVES_DECALS
    map.rgb = withDecals(map.rgb * _BaseColor.rgb);
#endif
    light *= map.rgb;
    float alpha = _BaseColor.a * map.a;
#ifdef _EMISSION
    vec3 emission = texture(_EmissionMap, uv).rgb * _EmissionColor.rgb;
#else
    const vec3 emission = vec3(0.0);
#endif
#ifdef _ALPHATEST_ON
    if (alpha < _Cutoff)
        discard;
#endif
    light = withFog(light + emission);
#ifdef DEBUG
    s.baseColor *= map.rgb;
    s.alpha = alpha;
    s.emission = emission;
    light = debugged(light, p, s, reflectanceOf(s), uv, surroundings * map.rgb);
#endif
#ifdef _SURFACE_TYPE_TRANSPARENT
    color = vec4(light, alpha);
#else
    color = vec4(light, 1.0);
#endif
}
#endif
