// Makes the three targets of Lit/dBuffer.glsl say that there is no decal.
@shader Drovan/DBufferClear

@pass Clear
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
layout(location = 0) out vec4 colorTarget;
layout(location = 1) out vec4 tiltTarget;
layout(location = 2) out vec4 finishTarget;

void main()
{
    colorTarget = finishTarget = vec4(0.0, 0.0, 0.0, 1.0);
    tiltTarget = vec4(0.5, 0.5, 0.5, 1.0);
}
