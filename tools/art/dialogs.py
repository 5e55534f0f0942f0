#!/usr/bin/env python3
"""The finery of dialogs: the rewards' band of light, ribbons, crests, bubbles, the countdown's dial, energy packs."""
from kit import GOLD, SHADOW, STEEL, honeycomb, rect, stars
from pen import Drawing, Tone, mix, ring, smooth
from ui import CYAN, EDGE, box

INK = "#0B0E2C"
AZURE = Tone("#D0ECFF", "#3A6CF0", "#122070", "")
ASH = Tone("#B8B4D0", "#5E5880", "#221C3C", "")


def piece(d, points, tone, shade=0.0, radius=3):
    d.path(smooth(points, radius), INK, stroke=INK, stroke_width=5, stroke_linejoin="round")
    d.plate(points, tone, 1.4, shade, radius)


def band():
    """Across the whole screen. It opens from a slit, so only its upper and lower edges are sliced."""
    d = Drawing(800, 433, slice="0 30 0 30", scale=0.75)
    rect(d, -400, -206, 800, 412, d.linear(["#43207A", ("#241660", 1, 0.4), ("#171048", 1, 0.8), "#2A1660"]))
    honeycomb(d, 30, d.radial([("#C89CFF", 0), ("#C89CFF", 1)], 0.5, 0.5, 0.6), 0.14)
    d.glow(0, 10, 380, "#8A4CF0", 0.6, 0.5)
    stars(d, 50, 5, 0.6)
    gold = d.linear([("#C8641C", 0.7), ("#FFC93C", 1, 0.25), ("#FFFBE0", 1, 0.5), ("#FFC93C", 1, 0.75), ("#C8641C", 0.7)], -400, 0, 400, 0, True)
    for side in (-1, 1):
        rect(d, -400, side * 206 - 5, 800, 10, gold, filter=d.blur(3), opacity=0.8)
        rect(d, -400, side * 206 - 2.5, 800, 5, gold)
        rect(d, -400, side * 195 - 0.7, 800, 1.4, gold, opacity=0.45)
    d.write("dialogs/band")


def ribbon(name, face, metal):
    d = Drawing(660, 150)
    for side in (-1, 1):
        for fin, (reach, y) in enumerate(((292, 34), (310, 8), (324, -22))):
            piece(d, [(side * 200, y - 12), (side * reach, y - 16), (side * (reach - 26), y + 12), (side * 200, y + 18)], metal, 0.12 * fin - 0.25, 2)
    plate = [(-250, -12), (-216, -60), (216, -60), (250, -12), (216, 38), (-216, 38)]
    d.path(smooth(plate, 8), SHADOW, filter=d.blur(5), opacity=0.7, transform="translate(0 8)")
    piece(d, plate, metal, 0.15, 8)
    inner = smooth([(-238, -12), (-211, -51), (211, -51), (238, -12), (211, 29), (-211, 29)], 5)
    d.path(inner, d.linear(face), stroke=metal.deep, stroke_width=2)
    d.path(smooth([(-230, -16), (-208, -47), (208, -47), (230, -16)], 4), d.linear([("#FFFFFF", 0.34), ("#FFFFFF", 0.05)]))
    piece(d, [(0, 26), (18, 42), (0, 62), (-18, 42)], metal, 0.2, 2)
    d.core(0, 43, 6, CYAN if metal is GOLD else "#FF4F5E")
    d.write(f"dialogs/ribbon_{name}")


def wings(d, metal, x, y, size):
    for side in (-1, 1):
        for fin, (reach, rise) in enumerate(((66, -6), (84, 22), (98, 56))):
            root = 30 - fin * 17
            points = [(0, root + 14), (reach - 16, root - rise * 0.55 + 12), (reach, root - rise * 0.8 - 12), (0, root - 12)]
            piece(d, [(side * (x + px * size), y + py * size) for px, py in points], metal, 0.14 * fin - 0.2, 2)


def crest(name, metal, field):
    """It stands behind a ribbon, which hides its foot."""
    d = Drawing(300, 170, scale=1.25)
    wings(d, metal, 40, 26, 1)
    piece(d, [(x, y + 6) for x, y in ring(6, 80)], metal, 0.1, 5)
    d.plate([(x, y + 6) for x, y in ring(6, 66)], field, 1.4, -0.2, 4)
    if metal is GOLD:
        d.glow(0, 4, 62, "#FFF2B0", 0.8)
    piece(d, [(x, y + 6) for x, y in ring(5, 50, 0, 23)], metal, 0.35, 2)
    if metal is not GOLD:
        d.path(smooth([(14, -74), (-4, -34), (14, -12), (-10, 18), (4, 44), (-6, 84)], 0, False), stroke=INK, stroke_width=7)
    d.write(f"dialogs/{name}")


def medal():
    d = Drawing(400, 260)
    wings(d, GOLD, 62, 14, 1.34)
    piece(d, ring(12, 122, 0, 104), GOLD, -0.1, 2)
    piece(d, ring(6, 104), GOLD, 0.25, 6)
    d.plate(ring(6, 88), AZURE, 1.6, -0.25, 5)
    d.glow(0, 20, 76, CYAN, 0.45)
    d.write("dialogs/medal")


def bubble():
    d = Drawing(112, 112, slice="36")
    shape = box(96, 96, 14)
    d.path(shape, SHADOW, filter=d.blur(3), opacity=0.8, transform="translate(0 2)")
    d.path(shape, d.linear(["#222C74", "#141A4C"]), stroke=d.linear(["#C8F8FF", "#5FC8F0"]), stroke_width=2.4)
    d.write("dialogs/bubble")
    d = Drawing(40, 24)
    d.path([(-16, -12, 0), (16, -12, 0), (16, -10, 0), (0, 9, 1), (-16, -10, 0)], "#141A4C")
    d.path(smooth([(-16, -10), (0, 9), (16, -10)], 1, False), stroke="#5FC8F0", stroke_width=2.4, stroke_linecap="round")
    d.write("dialogs/bubble_tail")


def dial():
    d = Drawing(270)
    d.circle(0, 0, 128, d.linear([STEEL.body, STEEL.deep]), stroke=INK, stroke_width=3)
    d.circle(0, 0, 121, "#0A0820")
    d.circle(0, 0, 90, d.radial(["#4A1C4C", "#1A1038"], 0.5, 0.8, 0.8), stroke=mix(EDGE, INK, 0.3), stroke_width=2)
    marks = dict(stroke_width=19, stroke_dasharray="60.6 6", transform="rotate(-88.4)")
    d.circle(0, 0, 106, "none", stroke="#2A2450", **marks)
    d.write("dialogs/dial")
    d = Drawing(270)
    d.circle(0, 0, 106, "none", stroke="#FF7A3C", filter=d.blur(5), **marks)
    d.circle(0, 0, 106, "none", stroke=d.linear(["#FF5A4C", "#FFE27A"], 0, 0, 1, 0), **marks)
    d.write("dialogs/dial_fill")


def energy(name, cells, light="#B8F23C", tone=Tone("#F4FFC0", "#7CD824", "#14601C", "")):
    d = Drawing(190)
    for x, y, turn, size in cells:
        d.add(f'<g transform="translate({x} {y}) rotate({turn}) scale({size})">')
        d.glow(0, 0, 78, light, 0.55)
        piece(d, [(-14, -72), (14, -72), (14, -58), (-14, -58)], STEEL, 0.2, 3)
        piece(d, [(-36, -48), (36, -48), (36, 52), (-36, 52)], tone, 0, 6)
        rect(d, -29, -42, 9, 88, "#FFFFFF", opacity=0.3)
        for top in (-62, 46):
            piece(d, [(-41, top), (41, top), (41, top + 20), (-41, top + 20)], STEEL, 0, 5)
        bolt = [(10, -34), (-20, 8), (-3, 8), (-9, 38), (21, -6), (4, -6)]
        d.path(smooth(bolt, 1), "#FFFFFF", stroke=tone.deep, stroke_width=6, stroke_linejoin="round", paint_order="stroke")
        d.add("</g>")
    d.write(f"dialogs/{name}")


def small_parts():
    d = Drawing(52)
    piece(d, [(-21, -21), (21, -21), (21, 21), (-21, 21)], Tone("#D0FFDC", "#2FC878", "#0A6A48", ""), 0, 8)
    d.path("M-11 0H11M0 -11V11", stroke="#FFFFFF", stroke_width=6, stroke_linecap="round")
    d.write("dialogs/more")
    for name, tone in (("on", Tone("#FFD98A", "#E0821C", "#7A3400", "")), ("off", Tone("#6F84C8", "#2C3A7A", "#121636", ""))):
        d = Drawing(52)
        piece(d, ring(6, 23), tone)
        d.write(f"dialogs/dot_{name}")


def main():
    band()
    ribbon("gold", ["#FFA43C", "#F0641E", "#B8341C"], GOLD)
    ribbon("red", ["#D83A5A", "#981C44", "#5A0E34"], ASH)
    crest("crest", GOLD, AZURE)
    crest("crest_broken", ASH, Tone("#FF9EB0", "#981C44", "#3A0B2E", ""))
    medal()
    bubble()
    dial()
    one, three = [(0, 2, 8, 1)], [(-48, 2, -18, 0.8), (48, 2, 18, 0.8), (0, 8, 0, 1.05)]
    energy("energy_one", one)
    energy("energy_three", three)
    blue = "#3FCBFF", Tone("#E8FFFF", "#2FA8F0", "#0B479C", "")
    energy("chapter_energy_one", one, *blue)
    energy("chapter_energy_three", three, *blue)
    small_parts()


if __name__ == "__main__":
    main()
