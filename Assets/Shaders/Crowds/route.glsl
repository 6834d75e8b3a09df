// Where a figure is on its route at the game's time.
struct TraceNode
{
    vec4 place;      // w: the heading from here on
    vec4 parameters; // y: the seconds of the loop at which the figure is here, w: its animation from here on
};

struct Figure
{
    vec4 times; // the loop's seconds, for how many of them it is there, by how many it is ahead; the share by which its animation is
    vec4 looks; // its colour group; not 0 when it comes and goes at once
};

layout(std430) readonly buffer traceNodeDatasBuffer { TraceNode traceNodes[]; };
layout(std430) readonly buffer npcParmDatasBuffer { Figure figures[]; };
uniform int TraceNodeDataCount;
uniform float _Time_G;

#ifdef UNIT_CULL
layout(std430) readonly buffer npcDataOffsetBuffer { int firstFigures[]; };
#endif

// The way from one node to the next; the last one leads back to the first. Nodes are counted among all figures'.
struct Leg
{
    int from;
    int to;
    float seconds;
    float share; // of it that lies behind the figure
};

float loopTime(Figure figure) { return figure.times.x > 0.0 ? mod(_Time_G + figure.times.z, figure.times.x) : 0.0; }

bool isThere(Figure figure) { return loopTime(figure) <= figure.times.y; }

float startOf(int node) { return traceNodes[node].parameters.y; }

// Spare nodes are the last ones, without a time and in one place. That need not be the origin: the editor moves and turns
// them with the others.
bool isSpare(int node, int last)
{
    for (int later = node; later <= last; later++)
    {
        if (startOf(later) != 0.0 || traceNodes[later].place.xyz != traceNodes[last].place.xyz)
            return false;
    }
    return true;
}

// A route ends where its times go back, or with its spare nodes.
bool continues(int node, int first)
{
    int last = first + TraceNodeDataCount - 1;
    return node < last && startOf(node + 1) >= startOf(node) && !isSpare(node + 1, last);
}

// The search begins at a node of the route that the figure has passed a moment ago.
Leg findLeg(int index, Figure figure, int passedNode)
{
    int first = index * TraceNodeDataCount;
    float time = loopTime(figure);
    if (time < startOf(first))
        time += figure.times.x; // still on the way back
    int from = startOf(passedNode) <= time ? passedNode : first;
    bool goesOn = continues(from, first);
    while (goesOn && startOf(from + 1) <= time)
        goesOn = continues(++from, first);

    int to = goesOn ? from + 1 : first;
    float seconds = startOf(to) + (goesOn ? 0.0 : figure.times.x) - startOf(from);
    return Leg(from, to, seconds, seconds > 0.0 ? clamp((time - startOf(from)) / seconds, 0.0, 1.0) : 0.0);
}

vec3 placeOn(Leg leg) { return mix(traceNodes[leg.from].place.xyz, traceNodes[leg.to].place.xyz, leg.share); }
