"""How long a media file plays, worked out as the sound engine's readers do it."""
import struct


def seconds(path):
    data = path.read_bytes()
    return wave_seconds(data) if data.startswith(b"RIFF") else ogg_seconds(data)


def wave_seconds(data):
    at = 12
    while True:
        name, size = struct.unpack_from("<4sI", data, at)
        at += 8
        if name == b"data":
            bytes_a_second, = struct.unpack_from("<I", data, data.index(b"fmt ") + 16)
            return min(size or len(data), len(data) - at) / bytes_a_second  # one that was written to a pipe has no true size
        at += size + size % 2


def ogg_seconds(data):
    """The positions need not begin at 0: the first page's, less what that page holds, is the start."""
    packets, pages = read_ogg(data)
    head = packets[0]
    if head.startswith(b"OpusHead"):
        headers, rate, lead_in, frames = 2, 48000, struct.unpack_from("<H", head, 10)[0], [opus_frames(packet) for packet in packets[2:]]
    else:
        headers, rate, lead_in, frames = 3, struct.unpack_from("<I", head, 12)[0], 0, vorbis_frames(packets)
    count, position = next(page for page in pages if page[0] > headers)
    start = max(position - sum(frames[:count - headers]), 0)
    return (min(pages[-1][1] - start, sum(frames)) - lead_in) / rate


def read_ogg(data):
    """The first stream's packets, and for each page how many have ended with it, and its position."""
    packets, pages, at, flags = [b""], [], 0, 0
    while not flags & 4:
        flags, position, count = struct.unpack_from("<5xBq12xB", data, at)
        sizes = data[at + 27:at + 27 + count]
        at += 27 + count
        for size in sizes:
            packets[-1] += data[at:at + size]
            at += size
            if size < 255:
                packets.append(b"")
        pages.append((len(packets) - 1, position))
    return packets[:-1], pages


def opus_frames(packet):
    kind, count = packet[0] >> 3, packet[0] & 3
    lengths = (480, 960, 1920, 2880) if kind < 12 else (480, 960) if kind < 16 else (120, 240, 480, 960)
    return lengths[kind % len(lengths)] * (packet[1] & 63 if count == 3 else 2 if count else 1)


def vorbis_frames(packets):
    """As VorbisPacketLengths in the sound engine."""
    setup = int.from_bytes(packets[2], "little")
    bits = lambda first, count: setup >> first & (1 << count) - 1
    at, flags = setup.bit_length() - 1, []
    while len(flags) < 64 and bits(at - 40, 32) == 0:
        at -= 41
        flags.insert(0, bits(at, 1))
        if bits(at - 6, 6) == len(flags) - 1:
            modes = [1 << (packets[0][28] >> 4 * is_long & 15) for is_long in flags]
    mask = (1 << (len(modes) - 1).bit_length()) - 1
    frames, previous = [], 0
    for packet in packets[3:]:
        block = modes[packet[0] >> 1 & mask] if packet and not packet[0] & 1 else 0
        frames.append((previous + block) // 4 if previous and block else 0)
        previous = block or previous
    return frames
