namespace Drovan.ShaderDebugging;

/// <summary>A line that is all caption.</summary>
public sealed class TextLayout : RuntimeField
{
    public void SetText(string str) => NameRaw = str;
}
