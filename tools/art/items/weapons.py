#!/usr/bin/env python3
"""Icons of the ship's weapons. Cannons, rockets and guns are drawn pointing up and then turned; bombs stand."""
from item_pen import *
from pen import ring


def exhaust(y, width, length, tone=FIRE):
    return ("at", 0, y, 0, 1, [("tone", tone), ("plate", f"M{-width} 0Q{-width * 1.2} {length * .45} 0 {length}Q{width * 1.2} {length * .45} {width} 0Z", 0.3)])


CANNONS = {
    "ThunderCannon": (lit(BLUE, "#FFE94D"), [
        ("tone", STEEL), ("plate", box(0, -12, 13, 50), -0.1), *[("at", 0, y, 0, 1, [("tone", COPPER), ("plate", box(0, 0, w, 6, 3))]) for y, w in ((-27, 22), (-17, 27), (-7, 32))],
        ("tone", lit(BLUE, "#FFE94D")), ("disc", 0, 21, 21), ("disc", 0, 21, 14, -0.8), ("lamp", moved(BOLT, 0, 21, 0.6)), ("orb", 0, -41, 8)]),
    "BattleCannon": (OLIVE, [
        ("both", ("at", 9, 0, 0, 1, [("tone", IRON), ("plate", box(0, -16, 9, 52)), ("plate", box(0, -40, 14, 11), 0.2)])),
        ("hull", [(0, -6), (19, -6), (26, 6), (26, 28), (16, 38), (0, 38)]), ("hpanel", [(0, 4), (12, 4), (15, 22), (0, 27)]),
        ("both", ("lamp", box(21, 17, 3, 16, 1))), ("lamp", moved(ring(5, 8, 0, 3.5), 0, 15))]),
    "TopazCannon": (lit(COPPER, "#FFC933"), [
        ("both", ("plate", sharp([(8, 8), (13, -16), (11, -46), (23, -20), (22, 10), (14, 24)]))), ("gem", [(0, -48), (9, -24), (6, 6), (-6, 6), (-9, -24)]),
        ("hull", [(0, 0), (15, 4), (17, 20), (8, 34), (0, 48)], 0.15), ("gem", moved(ring(6, 9), 0, 18))]),
    "ChampionCannon": (lit(GOLD, "#FF4F6E"), [
        ("both", ("at", 2, 16, 18, 0.8, [("tone", PEARL), ("plate", FEATHERS)])), ("hull", [(0, -32), (8, -32), (12, 14), (16, 26), (9, 42), (0, 44)]),
        ("plate", moved(CROWN, 0, -37, 1.1), 0.25), ("lamp", box(0, -10, 4, 30, 1)), ("gem", moved(ring(4, 11), 0, 24))]),
}
ROCKETS = {
    "FireRocket": (RED, [
        exhaust(26, 8, 28), ("both", ("plate", [(9, 4), (22, 18), (23, 34, 1), (9, 25)])), ("tone", PEARL), ("hull", [(0, -30), (11, -26), (13, 0, 12), (10, 28), (0, 28)]),
        ("tone", RED), ("plate", "M0 -52Q12 -38 11.5 -22H-11.5Q-12 -38 0 -52Z"), ("eye", 0, -5, 4), ("plate", box(0, 21, 4, 20))]),
    "FrozenRocket": (lit(BLUE, "#A8ECFF"), [
        ("both", ("gem", [(6, 18), (14, 10), (30, 34), (12, 30)])), ("gem", [(0, 26), (6, 34), (0, 52), (-6, 34)]), ("hull", [(0, -16), (9, -16), (9, 32), (0, 32)]),
        ("both", ("gem", [(4, -10), (9, -22), (23, -32), (17, -12)])), ("gem", [(0, -54), (11, -26), (0, -8), (-11, -26)]), ("at", 0, 12, 0, 0.7, [SNOWFLAKE])]),
    "ReaperRocket": (lit(DARK, "#7CFF8A"), [
        exhaust(30, 6, 22, GREEN), ("both", ("at", 0, 0, 0, 1, [("tone", STEEL), ("plate", "M6 -12Q40 -6 30 36Q27 8 6 6Z")])), ("hull", [(0, -24), (8, -22), (9, 24), (12, 33), (0, 31)]),
        ("lamp", box(0, 12, 3, 22, 1)), ("tone", PEARL), ("hull", [(0, -50, 12), (15, -40, 9), (15, -24, 4), (8, -20), (8, -11), (0, -11)]),
        ("tone", lit(DARK, "#7CFF8A")), ("both", ("panel", [(2.5, -30), (12, -35), (11, -25), (3.5, -25)])), ("both", ("core", 7, -28.5, 1.6)), ("hgroove", [(2.7, -18), (2.7, -12)])]),
    "ChampionRocket": (lit(GOLD, "#FF4F6E"), [
        ("both", ("at", 19, 8, 0, 1, [exhaust(18, 4, 14), ("tone", PEARL), ("hull", [(0, -26, 1), (6, -12), (6, 12), (10, 21), (0, 19)]), ("tone", GOLD), ("plate", box(0, -4, 13, 5))])),
        exhaust(30, 7, 22), ("plate", box(0, 10, 28, 8), -0.2), ("hull", [(0, -54, 1), (11, -30, 8), (9, -18), (11, 24), (7, 32), (0, 32)], 0.1),
        ("gem", moved(ring(4, 8), 0, -24)), ("tone", PEARL), ("plate", moved(CROWN, 0, 8, 0.55))]),
    "WinterWyvernRocket": (lit(ICE, "#3D7BFF"), [
        ("pipe", "M0 20Q8 34 -2 42", 7), ("gem", [(-1, 38), (2, 46), (-9, 53), (-8, 42)]), ("both", ("at", 0, 12, 8, 0.85, [("tone", BLUE), ("plate", WYVERN_WING), ("groove", [(27, -33), (29, 12)])])),
        ("hull", [(0, -20), (6, -20), (11, 4, 8), (5, 28), (0, 30)]), ("both", ("plate", sharp([(6, -32), (18, -16), (5, -22)]), 0.4)),
        ("hull", [(0, -54, 1), (5, -46), (11, -29), (5, -18), (0, -20)], 0.3), ("both", ("lamp", sharp([(2.5, -38), (7.5, -32), (3, -31)]))), ("gem", moved(ring(4, 7), 0, 3))]),
}
# Guns are seen from the side, pointing right.
GUNS = {
    "LaserGun": (lit(PEARL, "#FF4F5E"), [
        ("beam", [(30, -8), (44, -8)], 4), ("tone", DARK), ("plate", [(-26, 0), (-10, 0), (-17, 30, 4), (-33, 28, 4)]), ("pipe", "M-10 13H-2Q2 12 2 0", 4), ("plate", box(20, -8, 24, 8)),
        ("tone", lit(PEARL, "#FF4F5E")), ("plate", [(-38, -10), (-28, -20), (12, -18), (18, -8), (12, 2), (-34, 4)]), ("plate", box(30, -8, 5, 18)), ("lamp", box(-8, -9, 30, 4, 1))]),
    "AquaGun": (lit(TEAL, "#4FB4FF"), [
        ("tone", BLUE), ("plate", [(-22, 8), (-8, 8), (-12, 36, 4), (-27, 35, 4)]), ("pipe", "M-18 -20Q-44 -18 -32 4", 5), ("plate", [(16, -2), (39, -14), (39, 20), (16, 9)]),
        ("tone", lit(TEAL, "#4FB4FF")), ("orb", -6, -19, 16), ("plate", box(-6, 3, 56, 19, 9)), ("lamp", box(39, 3, 4, 28, 2)), ("eye", -16, 3, 3), ("eye", -3, 3, 3), ("eye", 10, 3, 3)]),
    "LycarusGun": (lit(VIOLET, "#FFE14D"), [
        ("tone", DARK), ("plate", sharp([(-45, 14), (-38, -8), (-18, -6), (-8, 4), (-14, 27), (-25, 26), (-24, 8)])), ("tone", PEARL), *[("plate", sharp([(x, -8), (x + 7, -8), (x + 4, 2)])) for x in (17, 26, 35)],
        ("tone", lit(VIOLET, "#FFE14D")), ("plate", sharp([(-4, 2), (12, 8), (40, 8), (30, 17), (2, 16)]), -0.3), ("plate", sharp([(-26, 4), (-30, -16), (-20, -16), (-22, -33), (-8, -21), (-4, -32), (6, -19), (44, -14), (46, -6), (14, -6), (4, 7)])),
        ("lamp", sharp([(-4, -15), (10, -12), (0, -8)])), ("core", 13, 1, 3)]),
    "ChampionGun": (lit(GOLD, "#FF4F6E"), [
        ("tone", PEARL), *[("plate", box(20, y, 48, 6.5), 0.1) for y in (-9, 0, 9)], ("pipe", "M-28 -12V-25H-4V-12", 6), ("tone", DARK), ("plate", [(-36, 8), (-22, 8), (-26, 32, 3), (-39, 30, 3)]),
        ("tone", lit(GOLD, "#FF4F6E")), ("disc", -6, 19, 13, -0.15), ("plate", box(32, 0, 7, 32)), ("plate", box(14, 0, 5, 29)), ("plate", [(-44, -8), (-36, -16), (4, -16), (4, 15), (-40, 13)], 0.1), ("gem", moved(ring(4, 10), -18, -1))]),
}
BOMBS = {
    "BlastBomb": (lit(DARK, "#FFB43C"), [
        ("at", -5, 10, 35, 1, [("tone", COPPER), ("pipe", "M0 -32Q0 -44 10 -42", 4.5), ("tone", STEEL), ("plate", box(0, -30, 18, 12))]), ("disc", -5, 10, 30, 0.1),
        ("lamp", moved(ring(8, 16, 10, 8), -5, 11)), ("lamp", moved(ring(6, 10, 0, 4), 29, -22))]),
    "ExtraBomb": (RED, [
        ("at", 0, 3, 20, 1, [("tone", COPPER), ("pipe", "M-15 -24Q-12 -36 0 -36Q12 -36 15 -24", 4), ("tone", RED), ("both", ("plate", box(16, 5, 16, 60, 5), -0.2)), ("plate", box(0, 5, 17, 68, 5), 0.1),
                             ("tone", DARK), ("plate", box(0, 20, 52, 7)), ("plate", box(0, -10, 52, 7)), ("tone", lit(STEEL, "#7CFF8A")), ("plate", box(0, 5, 28, 22, 4)), ("panel", box(0, 5, 20, 13)), ("beam", "M-6 5H-2L0 1L2 9L4 5H6", 1.8)])]),
    "MegaBomb": (lit(OLIVE, "#FFE14D"), [
        ("at", 0, 0, 35, 1, [("tone", IRON), ("hull", [(0, -36), (9, -44), (21, -44), (20, -26), (8, -12), (0, -12)]), ("tone", lit(OLIVE, "#FFE14D")),
                             ("plate", "M-7 -28H7Q27 -2 24 20Q20 44 0 45Q-20 44 -24 20Q-27 -2 -7 -28Z"), ("disc", 0, 16, 16, -0.9),
                             ("at", 0, 16, 0, 1, [("around", 3, 60, [("lamp", "M-2 -4L-7 -12Q0 -16 7 -12L2 -4Z")]), ("core", 0, 0, 1.8)])])]),
    "ChampionBomb": (lit(GOLD, "#FF4F6E"), [
        ("at", 0, 6, 0, 1, [("tone", PEARL), *[("at", 0, 0, turn, 1, [("plate", sharp([(-6, -23), (0, -39), (6, -23)]))]) for turn in range(60, 301, 40)]]),
        ("disc", 0, 6, 27), ("disc", 0, 6, 17, -0.7), ("gem", moved(ring(6, 13), 0, 6)), ("plate", moved(CROWN, 0, -29, 1.15), 0.25)]),
}

if __name__ == "__main__":
    write_icons(CANNONS | ROCKETS, "rotate(45) scale(0.96)")
    write_icons(GUNS, "rotate(-22) scale(0.95)")
    write_icons(BOMBS)
