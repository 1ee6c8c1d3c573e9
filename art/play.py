"""Sounds: a score is text, one line an instrument, one word a step of time.

    speed 144                       steps a minute
    loop                            what still rings at the end sounds into the beginning
    echo 30                         the hall's answer, in percent
    loud 60                         the loudest moment, in percent

    zither 90  a4 -  -  c5 d5+a5 *  the volume, then notes, chords, * a tremolo on the last note, - nothing new
    drum   50  x  -  -  -  x  -

Lines that stand together sound together; after an empty line the music goes on.
"""
import random
import re
import wave
from array import array
from functools import cache
from math import exp, pi, sin, tanh, tau

RATE = 22050
TUNE = {"c": -9, "d": -7, "e": -5, "f": -4, "g": -2, "a": 0, "b": 2}


def play(score, file):
    settings, *systems = re.sub(r"#.*\n", "", score).strip().split("\n\n")
    settings = dict((line + " 1").split()[:2] for line in settings.splitlines())
    step = 60 / int(settings["speed"])

    sound, start = [], 0
    for system in systems:
        lines = [line.split() for line in system.splitlines()]
        for instrument, volume, *words in lines:
            perform(sound, INSTRUMENTS[instrument], int(volume) / 100, words, start, step)
        start += max(len(line) - 2 for line in lines)

    if "echo" in settings:
        echo(sound, int(settings["echo"]) / 100)
    if "loop" in settings:
        end = round(start * step * RATE)
        add(sound, sound[end:], 0, 1)
        del sound[end:]
    else:
        while abs(sound[-1]) < 0.002:
            sound.pop()
    write(sound, int(settings.get("loud", 80)) / 100, file)


def perform(sound, instrument, volume, words, start, step):
    last = None
    for i, word in enumerate(words, start):
        if word == "*":
            for stroke in range(3):
                add(sound, instrument(last), (i + stroke / 3) * step, volume * 0.7)
        elif word != "-":
            for last in word.split("+"):
                add(sound, instrument(last), i * step, volume)


def add(sound, tone, seconds, volume):
    at = round(seconds * RATE)
    sound.extend([0.0] * (at + len(tone) - len(sound)))
    sound[at:at + len(tone)] = [old + volume * new for old, new in zip(sound[at:at + len(tone)], tone)]


def echo(sound, strength):
    """Four walls at different distances throw the sound back, each time duller and weaker."""
    sound.extend([0.0] * RATE)
    answers = [0.0] * len(sound)
    for distance in (653, 797, 941, 1103):
        wall, dull = [0.0] * distance, 0.0
        for i, now in enumerate(sound):
            dull += 0.6 * (wall[i] - dull)
            wall.append(now + 0.78 * dull)
        answers = [old + new for old, new in zip(answers, wall)]
    sound[:] = [now + strength / 4 * answer for now, answer in zip(sound, answers)]


def write(sound, loudest, file):
    """The hardest plucks are rounded off, so that all the rest can be louder."""
    peak = max(map(abs, sound))
    sound = [tanh(2.5 * value / peak) for value in sound]
    with wave.open(str(file), "wb") as out:
        out.setparams((1, 2, RATE, 0, "NONE", ""))
        out.writeframes(array("h", [round(32767 * loudest * value) for value in sound]).tobytes())


# The instruments


def pitch(note):
    return 440 * 2 ** (TUNE[note[0]] / 12 + int(note[-1]) - 4)


def string(frequency, seconds, brightness):
    """A plucked string: a burst of noise that runs round a loop as long as one swing, losing its sharpness on the way."""
    chance = random.Random(frequency)
    swing = RATE / frequency
    softness = min(0.5, 60 / frequency + 0.1)
    whole = int(swing - softness - 0.1)
    rest = swing - softness - whole
    bend = (1 - rest) / (1 + rest)
    keep = 10 ** (-3 / (frequency * seconds))

    burst, smooth = [], 0.0
    for _ in range(whole + 1):
        smooth += brightness * (chance.uniform(-1, 1) - smooth)
        burst.append(smooth)
    plucked_at = whole // 5 + 1
    tone = [now - burst[i - plucked_at] for i, now in enumerate(burst)]

    before = after = 0.0
    for i in range(int(seconds * RATE)):
        now = keep * (softness * tone[i] + (1 - softness) * tone[i + 1])
        after = bend * (now - after) + before
        before = now
        tone.append(after)
    fade = len(tone) // 4
    return tone[:-fade] + [value * (1 - i / fade) for i, value in enumerate(tone[-fade:])]


def struck(seconds, partials, noise=0.0, fall=0.0):
    """Skin, wood or metal: partials of (frequency, volume, how fast it fades), a fall in pitch, and the noise of the blow."""
    chance = random.Random(seconds)
    tone = [0.0] * int(seconds * RATE)
    for frequency, volume, fading in partials:
        phase = 0.0
        for i in range(len(tone)):
            time = i / RATE
            phase += tau * frequency * (1 + fall * exp(-time * 30)) / RATE
            tone[i] += volume * exp(-time * fading) * sin(phase)
    return [value + noise * chance.uniform(-1, 1) * exp(-i / RATE * 60) for i, value in enumerate(tone)]


@cache
def zither(note):
    return string(pitch(note), 3.2, 0.55)


@cache
def lute(note):
    return string(pitch(note), 1.1, 0.9)


@cache
def bell(note):
    base = pitch(note)
    return struck(2.5, [(base * ratio, 0.5 / (1 + n), 1.6 + 1.2 * n) for n, ratio in enumerate((1, 2.0, 2.76, 5.4))])


@cache
def drum(_):
    return struck(0.9, [(62, 1.0, 6), (104, 0.35, 11)], noise=0.25, fall=0.9)


@cache
def tom(_):
    return struck(0.4, [(130, 0.8, 14), (221, 0.3, 20)], noise=0.3, fall=0.5)


@cache
def wood(_):
    return struck(0.12, [(1050, 0.6, 60), (1730, 0.3, 80)], noise=0.15)


@cache
def gong(_):
    return struck(3.0, [(110 * ratio, 0.3, 1.2 + 0.25 * n) for n, ratio in enumerate((1, 1.52, 2.07, 2.66, 3.39, 4.42))], noise=0.3, fall=-0.04)


@cache
def swish(_):
    """Silk or a blade through the air: noise that swells and fades, and brightens as it does."""
    chance = random.Random(1)
    length, smooth, tone = RATE // 4, 0.0, []
    for i in range(length):
        smooth += (0.15 + 0.5 * i / length) * (chance.uniform(-1, 1) - smooth)
        tone.append(smooth * sin(pi * i / length) ** 2)
    return tone


INSTRUMENTS = {play.__name__: play for play in (zither, lute, bell, drum, tom, wood, gong, swish)}
