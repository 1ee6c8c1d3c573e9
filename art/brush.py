"""What a brush does: curves through points, strokes along them, and colours that mix.

A path is a list of cubic curves, and these are four points each.
"""
import math
import re


def curves(d):
    """The paths of a d that knows M, L, Z, and R for a smooth curve through all points that follow."""
    paths = []
    for command, numbers in re.findall(r"([MLRZ])([^MLRZ]*)", d):
        values = [float(number) for number in numbers.split()]
        through = list(zip(values[::2], values[1::2]))
        if command == "M":
            paths.append([])
            here = start = through[0]
        elif command == "Z":
            through = [start] if math.dist(here, start) > .01 else []
        through = [here, *through]
        ring = command == "R" and not paths[-1] and math.dist(here, through[-1]) < .01
        for i, (a, b) in enumerate(zip(through, through[1:])):
            before, after = (through[i - 1] if i else through[-2] if ring else a), (through[i + 2:] or (through[1:2] if ring else [b]))[0]
            if command != "R":
                before, after = a, b
            if a != b:
                paths[-1].append((a, handle(a, before, b, math.dist(a, b)), handle(b, after, a, math.dist(a, b)), b))
        here = through[-1]
    return [path for path in paths if path]


def handle(point, behind, ahead, length):
    """Where a smooth curve makes for as it leaves a point."""
    whole = 3 * math.dist(behind, ahead) or 1
    return point[0] + (ahead[0] - behind[0]) / whole * length, point[1] + (ahead[1] - behind[1]) / whole * length


def written(path):
    return "M%.2f %.2f" % path[0][0] + "".join("C%.2f %.2f %.2f %.2f %.2f %.2f" % (*a, *b, *end) for _, a, b, end in path)


def points(path, steps=9):
    """A path as a line of points, so many for each of its curves."""
    return [path[0][0]] + [spot(curve, i / steps) for curve in path for i in range(1, steps + 1)]


def spot(curve, t):
    """Where a curve is at t, from 0 to 1."""
    weights = (1 - t) ** 3, 3 * (1 - t) ** 2 * t, 3 * (1 - t) * t * t, t ** 3
    return tuple(sum(weight * point[axis] for weight, point in zip(weights, curve)) for axis in (0, 1))


def evenly(path, count):
    line = points(path, 14)
    return [line[round(i * (len(line) - 1) / (count - 1))] for i in range(count)]


def stroke(line, width, broadest=.28):
    """The outline of a brush stroke along a line of points: the brush sets down quickly, and runs out thin."""
    way = [0]
    for a, b in zip(line, line[1:]):
        way.append(way[-1] + math.dist(a, b))
    left, right = [], []
    for i, (x, y) in enumerate(line):
        (ax, ay), (bx, by) = line[max(i - 1, 0)], line[min(i + 1, len(line) - 1)]
        t = way[i] / (way[-1] or 1)
        swell = math.sin(math.pi / 2 * t / broadest) if t < broadest else max(0, math.cos(math.pi / 2 * (t - broadest) / (1 - broadest))) ** .8
        half = width / 2 * (.16 + .84 * swell) / (math.dist((ax, ay), (bx, by)) or 1)
        left.append((x + (ay - by) * half, y + (bx - ax) * half))
        right.append((x - (ay - by) * half, y - (bx - ax) * half))
    return "M" + "L".join("%.2f %.2f" % point for point in left + right[::-1]) + "Z"


def mixed(one, other, part):
    """Two colours, written #rrggbb, of which the other makes up a part."""
    return "#" + "".join(f"{round(int(one[i:i + 2], 16) * (1 - part) + int(other[i:i + 2], 16) * part):02x}" for i in (1, 3, 5))
