#!/usr/bin/env python3
"""Metal Joker: a grinning mask under a fool's cap, and two loose hands full of cards. Enraged, the mask is black."""
from big_bosses.red_falcon import both_sides
from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from minibosses.zeros import deadly, feather
from pen import Drawing, Tone, mirrored, ring, smooth

GOLD = Tone("#FFF6C8", "#E0A428", "#46280A", "#FFF2B0")
GLOVE = Tone("#FFFFFF", "#C4CAE0", "#343A5C", "#FFFFFF")


def bell(x, y, radius):
    def draw(d, side):
        at = x * side
        d.marks += [(at - radius * 1.5, y - radius * 1.5), (at + radius * 1.5, y + radius * 1.5)]
        d.glow(at, y, radius * 1.7, "#FFC93C", 0.9)
        d.circle(at, y, radius, d.radial(["#FFFFFF", (GOLD.light, 1, 0.2), (GOLD.body, 1, 0.6), GOLD.deep], 0.38, 0.3, 0.75), stroke=GOLD.light, stroke_width=1.5)
        d.path(f"M{at - radius} {y}Q{at} {y + radius * 0.3} {at + radius} {y}M{at} {y + radius * 0.5}V{y + radius}", stroke=GOLD.deep, stroke_width=2.2)
        d.circle(at, y + radius * 0.5, radius * 0.17, GOLD.deep)
    return draw


def cards(color):
    def draw(d, side):
        d.marks += [(100 * side, 60), (212 * side, 160)]
        for turn in (-34, -6, 22):
            place = f"translate({152 * side} 72) rotate({turn * side})"
            d.path(smooth([(-19, 16), (19, 16), (19, 80), (-19, 80)], 4), d.linear(["#8A90B8", "#FFFFFF"]), stroke=GOLD.body, stroke_width=2, transform=place)
            d.path(smooth([(0, 46), (9, 60), (0, 74), (-9, 60)], 0.5), color, transform=place)
    return draw


def grin(light, enraged):
    def draw(d, side):
        mouth = smooth(mirrored([(0, 52, 20), (30, 46, 20), (58, 14, 0.5), (44, 70, 26), (0, 104 if enraged else 92, 22)]))
        d.path(mouth, "#B0184A", stroke="#B0184A", stroke_width=8, stroke_linejoin="round")
        d.path(mouth, d.radial(["#FFFFFF", light]) if enraged else d.linear(["#FFFFFF", "#FFE9A8"]))
        teeth = "M-60 20" + "".join(f"L{x} {78 - x * x / 62 + (-1) ** n * 13:.0f}" for n, x in enumerate(range(-54, 55, 9))) if enraged else (
            "".join(f"M{x * 0.85} 20L{x * 1.1} 100" for x in range(-48, 49, 12)) + "M-58 18Q0 124 58 18")
        d.path(teeth, stroke="#24061A", stroke_width=4 if enraged else 2, clip_path=d.define(f'<clipPath id="ID"><path d="{mouth}"/></clipPath>'))
    return draw


def parts(enraged):
    light = "#FF4AD0" if enraged else "#4CF0FF"
    one = Tone("#FFB0C0", "#C01848", "#2C0414", light) if enraged else Tone("#E8C0FF", "#7A2CD0", "#1A0640", light)
    other = Tone("#B0A8C8", "#302A48", "#08060E", light) if enraged else Tone("#C0FFF4", "#14A0A8", "#04242E", light)
    mask = Tone("#C8C0E0", "#2C2640", "#060410", light) if enraged else Tone("#FFFFFF", "#D0D6EC", "#4A5078", light)
    motley = {-1: one, 1: other}
    return [
        ("collar", (0, 60), "both", [
            {-1: other, 1: one}, *feather((0, 40), (118, 62), 46, -0.2), *feather((0, 44), (62, 160), 48, -0.1),
            motley, *feather((0, 40), (104, 122), 48, -0.05), bell(104, 124, 8), bell(60, 160, 8)]),
        ("bib", (0, 60), "one", [GOLD, ("hull", [(0, 60), (28, 126, 6), (0, 186, 0.5)], 0.0), one, ("eye", 0, 146, 6)]),
        ("peak", (0, -60), "one", [GOLD, ("hull", [(0, -186, 0.5), (14, -140, 20), (40, -100, 20), (30, -50), (0, -50)], -0.1),
                                   one, *[("hull", [(0, y - h, 0.5), (h * 0.6, y, 0.5), (0, y + h, 0.5)], 0.1) for y, h in ((-102, 20), (-138, 11))], bell(0, -190, 13)]),
        ("horn", (36, -60), "both", [
            motley, ("plate", [(8, -62), (44, -140, 46), (126, -166, 56), (178, -84, 0.5), (124, -116, 30), (82, -90, 22), (66, -30)], 0.0),
            *[("lamp", [(x, y - s), (x + s * 0.7, y), (x, y + s), (x - s * 0.7, y)]) for x, y, s in ((54, -92, 13), (82, -122, 11), (116, -133, 8), (144, -120, 5))], bell(178, -72, 19)]),
        ("hand", (150, 40), "both", [
            cards("#FF2A5A" if enraged else "#7A2CD0"),
            GLOVE, ("plate", [(128, 48), (136, 66), (118, 92, 6), (108, 84, 6)], 0.1),
            *[("plate", [(x - 6, 62), (x + 6, 62), (x + lean + 6, 102, 6), (x + lean - 6, 104, 6)], 0.2) for x, lean in ((137, -3), (149, 0), (161, 3), (172, 7))],
            ("plate", [(134, 28), (168, 28), (180, 70, 8), (128, 72, 8)], 0.2), *[("groove", [(x, 44), (x + (x - 152) * 0.2, 62)]) for x in (143, 153, 163)],
            {-1: other, 1: one}, ("plate", [(120, 0, 0.5), (140, 12), (151, -8, 0.5), (162, 12), (182, 0, 0.5), (170, 36), (132, 36)], 0.1), ("core", 151, 23, 4)]),
        ("mask", (0, 0), "one", [
            mask, ("hull", [(0, -66), (60, -60, 14), (72, 0, 20), (62, 58, 24), (24, 112, 14), (0, 130, 3)], 0.15), grin(light, enraged),
            one, *both_sides("plate", [(33, -52, 0.5), (43, -12), (33, 34, 0.5), (23, -12)], 0.0),
            other, *both_sides("panel", [(9, 2), (20, -18, 8), (60, -32), (52, -2, 12)]), *both_sides("lamp", [(18, -2), (25, -14), (52, -24), (46, -7)]),
            Tone("#FFD0D8", "#E02050", "#40061A", light), ("hull", [(0, 8, 6), (13, 26, 8), (0, 40, 8)], 0.15),
            GOLD, ("hull", [(0, -80), (40, -76, 14), (76, -50), (72, -32), (38, -54, 14), (0, -38, 1)], 0.05), other, ("eye", 0, -60, 7)]),
    ]


def playing_card():
    d = Drawing(52)
    d.glow(0, 0, 26, "#FF3A5A", 0.9)
    d.path(smooth([(-10, -15), (10, -15), (10, 15), (-10, 15)], 3), RED, stroke=RIM, stroke_width=2.5)
    d.path(smooth([(0, -10), (6, 0), (0, 10), (-6, 0)], 0.5), "#FFFFFF")
    d.write("bosses/metal_joker/card")


def juggling_ball():
    d = Drawing(110)
    deadly(d, smooth(ring(16, 29), 6), 54)
    d.path(smooth(ring(5, 23, 0, 10), 1), "#FFFFFF", stroke=ORANGE, stroke_width=1)
    d.write("bosses/metal_joker/ball")


if __name__ == "__main__":
    for name, enraged, aura in (("metal_joker", False, "#A060FF"), ("metal_joker/enraged", True, "#FF3AA0")):
        draw_boss(name, 430, Tone("#FFFFFF", "#888888", "#000000", aura), 1.9, parts(enraged))
    playing_card()
    juggling_ball()
