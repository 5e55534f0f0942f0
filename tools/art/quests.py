#!/usr/bin/env python3
"""The points of the quests and of the newbie event, and the pictures on their banners."""
from pen import GOLDEN, PLAYER, Drawing, Tone, mirrored, ring

TEAL = Tone("#C9FFF4", "#22C7B0", "#07413F", "#FFFFFF")
ROSE = Tone("#FFC2DD", "#F0508C", "#5E0F38", "#FFFFFF")
SLATE = Tone("#B9C8F5", "#33428A", "#0E1440", "#6FF3FF")


def chevron(d, y, size, tone):
    half = [(0, y - size * 0.55), (size, y), (size, y + size * 0.45), (0, y - size * 0.1)]
    d.plate(mirrored(half), tone, 1.1, 0.4, radius=1.5)


def quest_point():
    d = Drawing(96)
    d.plate(ring(6, 44), GOLDEN, 2, 0.1, radius=6)
    d.plate(ring(6, 33), TEAL, 1.4, -0.4, radius=4)
    chevron(d, -6, 18, GOLDEN)
    chevron(d, 9, 18, GOLDEN)
    d.write("quests/point", 1.3)


def cadet_star(d, radius, y=0):
    d.plate([(x, b + y) for x, b in ring(24, radius)], GOLDEN, 2, 0.1)
    d.plate([(x, b + y) for x, b in ring(24, radius * 0.78)], ROSE, 1.4, -0.3)
    d.plate([(x, b + y) for x, b in ring(5, radius * 0.62, inner=radius * 0.28)], GOLDEN, 1.2, 0.5)


def newbie_point():
    d = Drawing(96)
    cadet_star(d, 43)
    d.write("quests/newbie_point", 1.3)


def cadet_wings():
    d = Drawing(220, 150)
    d.glow(0, 0, 74, "#FFD24A", 0.7)
    for side in (-1, 1):
        d.plate([(side * x, y) for x, y in [(4, 20), (28, 14), (40, 66), (24, 58), (14, 70)]], ROSE, 1.2)
        for feather in (2, 1, 0):
            tip, y = 106 - 17 * feather, -30 + 17 * feather
            outline = [(24, y + 8), (tip, y - 14), (tip - 9, y + 8), (24, y + 26)]
            d.plate([(side * a, b) for a, b in outline], PLAYER, 1.4, 0.5 - 0.3 * feather, radius=4)
    cadet_star(d, 42, -6)
    d.write("quests/cadet_wings", 1.3)


def orders():
    d = Drawing(170)
    d.glow(0, 0, 84, "#6FF3FF", 0.6)
    d.plate([(-52, -64), (52, -64), (52, 70), (-52, 70)], PLAYER, 2, 0.1, radius=12)
    d.plate([(-43, -52), (43, -52), (43, 61), (-43, 61)], SLATE, 1.2, -0.5, radius=7)
    d.plate([(-24, -74), (24, -74), (28, -48), (-28, -48)], GOLDEN, 1.4, 0.2, radius=6)
    for line, y in enumerate((-24, 7, 38)):
        d.plate([(-35, y - 10), (-15, y - 10), (-15, y + 10), (-35, y + 10)], SLATE, 1.2, 0.1, radius=4)
        d.lamp([(-6, y - 3), (34 - 7 * line, y - 3), (34 - 7 * line, y + 3), (-6, y + 3)], "#6FF3FF", 1.5)
        if line < 2:
            tick = [(-37, y - 1), (-32, y - 6), (-26, y), (-13, y - 15), (-8, y - 10), (-26, y + 10)]
            d.lamp(tick, "#3DDC84", 2)
    d.write("quests/orders", 1.3)


def main():
    quest_point()
    newbie_point()
    cadet_wings()
    orders()


if __name__ == "__main__":
    main()
