// Puts a vertex of a figure on its route, turned, moved by its bones, dressed and lit.
#include "placed.glsl"

#ifdef VERTEX_STAGE
#include "route.glsl"
#include "bakedSkin.glsl"
#include "Engine/colors.glsl"

const float FullTurn = 6.2831855;
const float SecondsToAppear = 0.5;

layout(std430) readonly buffer cullingResultBuffer { ivec2 seenFigures[]; };
layout(std430) readonly buffer animationUVsBuffer { vec4 animations[]; }; // first texel, seconds
layout(std430) readonly buffer clothColorsBuffer { vec4 clothColors[]; }; // four for a group
uniform int drawIndex;
uniform float TurnSpeed;
uniform int gpuDrivenBoneCount;
uniform int gpuDrivenAnimationTextureSize;

// The figure of this instance, and a node that it has passed.
ivec2 findFigure()
{
    int slot = gl_InstanceID;
#ifdef UNIT_CULL
    slot += firstFigures[drawIndex];
#endif
#ifdef COMPUTER_CULLING
    return seenFigures[slot];
#else
    return ivec2(slot, slot * TraceNodeDataCount);
#endif
}

// At each node the figure begins to turn from its last heading to the new one, the short way, and is done by the next node.
float headingOn(Leg leg, int first)
{
    int before = leg.from - 1;
    if (leg.from == first)
    {
        for (before = first; continues(before, first);)
            before++;
    }
    float start = traceNodes[before].place.w;
    float turn = traceNodes[leg.from].place.w - start;
    turn -= FullTurn * round(turn / FullTurn);
    return start + sign(turn) * min(abs(turn), max(TurnSpeed * leg.seconds, abs(turn)) * leg.share);
}

// A figure that is there for a part of its loop grows out of the ground and shrinks into it.
float sizeOf(Figure figure)
{
    if (!isThere(figure))
        return 0.0;
    if (figure.looks.y != 0.0 || figure.times.y >= figure.times.x)
        return 1.0;
    float time = loopTime(figure);
    return smoothstep(0.0, SecondsToAppear, min(time, figure.times.y - time));
}

// The alpha of a vertex's colour names its piece of clothing in fifths; 1 stands for none.
vec4 clothOf(Figure figure)
{
    int piece = int(round(vertexColor.a * 5.0));
    int group = clamp(int(figure.looks.x), 0, clothColors.length() / 4 - 1);
    vec4 color = clothColors[group * 4 + min(piece, 3)];
    return vec4(toProjectColor(color.rgb), piece < 4 ? color.a : 0.0);
}

PlacedVertex placeVertex()
{
    ivec2 found = findFigure();
    Figure figure = figures[found.x];
    Leg leg = findLeg(found.x, figure, found.y);

    vec4 animation = animations[clamp(int(traceNodes[leg.from].parameters.w), 0, animations.length() - 1)];
    mat3x4 skin = bakedSkin(animation.xy, animation.z, _Time_G / animation.z + figure.times.w, gpuDrivenBoneCount, gpuDrivenAnimationTextureSize);
    float heading = headingOn(leg, found.x * TraceNodeDataCount);
    mat3 turn = mat3(cos(heading), 0.0, -sin(heading), 0.0, 1.0, 0.0, sin(heading), 0.0, cos(heading));

    vec3 world = placeOn(leg) + turn * (vec4(position, 1.0) * skin) * sizeOf(figure);
    vec3 n = normalize(turn * (vec4(normal, 0.0) * skin));
    return PlacedVertex(world, n, clothOf(figure), mix(probeLight(leg.from, n), probeLight(leg.to, n), leg.share));
}
#endif
