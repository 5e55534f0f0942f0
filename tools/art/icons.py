#!/usr/bin/env python3
"""Icons, 64 units: signs in white, things in their colours."""
import math

from pen import Drawing, Tone, flipped, mirrored, mix, ring, smooth

SIGN = Tone("#FFFFFF", "#C9D8FF", "#5570C8", "#6FF3FF")
GOLD = Tone("#FFF6C8", "#FFC93C", "#9A5200", "#FFFFFF")
BLUE = Tone("#E0F6FF", "#4FB4FF", "#123C9A", "#FFFFFF")
CYAN = Tone("#F0FFFF", "#5CE6F2", "#0E5C8A", "#FFFFFF")
RED = Tone("#FFE0DA", "#FF5A6A", "#8A0F3C", "#FFFFFF")
GREEN = Tone("#E8FFE4", "#52E08C", "#0E6A4A", "#FFFFFF")
PURPLE = Tone("#F4E4FF", "#A86BFF", "#4A1A9A", "#FFFFFF")
ORANGE = Tone("#FFEBCF", "#FF9A4A", "#9A3210", "#FFFFFF")
STEEL = Tone("#FFFFFF", "#9FB0D8", "#38446E", "#6FF3FF")
DARK = "#0B0E2C"


def disc(x, y, r):
    return f"M{x - r} {y}A{r} {r} 0 0 1 {x + r} {y}A{r} {r} 0 0 1 {x - r} {y}Z"


def bar(x, y, width, height, turn=0.0, radius=2):
    a, b, c, s = width / 2, height / 2, math.cos(math.radians(turn)), math.sin(math.radians(turn))
    return [(x + px * c - py * s, y + px * s + py * c, radius) for px, py in ((-a, -b), (a, -b), (a, b), (-a, b))]


class Icon(Drawing):
    """Pieces are gathered first, so that one dark rim lies behind them all."""

    def __init__(self, name, tone=SIGN):
        super().__init__(64)
        self.name, self.tone, self.rims = name, tone, []

    def piece(self, shape, tone=None, light=0.0, radius=2.0):
        d = shape if isinstance(shape, str) else smooth(shape, radius)
        self.rims.append(d)
        self.plate(d, tone or self.tone, 1.3, light, radius)
        return self

    def dark(self, shape, radius=2.0):
        self.path(shape if isinstance(shape, str) else smooth(shape, radius), DARK, opacity=0.82)
        return self

    def shine(self, x, y, r=5.0):
        self.path(ring(4, r, 0, r * 0.22), "#FFFFFF", transform=f"translate({x} {y})")
        return self

    def stroke(self, points, width, tone=None, closed=False, radius=3.0):
        """A thick line with the icon's colours."""
        tone = tone or self.tone
        d = points if isinstance(points, str) else smooth(points, radius, closed)
        self.rims.append((d, width))
        for part, color in ((width, tone.light), (width - 2.4, self.linear([mix(tone.body, tone.light, 0.6), tone.body, mix(tone.body, tone.deep, 0.6)], 0, -26, 0, 26, True))):
            self.path(d, stroke=color, stroke_width=float(part), stroke_linecap="round", stroke_linejoin="round")
        return self

    def done(self):
        rims = "".join(f'<path d="{r if isinstance(r, str) else r[0]}" fill="{DARK if isinstance(r, str) else "none"}" stroke="{DARK}" '
                       f'stroke-width="{4.5 if isinstance(r, str) else r[1] + 4.5:.1f}" stroke-linejoin="round" stroke-linecap="round"/>' for r in self.rims)
        self.body.insert(0, f'<g opacity="0.85">{rims}</g>')
        self.write(f"icons/{self.name}")


SURF = Tone("#E8FFFF", "#3FCBFF", "#0B479C", "#FFFFFF")  # whatever belongs to the chapters' purse
SHARD = mirrored([(0, -29), (15, -15), (15, 13), (0, 29)])


def planet(i, x, y, r, tone=GOLD):
    """The mark on the chapters' coins."""
    i.path(disc(x, y, r), tone.light, stroke=tone.deep, stroke_width=r * 0.14)
    for color, width in ((tone.deep, 0.6), ("#FFFFFF", 0.3)):
        i.path(f"M{-1.65 * r} 0A{1.65 * r} {0.62 * r} 0 0 0 {1.65 * r} 0", stroke=color, stroke_width=r * width, stroke_linecap="round",
               transform=f"translate({x} {y}) rotate(-24)")
    return i


def chapter_money():
    """The chapters' purse is apart from the fleet's: the same three things, in another cut and colour."""
    i = Icon("chapter_coin", SURF).piece(ring(6, 28), radius=4)
    i.path(disc(0, 0, 18.5), i.linear(["#FFE27A", "#E09A1C"]), stroke="#8A4E08", stroke_width=1.2)
    planet(i, 0, 0, 8).shine(-15, -16, 6).done()
    i = Icon("chapter_gem", SURF).piece(SHARD, radius=1.5)
    for points, light in (([(0, -29), (-15, -15), (-6, -11)], 0.7), ([(0, -29), (15, -15), (6, -11), (-6, -11)], 0.35), ([(-15, -15), (-6, -11), (-6, 11), (-15, 13)], 0.2),
                          ([(-6, -11), (6, -11), (6, 11), (-6, 11)], 0.55), ([(6, -11), (15, -15), (15, 13), (6, 11)], -0.25), ([(-15, 13), (-6, 11), (6, 11), (15, 13), (0, 29)], -0.1)):
        i.plate([(*p, 0.4) for p in points], SURF, 0.8, light)
    i.shine(-8, -17, 7).done()
    i = Icon("chapter_energy", SURF).piece(disc(0, 0, 24), light=-0.35).dark(disc(0, 0, 18.5))
    i.piece([(7, -28), (-15, 5), (-3, 5), (-8, 28), (15, -7), (3, -7)], light=0.45, radius=1.5).done()


def things():
    i = Icon("coin", GOLD).piece(disc(0, 0, 25))
    i.path(disc(0, 0, 18.5), i.linear(["#D98A14", "#FFD65C"]), stroke="#A8620A", stroke_width=1.2)
    i.piece(ring(5, 13.5, 0, 6.4), light=0.35, radius=1.2).shine(-14, -15, 7).done()
    i = Icon("gem", PURPLE).piece([(-14, -20), (14, -20), (26, -6), (0, 26), (-26, -6)], radius=1.5)
    for points, light in (([(-14, -20), (0, -20), (-9, -6), (-26, -6)], 0.5), ([(0, -20), (14, -20), (26, -6), (9, -6)], 0.2), ([(0, -20), (9, -6), (-9, -6)], 0.8),
                          ([(-9, -6), (9, -6), (0, 26)], 0.25), ([(9, -6), (26, -6), (0, 26)], -0.3), ([(-26, -6), (-9, -6), (0, 26)], 0)):
        i.plate([(*p, 0.4) for p in points], PURPLE, 0.8, light)
    i.shine(-12, -13, 7).done()
    Icon("energy", Tone("#F6FFD0", "#B8F23C", "#3E7A0A", "#FFFFFF")).piece([(7, -28), (-17, 5), (-3, 5), (-8, 28), (17, -7), (3, -7)], radius=1.5).done()
    chapter_money()
    Icon("star", GOLD).piece(ring(5, 28, 0, 13.5), radius=3).shine(-6, -10, 6).done()
    Icon("star_empty", Tone("#8FA4E0", "#3A4886", "#1A2150", "#FFFFFF")).piece(ring(5, 28, 0, 13.5), radius=3).dark(ring(5, 20, 0, 9.6)).done()
    i = Icon("power", ORANGE)
    i.piece([(0, -27), (23, -3), (11, -3), (11, 8), (-11, 8), (-11, -3), (-23, -3)], light=0.2).piece(bar(0, 17, 22, 9)).done()
    shield = mirrored([(0, -27, 3), (22, -19, 5), (21, 6, 10), (0, 27, 4)])
    i = Icon("shield", BLUE).piece(shield)
    i.piece([(p[0] * 0.58, p[1] * 0.58, 2) for p in shield], CYAN, 0.35).done()
    i = Icon("bomb", Tone("#D8E0FF", "#5A66A0", "#141A40", "#FF8A3C")).stroke([(10, -13), (16, -22), (24, -21)], 5, GOLD).piece(disc(-4, 5, 20.5)).piece(bar(10, -11, 13, 7, 40))
    i.glow(25, -21, 9, "#FFB04A", 1)
    i.shine(25, -21, 7)
    i.add('<ellipse cx="-11" cy="-3" rx="5.5" ry="3.4" fill="#FFFFFF" opacity="0.75" transform="rotate(-35 -11 -3)"/>')
    i.done()
    i = Icon("gift", RED).piece(bar(0, 10, 40, 30)).piece(bar(0, -8, 48, 13), light=0.25).piece(bar(0, 4, 9, 42), GOLD)
    i.stroke([(0, -15), (-14, -27), (-16, -16), (0, -15)], 5, GOLD).stroke([(0, -15), (14, -27), (16, -16), (0, -15)], 5, GOLD).done()
    i = Icon("chest", ORANGE).piece(bar(0, 11, 50, 27, 0, 3)).piece([(-25, -4), (-25, -14, 10), (-14, -23, 6), (14, -23, 6), (25, -14, 10), (25, -4)], light=0.25)
    i.piece(bar(0, -3, 52, 6, 0, 1), GOLD).piece(bar(0, 2, 13, 16), GOLD, 0.3).dark(disc(0, 0.5, 2.6)).dark(bar(0, 4, 2.6, 6)).done()
    heart = "M0 25C-34 2 -26 -23 -11 -23C-4 -23 0 -17 0 -14C0 -17 4 -23 11 -23C26 -23 34 2 0 25Z"
    Icon("heart", RED).piece(heart).shine(-11, -12, 6).done()
    crown = mirrored([(0, -22, 1), (9, -2, 1), (26, -14, 1), (20, 18, 2)])
    i = Icon("crown", GOLD).piece(crown).piece(bar(0, 18, 42, 8), light=0.3)
    for x, y in ((0, -21), (-25, -13), (25, -13)):
        i.piece(disc(x, y, 4), RED)
    i.done()
    i = Icon("trophy", GOLD).stroke([(-15, -18), (-25, -18), (-24, -4), (-12, 2)], 5).stroke([(15, -18), (25, -18), (24, -4), (12, 2)], 5)
    i.piece(bar(0, 13, 7, 15)).piece(mirrored([(0, -24), (17, -24), (15, -2, 8), (0, 10, 6)]), light=0.2).piece(bar(0, 22, 28, 8)).shine(-7, -15, 5).done()
    i = Icon("ticket", ORANGE).piece([(-27, -15), (27, -15), (27, -5, 1), (22, 0, 3), (27, 5, 1), (27, 15), (-27, 15), (-27, 5, 1), (-22, 0, 3), (-27, -5, 1)])
    i.piece(ring(5, 10, 0, 4.6), GOLD, 0.3, 1).done()
    i = Icon("key", GOLD).piece(bar(10, 0, 34, 8)).piece(bar(20, 7, 6, 10)).piece(bar(11, 7, 6, 8)).piece(disc(-13, 0, 13.5)).dark(disc(-13, 0, 5)).done()
    i = Icon("clock", STEEL).piece(disc(0, 0, 26)).piece(disc(0, 0, 19), light=0.8)
    i.path(smooth([(0, -13), (0, 0), (9, 5)], 0, False), stroke="#28346E", stroke_width=4, stroke_linecap="round", stroke_linejoin="round")
    i.done()
    i = Icon("ship", Tone("#FFFFFF", "#8FB0FF", "#22387E", "#6FF3FF"))
    wing = [(6, -4), (27, 16), (26, 22), (7, 17)]
    i.piece(wing, light=-0.15).piece(flipped(wing), light=-0.15).piece(mirrored([(0, -28, 2), (8, -6), (9, 16), (0, 22)]), light=0.3)
    i.core(0, 0, 4.4, "#6FF3FF")
    i.done()
    i = Icon("drone", Tone("#FFFFFF", "#A0A8D8", "#2A3268", "#FFB04A"))
    i.piece([(8, -8), (25, -18), (27, 2), (18, 14), (10, 8)], light=-0.2).piece(flipped([(8, -8), (25, -18), (27, 2), (18, 14), (10, 8)]), light=-0.2).piece(disc(0, 0, 15), light=0.25)
    i.dark(disc(0, 1, 8.4)).core(0, 1, 5, "#FFB04A")
    i.done()
    i = Icon("rocket", STEEL).piece([(-5, 5), (-15, 18), (-5, 15)], RED).piece([(5, 5), (15, 18), (5, 15)], RED).piece(mirrored([(0, -28, 4), (9, -13, 8), (8, 14), (0, 16)]), light=0.35)
    i.piece(disc(0, -7, 4.4), CYAN).glow(0, 22, 9, "#FFB04A", 1, 1)
    i.done()
    i = Icon("magnet", RED).stroke("M-15 -20V3A15 15 0 0 0 15 3V-20", 13)
    i.piece(bar(-15, -20, 13, 9), STEEL, 0.4).piece(bar(15, -20, 13, 9), STEEL, 0.4).done()
    i = Icon("sword", STEEL).piece([(24, -26, 1), (26, -24, 1), (24, -14), (-6, 14), (-14, 6), (14, -24)], light=0.4)
    i.piece(bar(-11, 11, 28, 7, 45), GOLD).piece(bar(-19, 19, 14, 6, -45), ORANGE).done()
    i = Icon("skull", Tone("#FFFFFF", "#D4DAF4", "#6A74A8", "#FF5A6A")).piece(bar(0, 15, 22, 18, 0, 3), light=-0.15).piece("M-24 -3C-24 -34 24 -34 24 -3C24 12 14 13 0 13C-14 13 -24 12 -24 -3Z", light=0.2)
    i.dark(disc(-9.5, -1, 6.4)).dark(disc(9.5, -1, 6.4)).dark([(0, 5, 0), (3.4, 11, 0), (-3.4, 11, 0)]).dark(bar(-4, 20, 2, 7, 0, 0)).dark(bar(4, 20, 2, 7, 0, 0))
    i.glow(-9.5, -1, 5, "#FF5A6A", 1)
    i.glow(9.5, -1, 5, "#FF5A6A", 1)
    i.done()


def signs():
    cog = []
    for n in range(8):
        for turn, r in ((-13, 20), (-9, 27), (9, 27), (13, 20)):
            angle = math.radians(n * 45 + turn)
            cog.append((r * math.sin(angle), -r * math.cos(angle), 1.5))
    Icon("settings").piece(cog).dark(disc(0, 0, 9)).done()
    Icon("gear", ORANGE).piece(cog).piece(disc(0, 0, 12), light=0.4).dark(disc(0, 0, 6)).done()
    chevron = [(-16, 0), (6, -23), (14, -15), (0, 0), (14, 15), (6, 23)]
    Icon("back").piece(chevron).done()
    Icon("arrow").piece(flipped(chevron)).done()
    Icon("close").piece([(-22, -15), (-15, -22), (0, -7, 1), (15, -22), (22, -15), (7, 0, 1), (22, 15), (15, 22), (0, 7, 1), (-15, 22), (-22, 15), (-7, 0, 1)]).done()
    Icon("play").piece([(-15, -24), (24, 0), (-15, 24)], radius=4).done()
    Icon("pause").piece(bar(-11, 0, 13, 44)).piece(bar(11, 0, 13, 44)).done()
    cone = [(-26, -9), (-14, -9), (0, -22), (0, 22), (-14, 9), (-26, 9)]
    Icon("sound").piece(cone).stroke("M8 -9A13 13 0 0 1 8 9", 5).stroke("M14 -18A24 24 0 0 1 14 18", 5).done()
    cross = lambda i, x, y, r: i.stroke([(x - r, y - r), (x + r, y + r)], 6, RED).stroke([(x + r, y - r), (x - r, y + r)], 6, RED)
    grey = Tone("#B4BEE0", "#6E7AA8", "#2E3866", "#FFFFFF")
    cross(Icon("sound_off", grey).piece(cone), 16, 0, 8).done()
    note = lambda i: (i.piece([(-9, -20), (21, -26), (21, -16), (-9, -10)], radius=1.5).piece(bar(-7, -2, 5, 34)).piece(bar(18.5, -8, 5, 34))
                      .piece(disc(-12, 16, 8)).piece(disc(13.5, 10, 8)))
    note(Icon("music")).done()
    cross(note(Icon("music_off", grey)), 12, 14, 8).done()
    i = Icon("vibration").piece(bar(0, 0, 24, 44, 0, 5)).dark(bar(0, -3, 16, 27, 0, 2)).dark(disc(0, 16, 2.4))
    for side in (-1, 1):
        for x, r in ((19, 8), (26, 14)):
            i.stroke([(side * x, -r), (side * x, r)], 4.5)
    i.done()
    i = Icon("mail").piece(bar(0, 1, 52, 38, 0, 4))
    i.path(smooth([(-22, -13), (0, 5), (22, -13)], 2, False), stroke="#4A62B8", stroke_width=4, stroke_linecap="round", stroke_linejoin="round")
    i.done()
    i = Icon("friends")
    for x, light, small in ((-14, -0.25, 0.82), (14, -0.25, 0.82), (0, 0.2, 1)):
        place = lambda px, py: (x + px * small, py * small + (1 - small) * 10)
        (ax, ay), (bx, by) = place(-15, 23), place(15, 23)
        i.piece(f"M{ax} {ay}C{ax} {ay - 21 * small} {bx} {by - 21 * small} {bx} {by}Z", light=light)
        hx, hy = place(0, -8)
        i.piece(disc(hx, hy, 10 * small), light=light)
    i.done()
    i = Icon("shop", ORANGE).stroke([(-27, -21), (-19, -21), (-12, 8), (18, 8)], 5, SIGN)
    i.piece([(-18, -14), (26, -14), (19, 6), (-13, 6)], radius=2).piece(disc(-8, 19, 5.5), SIGN).piece(disc(15, 19, 5.5), SIGN).done()
    i = Icon("lock", GOLD).stroke("M-12 -2V-11A12 12 0 0 1 12 -11V-2", 7, STEEL).piece(bar(0, 11, 38, 30, 0, 4)).dark(disc(0, 8, 4)).dark(bar(0, 14, 4, 10, 0, 1)).done()
    Icon("check", GREEN).piece([(-26, 1), (-18, -7), (-7, 4), (18, -21), (26, -13), (-7, 20)], radius=2.5).done()
    Icon("plus", GREEN).piece([(-6, -24), (6, -24), (6, -6, .5), (24, -6), (24, 6), (6, 6, .5), (6, 24), (-6, 24), (-6, 6, .5), (-24, 6), (-24, -6), (-6, -6, .5)]).done()
    Icon("minus").piece(bar(0, 0, 46, 12)).done()
    i = Icon("info", BLUE).piece(disc(0, 0, 26))
    i.path(disc(0, -12, 4.6), "#FFFFFF")
    i.path(bar(0, 6, 8, 22), "#FFFFFF")
    i.done()
    i = Icon("video", PURPLE).piece(bar(0, 0, 54, 40, 0, 5))
    i.path([(-8, -12), (14, 0), (-8, 12)], "#FFFFFF")
    for x in (-21.5, 21.5):
        for y in (-12, 0, 12):
            i.dark(bar(x, y, 4.6, 5.6, 0, 1))
    i.done()
    i = Icon("chat").piece([(-26, -20), (26, -20), (26, 13), (0, 13, 1), (-13, 26, 1), (-13, 13, 1), (-26, 13)], radius=6)
    for x in (-12, 0, 12):
        i.dark(disc(x, -3, 3.6))
    i.done()
    Icon("home").piece([(-19, 0), (19, 0), (19, 25), (7, 25), (7, 10), (-7, 10), (-7, 25), (-19, 25)], light=-0.15).piece([(0, -27), (29, 0), (23, 6), (0, -15), (-23, 6), (-29, 0)], light=0.2).done()
    i = Icon("map", GREEN).piece([(-26, -18), (-9, -24), (-9, 18), (-26, 24)]).piece([(-9, -24), (9, -18), (9, 24), (-9, 18)], light=-0.3).piece([(9, -18), (26, -24), (26, 18), (9, 24)])
    i.piece("M4 9C-10 -8 -5 -19 4 -19C13 -19 18 -8 4 9Z", RED, 0.1).dark(disc(4, -10, 3.4)).done()
    i = Icon("globe", BLUE).piece(disc(0, 0, 26))
    for d in ("M-25 0H25", "M-21 -13H21", "M-21 13H21", "M0 -25C-16 -14 -16 14 0 25", "M0 -25C16 -14 16 14 0 25"):
        i.path(d, stroke="#EAF8FF", stroke_width=2.2, opacity=0.85)
    i.done()
    i = Icon("refresh").stroke("M20 -8A21.5 21.5 0 1 0 21 7", 7).piece([(27, -24, 1), (27, -2, 1), (7, -5, 1)]).done()
    i = Icon("search").piece(bar(16, 17, 24, 9, 45)).stroke(disc(-6, -6, 15.5), 7, closed=True).done()
    Icon("pen").piece(bar(2, -2, 34, 16, -45)).piece(bar(20, -20, 9, 16, -45)).piece([(-18, 7), (-7, 18), (-25, 25)]).done()
    i = Icon("warning", Tone("#FFF6C8", "#FFB83C", "#A8480A", "#FFFFFF")).piece([(0, -27), (28, 23), (-28, 23)], radius=5)
    i.dark(bar(0, 1, 6.4, 20)).dark(disc(0, 16, 3.6)).done()
    Icon("flag").piece([(-17, -24), (0, -27, 8), (9, -21, 8), (26, -24), (26, 4), (9, 7, 8), (0, 1, 8), (-17, 4)], RED).piece(bar(-20, 0, 6, 56)).done()
    Icon("download", CYAN).stroke([(-24, 10), (-24, 24), (24, 24), (24, 10)], 7, SIGN).piece(mirrored([(0, -27), (7, -27), (7, -8, 1), (19, -8), (0, 14)])).done()
    Icon("evolved", PURPLE).piece(ring(4, 22, 45, 9), GOLD, radius=1).piece(ring(4, 29, 0, 10), light=0.2, radius=1).shine(0, 0, 9).done()
    i = Icon("charge", STEEL).piece(bar(0, -24, 14, 8)).piece(bar(0, 3, 32, 48, 0, 5)).dark(bar(0, 3, 24, 40))
    for y in (-9, 3, 15):
        i.piece(bar(0, y, 18, 9, 0, 1), CYAN)
    i.done()
    i = Icon("list")
    for y in (-16, 0, 16):
        i.piece(bar(-20, y, 9, 9)).piece(bar(7, y, 36, 9))
    i.done()
    Icon("upgrade", GREEN).piece([(0, -26), (24, -3), (24, 8), (0, -13, 1), (-24, 8), (-24, -3)], light=0.3).piece([(0, -4), (24, 19), (24, 28), (0, 9, 1), (-24, 28), (-24, 19)], light=-0.1).done()


if __name__ == "__main__":
    things()
    signs()
