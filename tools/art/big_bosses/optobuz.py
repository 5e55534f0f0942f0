#!/usr/bin/env python3
"""Optobuz: a siege octopus with one great lens, missile pods and mortars in its arms. Its skin "bare" has lost the
armour of its dome."""
import math

from bosses import draw_boss
from bullets import ORANGE, RED, RIM
from hull import twice
from pen import Drawing, Tone, flipped, mirrored, mix, ring, smooth

FOLDER = "bosses/optobuz"
# An arm's course from the body to its tip, as a cubic curve, and its thickness at both ends.
ARMS = {
    "pod": ([(52, -14), (112, 4), (150, -30), (146, -92)], 17, 12),
    "mortar": ([(54, 16), (100, 52), (150, 60), (168, 14)], 17, 11),
    "outer": ([(44, 40), (70, 128), (196, 92), (150, 176)], 18, 4),
    "inner": ([(22, 54), (50, 104), (112, 170), (46, 200)], 17, 4),
}


def along(curve, t):
    """The point of a curve, and the unit vector across it."""
    def at(s):
        weights = ((1 - s) ** 3, 3 * s * (1 - s) ** 2, 3 * s * s * (1 - s), s ** 3)
        return [sum(w * p[axis] for w, p in zip(weights, curve)) for axis in (0, 1)]
    (x, y), (nx, ny) = at(t), at(t + 0.001)
    length = math.hypot(nx - x, ny - y)
    return (x, y), ((y - ny) / length, (nx - x) / length)


def links(arm, first, last, count, shell, steel):
    """Rows for some of an arm's `count` links: each a steel joint under a shell with a lit sucker."""
    curve, thick, thin = ARMS[arm]

    def rim(t, share):
        (x, y), (ax, ay) = along(curve, t)
        half = (thick + (thin - thick) * t ** 1.3) * share
        return (x + ax * half, y + ay * half, 3), (x - ax * half, y - ay * half, 3)

    rows = []
    for n in range(last, first - 1, -1):
        start, middle, end = n / count, (n + 0.4) / count, (n + 0.8) / count
        (a, b), (c, e) = rim(middle, 0.72), rim(min(1, (n + 1.2) / count), 0.72)
        (f, g), (h, i), (j, k) = rim(start, 0.86), rim(middle, 1.04), rim(end, 1)
        rows += [steel, ("plate", [a, c, e, b], -0.35), shell, ("plate", [f, h, j, k, i, g], 0.05)]
        size = math.dist(h[:2], i[:2]) * 0.11
        if size > 1.6:
            rows += [steel, ("eye", *along(curve, middle)[0], size)]
    return rows


def tentacle(arm, shell, steel):
    """Three parts that carry each other, the tip first."""
    curve = ARMS[arm][0]
    (x, y), (ax, ay) = along(curve, 0.98)
    claw = [steel, ("plate", [(x + ax * 5, y + ay * 5), (x + ay * 24, y - ax * 24, 0.5), (x - ax * 5, y - ay * 5)], 0.6)]
    return [(f"{arm}{suffix}", along(curve, first / 9)[0], "both", (claw if last == 8 else []) + links(arm, first, last, 9, shell, steel))
            for suffix, first, last in (("_tip", 6, 8), ("_middle", 3, 5), ("", 0, 2))]


def stripes(outline):
    """Black warning stripes across a plate of the right side."""
    def draw(d, side):
        clip = d.define(f'<clipPath id="ID"><path d="{smooth(outline if side > 0 else flipped(outline))}"/></clipPath>')
        bars = "".join(f"M{side * x} -200l{-side * 400} 400" for x in range(0, 600, 18))
        d.path(bars, stroke="#14101C", stroke_width=6, clip_path=clip, opacity=0.9)
    return draw


def warheads(d, side):
    for x, top in ((126, -168), (146, -178), (166, -168)):
        body = [(side * (x + px), top + py, r) for px, py, r in ((0, 0, 2), (8, 14, 6), (8, 44, 1), (-8, 44, 1), (-8, 14, 6))]
        d.path(body, d.linear([(RED, 1, 0), (ORANGE, 1, 0.36), ("#FFFFFF", 1, 0.38), ("#8C93B0", 1, 1)]), stroke=RIM, stroke_width=1.6)


def brain(tone):
    """Coils of light under glass, where the armour was."""
    def draw(d, _):
        dome = smooth(mirrored([(0, -166, 40), (58, -156, 40), (84, -96, 30), (62, -30), (0, -30)]))
        d.path(dome, d.radial([mix(tone.accent, "#FFFFFF", 0.25), mix(tone.accent, "#30041A", 0.55), "#1C0414"], 0.5, 0.55, 0.6))
        for side in (1, -1):
            for coil in ("M5 -150q22 -8 22 10t20 6t8 20t12 20", "M5 -128q16 -6 14 10t18 6t6 18t18 16", "M5 -104q14 -4 12 10t16 6t16 20"):
                for colour, width in (("#2A0416", 13), (tone.accent, 8), ("#FFE8F4", 2.2)):
                    d.path(coil, stroke=colour, stroke_width=width, stroke_linecap="round", transform=f"scale({side} 1)")
        d.path(dome, d.linear([("#FFFFFF", 0.35), ("#FFFFFF", 0, 0.4)]), stroke="#FFD8EC", stroke_width=2.2)
        d.marks += [(-84, -168), (84, -30)]
    return draw


def lens(tone):
    def draw(d, _):
        d.circle(0, 0, 43, d.radial(["#000006", (mix(tone.accent, "#000008", 0.8), 1, 0.75), "#02020A"]))
        d.marks += ring(8, 44)
    return draw


def iris(tone):
    """With the bar-shaped pupil of an octopus."""
    def draw(d, _):
        d.glow(0, 0, 46, tone.accent, 0.9)
        d.circle(0, 0, 29, d.radial(["#FFFFFF", (mix(tone.accent, "#FFFFFF", 0.5), 1, 0.4), (tone.accent, 1, 0.75), mix(tone.accent, "#000010", 0.6)]))
        d.path("".join(f"M{x * 0.55:.1f} {y * 0.55:.1f}L{x:.1f} {y:.1f}" for x, y in ring(28, 28)), stroke="#04100A", stroke_width=0.9, opacity=0.45)
        d.path([(-21, -6, 6), (0, -4, 8), (21, -6, 6), (21, 7, 6), (0, 9, 8), (-21, 7, 6)], "#05030C")
        d.circle(-11, -15, 4.5, "#FFFFFF", opacity=0.9)
        d.marks += ring(8, 42)
    return draw


def focus_ring(steel):
    def draw(d, _):
        d.band(47, 11, steel, 1.6)
        d.add(f'<circle r="47" fill="none" stroke="{steel.deep}" stroke-width="8" stroke-dasharray="2 4.15" opacity="0.8"/>')
        for x, y in ring(4, 47, 45):
            d.core(x, y, 3.6, steel.accent)
        d.marks += ring(8, 56)
    return draw


def parts(shell, steel, bare):
    pod_band = [(112, -108), (180, -108), (176, -92), (116, -92)]
    mortar_band = [(148, -22), (190, -22), (190, -8), (148, -8)]
    if bare:
        dome = [steel, *twice(("plate", [(58, -140), (98, -186, 1), (82, -112)], 0.3), ("plate", [(22, -156), (38, -204, 1), (50, -146)], 0.3)),
                brain(steel), shell,
                *twice(("plate", [(84, -112, 1), (90, -76, 14), (68, -20), (30, -30), (44, -66, 1), (54, -58, 1), (62, -88, 1), (72, -80, 1)], -0.05))]
    else:
        dome = [steel, *twice(("plate", [(60, -136), (84, -170, 1), (80, -112)], 0.3)),
                ("hull", [(0, -168, 40), (58, -158, 40), (86, -96, 30), (64, -24), (0, -24)], -0.3), shell,
                *twice(("plate", [(30, -160, 6), (66, -148, 26), (90, -92, 26), (68, -20), (36, -34), (44, -100, 30)], 0.0),
                       ("groove", [(46, -118), (78, -112)]), ("groove", [(44, -62), (76, -52)])),
                ("hull", [(0, -176, 14), (22, -170, 10), (35, -104, 30), (26, -44), (0, -44)], 0.22), steel,
                ("hpanel", [(0, -156, 4), (10, -154, 4), (17, -106, 10), (13, -70), (0, -70)]),
                *[("hlamp", [(0, y), (half, y), (half, y + 5), (0, y + 5)]) for y, half in ((-144, 6), (-131, 8), (-118, 10), (-105, 11))],
                ("eye", 63, -88, 6.5), ("eye", -63, -88, 6.5), ("eye", 0, -84, 4.5)]
    return [
        *tentacle("outer", shell, steel), *tentacle("inner", shell, steel),
        ("mortar_arm", (54, 16), "both", links("mortar", 0, 5, 6, shell, steel)),
        ("mortar", (168, 14), "both", [
            steel, ("plate", [(154, -38), (184, -38), (186, 12), (152, 12)], 0.05), ("plate", [(148, -48, 4), (190, -48, 4), (187, -32), (151, -32)], 0.3),
            ("lamp", [(156, -46, 3), (182, -46, 3), (180, -40, 3), (158, -40, 3)]), shell, ("plate", mortar_band, 0.3), stripes(mortar_band),
            ("plate", [(146, -4, 4), (192, -4, 4), (188, 26, 12), (169, 34, 10), (150, 26, 12)], 0.1), steel, ("eye", 169, 13, 5.5)]),
        ("pod_arm", (52, -14), "both", links("pod", 0, 5, 6, shell, steel)),
        ("warheads", (146, -130), "both", [warheads]),
        ("pod", (146, -86), "both", [
            steel, ("plate", [(122, -94), (170, -94), (160, -72, 5), (132, -72, 5)], 0.0), shell,
            ("plate", [(112, -142, 4), (146, -150, 4), (180, -142, 4), (182, -108), (176, -90), (116, -90), (110, -108)], 0.15), stripes(pod_band), steel,
            ("panel", [(120, -136), (146, -141), (172, -136), (172, -115), (120, -115)]),
            *[("lamp", [(x - 4, -132), (x + 4, -132), (x + 4, -120), (x - 4, -120)]) for x in (130, 146, 162)]]),
        ("cannon", (0, 60), "one", [
            steel, ("hull", [(0, 30), (17, 30), (17, 104), (0, 104)], -0.1), ("hlamp", [(0, 44), (4, 44), (4, 98), (0, 98)]),
            ("hull", [(0, 98), (23, 96), (20, 116), (0, 116)], 0.25), ("hlamp", [(0, 111), (13, 111), (12, 118, 3), (0, 119)])]),
        ("dome", (0, -30), "one", dome),
        ("beak", (28, 58), "both", [steel, ("plate", [(2, 56), (38, 48), (40, 84, 16), (3, 132, 1), (8, 92, 8)], 0.45),
                                    ("groove", [(28, 66), (27, 84), (14, 106)])]),
        ("body", (0, 0), "one", [
            steel, ("hull", [(0, -58), (50, -52, 10), (80, -16, 8), (76, 30, 10), (44, 68, 8), (0, 76, 8)], -0.1), shell,
            *twice(("plate", [(60, -22), (86, -24, 4), (84, 28, 8), (50, 68, 3), (36, 54), (60, 22, 20)], 0.1), ("groove", [(62, 18), (80, 26)])),
            steel, *twice(("lamp", [(68, -10), (77, -11), (76, 12), (68, 10)])), lens(steel)]),
        ("iris", (0, 0), "one", [iris(steel)]),
        ("ring", (0, 0), "one", [focus_ring(steel)]),
        ("brow", (58, -34), "both", [shell, ("plate", [(0, -26 if bare else -33, 1), (0, -56), (40, -66, 10), (78, -56, 1), (62, -28), (36, -40, 20)], 0.3)]),
    ]


def missile():
    d = Drawing(48, 84)
    outline = smooth(mirrored([(0, -37, 4), (10, -20, 8), (10, 12), (19, 30, 1), (8, 25), (0, 29)]))
    d.path(outline, RED, filter=d.blur(2.4), opacity=0.8)
    d.path(outline, d.linear([RED, ORANGE, RED]), stroke=RIM, stroke_width=3, stroke_linejoin="round")
    d.path(mirrored([(0, -16), (6, -16), (6, 14), (0, 14)]), "#FFFFFF")
    d.path("M-10 -7H10M-10 5H10", stroke=RIM, stroke_width=2)
    d.write(f"{FOLDER}/missile")


def step_bullet():
    d = Drawing(40)
    outline = smooth(mirrored([(0, -15, 2), (12, 0, 2), (12, 12, 2), (0, 7, 2)]))
    d.path(outline, RED, filter=d.blur(2), opacity=0.8)
    d.path(outline, d.linear([ORANGE, RED]), stroke=RIM, stroke_width=3, stroke_linejoin="round")
    d.path(mirrored([(0, -8), (6, 1), (0, 3)]), "#FFFFFF")
    d.write(f"{FOLDER}/step")


def marks():
    """White, for templates to tint. A zone's rim lies 100 units from its middle, a crosshair's 55."""
    def mark(name, size, *strokes, fill=None):
        d = Drawing(*size)
        if fill:
            d.circle(0, 0, fill[0], d.radial([("#FFFFFF", fill[1]), ("#FFFFFF", fill[1] * 1.3, 0.7), ("#FFFFFF", fill[2], 1)]))
        for path, width, *dashes in strokes:
            d.path(path, stroke="#FFFFFF", stroke_width=width, stroke_linejoin="round", stroke_dasharray=dashes[0] if dashes else None)
        d.write(f"{FOLDER}/{name}")

    def circle(r):
        return f"M{-r} 0A{r} {r} 0 1 1 {r} 0A{r} {r} 0 1 1 {-r} 0"

    def spokes(count, inner, outer):
        return "".join(f"M{x * inner:.1f} {y * inner:.1f}L{x * outer:.1f} {y * outer:.1f}" for x, y in ring(count, 1))

    def arrows(count, radius, size):
        return "".join(smooth([(x * radius + y * size, y * radius - x * size), (x * (radius + size), y * (radius + size)),
                               (x * radius - y * size, y * radius + x * size)], 0.5, closed=False) for x, y in ring(count, 1, 45))

    mark("crosshair", (124, 124), (circle(53), 4), (spokes(4, 30, 60), 4), (circle(6), 5), fill=(53, 0.1, 0.3))
    mark("crosshair_large", (170, 170), (circle(66), 2.5, "8 9.3"), (arrows(4, 72, 9), 4))
    mark("chevron", (60, 36), ("M-24 -12L0 10L24 -12", 7))
    mark("zone", (208, 208), (circle(98), 4), (circle(87), 8, "30 15.55"), (spokes(4, 8, 24), 4), fill=(98, 0.08, 0.22))
    mark("zone_burst", (140, 140), (arrows(8, 52, 10), 5))
    mark("zone_disc", (204, 204), fill=(100, 0.3, 0.85))
    d = Drawing(16, 300)
    d.path([(-6, -150), (6, -150), (2, 150), (-2, 150)], d.linear([("#FFFFFF", 0), ("#FFFFFF", 0.9)]))
    d.write(f"{FOLDER}/course")


def grid():
    d = Drawing(120, solid=1, scale=1)
    d.path("M-60 0H60M0 -60V60", stroke="#FFFFFF", stroke_width=1.5, opacity=0.5)
    d.path("M-9 0H9M0 -9V9", stroke="#FFFFFF", stroke_width=3)
    d.write(f"{FOLDER}/grid")


if __name__ == "__main__":
    for name, shell, accent, bare in (("optobuz", ("#FFF0B0", "#E09A14", "#4A2004"), "#8CFF4A", False),
                                      ("optobuz/bare", ("#FFD2A0", "#C8541A", "#380C08"), "#FF4AB4", True)):
        armour, steel = Tone(*shell, accent), Tone("#CBD2EE", "#454B72", "#0B0C20", accent)
        draw_boss(name, 440, armour, 1.8, parts(armour, steel, bare))
    missile()
    step_bullet()
    marks()
    grid()
