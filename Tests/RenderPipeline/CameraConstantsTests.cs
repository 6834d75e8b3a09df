/*
 * Checks the sub-pixel offsets that Jitter gives per frame, how they move both kinds of
 * projection, and the matrices that link a camera's view to its last one. The last test renders
 * two frames, because the first has no predecessor to compare with.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

public sealed class CameraConstantsTests
{
    /// <summary>
    /// The offsets equal points of the Halton sequence in bases 2 and 3, less a half: 1/2 and 1/3
    /// give (0, -1/6), then 1/4 and 2/3 give (-0.25, 1/6).
    /// </summary>
    [Theory]
    [InlineData(0, 0, -1 / 6f)]
    [InlineData(1, -0.25f, 1 / 6f)]
    [InlineData(1024, 0, -1 / 6f)] // from here on again
    public void The_picture_moves_by_parts_of_a_pixel(int frame, float x, float y)
    {
        Jitter.CalculateJitter(frame, out Vector2 jitter);
        Assert.Equal(x, jitter.X, 5);
        Assert.Equal(y, jitter.Y, 5);
    }

    [Fact]
    public void Both_projections_move_the_picture_the_same_way()
    {
        using var pipeline = new PipelineHarness(100, 50);
        Camera camera = pipeline.Make<Camera>();
        var offset = new Vector2(0.5f, -0.25f);
        var point = new Vector4(1, 2, -10, 1);
        // Divides by w before comparing, then scales by half of 100 by 50, since the visible range
        // is 2 wide and 2 high.
        Vector2 Shift(Matrix4x4 moved, Matrix4x4 original)
        {
            var a = Vector4.Transform(point, moved);
            var b = Vector4.Transform(point, original);
            return new Vector2(a.X / a.W - b.X / b.W, a.Y / a.W - b.Y / b.W) * new Vector2(50, 25); // in pixels
        }

        Vector2 perspective = Shift(Jitter.GetJitteredPerspectiveProjectionMatrix(camera, offset), camera.Projection);
        // Switched only after the first Shift, which needs the perspective Projection as its
        // original.
        camera.Orthographic = true;
        Vector2 orthographic = Shift(Jitter.GetJitteredOrthographicProjectionMatrix(camera, offset), camera.Projection);
        Assert.Equal(-0.5f, perspective.X, 3);
        Assert.Equal(0.25f, perspective.Y, 3);
        Assert.Equal(perspective.X, orthographic.X, 3);
        Assert.Equal(perspective.Y, orthographic.Y, 3);
    }

    [Fact]
    public void Each_camera_remembers_its_own_last_view()
    {
        using var pipeline = new PipelineHarness(100, 50);
        Camera still = pipeline.Make<Camera>("still");
        Camera moving = pipeline.Make<Camera>("moving");
        RenderPipelineHost.RenderFrame();
        CameraData[] cameras = [.. PipelineHarness.Pipeline.Renderers.Select(r => r.cameraData)];
        Assert.All(cameras, c => Assert.True(IsIdentity(c.clipToPrevClipMatrix), $"{c.camera.Name} has no last frame yet"));

        // Taken before the move, since the next frame must publish this view as the previous one.
        Matrix4x4 before = moving.WorldToCamera;
        moving.Transform.Position = new Vector3(1, 2, 3);
        RenderPipelineHost.RenderFrame();
        Assert.True(IsIdentity(cameras[0].clipToPrevClipMatrix));
        Assert.False(IsIdentity(cameras[1].clipToPrevClipMatrix));
        Assert.Equal(before, Shader.GetGlobalMatrix(ShaderPropertyId.previousVMatrix)); // the moving camera is drawn last
        Assert.NotNull(still);
    }

    /// <summary>
    /// Allows 0.001 per element for rounding; i = 6 is row 1, column 2.
    /// </summary>
    private static bool IsIdentity(Matrix4x4 matrix)
    {
        Matrix4x4 difference = matrix - Matrix4x4.Identity;
        for (int i = 0; i < 16; i++)
        {
            if (MathF.Abs(difference[i / 4, i % 4]) > 0.001f)
                return false;
        }
        return true;
    }
}
