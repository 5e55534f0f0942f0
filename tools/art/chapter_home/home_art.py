#!/usr/bin/env python3
"""The chapter mode's home: its tab bar, the trials' crests, and the talent tree with its icons."""
from icons import BLUE, CYAN, DARK, GOLD, GREEN, ORANGE, PURPLE, RED, SIGN, STEEL, Icon, bar, disc
from kit import rect
from pen import Drawing, Tone, flipped, mirrored, ring, smooth

HOME, TALENTS = "chapter_home/", "chapter_talents/"
GILT = Tone("#FFE27A", "#4A3CC0", "#1A0E4A", "#FFD24A")
NAVY = Tone("#9FB8FF", "#2C3A8A", "#0E1238", "#6FF3FF")
HEART = "M0 24C-40 -2 -20 -34 0 -14C20 -34 40 -2 0 24Z"
SHIELD = mirrored([(0, -27), (23, -19), (22, 4, 9), (0, 28)])
BOLT = [(6, -28), (-17, 4), (-2, 4), (-7, 28), (17, -6), (2, -6)]


class Emblem(Icon):
    """An icon drawn large. With `off` it gets a second picture, NAME_off, darker and with that share of its colour."""

    def __init__(self, name, tone=SIGN, off=None):
        super().__init__(name, tone)
        self.off = off

    def write(self, _, zoom=2):
        super().write(self.name, zoom)
        if self.off is not None:
            dull = self.define(f'<filter id="ID"><feColorMatrix type="saturate" values="{self.off}"/><feComponentTransfer>'
                               + "".join(f'<feFunc{c} type="linear" slope="0.68"/>' for c in "RGB") + "</feComponentTransfer></filter>")
            self.body = [f'<g filter="{dull}">', *self.body, "</g>"]
            super().write(self.name + "_off", zoom)


def cross(x, y, r):
    w = r * 0.36
    return [(x + a, y + b) for a, b in mirrored([(w, -r), (w, -w), (r, -w), (r, w), (w, w), (w, r)])]


def sword(i, turn, tone=SIGN):
    i.add(f'<g transform="rotate({turn})">')
    for shape, part in ((mirrored([(0, -33), (6, -24), (5, 12)]), tone), (bar(0, 22, 6, 16), ORANGE), (bar(0, 13, 22, 6), GOLD)):
        i.path(shape, DARK, stroke=DARK, stroke_width=4, stroke_linejoin="round")
        i.plate(shape, part, 1.2)
    i.add("</g>")
    return i


def ringed_planet(i):
    i.stroke("M-18 -1C-40 18 -8 22 12 8", 4.5, GOLD).stroke("M17 -14C33 -17 27 -2 12 8", 4.5, GOLD).piece(disc(0, 0, 20), PURPLE)
    return i.stroke("M-26 13C-18 20 13 10 26 -7", 4.5, GOLD).shine(-9, -10, 6)


def tabs():
    def tab(name, tone=SIGN):
        return Emblem(f"{HOME}tab_{name}", tone, 0.55)

    i = tab("shop").piece(bar(0, 11, 44, 30), BLUE).dark(bar(-8, 15, 13, 20)).piece(bar(11, 11, 13, 11), GOLD)
    for n in range(4):
        top, low = -22 + 11 * n, -28 + 14 * n
        i.piece([(top, -24), (top + 11, -24), (low + 14, -4), (low + 12, 3, 5), (low + 2, 3, 5), (low, -4)], SIGN if n % 2 else RED)
    i.done()
    pad = [(12, -22), (27, -18), (30, -3), (19, 0)]
    i = tab("gear", BLUE).piece(mirrored([(0, -14), (9, -24), (20, -18), (19, 6), (14, 26), (0, 28)])).piece(pad, GOLD).piece(flipped(pad), GOLD)
    i.groove([(-15, 12), (0, 17), (15, 12)], BLUE, 1.6)
    i.core(0, -1, 6, "#6FF3FF")
    i.done()
    ringed_planet(tab("home")).done()
    i = tab("trials", GOLD).stroke("M-15 -19H-26C-27 -4 -20 1 -10 2", 5).stroke("M15 -19H26C27 -4 20 1 10 2", 5).piece(bar(0, 14, 8, 16), light=-0.3)
    i.piece("M-18 -26H18C19 0 10 9 0 9C-10 9 -19 0 -18 -26Z").piece(bar(0, 23, 30, 9), PURPLE).piece([(x, y - 10) for x, y in ring(5, 10, 0, 4.6)], RED, radius=0.8).done()
    i = tab("talents", GREEN).stroke([(-19, -6), (0, 19), (19, -6)], 5.5).stroke([(0, 19), (0, -18)], 5.5)
    i.piece(disc(0, 19, 9)).piece(disc(-20, -3, 8), CYAN).piece(disc(20, -3, 8), ORANGE).piece([(x, y - 16) for x, y in ring(5, 14, 0, 7)], GOLD, radius=1).done()

    i = Emblem(HOME + "missions").piece(bar(0, 2, 44, 52, 0, 5), ORANGE).piece(bar(0, 4, 34, 40), light=0.6).piece(bar(0, -23, 20, 10), STEEL)
    for y in (-7, 5, 17):
        i.path(f"M-13 {y}l3 3.5l6 -7", stroke="#14A85A", stroke_width=3.0, stroke_linecap="round")
        i.dark(bar(6, y, 13, 3.4))
    i.done()
    i = Emblem(HOME + "patrol").piece(disc(0, 0, 28), STEEL).dark(disc(0, 0, 23))
    i.path("M0 0L0 -23A23 23 0 0 1 21.6 -7.9Z", i.linear([("#4DFFB0", 0.1), ("#4DFFB0", 0.9)], 0, 0, 1, 0.6))
    for radius in (8, 16):
        i.path(disc(0, 0, radius), stroke="#4DFFB0", stroke_width=1.4, opacity=0.7)
    i.path("M0 0L21.6 -7.9", stroke="#E8FFF4", stroke_width=2.4, stroke_linecap="round")
    i.piece(disc(-11, 9, 4.5), RED).piece(disc(-8, -13, 3.5), GOLD).done()
    i = Emblem(HOME + "bag", ORANGE).stroke("M-9 -18C-9 -31 9 -31 9 -18", 4.5, STEEL).piece(bar(0, 12, 58, 22, 0, 5), RED).piece(bar(0, 4, 44, 48, 0, 9))
    i.piece(mirrored([(0, -21), (21, -21), (23, -3), (0, 4)]), GOLD).dark(bar(0, 18, 24, 3.4))
    i.core(0, 1, 5, "#6FF3FF")
    i.done()
    Emblem(HOME + "planets").stroke("M-16 16C-30 -14 -2 -30 16 -16C30 4 14 26 -16 16", 3.4).piece(disc(-12, 12, 15), CYAN).piece(disc(17, -15, 11), ORANGE) \
        .piece(disc(19, 17, 6), PURPLE).shine(-19, -19, 8).done()


def crests():
    i = Emblem(HOME + "trial_Survival", BLUE).piece(SHIELD).piece([(x * 0.74, y * 0.74, *r) for x, y, *r in SHIELD], NAVY)
    i.stroke([(-13, 0), (-6, 0), (-2, -11), (3, 11), (7, 0), (13, 0)], 4.4, CYAN, radius=0.5).done()
    sword(sword(Emblem(HOME + "trial_Conquer", CYAN).piece(ring(6, 25)).piece(ring(6, 18), NAVY), -42), 42).done()
    wing = [(10, -6), (30, -22), (27, -6), (22, -4), (26, 2), (18, 8), (20, 13), (8, 18)]
    i = Emblem(HOME + "trial_Apex", ORANGE).piece(wing).piece(flipped(wing)).piece(mirrored([(0, -14), (15, -8), (14, 14), (0, 29)]), RED)
    i.piece(mirrored([(0, -30), (6, -20), (15, -26), (13, -9)]), GOLD, radius=0.8)
    i.core(0, 7, 5.5, "#FFD24A")
    i.done()
    d = Drawing(48, 16, slice="16 7 16 7")
    d.path(bar(0, 0, 36, 6), "#FFFFFF", filter=d.blur(2))
    d.path(bar(0, 0, 36, 5), "#FFFFFF")
    d.write(HOME + "trial_line")


def furniture():
    d = Drawing(720, 168, slice="0 8 0 150")
    edge = smooth([(-364, -68, 0), (364, -68, 0)], 0, False)
    rect(d, -360, -84, 720, 18, d.linear([("#04040F", 0), ("#04040F", 0.7)]))
    rect(d, -360, -68, 720, 152, d.linear(["#27338A", ("#141A4C", 1, 0.4), ("#0B0E2C", 1, 0.85), "#0B0E2C"]))
    for x in (-216, -72, 72, 216):
        rect(d, x - 1, -56, 2, 108, d.linear([("#7FA6FF", 0), ("#7FA6FF", 0.35), ("#7FA6FF", 0)]))
    light = d.linear(["#B98AFF", "#6FF3FF", "#B98AFF"], -360, 0, 360, 0, True)
    d.path(edge, stroke=light, stroke_width=2.6)
    d.write(HOME + "tab_bar")

    d = Drawing(160, 164)
    shape = smooth(mirrored([(54, -74), (72, -56), (72, 84)]), 5)
    d.aura(shape, "#6FF3FF", 3, 0.6)
    d.path(shape, d.linear(["#5C86FF", ("#3148C0", 1, 0.5), "#1A2270"]), stroke=d.linear(["#E8FFFF", "#6FF3FF", ("#4C6FD8", 0.2)]), stroke_width=3)
    d.glow(0, -16, 72, "#9FF6FF", 0.7)
    d.write(HOME + "tab_selected")

    d = Drawing(150, 300)  # what the surfer's board leaves behind
    for x in (-22, 22):
        for width, length, color, soft in ((20, 290, "#3C8CFF", 7), (8, 220, "#BFFBFF", 2)):
            d.path(f"M{x} -140q{width * 2} 24 0 {length}q{-width * 2} {24 - length} 0 {-length}Z", d.linear([color, (color, 0)]), filter=d.blur(soft))
    d.write(HOME + "wake")

    for name, tone, aura, scale in (("side_plate", NAVY, "#04040F", None), ("fleet_plate", GILT, "#FFC93C", 2)):
        d = Drawing(124, scale=scale)
        d.aura(smooth(ring(8, 56, 22.5), 6), aura, 3, 0.8)
        d.plate(ring(8, 57, 22.5), tone, 2.2, 0, 6)
        d.glow(0, -4, 52, "#6FF3FF", 0.45)
        d.write(HOME + name)

    d = Drawing(600, 150)
    shape = smooth(mirrored([(226, -62), (262, -20), (226, 18), (204, 18), (182, 60)]), 4)
    d.aura(shape, "#4C6FD8", 5, 0.7)
    d.path(shape, d.linear([("#2C3A9A", 0.96), ("#141A4C", 0.96, 0.6), ("#0B0E2C", 0.96)]), stroke=d.linear(["#E8F1FF", "#6FF3FF", "#4C6FD8"]), stroke_width=2.6)
    rect(d, -204, 17, 408, 2, d.linear([("#6FF3FF", 0), "#6FF3FF", ("#6FF3FF", 0)], 0, 0, 1, 0))
    chevron = [(244, -58), (254, -58), (286, -20), (254, 16), (244, 16), (276, -20)]
    for side in (chevron, flipped(chevron)):
        d.lamp(side, "#6FF3FF")
    d.write(HOME + "name_plate")

    d = Drawing(620, scale=1)
    for r, width, dashes, alpha in ((300, 2, "3 13", 0.6), (278, 1.5, "330 107", 0.45), (278, 7, "44 393", 0.6)):
        d.circle(0, 0, r, "none", stroke="#9FDCFF", stroke_width=width, stroke_dasharray=dashes, opacity=alpha)
    d.write(HOME + "orbit")


def tree():
    """Borders and lines are nearly white: the screen colours them by their state."""
    for name, size, outline, fill, halo in (("sub", 140, smooth(ring(6, 63), 8), ["#3D63E6", "#141B5C"], "#5C86FF"),
                                            ("main", 184, smooth(ring(8, 87, 0, 73), 5), ["#9A50F5", "#2A0F66"], "#B98AFF")):
        d = Drawing(size)
        d.aura(outline, halo, 3, 0.9)
        d.path(outline, d.radial(fill, 0.5, 0.35, 0.65))
        d.write(f"{TALENTS}back_{name}")
        d = Drawing(size)
        d.path(outline, stroke="#FFFFFF", stroke_width=8, opacity=0.6, filter=d.blur(2.5))
        d.path(outline, stroke=d.linear(["#EDF1FF", "#AEB8E6"]), stroke_width=7, stroke_linejoin="round", opacity=0.85)
        d.path(outline, stroke="#FFFFFF", stroke_width=1.5, opacity=0.55, transform="scale(0.85)")
        d.write(f"{TALENTS}border_{name}")
    d = Drawing(70, 16, slice="0 2 0 2")
    rect(d, -35, -8, 70, 16, d.linear([("#FFFFFF", 0), ("#FFFFFF", 0.22, 0.37), ("#AEB8E6", 0.8, 0.39), ("#EDF1FF", 0.8, 0.5), ("#AEB8E6", 0.8, 0.61),
                                       ("#FFFFFF", 0.22, 0.63), ("#FFFFFF", 0, 1)], 0, 0, 1, 0))
    d.write(TALENTS + "line")
    d = Drawing(64, 16, slice="8 0 8 0")
    rect(d, -28, -8, 56, 16, "#FFFFFF", opacity=0.07)
    for x in (-28, 25.5):
        rect(d, x, -8, 2.5, 16, "#FFFFFF", opacity=0.3)
    d.write(TALENTS + "lane")
    d = Drawing(16, 140)
    rect(d, -8, -70, 16, 128, d.linear([("#6FF3FF", 0), ("#6FF3FF", 0.06, 0.5), ("#6FF3FF", 0.35, 1)]))
    rect(d, -8, 58, 16, 4, "#BFFAFF")
    d.write(TALENTS + "limit")
    d = Drawing(88)
    d.plate(ring(4, 42), NAVY, 2, -0.2, 7)
    d.write(TALENTS + "level")


def talents():
    def talent(name, tone=SIGN):
        return Emblem(TALENTS + name, tone, 0.9)

    sword(talent("PowerUp"), 42, RED).shine(-14, -14, 8).done()
    talent("FullEnergy", RED).piece(HEART).shine(-11, -11, 6).done()
    talent("Protection", BLUE).piece(SHIELD).piece([(0, -20), (17, -14), (16, 3, 7), (0, 20)], light=0.6).done()
    talent("Restoration", GREEN).piece(cross(0, 0, 25)).shine(0, 0, 9).done()
    i = talent("DroneDamage", CYAN).piece(bar(0, -6, 44, 6), STEEL).piece(bar(-22, -4, 10, 28), ORANGE).piece(bar(22, -4, 10, 28), ORANGE).piece(disc(0, -6, 14))
    i.dark(disc(0, -6, 7)).piece([(-6, 13), (6, 13), (0, 29)], RED).shine(0, -6, 6).done()
    i = talent("PerfectStart", PURPLE).piece(bar(0, 11, 40, 30)).piece(bar(0, -7, 48, 12), light=0.3).piece(bar(0, 7, 9, 39), GOLD)
    i.stroke("M0 -13C-24 -14 -14 -36 0 -13C14 -36 24 -14 0 -13", 5, GOLD).done()
    i = talent("LuckyItem", GREEN).stroke("M0 0Q2 18 10 27", 5)
    for x, y in ((-12, -14), (12, -14), (-12, 8), (12, 8)):
        i.piece(disc(x, y, 12.5))
    i.shine(0, -3, 9).done()
    i = talent("Worthy", GOLD).piece([(-17, -28), (-3, -28), (4, -4), (-7, -4)], RED).piece([(17, -28), (3, -28), (-4, -4), (7, -4)], RED, 0.3)
    i.piece(disc(0, 10, 18)).piece(cross(0, 10, 11), GREEN).done()
    talent("GrowUp", CYAN).piece(bar(-19, 17, 14, 18)).piece(bar(-2, 10, 14, 32)).piece([(9, 26), (9, -10), (2, -10), (16, -29), (30, -10), (23, -10), (23, 26)], GREEN).done()
    i = talent("GoldCollection", GOLD).piece([(-12, -27), (12, -27), (6, -13), (-6, -13)], ORANGE).piece("M-7 -14H7C34 6 28 27 0 27C-28 27 -34 6 -7 -14Z", ORANGE)
    i.piece(disc(0, 9, 12)).piece(bar(0, -14, 19, 5)).shine(0, 9, 8).done()
    horn = [(13, -16), (25, -29), (28, -10), (19, -2)]
    i = talent("NoFear").piece(horn, RED).piece(flipped(horn), RED).piece(mirrored([(0, -20), (20, -16, 12), (21, 9), (12, 14), (11, 27), (0, 27)]))
    i.dark([(-16, -5), (-3, 1), (-6, 7), (-15, 6)]).dark([(16, -5), (3, 1), (6, 7), (15, 6)]).dark(bar(-4, 22, 2.4, 9)).dark(bar(4, 22, 2.4, 9)).done()
    i = talent("CriticalRate", RED).stroke(disc(0, 0, 18), 6, closed=True)
    for x, y, turn in ((0, -20, 90), (0, 20, 90), (-20, 0, 0), (20, 0, 0)):
        i.piece(bar(x, y, 17, 6, turn), SIGN)
    i.piece(disc(0, 0, 5), GOLD).done()
    talent("CriticalDamage", ORANGE).piece(ring(9, 30, 0, 16), RED, radius=0.8).piece(ring(9, 18, 20, 10), GOLD, radius=0.8).shine(0, 0, 9).done()
    i = talent("SuperTime", BLUE).piece(bar(0, -24, 16, 8), STEEL).piece(bar(19, -16, 11, 7, 45), STEEL).piece(disc(0, 4, 23)).dark(disc(0, 4, 17))
    i.piece([(x * 0.6, y * 0.6 + 4) for x, y in BOLT], GOLD, radius=0.6).done()
    i = talent("HealingTime", GREEN).piece("M-7 -22H7V-9C30 0 24 28 0 28C-24 28 -30 0 -7 -9Z").piece(bar(0, -24, 19, 8), ORANGE)
    i.piece(cross(0, 9, 11), SIGN, 0.6).done()
    i = talent("AnotherChance").piece(bar(0, 0, 42, 42, 16, 7), light=0.3)
    for x, y in ((0, 0), (-7.5, -13), (13, -7.5), (7.5, 13), (-13, 7.5)):
        i.circle(x, y, 4.3, "#C2184A")
    i.done()


if __name__ == "__main__":
    tabs()
    crests()
    furniture()
    tree()
    talents()
