using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Window;

public sealed class ClickEchoTests
{
    /// <summary>d down, u up, m a move, a word for each batch; an echo's press is expected as -.</summary>
    [Theory]
    [InlineData("dudu", "du-u")]
    [InlineData("dudududu", "du-udu-u")]
    [InlineData("dumdu", "dumdu")]
    [InlineData("d udu", "d udu")]
    [InlineData("du du", "du du")]
    public void Only_a_click_that_comes_twice_at_once_is_an_echo(string events, string expected)
    {
        var echoes = new ClickEchoes();
        Vector2 place = Vector2.Zero;
        string seen = "";
        foreach (char act in events)
        {
            if (act == ' ')
                echoes.EndBatch();
            if (act == 'm')
                place.X++;
            seen += act is 'd' or 'u' && echoes.IsEcho(1, act == 'd', place) ? '-' : act;
        }
        Assert.Equal(expected, seen);
    }
}
