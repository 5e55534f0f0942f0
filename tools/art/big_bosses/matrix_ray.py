#!/usr/bin/env python3
"""Matrix Ray: a manta of black chrome with green circuits, and the bat and the hammerhead that it is made of."""
from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from pen import Drawing, Tone, flipped, mirrored, mix, ring, smooth

CHROME = Tone("#86EEC4", "#0C4640", "#010C0E", "#5CFF7A")
SILVER = Tone("#FFFFFF", "#A8BCC4", "#1E2E3A", "#5CFF7A")
GUN = Tone("#C8D0DC", "#3E4858", "#080C14", "#FF6A3C")
BAT = Tone("#E0B4FF", "#4A2088", "#0E0424", "#FF6BF0")
SHARK = Tone("#C4E6FF", "#2462B8", "#06143A", "#5CF0FF")


def both(kind, points, *more):
    return [(kind, turn(points), *more) for turn in (list, flipped)]


def lit(tone, accent):
    return Tone(tone.light, tone.body, tone.deep, accent)


def circuits(color, *traces, mirror=False, width=1.7):
    """Glowing tracks, each with a pad at its end."""
    def draw(d, side):
        for sign in (1, -1) if mirror else (side,):
            for trace in traces:
                points = [(x * sign, y) for x, y in trace]
                track = smooth(points, 1, closed=False)
                d.path(track, stroke=color, stroke_width=width * 2.4, filter=d.blur(2), opacity=0.7)
                d.path(track, stroke=mix(color, "#FFFFFF", 0.35), stroke_width=width, stroke_linecap="round")
                d.core(*points[-1], width * 1.6, color)
    return draw


def membrane(outline, tone, reach):
    """Skin between a wing's fingers, which glows towards its edge."""
    def draw(d, side):
        points = outline if side > 0 else flipped(outline)
        d.marks += [point[:2] for point in points]
        skin = d.linear([tone.deep, (tone.body, 1, 0.5), mix(tone.body, tone.accent, 0.7)], 0, reach[0], 0, reach[1], units=True)
        d.path(smooth(points), skin, stroke=mix(tone.accent, "#FFFFFF", 0.4), stroke_width=1.7, stroke_linejoin="round")
    return draw


def eyes(socket, light):
    return [*both("panel", socket), *both("lamp", light)]


def matrix(d, side):
    """The heart: a grid of cells behind a six-sided frame."""
    d.plate(ring(6, 40, 30), SILVER, 1.8, -0.1)
    d.path(ring(6, 32, 30), "#010806")
    d.glow(0, 0, 46, CHROME.accent, 0.9)
    for row in range(-3, 4):
        for column in range(-3, 4):
            far = abs(row) + abs(column)
            if far < 5 and (far < 2 or (row * 5 + column * 3) % 4):
                color = mix("#FFFFFF", CHROME.accent, min(1, far / 2.5))
                d.add(f'<rect x="{column * 7.4 - 2.8:.1f}" y="{row * 7.4 - 2.8:.1f}" width="5.6" height="5.6" rx="1" fill="{color}" opacity="{1 - far * 0.13:.2f}"/>')


def missile(x, y):
    return [lit(SILVER, GUN.accent), ("plate", [(x - 6, y - 22), (x + 6, y - 22), (x + 6, y + 6), (x - 6, y + 6)], -0.1),
            ("lamp", [(x - 5.5, y + 5), (x + 5.5, y + 5), (x + 3, y + 15, 3), (x, y + 19, 1), (x - 3, y + 15, 3)])]


RAY = [
    ("sting", (0, -158), "one", [
        SILVER, ("hull", [(0, -216, 1), (5, -196), (17, -176, 1), (5, -180), (5, -154), (0, -152)], 0.0), ("hlamp", [(0, -204), (2.4, -186), (0, -170)])]),
    ("tail_end", (0, -122), "one", [("hull", [(0, -164), (6, -162), (15, -166, 1), (9, -142), (10, -118), (0, -114)], 0.1), ("core", 0, -142, 2.6)]),
    ("tail", (0, -80), "one", [
        *both("plate", [(8, -76), (14, -104), (50, -128, 1), (44, -92, 14), (30, -66)], -0.1), *both("lamp", [(22, -98), (40, -114), (33, -90)]),
        ("hull", [(0, -128), (10, -124), (20, -76), (0, -68)], 0.15), ("core", 0, -104, 3)]),
    ("tip", (128, 0), "both", [
        membrane([(122, 10), (204, -72, 1), (168, -52, 14), (156, -66, 1), (138, -46, 10), (118, -58)], CHROME, (10, -80)),
        ("plate", [(116, 44), (170, 6, 40), (208, -76, 1), (164, -28, 30), (116, -22)], 0.05),
        circuits(CHROME.accent, [(126, 14), (146, 14), (172, -14)], [(126, -2), (142, -2), (154, -14)]),
        SILVER, ("plate", [(118, 50, 1), (174, 10, 40), (211, -84, 1), (166, 4, 40), (118, 38)], 0.0)]),
    ("pods", (96, 50), "both", [*missile(76, 76), *missile(96, 64), *missile(116, 52)]),
    ("wing", (44, 0), "both", [
        membrane([(30, -20), (130, -10), (128, -66, 1), (104, -54, 12), (90, -82, 1), (68, -66, 12), (48, -92, 1), (28, -70)], CHROME, (-20, -100)),
        ("plate", [(36, 82), (84, 66, 30), (134, 36), (136, -28), (128, -66, 1), (112, -34, 8), (96, -38), (90, -82, 1), (74, -44, 8), (58, -48), (48, -92, 1), (32, -50)], 0.0),
        ("panel", [(58, 52), (88, 44), (122, 24), (122, -14), (92, -24), (58, -30)]),
        circuits(CHROME.accent, [(56, 38), (78, 38), (94, 22), (112, 22)], [(56, 24), (72, 24), (90, 6), (114, 6)],
                 [(56, 8), (68, 8), (84, -10), (108, -10)], [(56, -8), (64, -8), (72, -18)]),
        SILVER, ("plate", [(40, 88), (88, 72, 30), (138, 40, 1), (134, 30), (84, 59, 30), (40, 74)], 0.0)]),
    ("gun", (0, 90), "one", [GUN, ("barrel", -9, 96, 8, -44), ("barrel", 9, 96, 8, -44), ("barrel", 0, 96, 9, -50)]),
    ("horn", (40, 84), "both", [
        GUN, ("barrel", 38, 110, 15, -58),
        SILVER, ("plate", [(28, 80), (54, 70), (66, 112, 22), (56, 158, 14), (44, 188, 1), (47, 146, 10), (40, 124), (27, 118)], -0.05),
        ("lamp", [(50, 96), (57, 114), (53, 146), (50, 118)])]),
    ("body", (0, 0), "one", [
        ("hull", [(0, -88, 4), (26, -76), (52, -30, 26), (58, 36, 24), (48, 84), (0, 92)], 0.1),
        circuits(CHROME.accent, [(10, -34), (10, -52), (18, -60)], [(26, -24), (34, -32)], [(36, 8), (46, 18), (46, 34)], mirror=True),
        SILVER, ("hull", [(0, -98, 1), (6, -66), (5, -40), (0, -36)], 0.0)]),
    ("head", (0, 60), "one", [
        SILVER, *both("plate", [(14, 108), (26, 104), (19, 130, 1)], 0.2),
        CHROME, ("hull", [(0, 50, 2), (22, 42), (50, 52), (52, 84, 8), (30, 110, 6), (12, 106), (0, 118, 1)], 0.22),
        *eyes([(9, 92), (20, 70), (46, 58), (40, 86)], [(15, 88), (23, 74), (42, 64), (37, 83)]),
        SILVER, ("hull", [(0, 44, 1), (8, 60), (4, 92), (0, 108, 1)], 0.1)]),
    ("core", (0, 0), "one", [matrix]),
]

BAT_PARTS = [
    ("hand", (74, -48), "both", [
        membrane([(74, -48), (122, -44, 20), (164, 22, 1), (136, 8, 16), (122, 50, 1), (100, 22, 16), (76, 46, 1), (68, 0)], BAT, (-50, 56)),
        circuits(BAT.accent, [(94, -32), (116, -26), (134, -6)], [(82, -24), (90, -4), (90, 10)], width=1.2),
        ("plate", [(72, -50), (80, -50), (110, -6, 30), (123, 56, 1), (103, -2, 30)], 0.2),
        ("plate", [(70, -56), (126, -52, 30), (168, 30, 1), (120, -41, 30), (72, -42)], 0.25)]),
    ("wing", (22, -8), "both", [
        membrane([(18, -14), (74, -48), (78, 48, 1), (58, 20, 16), (38, 42, 1), (18, 16)], BAT, (-50, 56)),
        circuits(BAT.accent, [(34, -4), (48, -4), (60, -16)], [(34, 10), (42, 18)], width=1.2),
        ("plate", [(70, -46), (78, -46), (82, 2, 20), (77, 54, 1), (73, 2, 20)], 0.2),
        ("plate", [(16, -22), (44, -30, 14), (70, -58), (80, -44), (48, -16, 14), (18, -2)], 0.2),
        SILVER, ("plate", [(68, -54), (66, -84, 1), (82, -56)], 0.0), BAT, ("eye", 75, -49, 4)]),
    ("foot", (10, -44), "both", [SILVER, ("plate", [(4, -44), (12, -66), (8, -84, 1), (18, -70), (28, -80, 1), (22, -60), (18, -40)], -0.2)]),
    ("gun", (0, 50), "one", [GUN, ("barrel", 0, 46, 15, -46)]),
    ("body", (0, 0), "one", [("hull", [(0, -66, 3), (16, -50), (30, -14, 12), (24, 24), (0, 34)], 0.05), ("hgroove", [(4, -52), (14, -42)]), ("eye", 0, -20, 9)]),
    ("ear", (16, 26), "both", [("plate", [(6, 22), (20, 2, 8), (46, -16, 1), (40, 20, 12), (24, 42)], 0.3), ("lamp", [(19, 22), (37, -3), (31, 22)])]),
    ("fang", (14, 58), "both", [SILVER, ("plate", [(8, 58), (21, 54), (20, 74, 6), (12, 94, 1)], 0.2)]),
    ("head", (0, 36), "one", [
        ("hull", [(0, 16, 4), (16, 16), (29, 36, 6), (21, 60), (8, 66), (0, 74, 2)], 0.22),
        *eyes([(3, 54), (9, 39), (26, 32), (20, 51)], [(7, 51), (11, 42), (22, 37), (18, 48)])]),
]

SHARK_PARTS = [
    ("fluke", (0, -104), "one", [
        ("hull", [(0, -120, 5), (14, -124, 10), (46, -148, 1), (30, -112, 14), (7, -96), (0, -94)], 0.05), *both("lamp", [(14, -114), (33, -133), (24, -112)])]),
    ("tail_end", (0, -72), "one", [("hull", [(0, -112), (6, -108), (14, -68), (0, -62)], 0.05), ("core", 0, -88, 2.4)]),
    ("tail", (0, -34), "one", [
        SILVER, *both("plate", [(12, -66), (40, -78, 1), (22, -42)], -0.2),
        SHARK, ("hull", [(0, -80, 3), (14, -73), (26, -32), (0, -24)], 0.05), circuits(SHARK.accent, [(0, -40), (0, -62)], width=1.4)]),
    ("fin", (28, 10), "both", [
        GUN, ("barrel", 50, 12, 9, -30),
        SHARK, ("plate", [(24, 32), (62, 14, 24), (102, -40, 1), (58, -16, 16), (26, -16)], 0.0),
        circuits(SHARK.accent, [(34, 12), (48, 12), (68, -8)], width=1.4), SILVER, ("plate", [(80, -10), (103, -42, 1), (76, -26)], 0.0)]),
    ("gun", (0, 80), "one", [GUN, ("barrel", 0, 76, 17, -46)]),
    ("body", (0, 0), "one", [
        ("hull", [(0, -46, 4), (24, -38), (35, 4, 24), (28, 48, 14), (22, 72), (0, 76)], 0.08),
        *[row for y in (26, 35, 44) for row in both("lamp", [(15, y + 4), (27, y - 2), (27, y + 1), (15, y + 7)])],
        SILVER, ("hull", [(0, -58, 1), (8, -20), (0, -12)], 0.0), lit(SILVER, SHARK.accent), ("eye", 0, 4, 9)]),
    ("hammer", (8, 80), "both", [
        SILVER, *[("plate", [(x, y), (x + 11, y - 2), (x + 6, y + 13, 1)], 0.3) for x, y in ((13, 101), (26, 98), (39, 95))],
        SHARK, ("plate", [(4, 58), (26, 66, 12), (58, 62), (68, 48, 1), (80, 70, 8), (72, 94, 6), (36, 100, 20), (4, 106)], 0.2),
        circuits(SHARK.accent, [(14, 90), (28, 90), (36, 82), (46, 82)], width=1.4), lit(SILVER, "#FFE14D"), ("eye", 66, 77, 5.5)]),
    ("crest", (0, 70), "one", [SILVER, ("hull", [(0, 44, 1), (10, 64), (12, 96), (0, 110, 2)], 0.0), SHARK, ("hlamp", [(0, 62), (4, 74), (3, 92), (0, 98)])]),
]


def shield():
    """A bubble of six-sided cells, to be tinted."""
    d = Drawing(256, scale=1)
    d.circle(0, 0, 122, d.radial([("#FFFFFF", 0), ("#FFFFFF", 0.06, 0.65), ("#FFFFFF", 0.6, 1)]), stroke="#FFFFFF", stroke_width=2.5)
    fading = d.define('<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="122">'
                      + d.stops([("#FFFFFF", 0), ("#FFFFFF", 0.1, 0.5), ("#FFFFFF", 0.8, 0.99), ("#FFFFFF", 0, 1)]) + "</radialGradient>")
    cells = [(column * 31.2 + row % 2 * 15.6, row * 27) for row in range(-5, 6) for column in range(-5, 5)]
    d.path("".join(smooth([(x + dx, y + dy) for dx, dy in ring(6, 18)], 0.5) for x, y in cells), stroke=fading, stroke_width=1.6)
    d.write("bosses/matrix_ray/shield")


def dart():
    """A wing missile. It points up, in the colours of what kills."""
    d = Drawing(44, 60)
    outline = smooth(mirrored([(0, -25, 2), (7, -8, 5), (17, 14, 1), (6, 10), (4, 20), (0, 23)]))
    d.path(outline, RED, filter=d.blur(2.2), opacity=0.8)
    d.path(outline, d.linear([RED, ORANGE]), stroke=RIM, stroke_width=3, stroke_linejoin="round")
    d.path(mirrored([(0, -16, 1), (4, 0, 3), (0, 11, 1)]), "#FFFFFF")
    d.write("bosses/matrix_ray/missile")


def bit():
    d = Drawing(20)
    d.add('<rect x="-7" y="-7" width="14" height="14" rx="2" fill="#FFFFFF" fill-opacity="0.5" stroke="#FFFFFF" stroke-width="2"/>')
    d.write("bosses/matrix_ray/bit")


if __name__ == "__main__":
    draw_boss("matrix_ray", 450, CHROME, 2.0, RAY)
    draw_boss("matrix_ray/bat", 360, BAT, 1.7, BAT_PARTS)
    draw_boss("matrix_ray/shark", 320, SHARK, 1.8, SHARK_PARTS)
    shield()
    dart()
    bit()
