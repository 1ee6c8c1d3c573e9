"""Pictures: SVG, with what all of them share in palette.svg and with Python in {…}.

`it` is what the % in the file's name stands for, `row` holds the attributes of the table's row that names the picture; they
are also there under their own names. Every text has the class brush or text, and with it its font.
"""
import random
import re
import subprocess
from functools import cache
from pathlib import Path

from rsvg import save_png

PALETTE = (Path(__file__).parent / "palette.svg").read_text()
IDENTITY = r'id="(.*?)"'
IDS = set(re.findall(IDENTITY, PALETTE))
FONTS = {"brush": "KouzanBrushFont", "text": "LXGW WenKai:bold"}


class Fault(Exception):
    pass


def filled(template, row):
    """The whole drawing: expressions worked out, all characters known to have a shape, and the palette in front."""
    scope = {"column": column, "medallion": medallion, "ridge": ridge, "row": row, **row}
    try:
        svg = re.sub(r"\{(.*?)\}", lambda hole: str(eval(hole[1], scope)), template, flags=re.S)
    except NameError as fault:
        raise Fault(f"neither art/names.txt nor a data table says its {fault.name}")
    except Exception as fault:
        raise Fault(f"its drawing stumbles: {fault}")

    if clash := IDS.intersection(re.findall(IDENTITY, svg)):
        raise Fault(f"the palette has a {clash.pop()} already")
    for lettering, text in re.findall(r'<text(?: class="(\w+))?[^>]*>([^<]*)', svg):
        if lettering not in FONTS:
            raise Fault(f"the text {text} begins with neither class brush nor class text")
        missing = [letter for letter in text if ord(letter) not in shapes(FONTS[lettering])]
        if missing:
            raise Fault(f"{FONTS[lettering]} has no {''.join(missing)}")
    opening, rest = svg.split(">", 1)
    return f'{opening} xmlns="http://www.w3.org/2000/svg">{PALETTE}{rest}'


def column(letters, x, middle):
    """A name written from top to bottom in brush, as large as a card allows."""
    step = min(72, 172 / len(letters))
    top = middle - step * (len(letters) - 1) / 2 + step * 0.36
    return "".join(f'<text class="brush" x="{x}" y="{top + i * step}" font-size="{step * 1.2}">{letter}</text>'
                   for i, letter in enumerate(letters))


def ridge(foot, peaks, width=768):
    """Mountains in ink, for a path's d: "66:346:34 …" are the tops, and how wide each is at half its height."""
    tops = [[int(number) for number in peak.split(":")] for peak in peaks.split()]
    rough = random.Random(peaks)
    line = []
    for x in range(-20, width + 28, 4):
        height = max((foot - top) / (1 + abs((x - at) / spread) ** 2.2) for at, top, spread in tops)
        line.append((x + rough.uniform(-3, 3), foot - height * rough.uniform(0.96, 1.04)))
    curves = "".join(f"Q{x:.0f} {y:.0f} {(x + after) / 2:.0f} {(y + then) / 2:.0f}" for (x, y), (after, then) in zip(line, line[1:]))
    return f"M-20 {foot + 400}V{foot}{curves}V{foot + 400}Z"


def medallion(type, star, mark):
    """An item, 92 x 92: its letter on the shape in palette.svg that its type has, in the lacquer of its grade."""
    types = {"gear": (1, 2, 3, 33), "piece": (20, 21, 22, 23, 34, 36), "goods": (18, 19, 35), "box": (24,)}
    shape = next((shape for shape, members in types.items() if int(type) in members), "treasure")
    lacquer = ("grey", "grey", "green", "blue", "purple", "amber")[int(star)]
    return f"""<use href="#{shape}" y="2" opacity=".4"/>
<use href="#{shape}" fill="url(#{lacquer})" stroke="url(#gold)" stroke-width="1.8"/>
<use href="#{shape}" fill="url(#light)" stroke="#f3d489" stroke-opacity=".5" transform="translate(5.5 5.5) scale(.88)"/>
<text class="brush raised" x="46" y="64" font-size="52">{mark}</text>"""


@cache
def shapes(font):
    """The characters of a font: fontconfig knows them as ranges of hexadecimal numbers."""
    answer = subprocess.run(["fc-list", "-f", "%{charset} ", font], capture_output=True, text=True, check=True).stdout
    ranges = [[int(end, 16) for end in part.split("-")] for part in answer.split()]
    return {code for ends in ranges for code in range(ends[0], ends[-1] + 1)}


def draw(svg, zoom, file):
    save_png(svg, zoom, file)
