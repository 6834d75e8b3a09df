// What a lit shader says about a point of its surface. The shader fills it in readSurface().
struct Surface
{
    vec3 baseColor;
    float alpha;
    vec3 normal; // in the world, of unit length
    float metallic;
    float smoothness;
    float occlusion;
    vec3 emission;
    float clearCoat; // strength of a second, smooth layer
    float clearCoatSmoothness;
    float translucency; // share of the light from behind that shines through
};

Surface emptySurface()
{
    return Surface(vec3(1.0), 1.0, vec3(0.0, 1.0, 0.0), 0.0, 0.5, 1.0, vec3(0.0), 0.0, 0.0, 0.0);
}
