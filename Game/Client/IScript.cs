using Tulk;

namespace Game.Client;

/// <summary>What a script library does with the calls of the system.</summary>
internal interface IScript
{
    /// <summary>
    /// Reads its arguments before it calls the system in its turn. The calls that ask for something ask for one
    /// address; null is no answer.
    /// </summary>
    long? Handle(MethodSigScript id, ref MessageReader arguments);

    /// <summary>An error of <see cref="Handle"/>, which must not leave the library. Does not fail itself.</summary>
    void Report(Exception error);
}
