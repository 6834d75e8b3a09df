/*
 * Sorts the types of shader uniforms: TryGet maps a sampler to the texture target it reads and
 * tells whether it compares depths, while IsImage recognises image uniforms.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

internal static class GlSamplerTypes
{
    /// <summary>The kind of texture that a sampler reads; false for a uniform that is no sampler.</summary>
    internal static bool TryGet(UniformType type, out TextureTarget target, out bool compares)
    {
        compares = type is UniformType.Sampler2DShadow or UniformType.Sampler2DArrayShadow or UniformType.SamplerCubeShadow;
        // Zero is no texture target, so it marks a type without a match. Sampler2DArrayShadow
        // gives Texture2DArray with compares true; a Float, but also an unlisted sampler such as
        // Sampler1D, gives 0 and thus false.
        target = type switch
        {
            UniformType.Sampler2D or UniformType.IntSampler2D or UniformType.UnsignedIntSampler2D or UniformType.Sampler2DShadow => TextureTarget.Texture2D,
            UniformType.Sampler3D or UniformType.IntSampler3D or UniformType.UnsignedIntSampler3D => TextureTarget.Texture3D,
            UniformType.SamplerCube or UniformType.SamplerCubeShadow => TextureTarget.TextureCubeMap,
            UniformType.Sampler2DArray or UniformType.IntSampler2DArray or UniformType.UnsignedIntSampler2DArray or UniformType.Sampler2DArrayShadow => TextureTarget.Texture2DArray,
            UniformType.SamplerCubeMapArray => TextureTarget.TextureCubeMapArray,
            UniformType.Sampler2DMultisample => TextureTarget.Texture2DMultisample,
            _ => 0,
        };
        return target != 0;
    }

    /// <summary>Images take one run of numbers.</summary>
    internal static bool IsImage(UniformType type) => (GLEnum)type is >= GLEnum.Image1D and <= GLEnum.UnsignedIntImage2DMultisampleArray;
}
