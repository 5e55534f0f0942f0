#!/usr/bin/env python3
"""The layers of an item's cell, 120 units: a background for each rarity, a frame and a badge for each tier, a badge
for each type. A higher rarity has more rays and a higher tier more ornament, so that colour is not the only sign."""
from item_pen import *
from pen import mirrored, ring

CELL = 120
RARITIES = {"Common": "#8A90A4", "Rare": "#3CC828", "Epic": "#287CF1", "Mythical": "#B42CF0", "Unique": "#FF7A1A",
            "Legendary": "#F0202A", "Immortal": "#12DCE6"}
TIERS = {"A": "#2F9BEA", "S": "#E03CE2", "SS": "#F98F2E", "SSS": "#A24BF7"}
LETTERS = {"A": "M-5 7L0 -7L5 7M-3 3H3", "S": "M4 -5Q0 -9 -3.5 -5.5Q-6 -2 0 0Q6 2 3.5 5.5Q0 9 -4 5"}
TYPES = {
    "Weapon": [("at", 0, 0, 45, 1, [("lamp", sharp(mirrored([(0, -12), (4, -5), (4, 4), (8, 10), (0, 7)])))])],
    "CoreEnergy": [("lamp", moved(BOLT, 0, 0, 0.58))],
    "Armor": [("lamp", mirrored([(0, -10), (8.5, -7), (8, 3), (0, 11)]))],
    "Chip": [("around", 4, 0, [("beam", "M-3 -7V-10M3 -7V-10", 1.8)]), ("lamp", box(0, 0, 13, 13))],
    "Wing": [("both", ("lamp", moved(FEATHERS, -1, 1, 0.29)))],
    "Hextech": [("beam", smooth(ring(6, 9), 1), 2.4), ("core", 0, 0, 2)],
}


def background(name, color, rank):
    d = Drawing(CELL, scale=1.25)
    shape = smooth(box(0, 0, CELL - 4, CELL - 4, 16))
    d.path(shape, d.radial([mix(color, INK, 0.22), (mix(color, INK, 0.58), 1, 0.6), mix(color, INK, 0.78)], 0.5, 0.45, 0.72))
    clip = d.define(f'<clipPath id="ID"><path d="{shape}"/></clipPath>')
    if rank:
        d.path(smooth(ring(2 + 2 * rank, 110, 15, 14), 0.5), mix(color, "#FFFFFF", 0.5), opacity=0.15, clip_path=clip)
    d.path(shape, stroke=color, stroke_width=12.0, opacity=0.75, clip_path=clip, filter=d.blur(3))
    d.path(shape, stroke=d.linear([mix(color, "#FFFFFF", 0.6), color]), stroke_width=3.0)
    d.write(f"items/cell/rarity_{name}")


def tier_tone(color):
    return Tone(mix(color, "#FFFFFF", 0.85), color, mix(color, INK, 0.7), "#FFFFFF")


def frame(name, color, rank):
    d = Drawing(CELL)
    d.edge = 1
    reach = 14 + 6 * rank
    corner = ("plate", [(-59, -59, 16), (-59 + reach + 4, -59, 0.5), (-59 + reach, -54, 0.5), (-54, -54, 12), (-54, -59 + reach, 0.5), (-59, -59 + reach + 4, 0.5)])
    stud = ("gem", moved(ring(4, 5.5), 0, -54))
    draw(d, lit(tier_tone(color), color), [("around", 4 if rank else 2, 90, [corner])] + [("around", 2 * rank - 2, 90, [stud])] * (rank > 1))
    d.write(f"items/cell/frame_{name}")


def tier_badge(name, color):
    width = 15 + 11 * len(name)
    d = Drawing(width + 6, 30)
    d.path(smooth(box(0, 0, width + 4, 28, 9)), INK)
    d.plate(box(0, 0, width, 24, 7), tier_tone(color), 1, -0.15)
    for layer in ((5.6, INK), (2.8, "#FFFFFF")):
        for i, letter in enumerate(name):
            d.add(f'<g transform="translate({(i - (len(name) - 1) / 2) * 11.5} 0)">')
            stroke(d, LETTERS[letter], [layer])
            d.add("</g>")
    d.write(f"items/cell/tier_{name}")


def type_badge(name, rows):
    d = Drawing(34)
    d.edge = 0.4
    d.circle(0, 0, 15.5, INK, stroke="#A9BCEB", stroke_width=1.5)
    draw(d, lit(STEEL, "#C9D8FF"), rows)
    d.write(f"items/cell/type_{name}")


if __name__ == "__main__":
    for rank, (name, color) in enumerate(RARITIES.items()):
        background(name, color, rank)
    for rank, (name, color) in enumerate(TIERS.items()):
        frame(name, color, rank)
        tier_badge(name, color)
    for name, rows in TYPES.items():
        type_badge(name, rows)
