#!/usr/bin/env python3
"""The hangar: its hall with the window on space, the ships' pedestal and its light, and the tabs' icons."""
import math

from kit import GOLD, STEEL, rect, stars
from pen import Drawing, Tone, flipped, mirrored, ring, smooth
from ui import CYAN

WALL = Tone("#5C78D8", "#1C2560", "#080B26", CYAN)
DULL = Tone("#A9BCEB", "#56659F", "#232B58", "#7C8CC4")


def oval(d, y, rx, ry, fill="none", **more):
    d.path(f"M{-rx} {y}a{rx} {ry} 0 1 0 {2 * rx} 0a{rx} {ry} 0 1 0 {-2 * rx} 0Z", fill, **more)


def hall():
    """Seen from its middle, where the ship hovers; tall screens show more of it above and below."""
    d = Drawing(720, 900, scale=1.25, solid=1)
    rect(d, -360, -450, 720, 900, d.linear(["#070820", ("#191250", 1, 0.4), ("#2A1B6A", 1, 0.58), "#080818"]))
    d.glow(-150, -110, 300, "#8A3CD0", 0.7, 0.7)
    d.glow(170, 20, 280, "#1E8AC8", 0.6, 0.7)
    stars(d, 220, 27, 0.95)
    d.circle(150, -96, 50, "#6FC8FF", filter=d.blur(8), opacity=0.45)
    d.circle(150, -96, 44, d.radial(["#B8E8FF", ("#3A6CD8", 1, 0.45), "#120E44"], 0.3, 0.25, 0.8))
    d.path("M106 -88C60 -66 90 -58 156 -82S236 -124 190 -116", stroke="#C8E8FF", stroke_width=3, opacity=0.55)

    window = mirrored([(0, -270), (170, -270), (262, -170), (262, 40), (214, 110), (0, 110)])
    outline = smooth(window, 14)
    d.path("M-360 -450H360V450H-360Z" + outline, d.linear(["#0A0D2C", ("#161D52", 1, 0.5), "#0A0D2C"]), fill_rule="evenodd")
    for width, color, alpha in ((26, "#080B26", 1), (18, "#2A3888", 1), (3, "#7FA6FF", 0.8)):
        d.path(outline, stroke=color, stroke_width=width, opacity=alpha)
    rib = [(300, -450), (340, -450), (340, 120), (318, 150), (282, 110), (300, 60)]
    lamp = [(243, -150), (248, -150), (248, 20), (243, 20)]
    for place in (list, flipped):
        d.plate(place(rib), WALL, 1.2, -0.2, 4)
        d.lamp(place(lamp), CYAN, 5)

    rect(d, -360, 110, 720, 340, d.linear(["#222C74", ("#10153E", 1, 0.4), "#080A22"]))
    floor = d.linear([("#7FA6FF", 0.4), ("#7FA6FF", 0, 0.7)], 0, 110, 0, 450, True)
    for line in range(-9, 10):
        d.path(f"M{line * 48} 110L{line * 190} 450", stroke=floor, stroke_width=1.4)
    for step in range(1, 8):
        rect(d, -360, 110 + step * step * 4.6, 720, 1.2, "#7FA6FF", opacity=0.3 - step * 0.035)
    rect(d, -360, 108, 720, 4, d.linear([(CYAN, 0.1), (CYAN, 0.9), (CYAN, 0.1)], 0, 0, 1, 0))
    d.write("hangar/hall")


def pedestal():
    d = Drawing(440, 190)
    oval(d, 26, 200, 52, "#02030E", filter=d.blur(7), opacity=0.8)
    flank = d.linear(["#0C1034", ("#3A4C9C", 1, 0.35), ("#1C2560", 1, 0.7), "#0A0D2C"], 0, 0, 1, 0)
    for y, rx, ry, depth in ((6, 196, 50, 16), (-16, 160, 40, 18)):
        oval(d, y + depth, rx, ry, flank, stroke="#080B26", stroke_width=2)
        rect(d, -rx, y, 2 * rx, depth, flank)
        oval(d, y, rx, ry, d.linear(["#1A2260", "#4658B0"]), stroke=d.linear(["#4C6FD8", "#E8F1FF"]), stroke_width=2)
        for lamp in range(1, 12):
            turn = math.pi * lamp / 12
            x, at = rx * math.cos(turn), y + depth / 2 + ry * math.sin(turn)
            d.glow(x, at, 12, CYAN, 0.9)
            d.circle(x, at, 2.2, "#FFFFFF")
    oval(d, -16, 132, 31, d.radial(["#2C3A8C", "#0A0D2C"]), stroke="#080B26", stroke_width=3)
    d.write("hangar/pedestal")


def lights():
    """White, so that the stage can tint them."""
    d = Drawing(420, 440, scale=0.75)
    fading = d.linear([("#FFFFFF", 0), ("#FFFFFF", 0.16, 0.55), ("#FFFFFF", 0.6)])
    d.path("M-186 -200H186L126 176A126 29 0 0 1 -126 176Z", fading, filter=d.blur(4))
    for x in (-104, -58, -14, 40, 92):
        d.path(f"M{x * 1.45 - 7} -170h14L{x + 2} 186h-4Z", fading, filter=d.blur(2), opacity=0.6)
    for rx, width in ((126, 5), (92, 2.5), (56, 2)):
        oval(d, 176, rx, rx * 0.23, stroke="#FFFFFF", stroke_width=width * 2.4, filter=d.blur(4))
        oval(d, 176, rx, rx * 0.23, stroke="#FFFFFF", stroke_width=width)
    d.write("hangar/beam")

    d = Drawing(400)
    for radius, width, dashes in ((190, 2, "150 49"), (178, 8, "2 13.5"), (160, 4, "90 161.3"), (150, 1, "none")):
        d.circle(0, 0, radius, "none", stroke="#FFFFFF", stroke_width=width, stroke_dasharray=dashes)
    d.write("hangar/dial")


def plates():
    for name, fill, edge in (("berth", ["#1C2560", "#10153E"], "#34459C"), ("berth_chosen", ["#3A6CF0", "#1A2A88"], CYAN)):
        d = Drawing(64, slice=20)
        d.path(smooth([(-30, -30), (30, -30), (30, 30), (-30, 30)], 14), d.linear(fill), stroke=edge, stroke_width=3)
        d.write(f"hangar/{name}")
    d = Drawing(64, 140, slice="8 8 8 124", solid=1)
    rect(d, -32, -70, 64, 140, d.linear(["#222C74", ("#0A0D2C", 1, 0.8), "#0A0D2C"]))
    rect(d, -32, -70, 64, 3, "#4C6FD8")
    d.write("hangar/tab_bar")


def wing_trim():
    """Behind a wing in its dialog: a star that gains points with the wing's rarity."""
    for level, color in enumerate(("#D512FF", "#FF5A12", "#FF2A20", "#00FFFF"), 1):
        d = Drawing(560, 330, scale=1)
        shine = d.radial([(color, 0.8), (color, 0.1)])
        d.path(smooth(ring(2 + 2 * level, 158, 0, 96), 3), shine, stroke=color, stroke_width=2, opacity=0.6, transform="translate(70 0)")
        d.circle(70, 0, 128, "none", stroke=color, stroke_width=5, stroke_dasharray="3 13", opacity=0.6)
        d.write(f"hangar/ornament{level}")
    d = Drawing(32)
    d.path(smooth(ring(4, 15), 2), d.linear(["#FFFFFF", "#B0B0B0"]))
    d.write("hangar/diamond")


def tab_icons():
    for suffix, tone, trim, light in (("", STEEL, GOLD, CYAN), ("_off", DULL, DULL, DULL.light)):
        d = Drawing(80)
        d.plate(mirrored([(0, -14), (14, -4), (36, 20), (34, 30), (12, 22), (0, 24)]), trim, 1.6, -0.1)
        d.plate(mirrored([(0, -36), (9, -18), (12, 18), (7, 32), (0, 30)]), tone, 1.6, 0.1)
        d.lamp(mirrored([(0, -18), (4, -8), (3, 4), (0, 7)]), light)
        d.write(f"hangar/tab_ship{suffix}")

        d = Drawing(80)
        d.plate([(-32, -8), (32, -8), (29, 30), (-29, 30)], tone, 1.6, -0.15, 4)
        d.plate([(-26, -28), (26, -28), (35, -6), (-35, -6)], tone, 1.6, 0.2, 4)
        for x in (-22, 14):
            d.plate([(x, -29), (x + 8, -29), (x + 8, 31), (x, 31)], trim, 1)
        d.core(0, 0, 6, light)
        d.write(f"hangar/tab_inventory{suffix}")

        d = Drawing(80)
        for place in (list, flipped):
            d.plate(place([(16, -10), (28, -28), (37, -4), (30, 28), (18, 10)]), trim, 1.4)
        d.plate(ring(8, 22, 22.5), tone, 1.6, 0.1, 3)
        d.core(0, 0, 8, light)
        d.write(f"hangar/tab_drone{suffix}")


if __name__ == "__main__":
    hall()
    pedestal()
    lights()
    plates()
    wing_trim()
    tab_icons()
