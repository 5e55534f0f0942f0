#!/usr/bin/env python3
"""The events' pictures: an emblem for each, the seasons' banners, the ticker's badge and the tracks' parts."""
import random

from icons import BLUE, CYAN, DARK, GOLD, GREEN, ORANGE, PURPLE, RED, SIGN, STEEL, Icon, bar, disc
from kit import honeycomb, stars
from fleet_home import PINK, fighter, star
from pen import Drawing, Tone, flipped, mirrored, mix, ring
from ui import box

SNOW = Tone("#FFFFFF", "#EAF4FF", "#8FA8D8", "#FFFFFF")


class Emblem(Icon):
    def write(self, _, zoom=3):
        super().write("events/" + self.name, zoom)


def gem(i, x, y, size, tone=PURPLE):
    def placed(points):
        return [(x + a * size, y + b * size, 0.4) for a, b in points]

    i.piece(placed([(-14, -20), (14, -20), (26, -6), (0, 26), (-26, -6)]), tone)
    for facet, light in (([(0, -20), (9, -6), (-9, -6)], 0.8), ([(-9, -6), (9, -6), (0, 26)], 0.25), ([(9, -6), (26, -6), (0, 26)], -0.35),
                         ([(-14, -20), (0, -20), (-9, -6), (-26, -6)], 0.5)):
        i.plate(placed(facet), tone, 0.5, light)
    return i


def present(i, x, y, size, tone, ribbon=GOLD):
    i.piece(bar(x, y, size, size * 0.8, 0, 1), tone).piece(bar(x, y - size * 0.42, size * 1.14, size * 0.24, 0, 1), tone, 0.3)
    i.piece(bar(x, y - size * 0.07, size * 0.2, size * 0.94, 0, 0.5), ribbon)
    for side in (-1, 1):
        i.piece([(x, y - size * 0.55), (x + side * size * 0.24, y - size * 0.86), (x + side * size * 0.42, y - size * 0.6)], ribbon, radius=1.5)
    return i


def emblems():
    i = Emblem("newbie")
    for side in (lambda p: p, flipped):
        for n in range(3):
            i.piece(side([(12, -12 + n * 8), (30 - n * 3, -19 + n * 10), (27 - n * 3, -10 + n * 10), (12, -3 + n * 8)]), GOLD, -0.15 * n, 1)
    i.piece(mirrored([(0, -25), (17, -18), (16, 10, 8), (0, 28)]), GREEN)
    fighter(i.dark(mirrored([(0, -20), (13, -15), (12, 8, 7), (0, 22)])), 0, -1, 0.44).shine(-11, -19).done()

    i = present(Emblem("purchase"), 2, 3, 35, BLUE)
    for x, y in ((-21, 21), (-21, 16), (-20, 11), (22, 23), (22, 18)):
        i.piece(f"M{x - 8} {y}A8 4 0 0 1 {x + 8} {y}V{y + 2}A8 4 0 0 1 {x - 8} {y + 2}Z", GOLD, 0.2)
    i.shine(-21, -17, 6).shine(25, -6, 4).done()

    i = gem(gem(Emblem("spend"), -18, 14, 0.46, CYAN), 18, 14, 0.46, PINK)
    gem(i, 0, -2, 0.92).shine(-11, -15, 7).shine(24, -20, 5).shine(-25, -8, 3.5).done()

    i = Emblem("level")
    for x, height, tone in ((-19, 14, BLUE), (0, 23, CYAN), (19, 33, GOLD)):
        i.piece(bar(x, 28 - height / 2, 17, height), tone)
    i.stroke([(-26, 4), (-12, -9), (-6, -4), (2, -16)], 4.5, GREEN, radius=1).piece([(-5, -20), (7, -24), (7, -11)], GREEN, radius=1)
    gem(i, 19, -16, 0.4).shine(-20, -19).done()

    i = Emblem("stage").stroke([(-22, -12), (-9, 10)], 2.6, STEEL).stroke([(22, -12), (9, 10)], 2.6, STEEL).stroke([(0, -12), (0, 10)], 2.6, STEEL)
    i.piece("M-26 -9C-26 -35 26 -35 26 -9Q17 -16 9 -9Q0 -16 -9 -9Q-17 -16 -26 -9Z", ORANGE).piece("M-9 -9Q-9 -25 0 -28.5Q9 -25 9 -9Q0 -16 -9 -9Z", SIGN)
    i.piece(bar(0, 18, 32, 21), CYAN, -0.25).piece(bar(0, 9, 36, 6), STEEL).piece(star(0, 20, 7), GOLD, radius=0.5).done()

    i = Emblem("halloween", ORANGE)
    for x, rx, light in ((-13, 14, -0.25), (13, 14, -0.25), (0, 14, 0.05)):
        i.piece(f"M{x - rx} 11A{rx} 18 0 0 1 {x + rx} 11A{rx} 18 0 0 1 {x - rx} 11Z", light=light)
    for shape in ([(-17, 9), (-12, 1), (-5, 9)], [(17, 9), (12, 1), (5, 9)], mirrored([(0, 18), (4, 14), (8, 18), (18, 13), (10, 24), (4, 21), (0, 25)])):
        i.path([(*p, 0.3) for p in shape], "#FFF2A0", stroke="#5A1A08", stroke_width=1.3)
    i.piece([(-13, -7), (-4, -27, 5), (15, -29), (6, -21), (12, -9)], PURPLE, -0.2).piece(bar(-1, -11, 22, 4.5, -5, 1), GOLD).piece(bar(0, -6, 46, 5, -5, 2.5), PURPLE, -0.2).done()

    i = Emblem("christmas").piece(bar(0, 23, 7, 10), ORANGE, -0.4)
    for top, half in ((-3, 22), (-13, 17), (-23, 12)):
        i.piece(mirrored([(0, top), (half, top + half + 1, 2), (half / 2, top + half - 1, 3), (0, top + half + 2, 3)]), GREEN, -top / 70 - 0.15)
    for x, y, color in ((-4, -13, "#FF5A6A"), (6, -1, "#FFD24A"), (-8, 1, "#6FF3FF"), (1, 11, "#FF5A6A"), (-11, 14, "#FFD24A"), (11, 12, "#6FF3FF")):
        i.core(x, y, 1.9, color)
    present(present(i.piece(star(0, -23, 7), GOLD, radius=0.5), -21, 23, 13, RED), 21, 24, 11, BLUE, SNOW).shine(-20, -15).shine(21, -8, 4).done()


def season_banner(name, deep, middle, light, scenery):
    d = Drawing(680, 200, slice="24")
    shape = box(672, 192, 18)
    clip = d.define(f'<clipPath id="ID"><path d="{shape}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    d.path(shape, d.linear([deep, middle], 0, 0, 1, 0.3))
    d.glow(215, 0, 240, light, 0.8)
    stars(d, 50, 4)
    scenery(d, random.Random(7))
    d.add("</g>")
    d.path(shape, stroke=d.linear([mix(light, "#FFFFFF", 0.4), middle]), stroke_width=2.4)
    d.write(f"events/banner_{name}")


def winter(d, chance):
    d.path("M-340 -60Q-150 -10 20 -70T340 -50", stroke="#52E0B0", stroke_width=34, opacity=0.3, filter=d.blur(12))
    for x in range(-320, 340, 44):
        height = chance.uniform(26, 48)
        d.path([(x - 13, 88, 0), (x, 84 - height, 0), (x + 13, 88, 0)], "#0A2A4A", opacity=0.85)
    d.path("M-340 84Q-200 66 -40 84T340 66V100H-340Z", d.linear(["#EAF4FF", "#7FA6E8"]))
    for _ in range(46):
        d.circle(chance.uniform(-330, 330), chance.uniform(-92, 70), chance.uniform(1, 2.8), "#FFFFFF", opacity=f"{chance.uniform(0.2, 0.7):.2f}")


def night(d, chance):
    d.circle(215, -6, 84, d.radial(["#FFF2C0", "#FFB04A"]), opacity=0.5)
    bat = mirrored([(0, -3), (2, -6), (4, -2), (12, -8), (21, 0), (14, -1), (11, 4), (6, 2), (0, 8)])
    for x, y, size in ((110, -62, 0.9), (305, -58, 1.1), (86, 10, 0.6), (312, 14, 0.7)):
        d.path([(x + a * size, y + b * size, 0) for a, b in bat], "#12061E")
    for x in range(-320, 340, 58):
        d.path(bar(x, 78, 17, chance.uniform(26, 44), chance.uniform(-12, 12), 8), "#12061E", opacity=0.8)
    d.path("M-340 84Q-200 70 -40 86T340 70V100H-340Z", "#12061E")


def badges():
    for folder, tone in (("badge", PINK), ("badge_limited", ORANGE), ("badge_progress", CYAN)):
        d = Drawing(112)
        d.glow(0, 0, 56, tone.body, 0.8)
        d.plate(ring(12, 42, 0, 33), tone, 1.4, -0.1, 1.5)
        d.write(f"events/{folder}/rosette")
        d = Drawing(64)
        d.circle(0, 0, 27, d.linear([tone.deep, DARK]), stroke=tone.light, stroke_width=2)
        sign = {"badge": star(0, 1, 20), "badge_limited": mirrored([(0, -17), (13, -17), (3, 0), (13, 17), (0, 17)]),
                "badge_progress": mirrored([(0, -19), (17, 0), (7, 0), (7, 17), (0, 17)])}[folder]
        d.plate(sign, GOLD, 1.2, 0.2, 1.2)
        d.write(f"events/{folder}/medal")


def track_parts():
    for name, tone in (("knot", Tone("#6678B8", "#2C3A7A", "#121636", "")), ("knot_lit", Tone("#FFF6C8", "#F09A1C", "#8A3A00", ""))):
        d = Drawing(88)
        if name == "knot_lit":
            d.glow(0, 0, 44, "#FFC93C", 0.9)
        d.plate(ring(6, 37), tone, 2.2, -0.1, 5)
        d.write(f"events/{name}")
    d = Drawing(64, slice="24")  # white, to be tinted
    d.path(box(58, 58, 15), stroke="#FFFFFF", stroke_width=2.6)
    d.write("events/outline")
    d = Drawing(336, 82)
    d.path(box(330, 78, 7), d.linear([("#FFFFFF", 1), ("#FFFFFF", 0.25, 0.4), ("#FFFFFF", 0)], 0, 0, 1, 0))
    honeycomb(d, 12, d.linear([("#FFFFFF", 0), ("#FFFFFF", 0.8, 0.12), ("#FFFFFF", 0, 0.5)], -168, 0, 168, 0, True), 0.4)
    d.write("events/tint")


if __name__ == "__main__":
    emblems()
    season_banner("christmas", "#081238", "#14588A", "#9FE8FF", winter)
    season_banner("halloween", "#160828", "#5A1E78", "#FF9A4A", night)
    badges()
    track_parts()
