#!/usr/bin/env python3
"""The side modes' station, cages, pilots and what carries them. Friends are blue and green."""
import random

from pen import Drawing, Tone, flipped, mirrored, ring, smooth

HULL = Tone("#F2F7FF", "#8DA2C8", "#1B2547", "#5CE1FF")
PANEL = Tone("#9CD4FF", "#2456B8", "#0A1744", "#5CE1FF")
IRON = Tone("#B9BFD6", "#4A506E", "#12142A", "#FFC94D")
ROCK = Tone("#A79BBC", "#4E4466", "#17122A", "#FFC94D")
SUIT = Tone("#FFFFFF", "#C4D2EC", "#3A4872", "#3DDC84")


def station():
    d = Drawing(380, 250)
    for side in (list, flipped):
        d.plate(side([(60, -7), (178, -5), (178, 5), (60, 7)]), IRON, 1)
        for x in (104, 144):
            for top, bottom in ((-66, -10), (10, 66)):
                d.plate(side([(x, top), (x + 34, top), (x + 34, bottom), (x, bottom)]), PANEL, 1.3, 0.1)
                d.groove(side([(x + 17, top + 2), (x + 17, bottom - 2)]), PANEL, 0.7)
                for y in range(top + 14, bottom, 14):
                    d.groove(side([(x + 2, y), (x + 32, y)]), PANEL, 0.7)
        d.core(side([(181, 0)])[0][0], 0, 3.5, "#3DDC84")
    for x, y in ring(6, 1, 30):
        d.plate([(x * r + y * w, y * r - x * w) for r, w in ((30, 8), (76, 5), (76, -5), (30, -8))], IRON, 1.1, 0.15)
    d.band(80, 22, HULL, 1.6)
    for x, y in ring(24, 80, 7.5):
        d.circle(x, y, 2.6, "#FFE9A0", stroke=HULL.deep, stroke_width=1)
    for x, y in ring(6, 1, 30):
        d.plate([(x * r + y * w, y * r - x * w) for r, w in ((64, 10), (98, 13), (98, -13), (64, -10))], HULL, 1.3, 0.1, 4)
        d.core(x * 83, y * 83, 4, HULL.accent)
    d.plate(ring(8, 46, 22.5), HULL, 1.6, 0.05, 5)
    d.plate(ring(8, 31, 22.5), PANEL, 1.2, -0.4, 4)
    d.core(0, 0, 15, HULL.accent)
    d.write("side/station")

    d = Drawing(260)
    d.circle(0, 0, 122, d.radial([("#5CE1FF", 0), ("#5CE1FF", 0), ("#5CE1FF", 0.06), ("#5CE1FF", 0.5)]))
    d.circle(0, 0, 122, "none", stroke="#5CE1FF", stroke_width=6, filter=d.blur(2))
    d.circle(0, 0, 122, "none", stroke="#E0FAFF", stroke_width=2)
    d.write("side/shield")


def pilot():
    """One arm waves."""
    d = Drawing(96, 110)
    d.plate(mirrored([(0, -10), (20, -10, 5), (20, 20, 5), (0, 20)]), IRON, 1)
    for side in (list, flipped):
        d.plate(side([(2, 20), (14, 20), (17, 46, 4), (4, 46, 3)]), SUIT, 1.1, -0.1)
    d.plate([(-12, -8), (-25, 4, 5), (-29, 21, 4), (-19, 23, 4), (-11, 6)], SUIT, 1.1)
    d.plate([(11, -8), (24, -14), (28, -35, 4), (39, -33, 4), (34, -6, 6), (12, 5)], SUIT, 1.1)
    d.plate(mirrored([(0, -11), (14, -9, 5), (14, 25, 4), (0, 26)]), SUIT, 1.2, 0.1)
    d.lamp([(-6, 2), (6, 2), (6, 10), (-6, 10)], SUIT.accent, 1.5)
    d.plate([(x, y - 26) for x, y in ring(10, 20)], SUIT, 1.3, 0.2, 8)
    d.path(smooth([(-13, -34), (13, -34), (12, -16), (-12, -16)], 8), d.linear(["#FFE08A", "#B8621A"]), stroke=SUIT.deep,
           stroke_width=1.5)
    d.circle(-5, -29, 3, "#FFFFFF", opacity=0.8)
    d.write("side/pilot")


def cage():
    d = Drawing(140)
    d.plate(ring(8, 66, 22.5), IRON, 1.6, 0.1, 4)
    d.path(smooth(ring(8, 55, 22.5), 3), d.radial(["#1F7A66", "#07141F"]), stroke=IRON.deep, stroke_width=2)
    for x, y in ring(4, 57, 45):
        d.core(x, y, 3, SUIT.accent)
    d.write("side/cage")

    d = Drawing(140)
    for x, reach in ((-40, 36), (-22, 52), (22, 52), (40, 36)):
        d.lamp([(x - 1.3, -reach), (x + 1.3, -reach), (x + 1.3, reach), (x - 1.3, reach)], IRON.accent, 2)
    for y in (-54, 54):
        d.plate([(-32, y - 7), (32, y - 7), (32, y + 7), (-32, y + 7)], IRON, 1.2, 0.3, 4)
    d.write("side/bars")


def platform():
    d = Drawing(250, 230)
    for side in (list, flipped):
        d.glow(side([(96, 0)])[0][0], -62, 22, HULL.accent, 0.8, 1.6)
        d.plate(side([(60, -16), (92, -22), (92, 22), (60, 16)]), IRON, 1.1, -0.3)
        d.plate(side([(84, -48, 4), (108, -48, 4), (114, 20, 8), (96, 56, 6), (80, 20, 8)]), IRON, 1.4, 0.1)
        d.core(side([(97, 0)])[0][0], 8, 4, HULL.accent)
    d.plate(ring(8, 88, 22.5), IRON, 1.6, -0.25, 6)
    for x, y in ring(8, 76):
        d.circle(x, y, 2.4, IRON.accent)
    d.write("side/platform")


def outpost():
    chance, d = random.Random(5), Drawing(300, 260)
    for count, radius, light in ((13, 124, -0.3), (9, 96, -0.05)):
        d.plate([(x * 1.15 * (k := chance.uniform(0.84, 1)), y * k, 6) for x, y in ring(count, radius, 11)], ROCK, 1.5, light)
    for x, y, r in ((-92, 30, 13), (88, -40, 10), (60, 70, 8), (-56, -70, 9), (104, 24, 6)):
        d.circle(x, y + 1.5, r + 1, ROCK.light, opacity=0.4)
        d.circle(x, y, r, d.linear([ROCK.deep, ROCK.body]))
    d.plate(ring(8, 44, 22.5), IRON, 1.2, -0.4, 4)
    d.write("side/outpost")


for draw in (station, pilot, cage, platform, outpost):
    draw()
