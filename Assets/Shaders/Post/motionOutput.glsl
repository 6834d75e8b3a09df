// For the fragment stage of passes that draw motion; they declare _USE_SGSR2.
#include "motionCoding.glsl"
layout(location = 0) out vec4 color;

// From two places in clip space, both without jitter. What was behind the camera comes from outside the picture.
void writeMotion(vec4 now, vec4 last)
{
    vec2 motion = last.w > 0.0 ? clamp(0.5 * (now.xy / now.w - last.xy / last.w), -1.0, 1.0) : vec2(1.0);
#ifdef _USE_SGSR2
    motion = toUnsignedMotion(motion);
#endif
    color = vec4(motion, 0.0, 1.0);
}
