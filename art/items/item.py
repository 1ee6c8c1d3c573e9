"""Items: a thing from things/ on the shape that its type has, in the lacquer of its grade."""
from functools import cache
from pathlib import Path

HERE = Path(__file__).resolve().parent
# The ids of the shapes in palette.svg, and the types of items that lie on them; all others are treasures.
SHAPES = {"gear": (1, 2, 3, 33), "piece": (20, 21, 22, 23, 34, 36), "goods": (18, 19, 35), "box": (24,)}
LACQUER = "grey", "grey", "green", "blue", "purple", "amber"
LETTERED = {"token": (43.4, 61, 34), "banner": (50, 54.5, 27)}  # where these show the item's character, and how large


def item(name, type, star, mark):
    """An item's picture, 92 x 92."""
    if name not in which():
        raise LookupError(f"items/which.txt has no {name}")
    thing, *seal = which()[name]
    shape = next((shape for shape, types in SHAPES.items() if int(type) in types), "treasure")
    text = ""
    if thing in LETTERED:
        text = '<text class="brush" x="%s" y="%s" font-size="%s">%s</text>' % (*LETTERED[thing], mark)
    elif seal:  # in no corner: windows write their numbers there
        text = f"""<rect x="64" y="35" width="23" height="23" rx="3" fill="url(#red)" stroke="url(#gold)" stroke-width="1.4"/>
<text class="brush" x="75.5" y="53.4" font-size="19">{mark}</text>"""
    return f"""<use href="#{shape}" y="2" opacity=".4"/>
<use href="#{shape}" fill="url(#{LACQUER[int(star)]})" stroke="url(#gold)" stroke-width="1.8"/>
<use href="#{shape}" fill="url(#light)" stroke="#f3d489" stroke-opacity=".5" transform="translate(5.5 5.5) scale(.88)"/>
<circle cx="46" cy="46" r="40" fill="url(#hollow)" opacity="{1 if star == "5" else .5}"/>
<g class="raised"><g transform="translate(7 7) scale(.78)" filter="url(#carved)">{drawn(thing)}</g></g>{text}"""


@cache
def which():
    rows = (line.split() for line in (HERE / "which.txt").read_text().splitlines() if line[:1] != "#")
    return {name: shown for name, *shown in rows}


@cache
def drawn(thing):
    """What things/ has under this name, 100 x 100."""
    return (HERE / "things" / f"{thing}.svg").read_text().split(">", 1)[1].removesuffix("</svg>\n")
