/*
 * Checks compute shaders from recording to readback, and the limits of graphics buffers. The first
 * two tests run on the graphics thread: they build a shader from text, record parameters,
 * dispatches and readbacks into one command buffer, and compare the results with values worked out
 * by hand. Each step reads what an earlier one wrote, so a dispatch, upload or readback that runs
 * out of order shows up as a wrong number. The last test takes no graphics thread.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class ComputeTests(GraphicsThread graphics)
{
    [Fact]
    public void Kernels_and_uploads_run_in_the_order_of_the_commands() => graphics.Run(() =>
    {
        ComputeShader shader = TestShaders.MakeCompute("""
            @compute Test
            @keywords TEST_TWICE
            @common
            uniform int _TestAdd;
            layout(std430) buffer _TestData { uint data[]; };
            @kernel Add 4 1 1
            void main()
            {
                uint sum = data[gl_GlobalInvocationID.x] + uint(_TestAdd);
            #ifdef TEST_TWICE
                sum *= 2u;
            #endif
                data[gl_GlobalInvocationID.x] = sum;
            }
            @kernel Paint 2 2 1
            layout(rgba8) uniform writeonly image2D _TestImage;
            void main() { imageStore(_TestImage, ivec2(gl_GlobalInvocationID.xy), vec4(gl_GlobalInvocationID.xy, float(data[0]) / 255.0, 1.0)); }
            """);
        // Eight elements of 4 bytes, one for each uint of the shader's array.
        using var buffer = new GraphicsBuffer(8, 4);
        var image = new RenderTexture(new RenderTextureDescriptor(2, 2, GraphicsFormat.Rgba8UNorm) { EnableRandomWrite = true });
        int add = shader.FindKernel("Add");
        int paint = shader.FindKernel("Paint");
        Assert.Equal((4, 1, 1), shader.GetGroupSize(add));

        uint[]? between = null;
        uint[]? after = null;
        CommandBuffer commands = CommandBuffer.Get();
        // Buffers and textures are set for one kernel at a time, so both kernels need the data
        // buffer; the integer and the keyword below belong to the whole shader.
        commands.SetComputeBufferParam(shader, add, Shader.PropertyToId("_TestData"), buffer);
        commands.SetComputeBufferParam(shader, paint, Shader.PropertyToId("_TestData"), buffer);
        commands.SetComputeTextureParam(shader, paint, Shader.PropertyToId("_TestImage"), image);
        commands.SetBufferData<uint>(buffer, [1, 2, 3, 4, 5, 6, 7, 8]);
        commands.SetComputeIntParam(shader, Shader.PropertyToId("_TestAdd"), 10);
        // Two groups of four cover all eight elements and add 10 to each.
        commands.DispatchCompute(shader, add, 2, 1, 1);
        // Has to see the state between the two dispatches, although the later commands are already
        // recorded when the callback runs.
        commands.RequestAsyncReadback(buffer, r => between = r.GetData<uint>().ToArray());
        // Overwrites element 1 only, so the second dispatch starts from 11, 100, 13, 14.
        commands.SetBufferData<uint>(buffer, [100], 1);
        commands.SetKeyword(shader, shader.FindKeyword("TEST_TWICE"), true);
        // One group reaches the first four elements, now with the keyword: (11 + 10) * 2 = 42,
        // (100 + 10) * 2 = 220, 46 and 48. The other four stay as they were.
        commands.DispatchCompute(shader, add, 1, 1, 1);
        commands.DispatchCompute(shader, paint, 1, 1, 1);
        commands.RequestAsyncReadback(buffer, r => after = r.GetData<uint>().ToArray());
        // Makes sure that both callbacks have run before the assertions read their results.
        commands.WaitAllAsyncReadbackRequests();
        Graphics.Execute(commands);
        commands.Release();

        Assert.Equal<uint>([11, 12, 13, 14, 15, 16, 17, 18], between!);
        Assert.Equal<uint>([42, 220, 46, 48, 15, 16, 17, 18], after!);
        // Pixel 1 is x = 1, y = 0: full red, no green, and data[0] = 42 as blue.
        Assert.Equal(new Color32(255, 0, 42), Pictures.Read(image)[1]);
    });

    [Fact]
    public void A_kernel_counts_the_groups_of_the_next_one_which_fills_a_volume_for_a_third() => graphics.Run(() =>
    {
        ComputeShader shader = TestShaders.MakeCompute("""
            @compute Test
            @common
            layout(std140) uniform TestParameters { ivec3 _TestSize; float _TestScale; };
            @kernel Count 1 1 1
            layout(std430) writeonly buffer _TestGroups { uint unused; uint groups[3]; };
            void main() { groups = uint[](_TestSize.x, _TestSize.y, _TestSize.z); }
            @kernel Fill 1 1 1
            layout(std140) uniform TestConstants { vec4 offset; };
            layout(rgba16f) uniform writeonly image3D _TestVolume;
            void main() { imageStore(_TestVolume, ivec3(gl_GlobalInvocationID), vec4(gl_GlobalInvocationID, 1.0) * _TestScale + offset); }
            @kernel Pick 1 1 1
            uniform sampler3D _TestSource;
            layout(rgba32f) uniform writeonly image2D _TestLevel;
            void main() { imageStore(_TestLevel, ivec2(0), texelFetch(_TestSource, _TestSize - 1, 0)); }
            """);
        // The first kernel writes the group counts here, after one unused uint, and the second
        // dispatch takes them from byte 4 on.
        using var groups = new GraphicsBuffer(4, 4, GraphicsBufferType.IndirectArguments);
        using var constants = new GraphicsBuffer(2, 256, GraphicsBufferType.Constant);
        // The start counts elements of the buffer, here 256 bytes each, so the four floats lie at
        // byte 256, where the block is bound below with its 16 bytes.
        constants.SetData<float>([10, 20, 30, 40], 1);
        var volume = new RenderTexture(new RenderTextureDescriptor(2, 3, GraphicsFormat.Rgba16Float)
        {
            Dimension = TextureDimension.Texture3D,
            VolumeDepth = 4,
            EnableRandomWrite = true,
        });
        // Level 1 of a 2 by 2 texture is a single texel, the one that the last kernel writes.
        var levels = new RenderTexture(new RenderTextureDescriptor(2, 2, GraphicsFormat.Rgba32Float) { UseMipMap = true, MipCount = 2, EnableRandomWrite = true });

        Vector4 picked = default;
        TestShaders.Run(commands =>
        {
            commands.SetComputeIntParams(shader, Shader.PropertyToId("_TestSize"), 2, 3, 4);
            commands.SetComputeFloatParam(shader, Shader.PropertyToId("_TestScale"), 2);
            commands.SetComputeConstantBufferParam(shader, Shader.PropertyToId("TestConstants"), constants, 256, 16);
            // Kernels go by their order in the text: 0 counts, 1 fills, 2 picks.
            commands.SetComputeBufferParam(shader, 0, Shader.PropertyToId("_TestGroups"), groups);
            commands.SetComputeTextureParam(shader, 1, Shader.PropertyToId("_TestVolume"), volume);
            commands.SetComputeTextureParam(shader, 2, Shader.PropertyToId("_TestSource"), volume);
            commands.SetComputeTextureParam(shader, 2, Shader.PropertyToId("_TestLevel"), new RenderTargetIdentifier(levels, mipLevel: 1));
            commands.DispatchCompute(shader, 0, 1, 1, 1);
            // Takes 2, 3 and 4 groups of one invocation each, which is one for each texel of the
            // volume.
            commands.DispatchCompute(shader, 1, groups, 4);
            commands.DispatchCompute(shader, 2, 1, 1, 1);
            commands.RequestAsyncReadback(levels, 1, readback => picked = readback.GetData<Vector4>()[0]);
            commands.WaitAllAsyncReadbackRequests();
        });

        // The last texel is (1, 2, 3) with 1 as its fourth value. Doubled, and with the offset
        // added, that is 2 + 10, 4 + 20, 6 + 30 and 2 + 40.
        Assert.Equal(new Vector4(12, 24, 36, 42), picked);
        // The smallest value written is 0 * 2 + 10, so each of the 4 channels of all 24 texels
        // must reach 10; a texel that was left out would be missing from the count.
        Assert.Equal(2 * 3 * 4 * 4, Pictures.Read<Half>(volume).Count(value => value >= (Half)10));
    });

    [Fact]
    public void Buffers_refuse_what_does_not_fit()
    {
        using var buffer = new GraphicsBuffer(4, 16);
        // The buffer has 4 * 16 = 64 bytes, and 17 integers take 68.
        Assert.Throws<ArgumentOutOfRangeException>(() => buffer.SetData<int>(new int[17]));
        // Element 3 starts at byte 48, and 20 more bytes end at 68. The error comes while
        // recording, before anything is executed.
        Assert.Throws<ArgumentOutOfRangeException>(() => CommandBuffer.Get().SetBufferData<int>(buffer, new int[5], 3));
        buffer.SetData<int>([7], 3);
        var back = new int[1];
        buffer.GetData(back.AsSpan(), 3);
        Assert.Equal(7, back[0]);
        buffer.Release();
        // The buffer is still in scope here, and the using declaration disposes it once more after
        // this.
        Assert.Throws<ObjectDisposedException>(() => buffer.SetData<int>([1]));
    }
}
