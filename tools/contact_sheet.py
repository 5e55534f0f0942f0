#!/usr/bin/env python3
"""Lays the pictures of a folder side by side, each above its name: contact_sheet.py DIR

Pictures whose names end in an account, a phone and a language (Home_rich_short_en.png) go on the sheet of that
ending, DIR/sheets/rich_short_en.png. All others, such as those of battles, stand first on every sheet.
"""
import pathlib
import re
import struct
import subprocess
import sys
from xml.sax.saxutils import escape, quoteattr

COLUMNS, WIDTH, GAP, CAPTION = 16, 360, 8, 28
ENDING = re.compile(r"_((?:new|rich)_(?:short|tall)_[a-z]+)$")


def height_on_sheet(picture):
    with picture.open("rb") as file:
        width, height = struct.unpack(">II", file.read(24)[16:])  # of the PNG's header
    return height * WIDTH // width


def write_sheet(pictures, out):
    marks, y = [], GAP
    for first in range(0, len(pictures), COLUMNS):
        row = pictures[first:first + COLUMNS]
        for column, picture in enumerate(row):
            x, height = GAP + column * (WIDTH + GAP), height_on_sheet(picture)
            marks.append(f'<image href={quoteattr(picture.name)} x="{x}" y="{y}" width="{WIDTH}" height="{height}"/>'
                         f'<text x="{x + WIDTH // 2}" y="{y + height + 20}">{escape(ENDING.sub("", picture.stem))}</text>')
        y += max(map(height_on_sheet, row)) + CAPTION + GAP
    size = f'width="{GAP + min(COLUMNS, len(pictures)) * (WIDTH + GAP)}" height="{y}"'
    page = pictures[0].with_name("sheet.svg")  # the renderer reads no picture from above the page's folder
    page.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" {size} font-family="Noto Sans" font-size="18" '
                    f'text-anchor="middle" fill="white"><rect {size} fill="black"/>{"".join(marks)}</svg>')
    out.parent.mkdir(exist_ok=True)
    subprocess.run(["rsvg-convert", "-o", out, page], check=True)
    page.unlink()
    print(f"{out}: {len(pictures)} pictures")


def main(folder):
    common, by_ending = [], {}
    for picture in sorted(folder.glob("*.png")):
        ending = ENDING.search(picture.stem)
        (by_ending.setdefault(ending[1], []) if ending else common).append(picture)
    for name, pictures in (by_ending or {"all": []}).items():
        if common + pictures:
            write_sheet(common + pictures, folder / "sheets" / f"{name}.png")


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    main(pathlib.Path(sys.argv[1]))
