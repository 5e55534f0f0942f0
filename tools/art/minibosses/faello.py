#!/usr/bin/env python3
"""Faello: a jade mantis with a fairy's glass wings, scythes of moonlight for arms, and a lantern that sheds wisps."""
import math

from bosses import draw_boss
from pen import Drawing, Tone, flipped, mix, ring, smooth

JADE = Tone("#C4FFDD", "#1C9470", "#04242A", "#9DFFE4")
GOLD = Tone("#FFF4C8", "#D9A73C", "#4A2A08", "#9DFFE4")
MOON = Tone("#FFFFFF", "#B4DCE8", "#23505E", "#9DFFE4")
AMETHYST = Tone("#F0DCFF", "#7E52D8", "#1D0B45", "#D9A8FF")


def glass_wing(root, outline, spot):
    """Coloured panes between veins that run from the root to each corner, and an eye spot."""
    def draw(d, side):
        points = [(x, y, 26) for x, y in (outline if side > 0 else flipped(outline))]
        x, y = root[0] * side, root[1]
        far = max(points, key=lambda p: math.hypot(p[0] - x, p[1] - y))
        shape = [(x, y, 2), *points]
        path = smooth(shape)
        d.path(path, "#5CF2D0", filter=d.blur(3), opacity=0.3)
        d.path(shape, d.linear([("#0B4A4C", 0.95), ("#27C9B0", 0.7, 0.4), ("#7F8CFF", 0.72, 0.75), ("#E3B8FF", 0.9, 1)],
                               x, y, far[0], far[1], units=True))
        clip = d.define(f'<clipPath id="ID"><path d="{path}"/></clipPath>')
        for n, (a, b) in enumerate(zip(points, points[1:])):
            d.path(smooth([(x, y), a[:2], b[:2]], 0), "#FFFFFF" if n % 2 else "#120A40", opacity=0.14, clip_path=clip)
            knee = [(x + (p[0] - x) * (0.5 + 0.16 * (n % 2)), y + (p[1] - y) * (0.5 + 0.16 * (n % 2))) for p in (a, b)]
            d.path(smooth([(x, y), b[:2]], 0, False) + smooth(knee, 0, False), stroke="#DFFFF4", stroke_width=1.3,
                   opacity=0.6, clip_path=clip)
        d.path(path, stroke="#1A1450", stroke_width=12, opacity=0.55, clip_path=clip)
        d.path(path, stroke=d.linear([GOLD.light, GOLD.body]), stroke_width=2.6, stroke_linejoin="round")
        sx, sy, r = spot[0] * side, spot[1], spot[2]
        d.circle(sx, sy, r, "#1D0B45", stroke=GOLD.light, stroke_width=1.8)
        d.core(sx, sy, r * 0.5, AMETHYST.accent)
    return draw


def feeler(d, side):
    points = [(8 * side, 48), (20 * side, 8, 24), (50 * side, -14)]
    d.marks += [(0, 56), (62 * side, -26)]
    d.path(smooth(points, 20, False), stroke=JADE.deep, stroke_width=5, stroke_linecap="round")
    d.path(smooth(points, 20, False), stroke=GOLD.light, stroke_width=2.4, stroke_linecap="round")
    d.core(50 * side, -14, 4, JADE.accent)


def segment(y, half, light):
    return ("hull", [(0, y - 24), (half - 5, y - 28, 6), (half, y - 6, 5), (half * 0.55, y + 6, 6), (0, y + 12)], light)


PARTS = [
    ("wing", (20, -30), "both", [
        glass_wing((18, -30), [(52, -122), (118, -176), (206, -196), (190, -128), (150, -70), (92, -36)], (150, -138, 15)),
        GOLD, ("plate", [(16, -34), (50, -112, 20), (110, -166, 1), (58, -106, 20), (28, -30)], 0.1)]),
    ("hindwing", (22, -14), "both", [
        glass_wing((20, -14), [(104, -52), (172, -54), (208, -6), (164, 18), (96, 12)], (160, -18, 10))]),
    ("lantern", (0, -50), "one", [
        GOLD, ("hull", [(0, -200, 1), (7, -172), (0, -160)], 0.2),
        AMETHYST, ("hull", [(0, -182, 8), (24, -158, 14), (31, -128, 12), (20, -100), (0, -96)], -0.1),
        ("hlamp", [(0, -170, 6), (15, -153, 9), (20, -130, 8), (12, -112), (0, -110)]), ("core", 0, -140, 9),
        JADE, segment(-96, 35, -0.25), segment(-74, 33, -0.12), segment(-52, 27, 0),
        *[("hlamp", [(0, y - 4), (13, y - 10), (13, y - 6), (0, y + 1)]) for y in (-98, -76)]]),
    ("arm", (30, 4), "both", [
        ("plate", [(24, -6), (62, 2, 8), (104, 30), (94, 48), (56, 28, 8), (26, 20)], -0.1),
        ("lamp", [(52, 10), (62, 12), (84, 28), (81, 32), (58, 19)])]),
    ("scythe", (98, 40), "both", [
        MOON, ("plate", [(98, 30), (128, 52, 20), (142, 104, 34), (118, 166, 36), (44, 208, 1), (92, 156, 26), (104, 122),
                         (94, 116, 1), (106, 100), (93, 92, 1), (104, 78), (88, 54)], 0.15),
        ("lamp", [(122, 84), (126, 110, 12), (108, 154, 18), (78, 184), (102, 150, 18), (119, 110, 12)]),
        JADE, ("plate", [(92, 28), (118, -10, 1), (120, 32), (140, 62, 14), (144, 112, 1), (124, 72, 12), (90, 56)], 0.08),
        GOLD, ("plate", [(99 + x, 41 + y) for x, y in ring(6, 16)], 0.1), JADE, ("eye", 99, 41, 5.5)]),
    ("body", (0, 0), "one", [
        GOLD, ("hull", [(0, -40), (26, -44), (62, -58, 1), (48, -22), (56, 2, 1), (30, 16), (0, 20)], -0.05),
        JADE, ("hull", [(0, -52), (28, -42, 8), (42, -12, 10), (28, 26, 10), (15, 58), (0, 62)], 0.1),
        ("hgroove", [(26, -36), (31, -12), (20, 22), (9, 46)]),
        AMETHYST, ("hull", [(0, -38), (19, -13), (0, 18)], 0.1), ("core", 0, -12, 8)]),
    ("feeler", (8, 50), "both", [feeler]),
    ("head", (0, 52), "one", [
        GOLD, ("plate", [(6, 94), (17, 90), (17, 112), (4, 130, 1), (9, 110)], 0.1),
        ("plate", [(-6, 94), (-17, 90), (-17, 112), (-4, 130, 1), (-9, 110)], 0.1),
        JADE, ("hull", [(0, 46), (26, 40, 8), (48, 46, 6), (42, 70, 10), (16, 96, 6), (0, 110)], 0.25),
        AMETHYST, *[row for s in (1, -1) for row in (
            ("panel", [(s * 12, 76), (s * 24, 52), (s * 45, 46), (s * 39, 70), (s * 22, 82)]),
            ("lamp", [(s * 16, 75), (s * 27, 56), (s * 41, 51), (s * 36, 68), (s * 23, 77)]))],
        GOLD, ("hull", [(0, 34, 1), (9, 54), (0, 84, 1)], 0.25)]),
]


def shield():
    """A bubble of six-sided cells that shine towards its rim."""
    d = Drawing(420, scale=0.8)
    d.circle(0, 0, 208, d.radial([("#3CFFD0", 0.03), ("#3CFFD0", 0.08, 0.6), ("#5CFFE0", 0.42, 0.93), ("#FFFFFF", 0.95, 0.965),
                                  ("#5CFFE0", 0, 1)]))
    for row in range(-5, 6):
        for column in range(-5, 6):
            x, y = (column + row % 2 / 2) * 45, row * 39
            far = math.hypot(x, y) / 180
            if far < 1:
                d.path([(x + dx, y + dy) for dx, dy in ring(6, 23)], stroke="#B8FFF0", stroke_width=1.6,
                       opacity=0.04 + 0.5 * far ** 4)
    d.write("bosses/faello/shield")


def wisp():
    """The cage of a bomb; its light comes from particles, which change their colour."""
    d = Drawing(84)
    for turn in range(0, 360, 60):
        leaf = [(0, -38, 1), (9, -22, 5), (0, -13), (-9, -22, 5)]
        d.add(f'<g transform="rotate({turn})">')
        d.plate(leaf, GOLD, 1.2, 0.1)
        d.add("</g>")
    d.band(17, 4, JADE)
    d.write("bosses/faello/wisp")


def crescent():
    """A bullet that flies upwards."""
    d = Drawing(56, 40)
    d.glow(0, 0, 28, "#FF5A24", 0.8, 0.7)
    d.path("M-22 11Q-17 -12 0 -12Q17 -12 22 11Q11 3 0 3Q-11 3 -22 11Z", d.linear(["#FF8A3C", "#FF3524"]), stroke="#2A0618",
           stroke_width=2.4, stroke_linejoin="round")
    d.path("M-14 2Q-9 -8 0 -8Q9 -8 14 2Q7 -1 0 -1Q-7 -1 -14 2Z", "#FFFFFF")
    d.write("bosses/faello/crescent")


def lane():
    """One tile of the way that a slash will take, upwards."""
    d = Drawing(180, 120, solid=1)
    fill = d.linear([("#FF3524", 0.6), ("#FF3524", 0.16, 0.2), ("#FF3524", 0.16, 0.8), ("#FF3524", 0.6, 1)], 0, 0, 1, 0)
    d.add(f'<rect x="-88" y="-60" width="176" height="120" fill="{fill}"/>')
    d.path("M-86 -60V60M86 -60V60", stroke="#FF8A5C", stroke_width=4)
    d.path("M-56 30Q0 -70 56 30Q0 -22 -56 30Z", mix("#FF3524", "#FF8A3C", 0.6), opacity=0.6)
    d.write("bosses/faello/lane")


if __name__ == "__main__":
    draw_boss("faello", 440, JADE, 2.2, PARTS)
    for draw in (shield, wisp, crescent, lane):
        draw()
