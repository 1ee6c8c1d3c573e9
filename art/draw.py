"""Pictures: SVG, with what all of them share in palette.svg and with Python in {…}.

`it` is what the % in the file's name stands for, `row` holds the attributes of the table's row that names the picture; they
are also there under their own names, as are the functions of HELPERS. Every text has the class brush or text, and with it its font.
"""
import re
import subprocess
from functools import cache
from pathlib import Path

from effects import effect
from generals import portrait
from items import item
from rsvg import save_png
from scenery import landscape

HELPERS = {**vars(effect), **vars(item), **vars(landscape), **vars(portrait)}
PALETTE = (Path(__file__).parent / "palette.svg").read_text()
IDENTITY = r'id="(.*?)"'
IDS = set(re.findall(IDENTITY, PALETTE))
FONTS = {"brush": "KouzanBrushFont", "text": "LXGW WenKai:bold"}


class Fault(Exception):
    pass


def filled(template, row):
    """The whole drawing: expressions worked out, all characters known to have a shape, and the palette in front."""
    scope = {**HELPERS, "row": row, **row}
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


@cache
def shapes(font):
    """The characters of a font: fontconfig knows them as ranges of hexadecimal numbers."""
    answer = subprocess.run(["fc-list", "-f", "%{charset} ", font], capture_output=True, text=True, check=True).stdout
    ranges = [[int(end, 16) for end in part.split("-")] for part in answer.split()]
    return {code for ends in ranges for code in range(ends[0], ends[-1] + 1)}


def draw(svg, zoom, file):
    save_png(svg, zoom, file)
