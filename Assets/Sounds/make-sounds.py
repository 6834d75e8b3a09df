#!/usr/bin/env python3
"""Makes the game's music and sounds in Banks/Media. Needs sox, which adds the hall and encodes Ogg Vorbis."""
import random
import subprocess
from array import array
from functools import cache
from math import exp, pi, sin, tanh, cos
from pathlib import Path

RATE = 32000
MEDIA = Path(__file__).parent / "Banks" / "Media"
TAU = 2 * pi
dice = random.Random(7)


# ---- Building blocks: a sound is a list of samples.

def times(seconds):
    return [i / RATE for i in range(round(seconds * RATE))]


def hertz(note):
    """Of a name such as F#4."""
    step = "C.D.EF.G.A.B".index(note[0]) + note.count("#") - note.count("b")
    return 440 * 2 ** ((step - 9) / 12 + int(note[-1]) - 4)


def shaped(samples, attack=0.002, release=0.02):
    end = len(samples)
    return [s * min(1, i / (attack * RATE)) * min(1, (end - i) / (release * RATE)) ** 2 for i, s in enumerate(samples)]


def struck(seconds, partials):
    """Partials that die away, each as (hertz, strength, seconds to a third)."""
    return shaped([sum(a * sin(TAU * f * t) * exp(-t / life) for f, a, life in partials) for t in times(seconds)])


def swept(seconds, start, end, life):
    """A sine that slides from one pitch to another as it dies away."""
    return shaped([sin(TAU * (end * t + (start - end) * life * (1 - exp(-t / life)))) * exp(-t / life) for t in times(seconds)])


def noise(seconds, centre, sharpness, envelope):
    """Noise through a band filter. Centre and envelope are functions of the time."""
    low = band = 0
    samples = []
    for t in times(seconds):
        tuning = 2 * sin(pi * centre(t) / RATE)
        low += tuning * band
        band += tuning * (dice.uniform(-1, 1) - low - band / sharpness)
        samples.append(band * envelope(t))
    return shaped(scaled(samples, 1))


def burst(seconds, centre, life, sharpness=1.2):
    return noise(seconds, lambda t: centre, sharpness, lambda t: exp(-t / life))


def scaled(samples, peak):
    gain = peak / max(map(abs, samples))
    return [s * gain for s in samples]


def add(track, at, samples, gain=1):
    """What reaches over the end comes in at the start, so that a loop has no seam."""
    first, length = round(at * RATE), len(track)
    for i, s in enumerate(samples):
        track[(first + i) % length] += s * gain


def layered(*layers):
    """Each as (start in seconds, gain, samples)."""
    track = [0] * max(round(at * RATE) + len(samples) for at, _, samples in layers)
    for at, gain, samples in layers:
        add(track, at, samples, gain)
    return track


def sox(samples, channels, target, *effects):
    raw = ["-t", "f32", "-r", str(RATE), "-c", str(channels), "-"]
    command = ["sox", "-R", *raw, *(target or raw), *effects]
    return subprocess.run(command, input=array("f", samples).tobytes(), stdout=subprocess.PIPE, check=True).stdout


def save(name, samples, channels=1, quality=2):
    sox(scaled(samples, 0.8), channels, ["-t", "ogg", "-C", str(quality), "--comment", "", str(MEDIA / f"{name}.wem")])


# ---- Instruments

@cache
def harp(note, seconds=1.6):
    f = hertz(note)
    return struck(seconds, [(f * n, 1 / n ** 1.7, 0.55 / n ** 0.8) for n in range(1, 7)])


@cache
def bass(note, seconds):
    f = hertz(note)
    return shaped(struck(seconds, [(f, 1, 0.9), (2 * f, 0.55, 0.5), (3 * f, 0.25, 0.25), (4 * f, 0.1, 0.15)]), 0.008, 0.12)


def blown(note, seconds, strengths, attack, release):
    f = hertz(note)
    samples = []
    for t in times(seconds + release / 2):
        phase = TAU * f * t + f * 0.0007 * min(1, t / 0.6) * sin(TAU * 5 * t)  # the vibrato grows as the note is held
        samples.append(sum(a * sin(n * phase) for n, a in enumerate(strengths, 1)) * (0.8 + 0.2 * exp(-3 * t)))
    return shaped(samples, attack, release)


@cache
def flute(note, seconds):
    return blown(note, seconds, (1, 0.28, 0.12, 0.03), 0.045, 0.14)


@cache
def horn(note, seconds):
    return blown(note, seconds, (1, 0.7, 0.45, 0.25, 0.12, 0.06), 0.03, 0.16)


@cache
def strings(note, seconds):
    f = hertz(note)
    voices = [(f * n * detune, 1 / n ** 1.6, n * detune * 900) for n in range(1, 6) for detune in (0.9975, 1.003)]
    return shaped([sum(a * sin(TAU * p * t + start) for p, a, start in voices) for t in times(seconds + 0.5)], 0.45, 0.8)


DRUM = layered((0, 1, swept(0.35, 150, 62, 0.08)), (0, 0.12, burst(0.05, 900, 0.01)))
TAP = layered((0, 0.7, swept(0.15, 330, 210, 0.03)), (0, 0.35, burst(0.08, 2200, 0.015)))
SHAKER = noise(0.09, lambda t: 4800, 1.5, lambda t: min(1, t / 0.012) * exp(-t / 0.022))


# ---- Music

class Piece:
    def __init__(self, tempo, beats):
        self.beat = 60 / tempo
        self.left, self.right = ([0] * round(beats * self.beat * RATE) for _ in range(2))

    def play(self, beat, samples, gain, side=0):
        angle = (side + 1) * pi / 4
        add(self.left, beat * self.beat, samples, gain * cos(angle))
        add(self.right, beat * self.beat, samples, gain * sin(angle))

    def line(self, beat, instrument, notes, gain, side=0):
        """Notes as name:beats, one after the other; a dash is a rest."""
        for word in notes.split():
            note, beats = word.split(":")
            if note != "-":
                self.play(beat, instrument(note, float(beats) * self.beat), gain, side)
            beat += float(beats)

    def chord(self, beat, notes, beats, gain):
        for note, side in zip(notes, (-0.6, 0.6, -0.2, 0.2)):
            self.play(beat, strings(note, beats * self.beat), gain, side)

    def save(self, name, loops=False):
        dry = scaled([s for frame in zip(self.left, self.right) for s in frame], 0.4)
        # A loop goes through the hall twice: the second round begins with the echo of the first one's end.
        wet = array("f", sox(dry * (2 if loops else 1), 2, None, "reverb", "55", "60", "80", "100", "12", "-3"))[-len(dry):]
        save(name, wet if loops else shaped(wet, 0.002, 1), channels=2, quality=1)


CHORDS = {
    "D": ("D2", "D3 A3 D4 F#4 A4"), "A": ("A1", "E3 A3 C#4 E4 A4"), "Bm": ("B1", "F#3 B3 D4 F#4 B4"),
    "G": ("G1", "D3 G3 B3 D4 G4"), "Em": ("E2", "E3 G3 B3 E4 G4"), "F#m": ("F#2", "F#3 A3 C#4 F#4 A4"),
}


def theme():
    bars = "D A Bm G D G Em A Bm G D A G F#m Em A".split()
    piece = Piece(100, 4 * len(bars))
    for bar, name in enumerate(bars):
        start, root, notes = 4 * bar, CHORDS[name][0], CHORDS[name][1].split()
        piece.chord(start, notes[1:4], 4, 0.05 if bar < 8 else 0.065)
        piece.line(start, bass, f"{root}:1.5 {root}:1 {root[:-1]}{int(root[-1]) + 1}:0.5 {root}:1", 0.24)
        for eighth, string in enumerate((0, 2, 3, 4, 1, 3, 4, 3)):
            piece.play(start + eighth / 2, harp(notes[string]), 0.2 if eighth % 2 == 0 else 0.15, -0.45 + 0.08 * string)
            piece.play(start + eighth / 2, SHAKER, 0.045 if eighth % 2 else 0.025, 0.55)
        for beat, gain in ((0, 0.34), (2, 0.24)) + (((2.5, 0.16),) if bar >= 8 else ()):
            piece.play(start + beat, DRUM, gain)
        for beat in (1, 3) + ((3.5, 3.75) if bar % 4 == 3 else ()):
            piece.play(start + beat, TAP, 0.11, 0.3)
    piece.line(0, flute, """A4:1 D5:1.5 E5:0.5 F#5:1   E5:1.5 C#5:0.5 A4:2   B4:1 D5:1 F#5:1.5 E5:0.5   D5:1 B4:2 -:1
                            A4:1 D5:1.5 E5:0.5 F#5:1   G5:1.5 F#5:0.5 D5:1 B4:1   E5:1.5 F#5:0.5 G5:1 F#5:1   E5:3 -:1
                            F#5:1.5 G5:0.5 F#5:1 D5:1   B5:1.5 A5:0.5 G5:2   A5:1 F#5:1 D5:1.5 F#5:0.5   E5:3 -:1
                            D5:1 G5:1.5 F#5:0.5 D5:1   C#5:1 F#5:1.5 E5:0.5 C#5:1   B4:1 E5:1 G5:1 F#5:0.5 E5:0.5   C#5:1 E5:2 -:1""", 0.2, 0.15)
    piece.line(32, horn, "D4:4 D4:2 B3:2 A3:2 D4:2 C#4:4 B3:4 A3:4 G3:2 B3:2 A3:3", 0.085, -0.25)
    piece.save("theme", loops=True)


def victory():
    piece = Piece(120, 11)
    piece.line(0, horn, "A3:0.333 D4:0.333 F#4:0.334 A4:1 G4:0.5 B4:0.5 A4:0.5 C#5:0.5 D5:3.5", 0.3, -0.1)
    piece.line(1, horn, "F#4:1 D4:1 E4:1 F#4:3.5", 0.18, 0.3)
    piece.line(4, flute, "A5:3.5", 0.1, 0.2)
    piece.line(1, bass, "D2:1 G1:1 A1:1 D2:4", 0.35)
    piece.chord(3.6, ["D3", "A3", "D4", "F#4"], 3.5, 0.08)
    for i, note in enumerate("D4 F#4 A4 D5 F#5 A5 D6".split()):
        piece.play(4 + i / 6, harp(note), 0.2, -0.5 + i / 6)
    for beat in (1, 2, 3, 3.5, 3.75, 4):
        piece.play(beat, DRUM, 0.45)
    piece.save("victory")


def defeat():
    piece = Piece(75, 8)
    piece.line(0, horn, "A4:0.75 G4:0.25 F4:1 E4:1 D4:2.5", 0.24)
    piece.line(0, bass, "D2:1 Bb1:1 A1:1 D2:3", 0.35)
    for beat, notes, beats in ((0, "F3 A3 D4", 1), (1, "F3 Bb3 D4", 1), (2, "E3 A3 C#4", 1), (3, "D3 F3 A3", 2.5)):
        piece.chord(beat, notes.split(), beats, 0.08)
    for i, note in enumerate("D5 A4 F4 D4".split()):
        piece.play(3 + i / 3, harp(note), 0.15, 0.4 - i / 4)
    piece.play(3, DRUM, 0.5)
    piece.save("defeat")


# ---- Sounds

def steps():
    for number, pitch in enumerate((1, 1.15, 0.88), 1):
        heel, grit = swept(0.12, 170 * pitch, 80, 0.025), burst(0.12, 1100 * pitch, 0.022)
        save(f"step-{number}", layered((0, 0.8, heel), (0, 0.55, grit), (0.04, 0.3, burst(0.1, 2000 * pitch, 0.02))))
    for number, f in enumerate((190, 215), 1):
        plank = struck(0.2, [(f, 1, 0.04), (f * 2.3, 0.6, 0.025), (f * 4.1, 0.3, 0.015)])
        save(f"step-wood-{number}", layered((0, 1, plank), (0, 0.3, burst(0.05, 1500, 0.008))))


def blows():
    for number, f in enumerate((1180, 1390, 990), 1):
        swish = noise(0.07, lambda t: 900 + 22000 * t, 2, lambda t: (t / 0.07) ** 2)
        blade = struck(0.4, [(f, 1, 0.07), (f * 1.59, 0.7, 0.09), (f * 2.31, 0.5, 0.05), (f * 3.17, 0.3, 0.04), (f * 4.4, 0.15, 0.02)])
        save(f"blow-{number}", layered(
            (0, 0.25, swish), (0.05, 0.2, blade), (0.05, 0.7, swept(0.2, 260, 95, 0.04)), (0.05, 0.55, burst(0.1, 2400, 0.014))))


def shot():
    rush = noise(0.55, lambda t: 500 + 2600 * exp(-7 * t), 3, lambda t: min(1, t / 0.02) * exp(-t / 0.14))
    save("shot", layered(
        (0, 0.6, swept(0.55, 1250, 260, 0.12)), (0, 0.25, swept(0.4, 1880, 390, 0.09)), (0, 0.5, rush), (0, 0.6, swept(0.2, 180, 70, 0.05))))


def fall():
    layers = [(0, 0.7, swept(0.25, 170, 65, 0.06)), (0.13, 1, swept(0.4, 130, 50, 0.09)), (0.13, 0.45, burst(0.3, 600, 0.06))]
    for at in (0.02, 0.15, 0.21, 0.3, 0.36):  # the armour
        f = dice.uniform(1500, 2800)
        layers.append((at, 0.13 * (1 - 1.6 * at), struck(0.15, [(f, 1, 0.025), (f * 1.7, 0.6, 0.02)])))
    save("fall", layered(*layers))


def collapse():
    layers = [(0, 1, swept(1.2, 110, 38, 0.3)), (0, 0.9, noise(2.2, lambda t: 90 + 500 * exp(-3 * t), 0.9, lambda t: exp(-t / 0.55)))]
    for _ in range(45):  # the stones
        at = dice.uniform(0, 1.3) ** 2
        layers.append((at, 0.45 * exp(-1.4 * at), burst(0.12, dice.uniform(300, 1800), 0.02, sharpness=3)))
    save("collapse", [tanh(s) for s in layered(*layers)])


def river():
    seconds, overlap = 6, 1
    track = [0] * (seconds * RATE)
    crossfade = lambda t: sin(pi / 2 * min(1, t / overlap, (seconds + overlap - t) / overlap))
    for centre, gain, waves in ((350, 0.5, 2), (1100, 0.4, 3), (3000, 0.16, 5)):
        swell = lambda t: crossfade(t) * (1 + 0.15 * sin(TAU * waves * t / seconds))
        add(track, 0, noise(seconds + overlap, lambda t: centre, 0.9, swell), gain)
    for _ in range(330):  # bubbles rise in pitch
        f = 400 * 2 ** dice.uniform(0, 2.4)
        add(track, dice.uniform(0, seconds), swept(0.07, f, f * 1.5, 12 / f), 0.02 + 0.2 * dice.random() ** 3)
    save("river", track, quality=1)


def interface():
    for name, f in (("click", 1050), ("click-off", 740)):
        save(name, layered((0, 1, struck(0.1, [(f, 1, 0.016), (f * 2.4, 0.35, 0.008), (f / 2, 0.5, 0.02)])), (0, 0.2, burst(0.03, 3500, 0.003))))
    f = hertz("C5")
    save("chime", struck(1.5, [(f, 1, 0.4), (2 * f, 0.3, 0.25), (4 * f, 0.12, 0.1)]))


for make in (theme, victory, defeat, steps, blows, shot, fall, collapse, river, interface):
    make()
