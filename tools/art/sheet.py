#!/usr/bin/env python3
"""A sheet of drawings on the colour of space, to judge them: sheet.py OUT.png ZOOM NAME...

    tools/art/sheet.py /tmp/sheet.png 1 ships enemies/stinger
"""
import subprocess
import sys
import tempfile
import xml.etree.ElementTree as ElementTree

from pen import ROOT


def main(out, zoom, wanted, folder, width=720):
    x, y, row, marks = 8, 8, 0, []
    for name in wanted:
        one = ROOT / f"{name}.svg"
        files = [one] if one.exists() else sorted((ROOT / name).rglob("*.svg"))
        for file in files:
            svg = ElementTree.parse(file).getroot()
            w, h = (float(svg.get(key)) for key in ("width", "height"))
            png = f"{folder}/{len(marks)}.png"
            subprocess.run(["rsvg-convert", "-z", str(zoom), "-o", png, file], check=True)
            if x + w > width:
                x, y, row = 8, y + row + 8, 0
            marks.append(f'<image href="{png}" x="{x * zoom}" y="{y * zoom}" width="{w * zoom}" height="{h * zoom}"/>')
            x, row = x + w + 8, max(row, h)
    size = f'width="{width * zoom}" height="{(y + row + 8) * zoom}"'
    page = f'<svg xmlns="http://www.w3.org/2000/svg" {size}><rect {size} fill="#0C0A22"/>{"".join(marks)}</svg>'
    with open(f"{folder}/sheet.svg", "w") as file:
        file.write(page)
    subprocess.run(["rsvg-convert", "-o", out, f"{folder}/sheet.svg"], check=True)


if __name__ == "__main__":
    with tempfile.TemporaryDirectory() as scratch:
        main(sys.argv[1], float(sys.argv[2]), sys.argv[3:], scratch)
