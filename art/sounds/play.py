"""Sounds: a score is text, one line an instrument, one word a step of time.

    speed 144                        steps a minute
    loop                             what still rings at the end sounds into the beginning
    echo 30                          the hall's answer, in percent
    loud 60                          the loudest moment, in percent

    guzheng 90     a4 -  -  c5 d5+a5 *    the volume, then notes, chords, * a tremolo on the last note, - nothing new
    erhu    40>80  d5 -  /e5 -  .    -    louder from 40 to 80; / slides there, . falls silent
    dagu    60     x! -  x' x,x :|        ! harder, ' softer, a comma shares the step; :| again until the others are done

Notes are a to g with an octave, bb4 is a flat one. A plucked note may be pressed up, g4/a4, or trembled, a4~.
Lines that stand together sound together; after an empty line the music goes on.
"""
import random
import re
import subprocess
from array import array
from cmath import exp as turned
from functools import cache
from itertools import accumulate, repeat
from math import exp, pi, sin, tanh, tau
from operator import mul

RATE = 22050
TUNE = {"c": -9, "d": -7, "e": -5, "f": -4, "g": -2, "a": 0, "b": 2}
TOUCH = {"!": 1.4, "'": 0.6, "**": 0.8}


def play(score, file):
    settings, *systems = re.sub(r"#.*\n", "", score).strip().split("\n\n")
    settings = dict((line + " 1").split()[:2] for line in settings.splitlines())
    step = 60 / int(settings["speed"])

    sound, start = [], 0  # left is the real part, right the imaginary one
    for system in systems:
        lines = [line.split() for line in system.splitlines()]
        length = max(len(line) - 2 for line in lines if line[-1] != ":|")
        for instrument, volume, *words in lines:
            if words[-1] == ":|":
                words = (words[:-1] * length)[:length]
            perform(sound, instrument, list(strokes(words, volume, step)), start * step, length * step)
        start += length

    if "echo" in settings:
        echo(sound, int(settings["echo"]) / 100)
    if "loop" in settings:
        end = round(start * step * RATE)
        add(sound, sound[end:], 0, 1)
        del sound[end:]
    else:
        quiet = 0.001 * max(map(abs, sound))
        while abs(sound[-1]) < quiet:
            sound.pop()
    write(sound, int(settings.get("loud", 80)) / 100, file)


def strokes(words, volume, step):
    """All that a line asks for: (second, note, touch, volume)."""
    quiet, _, loud = volume.partition(">")
    last = None
    for i, word in enumerate(words):
        now = int(quiet) + (int(loud or quiet) - int(quiet)) * i / len(words)
        notes = word.split(",")
        for k, note in enumerate(notes):
            second = (i + k / len(notes)) * step
            if note == "*":
                count = max(1, round(step / len(notes) * 13))
                for stroke in range(count):
                    yield second + stroke * step / len(notes) / count, last, "*" * (1 + stroke % 2), now / 130
            elif note != "-":
                last = note.rstrip("!'")
                yield second, last, note[len(last):], now / 100


def perform(sound, instrument, line, start, length):
    """People play: never quite in time, and no two strokes alike."""
    seat, sing, *manner = ORCHESTRA[instrument]
    chance = random.Random(repr(line))
    if sing in (held, air):
        for voice in range(max(note.count("+") + 1 for _, note, _, _ in line)):
            breath = []
            for second, note, touch, volume in [*line, (length, ".", "", 0)]:
                note = (note.split("+") + ["."] * voice)[voice]
                breath.append((second, note, TOUCH.get(touch, 1) * volume * 0.4))
                if note == ".":
                    if len(breath) > 1:
                        add(sound, sing(breath, *manner), start + breath[0][0], place(seat))
                    breath = []
        return
    for second, note, touch, volume in line:
        for k, tone in enumerate(note.split("+")):
            at = max(0, start + second + 0.012 * k + chance.gauss(0, 0.004))
            tone = sing(tone, TOUCH.get(touch, 1), *manner)
            if "*" in touch:
                tone = faded(tone[:RATE // 3])
            add(sound, tone, at, volume * TOUCH.get(touch, 1) * chance.uniform(0.88, 1.1) * place(seat))


def place(seat):
    """From the left, -1, to the right, 1."""
    return turned(1j * pi / 4 * (1 + seat))


def add(sound, tone, seconds, volume):
    at = round(seconds * RATE)
    sound.extend([0j] * (at + len(tone) - len(sound)))
    sound[at:at + len(tone)] = [old + volume * new for old, new in zip(sound[at:at + len(tone)], tone)]


def echo(sound, strength):
    """A hall. Its pillars scatter the sound, and its walls throw it back, each time duller, weaker and from further round."""
    sound.extend([0j] * (2 * RATE + len(sound) % 2))
    heard = [one + two for one, two in zip(sound[::2], sound[1::2])]
    for distance in (149, 211):
        pillar = [0j] * distance
        for i in range(0, len(heard), distance):
            pillar += [now + 0.6 * then for now, then in zip(heard[i:i + distance], pillar[-distance:])]
        heard = [then - 0.6 * now for then, now in zip(pillar, pillar[distance:])]
    walls = []
    for distance, turn in ((353, 1.1), (487, -0.8), (719, 0.6)):
        wall = [0j] * (distance + 1)
        back = turned(1j * turn) * 0.001 ** (distance / RATE)
        near, far = 0.7 * back, 0.3 * back
        for i in range(0, len(heard), distance):
            thrown = zip(heard[i:i + distance], wall[-distance:], wall[-distance - 1:])
            wall += [now + near * one + far * two for now, one, two in thrown]
        walls.append(wall[1:])
    strength *= 0.42
    answers = [strength * (a + b + c) for a, b, c in zip(*walls)]
    sound[::2] = [now + answer for now, answer in zip(sound[::2], answers)]
    sound[1::2] = [now + (one + two) / 2 for now, one, two in zip(sound[1::2], answers, answers[1:])]


def write(sound, loudest, file):
    """The rarer the peaks, the more they are rounded off, so that all the rest can be louder."""
    sizes = list(map(abs, sound))
    peak = max(sizes)
    gain = max(1, min(2.4, 0.22 * peak * len(sizes) / sum(sizes))) / peak
    samples, loudest = array("h", bytes(4 * len(sound))), 32767 * loudest
    samples[::2] = array("h", [int(loudest * tanh(gain * value.real)) for value in sound])
    samples[1::2] = array("h", [int(loudest * tanh(gain * value.imag)) for value in sound])
    command = ["oggenc", "-Q", "-q4", "-r", "-C2", f"-R{RATE}", "-s1", "-o", file, "-"]
    subprocess.run(command, input=samples.tobytes(), check=True)


# How instruments sound. The first arguments of each come from the score, the others from the orchestra at the end.

BLOCK = 64  # samples, after which bow and breath may change
WAVE = 2048
SINE = [sin(tau * i / WAVE) for i in range(WAVE)]
NOISE = list(map(random.Random(1).uniform, repeat(-1, RATE), repeat(1)))
BREEZE = list(accumulate(NOISE, lambda old, new: old + 0.3 * (new - old)))


def pitch(note):
    return 440 * 2 ** ((TUNE[note[0]] - (note[1] == "b")) / 12 + int(note[-1]) - 4)


def faded(tone):
    end = len(tone) // 4
    return tone[:-end] + [value * (1 - i / end) for i, value in enumerate(tone[-end:])]


def bent(tone, speeds):
    """Read faster and slower, a tone goes up and down."""
    tone = [*tone, 0.0]
    return [tone[int(at)] + at % 1 * (tone[int(at) + 1] - tone[int(at)]) for at in accumulate(speeds) if at < len(tone) - 1]


@cache
def plucked(note, touch, seconds, brightness, body):
    first, _, goal = note.rstrip("~").partition("/")
    tone = string(pitch(first), seconds * min(1, (300 / pitch(first)) ** 0.5), brightness * touch ** 0.5)
    if goal or note[-1] == "~":
        way = pitch(goal or first) / pitch(first) - 1
        depth = 0.011 if note[-1] == "~" else 0.002
        times = [i / RATE for i in range(len(tone))]
        tone = bent(tone, [1 + way * min(1, max(0, time * 7 - 0.8)) + depth * min(1, time * 3) * sin(33 * time) for time in times])
    aside = bent(tone, repeat(1.0007, len(tone)))  # a string swings up and down, and to the side
    tone = [0.65 * one + 0.35 * two for one, two in zip(tone, aside)]
    knock = struck("x", touch, 0.12, 205, ((1, body, 45), (1.62, body, 60), (2.7, body / 2, 70)))
    return [old + new for old, new in zip(tone, knock)] + tone[len(knock):]


def string(frequency, seconds, brightness):
    """A plucked string: a kink that runs round a loop as long as one swing, losing its sharpness on the way."""
    swing = RATE / frequency
    softness = min(0.5, (45 / frequency + 0.08) * (1.3 - brightness))
    whole = int(swing - softness - 0.1)
    rest = swing - softness - whole
    bend = (1 - rest) / (1 + rest)
    keep = 10 ** (-3 / (frequency * seconds))

    finger = max(1, round(0.13 * whole))
    push = finger / (whole + 1)
    kink = [1 - push] * finger + [-push] * (whole + 1 - finger)
    tone, smooth = [], 0.0
    for shape, scratch in zip(kink * 2, NOISE):
        smooth += min(0.95, brightness) * (shape + 0.25 * scratch - smooth)
        tone.append(smooth)
    tone = tone[whole + 1:]

    before = after = 0.0
    for i in range(int(0.8 * seconds * RATE)):
        now = keep * (softness * tone[i] + (1 - softness) * tone[i + 1])
        after = bend * (now - after) + before
        before = now
        tone.append(after)
    return faded(tone)


@cache
def struck(note, touch, seconds, base, partials, noise=0.0, hiss=60, dull=1.0, fall=0.0, pace=25):
    """Skin, wood, metal or glass: partials of (ratio, volume, how fast it fades), the noise of the blow, a fall in pitch."""
    base = base if note == "x" else pitch(note)
    tone = [0.0] * int(seconds * RATE)
    for n, (ratio, volume, fading) in enumerate(partials):
        if base * ratio < 0.48 * RATE:
            turn = turned(complex(-fading, tau * base * ratio) / RATE)
            swing = accumulate(repeat(turn, len(tone) - 1), mul, initial=volume * touch ** (n / 4))
            tone = [old + new.imag for old, new in zip(tone, swing)]
    if noise:
        fading, smooth, loud = exp(-hiss / RATE), 0.0, noise * touch
        for i, value in zip(range(len(tone)), NOISE * 9):
            smooth += dull * (value - smooth)
            tone[i] += loud * smooth
            loud *= fading
    if fall:
        tone = bent(tone, [1 + fall * exp(-pace * i / RATE) for i in range(len(tone))])
    return faded(tone)


def contour(breath, attack):
    """From note to note: (the note's frequency, the one on the way to it, force, seconds since the note began). A breath swells."""
    start, height, force, block = breath[0][0], 0.0, 0.0, 0
    whole = breath[-1][0] - start
    for (_, note, wanted), (end, after, _) in zip(breath, breath[1:]):
        first, slides, goal = note.rpartition("/")
        goal, began = pitch(goal), block
        height = pitch(first) if first else height or goal
        force *= 1 if slides else 0.6
        while (time := block * BLOCK / RATE) < end - start + 0.15 * (after == "."):
            age = (block - began) * BLOCK / RATE
            height *= (goal / height) ** (0.05 if slides else 0.35)
            if time < whole:
                force += attack * (wanted * (0.75 + 0.15 * min(1, age * 2) + 0.2 * sin(pi * time / whole)) - force)
            else:
                force *= 0.88
            yield goal, height, force, age
            block += 1
    yield goal, height, 0, age


@cache
def shape(frequency, slope, peaks):
    """One swing of a string or a column of air, with the overtones that the body makes louder round its peaks."""
    overtones = range(1, min(32, int(9500 / frequency)) + 1)
    volumes = [
        n ** -slope * (0.2 + sum(1 / (1 + ((n * frequency - peak) / width) ** 2) for peak, width in peaks)) for n in overtones
    ]
    whole = sum(volume ** 2 for volume in volumes) ** 0.5
    table = [0.0] * WAVE
    for n, volume in zip(overtones, volumes):
        table = [old + volume / whole * new for old, new in zip(table, (SINE * n)[::n])]
    return table


def held(breath, slope, peaks, attack, tremble, hiss, rough=0.0):
    """Bowed and blown: strings, flutes, throats. A long note trembles, and its overtones move past the body's peaks."""
    tone, phase, before, mix = [], 0, 0.0, 0
    one = two = new = shape(pitch(breath[0][1].rpartition("/")[2]), slope, peaks)
    chance = random.Random(repr(breath))
    for goal, height, force, age in contour(breath, attack):
        if not age:
            old, new = [(1 - mix) * a + mix * b for a, b in zip(one, two)], shape(goal, slope, peaks)
        sway = min(1, max(0, age - 0.2) * 2) * sin(tau * 5.6 * age)
        one, two, mix = (old, new, age / 0.05) if age < 0.05 else (new, shape(goal * 1.04, slope, peaks), 0.5 * sway)
        step = int(height * (1 + tremble * sway + rough * chance.uniform(-1, 1)) / RATE * 2 ** 24)
        rise = (force - before) / BLOCK
        begin = len(tone) % (RATE - BLOCK)
        tone += [
            (before + rise * i) * ((1 - mix) * one[k] + mix * two[k] + hiss * breeze)
            for i, at, breeze in zip(range(BLOCK), range(phase, phase + BLOCK * step, step), BREEZE[begin:begin + BLOCK])
            for k in [at >> 13 & 2047]
        ]
        phase += BLOCK * step
        before = force
    return tone


def air(breath, attack, width):
    """Noise round a pitch: wind, fire, a blade on its way."""
    tone, low, band, before = [], 0.0, 0.0, 0.0
    chance = random.Random(repr(breath))
    for _, height, force, _ in contour(breath, attack):
        turn = 2 * sin(pi * min(height, RATE / 7) / RATE)
        force *= 0.6 / turn ** 0.5  # as loud below as above
        rise = (force - before) / BLOCK
        for i in range(BLOCK):
            low += turn * band
            band += turn * (chance.uniform(-1, 1) - low - width * band)
            tone.append((before + rise * i) * band)
        before = force
    return tone


def plate(size, brightness, fading):
    """The partials of a bronze plate, crowded and out of tune with one another."""
    chance = random.Random(size)
    ratios = [1 + 0.52 * n + chance.uniform(-0.2, 0.2) for n in range(size)]
    return tuple((ratio, brightness ** n * 4 / size, fading * (1 + 0.25 * n)) for n, ratio in enumerate(ratios))


SKIN = (1, 0.6, 7), (1.59, 0.6, 9), (2.14, 0.45, 12), (2.92, 0.35, 16), (4.1, 0.2, 22)

# Where each sits, from the left, -1, to the right, 1; how it sounds; and what it is made of.
ORCHESTRA = {
    "guzheng": (-0.3, plucked, 3.6, 0.7, 0.12),
    "guqin": (-0.1, plucked, 5.0, 0.22, 0.2),
    "pipa": (0.3, plucked, 1.3, 0.95, 0.3),
    "ruan": (0.0, plucked, 1.5, 0.4, 0.3),
    "erhu": (0.2, held, 0.8, ((480, 150), (1150, 300), (2600, 700)), 0.07, 0.009, 0.03),
    "dizi": (-0.4, held, 1.25, ((900, 500), (2200, 900), (4200, 900)), 0.12, 0.005, 0.1),
    "xiao": (-0.15, held, 2.6, ((500, 600),), 0.06, 0.005, 0.12),
    "sheng": (0.45, held, 0.9, ((900, 500), (1900, 500)), 0.05, 0.0, 0.01),
    "throat": (0.0, held, 0.9, ((640, 120), (1080, 150), (2600, 400)), 0.12, 0.01, 0.15, 0.03),
    "air": (0.0, air, 0.1, 0.6),
    "dagu": (0.0, struck, 0.8, 78, SKIN, 0.9, 50, 0.3, 0.6),
    "tanggu": (0.25, struck, 0.5, 165, SKIN, 0.6, 70, 0.4, 0.35),
    "muyu": (-0.5, struck, 0.15, 620, ((1, 0.8, 45), (2.43, 0.3, 80)), 0.1, 200),
    "luo": (0.15, struck, 2.4, 310, plate(14, 0.85, 1.8), 0.15, 30, 0.6, 0.16, 5),
    "xiaoluo": (0.5, struck, 0.9, 820, plate(9, 0.75, 5), 0.1, 60, 0.8, -0.12, 12),
    "gong": (0.0, struck, 4.5, 92, plate(22, 0.93, 0.7), 0.1, 10, 0.1, 0.03, 3),
    "bo": (-0.25, struck, 1.2, 1150, plate(17, 0.97, 3), 0.6, 7, 1.0),
    "bell": (-0.2, struck, 3.5, 440, ((1, 0.6, 1.2), (1.19, 0.2, 1.6), (2.0, 0.3, 2.4), (2.74, 0.2, 3.5), (5.4, 0.08, 6))),
    "glass": (0.2, struck, 1.2, 1760, ((1, 0.6, 4), (2.32, 0.3, 7), (4.25, 0.15, 12))),
    "blade": (0.1, struck, 1.0, 2150, plate(9, 0.9, 6), 0.5, 60),
    "drop": (0.0, struck, 0.16, 700, ((1, 0.8, 28),), 0, 0, 1, -0.5, 18),
    "crack": (0.0, struck, 0.12, 900, ((1, 0.2, 120),), 1.3, 90, 0.9),
}
