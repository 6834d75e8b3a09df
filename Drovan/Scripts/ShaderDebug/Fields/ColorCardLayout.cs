using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>The legend of the pseudo-colours.</summary>
public sealed class ColorCardLayout : RuntimeField
{
    /// <summary>One for each colour of the table.</summary>
    public Text[] texts = [];

    public void SetValue(string[] values)
    {
        foreach ((Text text, string value) in texts.Zip(values))
            text.Content = value;
    }
}
