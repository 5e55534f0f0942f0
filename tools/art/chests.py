#!/usr/bin/env python3
"""The equipment chests: their skeletons' parts, whose lights take the colour of what is inside, their pictures in the
shop, the vault in which they open, and the set chest's banner."""
import random

from kit import GOLD, STEEL, rect, stars
from pen import Drawing, Tone, flipped, mirrored, mix, ring, smooth

SKINS = {"common": "#C9D4F0", "rare": "#5CF03C", "epic": "#3E9BFF", "mythical": "#E05CFF", "unique": "#FF8A2A",
         "legendary": "#FF3A44", "immortal": "#2AF0F0"}
DARK = Tone("#56639C", "#1A1F48", "#07091E", "#FFFFFF")
ICE = Tone("#FFFFFF", "#A8E8FF", "#2A68B0", "#FFFFFF")
# Hull, trim, own light, and whether it wears wings and a crown.
CHESTS = {"rare": (Tone("#A8D0FF", "#2559D0", "#0B1850", "#FFFFFF"), STEEL, "#6FF3FF", False),
          "myth": (Tone("#D8A8FF", "#6A22C8", "#1C0648", "#FFFFFF"), GOLD, "#FF7CF0", True),
          "set": (Tone("#A8F0FF", "#1688B8", "#06284A", "#FFFFFF"), ICE, "#8FF6FF", True)}
SIDES = (list, flipped)


def jewel(d, x, y, r, light):
    corners = [(x + px, y + py * 1.15) for px, py in ring(6, r)]
    d.glow(x, y, r * 2.3, light, 0.9)
    for i, share in enumerate((0.45, -0.15, -0.5, -0.3, 0.2, 0.75)):
        shade = mix(light, "#FFFFFF", share) if share > 0 else mix(light, "#100828", -share)
        d.path(smooth([(x, y), corners[i], corners[(i + 1) % 6]], 0), shade)
    d.path(smooth([(x + px, y + py * 1.15) for px, py in ring(6, r * 0.5)], 0), d.linear(["#FFFFFF", light]))
    d.path(smooth(corners, 0), stroke="#FFFFFF", stroke_width=1.5, opacity=0.8)


def body(d, hull, trim, light, royal):
    for side in SIDES:
        if royal:
            for feather in ([(150, 92), (208, 80), (232, 44), (150, 56)], [(150, 62), (222, 42), (250, -8), (150, 18)],
                            [(150, 28), (226, -12), (252, -84), (196, -42), (150, -24)]):
                d.plate(side(feather), trim, 1.6, -0.1, 3)
        else:
            d.plate(side([(160, 6), (194, 14), (194, 76), (160, 86)]), DARK, 1.6, 0.2, 8)
            d.lamp(side([(180, 28), (186, 28), (186, 62), (180, 62)]), light, 4)
        d.plate(side([(104, 120), (172, 120), (180, 156), (112, 156)]), trim, 1.6, -0.4, 5)
    d.plate(mirrored([(172, -14), (160, 138)]), hull, 2, -0.1, 8)
    for side in SIDES:
        d.plate(side([(66, 30), (122, 30), (118, 104), (40, 104), (66, 72)]), DARK, 1.2, 0, 4)
        for y, x in ((44, 78), (62, 78), (80, 72)):
            d.lamp(side([(x, y), (110, y), (110, y + 7), (x - 3, y + 7)]), light, 4)
    d.plate(mirrored([(166, 116), (164, 142)]), trim, 1.6, -0.2, 5)
    for side in SIDES:
        d.plate(side([(134, -10), (174, -10), (170, 144), (116, 144), (132, 110)]), trim, 1.8, 0, 5)
        for y in (34, 76, 124):
            d.circle(side([(151, y)])[0][0], y, 5, d.radial(["#FFFFFF", trim.body, trim.deep], 0.35, 0.3, 0.8))
    d.plate(mirrored([(182, -18), (180, 12)]), trim, 1.8, 0.1, 6)
    d.plate(mirrored([(40, -20), (56, 4), (54, 56), (0, 104)]), trim, 2, 0.1, 5)
    d.plate(mirrored([(0, -8), (40, 12), (40, 52), (0, 86)]), DARK, 1.2, -0.3, 4)
    jewel(d, 0, 36, 30, light)


def crown(d, trim, light, y):
    d.plate(mirrored([(0, y - 62), (20, y - 20), (46, y - 44), (52, y - 12), (84, y - 26), (70, y + 12)]), trim, 1.8, 0.1, 2)
    jewel(d, 0, y - 12, 12, light)


def lid(d, hull, trim, light, royal):
    if royal:
        crown(d, trim, light, -136)
    d.plate(mirrored([(126, -134, 24), (168, -92, 30), (176, -24)]), hull, 2, 0.05)
    d.path([(-118, -126), (118, -126), (140, -102), (-140, -102)], d.linear([("#FFFFFF", 0.5), ("#FFFFFF", 0.03)]))
    for side in SIDES:
        d.plate(side([(44, -92), (108, -92), (118, -56), (58, -56)]), DARK, 1.2, 0, 4)
        d.lamp(side([(58, -79), (102, -79), (105, -69), (62, -69)]), light, 4)
        d.plate(side([(100, -139), (132, -139, 20), (174, -94, 26), (180, -30), (136, -30), (130, -92, 20)]), trim, 1.8)
    d.plate(mirrored([(24, -140), (34, -40)]), trim, 1.8, 0, 4)
    d.lamp(mirrored([(0, -112), (12, -88), (0, -60)]), light, 5)
    d.plate(mirrored([(180, -46), (184, -20)]), trim, 1.8, 0.15, 6)
    d.lamp(mirrored([(174, -22), (174, -16)]), light, 7)


def raised(d, hull, trim, light, royal):
    """The open lid from within, and the light that fills the chest."""
    if royal:
        crown(d, trim, light, -196)
    d.plate(mirrored([(150, -204, 20), (180, -170), (150, -50)]), trim, 2, -0.1, 8)
    inside = mirrored([(138, -186, 14), (160, -162), (134, -58)])
    d.path(inside, d.linear([hull.deep, (mix(hull.body, light, 0.4), 1, 0.6), mix(light, "#FFFFFF", 0.6)]))
    d.path([(x, y - 124) for x, y in ring(8, 46, 0, 20)], stroke=trim.light, stroke_width=3.0, opacity=0.6)
    d.plate(mirrored([(152, -58), (180, -12)]), trim, 1.6, -0.3, 3)
    d.lamp(mirrored([(140, -50), (162, -14)]), mix(light, "#FFFFFF", 0.5), 12)


def beams(d, light):
    for x, width, height in ((-230, 46, 380), (-120, 56, 520), (0, 80, 600), (120, 56, 520), (230, 46, 380)):
        d.path([(x * 0.5 - 34, -20), (x * 1.3 - width, -height), (x * 1.3 + width, -height), (x * 0.5 + 34, -20)],
               d.linear([(light, 0), (light, 0.25, 0.55), (mix(light, "#FFFFFF", 0.5), 0.7, 1)]), filter=d.blur(7))


def chests():
    for name, (hull, trim, own, royal) in CHESTS.items():
        d = Drawing(540, 420)
        for part in (lid, body):
            part(d, hull, trim, own, royal)
        d.write(f"chest_shop/{name}", 0.6)
        for skin, light in SKINS.items() if name != "set" else ():
            for part, joint in ((body, (0, 156)), (lid, (0, -20)), (raised, (0, -14))):
                d = Drawing(540)
                part(d, hull, trim, light, royal)
                d.crop(joint, 20)
                d.write(f"chests/{name}/{skin}/{part.__name__}")
            d = Drawing(540, scale=0.25)
            beams(d, light)
            d.crop((0, -20), 20)
            d.write(f"chests/{name}/{skin}/beams")


def dais():
    d = Drawing(720, 300)
    for y, rx, ry, shade in ((34, 340, 92, "#0C1034"), (12, 340, 92, "#1E2668"), (8, 286, 74, "#0C1034"), (-8, 286, 74, "#2C3888")):
        outline = f"M{-rx} {y}a{rx} {ry} 0 1 0 {2 * rx} 0a{rx} {ry} 0 1 0 {-2 * rx} 0Z"
        d.path(outline, d.linear([mix(shade, "#080818", 0.5), shade]), stroke=d.linear([("#7FA6FF", 0.2), "#9FC0FF"]), stroke_width=2)
    d.path("M-252 -8a252 62 0 1 0 504 0a252 62 0 1 0 -504 0Z", stroke="#6FF3FF", stroke_width=5, stroke_dasharray="46 20", opacity=0.8)
    d.glow(0, -6, 260, "#04051A", 1, 0.22)
    d.write("chest_shop/dais")


def card(name, width, height, deep, middle, light):
    d = Drawing(width, height)
    outline = smooth(mirrored([(width / 2 - 3, 3 - height / 2), (width / 2 - 3, height / 2 - 3)]), 26)
    d.path(outline, d.linear([deep, (middle, 1, 0.35), (deep, 1, 0.75), "#0A0D2C"]))
    clip = d.define(f'<clipPath id="ID"><path d="{outline}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    d.glow(0, -height * 0.16, width * 0.7, light, 0.45, 0.7)
    stars(d, 70, width, 0.7)
    if name == "set":
        chance = random.Random(4)
        for x in range(-340, 341, 34):
            top = 110 - chance.uniform(0, 50) - abs(x) * 0.25
            d.path([(x - 36, 230, 0), (x, top, 0), (x + 36, 230, 0)], d.linear([("#C8F4FF", 0.45), (deep, 0.9, 0.7)]))
    d.add("</g>")
    d.path(outline, stroke=d.linear([light, middle]), stroke_width=3)
    d.write(f"chest_shop/card_{name}")


if __name__ == "__main__":
    chests()
    dais()
    card("rare", 334, 560, "#0E1C58", "#1E48B0", "#7FC8FF")
    card("myth", 334, 560, "#240C58", "#5A20A8", "#E0A0FF")
    card("set", 680, 440, "#08244C", "#12609C", "#A8F0FF")
