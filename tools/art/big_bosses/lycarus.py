#!/usr/bin/env python3
"""Lycarus: a steel wolf's head between two wings. Its second form grows a mane and lances, its third horns and fire."""
import math

from big_bosses.red_falcon import both_sides
from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from minibosses.zeros import feather
from pen import Drawing, Tone, mirrored, ring, smooth

STEEL = Tone("#E4EEFF", "#5E739E", "#0C1230", "#FFB030")
DARK = Tone("#9CA8D0", "#2C3458", "#070918", "#FFB030")
FANG = Tone("#FFFFFF", "#E8E4DC", "#6A6478", "#FFB030")
VIOLET = Tone("#F0D0FF", "#8A3CE0", "#1D0B45", "#FF7AF0")
EMBER = Tone("#FFF0B0", "#F0641C", "#58080C", "#FFF2B0")

MEMBRANE = [(50, -30), (122, -104), (204, -52, 1), (176, -30, 26), (200, 30, 1), (160, 20, 26), (158, 88, 1), (122, 46, 26), (94, 84, 1), (76, 36, 20), (48, 36)]


def membrane(d, side):
    points = [(p[0] * side, *p[1:]) for p in MEMBRANE]
    d.marks += [p[:2] for p in points]
    d.path(smooth(points), d.linear(["#141A44", ("#2A4AA0", 1, 0.6), "#58C8F0"]), stroke="#A8E8FF", stroke_width=2)


def finger(x, y):
    return ("plate", [(114, -98), (130, -100), ((122 + x) / 2 + 12, (y - 100) / 2 - 4, 30), (x, y, 0.5), ((122 + x) / 2 + 1, (y - 100) / 2 + 3, 30)], 0.1)


def spikes(angles, reach, width, light):
    """Around the head, clockwise from above."""
    return [row for a in angles for row in feather((0, -10), (reach * math.sin(math.radians(a)), -10 - reach * math.cos(math.radians(a))), width, light)]


def throat(d, side):
    d.path(smooth(mirrored([(0, 60), (24, 60), (18, 116), (0, 124)]), 8), d.radial(["#FFF2B0", ("#FF6A1C", 1, 0.45), "#4A0610"]))


def scorch(x, y, size):
    """Soot with glowing cracks, over a piece that is shot away."""
    def draw(d, side):
        at = x * side
        d.marks += [(at - size, y - size), (at + size, y + size)]
        d.circle(at, y, size, d.radial([("#08040C", 0.95), ("#08040C", 0.85, 0.6), ("#08040C", 0, 1)]))
        cracks = "".join(f"M{at} {y}l{dx * 0.4 + dy * 0.15:.0f} {dy * 0.4 - dx * 0.15:.0f}L{at + dx:.0f} {y + dy:.0f}" for dx, dy in ring(7, size * 0.72, 20))
        d.path(cracks, stroke="#FF4A1C", stroke_width=6, filter=d.blur(2.5))
        d.path(cracks, stroke="#FFD080", stroke_width=1.6)
    return draw


PARTS = [
    ("blaze", (110, -70), "both", [EMBER, *feather((104, -70), (208, -104), 32, -0.1), *feather((100, -72), (196, -158), 36, 0.0), *feather((92, -70), (146, -190), 32, 0.1)]),
    ("mane", (0, -10), "one", [VIOLET, *spikes((-72, 72, -48, 48, -24, 24), 158, 44, -0.15), *spikes((0,), 180, 46, 0)]),
    ("wing", (52, -20), "both", [
        membrane, STEEL, finger(94, 92), finger(160, 98), finger(206, 36), finger(210, -50),
        ("plate", [(44, -44), (84, -70, 10), (112, -114), (122, -150, 0.5), (134, -112), (140, -90), (120, -80), (96, -40, 10), (52, -2)], 0.05),
        ("panel", [(64, -42), (90, -62), (110, -88), (114, -82), (92, -46), (68, -28)]), ("lamp", [(76, -44), (92, -58), (102, -70), (91, -50)]), DARK, ("eye", 124, -98, 6)]),
    ("lance", (150, -10), "both", [
        DARK, ("barrel", 150, 40, 12, -62), VIOLET, ("plate", [(132, 10), (142, 10), (143, 122, 0.5), (130, 70)], 0.0), ("plate", [(158, 10), (168, 10), (170, 70), (157, 122, 0.5)], 0.0),
        ("plate", [(150, -52, 1), (172, -16), (166, 34), (134, 34), (128, -16)], 0.05), ("eye", 150, -2, 7)]),
    ("pod", (108, 0), "both", [
        DARK, ("plate", [(92, 20), (124, 20), (128, 62), (88, 62)], 0.1), ("lamp", [(94, 57), (122, 57), (122, 63), (94, 63)]),
        FANG, ("plate", [(85, 50), (95, 54), (97, 82, 0.5)], 0), ("plate", [(131, 50), (121, 54), (119, 82, 0.5)], 0),
        STEEL, ("plate", [(108, -30, 1), (132, -4), (128, 36), (108, 46), (88, 36), (84, -4)], 0.05), ("eye", 108, 10, 8)]),
    ("soot", (52, -20), "both", [scorch(124, -10, 74)]),
    ("ruff", (0, 0), "one", [
        DARK, ("hull", [(0, -104, 1), (20, -80), (62, -70), (92, -44, 0.5), (74, -30), (100, 4, 0.5), (74, 6), (88, 50, 0.5), (60, 40), (60, 88, 0.5), (32, 66), (0, 80)], 0.12)]),
    ("horn", (26, -56), "both", [EMBER, ("plate", [(8, -58), (22, -112, 30), (16, -176, 0.5), (48, -118, 30), (38, -52)], 0.05), ("lamp", [(24, -76), (31, -112), (28, -140), (37, -114)])]),
    ("ear", (40, -50), "both", [STEEL, ("plate", [(20, -62), (50, -104, 14), (76, -142, 0.5), (78, -80, 16), (60, -26)], 0.05), ("panel", [(38, -60), (68, -114), (68, -78), (58, -46)]),
                               ("lamp", [(52, -64), (65, -94), (62, -70)])]),
    ("jaw", (0, 60), "one", [
        DARK, ("hull", [(0, 50), (32, 50), (27, 110), (13, 136), (0, 138)], 0.25), throat,
        FANG, *both_sides("plate", [(12, 126), (21, 116), (17, 96, 0.5)], 0.3), ("hull", [(0, 116, 0.5), (8, 128), (0, 130)], 0.3)]),
    ("head", (0, 0), "one", [
        FANG, *both_sides("plate", [(15, 80), (29, 72), (27, 98, 8), (20, 118, 0.5)], 0.3),
        STEEL, ("hull", [(0, -78), (34, -68), (60, -38), (80, -8, 0.5), (60, -4), (72, 28, 0.5), (48, 24), (46, 54, 0.5), (30, 46), (0, 60)], 0.08),
        DARK, *both_sides("panel", [(10, 14), (16, -8), (56, -32), (48, -2), (28, 14)]), *both_sides("lamp", [(17, 9), (21, -4), (48, -21), (41, -3), (28, 7)]),
        *both_sides("panel", [(29, -8), (32, -9), (32, 3), (29, 4)]),
        STEEL, ("hull", [(0, -10), (12, 0), (18, 26), (30, 50, 8), (28, 78, 6), (12, 90), (0, 86)], 0.35), ("hgroove", [(5, 30), (15, 36), (20, 46)]), ("hgroove", [(4, 42), (12, 47), (16, 55)]),
        DARK, ("hull", [(0, 64), (14, 63, 4), (13, 76, 4), (0, 86, 2)], -0.3),
        ("hull", [(0, -90, 1), (14, -58), (58, -42, 0.5), (18, -12), (0, 14, 1)], 0.3), ("eye", 0, -38, 8)]),
    ("soot_head", (0, 0), "one", [scorch(0, -14, 72)]),
]


def fireball():
    d = Drawing(150)
    d.glow(0, 0, 75, "#FF5A24", 1)
    d.path(smooth([(x, y, 3) for x, y in ring(11, 52, 0, 34)]), d.radial([ORANGE, RED]), stroke=RIM, stroke_width=3)
    d.circle(0, 0, 31, d.radial(["#FFFFFF", ("#FFF2B0", 1, 0.5), ORANGE]))
    d.write("bosses/lycarus/fireball")


if __name__ == "__main__":
    grown = ("blaze", "mane", "lance", "horn", "soot", "soot_head")
    draw_boss("lycarus", 430, STEEL, 2.0, PARTS)
    draw_boss("lycarus", 430, Tone(STEEL.light, STEEL.body, STEEL.deep, "#58A8F0"), 2.0, [part for part in PARTS if part[0] not in grown])
    fireball()
