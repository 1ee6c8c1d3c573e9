"""What effects are painted with: a brush that runs dry, ink that splashes, flames.

Numbers are pixels, and the same words give the same picture.
"""
import math
import random
from math import cos, pi, radians, sin

from brush import curves, spot
from scenery.landscape import shine


def along(path, part):
    """Where a path is after this part of its way, and the direction to its left there."""
    i = min(int(part * len(path)), len(path) - 1)
    (ax, ay), (bx, by) = (spot(path[i], part * len(path) - i + step) for step in (-.01, .01))
    length = math.dist((ax, ay), (bx, by)) or 1
    return (ax + bx) / 2, (ay + by) / 2, (by - ay) / length, (ax - bx) / length


def between(values, part):
    """A value that flows from one of the list to the next."""
    i = min(int(part * (len(values) - 1)), len(values) - 2)
    t = part * (len(values) - 1) - i
    t = t * t * (3 - 2 * t)
    return values[i] * (1 - t) + values[i + 1] * t


def closed(line):
    """A smooth outline."""
    outline = ""
    for (ax, ay), (bx, by) in zip(line, line[1:] + line[:1]):
        outline += f"Q{ax:.1f} {ay:.1f} {(ax + bx) / 2:.1f} {(ay + by) / 2:.1f}"
    return f"M{(line[-1][0] + line[0][0]) / 2:.1f} {(line[-1][1] + line[0][1]) / 2:.1f}{outline}z"


def sweep(way, widths, dry=.4, hairs=18, part=(0, 1), seed=1):
    """A stroke of a broad brush through "x,y x,y …", as wide as "0 20 8 0" says on its way. Where it runs dry its hairs part."""
    path = curves("M" + way.replace(" ", "R", 1).replace(",", " "))[0]
    widths = [float(width) for width in widths.split()]
    begin, end = part
    rough = random.Random(f"{way} {seed}")
    out = ""
    for i in range(hairs):
        lane = (2 * i + 1) / hairs - 1
        thirst = dry * (.3 + .7 * (1 - lane) / 2)  # the left edge keeps its ink
        pieces = [(rough.random() ** 2 * thirst * .3, 1 - rough.random() ** 1.6 * thirst * .85)]
        if rough.random() < thirst:
            gap = rough.uniform(.35, .8)
            pieces = [(pieces[0][0], gap), (gap + rough.uniform(.03, .12), min(1, pieces[0][1] + .12))]
        for start, stop in pieces:
            start, stop = begin + start * (end - begin), begin + stop * (end - begin)
            if stop - start > .04:
                out += hair(path, widths, start, stop, lane, 1 / hairs, rough)
    return out


def hair(path, widths, start, stop, lane, thick, rough):
    """What one hair leaves, from start to stop; its lane lies between the brush's edges, -1 and 1."""
    count = max(3, round((stop - start) * 9))
    there, back = [], []
    for k in range(count + 1):
        x, y, left, up = along(path, start + (stop - start) * k / count)
        width = between(widths, start + (stop - start) * k / count)
        middle = lane + thick * rough.uniform(-.3, .3)
        half = 1.5 * thick * min(1, 3.2 * k / count + .15, 3.2 * (1 - k / count) + .06)
        there.append((x + left * width * (middle - half), y + up * width * (middle - half)))
        back.append((x + left * width * (middle + half), y + up * width * (middle + half)))
    return closed(there + back[::-1])


def stage(it):
    """How much of a stroke its three pictures show: it comes, it is there, it runs dry."""
    return {"1": (0, .62), "2": (0, 1), "3": (.42, 1)}[it]


def blot(x, y, wide, high=0, rough=.2, seed=1, corners=14):
    """A spot of ink."""
    chance = random.Random(f"{x} {y} {seed}")
    sizes = [1 + chance.uniform(-rough, rough) for _ in range(corners)]
    return closed([(x + wide * size * cos(i * 2 * pi / corners), y + (high or wide) * size * sin(i * 2 * pi / corners))
                   for i, size in enumerate(sizes)])


def splash(x, y, near, far, count, size, way=0, spread=180, seed=1):
    """Drops that fly away from x, y, each with its tail behind it."""
    chance = random.Random(f"{x} {y} {count} {seed}")
    out = ""
    for _ in range(count):
        angle = radians(way + chance.uniform(-spread, spread))
        reach, r = near + (far - near) * chance.random() ** 1.5, size * chance.uniform(.25, 1)
        tail = r * chance.uniform(1.5, 6)
        a, b, c, s = x + cos(angle) * reach, y - sin(angle) * reach, cos(angle), -sin(angle)
        out += (f"M{a - c * tail:.1f} {b - s * tail:.1f}Q{a - s * r:.1f} {b + c * r:.1f} {a + c * r:.1f} {b + s * r:.1f}"
                f"Q{a + s * r:.1f} {b - c * r:.1f} {a - c * tail:.1f} {b - s * tail:.1f}z")
    return out


def tongue(x, y, high, wide, lean=0, seed=1):
    """One flame, from its foot at x, y."""
    chance = random.Random(f"{x} {y} {high} {seed}")
    bend = wide * chance.uniform(.5, 1) * chance.choice((-1, 1))
    belly, neck = (x + bend * .5, y - high * .3), (x - bend * .4 + lean * .5, y - high * .62)
    path = curves("M%f %fR%f %f %f %f %f %f" % (x, y, *belly, *neck, x + bend * .3 + lean, y - high))[0]
    there, back = [], []
    for k in range(9):
        a, b, left, up = along(path, k / 8)
        width = wide * between([.55, 1, .55, .22, 0], k / 8)
        there.append((a + left * width, b + up * width))
        back.append((a - left * width, b - up * width))
    return closed(there + back[::-1])


def fire(x, y, high, wide, count, seed=1):
    """Many flames on one foot, the middle ones highest."""
    chance = random.Random(f"{x} {y} {count} {seed}")
    out = ""
    for i in range(count):
        off = (i + .5) / count * 2 - 1
        tall = high * (1 - .6 * off * off) * chance.uniform(.7, 1.1)
        out += tongue(x + off * wide, y + chance.uniform(-4, 4), tall, wide / count * 1.7, off * wide * .35, i)
    return out


def burst(x, y, inner, outer, count, rough=.3, seed=1):
    """A star of uneven points."""
    chance = random.Random(f"{x} {y} {count} {seed}")
    corners = []
    for i in range(2 * count):
        angle = pi * (i + chance.uniform(-.25, .25)) / count
        r = outer * (1 + chance.uniform(-rough, rough)) if i % 2 else inner * (1 + chance.uniform(-rough, rough) * .4)
        corners.append(f"{x + cos(angle) * r:.1f} {y - sin(angle) * r:.1f}")
    return f"M{'L'.join(corners)}z"


def turned(shape, count, x, y, start=0):
    """The same drawing, count times around x, y."""
    return "".join(f'<g transform="rotate({start + i * 360 / count:g} {x} {y})">{shape}</g>' for i in range(count))


def glow(colour, dense=1):
    """Light from a white core, for url(#core)."""
    return shine("core", colour, dense, "#fffbe8")


def gleam(colour, blur=7, dense=.9, name="gleam"):
    """A filter: light of this colour around what is drawn."""
    red, green, blue = (int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5))
    return f"""<filter id="{name}" x="-.4" y="-.4" width="1.8" height="1.8" color-interpolation-filters="sRGB">
<feGaussianBlur in="SourceAlpha" stdDeviation="{blur}"/>
<feColorMatrix values="0 0 0 0 {red:.2f} 0 0 0 0 {green:.2f} 0 0 0 0 {blue:.2f} 0 0 0 {dense * 1.6:.2f} 0"/>
<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>"""


def soft(blur):
    return f'<filter id="soft" x="-.5" y="-.5" width="2" height="2"><feGaussianBlur stdDeviation="{blur}"/></filter>'


def cut(scale=5, grain=.05):
    """A filter: edges as a knife leaves them in a woodblock."""
    return f"""<filter id="cut" x="-.05" y="-.05" width="1.1" height="1.1">
<feTurbulence baseFrequency="{grain}" numOctaves="2" result="grain"/>
<feDisplacementMap in="SourceGraphic" in2="grain" scale="{scale}" xChannelSelector="R" yChannelSelector="G"/></filter>"""
