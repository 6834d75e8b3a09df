/*
 * Starts the test program a second time with the variable that makes it play the layered device,
 * runs only the marked tests there and passes if that process ends with code 0.
 */
using System.Diagnostics;
using Xunit;

namespace Tests.Rendering;

public sealed class LayeredDeviceTests
{
    [Fact]
    public async Task The_marked_tests_pass_on_a_device_of_the_newer_interfaces()
    {
        Assert.SkipWhen(LayeredDevice.IsPlayed, "This is the second process.");
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Tests"), ["--filter-trait", $"{LayeredDevice.Trait}={LayeredDevice.Too}"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { [LayeredDevice.Variable] = LayeredDevice.Name },
        };
        start.Environment.Remove("UPDATE_PICTURES"); // both devices must draw the same
        using Process second = Process.Start(start)!;
        // Both streams are read at once and before the wait, since a process that fills a pipe
        // nobody reads stops and would not end.
        string[] output = await Task.WhenAll(second.StandardOutput.ReadToEndAsync(), second.StandardError.ReadToEndAsync());
        await second.WaitForExitAsync();
        Assert.True(second.ExitCode == 0, string.Concat(output));
    }
}
