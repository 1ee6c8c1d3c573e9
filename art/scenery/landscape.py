"""What landscapes are made of: fading colours, mountains, brush strokes, rocks. Numbers are pixels, and the same words give the same picture.

A picture that begins with {scenery} has the gates, trees, riders … of parts.svg.
"""
import random
from math import atan2, cos, dist, pi, radians, sin
from pathlib import Path

from brush import curves, mixed, points, written

scenery = (Path(__file__).resolve().parent / "parts.svg").read_text()


def tint(name, stops):
    """Colours from top to bottom, "240 #5d4b35, 470 #8a7350/0": where each is full, and how dense."""
    stops = [stop.split() for stop in stops.split(", ")]
    top, foot = float(stops[0][0]), float(stops[-1][0])
    inner = ""
    for at, colour in stops:
        colour, _, dense = colour.partition("/")
        inner += f'<stop offset="{(float(at) - top) / (foot - top):.3f}" stop-color="{colour}" stop-opacity="{dense or 1}"/>'
    return f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x2="0" y1="{top:g}" y2="{foot:g}">{inner}</linearGradient>'


def shine(name, colour, dense=1, core=None):
    """Light round a flame, the moon or the sun, which may have a core of another colour."""
    steps = (0, core or colour, 1), (.15, core or colour, .72), (.35, colour, .36), (.6, colour, .12), (1, colour, 0)
    inner = "".join(f'<stop offset="{at}" stop-color="{light}" stop-opacity="{dense * part:.3f}"/>' for at, light, part in steps)
    return f'<radialGradient id="{name}">{inner}</radialGradient>'


def dash(x, y, dx, dy, bend_x, bend_y, back_x, back_y):
    """One stroke from x, y and back, bent on both ways."""
    return f"M{x:.1f} {y:.1f}q{bend_x:.1f} {bend_y:.1f} {dx:.1f} {dy:.1f}q{back_x:.1f} {back_y:.1f} {-dx:.1f} {-dy:.1f}z"


def strokes(x, y, width, height, count, long, angle=0, thick=2, far=1, stray=4):
    """Strokes of a dry brush, strewn over a rectangle; those at its upper edge are `far` times as large as those at the lower."""
    rough = random.Random(f"{x} {y} {count} {long}")
    out = ""
    for _ in range(count):
        depth = rough.random()
        size = far + (1 - far) * depth
        a, b = x + rough.random() * width, y + height * (depth if far == 1 else depth ** (1 / (far * .6 + .4)))
        way = radians(angle + rough.uniform(-stray, stray))
        reach, half = long * size * rough.uniform(.5, 1.2), thick * size * rough.uniform(.4, 1)
        dx, dy, nx, ny = cos(way) * reach, sin(way) * reach, -sin(way) * half, cos(way) * half
        out += dash(a, b, dx, dy, dx / 2 + nx, dy / 2 + ny, -dx / 2 - nx * .4, -dy / 2 - ny * .4)
    return out


def mountains(foot, peaks):
    """How high the land is at every x: "66:346:34 …" are the tops, and how wide each is at half its height."""
    tops = [[int(number) for number in peak.split(":")] for peak in peaks.split()]
    return tops, lambda x: max((foot - top) / (1 + abs((x - at) / spread) ** 2.2) for at, top, spread in tops)


def ridge(foot, peaks, width=768):
    """Mountains in ink, for a path's d."""
    _, height = mountains(foot, peaks)
    rough = random.Random(peaks)
    line = [(x + rough.uniform(-3, 3), foot - height(x) * rough.uniform(0.96, 1.04)) for x in range(-20, width + 28, 4)]
    curves = "".join(f"Q{x:.0f} {y:.0f} {(x + after) / 2:.0f} {(y + then) / 2:.0f}" for (x, y), (after, then) in zip(line, line[1:]))
    return f"M-20 {foot + 400}V{foot}{curves}V{foot + 400}Z"


def folds(foot, peaks, count, long=60, thick=3):
    """The folds of a ridge's mountains, fanning out below the tops."""
    tops, height = mountains(foot, peaks)
    rough = random.Random(peaks + "folds")
    out = ""
    for i in range(count):
        at, top, spread = tops[i % len(tops)]
        off = rough.uniform(-1.5, 1.5) * spread
        x, high = at + off, height(at + off)
        if high > (foot - top) / (1 + abs(off / spread) ** 2.2) + 1:  # another mountain stands before it
            continue
        y = foot - high + rough.uniform(2, 10) + rough.random() ** 2 * (foot - top) * .45
        reach = long * rough.uniform(.4, 1.2)
        dx, wide = off / spread * reach * .38 + rough.uniform(-3, 3), thick * rough.uniform(.35, 1)
        out += dash(x, y, dx, reach, dx * .3 - wide, reach * .5, -dx * .45 + wide, -reach * .45)
    return out


def crag(corners, rough=.12, seed=1):
    """A line broken as rock breaks, through "x,y x,y …"; it begins with M."""
    chance = random.Random(f"{corners} {seed}")
    line = [tuple(map(float, corner.split(","))) for corner in corners.split()]
    while max(abs(a - c) + abs(b - d) for (a, b), (c, d) in zip(line, line[1:])) > 14:
        finer = [line[0]]
        for (a, b), (c, d) in zip(line, line[1:]):
            if abs(a - c) + abs(b - d) > 14:
                k, off = chance.uniform(.35, .65), chance.uniform(-rough, rough)
                finer.append((a + (c - a) * k - (d - b) * off, b + (d - b) * k + (c - a) * off))
            finer.append((c, d))
        line = finer
    return "M" + " ".join(f"{x:.1f} {y:.1f}" for x, y in line)


def wall(x, y, width, height, tooth=12):
    """A battlement from x, y to the right."""
    count = round(width / tooth)
    step = width / count
    return f"M{x} {y + height}V{y}" + f"h{step * .55:.2f}v{tooth * .5:.1f}h{step * .45:.2f}v{-tooth * .5:.1f}" * count + f"V{y + height}Z"


def dots(x, y, width, height, count, size):
    """Stars, sparks or snow."""
    rough = random.Random(f"{x} {y} {count} {size}")
    out = ""
    for _ in range(count):
        a, b, r = x + rough.random() * width, y + rough.random() * height, size * rough.uniform(.35, 1)
        out += f"M{a:.1f} {b:.1f}m{-r:.1f} 0a{r:.1f} {r:.1f} 0 1 0 {2 * r:.1f} 0a{r:.1f} {r:.1f} 0 1 0 {-2 * r:.1f} 0"
    return out


def wood(x0, x1, y, high, count, seed=1):
    """A distant wood: crown beside crown, as one shape."""
    rough = random.Random(f"{x0} {y} {seed}")
    step, was = (x1 - x0) / count, high * .5
    out = f"M{x0} {y + 4}V{y - was:.1f}"
    for _ in range(count):
        top, rest = high * rough.uniform(.7, 1.1), high * rough.uniform(.35, .6)
        out += f"c{step * .1:.1f} {was - top:.1f} {step * .9:.1f} {was - top:.1f} {step:.1f} {was - rest:.1f}"
        was = rest
    return out + f"V{y + 4}z"


def torch(x, y, light):
    """A burning torch and its light."""
    return f"""<circle cx="{x}" cy="{y}" r="{light}" fill="url(#fire)"/>
<use href="#flame" transform="translate({x} {y + light / 12:.1f}) scale({light / 200:.2f})" fill="#ffd79a"/>"""


def each(template, rows):
    """The template once for each row of numbers, its places marked as in 'x="%s"'."""
    return "".join(template % row for row in rows)


def mist(y, height, colour, dense=1, x=0, width=768):
    """Torn clouds or fog, densest in the middle of their height."""
    steps = ((0, 0), (.3, dense), (.6, dense), (1, 0))
    return tint(f"mist{y}", ", ".join(f"{y + height * at} {colour}/{density}" for at, density in steps)) + \
        f'<rect x="{x}" y="{y}" width="{width}" height="{height}" fill="url(#mist{y})" filter="url(#mist)"/>'


def floor(x, horizon, top, foot, wide):
    """Paving that runs towards x on the horizon, as lines."""
    out, row, step = "", top, 7
    for i in range(-40, 41):
        out += f"M{x + i * wide * (top - horizon) / 120:.1f} {top}L{x + i * wide * (foot - horizon) / 120:.1f} {foot}"
    while row < foot:
        out += f"M-10 {row:.1f}H778"
        row, step = row + step, step * 1.22
    return out


def through(*numbers):
    return " ".join(f"{x:.0f},{y:.0f}" for x, y in zip(numbers[::2], numbers[1::2]))


def alp(x, top, half, foot, lit, cold):
    """A high mountain under snow: one face in the light, the other in shade, and ribs of rock on both."""
    rough = random.Random(f"{x} {top}")
    high = foot - top
    left = crag(through(x - half, foot, x - half * .5, top + high * .52, x - half * .2, top + high * .24, x, top), .14)
    right = crag(through(x, top, x + half * .16, top + high * .2, x + half * .5, top + high * .56, x + half, foot), .14)
    edge = crag(through(x + half * .16, foot, x - half * .1, top + high * .72, x + half * .1, top + high * .46,
                        x - half * .05, top + high * .22, x, top), .3)
    ribs = shine = ""
    for _ in range(int(half / 5)):
        k = rough.uniform(.12, .8)
        a, b = x - half * k * rough.uniform(.1, .85), top + high * (k + .06)
        long, wide = high * rough.uniform(.08, .2), half * rough.uniform(.03, .09)
        ribs += crag(through(a, b, a + wide * .6, b + long * .5, a - wide, b + long, a - wide * .2, b + long * .4), .25) + "z"
        a = x + half * (.12 + k * rough.uniform(.1, .8))
        shine += crag(through(a, b, a + wide * 1.4, b + long * .7, a + wide * .7, b + long * .3), .25) + "z"
    return f"""<path fill="{lit}" d="{left} {right[1:]}z"/><path fill="{cold}" d="{edge} {right[1:]}z{ribs}"/>
<path fill="{lit}" opacity=".5" d="{shine}"/>"""


def road(x, top, foot, near, far=.14, drift=0):
    """A road that comes closer: its middle is at x, then drifts; `near` is its width at the foot."""
    def edge(side):
        for i in range(9):
            k = i / 8
            yield x + drift * sin(k * 3.1) * k ** .5 + side * near * (far + (1 - far) * k) / 2, top + (foot - top) * k

    left, right = (through(*sum(points, ())) for points in (tuple(edge(-1)), tuple(edge(1))[::-1]))
    return f"{crag(left, .06)} {crag(right, .06)[1:]}z"


def rampart(corners, thick=26, tooth=13):
    """A wall that climbs and falls with the land, through "x,y x,y …"."""
    line = [tuple(map(float, corner.split(","))) for corner in corners.split()]
    out = f"M{line[0][0]} {line[0][1] + thick}"
    for (a, b), (c, d) in zip(line, line[1:]):
        count = max(1, round((c - a) / tooth))
        for i in range(count):
            x0, x1, y = a + (c - a) * i / count, a + (c - a) * (i + .55) / count, b + (d - b) * (i + .3) / count
            out += f"L{x0:.1f} {y:.1f}H{x1:.1f}V{y + tooth * .5:.1f}H{a + (c - a) * (i + 1) / count:.1f}"
    return out + "".join(f"L{x} {y + thick}" for x, y in reversed(line)) + "z"


def rays(x, y, long, count):
    """Beams that leave x, y on all sides."""
    ends = [(x + long * cos(i * pi / count), y + long * sin(i * pi / count)) for i in range(2 * count)]
    return "".join(f"M{x} {y}L{a:.0f} {b:.0f} {c:.0f} {d:.0f}z" for (a, b), (c, d) in zip(ends[::2], ends[1::2]))


def bolt(corners, thick=5, rough=.4, seed=1, forks=3):
    """Lightning through "x,y x,y …", or a vein in rock: it thins on its way, and forks."""
    numbers = [float(number) for number in crag(corners, rough, seed)[1:].split()]
    line = list(zip(numbers[::2], numbers[1::2]))
    last = len(line) - 1
    there = " ".join(f"{a:.1f} {b:.1f}" for a, b in line)
    back = " ".join(f"{a + thick * (1 - i / last):.1f} {b + thick * .3 * (1 - i / last):.1f}" for i, (a, b) in [*enumerate(line)][::-1])
    out = f"M{there} {back}z"
    chance = random.Random(f"{corners} {seed}")
    (a, b), (c, d) = line[0], line[-1]
    for i in range(forks):
        x, y = line[int(last * chance.uniform(.2, .8))]
        turn, reach = atan2(d - b, c - a) + chance.choice((-1, 1)) * chance.uniform(.4, .9), dist((a, b), (c, d)) * chance.uniform(.2, .4)
        out += bolt(f"{x},{y} {x + cos(turn) * reach:.1f},{y + sin(turn) * reach:.1f}", thick * .45, rough, seed + i + 1, 0)
    return out


def way(spots):
    """A smooth way through "x:y x:y …"."""
    return curves("M" + spots.replace(" ", "R", 1).replace(":", " "))[0]


def trail(spots):
    return written(way(spots))


def forest(kinds, count, top, foot, far, near, spots, size=.6, room=50, seed=1, bare=""):
    """Trees all over the land, small and pale in the distance, that hide neither the spots nor the way between them."""
    rough = random.Random(seed)
    free = [(*map(float, spot.split(":")), room) for spot in spots.split()]
    free += [(x, y, room * .2) for x, y in points(way(spots), 8)]
    free += [tuple(map(float, spot.split(":"))) for spot in bare.split()]
    trees = []
    for _ in range(count):
        x, y = rough.uniform(-10, 778), rough.uniform(top, foot)
        depth = (y - top) / (foot - top)
        scale = size * (.45 + .55 * depth) * rough.uniform(.75, 1.2)
        if not any(abs(x - a) < wide + 26 * scale and b - wide * .45 - 6 < y < b + wide * .3 + 104 * scale for a, b, wide in free):
            trees.append((y, x, scale, mixed(far, near, depth ** .5), rough.choice(kinds.split()), rough.choice((1, -1))))
    return "".join(f'<use href="#{kind}" transform="translate({x:.0f} {y:.0f}) scale({side * scale:.2f} {scale:.2f})" fill="{colour}"/>'
                   for y, x, scale, colour, kind, side in sorted(trees))


def grid(x, y, width, height, across, down):
    """A lattice."""
    upright = "".join(f"M{x + width * i / across:.1f} {y}v{height}" for i in range(across + 1))
    return upright + "".join(f"M{x} {y + height * i / down:.1f}h{width}" for i in range(down + 1))
