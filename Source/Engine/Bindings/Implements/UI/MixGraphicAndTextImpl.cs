namespace Tulk.Impl;

/// <summary>Texts that are mixed with pictures. It serves no call: the one that bears its name stands in <see cref="TextImpl"/>.</summary>
public static class MixGraphicAndTextImpl;
