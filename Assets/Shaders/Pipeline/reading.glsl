// With dynamic resolution only the lower left part of a texture is in use: nothing may come from beyond it.
// It is whole pixels, as the viewport is: read by the bare scale, a history would creep a little with every frame.
vec2 usedSize(vec2 size, float scale) { return ceil(size * scale); }

vec2 usedPart(vec2 coordinates, vec2 size, float scale)
{
    vec2 used = usedSize(size, scale);

    // Right at the last texel's middle a filter takes the next one too. Its weight is 0, but that is no help against a NaN.
    vec2 last = used - 0.5 - min(size - used, 1.0) / 128.0;
    return max(min(coordinates * used, last), 0.5) / size;
}

// The colour at a place from 0 to 1 of the part in use.
vec4 readUsed(sampler2D picture, float scale, vec2 place)
{
    return textureLod(picture, usedPart(place, vec2(textureSize(picture, 0)), scale), 0.0);
}

// The same through a cubic curve, which keeps detail. Of its 16 pixels the corners are left out and the others read in pairs.
vec4 readUsedSharply(sampler2D picture, float scale, vec2 place)
{
    vec2 pixel = 1.0 / usedSize(vec2(textureSize(picture, 0)), scale);
    vec2 f = fract(place / pixel - 0.5), g = 1.0 - f;
    vec2 first = place - f * pixel;
    vec2 before = -0.5 * f * g * g, after = -0.5 * f * f * g;
    vec2 inner = 1.0 - before - after;
    vec2 middle = first + pixel * (f * (0.5 + f * (2.0 - 1.5 * f)) / inner);
    vec4 weights = vec4(before.x * inner.y, after.x * inner.y, before.y * inner.x, after.y * inner.x);
    vec4 sum = readUsed(picture, scale, middle) * (inner.x * inner.y)
        + readUsed(picture, scale, vec2(first.x - pixel.x, middle.y)) * weights.x
        + readUsed(picture, scale, vec2(first.x + 2.0 * pixel.x, middle.y)) * weights.y
        + readUsed(picture, scale, vec2(middle.x, first.y - pixel.y)) * weights.z
        + readUsed(picture, scale, vec2(middle.x, first.y + 2.0 * pixel.y)) * weights.w;
    return max(sum / (inner.x * inner.y + dot(weights, vec4(1.0))), 0.0);
}
