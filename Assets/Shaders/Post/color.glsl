// Small helpers for colours.
uniform float eng_ProjectIsLinear;

float luminance(vec3 c) { return dot(c, vec3(0.2126, 0.7152, 0.0722)); }
float largest(vec3 c) { return max(c.r, max(c.g, c.b)); }

// Effects compute in linear colours. For a project in gamma space the square is near enough, and the root undoes it exactly.
vec3 fromProject(vec3 c) { return eng_ProjectIsLinear > 0.5 ? c : c * c; }
vec3 toProject(vec3 c) { return eng_ProjectIsLinear > 0.5 ? c : sqrt(max(c, 0.0)); }

// Light of any brightness as numbers from 0 to 1 whose steps look about alike, and back. What is not a number becomes black.
const float MOST_SQUEEZED = 0.998;
vec3 squeeze(vec3 c)
{
    c = mix(vec3(0.0), min(c, 65000.0), greaterThan(c, vec3(0.0)));
    return sqrt(c / (1.0 + c));
}

// A hair too bright: a target of few bits may round down, and a colour that was left alone would lose a whole step.
vec3 unsqueeze(vec3 s)
{
    s = clamp(s, 0.0, MOST_SQUEEZED);
    return 1.0002 * s * s / (1.0 - s * s);
}

// Brightness, orange against blue, and green against purple.
vec3 toYCoCg(vec3 c) { return vec3(0.25 * (c.r + c.b) + 0.5 * c.g, 0.5 * (c.r - c.b), 0.5 * c.g - 0.25 * (c.r + c.b)); }
vec3 fromYCoCg(vec3 c) { return vec3(c.x + c.y - c.z, c.x + c.z, c.x - c.y - c.z); }

// Bright colours in eight bits: alpha holds a common factor.
const float RGBM_RANGE = 8.0;
vec4 toRgbm(vec3 c)
{
    float factor = ceil(clamp(largest(c) / RGBM_RANGE, 1.0 / 255.0, 1.0) * 255.0) / 255.0;
    return vec4(c / (factor * RGBM_RANGE), factor);
}

vec3 fromRgbm(vec4 c) { return c.rgb * (c.a * RGBM_RANGE); }
