// A lamp as the pipeline uploads it: 36 bytes. Vectors would be padded, so it has none.
struct Lamp
{
    float x, y, z;
    float range;
    int type; // 0 spot, 2 point
    float forwardX, forwardY, forwardZ;
    float spotAngle; // the full one, in degrees
};

vec3 positionOf(Lamp lamp) { return vec3(lamp.x, lamp.y, lamp.z); }

vec3 forwardOf(Lamp lamp) { return vec3(lamp.forwardX, lamp.forwardY, lamp.forwardZ); }

// A spot light that opens to half of space or more counts as a ball.
bool isCone(Lamp lamp) { return lamp.type == 0 && lamp.spotAngle < 179.0; }
