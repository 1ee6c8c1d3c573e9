"""Pictures: SVG, with what all of them share in palette.svg and with Python in {…}.

`it` is what the % in the file's name stands for, `row` holds the attributes of the table's row that names the picture; they
are also there under their own names. Every text has the class brush or text, and with it its font.
"""
import re
import subprocess
from functools import cache
from pathlib import Path

from rsvg import save_png

PALETTE = (Path(__file__).parent / "palette.svg").read_text()
FONTS = {"brush": "KouzanBrushFont", "text": "LXGW WenKai:bold"}


class Fault(Exception):
    pass


def filled(template, row):
    """The whole drawing: expressions worked out, all characters known to have a shape, and the palette in front."""
    scope = {"column": column, "kind": kind, "row": row, **row}
    try:
        svg = re.sub(r"\{(.*?)\}", lambda hole: str(eval(hole[1], scope)), template, flags=re.S)
    except Exception as fault:
        raise Fault(f"its drawing stumbles: {fault}")

    for lettering, text in re.findall(r'<text(?: class="(\w+)")?[^>]*>([^<]*)', svg):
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


def kind(type):
    """The shape in palette.svg that an item of this type lies on."""
    types = {"gear": (1, 2, 3, 33), "piece": (20, 21, 22, 23, 34, 36), "goods": (18, 19, 35), "box": (24,)}
    return next((shape for shape, members in types.items() if int(type) in members), "treasure")


@cache
def shapes(font):
    """The characters of a font: fontconfig knows them as ranges of hexadecimal numbers."""
    answer = subprocess.run(["fc-list", "-f", "%{charset} ", font], capture_output=True, text=True, check=True).stdout
    ranges = [[int(end, 16) for end in part.split("-")] for part in answer.split()]
    return {code for ends in ranges for code in range(ends[0], ends[-1] + 1)}


def draw(svg, zoom, file):
    save_png(svg, zoom, file)
