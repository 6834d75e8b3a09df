#!/usr/bin/env python3
"""Makes the pictures of the effects beside this file. Run it after a change and commit what it writes."""
import math, os, struct, zlib

HERE = os.path.dirname(os.path.abspath(__file__))


def write_grey_png(name, size, rows):
    """Each row holds a grey and an alpha byte for each pixel."""
    chunks = [b'IHDR' + struct.pack('>IIBBBBB', size, size, 8, 4, 0, 0, 0),
              b'IDAT' + zlib.compress(b''.join(bytes([0] + row) for row in rows), 9), b'IEND']
    with open(os.path.join(HERE, name + '.png'), 'wb') as file:
        file.write(b'\x89PNG\r\n\x1a\n' + b''.join(struct.pack('>I', len(c) - 4) + c + struct.pack('>I', zlib.crc32(c)) for c in chunks))


def fade(low, high, value):
    t = min(max((value - low) / (high - low), 0), 1)
    return t * t * (3 - 2 * t)


def puff(x, y):
    """A heap of balls, each brighter in its middle, so that it looks lit however it is turned."""
    balls = [(0, 0, 0.62)] + [(0.47 * math.cos(a), 0.47 * math.sin(a), r) for a, r in
                              [(0.2, 0.44), (1.35, 0.36), (2.3, 0.46), (3.5, 0.38), (4.4, 0.42), (5.4, 0.33)]]
    inside = max(r - math.hypot(x - bx, y - by) for bx, by, r in balls)
    return 0.8 + 0.2 * fade(0, 0.45, inside), fade(-0.04, 0.16, inside)


def flash(x, y):
    """A star of four rays with a round heart."""
    star = math.sqrt(abs(x)) + math.sqrt(abs(y))
    return 1, max(fade(1, 0.75, star), 0.7 * fade(0.55, 0, math.hypot(x, y)))


def streak(x, y):
    """Soft to both sides and the same all along."""
    return 1, fade(1, 0.35, abs(y))


def ring(x, y):
    return 1, fade(0.14, 0.07, abs(math.hypot(x, y) - 0.74))


def haze(x, y):
    return 1, fade(1, 0, math.hypot(x, y))


for shape, size in [(puff, 64), (flash, 64), (streak, 16), (ring, 64), (haze, 32)]:
    rows = []
    for row in range(size):
        pixels = (shape((column + 0.5) / size * 2 - 1, (row + 0.5) / size * 2 - 1) for column in range(size))
        rows.append([round(part * 255) for pixel in pixels for part in pixel])
    write_grey_png(shape.__name__, size, rows)
