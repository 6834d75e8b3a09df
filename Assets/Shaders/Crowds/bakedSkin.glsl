// Bones from an animation texture. An animation is a run of texels from its first one on, row after row: frame after frame, in a
// frame bone after bone, for a bone the three rows of its matrix. A row takes two texels, the high and the low bytes of four
// numbers from -4 to 4.
//
// texCoord1.x of a vertex is its first bone, with the share of a second one as the fraction; texCoord1.y is that second one.
const int TexelsOfBone = 6;
uniform sampler2D _AnimationTex;
uniform float _FPS;

#ifdef _HAS_GPU_SKIN_BONE_BUFFER
layout(std430) readonly buffer gpuSkinBoneMatBuffer { mat3x4 boneMatrices[]; }; // in the order of the texture

mat3x4 bakedBone(int texel, int width) { return boneMatrices[min(texel / TexelsOfBone, boneMatrices.length() - 1)]; }
#else
vec4 bakedBytes(int texel, int width) { return round(texelFetch(_AnimationTex, ivec2(texel % width, texel / width), 0) * 255.0); }

vec4 bakedRow(int texel, int width) { return (bakedBytes(texel, width) * 256.0 + bakedBytes(texel + 1, width)) / 8192.0 - 4.0; }

mat3x4 bakedBone(int texel, int width) { return mat3x4(bakedRow(texel, width), bakedRow(texel + 2, width), bakedRow(texel + 4, width)); }
#endif

// What moves this vertex, as in vec4(position, 1.0) * skin. Without bones or seconds the mesh stays as it is.
mat3x4 bakedSkin(vec2 firstTexel, float seconds, float loops, int boneCount, int width)
{
    if (boneCount <= 0 || width <= 0 || seconds <= 0.0)
        return mat3x4(1.0);
    int frames = max(int(round(seconds * _FPS)), 1);
    int frame = min(int(fract(loops) * float(frames)), frames - 1);
    int start = int(firstTexel.y) * width + int(firstTexel.x) + frame * boneCount * TexelsOfBone;
    mat3x4 skin = bakedBone(start + int(texCoord1.x) * TexelsOfBone, width);
    float share = fract(texCoord1.x);
    if (share > 0.0)
        skin = skin * (1.0 - share) + bakedBone(start + int(round(texCoord1.y)) * TexelsOfBone, width) * share;
    return skin;
}
