#!/usr/bin/env python3
"""The emblems of modes, passes and packs. They are drawn like icons, but large enough to head a dialog."""
from fleet_home import fighter, star
from icons import BLUE, CYAN, DARK, GOLD, GREEN, ORANGE, PURPLE, RED, SIGN, STEEL, Icon, bar, disc
from pen import Tone, flipped, mirrored, ring

IRON = Tone("#D8E0FF", "#5A66A0", "#141A40", "#FF8A3C")
TEAL = Tone("#E4FFF8", "#2FC4B0", "#0A4A56", "#FFFFFF")


class Emblem(Icon):
    def __init__(self, name, tone=SIGN, zoom=2):
        super().__init__(name, tone)
        self.zoom = zoom

    def write(self, _):
        super().write("emblems/" + self.name, self.zoom)

    def over(self, shape, tone, light=0.0, radius=2.0):
        """A piece that lies on others, and so needs a dark rim of its own."""
        self.path(shape, DARK, stroke=DARK, stroke_width=3, stroke_linejoin="round", opacity=0.85)
        return self.piece(shape, tone, light, radius)

    def line(self, d, color, width):
        self.path(d, stroke=color, stroke_width=float(width), stroke_linecap="round", stroke_linejoin="round")
        return self


def placed(points, x, y, size):
    return [(x + p[0] * size, y + p[1] * size, *(r * size for r in p[2:])) for p in points]


def gem(i, x, y, size):
    i.over(placed([(-14, -20), (14, -20), (26, -6), (0, 26), (-26, -6)], x, y, size), PURPLE, radius=0.6)
    i.path(placed([(0, -19, 0), (9, -6, 0), (0, 22, 0), (-9, -6, 0)], x, y, size), "#FFFFFF", opacity=0.4)


def coin(i, x, y, r):
    i.over(disc(x, y, r), GOLD).path([(*p, 0.3) for p in star(x, y, r * 0.6)], "#C97A10")


def present(i, x, y, size, tone, ribbon=GOLD):
    for side in (1, -1):
        i.over(placed([(0, -15), (side * 14, -28, 4), (side * 18, -16, 3)], x, y, size), ribbon)
    i.over(placed(bar(0, 10, 40, 30), x, y, size), tone).over(placed(bar(0, -8, 48, 13), x, y, size), tone, 0.25)
    i.piece(placed(bar(0, 5, 9, 40), x, y, size), ribbon)


def helmet(i, y, size):
    i.piece(placed(mirrored([(0, -30, 4), (7, -27, 4), (5, -12)]), 0, y, size), RED, 0.1)
    i.piece(placed(mirrored([(0, -20, 12), (21, -14, 14), (22, 16, 4), (9, 29), (7, 22), (0, 22)]), 0, y, size), GOLD)
    i.dark(placed(mirrored([(0, 3, 1), (16, -4, 1), (15, 5, 1), (5, 9, 1), (5, 23, 0)]), 0, y, size))
    for eye in ([(5, 3), (13, -0.5), (12.5, 3.5), (6, 6)], [(-5, 3), (-13, -0.5), (-12.5, 3.5), (-6, 6)]):
        i.lamp(placed(eye, 0, y, size), "#6FF3FF", 1.2, 0.3)
    return i.piece(placed(mirrored([(0, -22), (3.4, -19), (3, 4), (0, 11)]), 0, y, size), GOLD, 0.35, 1)


def modes():
    helmet(Emblem("heroic"), 0, 0.97).done()
    i = Emblem("challenges").piece(disc(-2, 2, 26), RED).piece(disc(-2, 2, 18), SIGN, 0.4).piece(disc(-2, 2, 10), RED)
    i.over(bar(10, -10, 33, 4, -45), GOLD, radius=1).over([(16, -16), (16, -24), (22, -30), (23, -23), (30, -22), (24, -16)], CYAN, radius=0.6).done()

    heart = "M0 26C-36 2 -27 -24 -12 -24C-5 -24 0 -18 0 -15C0 -18 5 -24 12 -24C27 -24 36 2 0 26Z"
    i = Emblem("Survival1Hp").piece(heart, RED).line("M14 -23L17 -14L12 -9L20 -3", DARK, 1.8)
    i.line("M-7 -4L0 -9V12", DARK, 9).line("M-7 -4L0 -9V12", "#FFFFFF", 5.5).done()

    i = Emblem("Protect").piece(disc(0, 0, 28), BLUE, -0.75)
    i.over(bar(0, 0, 40, 4), STEEL)
    for x in (-19, 19):
        i.over(bar(x, 0, 11, 22, 0, 1), BLUE, 0.1).line(f"M{x - 5} -4h10M{x - 5} 4h10M{x} -10v20", "#123C9A", 0.8)
    i.over(ring(8, 13, 22.5), STEEL).dark(disc(0, 0, 7)).core(0, 0, 4.4, "#6FF3FF")
    i.line(disc(0, 0, 27.5), "#9FF6FF", 2).line("M-17 -16A23 23 0 0 1 2 -23", "#FFFFFF", 2.4).done()

    i = Emblem("Rescue").stroke(disc(0, 0, 22), 12, SIGN)
    i.path(disc(0, 0, 22), stroke="#FF5A3C", stroke_width=10.0, stroke_dasharray="17.3 17.3", stroke_dashoffset=25.9)
    i.over("M-13 15C-13 3 13 3 13 15C6 19 -6 19 -13 15Z", ORANGE).over(disc(0, -3, 11), SIGN, 0.3).over(bar(0, -3, 15, 9, 0, 4.5), CYAN, radius=4).done()

    i = Emblem("BombMaster").piece(star(0, 0, 30, 10, 0.72), ORANGE, radius=1).piece(star(0, 0, 24, 10, 0.75), GOLD, 0.2, 1)
    i.over(bar(9, -9, 10, 8, 45), STEEL).over(disc(-1, 2, 15), IRON, -0.25).line("M11 -12Q14 -20 20 -19", DARK, 2.2).shine(21, -19, 7)
    i.path(disc(-1, 0.5, 6.4), "#FFFFFF")
    i.path(bar(-1, 7, 7, 6, 0, 1), "#FFFFFF")
    i.dark(disc(-3.8, 1, 1.9)).dark(disc(1.8, 1, 1.9)).done()

    i = Emblem("instructor").piece("M-26 29C-26 10 26 10 26 29Z", BLUE).piece(star(17, 23, 4.5), GOLD, radius=0.4)
    i.over(bar(0, -3, 48, 15, 0, 4), ORANGE).over(disc(0, -6, 20), SIGN, 0.3).over(bar(0, -24, 8, 8), GOLD).dark(bar(0, -5, 31, 18, 0, 8))
    i.line("M-10 -4Q-7 -9 -4 -4M4 -4Q7 -9 10 -4", "#6FF3FF", 2.2).line("M-22 3Q-20 11 -8 10", DARK, 2).piece(disc(-7, 10, 2.8), ORANGE).done()

    i = Emblem("auto_play").stroke("M-24 6A25 25 0 0 1 16 -19", 5, GREEN).stroke("M24 -6A25 25 0 0 1 -16 19", 5, GREEN)
    i.piece([(19, -29), (24, -13), (9, -13)], GREEN, radius=1).piece([(-19, 29), (-24, 13), (-9, 13)], GREEN, radius=1)
    fighter(i, 0, 0, 0.56).done()


def prizes():
    i = Emblem("heroic_pass", zoom=3)
    for row in range(4):
        feather = [(8, 17 - row * 8), (18 + row * 4, 11 - row * 10), (19 + row * 3.6, 2 - row * 9), (8, 7 - row * 8)]
        i.piece(feather, SIGN, row * 0.1 - 0.2, 1.5).piece(flipped(feather), SIGN, row * 0.1 - 0.2, 1.5)
    i.over(mirrored([(0, -24), (17, -15), (17, 15), (0, 28)]), RED, -0.35)
    helmet(i, 1, 0.64).shine(-9, -8, 4).done()

    i = Emblem("first_purchase", zoom=3)
    present(i, 0, 6, 0.92, RED)
    i.over(placed(mirrored([(0, -22, 1), (9, -4, 1), (26, -15, 1), (20, 16, 2)]), 0, -17, 0.6), GOLD, 0.15, 0.8).piece(disc(0, -14, 2.6), CYAN)
    gem(i, -21, 21, 0.33)
    coin(i, 22, 22, 7)
    i.shine(24, -20, 5).shine(-25, -12, 3.5).done()

    i = Emblem("mega_reward")
    present(i, 9, -3, 0.82, PURPLE)
    present(i, -15, 12, 0.58, TEAL, SIGN)
    present(i, 15, 18, 0.44, RED, SIGN)
    i.shine(-20, -16, 6).done()

    i = Emblem("chapter_rewards").piece("M-28 27C-24 3 24 3 28 27Z", PURPLE).dark(disc(12, 20, 3)).dark(disc(-15, 22, 2))
    i.piece([(-8, -27), (25, -27), (18, -16, 1), (25, -5), (-8, -5)], RED).over(bar(-9, -7, 5, 44), STEEL).piece(star(6, -16, 8), GOLD, 0.3, 0.5).done()

    i = Emblem("gift_code", zoom=3)
    present(i, 0, -7, 0.78, BLUE)
    i.over([(-28, 6), (28, 6), (28, 12, 1), (24, 16, 2), (28, 20, 1), (28, 26), (-28, 26), (-28, 20, 1), (-24, 16, 2), (-28, 12, 1)], ORANGE)
    i.dark(bar(0, 16, 40, 12))
    for x in (-13.5, -4.5, 4.5, 13.5):
        i.path([(*p, 0.2) for p in star(x, 16, 3.8, 6, 0.45)], "#FFF2B0")
    i.done()

    i = Emblem("vip").piece(mirrored([(0, -27), (24, -14), (24, 14), (0, 27)]), GOLD).piece(mirrored([(0, -21), (19, -11), (19, 11), (0, 21)]), IRON, -0.6)
    i.line("M-15 -6L-11 6L-7 -6M-1 -6V6M6 6V-6H10A3.6 3.6 0 0 1 10 1.2H6", "#FFE27A", 3).done()

    i = Emblem("purchase").piece(bar(-2, -4, 50, 34, -8, 4), BLUE).dark(bar(-3, -11, 48, 6, -8, 0)).piece(bar(-14, 3, 10, 7, -8, 1), GOLD)
    coin(i, 16, 15, 12)
    i.done()

    i = Emblem("pilot_card").piece(bar(0, 0, 56, 42, 0, 5), STEEL).dark(bar(-13, 0, 21, 30, 0, 3))
    i.piece("M-22 14C-22 1 -4 1 -4 14Z", BLUE).piece(disc(-13, -4, 6), SIGN).line("M4 -9H21M4 0H21M4 9H14", "#28346E", 3.4).done()


def packs():
    i = Emblem("newbie_pack", zoom=3).stroke("M-9 -12V-22H9V-12", 4.5, STEEL).piece(bar(0, 6, 56, 38, 0, 5), TEAL)
    for x in (-21, 21):
        i.over(bar(x, 6, 6, 39, 0, 1), GOLD)
    fighter(i.over(disc(0, 6, 15), IRON, -0.5), 0, 6, 0.42).shine(22, -20, 6).done()

    # The day's sales: one bag, fuller and richer with each step.
    goods = [(coin, -7, -11, 8), (gem, 7, -13, 0.36), (gem, -15, -15, 0.3), (coin, 16, -10, 7), (gem, -3, -22, 0.34), (coin, 13, -22, 6)]
    for step, tone in enumerate((GREEN, BLUE, PURPLE, RED), 1):
        i = Emblem(f"sale{step}", zoom=3)
        for draw, *where in reversed(goods[:(2, 3, 4, 6)[step - 1]]):
            draw(i, *where)
        width = 16 + step * 2
        i.over(mirrored([(0, -4), (width - 4, -4), (width + 3, 16, 12), (width - 2, 28, 6), (0, 28)]), tone).over(bar(0, -4, width * 2 - 2, 7, 0, 3), tone, 0.3)
        i.over(star(0, 14, 12, 10, 0.82), GOLD, 0.2, 0.6).line("M4 9L-4 19", "#8A2A10", 2).line(disc(-3.6, 10.6, 1.7) + disc(3.6, 17.4, 1.7), "#8A2A10", 1.5).done()


def capsules():
    """The mystic shop's bundles: a glass capsule with a crystal for each step of its price, and the same emptied."""
    crystal = mirrored([(0, -15), (6, -8), (5, 12)])
    places = [(0, 2, 1.0), (-9, 7, 0.66), (9, 7, 0.66), (-13, 11, 0.4), (13, 11, 0.4)]
    for step, tone in enumerate((GREEN, BLUE, PURPLE, ORANGE, RED), 1):
        for is_open in (False, True):
            i = Emblem(f"capsule{step}{'_open' if is_open else ''}")
            metal = GOLD if step > 2 else STEEL
            if not is_open:
                i.glow(0, 0, 32, tone.body, 0.9)
                i.path(bar(0, -1, 38, 42, 0, 12), DARK, opacity=0.7)
                for place in reversed(places[:step]):
                    i.over(placed(crystal, *place), tone, 0.15, 0.8)
                i.path(bar(0, -1, 38, 42, 0, 12), "#CFF6FF", fill_opacity=0.14, stroke="#CFF6FF", stroke_width=1.2)
                i.line("M-14 -12V0", "#FFFFFF", 1.8).piece(bar(0, -23, 28, 8, 0, 3), metal).piece(disc(0, -24, 3), tone)
            else:
                i.piece(bar(8, 4, 28, 8, 24, 3), metal)
            i.piece(mirrored([(0, 15), (20, 15), (25, 27), (0, 27)]), metal).lamp(bar(0, 21, 18, 3), tone.body, 1)
            i.done()


if __name__ == "__main__":
    modes()
    prizes()
    packs()
    capsules()
