#!/usr/bin/env python3
"""The fleet's home: the world below, the ships that keep station there, and the emblems of its buttons."""
import math
import random

from icons import BLUE, CYAN, DARK, GOLD, GREEN, ORANGE, PURPLE, RED, SIGN, STEEL, Icon, bar, disc
from pen import Drawing, Tone, flipped, mirrored, ring, smooth

HOME = "fleet_home/"
FAR = Tone("#7FA6E8", "#27407E", "#0A1230", "#6FF3FF")
PINK = Tone("#FFEAF2", "#FF8FB8", "#9A2458", "#FFFFFF")


class FleetEmblem(Icon):
    def write(self, _, zoom=2):
        super().write(HOME + self.name, zoom)


def star(x, y, r, points=5, inner=0.46):
    return [(x + a, y + b) for a, b in ring(points, r, 0, r * inner)]


def fighter(i, x, y, size, tone=SIGN):
    def placed(half):
        return [(x + a * size, y + b * size) for a, b in mirrored(half)]

    i.piece(placed([(0, -8), (7, -4), (27, 14), (27, 22), (8, 16), (0, 18)]), BLUE, radius=1)
    i.piece(placed([(0, -29), (7, -10), (8, 20), (0, 25)]), tone, radius=1)
    i.lamp(placed([(0, -14), (3, -6), (0, 3)]), "#1AB8E8", 1)
    return i


def calendar(name, tone):
    i = FleetEmblem(name).piece(bar(0, 3, 50, 48, 0, 5), light=0.5).piece(bar(0, -15, 50, 14, 0, 4), tone)
    return i.piece(bar(-13, -23, 5, 12), STEEL).piece(bar(13, -23, 5, 12), STEEL)


def emblems():
    fighter(fighter(fighter(FleetEmblem("fleet"), -17, 14, 0.48), 17, 14, 0.48), 0, -7, 0.78).done()
    i = FleetEmblem("hangar").piece([(-29, 27), (-29, -10, 6), (0, -29, 8), (29, -10, 6), (29, 27)], ORANGE)
    fighter(i.dark([(-22, 27), (-22, -6, 4), (0, -21, 6), (22, -6, 4), (22, 27)]), 0, 6, 0.76).done()
    i = FleetEmblem("arena").piece(mirrored([(0, -24), (21, -17), (20, 5, 9), (0, 27)]), RED)
    for turn in (-44, 44):
        i.add(f'<g transform="rotate({turn})">')
        for shape, tone in ((mirrored([(0, -37), (5, -28), (4.5, 14)]), SIGN), (bar(0, 25, 6, 16), ORANGE), (bar(0, 16, 20, 6), GOLD)):
            i.path(shape, DARK, stroke=DARK, stroke_width=4, stroke_linejoin="round")
            i.plate(shape, tone, 1.2)
        i.add("</g>")
    i.done()
    i = FleetEmblem("spin").piece(disc(0, 2, 27), GOLD)
    for n in range(8):
        (ax, ay), (bx, by) = [(22 * math.sin(k * math.pi / 4), 2 - 22 * math.cos(k * math.pi / 4)) for k in (n - 0.5, n + 0.5)]
        i.path(f"M0 2L{ax:.1f} {ay:.1f}A22 22 0 0 1 {bx:.1f} {by:.1f}Z", ("#FFF4E0", "#A86BFF", "#FFF4E0", "#FF5A6A")[n % 4], stroke=DARK, stroke_width=0.8)
    i.piece(disc(0, 2, 6), GOLD).piece([(-7, -29), (7, -29), (0, -13)], CYAN).done()
    i = FleetEmblem("online").piece(bar(0, -25, 14, 8), GOLD).piece(disc(0, 3, 25), GOLD).piece(disc(0, 3, 19), light=0.6)
    i.path("M0 3V-15A18 18 0 0 1 16 11Z", "#3DDC84")
    i.path("M0 -11V3L11 9", stroke=DARK, stroke_width=3.6, stroke_linecap="round", stroke_linejoin="round")
    i.done()
    i = FleetEmblem("video").stroke([(-12, -27), (0, -15), (12, -27)], 4, STEEL).piece(bar(0, 5, 56, 42, 0, 8), PURPLE).dark(bar(0, 5, 46, 32, 0, 5))
    i.piece([(-7, -6), (12, 5), (-7, 16)], GREEN).done()
    i = FleetEmblem("ranks").piece(bar(-19, 15, 19, 22), STEEL).piece(bar(19, 18, 19, 16), ORANGE).piece(bar(0, 10, 21, 32), GOLD)
    i.piece(star(0, -18, 13), GOLD, radius=1).done()
    i = calendar("seven_days", RED)
    i.path("M-9 -1H9L-2 20", stroke="#2C3A8A", stroke_width=6.0, stroke_linecap="round", stroke_linejoin="round")
    i.done()
    calendar("newbie", GREEN).piece(star(0, 10, 15), GOLD, radius=1).done()
    i = FleetEmblem("purchase").stroke("M-11 -8C-13 -32 13 -32 11 -8", 5, GOLD).piece([(-20, -12), (20, -12), (25, 27), (-25, 27)], BLUE, radius=4)
    i.piece(star(0, 9, 13), GOLD, radius=1).done()
    i = FleetEmblem("spend_gem").stroke("M-25 4A25 25 0 1 1 -4 25", 5, GOLD).piece([(-31, -1), (-17, -1), (-24, 12)], GOLD)
    i.piece([(-9, -12), (9, -12), (16, -3), (0, 16), (-16, -3)], PURPLE, radius=1).shine(-6, -6).done()
    i = FleetEmblem("user_level")
    for y, tone in ((14, BLUE), (0, CYAN), (-14, GOLD)):
        i.piece(mirrored([(0, y - 14), (23, y + 2), (23, y + 14), (0, y - 1)]), tone)
    i.done()
    i = FleetEmblem("halloween").piece(bar(2, -21, 7, 14, 14), GREEN).piece(disc(-10, 5, 19), ORANGE).piece(disc(10, 5, 19), ORANGE).piece(bar(0, 5, 26, 42, 0, 14), ORANGE, 0.15)
    eye = [(5, 2), (10, -7), (16, 2)]
    i.dark(eye, 0.5).dark(flipped(eye), 0.5).dark(mirrored([(0, 12), (5, 9), (9, 13), (17, 8), (11, 19), (0, 20)]), 0.5).done()
    i = FleetEmblem("christmas").piece(bar(0, 24, 9, 10), ORANGE).piece(mirrored([(0, -24), (14, -6), (8, -6), (21, 8), (13, 8), (26, 21)]), GREEN)
    i.piece(star(0, -22, 9), GOLD, radius=0.6).piece(disc(-7, 3, 3.5), RED).piece(disc(9, 14, 3.5), GOLD).done()
    i = FleetEmblem("market").piece(mirrored([(0, -29, 6), (18, -15, 10), (21, 8), (29, 26)]), PURPLE, -0.2).dark(mirrored([(0, -16, 5), (12, -4, 6), (9, 13, 5), (0, 18)]))
    for eye in ([(2.5, 1), (9, -3), (8, 3)], [(-2.5, 1), (-9, -3), (-8, 3)]):
        i.lamp(eye, "#FFD24A", 1.5, 0.4)
    i.done()
    i = FleetEmblem("frozen", CYAN)
    for turn in (0, 60, 120):
        i.piece(bar(0, 0, 7, 57, turn))
    for x, y in ring(6, 19):
        i.piece([(x + a, y + b) for a, b in ring(4, 7)], SIGN, radius=0.6)
    i.piece(ring(6, 10), BLUE).done()
    i = FleetEmblem("first_purchase").piece(bar(0, 14, 48, 26), RED).piece(bar(0, 14, 9, 26), GOLD)
    i.piece(mirrored([(0, -29), (9, -14), (23, -23), (19, -2)]), GOLD, radius=1).piece(disc(0, -10, 4), CYAN).done()
    i = FleetEmblem("piggy", PINK).piece(disc(-2, -21, 9), GOLD).piece(bar(-13, 22, 9, 12)).piece(bar(9, 22, 9, 12)).piece([(7, -10), (18, -19), (20, -4)])
    i.piece(bar(-2, 5, 50, 36, 0, 18)).piece(bar(24, 6, 10, 14, 0, 4), light=0.3).dark(disc(13, 0, 2.4)).dark(bar(-4, -7, 14, 3)).done()
    i = FleetEmblem("pass").piece([(-16, 0), (-20, 29), (-9, 23), (-1, 29), (0, 0)], RED).piece([(16, 0), (20, 29), (9, 23), (1, 29), (0, 0)], RED)
    i.piece(star(0, -6, 24, 10, 0.84), GOLD, radius=1).piece(disc(0, -6, 15), PURPLE).piece(star(0, -6, 12), GOLD, radius=0.6).done()
    i = FleetEmblem("menu")
    for y in (-16, 0, 16):
        i.piece(bar(0, y, 46, 9, 0, 4))
    i.done()


def world():
    """A planet's edge at dawn, with the lights of its cities."""
    d = Drawing(720, 640, scale=1)
    chance, r, y = random.Random(7), 900, 790
    d.glow(130, -110, 480, "#3C8CFF", 0.75, 0.42)
    d.circle(0, y, r + 8, "none", stroke="#2F8CFF", stroke_width=50, filter=d.blur(22), opacity=0.8)
    d.circle(0, y, r, d.linear(["#2A72C8", ("#123478", 1, 0.18), ("#0A1648", 1, 0.5), "#060A24"], 0, y - r, 0, 320, True))
    clip = d.define(f'<clipPath id="ID"><circle cy="{y}" r="{r}"/></clipPath>')
    clouds = d.define('<filter id="ID" x="0" y="0" width="1" height="1"><feTurbulence type="fractalNoise" baseFrequency="0.006 0.028" numOctaves="5" seed="4"/>'
                      '<feColorMatrix values="0 0 0 0 0.72  0 0 0 0 0.88  0 0 0 0 1  3 0 0 0 -1.42"/></filter>')
    dusk = d.linear([("#071038", 0), ("#071038", 0.72, 0.4), ("#060A24", 0.97)])
    d.add(f'<g clip-path="{clip}"><rect x="-360" y="-120" width="720" height="440" filter="{clouds}"/>'
          f'<rect x="-360" y="-110" width="720" height="430" fill="{dusk}"/>')
    for _ in range(16):
        x, top = chance.uniform(-350, 350), chance.uniform(10, 200)
        d.glow(x, top, 40, "#FF9A4A", 0.3, 0.4)
        for _ in range(26):
            d.circle(chance.gauss(x, 17), chance.gauss(top, 5), chance.uniform(0.4, 1.1), "#FFD9A0", opacity=f"{chance.uniform(0.4, 1):.2f}")
    d.circle(0, y, r, "none", stroke="#6FD8FF", stroke_width=44, filter=d.blur(14), opacity=0.8)
    d.add("</g>")
    d.circle(0, y, r, "none", stroke=d.linear(["#4C8FFF", ("#9FF6FF", 1, 0.45), ("#FFFFFF", 1, 0.7), "#FFD9B0"], -360, 0, 360, 0, True), stroke_width=3)
    d.glow(170, -95, 200, "#FFB070", 0.8, 0.5)
    d.add('<g transform="rotate(10.5 170 -95)">')
    d.glow(170, -95, 300, "#FFF0D8", 1, 0.035)
    d.add("</g>")
    d.glow(170, -95, 60, "#FFFFFF", 1)
    d.write("fleet_world/horizon")


def carrier():
    d = Drawing(200, 440)
    for x in (-50, -16, 16, 50):
        d.glow(x, 168, 17, "#4FB4FF", 1, 2.9)
        d.glow(x, 156, 8, "#FFFFFF", 1, 2)
    deck = [(30, -50), (58, -84), (78, -60), (84, 96), (66, 148), (34, 148)]
    for side in (1, -1):
        d.plate([(x * side, y) for x, y in deck], FAR, 1.2, -0.25)
        d.path(bar(58 * side, 30, 20, 150), "#070C26", opacity=0.8)
        for y in range(-36, 104, 14):
            d.lamp(bar(58 * side, y, 2, 6), "#FFC070", 1.5)
    d.plate(mirrored([(7, -208), (24, -160), (30, -70), (42, -30), (42, 110), (28, 150)]), FAR, 1.3)
    d.plate(mirrored([(0, -170), (12, -140), (14, -20), (0, -8)]), FAR, 1, 0.15)
    for y in (-120, -84, -48, 100, 124):
        d.groove([(-24, y), (24, y)], FAR)
    d.plate(mirrored([(10, 8), (26, 30), (26, 74), (14, 92)]), FAR, 1, 0.25)
    d.lamp(bar(0, 32, 30, 4), "#6FF3FF")
    d.lamp(bar(0, -96, 2.5, 100), "#6FF3FF")
    d.core(0, 62, 5, "#6FF3FF")
    d.write(HOME + "carrier")


def furniture():
    d = Drawing(340, 64)
    shape = smooth(mirrored([(138, -22), (162, 0), (138, 22)]), 3)
    d.aura(shape, "#6FF3FF", 3, 0.45)
    d.path(shape, d.linear([("#1C2A78", 0.95), ("#0B0E2C", 0.95)]), stroke=d.linear(["#B98AFF", "#6FF3FF", "#B98AFF"], 0, 0, 1, 0), stroke_width=2)
    for x in (-140, 140):
        d.lamp([(x + a, b) for a, b in ring(4, 6)], "#6FF3FF")
    d.write(HOME + "name_plate")


if __name__ == "__main__":
    emblems()
    world()
    carrier()
    furniture()
