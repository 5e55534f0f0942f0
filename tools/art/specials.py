#!/usr/bin/env python3
"""Special enemies, in parts for their skeletons, and what they lay, spit and hide behind. They face down.

A creature is (tone, parts); a part is (name, joint, "one" or "both" sides, rows of hull.py), from back to front.
"""
import math

from hull import outlines, pieces
from pen import AMBER, MAGENTA, VIOLET, Drawing, Tone, mix, ring, smooth

# The accent tells the trick: ice blue shields, green heals, red burns, yellow bursts.
STEEL = Tone("#E4E0F4", "#7C7499", "#1C1830", "#6BE8FF")
BRONZE = Tone(AMBER.light, AMBER.body, AMBER.deep, "#6BE8FF")
RUST = Tone("#FFC49A", "#B8481C", "#34100A", "#FFE14D")
CRIMSON = Tone("#FFB0A8", "#B01E36", "#2E0614", "#FFC04A")
SOOT = Tone("#E8D0DC", "#6E4A66", "#1A0C1E", "#FF4A3A")
OLIVE = Tone("#F0ECA8", "#8A8A2A", "#22240A", "#6BE8FF")
TOXIC = Tone("#E2FF9A", "#5E8F1E", "#14260A", "#D8FF3A")
IVORY = Tone("#FFFFFF", "#C9BFA8", "#3E3630", "#4DFF8A")
BLOSSOM = Tone("#FFF0F8", "#E890C0", "#5A1C48", "#4DFF8A")
LEAF = Tone("#CFFFA8", "#2FA52A", "#0A2C10", "#FFE14D")
DUSK = Tone(VIOLET.light, VIOLET.body, VIOLET.deep, "#FF8AF0")
PLUM = Tone("#F2B8FF", "#92289E", "#2A0838", "#FFE14D")
SHELL = Tone("#FFF6DC", "#E8B070", "#5A2A14", "#FF6A2A")


def blob(x, y, wide, high=None):
    """An oval."""
    return [(x + px * wide * 1.06, y + py * (high or wide) * 1.06, 99) for px, py in ring(8, 1, 22.5)]


def arc(inner, outer, start, end, y=0):
    """A piece of a ring; degrees count clockwise from the top."""
    steps = max(2, round((end - start) / 18))
    angles = [math.radians(start + (end - start) * i / steps) for i in range(steps + 1)]

    def edge(r, order):
        return [(r * math.sin(a), y - r * math.cos(a), 1.5 if i in (0, steps) else 30) for i, a in enumerate(order)]
    return edge(outer, angles) + edge(inner, angles[::-1])


def turned(points, degrees):
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return [(x * c - y * s, x * s + y * c, *rest) for x, y, *rest in points]


def cross(x, y, reach, half):
    arm = [(-half, -half, .5), (-half, -reach, .5), (half, -reach, .5)]
    return [(x + px, y + py, r) for quarter in range(4) for px, py, r in turned(arm, 90 * quarter)]


def pod(x, y):
    """One of the hydra's heads: what it falls apart into."""
    return [("plate", [(x * 0.2 - 3, y * 0.2 - 3), (x - 3, y - 3), (x + 3, y + 3), (x * 0.2 + 3, y * 0.2 + 3)] if x * y <= 0 else
             [(x * 0.2 + 3, y * 0.2 - 3), (x + 3, y - 3), (x - 3, y + 3), (x * 0.2 - 3, y * 0.2 + 3)], -0.5),
            ("plate", [(x + px, y + py, 1.5) for px, py in ring(6, 19, 0, 13)], 0), ("eye", x, y, 4.6)]


def petal(degrees, length, light):
    shape = [(-6, -6), (6, -6), (23, -length * 0.66, 22), (0, -length, 1), (-23, -length * 0.66, 22)]
    vein = [(0, -length * 0.45, .5), (2.6, -length * 0.62, 2), (0, -length * 0.84, .5), (-2.6, -length * 0.62, 2)]
    return [("plate", turned(shape, degrees), light), ("lamp", turned(vein, degrees))]


OLDER = {
    "hydra": (MAGENTA, [
        ("crown", (0, 0), "one", [("plate", [(-4, -10), (-4, -40), (4, -40), (4, -10)], -0.5), *pod(0, -43)[1:]]),
        ("high", (0, 0), "both", pod(42, -13)),
        ("low", (0, 0), "both", pod(27, 36)),
        ("body", (0, 0), "one", [("hull", [(0, -25), (23, -8), (15, 21), (0, 21)], 0.15), ("hgroove", [(8, -15), (15, -5), (10, 13)]),
                                 ("eye", 0, 0, 6.5)])]),
    "bastion": (BRONZE, [
        ("pylon", (34, -8), "both", [("plate", [(30, -34), (40, -34), (40, -27), (48, -27), (48, -34), (58, -34), (60, 6), (53, 36, 1), (44, 12), (30, 8)], -0.1),
                                     ("panel", [(39, -18), (52, -18), (53, 2), (40, 2)]), ("lamp", [(49, 11, .5), (55, 10, .5), (52.5, 27, .5)])]),
        ("body", (0, 0), "one", [("hull", [(0, -24), (36, -20), (36, 10), (22, 20), (0, 20)], -0.2),
                                 ("barrel", 14, 14, 8, -16), ("barrel", -14, 14, 8, -16),
                                 ("hull", [(0, -44), (7, -44), (7, -37), (13, -37), (13, -44), (21, -44), (23, -4), (12, 14), (0, 14)], 0.15),
                                 ("hpanel", [(0, -30), (14, -30), (14, -24), (0, -24)]), ("eye", 0, -6, 6.5)])]),
    "nautilus": (STEEL, [
        ("gun", (0, 0), "one", [("barrel", 0, 14, 11, -40), ("hull", [(0, -32, 6), (13, -24), (19, 0), (11, 22), (0, 26)], 0.1),
                                ("hgroove", [(9, -20), (12, 0), (7, 16)]), ("eye", 0, -3, 6)]),
        ("shell", (8, -34), "both", [("plate", [(6, -46, 1), (34, -50, 16), (58, -22, 18), (58, 16, 16), (38, 46, 1), (40, 12, 12), (32, -18, 12), (10, -30)], 0),
                                     ("groove", [(28, -47), (22, -26)]), ("groove", [(49, -31), (33, -16)]), ("groove", [(57, 0), (38, 2)]),
                                     ("lamp", [(45, 10, .5), (51, 10, .5), (44, 30, .5)]), ("core", 37, -32, 2.8)])]),
    "tortoise": (OLIVE, [
        ("hind", (26, -24), "both", [("plate", [(20, -32), (38, -50, 3), (47, -44, 1), (34, -18)], -0.3)]),
        ("fore", (30, 12), "both", [("plate", [(28, 2), (50, 4, 8), (62, 32, 1), (44, 22, 6), (24, 22)], -0.15),
                                    ("lamp", [(46, 11, .5), (50, 11, .5), (55, 24, .5)])]),
        ("head", (0, 30), "one", [("hull", [(0, 26), (10, 28), (14, 44, 5), (6, 56), (0, 57)], 0.15), ("core", 6, 46, 2.4), ("core", -6, 46, 2.4)]),
        ("body", (0, 0), "one", [("hull", [(0, -44, 5), (24, -36, 6), (39, -8, 6), (34, 20, 6), (16, 35, 5), (0, 36)], 0.05),
                                 ("plate", [(x, y - 4) for x, y in ring(6, 20, 30)], 0.25), ("hgroove", [(10, -21), (19, -36)]),
                                 ("hgroove", [(20, -4), (37, -6)]), ("hgroove", [(10, 13), (21, 30)]), ("eye", 0, -4, 6)])]),
    "brooder": (MAGENTA, [
        ("wing", (14, 12), "both", [("plate", [(12, 6), (44, -8, 8), (62, 2, 1), (44, 18, 8), (14, 20)], -0.25),
                                    ("panel", [(24, 8), (44, -1), (53, 3), (42, 12)])]),
        ("sac", (0, 4), "one", [("hull", [(0, -60, 20), (26, -50, 20), (34, -22, 20), (20, 4, 10), (0, 8)], 0.1),
                                ("hpanel", [(0, -52, 14), (19, -44, 14), (26, -22, 14), (15, -3, 8), (0, 0)]),
                                *[("lamp", blob(x, y, 5.5, 7)) for x, y in ((0, -40), (-13, -28), (13, -28), (0, -15))]]),
        ("body", (0, 16), "one", [("barrel", 0, 30, 14, -18), ("hull", [(0, 0), (15, 2), (21, 18), (17, 42, 1), (10, 32), (0, 34)], 0.2),
                                  ("eye", 0, 17, 5)])]),
    "wraith": (DUSK, [
        ("tatter", (0, 6), "one", [("plate", [(-6, 12), (6, 12), (0, 58, 1)], -0.2), ("plate", [(11, 14), (21, 10), (20, 44, 1)], -0.35),
                                   ("plate", [(-21, 10), (-11, 14), (-20, 44, 1)], -0.35)]),
        ("horn", (14, 0), "both", [("plate", [(12, -4), (34, -14, 12), (36, -56, 1), (56, -18, 22), (44, 12, 14), (14, 18)], -0.05),
                                   ("lamp", [(42, -32, .5), (48, -14, 3), (40, 3, .5), (43, -14, 3)])]),
        ("body", (0, 0), "one", [("hull", [(0, -38, 1), (17, -12, 8), (21, 8), (0, 26, 2)], 0.15),
                                 ("hpanel", [(0, -20), (11, -4), (12, 7), (0, 17)]), ("core", 0, 1, 6.5)])]),
    "gazer": (SOOT, [
        ("prong", (20, 4), "both", [("plate", [(18, -4), (34, 0), (30, 32), (13, 62, 1), (17, 28)], -0.1),
                                    ("lamp", [(20.5, 24, .5), (25, 24, .5), (17, 48, .5)])]),
        ("lash", (0, -12), "one", [("plate", turned([(-7, -24), (0, -50, 1), (7, -24)], a), -0.25) for a in (-75, -40, 0, 40, 75)]),
        ("body", (0, -6), "one", [("plate", blob(0, -6, 31), 0.1), ("panel", [(-27, -4, 1), (0, -26, 30), (27, -4, 1), (0, 18, 30)]),
                                  ("eye", 0, -4, 8.5), ("barrel", 0, 22, 9, -10)])]),
    "ram": (RUST, [
        ("horn", (18, -4), "both", [("plate", [(16, -18), (42, -26, 16), (60, 2, 22), (40, 54, 1), (44, 6, 14), (36, -4, 6), (18, 2)], 0.35),
                                    ("groove", [(32, -21), (29, -3)]), ("groove", [(48, -15), (39, -1)]), ("groove", [(55, 6), (44, 8)])]),
        ("body", (0, 0), "one", [("plate", [(-15, -46), (15, -46), (11, -26), (-11, -26)], -0.4), ("lamp", [(-10, -47), (10, -47), (9, -43), (-9, -43)]),
                                 ("hull", [(0, -32), (22, -28), (27, -2), (15, 22), (16, 38), (0, 42)], 0.05),
                                 ("hpanel", [(0, -24), (9, -22), (5, 8), (0, 12)]), ("hpanel", [(0, 28), (10, 28), (10, 35), (0, 37)]),
                                 ("lamp", [(9, 6, .5), (21, -6, .5), (17, 7, .5)]), ("lamp", [(-9, 6, .5), (-21, -6, .5), (-17, 7, .5)]),
                                 ("core", 0, -14, 3.6)])]),
    "medic": (IVORY, [
        ("halo", (0, 0), "one", [row for a in (45, 135, 225, 315) for row in (
            ("plate", arc(43, 53, a - 24, a + 24), -0.25), ("lamp", arc(46.5, 49.5, a - 12, a + 12)))]),
        ("body", (0, 0), "one", [("plate", [(x, y, 5) for x, y, _ in cross(0, 0, 39, 16)], 0.1), ("panel", cross(0, 0, 30, 9.5)),
                                 ("lamp", cross(0, 0, 24, 5.5)), ("core", 0, 0, 5)])]),
    "spitter": (TOXIC, [
        ("leg", (14, 10), "both", [("plate", [(12, 6), (40, 12), (52, 44, 1), (36, 20), (12, 16)], -0.35)]),
        ("sac", (14, -12), "both", [("plate", blob(31, -25, 23, 25), -0.1), ("panel", blob(31, -25, 16, 18)), ("lamp", blob(31, -21, 12, 11)),
                                    ("core", 36, -35, 2)]),
        ("body", (0, 0), "one", [("hull", [(0, 20), (6, 20), (6, 40), (15, 54), (0, 52)], -0.1), ("hlamp", [(0, 48, 1), (9, 50, 1), (9, 54, 1), (0, 55, 1)]),
                                 ("hull", [(0, -30, 4), (11, -24), (19, 2), (12, 24), (0, 28)], 0.15), ("hgroove", [(7, -20), (4, -8)]),
                                 ("eye", 8, 7, 3.2), ("eye", -8, 7, 3.2)])]),
}

NEWER = {
    "dart": (CRIMSON, [
        ("fin", (10, 0), "both", [("plate", [(8, -12), (30, -30), (46, -58, 1), (40, -12), (12, 30)], -0.15),
                                  ("panel", [(17, -10), (31, -22), (38, -36), (34, -13), (17, 12)]), ("lamp", [(22, -8, .5), (32, -19, .5), (22, 0, .5)])]),
        ("body", (0, 0), "one", [("hull", [(0, -30), (9, -42, 1), (15, -6), (12, 20), (19, 18, 1), (0, 62, 1)], 0.2),
                                 ("hlamp", [(0, 26, 1), (4, 28, 1), (0, 48, 1)]), ("eye", 0, -2, 5.5)])]),
    "phalanx": (STEEL, [
        ("crest", (0, -20), "one", [("hull", [(0, -60, 1), (9, -44), (24, -50, 1), (14, -22), (0, -18)], -0.25), ("hlamp", [(0, -50, 1), (3, -40, 1), (0, -30, 1)])]),
        ("body", (0, 0), "one", [("hull", [(0, -8), (40, -6), (40, 4), (0, 8)], -0.45), ("barrel", 0, 14, 9, -18),
                                 ("hull", [(0, -30), (16, -26), (21, -2), (11, 20), (0, 22)], 0.15), ("eye", 0, -6, 6)]),
        ("plate", (40, 0), "both", [("plate", [(33, -28), (50, -34), (59, -22), (59, 24), (46, 42, 1), (33, 26)], 0.1),
                                    ("panel", [(40, -22), (52, -22), (52, 20), (46, 29), (40, 20)]), ("lamp", [(44, -16, .5), (48, -16, .5), (48, 18, .5), (44, 18, .5)])])]),
    "manta": (DUSK, [
        ("tail", (0, -18), "one", [("hull", [(0, -64, 1), (7, -52, 1), (2.5, -48), (6, -16), (0, -12)], -0.2)]),
        ("wing", (10, 2), "both", [("plate", [(8, -22), (32, -12, 16), (68, -20, 1), (48, 14, 24), (10, 26)], -0.1),
                                   ("panel", [(20, -8), (34, -3, 8), (53, -8), (42, 9, 10), (20, 16)]), ("core", 27, 5, 2.2), ("core", 37, 3, 1.8)]),
        ("body", (0, 0), "one", [("hull", [(0, -28, 8), (14, -14, 8), (18, 18), (15, 44, 1), (8, 29), (0, 29)], 0.18),
                                 ("hgroove", [(8, -14), (10, 0)]), ("eye", 0, 10, 5.5)])]),
    "pinwheel": (LEAF, [
        ("blades", (0, 0), "one", [row for a in range(0, 360, 60) for row in (
            ("plate", turned([(-12, -22), (-8, -42, 14), (24, -51, 1), (10, -36, 6), (14, -20)], a), -0.1),
            ("lamp", turned([(-1, -39, .5), (12, -45, .5), (3, -35, .5)], a)))]),
        ("body", (0, 0), "one", [("plate", blob(0, 0, 27), 0.15), ("panel", blob(0, 0, 19)), ("hull", [(0, 16), (9, 18), (0, 36, 1)], 0.3),
                                 ("eye", 0, 0, 7)])]),
    "lotus": (BLOSSOM, [
        ("outer", (0, 0), "both", [*petal(140, 48, -0.45), *petal(92, 60, -0.25)]),
        ("inner", (0, 0), "both", petal(46, 58, -0.05)),
        ("body", (0, 0), "one", [*petal(0, 60, 0.2), ("hull", [(0, -17, 10), (19, -6, 10), (14, 16, 6), (0, 34, 1)], 0.25),
                                 ("panel", blob(0, 2, 12.5)), ("lamp", cross(0, 2, 9.5, 3))])]),
    "queen": (PLUM, [
        ("hind", (12, 0), "both", [("plate", [(10, -4), (36, -26), (48, -56, 1), (44, -20), (14, 6)], -0.35),
                                   ("plate", [(12, 2), (46, -10), (66, -22, 1), (50, -2), (14, 12)], -0.25)]),
        ("fore", (12, 12), "both", [("plate", [(12, 8), (46, 8), (60, 36, 1), (42, 16), (12, 17)], -0.15),
                                    ("plate", [(10, 16), (32, 24), (32, 58, 1), (25, 30), (8, 24)], -0.05)]),
        ("sac", (0, 0), "one", [("hull", [(0, -58, 1), (7, -46), (17, -54, 1), (24, -28, 10), (14, 0, 6), (0, 4)], 0.1),
                                ("panel", blob(0, -24, 14, 17)), ("lamp", blob(0, -23, 9, 12))]),
        ("body", (0, 12), "one", [("hull", [(0, -4), (14, -2), (19, 14), (9, 42, 1), (5, 30), (0, 30)], 0.22), ("eye", 0, 12, 4.6),
                                  ("core", 10, 21, 1.8), ("core", -10, 21, 1.8)])]),
    "mortar": (RUST, [
        ("rack", (24, 0), "both", [("plate", [(20, -14), (54, -24), (62, -16), (62, 18), (54, 26), (20, 16)], -0.2),
                                   ("panel", [(36, -15), (56, -18), (56, 19), (36, 15)]), ("lamp", blob(46, -7, 6)), ("lamp", blob(46, 9, 6))]),
        ("body", (0, 0), "one", [("hull", [(0, -30), (12, -40), (24, -40), (33, -14), (33, 16), (20, 34), (0, 34)], 0),
                                 ("hgroove", [(18, -34), (24, -16)]), ("hgroove", [(27, 14), (17, 28)])]),
        ("tube", (0, 0), "one", [("plate", blob(0, 2, 22), 0.3), ("panel", blob(0, 2, 15)), ("eye", 0, 2, 6)])]),
    "maw": (PLUM, [
        ("jaw", (22, -22), "both", [("plate", [(14, -34), (40, -34, 14), (58, 0, 20), (46, 38, 12), (20, 56, 1), (31, 36), (20, 34, 1), (35, 20),
                                               (25, 14, 1), (37, 2), (28, -12), (14, -16)], -0.05),
                                    ("lamp", [(45, -12, .5), (50, 2, 2), (43, 26, .5), (45, 3, 2)])]),
        ("body", (0, -24), "one", [("hull", [(0, -46), (12, -44), (22, -58, 1), (29, -30), (20, -10), (12, -16), (6, -6, 1), (0, -14)], 0.18),
                                   ("eye", 11, -30, 3.8), ("eye", -11, -30, 3.8)])]),
    "beacon": (SOOT, [
        ("sail", (14, -22), "both", [("plate", [(10, -25), (26, -25), (26, -19), (10, -19)], -0.4), ("plate", [(24, -42), (64, -48), (64, -2), (24, -6)], -0.1),
                                     *[("panel", [(x, -38 - i), (x + 9, -39.5 - i), (x + 9, -9 + i), (x, -10 + i)]) for i, x in enumerate((28, 39.5, 51))],
                                     ("lamp", [(54, -33, .5), (57, -33, .5), (57, -15, .5), (54, -15, .5)])]),
        ("lens", (0, 0), "one", [("hull", [(0, -4), (8, -4), (8, 40), (0, 40)], -0.3),
                                 *[("hull", [(0, y), (w, y), (w - 2, y + 7), (0, y + 7)], 0.2) for y, w in ((8, 20), (20, 16), (32, 12))],
                                 ("hlamp", [(0, 39, 1), (6, 44, 1), (0, 60, 1)])]),
        ("body", (0, -20), "one", [("hull", [(0, -52, 1), (6, -42), (17, -36), (19, -10), (10, 3), (0, 3)], 0.15), ("eye", 0, -21, 6.5)])]),
}

EGG = [(0, -25, 14), (16, -12, 18), (19, 12, 16), (0, 24, 16)]
OFFSPRING = {
    "hydra_head": (MAGENTA, [
        ("spikes", (0, 0), "one", [("plate", [(x, y, 1.5) for x, y in ring(6, 31, 0, 19)], -0.15)]),
        ("body", (0, 0), "one", [("plate", blob(0, 0, 17), 0.2), ("eye", 0, 0, 6)])]),
    "falling_egg": (SHELL, [
        ("body", (0, 0), "one", [("hull", EGG, 0.1), ("lamp", [(-16, 0, .5), (-8, -7, .5), (0, 1, .5), (8, -7, .5), (16, 0, .5), (16, 5, .5), (8, -1, .5),
                                                             (0, 7, .5), (-8, -1, .5), (-16, 5, .5)])])]),
    "thorn_egg": (Tone(SHELL.light, "#E0603A", "#4A1010", "#FFE14D"), [
        ("spikes", (0, 0), "one", [("plate", [(x, y, 1) for x, y in ring(8, 33, 0, 18)], -0.3)]),
        ("body", (0, 0), "one", [("hull", EGG, 0.1), ("eye", 0, 3, 4.5)])]),
    "queen_egg": (PLUM, [
        ("body", (0, 12), "one", [("hull", [(x * 1.25, y * 1.25, r) for x, y, r in EGG], 0.25), ("panel", blob(0, 3, 14, 18)), ("lamp", blob(0, 5, 8, 10))]),
        ("cup", (0, 26), "both", [("plate", [(0, 22), (16, 14, 6), (29, -8, 1), (27, 22, 10), (0, 35)], -0.25)])]),
    "mortar_shell": (RUST, [
        ("spikes", (0, 0), "one", [("plate", turned([(-6, -12), (-4, -27), (4, -27), (6, -12)], a), -0.25) for a in (60, 180, 300)]),
        ("body", (0, 0), "one", [("plate", blob(0, 0, 17), 0.1), ("eye", 0, 0, 6)])]),
}


def creature(name, tone, parts):
    """The whole for galleries and icons, its glow, and each part by itself."""
    def new():
        d = Drawing(150)
        d.edge = 1.35
        return d
    placed = [(f"{part}_{'right' if side > 0 else 'left'}" if sides == "both" else part, (joint[0] * side, joint[1]), rows, side)
              for part, joint, sides, rows in parts for side in ((1, -1) if sides == "both" else (1,))]
    outline = "".join(outlines(rows, side) for _, _, rows, side in placed)
    glow, whole = Drawing(170, scale=0.5, at="0 0"), new()
    glow.aura(outline, mix(tone.body, tone.accent, 0.3), 8, 0.5)
    glow.write(f"specials/{name}/glow")
    for part, joint, rows, side in placed:
        alone = new()
        for d in (whole, alone):
            pieces(d, tone, rows, side)
        alone.crop(joint)
        alone.write(f"specials/{name}/{part}")
    whole.write(f"specials/{name}")


def shields():
    """White, to be tinted. A wall covers the lower side; a dome is a honeycomb all around."""
    def cells(d, clip):
        combs = "".join(smooth([(px + 21 * column + 10.5 * (row % 2), py + 18.2 * row) for px, py in ring(6, 12)], 0.5)
                        for row in range(-5, 6) for column in range(-5, 5))
        d.path(combs, stroke=d.radial([("#FFFFFF", 0), ("#FFFFFF", 0.05, 0.35), ("#FFFFFF", 0.7, 0.8)]), stroke_width=1.1,
               clip_path=d.define(f'<clipPath id="ID"><path d="{clip}"/></clipPath>'))

    wall = smooth([(-84, 20, 1), (0, 74, 90), (84, 20, 1), (70, 66, 30), (0, 96, 60), (-70, 66, 30)])
    for name, shape, fill in (("wall", wall, 0.4), ("dome", smooth(blob(0, 0, 82)), 0.1), ("hex", smooth(ring(6, 90, 30), 8), 0.1)):
        d = Drawing(200)
        d.path(shape, stroke="#FFFFFF", stroke_width=7, filter=d.blur(3.5), opacity=0.6)
        d.path(shape, d.radial([("#FFFFFF", fill), ("#FFFFFF", fill, 0.65), ("#FFFFFF", 0.42)]))
        cells(d, shape)
        d.path(shape, stroke="#FFFFFF", stroke_width=2.4, stroke_linejoin="round")
        d.write(f"specials/shield_{name}")


def signs():
    d = Drawing(200)  # how far a blast reaches
    d.circle(0, 0, 96, d.radial([("#FFFFFF", 0.05), ("#FFFFFF", 0.1, 0.7), ("#FFFFFF", 0.35)]), stroke="#FFFFFF", stroke_width=2.4)
    for a in range(0, 360, 45):
        d.path(turned([(-6, -93, 0), (6, -93, 0), (0, -81, 0)], a), "#FFFFFF")
    d.write("specials/reach")

    d = Drawing(60, 60)  # repeats along the way of a rush
    d.path([(-24, 14, 1), (0, -8, 1), (24, 14, 1), (24, 2, 1), (0, -20, 1), (-24, 2, 1)], "#FFFFFF")
    d.write("specials/chevron")

    d = Drawing(32)
    d.lamp(cross(0, 0, 11, 3.6), "#FFFFFF", 2)
    d.write("specials/plus")


def acid():
    """A drop has the dark rim and the white core of all enemy bullets."""
    d = Drawing(36, 46)
    drop = smooth([(0, 21, 1), (13, -4, 14), (9, -18, 12), (-9, -18, 12), (-13, -4, 14)])
    d.path(drop, "#C8FF2A", filter=d.blur(2), opacity=0.7)
    d.path(drop, d.radial(["#F6FF9A", "#D4F020", "#FF9A2A"]), stroke="#2A0618", stroke_width=2.4)
    d.circle(0, -6, 5.5, "#FFFFFF")
    d.write("specials/acid_drop")

    d = Drawing(120)
    puddle = smooth([(x * (1 + 0.1 * math.sin(i * 2.3)), y * (1 + 0.1 * math.sin(i * 2.3)), 30) for i, (x, y) in enumerate(ring(7, 54, 10, 44))])
    d.path(puddle, "#B8F020", filter=d.blur(3), opacity=0.5)
    d.path(puddle, d.radial([("#3E6A0A", 0.75), ("#7AB814", 0.7, 0.7), ("#D4F020", 0.9)]), stroke="#F0FF8A", stroke_width=1.8)
    for x, y, r in ((-16, -12, 7), (14, 8, 9), (-8, 22, 4), (18, -22, 4)):
        d.circle(x, y, r, "none", stroke="#F0FF8A", stroke_width=1.4, opacity=0.7)
    d.write("specials/acid_puddle")


def main():
    for name, (tone, parts) in (OLDER | NEWER | OFFSPRING).items():
        creature(name, tone, parts)
    shields()
    signs()
    acid()


if __name__ == "__main__":
    main()
