#!/usr/bin/env python3
"""Draws assets/art/**/*.svg into atlas pages.

    tools/atlas.py assets/art build/art

A picture's name is its path without ending: ships/azure. Its SVG says on the root element
    width, height       its size in interface units (a number each)
    data-pivot="x y"    0 to 1 from the lower left corner; the middle if left out
    data-at="x y"       of a part: where its pivot lies in the whole, from the middle, y upwards, in interface units
    data-slice="l b r t" or one number: what nine slices keep unstretched, in interface units
    data-scale="n"      pixels a unit, for soft pictures that need few; 1.5 if left out
    data-solid="1"      it fills its rectangle up to the edges (a tile): the edge is repeated around it

The output folder then holds the pages and atlas.json:
    { "pages": [ { "file": "battle0.png", "width": 2048, "height": 960, "scale": 1.5 } ],
      "pictures": { "ships/azure": { "page": 0,
                                     "rect": [2, 2, 144, 144],   pixels from the page's upper left corner
                                     "size": [96, 96],           interface units
                                     "pivot": [0.5, 0.5],        from the lower left corner
                                     "at": [0, 12],              parts only
                                     "slice": [0, 0, 0, 0] } } } left, bottom, right, top in interface units
Pages are PNG, 2048 pixels wide and high at most, their colours not multiplied by alpha. Around each picture lie 2
empty pixels of its own.
"""
import concurrent.futures
import fcntl
import hashlib
import json
import os
import pathlib
import subprocess
import sys
import xml.etree.ElementTree as ElementTree

PAGE = 2048
GAP = 2
SCALE = 1.5
# Folders that are seen together share pages, so that few textures change. Others go to "battle".
PAGE_OF_FOLDER = {"ui": "interface", "icons": "interface", "space": "space"}


class Picture:
    def __init__(self, path, root):
        self.name = path.relative_to(root).with_suffix("").as_posix()
        self.path = path
        text = path.read_bytes()
        svg = ElementTree.fromstring(text)
        self.size = [float(svg.get(key)) for key in ("width", "height")]
        self.scale = float(svg.get("data-scale", SCALE))
        self.solid = svg.get("data-solid") == "1"
        self.pivot = [float(part) for part in svg.get("data-pivot", "0.5 0.5").split()]
        self.at = [float(part) for part in svg.get("data-at", "").split()]
        slices = [float(part) for part in svg.get("data-slice", "0").split()]
        self.slice = slices * 4 if len(slices) == 1 else slices
        if len(self.pivot) != 2 or len(self.slice) != 4:
            raise ValueError("data-pivot takes 2 numbers, data-slice 1 or 4")
        self.width, self.height = (max(1, round(side * self.scale)) for side in self.size)
        if max(self.width, self.height) + 2 * GAP > PAGE:
            raise ValueError(f"larger than a page of {PAGE} pixels")
        self.hash = hashlib.sha1(text + f"{self.width} {self.height}".encode()).hexdigest()[:16]
        self.sheet = (PAGE_OF_FOLDER.get(self.name.split("/")[0], "battle"), self.scale)


def draw(svg, png, width, height):
    """One SVG file into one PNG file, which is there whole or not at all."""
    new = png.with_suffix(".new")
    subprocess.run(["rsvg-convert", "-w", str(width), "-h", str(height), "-o", new, svg], check=True)
    os.replace(new, png)


def pack(pictures):
    """Shelves, highest pictures first. Returns lists of (picture, x, y), one for each page."""
    pages = []
    x = y = shelf = 0
    for picture in sorted(pictures, key=lambda one: (-one.height, -one.width, one.name)):
        width, height = picture.width + 2 * GAP, picture.height + 2 * GAP
        if x + width > PAGE:
            x, y, shelf = 0, y + shelf, 0
        if not pages or y + height > PAGE:
            pages.append([])
            x = y = shelf = 0
        pages[-1].append((picture, x + GAP, y + GAP))
        x, shelf = x + width, max(shelf, height)
    return pages


def placed(picture, x, y):
    """The SVG that copies a drawn picture to its place, pixel for pixel."""
    width, height = picture.width, picture.height

    def piece(left, top, across, down, view):
        return (f'<svg x="{left}" y="{top}" width="{across}" height="{down}" viewBox="{view}" '
                f'preserveAspectRatio="none"><image href="pictures/{picture.hash}.png" width="{width}" '
                f'height="{height}" image-rendering="optimizeSpeed"/></svg>')

    pieces = [piece(x, y, width, height, f"0 0 {width} {height}")]
    if picture.solid:
        thin = 0.5
        columns = [(x - GAP, GAP, 0, thin), (x, width, 0, width), (x + width, GAP, width - thin, thin)]
        rows = [(y - GAP, GAP, 0, thin), (y, height, 0, height), (y + height, GAP, height - thin, thin)]
        for left, across, u, du in columns:
            for top, down, v, dv in rows:
                if (left, top) != (x, y):
                    pieces.append(piece(left, top, across, down, f"{u} {v} {du} {dv}"))
    return "".join(pieces)


def main(source, target):
    drawn = target / "pictures"
    drawn.mkdir(parents=True, exist_ok=True)
    lock = open(target / "lock", "w")
    fcntl.flock(lock, fcntl.LOCK_EX)  # several build folders share the pages

    pictures, faults = [], []
    for path in sorted(source.rglob("*.svg")):
        try:
            pictures.append(Picture(path, source))
        except (ValueError, TypeError, ElementTree.ParseError) as fault:
            faults.append(f"{path}: {fault}")
    if faults:
        sys.exit("\n".join(faults))

    new = [picture for picture in pictures if not (drawn / f"{picture.hash}.png").exists()]
    with concurrent.futures.ThreadPoolExecutor(4) as workers:
        jobs = {workers.submit(draw, one.path, drawn / f"{one.hash}.png", one.width, one.height): one for one in new}
        for job, picture in jobs.items():
            if job.exception():
                sys.exit(f"{picture.path}: rsvg-convert can't draw it")

        index = {"pages": [], "pictures": {}}
        pages = []
        sheets = sorted({picture.sheet for picture in pictures})
        for sheet in sheets:
            group, scale = sheet
            for places in pack([picture for picture in pictures if picture.sheet == sheet]):
                width = max(x + picture.width for picture, x, y in places) + GAP
                height = max(y + picture.height for picture, x, y in places) + GAP
                name = f"{group}{sum(page['file'].startswith(group) for page in index['pages'])}"
                for picture, x, y in places:
                    index["pictures"][picture.name] = {
                        "page": len(index["pages"]), "rect": [x, y, picture.width, picture.height],
                        "size": picture.size, "pivot": picture.pivot, "slice": picture.slice,
                        **({"at": picture.at} if picture.at else {})}
                index["pages"].append({"file": f"{name}.png", "width": width, "height": height, "scale": scale})
                body = "\n".join(placed(*place) for place in places)
                svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">\n{body}\n</svg>\n'
                page = target / f"{name}.svg"
                if not page.exists() or page.read_text() != svg or not page.with_suffix(".png").exists():
                    pages.append((page, svg, width, height))
        for page, svg, width, height in pages:
            page.with_suffix(".png").unlink(missing_ok=True)
            page.write_text(svg)
        for job in [workers.submit(draw, page, page.with_suffix(".png"), w, h) for page, _, w, h in pages]:
            job.result()

    index["pictures"] = dict(sorted(index["pictures"].items()))
    (target / "atlas.new").write_text(json.dumps(index, separators=(",", ":")))
    os.replace(target / "atlas.new", target / "atlas.json")

    kept = {f"{picture.hash}.png" for picture in pictures}
    for old in drawn.iterdir():
        if old.name not in kept:
            old.unlink()
    print(f"atlas: {len(pictures)} pictures on {len(index['pages'])} pages; drew {len(new)} and {len(pages)}")


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2]))
