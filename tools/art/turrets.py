#!/usr/bin/env python3
"""Turrets with their meteorites and bullets, the beetle container, and the basic family: creatures as in specials.py."""
import math
import random

from bullets import ORANGE, RED, enemy, oval
from pen import AMBER, MAGENTA, Drawing, Tone, mirrored, ring, smooth
from specials import BRONZE, CRIMSON, DUSK, LEAF, PLUM, RUST, SOOT, STEEL, blob, creature, turned

VOLT = Tone("#D8C8FF", "#5A3CC0", "#150A3C", "#FFF06A")
CHESTNUT = Tone("#FFD0A0", "#A0541C", "#2E1406", "#FF6A3A")
HONEY = Tone("#FFF0A0", "#E0A01C", "#4A2C04", "#FF5A2A")
EMBER = Tone(AMBER.light, "#D0601A", AMBER.deep, "#FFE14D")


def limb(*joints, thick=4):
    """A leg through its joints, ending in a point."""
    sides = ([], [])
    for i, (x, y) in enumerate(joints[:-1]):
        (x0, y0), (x1, y1) = joints[max(i - 1, 0)], joints[i + 1]
        length = math.hypot(x1 - x0, y1 - y0)
        for side, points in zip((1, -1), sides):
            points.append((x + side * thick * (y1 - y0) / length, y - side * thick * (x1 - x0) / length, 2))
    return sides[0] + [(*joints[-1], 0.6)] + sides[1][::-1]


def leg(name, *joints, thick=4):
    return (name, joints[0], "both", [("plate", limb(*joints, thick=thick), -0.15), ("core", *joints[1], 2.2)])


# Turrets have a second coat for the harder difficulties.
TURRETS = {
    "spider": (VOLT, CRIMSON, [
        leg("hind", (12, -12), (36, -46), (50, -66)), leg("flank", (14, -4), (52, -26), (70, -4)),
        leg("side", (14, 4), (50, 6), (64, 38)), leg("fore", (10, 12), (34, 30), (32, 66)),
        ("coil", (0, -10), "one", [("hull", [(0, -56, 12), (19, -46, 14), (24, -26, 12), (12, -6), (0, -4)], 0.05),
                                   ("lamp", [(5, -48, .5), (-9, -27, .5), (-1, -27, .5), (-5, -11, .5), (9, -33, .5), (1, -33, .5)])]),
        ("fang", (7, 22), "both", [("plate", [(3, 20), (14, 20), (15, 34, 4), (5, 47, 1), (8, 32, 3)], 0.3)]),
        ("body", (0, 8), "one", [("hull", [(0, -10), (15, -7), (21, 8), (13, 25), (0, 28)], 0.2), ("eye", 0, 8, 6),
                                 ("core", 11, 18, 2), ("core", -11, 18, 2)])]),
    "maybug": (CHESTNUT, PLUM, [
        leg("hind", (20, -16), (50, -24), (62, -48)), leg("fore", (18, 12), (48, 12), (62, 30)),
        ("belly", (0, 0), "one", [("hull", [(0, -64, 1), (10, -48), (25, -34, 10), (26, 4), (0, 10)], -0.45),
                                  *[("lamp", [(-w, y, 1), (w, y, 1), (w, y + 4, 1), (-w, y + 4, 1)]) for y, w in ((-38, 13), (-26, 18), (-14, 18))]]),
        ("case", (8, 6), "both", [("plate", [(1, 8), (31, 8, 6), (39, -20, 20), (26, -48, 14), (3, -54, 2)], 0.15),
                                  ("groove", [(12, 2), (12, -44)]), ("groove", [(23, 2), (26, -20), (21, -39)])]),
        ("fan", (10, 34), "both", [("plate", limb((8, 32), (22, 42), (30, 44), thick=2), -0.1),
                                   *[("lamp", [(24 + x, 42 + y, 2) for x, y in turned([(0, 0), (-3.4, 19), (3.4, 19)], a)]) for a in (-85, -50, -15)]]),
        ("body", (0, 18), "one", [("barrel", 0, 30, 13, -22), ("hull", [(0, 2), (27, 5), (25, 22, 6), (13, 28), (12, 38), (0, 40)], 0.25),
                                  ("eye", 0, 17, 6)])]),
    "bee": (HONEY, RUST, [
        ("wing", (14, -22), "both", [("plate", [(12, -26), (40, -58, 14), (68, -58, 8), (58, -30, 16), (16, -16)], 0.55),
                                     ("groove", [(20, -24), (58, -50)])]),
        ("winglet", (14, -14), "both", [("plate", [(12, -18), (50, -22, 10), (60, -6, 6), (38, 2, 10), (14, -8)], 0.3),
                                        ("groove", [(20, -13), (50, -10)])]),
        ("gun", (0, -8), "one", [("barrel", 0, 34, 13, -32), ("hull", [(0, -10), (15, -6, 8), (25, 14, 14), (20, 36, 10), (9, 46), (0, 46)], 0.1),
                                 ("hpanel", [(0, 8), (22, 8), (23, 16), (0, 17)]), ("hpanel", [(0, 26), (21, 25), (18, 33), (0, 35)])]),
        ("body", (0, -20), "one", [*[("plate", limb((s * 5, -46), (s * 11, -60), (s * 22, -66), thick=1.8), -0.2) for s in (1, -1)],
                                   ("hull", [(0, -52, 6), (13, -47, 6), (12, -36), (21, -28, 8), (19, -8, 8), (0, -1)], -0.05),
                                   ("eye", 0, -20, 6.5), ("core", 7, -43, 2.4), ("core", -7, -43, 2.4)])]),
}

# What it holds shines through its back. Its three coats are those of the enemies' families.
CONTAINER = [
    leg("hind", (30, -26), (56, -34), (66, -58), thick=4.5), leg("fore", (30, 8), (58, 10), (68, 34), thick=4.5),
    ("cargo", (0, -16), "one", [("hull", [(0, -60, 20), (34, -48, 20), (40, -8, 14), (26, 16), (0, 18)], -0.6),
                                *[("lamp", blob(x, y, 7.5)) for x, y in ((0, -44), (0, -24), (0, -4), (-19, -34), (19, -34), (-19, -13), (19, -13))]]),
    ("case", (22, 12), "both", [("plate", [(9, 16), (38, 14, 6), (51, -18, 24), (38, -54, 14), (12, -64, 1), (29, -42, 12), (30, -10, 12)], 0.15),
                                ("groove", [(31, -6), (46, -4)]), ("groove", [(33, -34), (44, -36)])]),
    ("jaw", (13, 36), "both", [("plate", [(8, 34), (21, 32), (31, 50, 8), (12, 70, 1), (20, 53, 2), (13, 50, 1), (17, 45, 2)], 0.35)]),
    ("body", (0, 24), "one", [("hull", [(0, 8), (31, 10), (30, 27, 6), (16, 40), (0, 43)], 0.2), ("eye", 0, 25, 6)])]

BASIC = {
    "picket": (STEEL, [
        ("vane", (12, -14), "both", [("plate", [(10, -26), (46, -44, 1), (50, -14), (34, 4, 1), (32, -10), (10, -4)], -0.1),
                                     ("lamp", [(40, -33, .5), (44, -35, .5), (45, -16, .5), (40, -10, .5)])]),
        ("gun", (0, 0), "one", [("barrel", 0, 8, 12, -48), ("hull", [(0, 22), (11, 22), (11, 32), (0, 32)], 0.1)]),
        ("body", (0, -12), "one", [("hull", [(0, -42), (12, -42), (18, -26), (18, 4), (9, 14), (0, 14)], 0.15), ("eye", 0, -14, 6)])]),
    "imp": (DUSK, [
        ("tail", (0, -14), "one", [("plate", limb((0, -12), (7, -30), (-3, -42), (2, -52), thick=2.6), -0.3),
                                   ("lamp", [(2, -60, .5), (10, -46, .5), (-6, -47, .5)])]),
        ("wing", (12, -4), "both", [("plate", [(10, -12), (34, -34, 1), (60, -8, 1), (46, -8, 4), (44, 12, 1), (32, 2, 4), (22, 16, 1), (10, 6)], -0.2),
                                    ("groove", [(34, -28), (43, 4)]), ("groove", [(33, -28), (23, 8)])]),
        ("body", (0, 4), "one", [("barrel", 0, 16, 9, -14), ("hull", [(0, -18, 8), (16, -12, 8), (20, 10), (21, 40, 1), (10, 22), (0, 22)], 0.2),
                                 ("eye", 0, 2, 6)])]),
    "flea": (EMBER, [
        leg("spring", (14, -6), (40, -50), (50, -6), (60, 22), thick=6), leg("fore", (10, 18), (28, 28), (24, 50), thick=3),
        ("body", (0, 0), "one", [("hull", [(0, -40, 10), (17, -28, 14), (23, 0, 14), (14, 26, 6), (4, 34), (0, 52, 1)], 0.15),
                                 ("hgroove", [(0, -26), (14, -22)]), ("hgroove", [(0, -14), (19, -10)]), ("eye", 0, 10, 6)])]),
    "howitzer": (RUST, [
        ("brace", (20, -14), "both", [("plate", [(18, -24), (50, -48), (58, -38), (28, -6)], -0.35), ("plate", blob(53, -43, 9), 0)]),
        ("gun", (0, 0), "one", [*[("barrel", x, 10, 13, -length) for x, length in ((-19, 32), (19, 32), (0, 46))]]),
        ("body", (0, -6), "one", [("hull", [(0, -38), (20, -38), (36, -20), (36, 12), (28, 20), (0, 20)], 0.1),
                                  ("hpanel", [(0, -31), (16, -31), (21, -25), (0, -25)]), ("eye", 0, -6, 7), ("core", 25, 3, 2.6), ("core", -25, 3, 2.6)])]),
    "trident": (SOOT, [
        ("tine", (10, -8), "both", [("plate", [(8, -16), (40, -22, 8), (50, 8), (52, 52, 1), (36, 16), (32, -2, 4), (8, 2)], -0.05),
                                    ("lamp", [(41, 10, .5), (46, 8, .5), (49, 36, .5)])]),
        ("spear", (0, 0), "one", [("hull", [(0, 0), (6, 0), (6, 26), (13, 30), (0, 64, 1)], 0.05), ("hlamp", [(0, 28, .5), (4, 33, .5), (0, 50, .5)])]),
        ("body", (0, -14), "one", [("hull", [(0, -58, 1), (9, -46), (6, -36), (18, -26), (18, -2), (8, 8), (0, 8)], 0.2), ("eye", 0, -13, 6.5)])]),
    "barge": (BRONZE, [
        ("engine", (46, -20), "both", [("plate", [(40, -36), (66, -30), (70, -8), (44, -4)], -0.3), ("lamp", [(63, -26, .5), (66, -25, .5), (68, -12, .5), (65, -12, .5)])]),
        ("body", (0, -10), "one", [*[("barrel", x, 4, 9, -20) for x in (-32, -11, 11, 32)],
                                   ("hull", [(0, -42), (20, -42), (26, -30), (52, -28), (52, 4), (44, 10), (0, 10)], 0.1),
                                   *[("panel", [(x - 8, -21), (x + 8, -21), (x + 8, -1), (x - 8, -1)]) for x in (-34, 34)], ("eye", 0, -18, 7)]),
        ("gate", (54, 12), "both", [("plate", [(1, 22), (50, 14), (58, 4), (62, 22), (48, 34), (1, 42)], 0.3),
                                    ("lamp", [(7, 29, .5), (46, 22, .5), (46, 26, .5), (7, 33, .5)])])]),
    "hornet": (CRIMSON, [
        ("wing", (8, -2), "both", [("plate", [(6, -8), (50, -52, 1), (44, -20, 8), (10, 10)], 0.3), ("lamp", [(22, -14, .5), (44, -40, .5), (37, -21, .5)])]),
        ("blade", (8, 8), "both", [("plate", [(6, 4), (48, -6, 1), (30, 14, 6), (8, 18)], -0.2)]),
        ("body", (0, 0), "one", [("hull", [(0, -46, 2), (11, -32, 8), (6, -12), (14, 2, 4), (13, 20, 4), (4, 30), (0, 64, 1)], 0.1),
                                 ("hpanel", [(0, -32), (9, -31), (8, -25), (0, -25)]), ("eye", 0, 10, 5.5)])]),
}


def meteorites():
    """Dull and dark, so that nobody takes one for a target; a faint ring marks where a turret lands."""
    rocks = [(9, 1.0, "#6A6488"), (7, 0.82, "#7A6470"), (11, 0.92, "#56688A"), (6, 1.0, "#6E6A70"), (8, 0.76, "#5E5A94")]
    for number, (corners, flat, color) in enumerate(rocks):
        chance = random.Random(number)
        shape = [(x * (grown := chance.uniform(0.86, 1.08)), y * grown * flat, 12) for x, y in ring(corners, 98, number * 17)]
        d = Drawing(230)
        outline = smooth(shape)
        d.path(outline, d.radial([color, ("#2E2A48", 1, 0.6), "#14122A"], 0.4, 0.25, 0.8))
        inside = d.define(f'<clipPath id="ID"><path d="{outline}"/></clipPath>')
        for (x, y, _), (nx, ny, _) in zip(shape, shape[1:] + shape[:1]):  # facets, lit from above
            d.path([(x, y, 0), (nx, ny, 0), (nx * 0.68, ny * 0.68 - 4, 0), (x * 0.68, y * 0.68 - 4, 0)], "#FFFFFF" if y + ny < 0 else "#000000",
                   opacity=round(0.04 + abs(y + ny) / 1100 + chance.random() * 0.05, 2), clip_path=inside)
        for i in range(6):
            angle, far, r = i * 1.05 + chance.random() * 0.6, chance.uniform(48, 72), chance.uniform(6, 13)
            x, y = far * math.cos(angle), far * math.sin(angle) * flat
            d.circle(x, y, r, d.linear([("#0C0A1E", 0.8), ("#2E2A48", 0.5)]), stroke=d.linear([("#000000", 0.3), ("#C8C0F0", 0.45)]),
                     stroke_width=1.6, clip_path=inside)
        d.circle(0, 0, 32, "#0C0A1E", opacity=0.35)
        d.circle(0, 0, 32, "none", stroke="#FFB060", stroke_width=2.2, stroke_dasharray="15 10", opacity=0.55)
        d.path(outline, stroke=d.linear([("#C8C0F0", 0.75), ("#4A4470", 0.5)]), stroke_width=2, stroke_linejoin="round")
        d.write(f"specials/meteorites/{number}")


def bullets():
    enemy("ball_lightning", (36, 36), ORANGE, ring(7, 16, 0, 8), oval(10, 10))
    for stage, (color, inner, core) in enumerate([(ORANGE, 15.5, 11), (ORANGE, 13, 17), (RED, 10.5, 22)]):
        enemy(f"comb_{stage}", (44, 44), color, ring(6, 18 + stage, 0, inner), ring(6, core / 2), 3)
    beetle = [(0, -19, 10), (12, -15, 8), (15, -8), (23, -13, 1), (16, -2), (16, 3), (24, 6, 1), (14, 9), (9, 14), (11, 25, 1), (3, 18), (0, 18)]
    enemy("beetle", (60, 60), RED, mirrored(beetle), oval(15, 20), 3.6)


def main():
    for name, (tone, hard, parts) in TURRETS.items():
        creature(name, tone, parts)
        creature(f"{name}_hard", hard, parts)
    for name, tone in (("scarab", Tone(MAGENTA.light, MAGENTA.body, MAGENTA.deep, "#FFD0E8")), ("scarab_amber", EMBER), ("scarab_green", LEAF)):
        creature(name, tone, CONTAINER)
    for name, (tone, parts) in BASIC.items():
        creature(name, tone, parts)
    meteorites()
    bullets()


if __name__ == "__main__":
    main()
