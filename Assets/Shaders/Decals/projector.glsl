// What both passes of a decal share. They draw the far sides of its box, which are in the picture even with the camera
// inside, and find the surface in front of them from the depth.
#include "Engine/object.glsl"

// Columns 0 to 2: the axes of the normal map, with the scale of u and v and the offset of u in their w.
// Column 3: the fade, the two numbers of the fade by angle, the offset of v.
flat VARYING mat4 values;
flat VARYING mat3x4 worldToBox;
VARYING vec3 farSide;
VARYING vec3 clipPlace; // x, y, w

#ifdef VERTEX_STAGE
layout(std140) uniform DecalInstances
{
    mat4 _NormalToWorld[250];
};

void main()
{
    values = _NormalToWorld[gl_InstanceID];
    for (int axis = 0; axis < 3; axis++)
        values[axis].xyz = normalize(values[axis].xyz);
    worldToBox = mat3x4(inverse(mat4(eng_WorldX, eng_WorldY, eng_WorldZ, vec4(0.0, 0.0, 0.0, 1.0))));
    farSide = objectToWorld(position);
    gl_Position = eng_MatrixVP * vec4(farSide, 1.0);
    clipPlace = gl_Position.xyw;

    // The near sides go here and not by culling, which cannot tell mirrored boxes from others within one draw.
    if (dot(objectToWorldNormal(normal), directionToEye(objectToWorld(normal * 0.5))) > 0.0)
        gl_Position = vec4(0.0, 0.0, 2.0, 1.0);
}
#endif

#ifdef FRAGMENT_STAGE
#include "ground.glsl"

#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
uniform vec4 _BaseMap_ST;
#endif
#ifdef HAS_BumpMap
uniform sampler2D _BumpMap;
uniform vec4 _BumpMap_ST;
uniform float _BumpScale;
#endif
uniform vec4 _BaseColor;
uniform float _Metallic;
uniform float _Smoothness;

struct Decal
{
    vec3 color;
    float cover;
    vec3 tilt; // see tilted()
};

// The picture's coordinates at a place in the box (w 1), or their change along a way (w 0).
vec2 pictureAt(vec4 world)
{
    return ((world * worldToBox).xz + 0.5 * world.w) * vec2(values[0].w, values[1].w) + vec2(values[2].w, values[3].w) * world.w;
}

// The level comes from the steps along the surface: the device's own would jump where two surfaces meet in the picture.
vec4 readPicture(sampler2D picture, vec4 scaleBias, Ground ground)
{
    return textureGrad(
        picture, pictureAt(vec4(ground.world, 1.0)) * scaleBias.xy + scaleBias.zw,
        pictureAt(vec4(ground.stepRight, 0.0)) * scaleBias.xy, pictureAt(vec4(ground.stepUp, 0.0)) * scaleBias.xy);
}

float fadeByAngle(vec3 normal)
{
    if (values[3].z == 0.0)
        return 1.0;
    float angle = acos(clamp(dot(normal, values[2].xyz), -1.0, 1.0)) / radians(180.0);
    return clamp(values[3].y + values[3].z * (4.0 * angle - 1.0), 0.0, 1.0);
}

// Discards the fragment where the surface is not in the box.
Decal readDecal(Ground ground)
{
    if (!all(lessThanEqual(abs(vec4(ground.world, 1.0) * worldToBox), vec3(0.5))))
        discard;
    vec4 base = _BaseColor;
#ifdef HAS_BaseMap
    base *= readPicture(_BaseMap, _BaseMap_ST, ground);
#endif
    vec3 tilt = vec3(0.0);
#ifdef HAS_BumpMap
    vec3 mapped = readPicture(_BumpMap, _BumpMap_ST, ground).xyz * 2.0 - 1.0;
    mapped = normalize(vec3(mapped.xy * _BumpScale, mapped.z));
    tilt = mapped.x * values[0].xyz + mapped.y * values[1].xyz;
#endif
    return Decal(base.rgb, base.a * values[3].x * fadeByAngle(ground.normal), tilt);
}
#endif
