// The surface that a pixel of a decal's box shows, from the copy of the depth. Part of projector.glsl.
#include "Pipeline/sceneDepth.glsl"

uniform mat4 _NormalReconstructionMatrix[2];

struct Ground
{
    vec3 world;
    vec3 normal;
    vec3 stepRight; // along the surface, to the next pixel
    vec3 stepUp;
};

// What a place of the picture would show at a depth, from the camera.
vec3 pointAt(vec2 place, float depth)
{
    vec4 point = _NormalReconstructionMatrix[0] * vec4(vec3(place, depth) * 2.0 - 1.0, 1.0);
    return point.xyz / point.w;
}

// Goes to that one of two opposite neighbours which lies on the same surface as the pixel.
vec3 stepAlong(vec2 place, float depth, vec2 way)
{
    float after = sceneDepth(place + way), before = sceneDepth(place - way);
#ifdef _DECAL_NORMAL_BLEND_HIGH
    // Over a plane, stored depths change evenly: two neighbours in a row foretell the pixel's own.
    float missAfter = abs(2.0 * after - sceneDepth(place + 2.0 * way) - depth);
    float missBefore = abs(2.0 * before - sceneDepth(place - 2.0 * way) - depth);
#else
    float missAfter = abs(after - depth), missBefore = abs(before - depth);
#endif
    vec2 reach = 2.0 * way;
    bool atStart = any(lessThan(place - reach, vec2(0.0))), atEnd = any(greaterThan(place + reach, vec2(1.0)));
    bool goesOn = atStart || !atEnd && missAfter < missBefore;
    return pointAt(place + way, goesOn ? after : 2.0 * depth - before) - pointAt(place, depth);
}

Ground findGround()
{
    vec2 place = clipPlace.xy / clipPlace.z * 0.5 + 0.5;
    float depth = sceneDepth(place);

    // On the line of sight through the box's far side, which follows jitter and dynamic resolution by itself.
    vec3 toEye = directionToEye(farSide);
    float nearer = -(eng_MatrixV * vec4(farSide, 1.0)).z - linearEyeDepth(depth);
    Ground ground;
    ground.world = farSide + toEye * (nearer / dot(toEye, eng_MatrixInvV[2].xyz));

#if defined(_DECAL_NORMAL_BLEND_MEDIUM) || defined(_DECAL_NORMAL_BLEND_HIGH)
    vec2 texel = 1.0 / ceil(vec2(textureSize(_CameraDepthTexture, 0)) * _currentDrsScale);
    ground.stepRight = stepAlong(place, depth, vec2(texel.x, 0.0));
    ground.stepUp = stepAlong(place, depth, vec2(0.0, texel.y));
#else
    vec3 point = pointAt(place, depth);
    ground.stepRight = dFdx(point);
    ground.stepUp = dFdy(point);
#endif
    vec3 across = cross(ground.stepUp, ground.stepRight);
    ground.normal = normalize(dot(across, toEye) < 0.0 ? -across : across);
    return ground;
}
