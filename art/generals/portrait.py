"""Portraits: a general's bust, put together from the drawings in parts/ as who.txt says.

A part is a <g id="…"> seen from the front, with 0 0 between the eyes. The program turns the head to the side, gives shapes
their outline, and makes strokes of the brush out of lines. Paths know M, L, Z and R, a smooth curve through the points that
follow. Their classes, in any order:
  a colour   from COLOURS, or what the general has for it: skin, hair, cloth, trim, metal …; cloth- is darker, cloth+ lighter
  whole      the path is the right half of a shape, from top to bottom
  flat       without outline;  in: seen only inside the last shape that has one
  line       a stroke of the brush, stroke-width at its broadest
  strands    n strokes, spread from the path's first line to its last; ragged says how uneven they end
  ticks      n short strokes across the line
  iris       a circle that looks where the general looks;  glint: the light in it
A group of class both is there a second time, mirrored; deep stands out from the face and turns further, far turns away.
"""
import math
from functools import cache
from pathlib import Path
from xml.etree import ElementTree

from brush import curves, evenly, mixed, points, stroke, written
from items.item import drawn

HERE = Path(__file__).resolve().parent
INK = "#1d110a"
COLOURS = {
    "ink": INK, "black": "#33291f", "raven": "#2a1a14", "iron": "#7d8484", "steel": "#b9bfbc", "silver": "#e4e5dd", "grey": "#8c857c",
    "white": "#fffaf0", "ivory": "#fbf0d4", "snow": "#f3ead6", "frost": "#ece7da", "sand": "#cdb98d", "straw": "#e9c56a", "gold": "#e2ac45",
    "bronze": "#a8713a", "brown": "#6b4427", "auburn": "#7a3f22", "fur": "#8a6238", "comb": "#93765a", "orange": "#c9692f", "red": "#b5392a",
    "wine": "#7c2018", "rose": "#cf7f86", "purple": "#6f4c86", "violet": "#5b3350", "night": "#2b3a52", "blue": "#3c5f8d", "teal": "#3f7f82",
    "jade": "#8fbf9f", "green": "#3d7a50", "moss": "#6f7a42",
    # faces
    "chalk": "#fbf6ea", "pale": "#fbead0", "fair": "#f7dfba", "warm": "#f0c898", "yellow": "#e3b75f", "tan": "#dca473", "ruddy": "#d98258",
    "crimson": "#c8502f", "dark": "#8d5f42", "blush": "#d9694a", "lip": "#a5402f",
}
USUAL = {"skin": "warm", "hair": "raven", "hat": "black", "helm": "steel", "plume": "red", "cloth": "red", "trim": "night", "metal": "steel",
         "sash": "red", "cape": "wine", "flag": "red", "petal": "rose", "paint": "wine"}
COMBS = {"frost": "grey", "grey": "frost", "auburn": "straw"}  # the strands that are engraved into hair

# Weapons are those of items/things, and lie aslant there. Of those with a shaft: where it ends, how far it leans, and the size here.
SHAFTS = {"glaive": (15, 90, 42, 1.15), "halberd": (15, 90, 42, 1.15), "serpent": (12, 93, 38, 1.2), "spear": (10, 93, 42, 1.05),
          "spear_gold": (10, 93, 42, 1.1), "axe": (8, 90, 51, .9), "trident": (8, 93, 42, 1.05)}
BEHIND = {"swords": "translate(-90 132) scale(1.8 -1.8)", "sword": "translate(-14 -42) scale(1.06)", "sabre": "translate(-4 -66) scale(1.3)",
          "hook": "translate(-2 -70) scale(.92)", "bow": "translate(46 -16) rotate(45) scale(.94) translate(-50 -50)",
          "zither": "translate(-34 -64) scale(1.3)"}
HELD = {"fan": "translate(18 30) scale(.84)", "slips": "translate(14 38) scale(.8)", "book": "translate(20 40) scale(.72)",
        "gourd": "translate(27 22) scale(.74)", "goblet": "translate(24 38) scale(.68)"}

HOOK = "M4 -8C5 0 4 7 0 7-7 3-16-6-26-11-18-9-8-6-1-6Z"  # the brush writes 于 without it, and so 干


def portrait(name, armed=True):
    """A general's bust, 0 0 between his eyes and 200 wide at the shoulders."""
    if name not in who():
        raise LookupError(f"generals/who.txt has no {name}")
    kinds, own = who()[name]
    colours = {**USUAL, **own}
    woman = kinds["head"] == "woman"
    colours.setdefault("brow", "ink" if colours["hair"] == "raven" else colours["hair"])
    colours.setdefault("comb", COMBS.get(colours["hair"], "comb"))
    colours.setdefault("lip", "lip" if woman else mixed(COLOURS[colours["skin"]], COLOURS["lip"], .6))
    turn = float(own.get("turn", 7))
    painter = Painter(colours, turn, float(own.get("gaze", math.copysign(1.2, turn))))

    def layer(column, prefix="", suffix=""):
        for word in kinds[column].split("+"):
            if word != "-" and not {prefix + word, word + "_back"} & parts().keys():
                raise LookupError(f"generals/parts has no {prefix}{word} for {name}")
            painter.paint(prefix + word + suffix, turning=column != "body")

    arms = kinds["weapon"] if armed else "-"
    painter.out.append(weapon_behind(arms))
    layer("hat", suffix="_back")
    layer("body")
    for column in ("head", "paint", "nose", "mouth", "eyes", "beard", "brows"):
        layer(column, column + "_")
    layer("hat")
    if arms in HELD or arms in parts():
        painter.out.append(f'<g transform="{HELD[arms]}">{drawn(arms)}</g>' if arms in HELD else "")
        painter.paint(arms, turning=False)
        painter.out.append(f'<g transform="translate(56 94) scale({.84 if woman else 1}) translate(-56 -94)">')
        painter.paint("hand", turning=False)
        painter.out.append("</g>")
    return "".join(painter.out)


def weapon_behind(name):
    if name in BEHIND:
        return f'<g transform="{BEHIND[name]}">{drawn(name)}</g>'
    two = name == "halberds"
    if not two and name not in SHAFTS:
        return ""
    x, y, lean, size = SHAFTS["halberd" if two else name]
    shaft = f"""<path d="M-2.6 -8H2.6V170H-2.6Z" fill="#7c3420" stroke="{INK}" stroke-width="1.8"/>
<g transform="rotate({-lean}) scale({size}) translate({-x} {-y})">{drawn("halberd" if two else name)}</g>"""
    if two:
        return "".join(f'<g transform="scale({side} 1) translate(64 42) rotate(6)">{shaft}</g>' for side in (1, -1))
    return f'<g transform="translate(56 42) rotate(1)">{shaft}</g>'


@cache
def who():
    """Every general's parts under the names of their columns, and his own colours."""
    columns, *rows = (line.split() for line in (HERE / "who.txt").read_text().splitlines() if line[:1] not in ("", "#"))
    return {row[0]: (dict(zip(columns, row)), dict(word.split("=") for word in row[len(columns):])) for row in rows}


@cache
def parts():
    return {part.get("id"): part for file in (HERE / "parts").glob("*.svg") for part in ElementTree.parse(file).getroot()}


class Painter:
    """Writes parts as plain SVG."""

    def __init__(self, colours, turn, gaze):
        self.colours, self.turn, self.gaze = {**COLOURS, **colours}, turn, gaze
        self.out, self.outlined = [], 0

    def paint(self, name, turning=True):
        if name in parts():
            self.group(parts()[name], int(turning), 1)

    def group(self, group, depth, side):
        for item in group:
            words = item.get("class", "").split()
            if item.tag.endswith("}g"):
                inner = depth * (1.5 if "deep" in words else -.45 if "far" in words else 1)
                self.group(item, inner, side)
                if "both" in words:
                    self.group(item, inner, -side)
            else:
                self.shape(item, words, depth, side)

    def shape(self, item, words, depth, side):
        def turned(point):
            """The head is a column: what is in its middle moves most."""
            x = point[0] * side
            return x + self.turn * depth * max(0, 1 - (x / 44) ** 2), point[1]

        paths = self.circle(item, words, side) if item.tag.endswith("circle") else curves(item.get("d"))
        if "whole" in words:
            paths = [path + [tuple((-x, y) for x, y in curve[::-1]) for curve in path[::-1]] for path in paths]
        paths = [[tuple(map(turned, curve)) for curve in path] for path in paths]

        width, n = item.get("stroke-width"), int(item.get("n", 0))
        if "line" in words:
            d = "".join(stroke(points(path), float(width)) for path in paths)
        elif "strands" in words:
            d = "".join(stroke(strand, float(width)) for strand in strands(paths, n, float(item.get("ragged", .1))))
        elif "ticks" in words:
            d = "".join(stroke(tick, float(width), .5) for tick in ticks(paths[0], n, float(item.get("length"))))
        else:
            d = "".join(written(path) + "Z" for path in paths)
            if "flat" not in words:
                self.outlined += 1
                self.out.append(f'<clipPath id="part{self.outlined}"><path d="{d}"/></clipPath><path d="{d}" transform="translate(.35 .55)" '
                                f'fill="{INK}" stroke="{INK}" stroke-width="{width or 2.2}" stroke-linejoin="round"/>')
        inside = f' clip-path="url(#part{self.outlined})"' if "in" in words else ""
        fill = item.get("fill") or next(filter(None, map(self.colour, words)))
        self.out.append(f'<path d="{d}" fill="{fill}" opacity="{item.get("opacity", 1)}"{inside}/>')

    def circle(self, item, words, side):
        x, y, r = (float(item.get(key)) for key in ("cx", "cy", "r"))
        if "iris" in words or "glint" in words:
            x += self.gaze * side
        if "glint" in words:  # the light comes from one side, so it isn't mirrored with the eye
            x -= r * 1.3 * side
        first, *others = (f"{x + r * math.sin(i * math.pi / 4):.3f} {y - r * math.cos(i * math.pi / 4):.3f}" for i in range(9))
        return curves(f"M{first}R{' '.join(others)}")

    def colour(self, word):
        name = word.rstrip("+-")
        colour = self.colours.get(name)
        colour = COLOURS.get(colour, colour)
        for sign in word[len(name):] if colour else "":
            colour = mixed(colour, "#ffffff", .35) if sign == "+" else shaded(colour)
        return colour


def shaded(colour):
    """Darker, and warmer too."""
    return "#" + "".join(f"{round(int(colour[i:i + 2], 16) * part):02x}" for i, part in ((1, .77), (3, .685), (5, .65)))


def strands(paths, n, ragged):
    edges = [evenly(path, 24) for path in paths]
    for i in range(n):
        at = i / (n - 1) * (len(edges) - 1)
        first = min(int(at), len(edges) - 2)
        part = at - first
        strand = [(ax + (bx - ax) * part, ay + (by - ay) * part) for (ax, ay), (bx, by) in zip(*edges[first:first + 2])]
        yield strand[:round(24 * (1 - ragged * (.5 - .5 * math.sin(i * 2.4))))]


def ticks(path, n, length):
    line = evenly(path, 4 * n + 1)
    for i in range(2, len(line) - 2, 4):
        (ax, ay), (x, y), (bx, by) = line[i - 1:i + 2]
        half = length / 2 * (1 - .55 * i / len(line)) / (math.dist((ax, ay), (bx, by)) or 1)
        dx, dy = (bx - ax) * half, (by - ay) * half
        yield (x - dy + dx / 2, y + dx + dy / 2), (x, y), (x + dy + dx / 2, y - dx + dy / 2)


def halo(star):
    """The light behind a head: a glow at first, a golden disc from grade 3, with a ring from grade 4 and rays at grade 5."""
    star = int(star)
    rays = "".join(f'<path d="M-3.4 -67L0 {-86 + i % 2 * 9}L3.4 -67Z" transform="rotate({i * 11.25})"/>' for i in range(32)) if star > 4 else ""
    ring = '<circle r="66" fill="none" stroke="#f3d489" stroke-width="1.2"/>' if star > 3 else ""
    return f"""<g transform="translate(0 -18)"><g fill="#f0cf84" opacity=".8">{rays}</g>
<circle r="62" fill="url(#{'disc' if star > 2 else 'aura'})"/>{ring}</g>"""


def slip(letters):
    """A name on a slip of paper, as printed pictures have it: 28 x 94, as wide as the country's seal."""
    step = min(36, 84 / len(letters))
    size = min(step, 27)
    text = ""
    for i, letter in enumerate(letters):
        hook = f'<path d="{HOOK}" transform="scale({size / 100})"/>' if letter == "于" else ""
        text += f"""<g fill="{INK}" transform="translate(14 {47 + (i + .5 - len(letters) / 2) * step + size * .34:.1f})">
<text class="brush" style="fill:{INK}" font-size="{size:.1f}">{letter}</text>{hook}</g>"""
    return f"""<rect x=".7" y=".7" width="26.6" height="92.6" rx="2" fill="url(#silk)" stroke="{INK}" stroke-width="1.4"/>
<rect x="3" y="3" width="22" height="88" fill="none" stroke="#a5382a" stroke-width=".7"/>{text}"""
