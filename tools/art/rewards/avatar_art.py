#!/usr/bin/env python3
"""Players' faces, 128 units: six pilots, the eight ships, and eight war masks for beaten bosses."""
import random

from hull import pieces
from icons import STEEL, bar
from pen import Drawing, mirrored, mix, smooth
from reward_icons import SHIP_ORDER, ship
from ships import SHIPS
from token_art import Group, craft, tone_of

SIZE = 128


def portrait(name, color, draw):
    """A rounded tile of starry sky in a colour, with what `draw` puts on it."""
    picture, tile, stars = Drawing(SIZE), smooth(bar(0, 0, SIZE - 4, SIZE - 4, 0, 20)), random.Random(name)
    clip = picture.define(f'<clipPath id="ID"><path d="{tile}"/></clipPath>')
    picture.add(f'<g clip-path="{clip}">')
    picture.path(tile, picture.linear([mix(color, "#080818", 0.85), mix(color, "#080818", 0.5)]))
    picture.glow(0, 6, 80, color, 0.7)
    for _ in range(22):
        picture.circle(stars.uniform(-60, 60), stars.uniform(-60, 60), stars.uniform(0.4, 1.1), "#FFFFFF", opacity=0.7)
    picture.edge = 1.3
    draw(picture)
    picture.add("</g>")
    picture.path(tile, stroke=picture.linear([mix(color, "#FFFFFF", 0.7), color]), stroke_width=2.5)
    picture.write(f"avatars/{name}")


ROUND_HELMET = [(0, -42, 20), (32, -36, 22), (35, 8, 14), (17, 33, 8), (0, 35)]
# Suit, visor light, what stands behind the helmet, the helmet's half, the visor's half.
PILOTS = [
    ("#7FA6FF", "#6FF3FF", [(30, -14), (42, -10), (42, 12), (30, 16)], ROUND_HELMET, [(0, -20, 8), (27, -18, 10), (25, 8, 12), (0, 16, 10)]),
    ("#F0645A", "#FFE46B", [(22, -22), (46, -50, 0.5), (40, -4), (28, 12)], [(0, -44), (26, -34, 8), (33, 2), (13, 34), (0, 38)], [(0, -6), (27, -19), (24, -1), (6, 8), (4, 24), (0, 26)]),
    ("#52C88C", "#E4FF7A", [(28, 6), (44, 12, 6), (40, 32, 6), (20, 30)], [(0, -38), (30, -38, 12), (36, 14, 6), (20, 34), (0, 34)], [(0, -17), (29, -17, 4), (29, 1, 4), (7, 3), (0, -3)]),
    ("#F08AC8", "#8FF6FF", [(8, -36), (33, -56, 2), (35, -18)], ROUND_HELMET, [(0, -12, 6), (18, -21, 10), (29, -6, 10), (18, 14, 10), (0, 9, 6)]),
    ("#F0B840", "#FF7A3C", [(3, -36), (0, -60, 0.5), (13, -44), (24, -54, 0.5), (26, -36), (42, -38, 0.5), (32, -8)], [(0, -40, 10), (29, -30, 12), (31, 14), (0, 40, 4)], [(0, -10), (25, -16), (24, -4), (0, 8)]),
    ("#8A68E0", "#7CFFB2", [(30, -6), (37, -52), (41, -52), (41, 10), (30, 14)], [(0, -46, 22), (38, -34, 24), (30, 12, 14), (9, 37, 5), (0, 37)], [(0, -28, 14), (20, -20, 14), (20, 4, 14), (0, 14, 14)]),
]


def pilot(picture, suit, light, crest, helmet, visor):
    tone = tone_of(suit, light)
    pieces(picture, tone, [("hull", [(0, 34), (24, 34), (54, 48, 12), (60, 70), (0, 70)], -0.25), ("hgroove", [(34, 42), (38, 66)]), ("core", 0, 55, 3.6)])
    pieces(picture, STEEL, [("hull", [(0, 22), (20, 22), (24, 40, 5), (0, 46, 8)], -0.4)])
    for side in (-1, 1):
        pieces(picture, tone, [("plate", crest, -0.1)], side)
    pieces(picture, tone, [("hull", helmet, 0.3), ("hgroove", [(7, -37), (6, -27)]), ("hgroove", [(21, 17), (12, 27)])])
    glass = smooth(mirrored(visor))
    picture.path(glass, "#080818", stroke="#080818", stroke_width=5.0, stroke_linejoin="round")
    picture.path(glass, picture.linear([mix(light, "#FFFFFF", 0.7), (light, 1, 0.3), mix(light, "#101040", 0.8)]))
    picture.path("M-14 -30L-4 -30L-18 20L-28 20ZM1 -30L4 -30L-10 20L-13 20Z", "#FFFFFF", opacity=0.4,
                 clip_path=picture.define(f'<clipPath id="ID"><path d="{glass}"/></clipPath>'))


SLANTED = [("lamp", [(6, 2), (23, -10), (20, 3), (8, 7)])]
# Colour, eye light, the face's half, horns and jaws of one side, eyes of one side.
MASKS = [
    ("#D8404E", "#FFE14D", [(0, -28), (28, -22), (26, 12), (9, 20), (0, 48, 0.5)], [[(18, -16), (54, -44, 0.5), (48, -14), (56, -12), (42, 8), (48, 12), (20, 22)]], SLANTED),
    ("#8A98C0", "#FF4F6E", [(0, -34), (24, -24), (26, 14), (12, 36), (0, 30)], [[(20, -6), (40, -22, 10), (34, -54, 0.5), (56, -20, 16), (52, 20, 14), (28, 52, 0.5), (38, 14, 8), (20, 12)]], SLANTED),
    ("#C8642A", "#6BFFEA", [(0, -26, 10), (28, -20, 12), (27, 20), (12, 40), (0, 42)], [[(22, -18), (52, 10), (46, 26), (22, 14)], [(2, -22), (20, -36, 8), (24, -56, 0.5), (34, -32, 12), (14, -14)]], SLANTED),
    ("#7A3CC9", "#7CFFB2", [(0, -28, 14), (27, -20, 14), (25, 18, 12), (0, 28, 8)], [[(20, y), (44, y - 22), (57, y + 8, 0.5), (43, y - 11), (20, y + 9)] for y in (-22, 0, 22)] + [[(5, 22), (17, 18), (16, 36), (4, 48, 0.5)]], [("eye", 9, 4, 4), ("eye", 18, -9, 2.6), ("eye", 6, -14, 2)]),
    ("#B02A6D", "#FFB04A", [(0, -34, 18), (34, -24, 20), (34, 24, 20), (0, 34, 18)], [[(10, -28), (26, -54, 0.5), (28, -20)], [(28, -12), (57, 0, 0.5), (28, 12)], [(10, 28), (26, 54, 0.5), (28, 20)]], [("eye", 0, 0, 12)]),
    ("#38A878", "#FF6AD0", [(0, -22), (18, -24), (22, 10), (6, 28), (3, 48), (0, 48)], [[(12, -8), (40, -50, 10), (57, -34, 10), (22, 6)], [(14, 8), (54, 10, 8), (44, 32, 8)]], [("eye", 15, -6, 7)]),
    ("#4A78D8", "#FFFFFF", [(0, -24), (26, -22), (36, 6), (15, 22), (10, 44), (0, 48)], [[(8, -20), (34, -56, 0.5), (35, -8)], [(26, -6), (55, 12, 0.5), (40, 16), (46, 32, 0.5), (14, 24)]], SLANTED),
    ("#E0A828", "#6FF3FF", [(0, -24), (22, -18), (24, 14), (0, 36)], [[(10, -22), (34, -30, 10), (59, 10, 0.5), (34, 8, 8), (12, 28)], [(8, -18), (14, -50, 0.5), (22, -18)], [(0, 28), (5, 28), (0, 57, 0.5)]], SLANTED),
]


def mask(picture, color, light, face, horns, eyes):
    horn_rows = [("plate", horn, -0.15) for horn in horns]
    face_rows = [("hull", face, 0.1), ("hgroove", [(3, -20), (5, -8), (18, -17)]), ("hgroove", [(17, 12), (7, 16), (4, 24)])]
    sockets = [("panel", [(3, 0), (26, -15), (22, 6), (6, 10)])] if eyes is SLANTED else []
    craft(picture, tone_of(color, light), [(horn_rows, -1), (horn_rows, 1), (face_rows, 1), (sockets + eyes, -1), (sockets + eyes, 1)])


def flying(picture, number):
    with Group(picture, 0, 2, 1.2):
        ship(picture, number)


def main():
    for index, row in enumerate(PILOTS):
        portrait(f"pilot{index}", row[0], lambda picture: pilot(picture, *row))
    for number, name in enumerate(SHIP_ORDER, 1):
        portrait(f"ship{number}", SHIPS[name]["tone"].body, lambda picture: flying(picture, number))
    for number, row in enumerate(MASKS, 1):
        portrait(f"mask{number}", mix(row[0], "#2A1B5A", 0.45), lambda picture: mask(picture, *row))


if __name__ == "__main__":
    main()
