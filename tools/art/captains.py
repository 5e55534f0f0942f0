#!/usr/bin/env python3
"""The ten captains, in parts and in two skins, and what they throw. They face down.

Each has a pair of wings, a pair of arms, a body and a core, so that one set of animations moves them all.
"""
import math

from bosses import draw_boss
from bullets import ORANGE, RED, enemy, oval
from pen import Drawing, Tone, mirrored, mix, ring, smooth

STEEL = Tone("#E4E8FA", "#6A7194", "#14162B", "#FFE14D")
BRASS = Tone("#FFF2B0", "#D9A22E", "#4A2C04", "#FFFFFF")
COPPER = Tone("#FFD9B0", "#B5602A", "#2B1206", "#FFE14D")
BILE = Tone("#F4FFC0", "#9BC21E", "#20380A", "#F4FF7A")


def at(x, y, points):
    return [(x + p[0], y + p[1], *p[2:]) for p in points]


def disc(x, y, radius, light=0.0):
    return ("plate", [(*p, radius / 4) for p in at(x, y, ring(12, radius))], light)


def bar(x, y, width, height, light=0.0):
    return ("plate", at(x, y, [(-width / 2, -height / 2), (width / 2, -height / 2), (width / 2, height / 2), (-width / 2, height / 2)]), light, 3)


def teeth(count, outer, inner):
    """A saw's outline."""
    corner = lambda i, radius: (radius * math.cos(2 * math.pi * i / count), radius * math.sin(2 * math.pi * i / count), 0.6)
    return [p for i in range(count) for p in (corner(i, inner), corner(i + 0.12, outer), corner(i + 0.6, (outer + inner) / 2))]


def parts(wing, arm, body, core, behind=(), above=()):
    """Wing and arm are their joint and their rows; the core is its height and its rows."""
    return [*behind, ("wing", wing[0], "both", wing[1:]), ("arm", arm[0], "both", arm[1:]), ("body", (0, 0), "one", body),
            ("core", (0, core[0]), "one", core[1:]), *above]


CAPTAINS = {
    # A gun fortress: square shoulders and two batteries.
    "warden": (Tone("#FF9EC4", "#C22A6D", "#3A0B2E", "#FFE14D"), parts(
        [(30, -24), ("plate", [(24, -58), (50, -76), (88, -66), (98, -30), (88, -4), (26, 0)], -0.15),
         ("panel", [(46, -60), (80, -56), (86, -32), (78, -16), (46, -16)]),
         *[("lamp", [(x, -50), (x + 6, -50), (x + 6, -26), (x, -26)]) for x in (52, 62, 72)]],
        [(58, 4), STEEL, ("barrel", 50, 36, 11, -40), ("barrel", 67, 36, 11, -32), bar(58, 44, 36, 9, 0.1),
         ("plate", [(38, -8), (78, -8), (84, 14), (76, 38), (40, 38), (34, 14)], 0.05), ("eye", 59, 13, 5.5)],
        [("hull", [(0, -66), (12, -66), (14, -82, 1), (26, -66), (36, -30), (34, 22), (20, 54), (0, 60)], 0.1),
         ("hgroove", [(24, -56), (20, -34), (28, 14)]), ("hpanel", [(0, 22), (20, 16), (15, 42), (0, 48)]),
         ("hlamp", [(0, 32), (14, 25), (13, 32), (0, 40)])],
        [-12, STEEL, ("plate", at(0, -12, ring(6, 23)), 0.1), ("eye", 0, -12, 9)])),
    # Two coils on a tuning fork.
    "dynamo": (Tone("#D3B0FF", "#6B35C9", "#1D0B45", "#FFE14D"), parts(
        [(26, -14), ("plate", [(18, -30), (74, -34), (80, -14), (20, 4)], -0.25), STEEL, bar(70, -44, 9, 60, -0.3), COPPER,
         *[bar(70, -58 + 12 * n, 22 + 6 * n, 8, 0.1) for n in range(4)], STEEL, disc(70, -78, 15, 0.1), ("eye", 70, -78, 6)],
        [(24, 18), ("plate", [(16, 8), (44, 10), (58, 44), (44, 74), (22, 94, 1), (36, 62), (34, 44), (16, 34)], 0.05),
         ("lamp", [(45, 40), (50, 45), (41, 68), (33, 78, 1)]), COPPER, bar(42, 30, 26, 7, 0.1)],
        [("hull", [(0, -68, 1), (12, -44), (36, -30), (40, 4), (24, 34), (0, 50, 1)], 0.1), ("hlamp", [(0, -56), (4, -42), (0, -38)])],
        [-4, COPPER, ("plate", at(0, -4, ring(8, 31, 0, 23)), 0.0), STEEL, ("eye", 0, -4, 11)])),
    # A swollen tick with sacs of acid.
    "blight": (Tone("#C9E8B0", "#3F7A4A", "#0C2218", "#E4FF4A"), parts(
        [(30, -24), ("plate", [(30, -14), (80, -6), (98, 30, 1), (74, 8), (32, 6)], -0.3),
         ("plate", [(60, -60), (96, -76, 1), (78, -44)], -0.2), BILE, disc(44, -64, 17, -0.1), disc(60, -36, 28, 0.05), ("core", 60, -36, 9),
         ("core", 44, -68, 4), ("groove", [(42, -52), (58, -58), (78, -48)])],
        [(22, 26), ("plate", [(26, 6), (58, 22), (70, 62, 1), (50, 34), (24, 24)], -0.25),
         ("plate", [(12, 26), (34, 26), (42, 56), (14, 90, 1), (24, 58), (12, 46)], 0.1), ("lamp", [(31, 52), (35, 57), (23, 74, 1)])],
        [("hull", [(0, -84, 14), (24, -72, 14), (40, -34, 16), (34, 4), (0, 16)], 0.0), ("hgroove", [(0, -64), (14, -66), (26, -58)]),
         ("hgroove", [(0, -46), (20, -50), (34, -40)]), ("hull", [(0, 4), (26, 6), (28, 30), (12, 54), (0, 50)], 0.25),
         ("eye", 13, 26, 4), ("eye", -13, 26, 4), ("hlamp", [(0, 38), (5, 40), (0, 48)])],
        [-20, BILE, ("plate", at(0, -20, ring(7, 21, 0, 16)), -0.1), ("eye", 0, -20, 8)])),
    # A knight between two tower shields.
    "aegis": (Tone("#FFD08A", "#C46A1B", "#3B1A08", "#6BFFEA"), parts(
        [(40, -10), STEEL, bar(44, -14, 40, 16, -0.3), ("plate", [(48, -66), (72, -78, 1), (96, -56), (96, 20), (70, 70, 1), (48, 30)], 0.1),
         COPPER, ("plate", [(57, -58), (72, -66), (87, -51), (87, 16), (70, 50, 1), (57, 25)], 0.1),
         ("lamp", [(70, -46), (74, -46), (74, 22), (70, 22)]), ("lamp", [(61, -26), (83, -26), (83, -21), (61, -21)])],
        [(24, 20), STEEL, ("barrel", 28, 40, 10, -34), ("plate", [(16, 12), (40, 12), (40, 42), (28, 52), (16, 42)], 0.0)],
        [("hull", [(0, -92, 1), (9, -66), (0, -40)], -0.15), ("hull", [(0, -60), (24, -62), (36, -34), (32, 12), (14, 44), (0, 66, 1)], 0.1),
         ("hgroove", [(22, -52), (26, -30), (22, 8)]), ("hpanel", [(0, 16), (19, 8), (16, 22), (4, 28), (0, 46)]),
         ("hlamp", [(0, 21), (15, 13), (14, 18), (2, 25), (0, 38)])],
        [-22, BRASS, ("plate", at(0, -22, ring(4, 25)), 0.0), Tone("#FFD08A", "#C46A1B", "#3B1A08", "#6BFFEA"), ("eye", 0, -22, 8)])),
    # A hood, a torn cloak and two scythes.
    "reaper": (Tone("#E6B8D8", "#6E2250", "#1C0618", "#7CFFB2"), parts(
        [(16, -20), ("plate", [(8, -40), (26, -94, 1), (36, -60), (62, -88, 1), (56, -48), (84, -56, 1), (50, -12), (12, 8)], -0.15),
         ("groove", [(22, -24), (29, -66)]), ("groove", [(30, -20), (52, -66)])],
        [(26, -4), ("plate", [(20, -14), (74, -28), (80, -16), (24, 6)], 0.0), STEEL,
         ("plate", [(68, -36, 1), (94, -16, 14), (98, 28, 24), (74, 70, 24), (30, 96, 1), (64, 56, 20), (76, 18, 20), (66, -12)], 0.3),
         Tone("#E6B8D8", "#6E2250", "#1C0618", "#7CFFB2"), ("lamp", [(82, 6), (85, 22), (72, 54), (56, 72, 1), (69, 50), (80, 22)]), ("eye", 75, -20, 4.5)],
        [("hull", [(0, -66, 1), (20, -40), (32, -4), (22, 34), (0, 62, 1)], 0.15), ("hpanel", [(0, -2), (20, 4), (15, 30), (0, 48)]),
         ("lamp", [(4, 22), (15, 12), (13, 23)]), ("lamp", [(-4, 22), (-15, 12), (-13, 23)])],
        [-24, disc(0, -24, 15), ("eye", 0, -24, 7)])),
    # A jester's cap with bells, and a wheel for a ruff.
    "juggler": (Tone("#FFC6F4", "#A92FB0", "#2C0A3C", "#FFE14D"), parts(
        [(14, -26), ("plate", [(4, -34), (26, -74, 16), (62, -84, 16), (90, -52, 1), (60, -60, 12), (42, -44, 10), (34, -12)], 0.0),
         ("groove", [(20, -36), (34, -62), (60, -72)]), BRASS, disc(89, -44, 11, 0.1), ("core", 89, -44, 3.4)],
        [(30, 10), STEEL, ("plate", [(26, 4), (58, 14), (68, 40), (58, 44), (50, 24), (24, 18)], -0.2), BRASS,
         ("plate", at(64, 54, ring(6, 23, 0, 15)), 0.05), STEEL, ("eye", 64, 54, 6)],
        [BRASS, ("plate", ring(12, 50, 0, 38), -0.1), Tone("#FFC6F4", "#A92FB0", "#2C0A3C", "#FFE14D"), ("hull", [(0, -76, 1), (14, -36), (0, -20)], 0.2),
         STEEL, ("hull", [(0, -32), (26, -26, 10), (32, 8, 10), (16, 44), (0, 60, 1)], 0.35), ("hpanel", [(0, 28), (21, 14), (12, 36), (0, 45)]),
         ("hlamp", [(0, 33), (15, 23), (9, 34), (0, 40)])],
        [-6, ("plate", at(0, -6, ring(4, 22, 0, 12)), 0.0), ("eye", 0, -6, 7)])),
    # A saw blade in a fork, with rockets behind it.
    "ripsaw": (Tone("#FFE9A0", "#D18A12", "#3A2004", "#6BFFEA"), parts(
        [(22, -40), STEEL, bar(40, -68, 20, 40, -0.2), ("lamp", [(34, -90), (46, -90), (46, -84), (34, -84)]), COPPER,
         ("plate", [(18, -62), (54, -62), (94, -84, 1), (76, -40), (22, -22)], 0.0), ("lamp", [(54, -52), (78, -66), (71, -48), (54, -44)])],
        [(40, -28), STEEL, ("barrel", 70, 14, 10, -32), COPPER, ("plate", [(28, -40), (66, -34), (82, -8), (80, 20), (60, 20), (56, -8), (28, -16)], 0.15),
         ("panel", [(65, -12), (74, -8), (74, 12), (66, 12)])],
        [("hull", [(0, -78), (20, -72), (34, -44), (30, -14), (16, 6), (14, 34), (0, 44)], 0.15),
         *[("hpanel", [(0, y), (19, y - 9), (20, y - 2), (0, y + 7)]) for y in (-56, -42, -28)]],
        [24, disc(0, 24, 18), ("eye", 0, 24, 8)],
        behind=[("blade", (0, 24), "one", [STEEL, ("plate", at(0, 24, teeth(12, 64, 48)), 0.25), disc(0, 24, 36, -0.35),
                                           *[("core", x, y, 2.4) for x, y in at(0, 24, ring(6, 27))]])])),
    # A treasure ship under sails.
    "galleon": (Tone("#FFE0A8", "#9A5A22", "#2B1406", "#6BFFEA"), parts(
        [(26, -20), Tone("#FFF6DC", "#C9A66A", "#4A3214", "#FFFFFF"), ("plate", [(24, -62), (66, -78), (98, -56, 1), (82, -40, 10), (94, -18, 1), (26, -10)], 0.1),
         ("groove", [(30, -36), (64, -72)]), ("groove", [(30, -32), (90, -54)]), ("groove", [(30, -26), (84, -22)])],
        [(28, 18), STEEL, bar(40, 20, 30, 9, -0.3), BRASS, bar(54, 22, 32, 44, 0.05), ("groove", [(39, 14), (69, 14)]),
         ("groove", [(39, 32), (69, 32)]), STEEL, ("eye", 54, 23, 4)],
        [BRASS, ("hull", [(0, 50), (6, 60), (0, 98, 1)], 0.1), ("hull", [(0, -84), (26, -88), (34, -40, 14), (32, 30, 20), (0, 78, 1)], -0.1),
         COPPER, ("hull", [(0, -76), (20, -78), (26, -38, 14), (24, 28, 18), (0, 62, 1)], -0.15),
         *[("hlamp", [(0, y), (13, y), (13, y + 4), (0, y + 4)]) for y in (-68, -58, -48)], ("hgroove", [(9, 20), (7, 44)])],
        [-10, BRASS, ("plate", at(0, -10, ring(8, 22, 22.5)), 0.2), Tone("#FFE0A8", "#9A5A22", "#2B1406", "#6BFFEA"), ("eye", 0, -10, 9)])),
    # A cocoon; the moth's wings come out when its shell has split.
    "chrysalis": (Tone("#B8F4EC", "#23858C", "#07262E", "#FFE14D"), parts(
        [(8, -50), ("plate", [(2, -90, 1), (32, -68, 14), (54, -20, 18), (46, 30, 16), (20, 62, 1), (20, 10), (14, -40)], 0.05),
         *[("groove", [(20, y), (34, y + 2), (47 - abs(y + 10) / 5, y - 6)]) for y in (-48, -26, -2, 22)], ("lamp", [(34, -18), (44, -22), (43, -12), (34, -9)])],
        [(12, 36), BRASS, ("plate", [(6, 34), (24, 38), (32, 66), (12, 94, 1), (18, 66), (6, 54)], 0.0)],
        [STEEL, ("hull", [(0, -76, 1), (18, -48), (26, -4), (20, 40), (0, 66)], -0.15), ("hgroove", [(0, -44), (14, -50)]),
         ("hgroove", [(0, -30), (18, -36)]), ("eye", 9, 36, 3.6), ("eye", -9, 36, 3.6)],
        [-2, BRASS, ("plate", at(0, -2, ring(6, 19)), 0.0), STEEL, ("eye", 0, -2, 8)],
        behind=[("sail", (10, -10), "both", [
            Tone("#FFD6F2", "#B13FC4", "#2A0C4E", "#FFE14D"), ("plate", [(10, -4), (72, 6, 14), (84, 44, 12), (66, 84, 1), (46, 50, 12), (10, 18)], -0.1),
            ("plate", [(10, -24), (52, -74, 20), (102, -88, 2), (98, -34, 16), (72, -2, 12), (10, 0)], 0.1),
            ("groove", [(24, -18), (56, -60), (92, -80)]), ("eye", 76, -44, 8), ("eye", 64, 32, 5)])])),
    # An old gunship: one straight wing, two engines and a siege gun.
    "veteran": (Tone("#DDE6C8", "#6B7550", "#1A2012", "#FFB03C"), parts(
        [(22, -20), ("plate", [(16, -46), (94, -34), (100, -8), (88, 0), (16, 4)], -0.05), ("panel", [(74, -30), (90, -27), (92, -11), (74, -8)]),
         *[("lamp", [(77, y), (83, y + 3), (89, y), (89, y + 3), (83, y + 6), (77, y + 3)]) for y in (-25, -18)],
         STEEL, bar(48, -44, 24, 50, -0.1), ("lamp", [(41, -70), (55, -70), (55, -64), (41, -64)]), ("groove", [(38, -52), (58, -52)])],
        [(50, 2), STEEL, ("barrel", 45, 10, 7, -38), ("barrel", 55, 10, 7, -38), disc(50, 2, 16, 0.1), ("eye", 50, 2, 4.5)],
        [("hull", [(0, -72), (34, -88, 1), (32, -72), (0, -56)], -0.2), STEEL, ("barrel", 0, 40, 18, -44), bar(0, 72, 25, 9, 0.1),
         Tone("#DDE6C8", "#6B7550", "#1A2012", "#FFB03C"), ("hull", [(0, -80), (12, -72), (26, -30), (26, 26), (16, 50), (0, 52)], 0.15),
         ("hgroove", [(10, -60), (18, -30), (19, 20)]), ("glass", 0, 26, 22, 28)],
        [-18, BRASS, ("plate", at(0, -18, ring(5, 21, 0, 10)), 0.1), ("core", 0, -18, 4)])),
}


def hardened(tone):
    """The skin of hard battles: charred, with red lights."""
    return Tone(mix(tone.light, "#FF6A6A", 0.6), mix(tone.body, "#2A0A18", 0.62), "#10040A", "#FF6A8A")


def wheel():
    """Drawn at twice its first size, since it grows."""
    d = Drawing(120, scale=2)
    d.glow(0, 0, 60, ORANGE, 0.6)
    for colour, width in (("#2A0618", 13), (ORANGE, 8), ("#FFFFFF", 2.5)):
        d.circle(0, 0, 40, "none", stroke=colour, stroke_width=width)
        for x, y in ring(6, 50):
            d.path(f"M0 0Q{x / 2 - y / 4:.1f} {y / 2 + x / 4:.1f} {x:.1f} {y:.1f}", stroke=colour, stroke_width=width * 0.8, stroke_linecap="round")
    d.core(0, 0, 11, RED)
    d.write("captains/shots/wheel")


def acid():
    """A cloud whose rim is where it hurts."""
    d = Drawing(104, scale=2)
    d.circle(0, 0, 50, d.radial([(ORANGE, 0.15), (ORANGE, 0.3, 0.7), ("#FF3524", 0.6, 1)]), stroke=ORANGE, stroke_width=1.6)
    for n in range(14):
        x, y = (8 + 2.4 * n) * math.cos(n * 2.4), (8 + 2.4 * n) * math.sin(n * 2.4)
        d.circle(x, y, 2.5 + n * 5 % 4, "#FFB060", fill_opacity=0.35, stroke="#FFE0B0", stroke_width=0.8)
    d.write("captains/shots/acid")


def cut():
    d = Drawing(380, 200, scale=1)
    blade = "M-176 -70Q-150 84 0 84Q150 84 176 -70Q120 30 0 30Q-120 30 -176 -70Z"
    d.aura(blade, "#FF3524", 7, 0.9)
    d.path(blade, d.linear([("#FF3524", 0.2), (ORANGE, 0.95, 0.65), ("#FFFFFF", 1, 0.92)]))
    d.write("captains/shots/cut")


def main():
    for name, (tone, pieces) in CAPTAINS.items():
        draw_boss(name, 220, tone, 1.9, pieces, "captains", 5)
        harder = [(*part[:3], [hardened(row) if isinstance(row, Tone) and row is not BRASS else row for row in part[3]]) for part in pieces]
        draw_boss(f"{name}_hard", 220, hardened(tone), 1.9, harder, "captains", 5)
    enemy("spore", (46, 46), ORANGE, ring(9, 20, 0, 14), oval(15, 15), 3)
    enemy("pod", (44, 52), RED, mirrored([(0, -22, 2), (9, -10), (19, -4, 1), (19, 4, 1), (9, 10), (0, 22, 2)]), oval(11, 20), 3)
    enemy("saw", (64, 64), ORANGE, teeth(8, 29, 20), oval(15, 15), 3)
    wheel()
    acid()
    cut()


if __name__ == "__main__":
    main()
