// Temporal anti-aliasing: one pass for each quality.
@shader Drovan/TemporalAA
@keywords _TAA_USE_PERCEPTUAL_SPACE TAA_LOW_PRECISION_SOURCE

@common
#include "Pipeline/fullScreen.glsl"

@pass VeryLow
@cull Off
@depth nowrite Always
@fragment
#define QUALITY 0
#include "temporalAA.glsl"

@pass Low
@cull Off
@depth nowrite Always
@fragment
#define QUALITY 1
#include "temporalAA.glsl"

@pass Medium
@cull Off
@depth nowrite Always
@fragment
#define QUALITY 2
#include "temporalAA.glsl"

@pass High
@cull Off
@depth nowrite Always
@fragment
#define QUALITY 3
#include "temporalAA.glsl"

@pass VeryHigh
@cull Off
@depth nowrite Always
@fragment
#define QUALITY 4
#include "temporalAA.glsl"
