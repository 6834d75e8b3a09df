// Depths in clip space, after the division by w, end at 1 and begin at -1 or at 0, as the device wants them.
#ifdef CLIP_DEPTH_FROM_ZERO
#define NEAR_CLIP_DEPTH 0.0
#else
#define NEAR_CLIP_DEPTH -1.0
#endif

// From the depth in a texture, 0 to 1, to the one in clip space.
float clipDepthOf(float depth) { return mix(NEAR_CLIP_DEPTH, 1.0, depth); }

// The way back.
float storedDepthOf(float clipDepth) { return (clipDepth - NEAR_CLIP_DEPTH) / (1.0 - NEAR_CLIP_DEPTH); }
