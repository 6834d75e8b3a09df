// The grid of the volumetric fog. Cell k lies between the slices k - 1 and k; its sum reaches from the camera to slice k.
uniform vec4 _GridSize;    // cells; w: start distance
uniform vec4 _GridZParams; // w: view distance

float sliceAt(float depth) { return log2(max(depth * _GridZParams.x + _GridZParams.y, 1.0)) * _GridZParams.z; }
float depthAt(float slice) { return (exp2(max(slice, 0.0) / _GridZParams.z) - _GridZParams.y) / _GridZParams.x; }
