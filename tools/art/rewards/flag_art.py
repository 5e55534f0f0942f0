#!/usr/bin/env python3
"""Every country's flag, 64 by 48 units, as Flags/CODE, and their table Flags/dataFlag.json. The designs come from
Debian's iso-flags-svg and the names from iso-codes; the flag "unknown" is drawn here."""
import json
import pathlib
import xml.etree.ElementTree as ElementTree

from icons import bar, disc
from pen import ROOT, Drawing, smooth
from token_art import letters

DESIGNS = pathlib.Path("/usr/share/iso-flags-svg/country-4x3")
COUNTRIES = pathlib.Path("/usr/share/iso-codes/json/iso_3166-1.json")
WIDTH, HEIGHT = 64, 48


def design_of(file):
    """The file's drawing, as an element that fills the flag."""
    svg = ElementTree.parse(file).getroot()
    if "viewBox" not in svg.attrib:
        svg.set("viewBox", f"0 0 {svg.get('width').removesuffix('px')} {svg.get('height').removesuffix('px')}")
    svg.attrib.update(x=str(-WIDTH // 2), y=str(-HEIGHT // 2), width=str(WIDTH), height=str(HEIGHT), preserveAspectRatio="none")
    return ElementTree.tostring(svg, encoding="us-ascii").decode()


def flag(code, draw):
    """With round corners, light from above and a fine edge, so that dark flags show against space."""
    picture, cloth = Drawing(WIDTH, HEIGHT), smooth(bar(0, 0, WIDTH - 1, HEIGHT - 1, 0, 6))
    clip = picture.define(f'<clipPath id="ID"><path d="{cloth}"/></clipPath>')
    picture.add(f'<g clip-path="{clip}">')
    draw(picture)
    picture.add("</g>")
    picture.path(cloth, picture.linear([("#FFFFFF", 0.18), ("#FFFFFF", 0, 0.45), ("#000020", 0.2)]), stroke="#E8F1FF", stroke_opacity=0.55)
    picture.write(f"Flags/{code}")


def unknown(picture):
    picture.path(bar(0, 0, WIDTH, HEIGHT), "#2C3A7A")
    picture.path(disc(0, 0, 18), "#4C6FD8", stroke="#9FB8FF", stroke_width=1.5)
    letters(picture, "?", 0, 0, 1.6)


def main():
    ElementTree.register_namespace("", "http://www.w3.org/2000/svg")
    flag("unknown", unknown)
    table = [{"name": "unknown", "code": "unknown"}]
    for country in json.loads(COUNTRIES.read_text(encoding="utf-8"))["3166-1"]:
        code = country["alpha_2"].lower()
        file = DESIGNS / f"{code}.svg"
        if file.exists():
            flag(code, lambda picture: picture.add(design_of(file)))
            table.append({"name": country.get("common_name", country["name"]), "code": code})
    (ROOT / "Flags/dataFlag.json").write_text(json.dumps(table))


if __name__ == "__main__":
    main()
