// Motion is the way that a pixel has come since the last frame, as a share of the picture. A target without a sign holds
// it around a middle that it can store exactly.
const float NO_MOTION = 32767.0 / 65535.0;

vec2 toUnsignedMotion(vec2 motion) { return motion * 0.5 + NO_MOTION; }
vec2 fromUnsignedMotion(vec2 stored) { return (stored - NO_MOTION) * 2.0; }
