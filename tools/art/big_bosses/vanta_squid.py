#!/usr/bin/env python3
"""Vanta Squid: an ink-black hunter of the deep, lit by its own lamps, with a tank of oil in its mantle."""
import math

from bosses import draw_boss
from pen import Drawing, Tone, flipped, mirrored, mix, ring, smooth

BRASS = Tone("#FFF0C0", "#C98E3A", "#38200A", "#FFB03C")
STEEL = Tone("#C8CCE8", "#484C70", "#0A0A1C", "#FF8A3C")


class Mood:
    """The colours of its skin and lamps."""

    def __init__(self, lamp, second, light, body):
        self.lamp, self.second = lamp, second
        self.ink = Tone(light, body, "#06031A", lamp)
        self.flesh = Tone(mix(light, second, 0.35), mix(body, second, 0.3), "#0C0424", lamp)


CALM = Mood("#4DFFE8", "#B04DFF", "#8C84F4", "#1A1258")
ANGRY = Mood("#FFD23C", "#FF3C8C", "#F08CC0", "#4A0F48")


def both(kind, points, *more):
    return [(kind, turn(points), *more) for turn in (list, flipped)]


def along(curve, t):
    """The point of a cubic curve, and its unit normal."""
    def at(u):
        weights = ((1 - u) ** 3, 3 * u * (1 - u) ** 2, 3 * u * u * (1 - u), u ** 3)
        return tuple(sum(w * p[axis] for w, p in zip(weights, curve)) for axis in (0, 1))
    (x, y), (nx, ny) = at(t), at(t + 0.001)
    length = math.hypot(nx - x, ny - y)
    return x, y, (ny - y) / length, (x - nx) / length


def arm(name, curve, widths, mood, shade, links=3, rings=3):
    """The parts of an arm, from its tip to its root: armoured rings, each with a lamp."""
    count, parts = links * rings, []
    half = lambda t: widths[0] + (widths[1] - widths[0]) * t

    def side(t, share):
        x, y, nx, ny = along(curve, t)
        return x + nx * half(min(t, 1)) * share, y + ny * half(min(t, 1)) * share

    for link in reversed(range(links)):
        rows = [mood.flesh]
        for n in reversed(range(link * rings, (link + 1) * rings)):
            start, end = (n - 0.3) / count, (n + 1) / count
            middle = (start + end) / 2
            pointed = n == count - 1 and widths[1] < 4
            tip = [(*side(end + 0.06, 0), 1)] if pointed else [(*side(end, 1.08), 2), (*side(end + 0.25 / count, 0), 8), (*side(end, -1.08), 2)]
            rows.append(("plate", [(*side(start, 0.8), 3), (*side(middle, 1), 9), *tip, (*side(middle, -1), 9), (*side(start, -0.8), 3)], shade))
            rows.append(("core", *side((n + 0.62) / count, 0), max(1.3, half(middle) * 0.27)))
        parts.append((f"{name}{link + 1}", along(curve, link / links)[:2], "both", rows))
    return parts


def fin(mood):
    edge = [(6, -204, 2), (52, -190, 40), (126, -126, 3), (98, -122, 10), (92, -98, 2), (70, -102, 10), (48, -66, 2), (20, -110)]

    def membrane(d, side):
        turn = list if side > 0 else flipped
        d.marks += [point[:2] for point in turn(edge)]
        skin = d.linear([(mood.ink.deep, 0.95), (mood.ink.body, 0.92, 0.45), (mood.second, 0.9, 1)], side * 20, -150, side * 125, -115, units=True)
        d.path(smooth(turn(edge)), skin, stroke=mix(mood.second, "#FFFFFF", 0.55), stroke_width=2, stroke_linejoin="round")
        for x, y in ((92, -100), (104, -128), (66, -102), (78, -150)):
            d.path(f"M{side * 22} -160Q{side * x * 0.7} {y - 34} {side * x} {y}", stroke=mood.lamp, stroke_width=1.3, opacity=0.6)
            d.core(side * (x - 5), y - 7, 2.2, mood.lamp)
    return [membrane, mood.ink, ("plate", [(2, -210, 1), (56, -197, 44), (134, -120, 1), (52, -182, 40), (8, -186)], 0.2)]


def tank(mood):
    def draw(d, side):
        glass = smooth(mirrored([(0, -136, 6), (19, -112, 18), (29, -70, 22), (16, -44, 12), (0, -42)]))
        d.marks += [(-40, -144), (40, -34)]
        d.path(glass, mood.second, filter=d.blur(6), opacity=0.8)
        d.path(glass, d.linear(["#05020E", ("#1A0638", 1, 0.3), (mood.second, 1, 0.72), mood.lamp]), stroke=d.linear([BRASS.light, BRASS.body]), stroke_width=4)
        d.path("M-21 -98Q-10 -106 0 -98T21 -98", stroke=mood.lamp, stroke_width=1.6, opacity=0.9)
        for x, y, r in ((-8, -62, 6), (10, -76, 4.5), (-3, -86, 3), (11, -55, 3), (-16, -78, 2.2), (4, -110, 2)):
            d.circle(x, y, r, "#0A0420", stroke="#FFFFFF", stroke_width=0.9, opacity=0.75)
        d.path([(-7, -122), (-16, -104, 8), (-22, -76), (-13, -100, 8)], "#FFFFFF", opacity=0.7)
    return draw


def eye(x, y, radius, mood):
    def draw(d, side):
        d.marks += [(side * x + dx * 1.7, y + dy * 1.7) for dx, dy in ring(4, radius)]
        d.circle(side * x, y, radius * 1.22, "#05020E", stroke=BRASS.body, stroke_width=radius * 0.16)
        d.glow(side * x, y, radius * 1.7, mood.lamp, 0.9)
        d.circle(side * x, y, radius, d.radial(["#FFFFFF", (mood.lamp, 1, 0.55), mix(mood.lamp, "#06031A", 0.55)]))
        slit = [(x - radius * 0.12, y - radius * 0.85, 1), (x + radius * 0.2, y, radius), (x - radius * 0.12, y + radius * 0.9, 1), (x - radius * 0.42, y, radius)]
        d.path(slit if side > 0 else flipped(slit), "#05020E")
    return draw


def body(mood):
    ink = mood.ink
    scales = [row for y, half in ((-26, 60), (-62, 59), (-98, 51), (-132, 39))
              for row in (*both("plate", [(half * 0.45, y - 44), (half * 0.86, y - 42, 6), (half + 4, y + 4, 1), (half * 0.5, y - 8, 4)], 0.1),
                          ("core", half * 0.76, y - 15, 2.6), ("core", -half * 0.76, y - 15, 2.6))]
    return [
        *arm("outer", [(36, 44), (112, 84), (62, 150), (128, 186)], (14, 2.5), mood, -0.35),
        *arm("long", [(44, 14), (100, -34), (168, -24), (160, 58)], (13, 9), mood, -0.1),
        ("cannon", (160, 54), "both", [
            STEEL, ("barrel", 160, 100, 20, -36),
            ink, ("plate", [(160, 38, 6), (183, 66, 14), (186, 100, 8), (176, 134, 1), (171, 108), (149, 108), (144, 134, 1), (134, 100, 8), (137, 66, 14)], 0.12),
            BRASS, ("plate", [(140, 98), (180, 98), (175, 110), (145, 110)], 0.0), ("eye", 160, 76, 8)]),
        *arm("middle", [(24, 52), (66, 110), (28, 160), (78, 208)], (14, 2.5), mood, -0.15),
        ("gun", (0, 70), "one", [
            STEEL, ("barrel", -11, 80, 10, -58), ("barrel", 11, 80, 10, -58), ("barrel", 0, 80, 12, -66),
            BRASS, ("hull", [(0, 116), (19, 116), (19, 125), (0, 127)], 0.0)]),
        *arm("inner", [(16, 56), (34, 110), (4, 150), (26, 196)], (12, 2.5), mood, 0.05),
        ("fin", (24, -150), "both", fin(mood)),
        ("head", (0, 10), "one", [
            mood.flesh, ("hull", [(0, -24), (46, -22), (62, 16, 18), (46, 58, 12), (20, 76, 6), (0, 70)], 0.0),
            ink, ("hull", [(0, -10), (17, -6), (13, 40, 10), (20, 62, 4), (0, 92, 1)], 0.22),
            ("hlamp", [(0, 18), (4, 30), (3, 56), (0, 72)])]),
        ("eye", (38, 26), "both", [eye(38, 26, 16, mood)]),
        ("brow", (60, 4), "both", [ink, ("plate", [(12, 32, 1), (20, 2), (56, -8), (80, -22, 1), (64, 10), (40, 14, 10)], 0.2)]),
        ("mantle", (0, -10), "one", [
            ink, ("hull", [(0, -218, 2), (26, -168, 30), (52, -96, 50), (58, -18, 4), (0, -4)], -0.1), *scales,
            ("hull", [(0, -222, 1), (12, -180, 8), (14, -156), (0, -142, 1)], 0.3), ("hlamp", [(0, -198), (4, -172), (0, -154)]),
            BRASS, ("hull", [(0, -26), (30, -30), (62, -38, 2), (64, -22, 3), (28, -10), (0, 6, 1)], 0.0),
            ink, ("eye", 0, -13, 4.5)]),
        ("tank", (0, -84), "one", [tank(mood)]),
    ]


def child(mood):
    return [
        *arm("outer", [(11, 16), (30, 26), (14, 42), (32, 54)], (5.5, 1.5), mood, -0.2, 2, 2),
        *arm("inner", [(5, 18), (12, 34), (2, 46), (10, 62)], (5.5, 1.5), mood, 0.05, 2, 2),
        ("fin", (6, -40), "both", [mood.flesh, ("plate", [(0, -60), (18, -54, 12), (38, -32, 1), (22, -30, 6), (12, -16)], 0.25), ("core", 22, -40, 2)]),
        ("body", (0, 0), "one", [
            mood.flesh, ("hull", [(0, -6), (18, -4), (21, 12, 8), (12, 26, 6), (0, 28)], 0.1),
            mood.ink, ("hull", [(0, -64, 2), (13, -42, 14), (20, -6, 3), (0, -2)], 0.15), ("hlamp", [(0, -44), (6, -22, 5), (0, -12, 3)]),
            BRASS, ("hull", [(0, -6), (21, -11), (22, -4), (0, 2)], 0.0)]),
        ("eye", (0, 12), "one", [lambda d, _: eye(0.9, 13, 8, mood)(d, 1)]),
    ]


def ink_blot():
    d = Drawing(96, scale=0.75)
    lobes = [(x * (1 + 0.16 * math.sin(n * 2.4)), y * (1 + 0.16 * math.cos(n * 1.7)), 14) for n, (x, y) in enumerate(ring(7, 36, inner=26))]
    d.path(smooth(lobes), "#FFFFFF", filter=d.blur(4))
    d.write("bosses/vanta_squid/blot")


if __name__ == "__main__":
    draw_boss("vanta_squid", 460, CALM.ink, 1.9, body(CALM))
    draw_boss("vanta_squid/angry", 460, ANGRY.ink, 1.9, body(ANGRY))
    draw_boss("vanta_squid/child", 140, CALM.ink, 1.2, child(CALM))
    ink_blot()
