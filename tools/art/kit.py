#!/usr/bin/env python3
"""What screens are put together from: sky, header, dialog, cards, tabs, banners, chests."""
import random

from pen import Drawing, Tone, mix, ring, smooth
from ui import CYAN, DARK, EDGE, NIGHT, box, button

SHADOW = "#04040F"


def rect(d, x, y, width, height, fill, **more):
    d.path([(x, y, 0), (x + width, y, 0), (x + width, y + height, 0), (x, y + height, 0)], fill, **more)


def stars(d, count, seed, brightest=0.8):
    chance = random.Random(seed)
    for _ in range(count):
        x, y = (chance.random() - 0.5) * d.width, (chance.random() - 0.5) * d.height
        d.circle(x, y, 0.7 + chance.random() ** 3 * 1.6, "#DCE8FF", opacity=f"{chance.uniform(0.15, brightest):.2f}")


def honeycomb(d, radius, fill, opacity):
    """A mesh of hexagons over the whole drawing; `fill` says where it fades."""
    across, down = radius * 3 ** 0.5, radius * 1.5
    columns, rows = int(d.width / across / 2) + 2, int(d.height / down / 2) + 2
    cells = [smooth([(x + (column + row % 2 / 2) * across, y + row * down, 0) for x, y in ring(6, radius)[:4]], 0, False)
             for row in range(-rows, rows) for column in range(-columns, columns)]
    d.path("".join(cells), stroke=fill, stroke_width=1.6, opacity=opacity)


def sky():
    """Behind a whole screen. It is dark where lists lie."""
    d = Drawing(720, 1440, scale=0.6, solid=1)
    rect(d, -360, -720, 720, 1440, d.linear(["#1C1650", ("#110E34", 1, 0.35), ("#090920", 1, 0.75), "#0C1030"]))
    for x, y, r, color, alpha in ((260, -520, 560, "#5B2BB0", 0.7), (-320, -300, 480, "#1F4FC0", 0.5), (-200, 700, 560, "#0E6A8A", 0.5),
                                  (380, 380, 420, "#47206B", 0.6)):
        d.glow(x, y, r, color, alpha)
    honeycomb(d, 46, d.linear([(EDGE, 1), (EDGE, 0, 0.4), (EDGE, 0, 0.7), (EDGE, 0.8)], 0, -720, 0, 720, True), 0.16)
    stars(d, 170, 3, 0.6)
    d.write("kit/sky")


def header():
    """The bar above a screen. Its upper part stretches under a notch."""
    d = Drawing(720, 136, slice="0 116 0 8")
    edge = [(-364, 52, 0), (-250, 52), (-234, 40), (250, 40), (262, 48), (364, 48, 0)]
    shape = smooth([(-364, -72, 0)] + edge + [(364, -72, 0)], 4)
    d.path(shape, SHADOW, filter=d.blur(5), opacity=0.85, transform="translate(0 5)")
    d.path(shape, d.linear(["#0E1238", ("#141A4C", 1, 0.3), "#27338A"]))
    light = d.linear([CYAN, ("#7FA6FF", 1, 0.35), (EDGE, 1, 0.7), "#B98AFF"], -360, 0, 360, 0, True)
    line = smooth(edge, 4, False)
    d.path(line, stroke=light, stroke_width=7, opacity=0.55, filter=d.blur(3.5))
    d.path(line, stroke=light, stroke_width=2.6)
    for x in range(-226, -170, 16):
        d.path([(x, 47, 0), (x + 9, 47, 0), (x + 2, 53, 0), (x - 7, 53, 0)], CYAN, opacity=0.75)
    d.write("kit/header")


def dialog(name, band, edge, body, accent):
    """A panel whose upper band carries the title."""
    d = Drawing(256, 256, slice="100 64 100 124")
    shape = box(232, 232, 24, 6)
    d.path(shape, SHADOW, filter=d.blur(5), opacity=0.8, transform="translate(0 3)")
    d.path(shape, edge, filter=d.blur(5), opacity=0.55)
    d.path(shape, d.linear([body[0], (body[0], 1, 0.48), (body[1], 1, 0.75), body[1]]))
    top = smooth([(-116, -24, 0), (-116, -92), (-92, -116), (92, -116), (116, -92), (116, -24, 0)], 6)
    rect(d, -116, -24, 232, 18, d.linear([(SHADOW, 0.55), (SHADOW, 0)]))
    d.path(top, d.linear(band))
    d.path([(-111, -74, 0), (-111, -90), (-90, -111), (90, -111), (111, -90), (111, -74, 0)], d.linear([("#FFFFFF", 0.22), ("#FFFFFF", 0.03)]))
    for y in (-92, -78, -64, -50):  # vents at the band's left end
        d.path([(-100, y + 8, 0), (-88, y, 0), (-88, y + 5, 0), (-100, y + 13, 0)], accent, opacity=0.4)
    rect(d, -116, -27, 232, 5, accent, filter=d.blur(2), opacity=0.6)
    rect(d, -116, -25.5, 232, 2, accent)
    d.path(shape, stroke=d.linear([mix(edge, "#FFFFFF", 0.7), (edge, 1, 0.4), edge]), stroke_width=2.6)
    for side in (-1, 1):
        mark = smooth([(side * 66, 116, 0), (side * 92, 116), (side * 116, 92), (side * 116, 70, 0)], 4, False)
        d.path(mark, stroke=accent, stroke_width=8, opacity=0.5, filter=d.blur(2.6))
        d.path(mark, stroke=accent, stroke_width=4, stroke_linecap="round")
    d.write(f"kit/{name}")


def card(name, fill, edge, stripe, glows=False):
    """A row of a list; the stripe at its left tells its state from afar."""
    d = Drawing(112, 112, slice="32")
    shape = box(104, 104, 13)
    d.path(shape, edge if glows else SHADOW, filter=d.blur(2.2), opacity=0.8, transform=None if glows else "translate(0 2)")
    d.path(shape, d.linear(fill))
    d.path([(-49, -26, 0), (-49, -38), (-38, -49), (38, -49), (49, -38), (49, -26, 0)], d.linear([("#FFFFFF", 0.12), ("#FFFFFF", 0)]))
    d.path(shape, stroke=d.linear([mix(edge, "#FFFFFF", 0.35), edge, mix(edge, DARK, 0.4)]), stroke_width=2)
    if stripe:
        d.path([(-52, -32, 0), (-46, -27, 1), (-46, 27, 1), (-52, 32, 0)], stripe)
    d.write(f"kit/{name}")


def tabs():
    d = Drawing(96, 88, slice="28")
    d.path(box(90, 80, 14), d.linear([("#05060F", 0.9), ("#10143A", 0.9)]), stroke=d.linear(["#222C66", "#3D57B0"]), stroke_width=2)
    d.write("kit/tab_track")
    d = Drawing(112, 88, slice="36 30 36 30")
    shape = box(96, 68, 11)
    d.path(shape, "#4F8CFF", filter=d.blur(3.5), opacity=0.85)
    d.path(shape, d.linear(["#62A4FF", "#3F68E8", "#3143B8"]), stroke=d.linear(["#E4F4FF", ("#7FA6FF", 0.9)]), stroke_width=2)
    d.path(box(88, 26, 8, 4, 0, -17), d.linear([("#FFFFFF", 0.3), ("#FFFFFF", 0.04)]))
    d.path(box(56, 5, 2, 1, 0, 33), CYAN, filter=d.blur(2.4))
    d.path(box(56, 3.6, 1.5, 1, 0, 33), "#D8FDFF")
    d.write("kit/tab_chosen")


def banner(name, deep, middle, light):
    """The picture at the head of a screen: calm at the left for words, a burst of light at the right."""
    d = Drawing(680, 200, slice="24")
    shape = box(672, 192, 18)
    d.path(shape, SHADOW, filter=d.blur(2.2), opacity=0.8, transform="translate(0 2)")
    clip = d.define(f'<clipPath id="ID"><path d="{shape}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    d.path(shape, d.linear([deep, (mix(deep, middle, 0.45), 1, 0.5), middle], 0, 0, 1, 0.2))
    honeycomb(d, 22, d.linear([(light, 0), (light, 0.1, 0.4), (light, 1)], -340, 0, 340, 0, True), 0.22)
    for turn in range(0, 360, 30):
        a, b = ring(1, 640, turn - 6)[0], ring(1, 640, turn + 6)[0]
        d.path([(215, 6, 0), (215 + a[0], 6 + a[1], 0), (215 + b[0], 6 + b[1], 0)], light, opacity=0.07, filter=d.blur(2))
    d.glow(215, 6, 230, light, 0.85)
    stars(d, 46, 8)
    rect(d, -340, 30, 680, 70, d.linear([(SHADOW, 0), (SHADOW, 0.4)]))
    d.add("</g>")
    d.path(shape, stroke=d.linear([mix(light, "#FFFFFF", 0.4), mix(middle, light, 0.3)]), stroke_width=2.4)
    d.write(f"kit/banner_{name}")


def small_parts():
    d = Drawing(64, 48, slice="22 20 22 20")  # under a time, a balance, a number
    d.path(box(60, 44, 11, 6), d.linear(["#05060F", NIGHT]), stroke="#3D57B0", stroke_width=1.6)
    d.write("kit/pill")
    d = Drawing(112, 112, slice="32")  # the dark glass over what is locked
    d.path(box(104, 104, 13), "#060718", opacity=0.86, stroke="#38446E", stroke_width=2)
    d.write("kit/veil")
    d = Drawing(240)  # behind the icon of an empty list
    d.glow(0, 0, 120, EDGE, 0.6)
    d.circle(0, 0, 74, d.linear(["#1B2258", "#0C0F2E"]), stroke="#3D57B0", stroke_width=2)
    d.circle(0, 0, 96, "none", stroke=EDGE, stroke_width=2, stroke_dasharray="3 11", stroke_linecap="round", opacity=0.7)
    for turn, r in ((50, 6), (215, 4), (300, 3)):
        d.core(*ring(1, 96, turn)[0], r, CYAN)
    d.write("kit/orbit")
    button("button_off", "#565E86", "#343A5E")


GOLD = Tone("#FFF6C8", "#FFC93C", "#9A5200", "#FFFFFF")
STEEL = Tone("#FFFFFF", "#9FB0D8", "#38446E", "#FFFFFF")
# Body, fittings and light, from the plainest to the richest.
CHESTS = [(Tone("#C8D4F4", "#66779F", "#1E2648", ""), STEEL, CYAN), (Tone("#D0FFDC", "#2FB870", "#0A4A38", ""), STEEL, "#B8FFB0"),
          (Tone("#D0ECFF", "#3A8CF0", "#122C80", ""), STEEL, CYAN), (Tone("#EEDCFF", "#9250F0", "#341078", ""), GOLD, "#FF9EF0"),
          (Tone("#FFD8C8", "#F0424E", "#6A0A30", ""), GOLD, "#FFF2B0")]


def chest(grade, is_open, name=None):
    body, metal, light = CHESTS[grade - 1]
    d = Drawing(112, scale=1.75)
    d.glow(0, 40, 50, SHADOW, 1, 0.22)

    def piece(points, tone, shade=0.0, radius=3):
        d.path(smooth(points, radius), "#0B0E2C", stroke="#0B0E2C", stroke_width=4, stroke_linejoin="round")
        d.plate(points, tone, 1.2, shade, radius)

    if grade >= 3:  # fins, and more of them with each grade
        for side in (-1, 1):
            for fin in range(grade - 2):
                y = 22 - fin * 13
                piece([(side * 34, y + 10), (side * (48 + fin * 2), y), (side * (50 + fin * 2), y - 12), (side * 34, y - 3)], metal, -0.1, 1.5)
    if is_open:
        piece([(-38, -2), (-42, -30), (-32, -42), (32, -42), (42, -30), (38, -2)], body, -0.25)
        d.path([(-31, -4), (-34, -28), (-28, -35), (28, -35), (34, -28), (31, -4)], body.deep)
        piece([(-39, 6), (-33, -8), (33, -8), (39, 6)], Tone(metal.body, "#10142E", "#05060F", ""), -0.6, 2)
    piece([(-39, 2), (39, 2), (36, 38), (-36, 38)], body, -0.1)
    if not is_open:
        if grade == 5:
            piece([(-16, -28), (-20, -46), (-8, -38), (0, -51), (8, -38), (20, -46), (16, -28)], metal, 0.2, 1)
        piece([(-41, 2), (-41, -16), (-29, -31), (29, -31), (41, -16), (41, 2)], body, 0.2)
    for side in (-1, 1):
        top = 3 if is_open else -31
        piece([(side * 19, top), (side * 28, top), (side * 28, 39), (side * 19, 39)], metal, 0, 1.5)
    piece([(-42, 0), (42, 0), (42, 8), (-42, 8)], metal, 0.1, 2)
    piece([(x, y + 7) for x, y in ring(6, 14)], metal, 0.2, 2)
    if is_open:
        d.circle(0, 7, 5.5, body.deep)
    else:
        d.core(0, 7, 6.5, light)
    d.write(name or f"kit/chest{grade}{'_open' if is_open else ''}")


def main():
    sky()
    header()
    dialog("dialog", ["#4468E0", "#2C43A8", "#222F84"], EDGE, ["#1A2058", "#0F1234"], CYAN)
    dialog("dialog_gold", ["#F0A030", "#C8641C", "#8E3A1C"], "#FFB83C", ["#2A1C4C", "#140E30"], "#FFF2B0")
    card("card", ["#27317A", "#1A2158", "#151A48"], "#4560C0", "#5B8CFF")
    card("card_ready", ["#5A4468", "#382C5C", "#281F50"], "#FFC23C", "#FFE27A", glows=True)
    card("card_done", [("#151A40", 0.9), ("#0F1230", 0.9)], "#27326E", None)
    card("card_own", ["#1C5A7C", "#163A64", "#142A54"], "#4FD8F0", CYAN, glows=True)
    tabs()
    banner("violet", "#1A1250", "#6B35C9", "#E0A8FF")
    banner("amber", "#2E1030", "#C4501B", "#FFD98A")
    banner("teal", "#0A1A44", "#0E7A9A", "#8FF6FF")
    small_parts()
    for grade in range(1, len(CHESTS) + 1):
        chest(grade, False)
        chest(grade, True)
    chest(2, False, "daily/ChestClose")
    chest(2, True, "daily/icon_chest_off")


if __name__ == "__main__":
    main()
