#!/usr/bin/env python3
"""SamuraiZ: a flying suit of lacquered armour with a golden crest, a fan of blades at its back and one long katana."""
import math

from bosses import draw_boss
from pen import Drawing, Tone, ring

NIGHT = Tone("#B9B4E6", "#393264", "#0A0718", "#FFA6DC")
LACQUER = Tone("#FFB4B4", "#B81F45", "#2C0416", "#FFA6DC")
GOLD = Tone("#FFF4C0", "#E0A82E", "#4A2604", "#FFA6DC")
IVORY = Tone("#FFFFFF", "#DCD6EA", "#4E4670", "#8FE9FF")
PETAL = "M0 13Q-13 2 -7 -9Q-5 -13 -3 -13L0 -8L3 -13Q5 -13 7 -9Q13 2 0 13Z"


def turned(points, degrees, at):
    """Points around 0, 0 turned anticlockwise on the screen, and moved to `at`."""
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return [(at[0] + x * c + y * s, at[1] - x * s + y * c, *rest) for x, y, *rest in points]


def fan_blade(degrees, length):
    place = lambda points: turned(points, degrees, (24, -36))
    return [IVORY, ("plate", place([(-9, 60), (9, 60), (12, length - 34), (-8, length, 1)]), -0.2),
            NIGHT, ("lamp", place([(0, 92), (3, 92), (4, length - 38), (0, length - 30)])),
            ("plate", place([(-7, 10), (7, 10), (11, 80), (-11, 80)]), -0.2),
            GOLD, ("plate", place([(-14, 78), (14, 78), (14, 86), (-14, 86)]), 0)]


def lames(degrees, at, half, count, step, flare):
    """Laced rows of armour, from the lowest up, with a golden hem."""
    rows = []
    for n in reversed(range(count + 1)):
        w, y, high = half + flare * n, n * step, 7 if n == count else step + 2
        rows += [GOLD if n == count else LACQUER,
                 ("plate", turned([(-w, y), (w, y), (w + flare, y + high), (-w - flare, y + high)], degrees, at), 0.12 - 0.07 * n)]
    return rows + [GOLD] + [("groove", turned([(x, 4), (x * 1.25, count * step - 2)], degrees, at)) for x in (-half / 2, half / 2)]


def arm(side):
    place = lambda points: [(x * side, *rest) for x, *rest in points]
    return [("plate", place([(48, -22), (72, -26), (86, 22), (64, 28)]), -0.2),
            LACQUER, ("plate", place([(62, 18), (90, 12), (94, 52), (74, 56)]), 0.05),
            GOLD, ("plate", place([(71, 47), (96, 43), (97, 51), (73, 55)]), 0.1),
            NIGHT, ("plate", place([(86 + x, 64 + y) for x, y in ring(6, 14)]), 0.2)]


def katana():
    place = lambda points: turned(points, 14, (86, 64))
    edge = [(-6, 26), (-7, 90, 40), (-2, 150, 30), (12, 188, 1)]
    return [NIGHT, ("lamp", place([(x - 2, *rest) for x, *rest in edge] + [(4, 150, 30), (0, 26)])),
            IVORY, ("plate", place(edge + [(11, 150, 30), (6, 90, 40), (7, 26)]), 0.45),
            LACQUER, ("plate", place([(-6, -34), (6, -34), (6, 20), (-6, 20)]), -0.1),
            GOLD, ("plate", place([(-8, -40), (8, -40), (8, -31), (-8, -31)]), 0.1),
            ("plate", place([(-19, 18, 4), (19, 18, 4), (19, 27, 4), (-19, 27, 4)]), 0.2)]


def both(kind, points, *rest):
    return [(kind, [(x * side, *more) for x, *more in points], *rest) for side in (1, -1)]


PARTS = [
    ("blade_high", (24, -36), "both", fan_blade(152, 176)),
    ("blade_middle", (24, -36), "both", fan_blade(133, 190)),
    ("blade_low", (24, -36), "both", fan_blade(114, 176)),
    ("leg", (22, 60), "both", [
        ("nozzle", 26, 128, 20), ("plate", [(8, 60), (40, 60), (44, 104), (37, 132), (15, 132), (9, 104)], -0.15),
        ("lamp", [(24, 104), (29, 104), (28, 124), (25, 124)])]),
    ("tasset", (30, 34), "both", lames(24, (34, 32), 15, 3, 16, 2)),
    ("body", (0, 0), "one", [
        *lames(0, (0, 40), 16, 3, 17, 2),
        NIGHT, ("hull", [(0, -52), (44, -50), (56, -24), (42, 14), (32, 40), (0, 42)], 0.05),
        LACQUER, ("hull", [(0, -30), (42, -38), (46, -18), (32, 12), (0, 24)], 0.1), ("hgroove", [(40, -14), (22, 0)]),
        IVORY, ("hull", [(0, 32), (36, 26), (37, 37), (0, 44)], 0), GOLD, ("hull", [(0, 27), (11, 38), (0, 50)], 0.2),
        ("plate", [(x, y - 4, 7) for x, y in ring(5, 23, 0, 12)], 0.15), NIGHT, ("eye", 0, -4, 6.5)]),
    ("free_arm", (-58, -20), "one", arm(-1)),
    ("katana", (86, 64), "one", katana()),
    ("sword_arm", (58, -20), "one", arm(1)),
    ("shoulder", (52, -44), "both", [
        *lames(52, (66, -48), 24, 3, 16, 2.5),
        NIGHT, ("plate", [(40, -58), (66, -70), (96, -88, 1), (82, -58), (58, -24), (42, -32)], 0.15), ("eye", 61, -50, 4.4)]),
    ("head", (0, -48), "one", [
        LACQUER, ("hull", [(0, -100), (34, -96), (58, -52), (32, -44), (0, -50)], -0.2), ("hgroove", [(30, -76), (46, -72)]),
        ("hgroove", [(30, -62), (52, -60)]),
        NIGHT, ("hpanel", [(0, -88), (27, -88), (26, -56), (0, -44)]),
        IVORY, ("hull", [(0, -69), (10, -62), (26, -68), (22, -46), (9, -32), (0, -30)], 0.2),
        NIGHT, ("hpanel", [(0, -51), (14, -54), (9, -43), (0, -42)]),
        IVORY, *both("plate", [(7, -54), (13, -55), (10, -42, 1)], 0.6), *both("lamp", [(4, -72), (23, -81), (20, -72), (8, -68)]),
        NIGHT, ("hull", [(0, -128, 14), (26, -120, 14), (34, -92), (26, -85), (0, -78)], 0.2),
        GOLD, *both("plate", [(27, -96), (48, -104), (46, -82), (30, -82)], 0.05),
        ("hull", [(0, -108, 8), (24, -116, 18), (42, -144, 20), (40, -192, 1), (60, -142, 26), (38, -104, 22), (0, -88)], 0.3),
        LACQUER, ("eye", 0, -102, 6)]),
]


def petals():
    """The one that kills, and a white one for particles."""
    d = Drawing(36)
    d.glow(0, 0, 18, "#FF5A24", 0.8)
    d.path(PETAL, d.radial(["#FFB08A", ("#FF3524", 1, 0.7)]), stroke="#2A0618", stroke_width=2.2, stroke_linejoin="round")
    d.path(PETAL, "#FFFFFF", transform="scale(0.45)")
    d.write("bosses/samurai_z/petal", zoom=1.15)
    d = Drawing(28)
    d.path(PETAL, d.linear([("#FFFFFF", 1), ("#FFFFFF", 0.5)]))
    d.write("bosses/samurai_z/blossom")


def mine():
    d = Drawing(104)
    d.glow(0, 0, 52, "#FF5A24", 0.8)
    for turn in range(0, 360, 90):
        d.plate(turned([(-12, -8), (0, -46, 1), (7, -22), (17, -14), (8, 0)], turn, (0, 0)), IVORY, 1.4, -0.1)
    d.band(15, 6, LACQUER)
    d.core(0, 0, 10, "#FF3524")
    d.write("bosses/samurai_z/mine")


def halo():
    """The sun behind it while it meditates, and in its second form."""
    d = Drawing(420, scale=0.6)
    d.circle(0, 0, 168, d.radial([("#FF4FA8", 0.05), ("#FF4FA8", 0.35, 0.86), ("#FFE0F4", 0.95, 0.93), ("#FF4FA8", 0, 1)]))
    for turn in range(0, 360, 15):
        d.path(turned([(-5, -170), (0, -206 if turn % 30 else -188, 0), (5, -170)], turn, (0, 0)), "#FFB8E4", opacity=0.75)
    d.write("bosses/samurai_z/halo")


def sword_marks():
    """What the sword will reach, and its streak. Both hang below their middle."""
    def rim(radius, degrees):
        return f"{radius * math.sin(math.radians(degrees)):.1f} {radius * math.cos(math.radians(degrees)):.1f}"

    d = Drawing(680, scale=0.6)
    fill = d.linear([("#FF3524", 0.1), ("#FF3524", 0.55)])
    d.path(f"M0 0L{rim(320, -45)}A320 320 0 0 0 {rim(320, 45)}Z", fill, stroke="#FF8A5C", stroke_width=5, stroke_linejoin="round")
    for radius in (170, 245):
        d.path(f"M{rim(radius, -45)}A{radius} {radius} 0 0 0 {rim(radius, 45)}", stroke="#FF8A5C", stroke_width=2.5,
               stroke_dasharray="14 12", opacity=0.7)
    d.write("bosses/samurai_z/reach")

    d = Drawing(680, scale=0.6)
    for inner, colour, blur in ((2000, "#FF4A6A", 9), (560, "#FFB08A", 3), (400, "#FFFFFF", 1)):
        d.path(f"M{rim(320, -48)}A320 320 0 0 0 {rim(320, 48)}A{inner} {inner} 0 0 1 {rim(320, -48)}Z",
               d.linear([(colour, 1), (colour, 0.9, 0.5), (colour, 0.1)], 0, 0, 1, 0), filter=d.blur(blur))
    d.write("bosses/samurai_z/streak")


if __name__ == "__main__":
    draw_boss("samurai_z", 520, NIGHT, 2, PARTS)
    for draw in (petals, mine, halo, sword_marks):
        draw()
