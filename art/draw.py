"""Pictures: SVG, with what all of them share in palette.svg and with Python in {…}.

`it` is what the % in the file's name stands for, `row` holds the attributes of the table's row that names the picture; they
are also there under their own names. Every text has the class brush or text, and with it its font.
"""
import re
import subprocess
from functools import cache
from pathlib import Path

PALETTE = (Path(__file__).parent / "palette.svg").read_text()
FONTS = {"brush": "KouzanBrushFont", "text": "LXGW WenKai:bold"}


class Fault(Exception):
    pass


def filled(template, row):
    """The template with its expressions worked out, once all its characters are known to have a shape."""
    scope = {"column": column, "row": row, **row}
    try:
        svg = re.sub(r"\{(.*?)\}", lambda hole: str(eval(hole[1], scope)), template, flags=re.S)
    except Exception as fault:
        raise Fault(f"its drawing stumbles: {fault}")

    for font, text in re.findall(r'<text class="(\w*)[^>]*>([^<]*)', svg):
        missing = [letter for letter in text if ord(letter) not in shapes(FONTS[font])]
        if missing:
            raise Fault(f"{FONTS[font]} has no {''.join(missing)}")
    return svg


def column(letters, x, middle):
    """A name written from top to bottom in brush, as large as a card allows."""
    step = min(72, 172 / len(letters))
    top = middle - step * (len(letters) - 1) / 2 + step * 0.36
    return "".join(f'<text class="brush" x="{x}" y="{top + i * step}" font-size="{step * 1.2}">{letter}</text>'
                   for i, letter in enumerate(letters))


@cache
def shapes(font):
    """The characters of a font: fontconfig knows them as ranges of hexadecimal numbers."""
    answer = subprocess.run(["fc-list", "-f", "%{charset} ", font], capture_output=True, text=True, check=True).stdout
    ranges = [[int(end, 16) for end in part.split("-")] for part in answer.split()]
    return {code for ends in ranges for code in range(ends[0], ends[-1] + 1)}


def draw(svg, file):
    opening, rest = svg.split(">", 1)
    whole = f'{opening} xmlns="http://www.w3.org/2000/svg">{PALETTE}{rest}'
    subprocess.run(["rsvg-convert", "-o", file], input=whole.encode(), check=True)
