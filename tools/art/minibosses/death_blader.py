#!/usr/bin/env python3
"""Death Blader: a horned skull in black iron, a mantle of swords on its back and a headsman's cleaver on each arm."""
import math

from bosses import draw_boss
from pen import Drawing, Tone, ring

ACID, BLAZE = "#C8FF3C", "#FFB030"


def turned(points, x, y, degrees):
    """An outline that points up from the origin, leant outwards and moved to (x, y)."""
    cos, sin = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return [(x + px * cos - py * sin, y + px * sin + py * cos, *rest) for px, py, *rest in points]


def parts(accent, iron, steel):
    bone = Tone("#FFF8E0", "#BDB290", "#4A4232", accent)

    def sword(degrees, length):
        place = lambda points: turned(points, 22, -40, degrees)
        return [steel, ("plate", place([(-9, -40), (-14, -length + 34, 1), (0, -length, 1), (14, -length + 34, 1), (9, -40)]), -0.1),
                ("lamp", place([(-1.8, -92), (0, -length + 26, 1), (1.8, -92)])),
                iron, ("plate", place([(-8, -20), (-9, -66), (-21, -88, 1), (0, -80), (21, -88, 1), (9, -66), (8, -20)]), 0)]

    def rib(y, reach):
        return [("plate", [(s * x, y + dy, r) for x, dy, r in ((6, 0, 1), (reach - 8, -12, 8), (reach, 6, 1), (reach - 12, -3, 6), (6, 8, 1))], -0.05)
                for s in (1, -1)]

    return [
        ("low_sword", (22, -40), "both", sword(70, 186)),
        ("mid_sword", (22, -40), "both", sword(44, 190)),
        ("top_sword", (22, -40), "both", sword(17, 166)),
        ("arm", (66, -8), "both", [
            iron, ("plate", [(58, -18), (100, -16, 6), (142, 14), (128, 42), (92, 16, 6), (60, 12)], -0.2), ("groove", [(100, -6), (126, 18)])]),
        ("cleaver", (134, 26), "both", [
            steel, ("plate", [(140, 6), (186, -22, 1), (182, 30, 14), (192, 92, 40), (168, 158, 36), (104, 206, 1), (122, 156), (108, 150, 1),
                              (124, 128), (110, 120, 1), (126, 100), (112, 90, 1), (126, 70), (120, 40)], 0.2),
            ("lamp", [(176, 44), (183, 92, 34), (161, 152, 30), (122, 186, 1), (156, 148, 30), (176, 92, 34)]),
            iron, ("plate", [(122, 20), (160, 12), (164, 70, 12), (158, 112, 12), (138, 156, 1), (140, 100, 8), (132, 62)], -0.05),
            *[("eye", 149 + n, 66 + 22 * n, 3.6 - 0.6 * n) for n in range(2)],
            bone, ("plate", [(134 + x, 26 + y) for x, y in ring(8, 21)], 0), iron, ("eye", 134, 26, 7)]),
        ("body", (0, 0), "one", [
            iron, ("hull", [(0, -132, 1), (12, -96), (40, -92, 4), (62, -56, 8), (58, 10, 10), (34, 52, 6), (0, 62)], 0),
            ("hpanel", [(0, -84), (34, -80, 4), (49, -52, 6), (46, 2, 8), (0, 24)]), ("core", 0, -36, 20),
            bone, *rib(-70, 40), *rib(-50, 50), *rib(-30, 50), *rib(-10, 44),
            ("hull", [(0, -112, 1), (8, -84), (6, -56), (0, -50)], 0.1), ("hull", [(0, -22), (6, -16), (8, 14), (0, 20)], 0.1)]),
        ("pauldron", (72, -24), "both", [
            iron, ("barrel", 76, 10, 22, -52),
            bone, ("plate", [(92, -52), (140, -74, 1), (112, -28)], 0), ("plate", [(66, -62), (92, -102, 1), (92, -50)], 0),
            iron, ("plate", [(48, -58, 4), (84, -66, 12), (116, -34, 10), (110, 4, 4), (78, 24, 3), (52, 2, 6)], 0.15),
            ("panel", [(64, -46, 3), (84, -50, 8), (102, -30, 6), (98, -6), (79, 6), (65, -6)]),
            *[("lamp", [(71, y), (82, y + 7), (94, y), (94, y + 4), (82, y + 12), (71, y + 4)]) for y in (-36, -22)]]),
        ("jaw", (0, 84), "one", [
            iron, ("hull", [(0, 80), (30, 76), (26, 112), (0, 126)], -0.6), ("core", 0, 106, 6),
            bone, ("hull", [(0, 120), (5, 112, 1), (9, 120), (15, 109, 1), (19, 116), (27, 100), (30, 78), (37, 84), (32, 120, 6), (12, 138, 4), (0, 150, 1)], -0.1)]),
        ("head", (0, 40), "one", [
            steel, *[("plate", [(s * 28, 22), (s * 54, 30, 12), (s * 66, 64, 18), (s * 52, 112, 1), (s * 52, 66, 14), (s * 34, 48)], -0.15) for s in (1, -1)],
            bone, ("hull", [(0, 2, 14), (28, 6, 16), (42, 36, 14), (37, 62), (41, 76, 3), (24, 86), (21, 104, 1), (15, 95), (11, 106, 1), (6, 96), (0, 106, 1)], 0.2),
            ("groove", [(8, 6), (13, 18), (7, 26), (11, 35)]),
            iron, *[row for s in (1, -1) for row in (
                ("panel", [(s * 5, 60), (s * 33, 40), (s * 33, 62, 5), (s * 18, 71, 5)]),
                ("lamp", [(s * 12, 61), (s * 29, 50), (s * 27, 61), (s * 19, 65)]))],
            ("hpanel", [(0, 68), (6, 84), (0, 82)])]),
    ]


IRON = Tone("#A9B0D0", "#3A3D5C", "#0B0B1A", ACID)
STEEL = Tone("#E4ECFF", "#6C7A9C", "#232A44", ACID)
HOT_IRON = Tone("#E0A08C", "#6A2620", "#1A0606", BLAZE)
HOT_STEEL = Tone("#FFF6D8", "#E0A060", "#5A1E10", BLAZE)


def toothed(teeth, inner, outer):
    return [point for n in range(teeth) for point in turned([(0, -inner), (outer * 0.3 * 6 / teeth, -outer, 1), (outer * 2.2 / teeth, -inner)], 0, 0, 360 * n / teeth)]


def halo():
    """The saw that turns behind it from the second phase on."""
    d = Drawing(380)
    d.glow(0, 0, 188, ACID, 0.35)
    d.plate(toothed(18, 142, 176), STEEL, 2, -0.3)
    d.plate(ring(18, 132), IRON, 2, -0.35)
    for x, y in ring(9, 114):
        d.core(x, y, 4, ACID)
    d.write("bosses/death_blader/halo")


def mine():
    """Its light comes from particles, which change their colour."""
    d = Drawing(84)
    d.plate(toothed(8, 22, 38), STEEL, 1.3, 0)
    d.plate(ring(8, 17), IRON, 1.3, -0.2)
    d.write("bosses/death_blader/mine")


def chevron():
    """One tile of the lane that a slash will take, upwards."""
    d = Drawing(200, 110, solid=1)
    fill = d.linear([("#FF3524", 0.55), ("#FF3524", 0.14, 0.18), ("#FF3524", 0.14, 0.82), ("#FF3524", 0.55, 1)], 0, 0, 1, 0)
    d.add(f'<rect x="-98" y="-55" width="196" height="110" fill="{fill}"/>')
    d.path("M-96 -55L-84 -28L-96 0L-84 28L-96 55M96 -55L84 -28L96 0L84 28L96 55", stroke="#FF8A5C", stroke_width=4)
    d.path("M-50 34L0 -34L50 34L0 -4Z", "#FF6A34", opacity=0.65)
    d.write("bosses/death_blader/lane")


if __name__ == "__main__":
    draw_boss("death_blader", 420, IRON, 2.2, parts(ACID, IRON, STEEL))
    draw_boss("death_blader_ablaze", 420, HOT_IRON, 2.2, parts(BLAZE, HOT_IRON, HOT_STEEL))
    for draw in (halo, mine, chevron):
        draw()
