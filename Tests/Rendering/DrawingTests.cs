/*
 * Draws a quad with the error shader over a green clear on the graphics thread, reads the picture
 * back and checks which pixels each of the two has coloured.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class DrawingTests(GraphicsThread graphics)
{
    [Fact]
    public void Clears_the_part_that_the_error_shader_leaves() => graphics.Run(() =>
    {
        RenderTexture target = Pictures.Target(8, 8);
        var mesh = new Mesh();
        // With identity matrices these are clip coordinates, in which the target runs from -1 to
        // 1, so the quad fills the upper right quarter: 4 by 4 of the 8 by 8 pixels, the 16
        // counted below.
        mesh.SetVertices([new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        var material = new Material(Shader.Find("Hidden/Error")!);

        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(target);
        commands.ClearRenderTarget(ClearFlags.All, new Color(0, 1, 0));
        commands.SetViewProjectionMatrices(Matrix4x4.Identity, Matrix4x4.Identity);
        commands.DrawMesh(mesh, Matrix4x4.Identity, material);
        var context = new RenderContext();
        context.Execute(commands);
        commands.Release();
        context.Submit();

        Color32[] pixels = Pictures.Read(target);
        Assert.Equal(new Color32(0, 255, 0), pixels[0]);
        Assert.Equal(new Color32(255, 0, 255), pixels[^1]);
        Assert.Equal(16, pixels.Count(p => p == new Color32(255, 0, 255)));
    });
}
