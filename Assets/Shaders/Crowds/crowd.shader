// The figures of a crowd (GpuDrivenNpc), which picks the passes by their numbers.
@shader Drovan/Crowd
@property texture _BaseMap white main
@property color _BaseColor 1 1 1 1 main
@property texture _AnimationTex black
@property float _FPS 30
@keywords COMPUTER_CULLING UNIT_CULL _HAS_GPU_SKIN_BONE_BUFFER

@pass Forward
@include Crowds/placed.keywords
@depth write [zTestModle]
@shared
#define PASS_FORWARD 1
#include "crowd.glsl"

@pass Shadow
@shared
#define PASS_SHADOW 1
#include "crowd.glsl"

@pass DepthOnly
@shared
#define PASS_DEPTH 1
#include "crowd.glsl"

// The two masks mark where figures are seen, the first in red and the second in green.
@pass NPCMask
@depth nowrite [zTestModle]
@colormask Red
@shared
#define PASS_MASK 1
#include "crowd.glsl"

@pass PWMask
@depth nowrite [zTestModle]
@colormask Green
@shared
#define PASS_MASK 1
#include "crowd.glsl"
