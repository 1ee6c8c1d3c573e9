"""Words that the game writes with the brush, whose font lacks some characters."""
import re
from xml.etree import ElementTree

from draw import FONTS, shapes

BLANK = re.compile(r"\$(\w+)")


def unwritable(layouts, tables):
    """For each such word: itself, the file that says it, and the characters that the font lacks."""
    for word, file in (*labels(layouts), *banners(tables)):
        missing = [letter for letter in word if not letter.isspace() and ord(letter) not in shapes(FONTS["brush"])]
        if missing:
            yield word, file, missing


def banners(tables):
    """The names that a fight calls out: those of all skills that reach somebody, but for plain attacks."""
    for table in tables:
        for skill in ElementTree.parse(table).iter("skill"):
            if skill.get("reach") and int(skill.get("skillID")) > 100:
                yield skill.get("brush", skill.get("skillName")), table


def labels(layouts):
    trees = {layout: ElementTree.parse(layout).getroot() for layout in layouts}
    shared = learnt([frame for tree in trees.values() if tree.tag == "Shared" for frame in tree.iter("Define")], {})
    for layout, tree in trees.items():
        frames = shared if tree.tag == "Shared" else learnt(tree.findall("Define"), shared)
        for element in tree.iter():
            for attribute in brushed(element, frames):
                yield BLANK.sub("", element.get(attribute, "")), layout


def learnt(defines, known):
    """Which blanks of each frame end up under the brush; a frame may hand them on to another one."""
    frames = {**known, **{frame.get("name"): set() for frame in defines}}
    before = None
    while before != (before := sum(map(len, frames.values()))):
        for frame in defines:
            for element in frame.iter():
                for attribute in brushed(element, frames):
                    frames[frame.get("name")] |= set(BLANK.findall(element.get(attribute, "")))
    return frames


def brushed(element, frames):
    """The attributes of an element that the brush writes."""
    if element.tag in frames:
        return frames[element.tag]
    font = element.get("font") or ("brush" if "brush" in element.get("style", "").split() else "")
    return {"text", "title"} if font == "brush" else set()
