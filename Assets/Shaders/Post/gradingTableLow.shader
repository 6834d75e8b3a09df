// Fills the grading table for colours from 0 to 1, which are tonemapped before they are looked up.
@shader Drovan/GradingTableLow

@pass Table
@cull Off
@depth nowrite Always
@shared
#include "Pipeline/fullScreen.glsl"

@fragment
#include "grading.glsl"
void main() { color = vec4(toLowRangeTable(grade(fromLowRangeTable(tableEntry()))), 1.0); }
