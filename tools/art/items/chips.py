#!/usr/bin/env python3
"""Icons of the ship's chips: a board of its own outline, golden pins, and a sign of light."""
from item_pen import *
from pen import mirrored, ring


def pins(x, y, turn, count=3, length=14):
    """A row of pins about a point; turn 0 is a level row."""
    return ("at", x, y, turn, 1, [("tone", GOLD), *[("plate", box((i - (count - 1) / 2) * 10, 0, 5.5, length, 1), 0.1) for i in range(count)]])


def board(outline, inset=0.72, y=0, light=0.0):
    return [("plate", outline, light), ("panel", moved(outline, 0, y, inset))]


CROSS = sharp([(-4, -13), (4, -13), (4, -4), (13, -4), (13, 4), (4, 4), (4, 13), (-4, 13), (-4, 4), (-13, 4), (-13, -4), (-4, -4)])
SHIELD = mirrored([(0, -32), (26, -26), (26, 8, 14), (0, 38)])
DROP = "M0 -14Q10 0 10 5A10 10 0 0 1 -10 5Q-10 0 0 -14Z"

CHIPS = {
    "LifeChip": (lit(RED, "#8BFFB0"), [
        pins(22, 21, -45), pins(-22, 21, 45), ("plate", "M0 -20C12 -46 42 -34 39 -8Q36 12 0 40Q-36 12 -39 -8C-42 -34 -12 -46 0 -20Z"), ("panel", box(0, 0, 34, 32, 6)), ("lamp", CROSS)]),
    "GuardChip": (BLUE, [
        ("around", 4, 0, [pins(0, -34, 0, 4)]), *board(box(0, 0, 60, 60, 6)), ("lamp", moved(SHIELD, 0, -1, 0.48))]),
    "RageChip": (lit(FIRE, "#FF4A3C"), [
        pins(0, 36, 0, 4), ("plate", sharp([(-28, 32), (-34, -4), (-30, -30), (-17, -16), (-8, -44), (6, -22), (20, -38), (23, -14), (35, -22), (28, 32)]), -0.1), ("panel", box(0, 9, 44, 32, 4)),
        ("both", ("lamp", sharp([(2, 9), (18, -2), (16, 10)]))), ("beam", "M-11 20L-5 16L0 20L5 16L11 20", 2.2)]),
    "VampiricChip": (lit(BLOOD, "#FF3B5E"), [
        ("both", ("at", 0, 0, 0, 1, [("tone", DARK), ("plate", "M14 -16L38 -32Q48 -10 42 10Q36 0 30 12Q24 4 16 16Z", 0.1), ("tone", PEARL), ("plate", sharp([(5, 18), (17, 18), (10, 42)]))])),
        pins(0, -25, 0), *board(box(0, 0, 42, 44, 6), light=0.2), ("lamp", DROP)]),
    "ProtectionChip": (lit(TEAL, "#B8FFF4"), [
        ("tone", STEEL), ("pipe", "M-16 -6V-22A16 16 0 0 1 16 -22V-6", 9), ("tone", lit(TEAL, "#B8FFF4")), pins(-33, 15, 90), pins(33, 15, 90), ("plate", box(0, 15, 60, 48, 7)), ("panel", box(0, 15, 42, 34, 4)),
        ("lamp", "M-3 14A7 7 0 1 1 3 14L6 28H-6Z")]),
    "PowerChip": (lit(COPPER, "#FFE94D"), [
        ("around", 4, 45, [pins(0, -31, 0, 2)]), *board(ring(4, 43), 0.74), ("lamp", BOLT)]),
    "LuckyChip": (lit(GREEN, "#FFE96B"), [
        pins(0, 36, 0, 1, 18), ("at", 0, -3, 0, 1, [("around", 4, 45, [("plate", "M0 0Q-24 -20 -17 -35Q-9 -45 0 -36Q9 -45 17 -35Q24 -20 0 0Z"), ("beam", "M0 -16V-27", 2)]), ("panel", box(0, 0, 28, 28, 5)), ("lamp", ring(5, 11, 0, 5))])]),
    "ForceChip": (lit(STEEL, "#FF9A3C"), [
        pins(0, 37, 0, 4), ("plate", mirrored([(0, -44), (40, -2), (23, -2), (23, 33), (0, 33)])), ("hpanel", [(0, -29), (16, -11), (15, 27), (0, 27)]),
        *[("beam", [(-10, y + 8), (0, y), (10, y + 8)], 4) for y in (-14, -1, 12)]]),
    "CriticalChip": (lit(RED, "#FFFFFF"), [
        ("around", 4, 0, [pins(0, -35, 0, 1, 19)]), ("disc", 0, 0, 31), ("panel", ring(16, 23)), ("tone", lit(RED, "#FF6A5A")), ("beam", circle(0, 0, 13), 2.6), ("around", 4, 0, [("beam", "M0 -9V-20", 2.6)]), ("core", 0, 0, 3)]),
    "ChampionChip": (lit(GOLD, "#FF4F6E"), [
        pins(0, 35, 0, 6), ("plate", moved(CROWN, 0, 6, 3), 0.05), *[("orb", x, y, 5) for x, y in ((0, -32), (-40, -21), (40, -21))], ("panel", box(0, 15, 56, 20, 3)), ("gem", moved(ring(4, 13), 0, 12)), ("both", ("core", 20, 15, 2.5))]),
    "ChaosChip": (lit(VIOLET, "#FF5AE0"), [
        ("around", 4, 12, [pins(-8, -27, 0, 2), ("plate", sharp([(2, -22), (30, -34), (22, 0)]), -0.2)]), ("at", 0, 0, 12, 1, board(box(0, 0, 48, 48, 3), 0.78)), ("beam", "M0 0Q5 -2 4 3Q0 9 -6 3Q-10 -7 0 -10Q13 -10 13 3Q10 14 -2 14", 2.8)]),
    "DemoniteChip": (lit(BLOOD, "#FF7A2E"), [
        pins(21, 21, -58, 2), pins(-21, 21, 58, 2), ("both", ("at", 2, -2, 0, 1, [("tone", DARK), ("plate", HORN, 0.2)])), *board(mirrored([(0, -20), (30, -20), (29, 0), (0, 43)]), 0.7, 0, 0.2),
        ("beam", [(-12, -9), (-10, 3), (10, 3), (12, -9)], 3), ("beam", [(0, -10), (0, 19)], 3)]),
    "RogueChip": (lit(DARK, "#7CFFB2"), [
        ("at", 0, 0, 30, 1, [pins(0, 36, 0), ("plate", [(-21, -40), (8, -40), (21, -26), (21, -8), (16, -6), (16, 2), (21, 4), (21, 33), (-21, 33)], 0.25), ("panel", box(-2, -1, 27, 54, 3)),
                             ("lamp", sharp([(-2, -25), (3, -16), (2, 6), (8, 6), (8, 10), (0, 10), (0, 21), (-4, 21), (-4, 10), (-12, 10), (-12, 6), (-6, 6), (-7, -16)]))])]),
    "MegaChip": (lit(GREEN, "#6FF3FF"), [
        pins(-21, 23, 0, 4), pins(26, 23, 0, 3), ("plate", [(-44, -22), (44, -22), (44, -6), (40, -3), (44, 0), (44, 20), (-44, 20), (-44, 0), (-40, -3), (-44, -6)], -0.3),
        *[row for x in (-25, 0, 25) for row in (("panel", box(x, -1, 20, 28)), ("lamp", box(x, -1, 10, 17, 1)))]]),
    "SolarChip": (lit(FIRE, "#FFE14D"), [
        ("around", 12, 15, [pins(0, -35, 0, 1, 16)]), *board(ring(6, 35, 30), 0.76), ("around", 8, 0, [("beam", "M0 -14V-18", 2.6)]), ("orb", 0, 0, 10)]),
    "InfinityChip": (lit(PEARL, "#B06BFF"), [
        *[pins(x, y, 0, 2) for x in (-22, 22) for y in (-25, 25)], ("plate", "M0 -12C16 -32 44 -24 44 0C44 24 16 32 0 12C-16 32 -44 24 -44 0C-44 -24 -16 -32 0 -12Z"),
        ("both", ("panel", moved(ring(12, 17), 22, 0))), ("panel", box(0, 0, 20, 11)), ("beam", "M0 0C12 -16 33 -14 33 0C33 14 12 16 0 0C-12 -16 -33 -14 -33 0C-33 14 -12 16 0 0Z", 4.5)]),
    "WinterWyvernChip": (ICE, [
        ("around", 6, 30, [pins(0, -27, 0, 1)]), ("around", 6, 0, [("tone", lit(ICE, "#8FDDFF")), ("gem", [(0, -45), (8, -32), (0, -18), (-8, -32)])]), ("tone", lit(BLUE, "#D8FBFF")), *board(ring(6, 28), 0.78), ("at", 0, 0, 0, 1.35, [SNOWFLAKE])]),
}

if __name__ == "__main__":
    write_icons(CHIPS)
