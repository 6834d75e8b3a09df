using Tulk;

namespace Tests.Harness;

/// <summary>
/// The address of a script-side twin, as it travels. The addresses take more than 32 bits, so that one that is cut on
/// its way shows, and read as t1, t2 and so on.
/// </summary>
internal readonly record struct Twin(long Address)
{
    private const long Base = 0x7A00_0000_0000;

    internal static readonly Twin None;

    public static implicit operator LongPtr(Twin twin) => (ulong)twin.Address;

    internal static Twin Number(int number) => new(Base + 16 * number);

    public override string ToString() => Address == 0 ? "t0" : $"t{(Address - Base) / 16}";
}
