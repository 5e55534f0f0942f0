#!/usr/bin/env python3
"""Suicide Shark: a sea-green hunter with torpedoes under its fins, a gun in its throat and a bomb for a heart."""
import math

from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from pen import Drawing, Tone, flipped, mirrored, ring, smooth

SEA = Tone("#B8F5EA", "#1F8590", "#04202E", "#FF4A3A")
DEEP = Tone("#7FC9D6", "#17485F", "#03101E", "#5CFFE0")
IVORY = Tone("#FFFFFF", "#DDE6DF", "#4C6068", "#FF4A3A")
BOMB = Tone("#FFF0A8", "#F0B020", "#40240A", "#FF4A3A")


def teeth(line, count, length):
    """Along a line of the right side; they point to its left, as one walks it on the screen."""
    def draw(d, side):
        (ax, ay), (bx, by) = line
        dx, dy = (bx - ax) / count, (by - ay) / count
        out = length / math.hypot(dx, dy)
        for n in range(count):
            x, y = ax + dx * n, ay + dy * n
            tooth = [(x, y), (x + dx / 2 + dy * out, y + dy / 2 - dx * out), (x + dx, y + dy)]
            d.path([(px * side, py, 0.6) for px, py in tooth], d.linear(["#FFFFFF", "#C9D8DA"]), stroke="#1A0610", stroke_width=1.1)
    return draw


def on_both_sides(draw):
    return lambda d, _: (draw(d, 1), draw(d, -1))


def torpedo(x, y):
    return [IVORY, ("plate", [(x - 7, y - 20), (x + 7, y - 20), (x + 7, y + 14), (x - 7, y + 14)], -0.1),
            ("lamp", [(x - 6.5, y + 13), (x + 6.5, y + 13), (x + 4, y + 23, 3), (x, y + 28, 2), (x - 4, y + 23, 3)])]


def throat(d, side):
    d.path(mirrored([(0, 70), (50, 70), (42, 130), (14, 172), (0, 174)]), d.linear(["#20030C", "#8A0F1E", "#30040E"]))


def hazard_ring(d, side):
    d.band(31, 11, BOMB, 1.5)
    d.add('<circle r="31" fill="none" stroke="#14100C" stroke-width="11" stroke-dasharray="12.17" opacity="0.92"/>')
    d.marks += ring(8, 42)


PARTS = [
    ("fluke", (0, -152), "one", [
        ("hull", [(0, -180, 8), (22, -186, 14), (72, -214, 1), (46, -168, 20), (10, -140), (0, -138)], -0.05),
        DEEP, *[("lamp", turn([(22, -172), (52, -196), (38, -171), (20, -160)])) for turn in (list, flipped)]]),
    ("tail_end", (0, -112), "one", [
        ("hull", [(0, -164), (9, -160), (21, -108), (0, -100)], 0.0), DEEP, ("hpanel", [(0, -152), (4, -150), (9, -122), (0, -118)])]),
    ("tail", (0, -62), "one", [
        DEEP, ("hull", [(0, -104), (22, -102), (62, -122, 1), (50, -88, 10), (30, -68), (0, -66)], 0.1),
        SEA, ("hull", [(0, -126, 3), (21, -116), (40, -58), (0, -48)], 0.0),
        DEEP, ("hpanel", [(0, -112), (9, -106), (16, -80), (0, -76)]), ("hlamp", [(0, -104), (3, -100), (4, -86), (0, -84)])]),
    ("fin", (50, 22), "both", [
        *torpedo(82, 44), *torpedo(106, 26), *torpedo(130, 2),
        SEA, ("plate", [(44, 58), (104, 30, 30), (152, -16, 24), (180, -74, 1), (122, -30, 24), (76, -12, 14), (46, -22)], 0.02),
        DEEP, ("panel", [(64, 32), (100, 14, 14), (138, -20), (114, -15, 10), (80, 0, 10), (64, -2)]),
        ("lamp", [(74, 17), (100, 4), (118, -9), (98, -2), (74, 10)]),
        IVORY, ("plate", [(148, -14), (180, -74, 1), (142, -45)], 0.0)]),
    ("gun", (0, 120), "one", [throat, DEEP, ("barrel", 0, 110, 20, -72)]),
    ("jaw", (46, 70), "both", [
        teeth([(12, 184), (55, 100)], 7, 15),
        IVORY, ("plate", [(44, 60), (64, 62), (66, 112, 24), (44, 164, 24), (8, 196, 2), (10, 182), (36, 150, 20), (52, 102)], -0.1)]),
    ("body", (0, 0), "one", [
        ("hull", [(0, -80, 4), (38, -68), (58, -14, 30), (64, 44, 20), (58, 80), (0, 88)], 0.0),
        ("hgroove", [(30, -62), (44, -24), (48, 14)]),
        DEEP, *[(kind, turn([(36, y + 6), (57, y - 2), (57, y + 2), (37, y + 10)])) for y in (28, 39, 50)
                for turn in (list, flipped) for kind in ("panel", "lamp")],
        ("hull", [(0, -92, 1), (7, -62), (15, -26), (0, -20)], 0.3)]),
    ("head", (0, 70), "one", [
        on_both_sides(teeth([(47, 98), (8, 160)], 6, 11)),
        ("hull", [(0, 46, 4), (30, 56), (56, 66), (50, 98, 12), (28, 140, 24), (0, 168, 12)], 0.16),
        ("hgroove", [(12, 58), (10, 104), (4, 140)]),
        *[row for turn in (list, flipped) for row in (("panel", turn([(17, 106), (28, 86), (49, 72), (44, 94)])),
                                                      ("lamp", turn([(22, 102), (31, 89), (45, 79), (41, 92)])))],
        ("hgroove", [(15, 134), (10, 144)])]),
    ("ring", (0, 0), "one", [hazard_ring]),
    ("core", (0, 0), "one", [("hull", [(0, -24, 10), (22, -20, 14), (22, 20, 14), (0, 24, 10)], -0.6), ("eye", 0, 0, 13)]),
]

PUP = [
    ("tail", (0, -16), "one", [
        DEEP, ("hull", [(0, -42, 3), (20, -56, 1), (13, -38, 6), (4, -30), (0, -30)], 0.35),
        BOMB, ("hull", [(0, -38), (4, -36), (11, -12), (0, -8)], 0.1)]),
    ("fin", (12, 6), "both", [BOMB, ("plate", [(10, 18), (30, 4, 10), (42, -18, 1), (24, -7, 6), (10, -6)], 0.1)]),
    ("body", (0, 0), "one", [
        IVORY, ("hull", [(0, 10), (18, 16), (16, 36, 8), (0, 54, 4)], 0.0),
        BOMB, ("hull", [(0, -22), (11, -18), (17, 8, 10), (14, 28, 8), (0, 46, 5)], 0.15),
        DEEP, *[("panel", turn([(3, 32), (6, 22), (15, 16), (12, 28)])) for turn in (list, flipped)],
        IVORY, ("hpanel", [(0, -9, 4), (8, -7, 5), (8, 9, 5), (0, 11, 4)]), ("core", 0, 1, 4)]),
]


def missile():
    """Points up, in the colours of what kills."""
    d = Drawing(40, 64)
    outline = smooth(mirrored([(0, -27, 4), (8, -15, 6), (8, 8), (15, 22, 1), (6, 18), (0, 22)]))
    d.path(outline, RED, filter=d.blur(2.2), opacity=0.8)
    d.path(outline, d.linear([ORANGE, RED]), stroke=RIM, stroke_width=3, stroke_linejoin="round")
    d.path(mirrored([(0, -21, 3), (4, -13, 3), (4, 6, 2), (0, 9, 2)]), "#FFFFFF")
    d.write("bosses/suicide_shark/missile")


def sonic_wave():
    """Flies down: a crest and its echoes."""
    d = Drawing(220, 130)
    for lift, half, alpha in ((-44, 48, 0.25), (-24, 68, 0.5)):
        d.path(f"M{-half} {lift}Q0 {lift + half * 0.8} {half} {lift}", stroke=ORANGE, stroke_width=6, stroke_linecap="round", opacity=alpha)
    crest = "M-94 -14Q0 90 94 -14Q0 40 -94 -14Z"
    d.path(crest, RED, filter=d.blur(6))
    d.path(crest, RED, stroke=RIM, stroke_width=5, stroke_linejoin="round")
    d.path("M-70 4Q0 60 70 4Q0 36 -70 4Z", "#FFFFFF", stroke=ORANGE, stroke_width=3)
    d.write("bosses/suicide_shark/wave")


def bubble():
    d = Drawing(32)
    d.circle(0, 0, 13, d.radial([("#FFFFFF", 0.05), ("#FFFFFF", 0.15, 0.7), ("#FFFFFF", 0.9, 1)]))
    d.circle(-4.5, -5, 2.6, "#FFFFFF")
    d.write("bosses/suicide_shark/bubble")


if __name__ == "__main__":
    draw_boss("suicide_shark", 440, SEA, 2.3, PARTS)
    draw_boss("suicide_shark/pup", 124, SEA, 1.4, PUP)
    missile()
    sonic_wave()
    bubble()
