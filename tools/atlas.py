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
    { "pages": [ { "file": "pages/battle.0-HASH.png", "width": 2048, "height": 960 } ],
      "pictures": { "ships/azure": { "page": 0,
                                     "rect": [2, 2, 144, 144],   pixels from the page's upper left corner
                                     "size": [96, 96],           interface units
                                     "pivot": [0.5, 0.5],        from the lower left corner
                                     "at": [0, 12],              parts only
                                     "slice": [0, 0, 0, 0] } } } left, bottom, right, top in interface units
Pages are PNG, 2048 pixels wide and high at most, their colours not multiplied by alpha. Around each picture lie 2
empty pixels of its own.

Pictures share a page with those that are used together with them, since the game loads and frees whole pages:
    what every battle or every screen shows      the folders of SHARED_PAGES, with all below them
    icons and what else is shown one at a time   have a page each: the folders of COLLECTIONS
    one boss, ship or screen                     bosses/tyrant with bosses/tyrant/*
    others                                       their folder
    a large one, like a sky                      has a page to itself

Drawn pictures and pages are cached by content in ~/.cache/starveil/art, for all checkouts.
"""
import concurrent.futures
import hashlib
import json
import math
import os
import pathlib
import shutil
import subprocess
import sys
import time
import xml.etree.ElementTree as ElementTree

PAGE = 2048
GAP = 2
SCALE = 1.5
LARGE = 200_000  # pixels
SHARED_PAGES = {"ui": "interface", "kit": "interface", "icons": "interface",
                **dict.fromkeys(["bullets", "character", "drones", "elites", "enemies", "fx", "pickups", "skills"],
                                "battle")}
COLLECTIONS = {"Flags", "avatars", "cards", "chapter_home", "chapter_shop", "chapter_talents", "chests", "crates", "dialogs",
               "emblems", "fleet_home", "fleet_shop", "gear", "items", "passes", "ranks", "rewards", "skill_icons"}
CACHE = pathlib.Path(os.environ.get("XDG_CACHE_HOME", pathlib.Path.home() / ".cache")) / "starveil/art"
CACHE_SECONDS = 3 * 24 * 3600  # after its last use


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
        self.svg = text
        self.hash = hash_of(text, self.width, self.height)

    def group(self):
        """The name of its pages."""
        folders = self.name.split("/")
        if folders[0] in COLLECTIONS:
            return "-".join(folders)
        if self.width * self.height >= LARGE and (len(folders) <= 2 or folders[0] in SHARED_PAGES):
            return "-".join(folders) + "-alone"
        if folders[0] in SHARED_PAGES:
            return SHARED_PAGES[folders[0]]
        return "-".join(folders[:2]) if len(folders) > 2 or self.path.with_suffix("").is_dir() else folders[0]


def hash_of(svg, width, height):
    return hashlib.sha1(svg + f"{width} {height}".encode()).hexdigest()[:16]


def draw(name, svg, width, height):
    """Draws an SVG into the cache unless it is there. Other checkouts may be doing the same."""
    png = CACHE / f"{hash_of(svg, width, height)}.png"
    if not png.exists():
        source, new = (CACHE / f"{os.getpid()}-{name.replace('/', '+')}.{ending}" for ending in ("svg", "new"))
        source.write_bytes(svg)
        failed = subprocess.run(["rsvg-convert", "-w", str(width), "-h", str(height), "-o", new, source]).returncode
        source.unlink()
        if failed:
            sys.exit(f"{name}: rsvg-convert can't draw it")
        os.replace(new, png)
    png.touch()
    return png


def pack(pictures):
    """Shelves, highest pictures first, on pages that are about square. Returns a list of (picture, x, y) for each."""
    area = sum((one.width + 2 * GAP) * (one.height + 2 * GAP) for one in pictures)
    page_width = min(PAGE, max(1.2 * math.sqrt(area), *(one.width + 2 * GAP for one in pictures)))
    pages = []
    x = y = shelf = 0
    for picture in sorted(pictures, key=lambda one: (-one.height, -one.width, one.name)):
        width, height = picture.width + 2 * GAP, picture.height + 2 * GAP
        if x + width > page_width:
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
                f'preserveAspectRatio="none"><image href="{picture.hash}.png" width="{width}" '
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


def read_pictures(source):
    pictures, faults = [], []
    for path in sorted(source.rglob("*.svg")):
        try:
            pictures.append(Picture(path, source))
        except (ValueError, TypeError, ElementTree.ParseError) as fault:
            faults.append(f"{path}: {fault}")
    if faults:
        sys.exit("\n".join(faults))
    return pictures


def make_page(name, places, target):
    """Gives the page's entry in the index."""
    width = max(x + picture.width for picture, x, y in places) + GAP
    height = max(y + picture.height for picture, x, y in places) + GAP
    body = "\n".join(placed(*place) for place in places)
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">\n{body}\n</svg>\n'
    png = draw(f"page/{name}", svg.encode(), width, height)
    file = f"pages/{name}-{png.name}"
    shutil.copyfile(png, target / file)
    return {"file": file, "width": width, "height": height}


def main(source, target):
    CACHE.mkdir(parents=True, exist_ok=True)
    (target / "pages").mkdir(parents=True, exist_ok=True)
    pictures = read_pictures(source)
    groups = {}
    for picture in pictures:
        groups.setdefault(picture.group(), []).append(picture)
    pages = {f"{group}.{number}": places for group, members in groups.items()
             for number, places in enumerate(pack(members))}

    with concurrent.futures.ThreadPoolExecutor(4) as workers:
        list(workers.map(lambda one: draw(one.name, one.svg, one.width, one.height), pictures))
        index = {"pages": list(workers.map(lambda name: make_page(name, pages[name], target), pages)), "pictures": {}}
    for number, places in enumerate(pages.values()):
        for picture, x, y in places:
            index["pictures"][picture.name] = {
                "page": number, "rect": [x, y, picture.width, picture.height], "size": picture.size,
                "pivot": picture.pivot, "slice": picture.slice, **({"at": picture.at} if picture.at else {})}
    (target / "atlas.json").write_text(json.dumps(index, separators=(",", ":")))

    for old in set((target / "pages").iterdir()) - {target / page["file"] for page in index["pages"]}:
        old.unlink()
    for old in CACHE.glob("*.png"):
        if old.stat().st_mtime < time.time() - CACHE_SECONDS:
            old.unlink(missing_ok=True)


if __name__ == "__main__":
    main(pathlib.Path(sys.argv[1]), pathlib.Path(sys.argv[2]))
