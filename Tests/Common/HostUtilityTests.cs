/*
 * Tests small helpers that report trouble by a result or a log line: guarded callbacks, text
 * files, enum lookups and attribute search. LogCapture collects the lines, so a test can also show
 * that success logs nothing. The private types above the tests are sample input for the enum and
 * attribute helpers.
 */
using Plinth;
using Tulk;
using Xunit;

namespace Tests.Common;

public sealed class HostUtilityTests
{
    private enum Shape
    {
        Round = 1,
        Square = 2,
        Box = 2,
    }

    /// <summary>
    /// Inherited = false keeps the runtime's own lookup from finding the mark on derived classes,
    /// so only a walk up the base types can find it on Child.
    /// </summary>
    [AttributeUsage(AttributeTargets.Class, Inherited = false)]
    private sealed class MarkAttribute : Attribute;

    [Mark]
    private class Grandparent;

    private class Parent : Grandparent;

    private sealed class Child : Parent;

    [Fact]
    public void An_error_of_a_callback_is_logged_and_stays_there()
    {
        using var log = new LogCapture();
        Action<int, int> divide = (a, b) => _ = a / b;
        Func<int, int, int> quotient = (a, b) => a / b;
        divide.SafeInvoke(1, 0);
        // A function that throws yields the default of its result type, here 0.
        Assert.Equal(0, quotient.SafeInvoke(1, 0));
        Assert.Equal(3, quotient.SafeInvoke(6, 2));
        Assert.All(log.Errors, line => Assert.StartsWith("invoke action failed! System.DivideByZeroException", line));
        Assert.Equal(2, log.Errors.Count());
        ((Func<int>?)null).SafeInvoke();
    }

    [Fact]
    public void Text_files_fail_with_a_result()
    {
        using var log = new LogCapture();
        string path = Path.GetTempFileName();
        // A path below a file can't exist, so both reading and writing must fail there.
        string missing = Path.Combine(path, "none");
        try
        {
            Assert.True(FileHelper.TryWrite(path, "\u00E9"));
            // Exact bytes show that no byte order mark is written.
            Assert.Equal("\u00E9"u8.ToArray(), File.ReadAllBytes(path));
            Assert.True(FileHelper.TryRead(path, out string? text));
            Assert.Equal("\u00E9", text);
            // Null empties the file and counts as success.
            Assert.True(FileHelper.TryWrite(path, null));
            Assert.Equal(0, new FileInfo(path).Length);
            Assert.Empty(log.Lines);

            Assert.False(FileHelper.TryWrite(missing, "x"));
            Assert.False(FileHelper.TryRead(missing, out text));
            Assert.Null(text);
            Assert.StartsWith($"Failed to write file<{missing}>!\n", log.Errors.First());
            Assert.StartsWith($"Failed to read file<{missing}>!\n", log.Errors.Last());
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Fact]
    public void Two_names_may_share_a_value()
    {
        // The list starts with an entry to show that GetValues replaces the content: three values
        // come back, not four.
        var values = new List<Shape> { Shape.Round };
        EnumUtil<Shape>.GetValues(values);
        Assert.Equal([Shape.Round, Shape.Square, Shape.Square], values);
        Assert.Equal(3, EnumUtil<Shape>.Count);
        Assert.Equal((Shape)2, EnumUtil<Shape>.GetByName("Box"));
        // Names are case-sensitive, and an unknown one gives 0, which is no member of Shape.
        Assert.Equal((Shape)0, EnumUtil<Shape>.GetByName("box"));
        // Which of two names a shared value gets is not defined by .NET, so either will do.
        Assert.Contains(EnumUtil<Shape>.GetName(Shape.Box), new[] { "Box", "Square" });
    }

    [Fact]
    public void An_attribute_is_found_up_the_base_types()
    {
        Assert.NotNull(typeof(Child).GetCustomAttributeRecursive<MarkAttribute>());
        Assert.Null(typeof(HostUtilityTests).GetCustomAttributeRecursive<MarkAttribute>());
    }
}
