/*
 * Checks what command buffers and the render context hold on to, by their lists of commands and
 * without a graphics device thread. A buffer copies its arguments while recording, and a context
 * takes over the commands when it executes a buffer. Callers may therefore change arrays, clear
 * buffers and release them before Submit.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class CommandBufferTests
{
    private static readonly int Values = Shader.PropertyToId("_TestValues");

    [Fact]
    public void Arguments_are_copied_when_they_are_recorded()
    {
        CommandBuffer commands = CommandBuffer.Get("test");
        CommandBuffer same = CommandBuffer.Get();
        var values = new float[] { 1, 2.5f };
        commands.SetGlobalFloatArray(Values, values);
        same.SetGlobalFloatArray(Values, values);
        // One buffer has a name and the other has none, so the name is no part of the comparison.
        Assert.True(commands.ContentEquals(same));

        // Only the second buffer is recorded again. The first must still hold 2.5, or the two
        // would be equal again.
        values[1] = 3;
        same.Clear();
        same.SetGlobalFloatArray(Values, values);
        Assert.False(commands.ContentEquals(same));
        Assert.EndsWith("= 1, 2.5", Assert.Single(commands.List()));
        commands.Release();
        same.Release();
    }

    [Fact]
    public void A_context_keeps_the_commands_of_a_buffer_that_was_cleared()
    {
        var context = new RenderContext();
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(BuiltinRenderTarget.CameraTarget, LoadAction.Clear);
        commands.BeginSample("opaque");
        context.Execute(commands);
        commands.Clear();
        commands.SetViewProjectionMatrices(Matrix4x4.Identity, Matrix4x4.Identity);
        context.Execute(commands);
        commands.Release();

        IReadOnlyList<string> lines = context.List();
        // Two commands from before the Clear and one from after it, in the order of execution.
        Assert.Equal(3, lines.Count);
        Assert.Contains("CameraTarget", lines[0]);
        Assert.Contains("opaque", lines[1]);
        Assert.Contains("SetViewProjection", lines[2]);
        context.Submit();
        Assert.Empty(context.List());
    }
}
