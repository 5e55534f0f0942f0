#!/usr/bin/env python3
"""Cosmic Rider: a horned biker on a chopper that burns star fire. In its skin "blazing" the helmet is gone and the
skull burns."""
from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from hull import twice
from pen import Drawing, Tone, mirrored, mix, ring, smooth

FOLDER = "bosses/cosmic_rider"
BONE = Tone("#FFFFFF", "#EDE4CC", "#6A5540", "#FF5A2A")


def fire(x, y, width, height, colour, lean=0):
    """Three tongues that rise from a point."""
    outline = [(0, 0.06, 9), (0.5, -0.08, 12), (0.52, -0.36, 12), (0.4, -0.66, 0), (0.24, -0.46, 4), (0.16, -0.74, 12), (-0.04, -1, 0),
               (-0.12, -0.68, 12), (-0.24, -0.5, 4), (-0.42, -0.76, 0), (-0.54, -0.34, 12), (-0.5, -0.08, 12)]

    def draw(d, side):
        for share, fill, soft in ((1, colour, 3), (1, d.linear([mix(colour, "#C000A0", 0.45), colour]), 0),
                                  (0.62, d.linear([mix(colour, "#FFFFFF", 0.45), "#FFFFFF"]), 0)):
            d.path([(side * (x + (px * width - py * lean) * share), y + py * height * share, r) for px, py, r in outline], fill,
                   filter=d.blur(soft) if soft else None)
    return draw


def tyre(top, bottom, half, colour):
    """Seen from above, with a tread of light."""
    def draw(d, _):
        outline = mirrored([(0, top, half), (half, top, half), (half, bottom, half), (0, bottom, half)])
        d.path(outline, d.linear(["#1A1830", "#56547C", "#1A1830"], 0, 0, 1, 0), stroke=colour, stroke_width=2.4)
        tread = "".join(f"M{-half + 6} {y - 7}L0 {y + 3}L{half - 6} {y - 7}" for y in range(top + 20, bottom - 8, 13))
        d.path(tread, stroke=colour, stroke_width=5, filter=d.blur(2), opacity=0.8)
        d.path(tread, stroke=mix(colour, "#FFFFFF", 0.6), stroke_width=2.4)
    return draw


def pipe(points, width):
    """A chrome tube."""
    def draw(d, side):
        course = [(x * side, y, 26) for x, y in points]
        for colour, share, shift in (("#0A0A1E", 1.25, 0), ("#6F7BA8", 1, 0), ("#C9D4F2", 0.62, -0.1), ("#FFFFFF", 0.2, -0.2)):
            d.path(smooth(course, closed=False), stroke=colour, stroke_width=width * share, stroke_linecap="round",
                   transform=f"translate({width * shift:.1f} {width * shift:.1f})")
        d.marks += [(x + dx, y + dx) for x, y, _ in course for dx in (-width / 2, width / 2)]
    return draw


def chequers(d, side):
    for row in range(2):
        for column in range(6):
            x, y = 66 + column * 10, 20 + row * 10 - column * 7
            d.path([(side * (x + px), y + py, 0) for px, py in ((0, 0), (10, -7), (10, 3), (0, 10))], "#F4F6FF" if (row + column) % 2 else "#0C0A1E")


def skull(flame):
    def draw(d, _):
        for side in (1, -1):
            d.path([(side * x, y, 4) for x, y in ((4, -68), (23, -80), (22, -62), (9, -58))], "#16040A")
            d.core(side * 14, -67, 3.6, flame)
        d.path([(0, -60, 1), (4, -50, 1), (-4, -50, 1)], "#16040A")
        d.path("M-15 -43Q0 -37 15 -43" + "".join(f"M{x} -46V-33" for x in (-10, -5, 0, 5, 10)) + "M4 -104l-5 10l6 5l-3 8",
               stroke="#2A1410", stroke_width=1.6)
    return draw


def parts(paint, chrome, leather, blazing):
    flame = paint.accent
    horns = [chrome, *twice(("plate", [(20, -92), (40, -98, 10), (46, -132, 1), (58, -92, 16), (26, -72)], 0.4))]
    if blazing:
        head = [*horns, BONE, ("hull", [(0, -106, 14), (28, -100, 18), (30, -62, 6), (19, -52), (15, -31, 5), (0, -28, 5)], 0.3), skull(flame)]
        blades = [chrome, ("plate", [(110, -6), (172, -66, 20), (188, -128, 1), (186, -48, 24), (136, 16)], 0.4),
                  ("plate", [(112, 20), (168, 0, 14), (198, -34, 1), (178, 18, 16), (112, 44)], 0.3)]
    else:
        head = [*horns, paint, ("hull", [(0, -108, 16), (29, -102, 20), (32, -60, 8), (18, -34, 4), (0, -26, 3)], 0.2),
                chrome, ("hull", [(0, -114, 2), (5, -106), (5, -82), (0, -76)], 0.5), leather,
                ("hpanel", [(0, -72), (28, -84, 3), (26, -60, 4), (7, -52), (5, -36), (0, -34)]),
                ("hlamp", [(0, -66), (24, -77), (22, -66), (3, -58), (2, -42), (0, -42)])]
        blades = []
    mouths = ((58, -138), (88, -118), (116, -88))
    return [
        *[(f"flame_{name}", (x, y), "both", [fire(x, y, 24, 80 if blazing else 62, flame, 8 + 6 * n)])
          for n, (name, (x, y)) in enumerate(zip(("inner", "middle", "outer"), mouths))],
        ("rear_wheel", (0, -120), "one", [tyre(-196, -80, 33, flame), leather, ("hull", [(0, -132, 4), (38, -146, 2), (42, -90), (0, -90)], -0.15)]),
        ("pipes", (30, -20), "both", [
            *[pipe([(30, 8 * n - 20), (x - 6, y + 62), (x, y + 8)], 15) for n, (x, y) in enumerate(mouths)], chrome,
            *[row for x, y in mouths for row in (("plate", [(x - 13, y - 3), (x + 13, y - 1), (x + 8, y + 20), (x - 11, y + 19)], 0.1),
                                                 ("lamp", [(x - 9, y - 3), (x + 10, y - 2), (x + 9, y + 3), (x - 9, y + 2)]))]]),
        ("gun", (98, 60), "both", [
            chrome, *[("barrel", x, 70, 8, -length) for x, length in ((89, 56), (107, 56), (98, 62))],
            leather, ("plate", [(82, 106), (114, 106), (114, 115), (82, 115)], 0.3), ("plate", [(80, 30), (116, 24), (118, 76, 5), (78, 76, 5)], 0.15),
            ("lamp", [(86, 64), (110, 64), (110, 69), (86, 69)])]),
        ("fairing", (40, 30), "both", [
            *blades, paint, ("plate", [(34, 78), (84, 58, 20), (140, 14, 20), (166, -62, 1), (126, -30, 14), (70, 2, 14), (34, 0)], 0.08), chequers,
            ("lamp", [(132, -16), (155, -42), (139, 0)]), chrome, ("plate", [(52, 50, 8), (72, 46, 8), (74, 84, 6), (54, 88, 6)], 0.0), ("eye", 63, 74, 4.5)]),
        ("front_wheel", (0, 90), "one", [
            tyre(96, 208, 25, flame), lambda d, _: [pipe([(27, 60), (33, 166)], 9)(d, side) for side in (1, -1)],
            chrome, *twice(("plate", [(28, 154), (40, 156), (64, 178, 1), (28, 176)], 0.4)),
            paint, ("hull", [(0, 90), (24, 90), (23, 130, 8), (0, 156, 1)], 0.15), chrome, ("hull", [(0, 100), (4, 100), (4, 134), (0, 146)], 0.6)]),
        ("frame", (0, 0), "one", [
            leather, ("hull", [(0, -100), (36, -96), (48, -20), (44, 60), (0, 70)], -0.2),
            *twice(("plate", [(22, -24), (58, -14, 8), (66, 22, 8), (50, 44, 4), (30, 24)], 0.15)),
            paint, ("hull", [(0, -6), (24, -2, 12), (33, 30, 14), (22, 60), (0, 62)], 0.2)]),
        ("mane", (0, -84), "one", [fire(0, -84, 76 if blazing else 40, 122 if blazing else 74, flame)]),
        ("torso", (0, -10), "one", [
            leather, ("hull", [(0, -72), (46, -68, 8), (42, -28, 10), (22, 8, 5), (0, 14)], 0.2),
            chrome, *twice(*[("plate", [(5, y + 8), (w, y - 4), (w - 3, y + 4), (5, y + 14)], 0.3) for y, w in ((-30, 36), (-17, 29))]),
            paint, ("eye", 0, 2, 6)]),
        ("nose", (0, 60), "one", [
            lambda d, _: [pipe([(8, 62), (40, 52), (56, 26), (92, 30)], 7)(d, side) for side in (1, -1)],
            paint, ("hull", [(0, 44, 4), (26, 38, 3), (44, 58, 4), (34, 92, 10), (0, 118, 3)], 0.25),
            leather, *twice(("panel", [(20, 76), (38, 60), (31, 86), (17, 98)]), ("lamp", [(23, 79), (34, 68), (29, 84), (21, 91)])),
            chrome, ("eye", 0, 74, 10)]),
        ("arm", (46, -54), "both", [
            leather, ("plate", [(50, -60), (74, -62), (100, -22, 8), (80, -8)], 0.2), ("plate", [(78, -22, 5), (102, -26, 8), (90, 20), (70, 16)], 0.3),
            paint, ("plate", [(76, -6), (100, -10), (93, 14), (71, 12)], 0.1), chrome, ("plate", [(66, 16, 5), (92, 18, 5), (90, 40, 7), (66, 38, 7)], 0.25),
            *[("groove", [(x, 28), (x, 38)]) for x in (72, 78, 84)],
            ("plate", [(64, -76), (92, -96, 1), (78, -62)], 0.5), ("plate", [(74, -62), (108, -64, 1), (80, -46)], 0.5),
            paint, ("plate", [(34, -76, 6), (66, -82, 16), (86, -52, 8), (72, -34, 4), (40, -46, 8)], 0.2), ("lamp", [(46, -56), (76, -48), (71, -42), (45, -51)])]),
        ("head", (0, -44), "one", head),
    ]


def blue_bomb():
    """Blue while it is harmless, in a cage of the colours that kill."""
    d = Drawing(84)
    d.glow(0, 0, 42, "#3C8CFF", 0.9)
    d.path([(x, y, 1) for x, y in ring(8, 33, inner=20)], d.radial([ORANGE, (ORANGE, 1, 0.6), RED]), stroke=RIM, stroke_width=2.6, stroke_linejoin="round")
    d.circle(0, 0, 20, d.radial(["#FFFFFF", ("#7FD4FF", 1, 0.35), ("#1F5CFF", 1, 0.75), "#101C80"]), stroke=RIM, stroke_width=3)
    d.write(f"{FOLDER}/blue_bomb")


def headlight():
    """Shines downwards from its upper end."""
    d = Drawing(220, 520, scale=0.5, pivot="0.5 1")
    d.path([(-30, -250), (30, -250), (90, 240), (-90, 240)], d.linear([("#FFFFFF", 0.75), ("#FFFFFF", 0.35), ("#FFFFFF", 0)]), filter=d.blur(5))
    d.write(f"{FOLDER}/headlight")


def road():
    """One length of the lane that it races along, upwards."""
    d = Drawing(170, 130, scale=1, solid=1)
    d.add(f'<rect x="-85" y="-65" width="170" height="130" fill="{d.linear([("#FFFFFF", 0.45), ("#FFFFFF", 0.14), ("#FFFFFF", 0.45)], 0, 0, 1, 0)}"/>')
    d.path("M-81 -65V65M81 -65V65", stroke="#FFFFFF", stroke_width=6)
    d.path(mirrored([(0, -34), (46, 8), (46, 34), (0, -8)]), "#FFFFFF", opacity=0.7)
    d.write(f"{FOLDER}/road")


if __name__ == "__main__":
    for name, colours, flame, blazing in (("cosmic_rider", ("#E6BCFF", "#8228E0", "#1C0648"), "#38D8FF", False),
                                          ("cosmic_rider/blazing", ("#FFB8C0", "#C81848", "#300418"), "#FFB428", True)):
        paint = Tone(*colours, flame)
        draw_boss(name, 440, paint, 1.9,
                  parts(paint, Tone("#FFFFFF", "#9AA6CE", "#1C2044", flame), Tone("#9A94CC", "#2A2650", "#07061A", flame), blazing))
    blue_bomb()
    headlight()
    road()
