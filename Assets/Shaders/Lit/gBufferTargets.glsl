// The outputs of a pass into the G-buffer. It must write them all: a device may store anything for one that is left out.
#include "gBuffer.glsl"

layout(location = 0) out vec4 albedoTarget;
layout(location = 1) out vec4 specularTarget;
layout(location = 2) out vec4 normalTarget;
layout(location = 3) out vec4 layerTarget;
layout(location = 4) out vec4 color;
#ifdef _RENDER_PASS_ENABLED
layout(location = 5) out float depthCopy;
#endif
