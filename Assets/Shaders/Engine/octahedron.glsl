// All directions on a square from -1 to 1: those with positive z in the diamond in the middle, the others in the corners.
vec2 octahedronFolded(vec2 place)
{
    return (1.0 - abs(place.yx)) * mix(vec2(-1.0), vec2(1.0), greaterThanEqual(place, vec2(0.0)));
}

vec2 toOctahedron(vec3 direction)
{
    vec3 d = direction / max(abs(direction.x) + abs(direction.y) + abs(direction.z), 1e-6);
    return d.z >= 0.0 ? d.xy : octahedronFolded(d.xy);
}

vec3 fromOctahedron(vec2 place)
{
    float z = 1.0 - abs(place.x) - abs(place.y);
    return normalize(vec3(z >= 0.0 ? place : octahedronFolded(place), z));
}
