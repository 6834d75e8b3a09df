// The props of all batches, one batch after the other.
layout(std430) readonly buffer staticThingsNodeDataBuffer { mat4 placements[]; };
layout(std430) readonly buffer dataOffsetBuffer { int firstPlacements[]; };
