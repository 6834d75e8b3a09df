using Engine;
using Xunit;

namespace Tests.Window;

public sealed class X11PressTests
{
    /// <summary>
    /// Orders that a server under a window manager gives: D and U from the device, d and u from the pointer, each with its
    /// time. A press counts when it finds the button up, as in SDL, or is made up for.
    /// </summary>
    [Theory]
    [InlineData("D1 d1 U2 u2", 1)]
    [InlineData("D1 U2 d1 u2", 1)] // the pointer's reports were held back
    [InlineData("D1 U1 d1 u1 D31 U31 d31 u31", 2)]
    [InlineData("D1 U2 D3 U4 d1 u2 d3 u4", 2)]
    [InlineData("D4294967295 U0 D1 U2 d4294967295 u0 d1 u2", 2)]
    [InlineData("D1 d1 U2 u2 d3 u4", 2)] // without the focus only the pointer is heard
    [InlineData("D1 d1 D9 d9 U10 u10", 2)] // a release was not seen
    [InlineData("D1 d1 D9 U10 d9 u10", 2)]
    [InlineData("D1 d1 d9 u10", 2)]
    public void Each_press_counts_once(string reports, int expected)
    {
        var presses = new X11Presses();
        uint held = 0;
        int counted = 0;
        foreach (string report in reports.Split(' '))
        {
            uint time = uint.Parse(report[1..]);
            if (report[0] == 'D')
                presses.NoteDevice(time, held);
            X11Presses.Verdict verdict = report[0] == 'd' ? presses.JudgePointer(time, button: 1, held) : X11Presses.Verdict.Passes;
            if (verdict == X11Presses.Verdict.IsRepeat)
                continue;
            uint now = report[0] is 'D' or 'd' ? 1u : 0;
            counted += now > held || verdict == X11Presses.Verdict.IsOverlooked ? 1 : 0;
            held = now;
        }
        Assert.Equal(expected, counted);
    }

    [Fact]
    public void Two_buttons_may_go_down_in_the_same_millisecond()
    {
        var presses = new X11Presses();
        presses.NoteDevice(5, held: 0);
        presses.NoteDevice(5, held: 4);
        Assert.Equal(X11Presses.Verdict.IsRepeat, presses.JudgePointer(5, button: 4, held: 5));
    }
}
