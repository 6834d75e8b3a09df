// The layers of the height fog, and the rays that run through them. The numbers measure in hundredths of a unit, the
// functions in whole ones.
#include "Engine/camera.glsl"
#include "Engine/clipDepth.glsl"
#include "Pipeline/encoding.glsl"

uniform vec4 _ExponentialFogParameters;  // y: the first layer's falloff, z: the greatest height of an observer, w: start distance
uniform vec4 _ExponentialFogParameters2; // the second layer: y falloff, z density, w height
uniform vec4 _ExponentialFogParameters3; // the first layer: x density, y height; w: cut-off distance
uniform float eng_ProjectIsLinear;
uniform mat4 eng_MatrixInvP;

const float STEPS_PER_UNIT = 100.0;

// Colours arrive as people give them.
vec3 givenColor(vec3 srgb) { return eng_ProjectIsLinear > 0.5 ? fromSrgb(srgb) : srgb; }

// Of both layers: how often their density has doubled at a height, and their densities when it has so often.
vec2 doublingsAt(float height)
{
    return vec2(_ExponentialFogParameters.y, _ExponentialFogParameters2.y)
        * (vec2(_ExponentialFogParameters3.y, _ExponentialFogParameters2.w) - height * STEPS_PER_UNIT);
}

vec2 densities(vec2 doublings)
{
    return vec2(_ExponentialFogParameters3.x, _ExponentialFogParameters2.z) * STEPS_PER_UNIT * exp2(clamp(doublings, -80.0, 40.0));
}

// The share of the light that gets through along a straight way from one height to another.
float transmittance(float from, float to, float way)
{
    vec2 a = doublingsAt(from), b = doublingsAt(to);
    vec2 first = densities(a), last = densities(b);
    vec2 mean = mix((first - last) / ((a - b) * log(2.0)), 0.5 * (first + last), lessThan(abs(a - b), vec2(0.02)));
    return exp(-(mean.x + mean.y) * way);
}

// The point at the depth z of the view is origin + direction * z, for every kind of projection.
struct Ray
{
    vec3 origin;
    vec3 direction;
};

// In the camera's own space.
Ray rayInView(vec2 place)
{
    vec4 near = eng_MatrixInvP * vec4(place * 2.0 - 1.0, NEAR_CLIP_DEPTH, 1.0);
    vec4 further = eng_MatrixInvP * vec4(place * 2.0 - 1.0, 0.5, 1.0); // a very distant far plane is rounded to infinity
    vec3 direction = further.xyz / further.w - near.xyz / near.w;
    direction /= -direction.z;
    return Ray(near.xyz / near.w - direction * _ProjectionParams.y, direction);
}

// In the world. Its places are too coarse, far from the origin, to take the direction from two of them.
Ray rayThrough(vec2 place, mat4 clipToWorld)
{
    vec4 near = clipToWorld * vec4(place * 2.0 - 1.0, NEAR_CLIP_DEPTH, 1.0);
    vec3 direction = mat3(eng_MatrixInvV) * rayInView(place).direction;
    return Ray(near.xyz / near.w - direction * _ProjectionParams.y, direction);
}
