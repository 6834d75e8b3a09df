// Smooths the edges of a picture: along an edge, pixels are mixed with their neighbours on the same side of it.
const float LEAST_CONTRAST = 0.05;   // of brightness as it is seen, 0 to 1
const float RELATIVE_CONTRAST = 0.125;
const float LONGEST_REACH = 8.0;     // in pixels

// _POINT_SAMPLING: the target has as many pixels as the picture, so nothing that is asked for lies between them.
vec4 pixelNear(sampler2D picture, float scale, vec2 place, int x, int y)
{
    vec2 size = vec2(textureSize(picture, 0));
#ifdef _POINT_SAMPLING
    return texelFetch(picture, clamp(ivec2(place * size) + ivec2(x, y), ivec2(0), ivec2(size) - 1), 0);
#else
    return readUsed(picture, scale, place + vec2(x, y) / (size * scale));
#endif
}

float brightness(vec4 c) { return sqrt(dot(clamp(c.rgb, 0.0, 1.0), vec3(0.299, 0.587, 0.114))); }

// With reachesFar, long steps are smoothed too, for two readings more.
vec4 smoothEdges(sampler2D picture, float scale, vec2 place, bool reachesFar)
{
    vec4 middle = pixelNear(picture, scale, place, 0, 0);
    float m = brightness(middle);
    float sw = brightness(pixelNear(picture, scale, place, -1, -1));
    float se = brightness(pixelNear(picture, scale, place, 1, -1));
    float nw = brightness(pixelNear(picture, scale, place, -1, 1));
    float ne = brightness(pixelNear(picture, scale, place, 1, 1));
    float darkest = min(m, min(min(sw, se), min(nw, ne)));
    float brightest = max(m, max(max(sw, se), max(nw, ne)));
    bool hasEdge = brightest - darkest >= max(LEAST_CONTRAST, brightest * RELATIVE_CONTRAST);

    // Across the steepest change lies the edge; the mixing goes along it.
    vec2 along = vec2((sw + se) - (nw + ne), (ne + se) - (nw + sw));
    float shortest = min(abs(along.x), abs(along.y)) + max((sw + se + nw + ne) * 0.03125, 1.0 / 128.0);
    along = clamp(along / shortest, -LONGEST_REACH, LONGEST_REACH) / (vec2(textureSize(picture, 0)) * scale);

    // Drivers that run both sides of a branch still leave out the turns of a loop.
    int first = reachesFar ? 0 : 1;
    int end = hasEdge ? 4 - first : 0;
    vec4 close = vec4(0.0);
    vec4 wide = vec4(0.0);
    for (int i = first; i < end; i++)
    {
        vec4 c = readUsed(picture, scale, place + along * (float(i) / 3.0 - 0.5));
        wide += c * 0.25;
        if (i == 1 || i == 2)
            close += c * 0.5;
    }
    float w = brightness(wide);
    // Too wide a reach has left the edge and brought colours from elsewhere.
    vec4 smoothed = !reachesFar || w < darkest || w > brightest ? close : wide;
    return hasEdge ? vec4(smoothed.rgb, middle.a) : middle;
}
