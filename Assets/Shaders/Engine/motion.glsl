// Where the object stood in the last frame. Only draws that ask for motion (PerObjectData.MotionVectors) know it: for all
// others the object is at rest.
#include "Engine/object.glsl"

#ifdef VERTEX_STAGE
struct ObjectMotion
{
    vec4 x, y, z; // the last world matrix less the present one
    vec4 flags;
};
layout(std430) readonly buffer eng_Motions { ObjectMotion eng_Motion[]; };

ObjectMotion objectMotion() { return eng_Motion[min(gl_InstanceID, eng_Motion.length() - 1)]; }

vec3 lastObjectToWorld(vec3 p)
{
    ObjectMotion motion = objectMotion();
    vec4 point = vec4(p, 1.0);
    return objectToWorld(p) + vec3(dot(motion.x, point), dot(motion.y, point), dot(motion.z, point));
}

// The renderer wants no motion in the picture, not even the camera's.
bool hidesMotion() { return objectMotion().flags.x > 0.5; }
#endif
