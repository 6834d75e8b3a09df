using Engine;

namespace Tulk;

/// <summary>A text layout: one that the script has made, or that of a text.</summary>
public sealed class TextGeneratorWrapper : BindingObject
{
    public readonly TextGenerator generator;

    /// <summary>For a twin that the script has made.</summary>
    public TextGeneratorWrapper(TextGenerator generator, LongPtr twin)
        : base(generator)
    {
        this.generator = generator;
        SetupNewTwin(twin);
    }

    public TextGeneratorWrapper(TextGenerator generator)
        : base(generator)
    {
        this.generator = generator;
        SetupNewTwin(InvokerForScript.TextGeneratorAlloc);
    }
}
