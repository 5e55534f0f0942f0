#!/usr/bin/env python3
"""Icons of the ship's core energies: a light, and what holds it."""
from item_pen import *
from pen import ring

LEAF = "M0 0Q-15 -14 0 -36Q15 -14 0 0Z"

ENERGIES = {
    "BlueEnergy": (lit(STEEL, "#3FA0FF"), [
        ("plate", box(0, -37, 14, 9)), ("panel", box(0, 2, 36, 56)), *[("lamp", box(0, y, 27, 10, 2)) for y in (-12, 2, 16)],
        ("plate", box(0, -27, 44, 13, 4), 0.1), ("plate", box(0, 33, 44, 15, 4))]),
    "YellowEnergy": (lit(IRON, "#FFD92E"), [
        ("plate", [(0, -42, 6), (44, 32, 6), (-44, 32, 6)]), ("panel", [(0, -26), (31, 25), (-31, 25)]), ("orb", 0, 7, 17)]),
    "GreenEnergy": (lit(STEEL, "#4FEA6A"), [
        ("around", 3, 0, [("plate", [(-6, -16), (-6, -28), (-14, -32), (-12, -42), (12, -42), (14, -32), (6, -28), (6, -16)]), ("lamp", box(0, -37, 14, 3, 1))]), ("orb", 0, 0, 21), ("hoop", 22, 4)]),
    "OceanEnergy": (lit(BLUE, "#35D6F0"), [
        ("plate", "M-40 14Q-40 -34 6 -38Q30 -38 39 -18Q22 -28 8 -20Q-12 -6 0 14Q16 28 42 12Q34 40 0 40Q-34 40 -40 14Z", 0.1),
        ("beam", "M-30 10Q-29 -22 0 -29M-20 26Q0 36 20 29", 2.4), ("orb", 14, -1, 15)]),
    "LightEnergy": (lit(PEARL, "#FFF0A0"), [
        ("tone", GOLD), ("plate", sharp(ring(4, 31, 45, 12))), ("tone", lit(PEARL, "#FFE98A")), ("gem", ring(4, 45, 0, 14)), ("orb", 0, 0, 12)]),
    "PlantEnergy": (lit(GREEN, "#FF8BC8"), [
        ("pipe", "M0 8Q-4 28 4 41", 7), *[("at", 0, y, turn, size, [("plate", LEAF, light), ("groove", [(0, -4), (0, -28)])])
                                          for y, turn, size, light in ((24, 78, 1.15, -0.15), (24, -78, 1.15, -0.15), (4, 42, 1.25, 0.1), (4, -42, 1.25, 0.1), (-6, 0, 1, 0.2))], ("orb", 0, -2, 15)]),
    "SkyEnergy": (lit(PEARL, "#55C4FF"), [
        ("orb", 4, -14, 24), ("plate", "M-28 30A14 14 0 0 1 -28 2A17 17 0 0 1 3 -1A13 13 0 0 1 25 6A12 12 0 1 1 30 30Z", 0.3), ("beam", "M-24 19H6Q14 18 11 12M14 23H28", 2.4)]),
    "ThunderEnergy": (lit(VIOLET, "#FFE94D"), [
        ("disc", 0, 0, 27, -0.6), ("hoop", 27, 6), ("tone", GOLD), ("plate", moved(BOLT, 0, 0, 2.2), 0.3), ("core", 0, -2, 4)]),
    "PoisonEnergy": (lit(VIOLET, "#A6F52E"), [
        ("plate", [(-8, -30), (8, -30), (8, -10), (34, 32, 8), (28, 40), (-28, 40), (-34, 32, 8), (-8, -10)], -0.2), ("lamp", [(-13, 6), (0, 10), (14, 7), (28, 32, 5), (24, 35), (-24, 35), (-28, 32, 5)]),
        ("both", ("panel", [(3, 20), (12, 16), (11, 25), (4, 25)])), ("tone", lit(IRON, "#A6F52E")), ("plate", box(0, -33, 26, 9, 3)), ("orb", 24, -16, 6), ("orb", 32, -30, 4), ("orb", -22, -12, 4)]),
    "ChampionEnergy": (lit(GOLD, "#FF4F6E"), [
        ("both", ("pipe", "M22 -8Q44 -14 37 4Q32 14 16 16", 6)), ("orb", 0, -18, 20), ("hull", [(0, -8), (10, -4), (27, -16, 1), (22, 12, 10), (5, 22), (5, 30), (19, 35), (19, 41), (0, 41)]), ("gem", moved(ring(4, 7), 0, 7))]),
    "ChaosEnergy": (lit(VIOLET, "#FF5AE0"), [
        ("around", 5, 0, [("plate", "M-12 -10Q-16 -40 22 -39Q2 -30 10 -12Z")]), ("orb", 0, 0, 19), ("tone", DARK), ("disc", 0, 0, 9, -1)]),
    "DemoniteEnergy": (lit(BLOOD, "#FF6A2E"), [
        ("both", ("at", 0, 0, 0, 1, [("tone", DARK), ("plate", HORN, 0.2)])), ("hull", [(0, -18), (22, -14), (28, 8), (19, 24), (16, 36, 1), (9, 28), (0, 44, 1)], 0.15), ("orb", 0, 6, 17), ("panel", sharp([(0, -8), (4, 6), (0, 20), (-4, 6)]))]),
    "RedEnergy": (lit(IRON, "#FF3B4E"), [
        ("gem", [(0, -44), (18, -20), (16, 14), (0, 28), (-16, 14), (-18, -20)]), ("hull", [(0, 24), (12, 18), (22, 0, 1), (25, 22), (10, 34), (10, 41), (0, 41)])]),
    "LavaEnergy": (lit(DARK, "#FF7A1F"), [
        ("tone", FIRE), ("plate", "M-16 2Q-28 -16 -16 -30Q-14 -20 -8 -20Q-10 -34 4 -44Q4 -30 12 -24Q18 -26 19 -33Q30 -14 16 2Z", 0.15), ("tone", lit(IRON, "#FF7A1F")),
        ("plate", [(-18, -6), (-7, -1), (5, -5), (18, -6), (26, 14), (43, 38), (-43, 38), (-28, 16)], -0.55), ("beam", "M-8 0L-13 14L-8 22L-16 34M6 -3L9 12L20 22L18 33M9 12L2 28", 3.2)]),
    "MeteoriteEnergy": (lit(IRON, "#6FF3FF"), [
        ("tone", lit(BLUE, "#6FF3FF")), ("plate", sharp([(-30, -4), (2, -34), (0, -22), (42, -42), (22, -2), (36, -4), (6, 30)]), 0.25), ("beam", "M4 -6L28 -28", 4),
        ("tone", lit(IRON, "#6FF3FF")), ("plate", moved([(-8, -26), (14, -22), (26, -4), (21, 17), (2, 27), (-20, 19), (-27, -4)], -14, 14), -0.2), ("eye", -20, 6, 4), ("eye", -4, 20, 3), ("eye", -21, 25, 2)]),
    "SolarEnergy": (lit(FIRE, "#FFB21F"), [
        ("around", 10, 0, [("plate", "M-7 -22Q-8 -34 3 -44Q1 -34 8 -22Z", 0.1)]), ("orb", 0, 0, 24), ("tone", GOLD), ("hoop", 24, 3)]),
    "WinterWyvernCoreEnergy": (lit(ICE, "#4F9BFF"), [
        ("both", ("at", 0, 0, 0, 1, [("tone", BLUE), ("plate", WYVERN_WING), ("groove", [(27, -33), (29, 12)])])), ("gem", [(0, 18), (8, 28), (0, 44), (-8, 28)]),
        ("orb", 0, 4, 20), ("tone", ICE), ("at", 0, 4, 0, 1.25, [SNOWFLAKE]), ("both", ("plate", sharp([(6, 28), (22, 4), (21, 24)]), 0.3))]),
}

if __name__ == "__main__":
    write_icons(ENERGIES)
