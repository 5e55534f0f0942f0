#!/usr/bin/env python3
"""Zeros: two captains made one. Its left half is the white one's, its right half the dark one's; a ring joins them."""
import math

from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from pen import Drawing, Tone, flipped, ring, smooth

DAY = Tone("#F2ECE4", "#A39AA8", "#30283C", "#FFB81C")
NIGHT = Tone("#C4B8FF", "#4130A8", "#0C0830", "#4CF0FF")
STEEL = Tone("#D8DEF0", "#4A4E6C", "#0C0C1E", "#B9FFD8")
GOLD = Tone("#FFF4C0", "#D9A22E", "#46280A", "#B9FFD8")
HALVES = {-1: DAY, 1: NIGHT}


def blade(x, y, radius, count=10):
    """A saw's outline."""
    corners = []
    for n in range(count):
        for share, reach in ((0, 0.72), (0.1, 1), (0.6, 0.88)):
            angle = 2 * math.pi * (n + share) / count
            corners.append((x + radius * reach * math.cos(angle), y + radius * reach * math.sin(angle), 0.5))
    return corners


def feather(root, tip, width, light):
    """A pointed plate with a shining vein."""
    (ax, ay), (bx, by) = root, tip
    length = math.hypot(bx - ax, by - ay)

    def at(along, across):
        return (ax + (bx - ax) * along - (by - ay) / length * across, ay + (by - ay) * along + (bx - ax) / length * across)
    half = width / 2
    return [("plate", [at(0, -half * 0.5), (*at(0.66, -half), 8), (*at(1, -half * 0.3), 1), (*at(0.74, half), 8), at(0, half * 0.5)], light),
            ("lamp", [at(0.5, 0), at(0.68, -half * 0.3), at(0.88, -half * 0.2), at(0.7, half * 0.22)])]


def zero(d, side):
    d.band(33, 9, GOLD, 1.5)
    for x, y in ring(4, 33, 45):
        d.core(x, y, 2.6, GOLD.accent)
    d.marks += ring(8, 44)


PARTS = [
    ("streamer", (14, -60), "both", [HALVES, *feather((10, -56), (40, -178), 28, -0.2)]),
    ("wing_low", (44, -10), "both", [
        HALVES, *feather((44, -4), (172, 36), 32, -0.25), *feather((44, -14), (196, -14), 36, -0.15)]),
    ("wing", (44, -34), "both", [
        HALVES, *feather((52, -30), (206, -70), 38, -0.08), *feather((52, -38), (196, -126), 40, 0.0),
        *feather((48, -44), (150, -168), 38, 0.08),
        GOLD, ("plate", [(34, -46), (66, -92, 8), (96, -118, 1), (92, -80, 8), (112, -44, 1), (78, -18, 8), (40, -8)], -0.05),
        HALVES, ("plate", [(36, -42), (68, -80, 8), (82, -76), (92, -46), (74, -26, 8), (40, -16)], 0.0), ("eye", 68, -50, 7)]),
    ("arm", (44, 20), "both", [
        STEEL, ("plate", [(36, 8), (84, 30), (128, 86), (116, 98), (74, 50), (34, 36)], -0.1),
        HALVES, ("plate", [(56, 20), (86, 22), (106, 50), (92, 60), (62, 46)], 0.1), ("lamp", [(72, 31), (84, 31), (94, 47), (88, 48)])]),
    ("saw", (124, 96), "both", [
        STEEL, ("plate", blade(124, 96, 48), 0.45),
        HALVES, ("plate", [(124 + x, 96 + y) for x, y in ring(5, 25)], -0.05, 5), ("eye", 124, 96, 7)]),
    ("gun", (0, 100), "one", [STEEL, ("barrel", -11, 96, 11, -56), ("barrel", 11, 96, 11, -56), ("hull", [(0, 80), (24, 80), (22, 128), (0, 132)], -0.3)]),
    ("chest", (0, 0), "both", [
        HALVES, ("plate", [(0, -96, 1), (20, -70), (48, -58), (56, -6), (44, 42), (20, 68), (0, 72, 0)], 0.02),
        ("panel", [(8, -68), (20, -56), (38, -50), (40, -36), (8, -46)]), ("groove", [(49, -20), (48, 14), (38, 38)])]),
    ("mask", (0, 62), "both", [
        GOLD, ("plate", [(22, 62), (44, 48), (56, 84), (46, 140, 1), (40, 92)], 0.0),
        HALVES, ("plate", [(0, 50, 0), (32, 44), (36, 76), (18, 106), (0, 126, 1)], 0.2),
        ("panel", [(4, 90), (10, 74), (31, 60), (28, 80)]), ("lamp", [(8, 86), (13, 76), (28, 66), (25, 78)])]),
    ("ring", (0, 0), "one", [zero]),
    ("core", (0, 0), "one", [STEEL, ("hull", [(0, -28, 10), (26, -22, 16), (26, 22, 16), (0, 28, 10)], -0.7), ("eye", 0, 0, 13)]),
]


def captain(tone, wings):
    """They share a hull, and each has wings of its own."""
    return [
        ("wing", (14, -8), "both", [tone, *wings]),
        ("body", (0, 0), "one", [
            GOLD, ("hull", [(0, 10), (24, 12), (30, 32), (24, 64, 1), (18, 36), (0, 34)], 0.0),
            tone, ("hull", [(0, -62, 1), (12, -36), (26, -24), (24, 14), (12, 44), (0, 68, 1)], 0.08),
            *[("lamp", turn([(3, 40), (5, 30), (15, 22), (12, 34)])) for turn in (list, flipped)], ("eye", 0, -6, 8)])]


def deadly(d, outline, glow):
    """A shape in the colours of what kills."""
    d.glow(0, 0, glow, "#FF5A24", 0.9)
    d.path(outline, d.radial([ORANGE, (ORANGE, 1, 0.45), RED]), stroke=RIM, stroke_width=4, stroke_linejoin="round")


def thrown_saw():
    d = Drawing(190)
    deadly(d, smooth(blade(0, 0, 68)), 94)
    d.circle(0, 0, 36, "none", stroke="#FFFFFF", stroke_width=6, stroke_dasharray="56 19.4", stroke_linecap="round")
    d.path(smooth(ring(5, 23), 4), RIM)
    d.core(0, 0, 11, ORANGE)
    d.write("bosses/zeros/thrown_saw")


def orb():
    d = Drawing(96)
    deadly(d, smooth(ring(16, 26), 5), 47)
    d.circle(0, 0, 13, "none", stroke="#FFFFFF", stroke_width=7)
    d.write("bosses/zeros/orb")


def lane():
    """One tile of a warned way; it runs upwards."""
    d = Drawing(128, solid=1)
    fill = d.linear([(RED, 0.5), (RED, 0.12, 0.22), (RED, 0.12, 0.78), (RED, 0.5, 1)], 0, 0, 1, 0)
    d.add(f'<rect x="-62" y="-64" width="124" height="128" fill="{fill}"/>')
    d.path("M-61 -64V64M61 -64V64", stroke="#FF8A5C", stroke_width=3)
    d.path([(-28, 8), (0, -16), (28, 8), (28, 22), (0, -2), (-28, 22)], "#FF6A3C", opacity=0.55)
    d.write("bosses/zeros/lane")


def whirl():
    d = Drawing(400, scale=0.6)
    for n in range(6):
        fill = d.linear([("#FFFFFF", 0), ("#FFFFFF", 0.9)], 1, 1, 0, 0)
        d.path("M0 -190A165 165 0 0 1 110 70A150 205 0 0 0 0 -190Z", fill, transform=f"rotate({n * 60})")
    d.write("bosses/zeros/whirl")


if __name__ == "__main__":
    draw_boss("zeros", 430, STEEL, 2.2, PARTS)
    draw_boss("zeros/day", 200, DAY, 1.8, captain(DAY, [
        *feather((14, 2), (84, 10), 22, -0.15), *feather((14, -6), (92, -34), 24, -0.05), *feather((12, -12), (68, -76), 24, 0.05)]))
    draw_boss("zeros/night", 200, NIGHT, 1.8, captain(NIGHT, [
        ("plate", [(14, -22), (52, -36, 14), (50, -80, 1), (88, -36, 24), (86, 12, 24), (52, 52, 1), (56, 10, 14), (14, 10)], 0.0),
        ("lamp", [(64, -48), (78, -28), (77, 6), (65, 26), (70, -10)])]))
    thrown_saw()
    orb()
    lane()
    whirl()
