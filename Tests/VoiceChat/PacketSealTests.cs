/*
 * Checks that a sealed packet opens once, and only for the seat, room and game it was sealed for
 * and from the seat that sent it. The seals differ from Bob's in one point at a time, so that each
 * refusal has one cause. Bob opens the same packets after the refusals, which shows that a failed
 * attempt does not use a packet up.
 */
using Voice;
using Xunit;

namespace Tests.VoiceChat;

public sealed class PacketSealTests
{
    /// <summary>
    /// Seats, counted from the first port of the members, and not real port numbers.
    /// </summary>
    private const int AdasPort = 3, BobsPort = 5, OtherPort = 6;

    [Fact]
    public void A_packet_counts_once_and_only_from_its_sender_to_its_receiver()
    {
        using PacketSeal ada = new("game", "hall", AdasPort), bob = new("game", "hall", BobsPort), cat = new("game", "hall", OtherPort);
        using PacketSeal otherRoom = new("game", "cellar", BobsPort), otherGame = new("toy", "hall", BobsPort);
        byte[] content = [1, 2, 3];
        // These must be sealed before the late receiver is created: it has Bob's names and seat,
        // yet has to refuse what is older than itself.
        byte[] first = Seal(ada, content), second = Seal(ada, content), third = Seal(ada, content);
        using PacketSeal late = new("game", "hall", BobsPort);
        // Equal content must not give equal bytes, nor stand readable in the packet.
        Assert.NotEqual(first[PacketSeal.Size..], second[PacketSeal.Size..]);
        Assert.Equal(-1, first.AsSpan().IndexOf(content));

        Assert.Null(Open(cat, second));
        Assert.Null(Open(otherRoom, second));
        Assert.Null(Open(otherGame, second));
        Assert.Null(Open(late, second));
        Assert.Null(Open(bob, second, OtherPort));
        // Flips the lowest bit of one byte at a time and tries each shorter prefix, from the empty
        // one on.
        for (int i = 0; i < second.Length; i++)
        {
            byte[] changed = [.. second];
            changed[i] ^= 1;
            Assert.Null(Open(bob, changed));
            Assert.Null(Open(bob, second[..i]));
        }

        foreach (byte[] packet in (byte[][])[second, first, third]) // one has overtaken another
        {
            Assert.Equal(content, Open(bob, packet));
            Assert.Null(Open(bob, packet));
        }
        // Newer packets must not make the receiver forget the old ones, which are tried again
        // below.
        for (int i = 0; i < 20; i++)
            Assert.Equal(content, Open(bob, Seal(ada, content)));
        Assert.All((byte[][])[first, second, third], packet => Assert.Null(Open(bob, packet)));
    }

    private static byte[] Seal(PacketSeal sender, byte[] content)
    {
        // Seal works in place and needs its own bytes free in front of the content.
        byte[] packet = [.. new byte[PacketSeal.Size], .. content];
        sender.Seal(packet, BobsPort);
        return packet;
    }

    private static byte[]? Open(PacketSeal receiver, byte[] packet, int port = AdasPort)
    {
        receiver.HearAllPorts();
        // Opens a copy, so that the caller can present the same packet again whatever happens to
        // the buffer.
        byte[] copy = [.. packet];
        return receiver.TryOpen(copy, port, out _) ? copy[PacketSeal.Size..] : null;
    }
}
