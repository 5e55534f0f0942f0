#!/usr/bin/env python3
"""The chapter mode's gear: 36 pieces, the badges of the six slots, and the mark of the elemental set.

Armour, boots and gloves come in six families; each has its own material and its own shapes."""
from character import BOARDS
from gear_recipes import GEAR, WHITE
from item_pen import *
from pen import mirrored, ring

BIO, COMBAT, CYBER = lit(GREEN, "#D6FF6B"), lit(RED, "#FFD24A"), lit(DARK, "#4FF0FF")
MECH, ARMY, PRISM = lit(STEEL, "#FFA53C"), lit(OLIVE, "#FFE14D"), lit(PEARL, "#FF7AE6")
LEAF = "M0 0Q-13 -14 0 -32Q13 -14 0 0Z"
FLAME = "M0 0Q-13 -6 -7 -20Q-4 -14 -2 -16Q-4 -26 4 -34Q3 -22 10 -15Q14 -4 0 0Z"
ELEMENTS = ("#FF6A3C", "#4FC4FF", "#FFE14D", "#7CFF8A")


def at(x, y, turn, scale, *rows):
    return ("at", x, y, turn, scale, list(rows))


def leaf(x, y, turn, scale=1.0):
    return at(x, y, turn, scale, ("tone", BIO), ("plate", LEAF, 0.25), ("groove", [(0, -3), (0, -24)]))


def flame(x, y, turn, scale=1.0, tone=FIRE):
    return at(x, y, turn, scale, ("tone", tone), ("plate", FLAME, 0.3))


def stone(x, y, size, color):
    return at(x, y, 0, 1, ("tone", lit(PEARL, color)), ("gem", ring(4, size)))


def spike(x, y, turn, length=16):
    return at(x, y, turn, 1, ("tone", PEARL), ("plate", sharp([(-5, 0), (0, -length), (5, 0)]), 0.1))


def cog(x, y, radius):
    return at(x, y, 0, 1, ("tone", lit(COPPER, "#FFE14D")), ("around", 8, 0, [("plate", box(0, -radius, radius * 0.5, radius * 0.6, 1))]),
              ("disc", 0, 0, radius), ("eye", 0, 0, radius * 0.32))


def card(turn, color, sign):
    return at(0, 40, turn, 1, ("tone", lit(PEARL, color)), ("plate", box(0, -46, 36, 58, 5), 0.2), ("panel", box(0, -46, 27, 49, 3)), at(0, -46, 0, 1, sign))


def fingers(width, tops, light=0.0):
    return [("plate", box(-15 + 11 * i, (top - 6) / 2, width, -6 - top, 4.5), light) for i, top in enumerate(tops)]


STAR = ring(5, 9, 0, 4)
THUMB = at(-19, 10, -42, 1, ("plate", box(0, -11, 11, 27, 5)))

WEAPONS = {
    "PlasmaBeamer": (lit(VIOLET, "#7CFFF0"), [at(0, 0, -28, 1,
        ("tone", DARK), ("plate", [(-26, 4), (-12, 4), (-16, 30, 4), (-30, 28, 4)]), ("tone", lit(PEARL, "#7CFFF0")), ("beam", [(8, -4), (47, -4)], 6),
        ("plate", sharp([(0, -20), (26, -19), (42, -12), (4, -10)])), ("plate", sharp([(0, 12), (26, 11), (42, 4), (4, 2)])),
        ("tone", lit(VIOLET, "#7CFFF0")), ("plate", [(-46, -8), (-34, -19), (6, -17), (12, -4), (6, 10), (-40, 10)]), ("disc", -12, -4, 13, -0.6), ("orb", -12, -4, 9))]),
    "LightBlade": (lit(STEEL, "#6FF3FF"), [at(0, 0, 45, 1,
        ("lamp", sharp([(0, -61), (9, -46), (7, 20), (-7, 20), (-9, -46)])), ("beam", [(0, -48), (0, 18)], 4), ("tone", DARK), ("plate", box(0, 39, 9, 26)),
        ("tone", lit(GOLD, "#6FF3FF")), ("hull", [(0, 15), (12, 18), (24, 9, 1), (19, 26), (0, 30)]), ("disc", 0, 53, 6), ("gem", moved(ring(4, 6), 0, 22)))]),
    "HitechGun": (lit(BLUE, "#6FF3FF"), [at(0, 2, -14, 1,
        ("tone", DARK), ("plate", [(-28, -2), (-10, -2), (-17, 33, 4), (-36, 31, 4)]), ("pipe", "M-12 15H0Q5 13 5 0", 4), ("plate", box(34, -12, 20, 10)), ("plate", box(-8, -27, 24, 8)),
        ("tone", lit(BLUE, "#6FF3FF")), ("plate", [(-34, -8), (32, -8), (28, 3), (-30, 5)], -0.1), ("tone", lit(PEARL, "#6FF3FF")),
        ("plate", [(-40, -12), (-33, -24), (30, -23), (38, -16), (34, -6), (-38, -4)]), ("panel", box(6, -14, 38, 7)), ("lamp", box(6, -14, 32, 3, 1)), ("eye", -24, -13, 3))]),
    "PowerGloves": (lit(GOLD, "#6FF3FF"), [("lamp", moved(BOLT, -35, -22, 0.8)), ("lamp", moved(BOLT, 36, 20, 0.8)), at(0, 0, 25, 1,
        ("tone", DARK), ("plate", box(0, 31, 36, 20, 4)), ("tone", lit(GOLD, "#6FF3FF")), ("plate", [(-27, -20, 6), (27, -20, 6), (26, 12, 8), (16, 24), (-16, 24), (-26, 12, 8)]),
        *[("plate", box(x, -25, 13.5, 25, 6), 0.25) for x in (-21, -7, 7, 21)], ("disc", 0, 5, 13, -0.6), ("orb", 0, 5, 9), ("lamp", box(0, 34, 26, 3, 1)))]),
    "BigGun": (lit(COPPER, "#FFE14D"), [at(0, 2, -22, 1,
        ("tone", DARK), ("plate", box(-22, 22, 13, 24, 4)), ("plate", box(8, 18, 9, 16, 3)), ("pipe", "M-24 -16V-27H0V-16", 5), ("tone", IRON), ("plate", box(12, -3, 46, 25)),
        ("tone", lit(COPPER, "#FFE14D")), ("plate", box(-19, -2, 46, 35, 9)), ("plate", [(25, -18), (42, -24), (42, 18), (25, 12)], 0.15), ("lamp", box(42, -3, 4, 30, 2)),
        ("plate", box(14, -3, 6, 30)), *[("lamp", box(x, -2, 4, 16, 1)) for x in (-29, -20, -11)])]),
    "ElementalCard": (PRISM, [card(-24, "#4FC4FF", ("gem", ring(4, 12))), card(24, "#FFE14D", ("lamp", moved(BOLT, 0, 0, 0.8))), card(0, "#FF6A3C", flame(0, 16, 0))]),
}

ARMORS = {
    "BiotechArmor": (BIO, [("both", leaf(20, -14, 48)), ("both", leaf(22, -8, 100, 0.75)), ("hull", [(0, -20, 8), (13, -32), (26, -18, 8), (19, 10, 10), (22, 26), (0, 42, 3)]),
                           *[("hgroove", [(18, y), (8, y + 7), (0, y + 4)]) for y in (4, 14, 23)], ("orb", 0, -7, 8)]),
    "CombatArmor": (COMBAT, [("both", spike(31, -22, 22, 20)), ("tone", DARK), ("hull", [(0, 0), (21, 0), (19, 36), (0, 40)]), ("tone", COMBAT),
                             ("hull", [(0, -20), (11, -30), (25, -24), (25, 4), (0, 20)]), ("both", ("plate", [(19, -28, 6), (41, -22, 8), (44, 2), (25, -5)], 0.15)),
                             ("plate", box(0, 29, 42, 8)), ("lamp", sharp([(0, -3), (13, -14), (13, -7), (0, 5), (-13, -7), (-13, -14)]))]),
    "CyberArmor": (CYBER, [("both", ("plate", sharp([(16, -26), (45, -38), (36, -14), (20, -8)]), 0.3)), ("hull", [(0, -26), (8, -40, 1), (16, -28), (25, -14, 1), (13, 18), (19, 30, 1), (0, 44, 1)], 0.25),
                           ("both", ("beam", [(19, -14), (9, 4), (7, 26)], 2.6)), ("both", ("beam", [(25, -21), (38, -30)], 2.4)), ("lamp", sharp([(-9, -16), (9, -16), (0, 0)]))]),
    "MechArmor": (MECH, [("tone", IRON), ("both", ("plate", box(17, -32, 9, 22))), ("both", ("plate", box(35, 10, 13, 26))), ("tone", MECH), ("plate", box(0, 26, 34, 22, 4), -0.25),
                         ("plate", box(0, -3, 54, 44, 7)), ("both", ("plate", box(34, -13, 22, 26, 4), 0.2)), ("both", ("lamp", box(34, -13, 12, 4, 1))), cog(0, -3, 12), ("hgroove", [(14, 28), (0, 28)])]),
    "MilitaryArmor": (ARMY, [("hull", [(0, -14, 8), (11, -40), (23, -40), (23, -14, 8), (32, -4), (32, 38, 5), (0, 38)]), ("groove", [(0, -12), (0, 36)]), ("lamp", moved(STAR, -14, -6, 0.9)),
                             ("plate", box(15, -6, 15, 6), -0.5), ("tone", COPPER), *[("plate", box(x, 22, 13, 20, 3), -0.25) for x in (-23, -9, 9, 23)]]),
    "ElementalArmor": (PRISM, [flame(-28, -12, -22), flame(28, -12, 22, 1, ICE), ("tone", GOLD), ("hull", [(0, 10), (18, 10), (30, 38, 1), (10, 32), (0, 45, 1)]), ("tone", PRISM),
                               ("hull", [(0, -18), (11, -30), (25, -20), (21, 8), (0, 26)]), ("tone", GOLD), ("both", ("plate", [(16, -24), (36, -19), (44, -2, 1), (22, -5)])), stone(0, -2, 12, "#FF7AE6")]),
}

SHOES = {
    "BiotechShoes": (BIO, [leaf(-20, -16, -42, 0.9), leaf(-8, -18, 12, 0.85), ("plate", "M-26 -24H2Q0 4 20 12Q36 16 42 6Q46 34 16 35H-24Q-34 20 -24 4Z"),
                           ("pipe", "M-24 -12Q-8 -2 0 -14M-25 6Q-6 16 6 2", 4), ("orb", -12, 22, 7)]),
    "CombatShoes": (COMBAT, [spike(-28, -8, -90), spike(-28, 14, -90), spike(28, 12, 25), ("plate", [(-28, -38), (4, -34), (3, 0), (36, 12, 8), (38, 28), (-30, 28)]), ("plate", box(-12, -31, 40, 13, 3), 0.2),
                             ("tone", DARK), ("plate", box(4, 32, 74, 11, 3)), ("plate", box(-12, -6, 35, 7)), ("tone", COMBAT), ("lamp", box(-4, -6, 7, 7, 1))]),
    "CyberShoes": (CYBER, [("lamp", sharp([(-22, 28), (-6, 28), (-18, 44)])), ("lamp", sharp([(10, 28), (24, 28), (13, 41)])), ("plate", sharp([(-22, 0), (-45, -26), (-20, -16)]), 0.4),
                           ("plate", sharp([(-24, -28), (2, -42), (0, -2), (46, 22), (40, 28), (-28, 28), (-22, 4)]), 0.25), ("beam", [(-9, -27), (-10, 6), (28, 22)], 3), ("eye", -17, 16, 3.5)]),
    "MechShoes": (MECH, [("tone", IRON), ("pipe", "M-30 -26L-35 18", 7), ("plate", box(-9, -4, 16, 36)), ("tone", MECH), ("plate", box(-9, -27, 40, 26, 4), 0.2), ("plate", [(-40, 16), (14, 10), (16, 37), (-42, 37)]),
                         ("plate", [(19, 13), (36, 18), (44, 37), (19, 37)], 0.2), ("lamp", box(-9, -27, 24, 4, 1)), cog(-9, 12, 11)]),
    "MilitaryShoes": (ARMY, [("tone", IRON), *[("plate", box(x, 36, 9, 9, 1), -0.5) for x in (-24, -12, 8, 20, 32)], ("tone", ARMY), ("plate", [(-30, -42, 4), (2, -42, 4), (4, -2, 8), (38, 8, 14), (39, 30), (-30, 30), (-26, -4, 10)]),
                             ("tone", COPPER), ("plate", box(4, 30, 72, 7), -0.4), *[("pipe", f"M{x - 9} {y}L{x + 2} {y - 3}", 4) for x, y in ((0, -30), (1, -19), (2, -8), (9, 3))], ("tone", ARMY), ("lamp", moved(STAR, -15, 12))]),
    "ElementalShoes": (PRISM, [at(-6, 6, 0, 1, ("tone", GOLD), ("plate", [(-p[0], p[1] - 8, 0.6) for p in FEATHERS])), flame(-2, -20, 8, 0.75, ICE),
                               ("plate", [(-16, -26), (14, -30, 1), (9, 4, 8), (45, 26, 1), (36, 35), (0, 32), (-4, 38), (-18, 38)]), ("tone", GOLD), ("plate", [(24, 14), (45, 26, 1), (36, 35), (20, 34)]), stone(-3, 10, 10, "#FF7AE6")]),
}

GLOVES = {
    "BiotechGlover": (BIO, [leaf(-8, 30, -115, 0.8), leaf(10, 30, 115, 0.8), *[at(x, -2, turn, 1, ("plate", "M-5 0Q-8 -22 0 -40Q8 -22 5 0Z", 0.1)) for x, turn in ((-12, -14), (-2, -3), (8, 8), (15, 24))], THUMB,
                            ("plate", box(1, 12, 40, 42, 16)), ("orb", 1, 9, 8)]),
    "CombatGlover": (COMBAT, [*[spike(x, -22, x * 0.6, 20) for x in (-16, 1, 18)], THUMB, ("plate", box(1, 2, 48, 42, 8)), *fingers(11, (-26, -28, -28, -25), 0.2),
                              ("tone", DARK), ("plate", box(1, 31, 40, 20, 3)), ("tone", COMBAT), ("lamp", sharp([(1, 9), (13, 0), (13, 6), (1, 15), (-11, 6), (-11, 0)]))]),
    "CyberGlover": (CYBER, [*[at(x, -4, turn, 1, ("plate", box(0, -12, 8, 26), 0.3), ("lamp", sharp([(-4, -24), (0, -41), (4, -24)]))) for x, turn in ((-13, -10), (-3, -3), (7, 4), (16, 14))], THUMB,
                            ("plate", sharp([(-20, -8), (22, -8), (18, 18), (26, 44), (1, 34), (-22, 44), (-15, 18)]), 0.25), ("beam", smooth(moved(ring(6, 8), 1, 5), 1), 2.4), ("beam", [(1, 14), (1, 28)], 2.4)]),
    "MechGlover": (MECH, [("tone", IRON), ("plate", box(0, -20, 9, 34)), ("tone", MECH), ("both", ("plate", sharp([(12, 2), (36, -12), (32, -34), (13, -44), (21, -28), (22, -18), (8, -10)]), 0.2)), ("both", ("disc", 29, -15, 6, -0.3)),
                          ("plate", box(0, 30, 34, 24, 3), -0.2), ("plate", box(0, 6, 44, 30, 5)), ("lamp", box(0, 33, 22, 4, 1)), cog(0, 5, 10)]),
    "MilitaryGlover": (ARMY, [("tone", COPPER), *fingers(9.5, (-36, -42, -39, -30), 0.3), THUMB, ("tone", ARMY), *fingers(11, (-21, -24, -23, -18)), ("plate", [(-22, -11), (24, -11), (23, 20, 8), (17, 40), (-15, 40), (-22, 20, 8)]),
                              ("lamp", moved(STAR, 1, 5, 1.1)), ("tone", IRON), ("plate", box(3, 29, 46, 10), -0.4)]),
    "ElementalGloves": (PRISM, [flame(-24, 30, -50, 0.8), flame(26, 30, 50, 0.8, ICE), *fingers(10, (-38, -44, -41, -32), 0.1), THUMB, ("plate", box(1, 6, 45, 36, 8)),
                                ("tone", GOLD), ("plate", sharp([(-24, 18), (1, 26), (26, 18), (19, 42), (-17, 42)])), *[stone(-15 + 11 * i, -11, 5.5, color) for i, color in enumerate(ELEMENTS)], stone(1, 9, 10, "#FF7AE6")]),
}

CORES = {
    "PlantCore": (BIO, [("around", 5, 0, [leaf(0, -13, 0)]), ("disc", 0, 0, 21, -0.4), ("orb", 0, 0, 15)]),
    "OceanCore": (lit(BLUE, "#5AD8FF"), [("plate", "M0 -46Q10 -26 26 -8A32 32 0 1 1 -26 -8Q-10 -26 0 -46Z"), ("disc", 0, 11, 24, -0.7), ("orb", 0, 11, 19), ("beam", "M-14 13Q-7 5 0 13Q7 21 14 13", 3)]),
    "LightCore": (lit(GOLD, "#FFF6B0"), [("tone", PEARL), ("plate", sharp(ring(4, 36, 45, 13))), ("tone", lit(GOLD, "#FFF6B0")), ("plate", sharp(ring(4, 47, 0, 19)), 0.2), ("disc", 0, 0, 19, -0.3), ("orb", 0, 0, 14)]),
    "ThunderCore": (lit(VIOLET, "#FFE94D"), [("tone", STEEL), ("plate", box(0, -40, 18, 10)), ("both", ("pipe", "M22 -24L36 -10L28 0L38 12L22 26", 5)), ("tone", lit(VIOLET, "#FFE94D")), ("plate", box(0, 2, 44, 62, 6), -0.3), ("panel", box(0, 2, 32, 46)),
                                             ("plate", box(0, -29, 52, 13, 4), 0.2), ("plate", box(0, 34, 52, 13, 4), 0.2), ("lamp", moved(BOLT, 0, 2, 1.05))]),
    "MeteoriteCore": (lit(IRON, "#FF7A2A"), [flame(6, -2, 45, 1.55), ("plate", [(-34, -6), (-18, -22), (4, -20), (22, -2), (20, 24), (0, 40), (-24, 36), (-39, 16)], -0.35),
                                             *[("beam", [(-8, 9), *way], 2.8) for way in (((-16, -6), (-14, -18)), ((8, 4), (18, 10)), ((-6, 24), (2, 35)), ((-24, 14), (-33, 22)))], ("orb", -8, 9, 11)]),
    "ElementalCore": (PRISM, [("tone", GOLD), ("hoop", 31, 6), *[at(0, 0, 90 * i, 1, stone(0, -33, 13, color)) for i, color in enumerate(ELEMENTS)], ("tone", PRISM), ("plate", ring(8, 22, 22.5)), ("orb", 0, 0, 15)]),
}


def board(tone, half):
    """The outline that the character rides, seen from above."""
    return tone, [at(2, -2, 45, 0.8, ("both", ("lamp", sharp([(4, 44), (13, 44), (8, 70)]))), ("hull", half, 0.1), ("hpanel", [(0, -36), (8, -24), (8, 22), (0, 30)]),
                     ("beam", [(0, -26), (0, 20)], 4), ("core", 0, -44, 3))]


def main():
    boards = {name: board(*look) for name, look in BOARDS.items()}
    for name, (tone, rows) in (WEAPONS | ARMORS | SHOES | GLOVES | CORES | boards).items():
        d = Drawing(SIZE, scale=2)
        rimmed(d, tone, rows, "scale(0.95)")
        d.write(f"gear/{name}")

    for name, (_, sign) in GEAR.items():
        d = Drawing(40, scale=2)
        d.edge = 1
        d.circle(0, 0, 18.5, INK, stroke="#A9BCEB", stroke_width=1.5)
        draw(d, WHITE, [at(0, 0, 0, 0.52, *sign)])
        d.write(f"gear/type_{name}")

    d = Drawing(40, scale=2)
    rimmed(d, PRISM, [at(0, 0, 90 * i, 1, stone(0, -9, 8, color)) for i, color in enumerate(ELEMENTS)])
    d.write("gear/set")

    d = Drawing(120)
    d.path(smooth(box(0, 0, 114, 114, 16)), INK, opacity=0.7)
    d.path(smooth(box(0, 0, 114, 114, 16)), stroke="#4C6FD8", stroke_width=3.0, stroke_dasharray="12 7")
    d.write("gear/slot_empty")

    d = Drawing(SIZE)
    d.path("M-17 0H17M0 -17V17", stroke="#7C8CC4", stroke_width=8.0, stroke_linecap="round")
    d.write("gear/slot_add")

    d = Drawing(320, 120)
    d.glow(0, 0, 160, "#4C8CFF", 0.9, 0.37)
    for radius, width, color in ((128, 3, "#6FF3FF"), (100, 8, "#4C6FD8"), (66, 2, "#6FF3FF")):
        d.add(f'<ellipse rx="{radius}" ry="{radius * 0.28:.1f}" fill="none" stroke="{color}" stroke-width="{width}" opacity="0.7"/>')
    d.write("gear/platform")


if __name__ == "__main__":
    main()
