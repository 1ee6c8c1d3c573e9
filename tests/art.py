#!/usr/bin/python3
"""art/make, in a small game of its own: three generals, a layout and a sound."""
import shutil
import subprocess
import tempfile
import unittest
from pathlib import Path

ART = Path(__file__).resolve().parent.parent / "art"


class Art(unittest.TestCase):
    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.home = Path(folder.name)
        shutil.copytree(ART, self.home / "art", ignore=lambda folder, names: [
            name for name in names if "." in name and not name.endswith((".py", "palette.svg", "parts.svg"))])
        for name in ("star.svg", "button_%.svg", "sounds/click.score"):
            shutil.copy(ART / name, self.home / "art" / name)
        self.write("art/generals/card_%.svg", '<svg width="9" height="9"><text class="brush">{brush}</text></svg>')
        self.write("art/names.txt", "button_{red,blue}.png\n{2..3}.png like=star\n")
        self.generals("關羽", "張飛", "呂布")
        self.write("Resources/ccbfiles/list.ccbi", '<Canvas picture="button_green.png"/>')

    def write(self, name, text):
        file = self.home / name
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(text)

    def generals(self, *names):
        rows = [f'<general brush="{name}" gerkingdom="2" gercard="card_{i}.png"/>' for i, name in enumerate(names)]
        self.write("Resources/xml/general.xml", f"<generals>{''.join(rows)}</generals>")

    def make(self):
        """What this run made anew, and what it complained about."""
        before = self.made()
        run = subprocess.run([self.home / "art/make", self.home / "out"], capture_output=True, text=True)
        self.assertEqual(run.returncode != 0, run.stderr != "", run.stderr)
        return {name for name, time in self.made().items() if before.get(name) != time}, run.stderr

    def made(self):
        return {file.name: file.stat().st_mtime_ns for file in self.home.glob("out/*/*")}

    def test_only_what_changed_is_made(self):
        made, complaint = self.make()
        cards = {f"card_{i}{ending}" for i in range(3) for ending in (".png", "_0.pvr.ccz")}
        buttons = {f"button_{colour}.png" for colour in ("red", "green", "blue")}
        self.assertEqual(made, cards | buttons | {"star.png", "2.png", "3.png", "click.ogg"}, complaint)
        self.assertEqual(self.make()[0], set())

        self.generals("關羽", "馬超")
        self.assertEqual(self.make()[0], {"card_1.png", "card_1_0.pvr.ccz"})
        self.assertNotIn("card_2.png", self.made())

        self.home.joinpath("out/pictures/star.png").unlink()
        self.assertEqual(self.make()[0], {"star.png"})

        palette = self.home / "art/palette.svg"
        palette.write_text(palette.read_text().replace("#a5382a", "#ff0000"))
        self.assertEqual(self.make()[0], {name for name in self.made() if name != "click.ogg"})

    def test_it_stops_at_what_cannot_be_made(self):
        self.generals("關羽", "黃忠")
        self.write("Resources/ccbfiles/shared.ccbi", """<Shared>
            <Define name="Board"><Label style="brush" text="$title"/><Label text="$text"/></Define>
            <Define name="Silk"><Board title="$name" text="黃"/></Define></Shared>""")
        self.write("Resources/ccbfiles/list.ccbi", '<Canvas picture="panel.png"><Silk name="黃巾"/></Canvas>')
        self.write("Resources/xml/skill.xml", """<skills><skill skillID="1" skillName="黃" reach="one"/>
            <skill skillID="101" skillName="黃" reach="one"/><skill skillID="102" skillName="黃" brush="黄" reach="one"/></skills>""")
        self.write("art/arrow.svg", '<svg width="9" height="9"><path id="gold"/></svg>')
        self.write("art/torn.svg", '<svg width="9" height="9"><path></svg>')
        for _ in range(2):  # a second run must not take it for done
            complaint = self.make()[1]
            self.assertIn("card_1.png, named in Resources/xml/general.xml: KouzanBrushFont has no 黃", complaint)
            self.assertIn("panel.png, named in Resources/ccbfiles/list.ccbi: nothing in art/ makes this", complaint)
            self.assertIn("黃巾, written in Resources/ccbfiles/list.ccbi: KouzanBrushFont has no 黃", complaint)
            self.assertEqual(complaint.count("黃, written in Resources/xml/skill.xml: KouzanBrushFont has no 黃"), 1)
            self.assertNotIn("shared.ccbi", complaint)
            self.assertIn("arrow.png, named in art/arrow.svg: the palette has a gold already", complaint)
            self.assertIn("torn.png, named in art/torn.svg: XML", complaint)
            self.assertNotIn("card_0", complaint)


if __name__ == "__main__":
    unittest.main()
