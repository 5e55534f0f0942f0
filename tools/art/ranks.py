#!/usr/bin/env python3
"""The arena's twenty rank badges, each under its rank's name. A higher league has a richer shield and more feathers."""
import math

from icons import DARK, GOLD, Icon, bar, disc
from pen import Tone, flipped, mirrored, ring, smooth

IRON = Tone("#D5DAE6", "#737C92", "#242838", "#C9D2E8")
BRONZE = Tone("#FFDDB8", "#C97A3C", "#54240A", "#FFB46A")
SILVER = Tone("#FFFFFF", "#B4C2E0", "#3C4A78", "#CFE6FF")
GOLDEN = Tone("#FFF6C8", "#FFC93C", "#8A4A00", "#FFE58A")
PLATINUM = Tone("#F0FFFC", "#62E2D2", "#0A5664", "#8FF6FF")
DIAMOND = Tone("#EAF2FF", "#6A98FF", "#1C2A92", "#A8E4FF")
MASTER = Tone("#F4E4FF", "#A86BFF", "#3A1280", "#F0A8FF")
GRAND = Tone("#FFE0DA", "#F0485C", "#640A2C", "#FFB48A")
HUNTER = Tone("#FFEBCF", "#FF8A2E", "#7A2408", "#FFE14D")

PLAIN = mirrored([(0, -19), (15, -15), (15, 5, 8), (0, 20)])
HEXAGON = mirrored([(0, -21), (16, -12), (16, 9), (0, 21)])
CREST = mirrored([(0, -22), (7, -16), (17, -17), (15, 6, 8), (0, 22)])
CRYSTAL = mirrored([(0, -24), (9, -16), (18, -9), (13, 9), (0, 24)])


class Badge(Icon):
    def __init__(self, name, tone):
        super().__init__(name, tone)
        self.width = self.height = 80

    def write(self, _, zoom=2.5):
        super().write("ranks/" + self.name, zoom)

    def pair(self, shape, tone=None, light=0.0):
        return self.piece(shape, tone, light, 0.8).piece(flipped(shape), tone, light, 0.8)

    def wings(self, feathers, tone=None):
        for n in reversed(range(feathers)):
            turn, length = math.radians(20 + 6 * feathers - n * 19), 29 + feathers - n * 2.2
            c, s = math.cos(turn), math.sin(turn)
            blade = [(0, -4), (length * 0.72, -3.6), (length, 2.6), (0, 4)]
            self.pair([(7 + x * c - y * s, 3 - x * s - y * c) for x, y in blade], tone, 0.2 - 0.12 * n)
        return self

    def crown(self, points):
        half = [(0, -35), (4, -26), (11, -31), (9, -17)] if points == 3 else [(0, -37), (3, -27), (8, -33), (9, -25), (16, -29), (11, -15)]
        return self.piece(mirrored(half), GOLD, 0.15, 0.6)

    def shield(self, shape, rim=None):
        self.piece(shape, rim)
        self.path(smooth([(p[0] * 0.76, p[1] * 0.76, *p[2:]) for p in shape]), self.linear([DARK, self.tone.deep]), stroke=self.tone.deep, stroke_width=0.8)
        self.glow(0, -1, 14, self.tone.body, 0.9)
        return self

    def emblem(self, shape):
        self.plate(shape, self.tone, 0.7, 0.35, 0.5)
        return self

    def numeral(self, strokes):
        self.piece([(-14, 16), (14, 16), (11, 29), (-11, 29)], light=-0.1)
        self.path([(-11.4, 18), (11.4, 18), (9.3, 27), (-9.3, 27)], DARK, opacity=0.9)
        for n in range(strokes):
            self.lamp(bar((n - (strokes - 1) / 2) * 4.6, 22.5, 2.4, 6.8, 0, 0.4), self.tone.accent, 0.6)
        return self


def dart(size):
    return [(x * size, y * size - 1) for x, y in mirrored([(0, -11), (2.6, -3), (9, 6), (3, 4.5), (0, 8)])]


def leagues():
    gem = mirrored([(0, -8), (5, -8), (9, -3), (0, 10)])
    for name, tone, shape, feathers, emblem in (("Bronze", BRONZE, PLAIN, 1, dart(0.9)), ("Silver", SILVER, HEXAGON, 2, dart(1)),
                                                ("Gold", GOLDEN, CREST, 3, ring(5, 10, 0, 4.6)), ("Platinum", PLATINUM, HEXAGON, 4, ring(4, 12, 0, 4.2)),
                                                ("Diamond", DIAMOND, CRYSTAL, 4, gem)):
        for strokes in (3, 2, 1):
            b = Badge(f"{name} {'I' * strokes}", tone).wings(feathers)
            if strokes < 3:
                b.pair([(4, -14), (13, -27), (13, -10)], light=0.1)
            if strokes == 1:
                b.piece(mirrored([(0, -34), (5, -24), (0, -14)]), light=0.3, radius=0.6)
            b.shield(shape).emblem(emblem).numeral(strokes).shine(-9, -13, 4).done()


def summit():
    b = Badge("Iron", IRON).shield(PLAIN).emblem(dart(0.85))
    for x, y in ((-12.6, -12.6), (12.6, -12.6), (0, 16.6)):
        b.circle(x, y, 1.1, IRON.deep)
    b.done()
    for name, tone, trim, points, rays in (("Master", MASTER, MASTER, 3, 0), ("Grandmaster", GRAND, GRAND, 5, 0),
                                           ("Super Hunter", HUNTER, SILVER, 5, 8), ("Champion", MASTER, GOLDEN, 5, 12)):
        b = Badge(name, tone)
        if rays:
            b.piece(ring(rays, 37, 180 / rays, 22), tone, -0.1, 0.6)
        b.wings(5, trim).crown(points).piece(mirrored([(8, 14), (7, 27), (0, 35)]), trim, -0.1, 0.8).shield(CREST, GOLDEN)
        if name == "Super Hunter":
            b.path(disc(0, -1, 7.5), stroke=tone.accent, stroke_width=1.5)
            b.emblem([(x, y - 1) for x, y in ring(4, 12, 0, 2.4)])
        else:
            b.emblem([(x, y - 1) for x, y in ring({"Master": 4, "Grandmaster": 6, "Champion": 8}[name], 11.5, 0, 5.4)])
        b.core(0, -1, 2.6, tone.accent)
        b.shine(-11, -14, 5).done()


if __name__ == "__main__":
    leagues()
    summit()
