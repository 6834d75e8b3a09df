// The props of a batch (GPUDrivenStaticThings), which picks the passes by their numbers.
@shader Drovan/Props
@property texture _BaseMap white main
@property color _BaseColor 1 1 1 1 main
@property float _Cull 2
@keywords COMPUTER_CULLING

@pass Forward
@include Crowds/placed.keywords
@cull [_Cull]
@shared
#define PASS_FORWARD 1
#include "props.glsl"

@pass Shadow
@cull [_Cull]
@shared
#define PASS_SHADOW 1
#include "props.glsl"

@pass DepthOnly
@cull [_Cull]
@shared
#define PASS_DEPTH 1
#include "props.glsl"
