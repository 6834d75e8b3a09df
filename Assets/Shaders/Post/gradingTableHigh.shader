// Fills the grading table for light of any brightness, tonemapping included.
@shader Drovan/GradingTableHigh

@pass Table
@keywords _TONEMAP_OPTIMIZED_ACES _TONEMAP_ACES _TONEMAP_NEUTRAL
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "grading.glsl"
#include "tonemapping.glsl"
void main() { color = vec4(toHighRangeTable(tonemap(grade(fromHighRangeTable(tableEntry())))), 1.0); }
