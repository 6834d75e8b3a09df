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
        using var buffer = new GraphicsBuffer(8, 4);
        var image = new RenderTexture(new RenderTextureDescriptor(2, 2, GraphicsFormat.Rgba8UNorm) { EnableRandomWrite = true });
        int add = shader.FindKernel("Add");
        int paint = shader.FindKernel("Paint");
        Assert.Equal((4, 1, 1), shader.GetGroupSize(add));

        uint[]? between = null;
        uint[]? after = null;
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetComputeBufferParam(shader, add, Shader.PropertyToId("_TestData"), buffer);
        commands.SetComputeBufferParam(shader, paint, Shader.PropertyToId("_TestData"), buffer);
        commands.SetComputeTextureParam(shader, paint, Shader.PropertyToId("_TestImage"), image);
        commands.SetBufferData<uint>(buffer, [1, 2, 3, 4, 5, 6, 7, 8]);
        commands.SetComputeIntParam(shader, Shader.PropertyToId("_TestAdd"), 10);
        commands.DispatchCompute(shader, add, 2, 1, 1);
        commands.RequestAsyncReadback(buffer, r => between = r.GetData<uint>().ToArray());
        commands.SetBufferData<uint>(buffer, [100], 1);
        commands.SetKeyword(shader, shader.FindKeyword("TEST_TWICE"), true);
        commands.DispatchCompute(shader, add, 1, 1, 1);
        commands.DispatchCompute(shader, paint, 1, 1, 1);
        commands.RequestAsyncReadback(buffer, r => after = r.GetData<uint>().ToArray());
        commands.WaitAllAsyncReadbackRequests();
        Graphics.Execute(commands);
        commands.Release();

        Assert.Equal<uint>([11, 12, 13, 14, 15, 16, 17, 18], between!);
        Assert.Equal<uint>([42, 220, 46, 48, 15, 16, 17, 18], after!);
        Assert.Equal(new Color32(255, 0, 42), Pictures.Read(image)[1]);
    });

    [Fact]
    public void Buffers_refuse_what_does_not_fit()
    {
        using var buffer = new GraphicsBuffer(4, 16);
        Assert.Throws<ArgumentOutOfRangeException>(() => buffer.SetData<int>(new int[17]));
        Assert.Throws<ArgumentOutOfRangeException>(() => CommandBuffer.Get().SetBufferData<int>(buffer, new int[5], 3));
        buffer.SetData<int>([7], 3);
        var back = new int[1];
        buffer.GetData(back.AsSpan(), 3);
        Assert.Equal(7, back[0]);
        buffer.Release();
        Assert.Throws<ObjectDisposedException>(() => buffer.SetData<int>([1]));
    }
}
