#!/usr/bin/env python3
"""Traps, and the warnings that they share: scarlet, with hazard stripes. Traps face down."""
import math
import random

from pen import Drawing, Tone, mirrored, ring, smooth

STEEL = Tone("#E4E9F7", "#77809F", "#1A1D33", "#FF4A2C")
PAINT = Tone("#FFC0A8", "#D8361E", "#45090A", "#FFE14D")
ROCK = Tone("#E8CDB4", "#7E6256", "#231519", "#FF8A3C")
DYNAMO = Tone("#CFE0FF", "#3C4C8C", "#0E1230", "#FFE14D")
WARNING, PALE = "#FF4A2C", "#FFD9C0"


def rocket():
    d = Drawing(84, 156)
    d.plate(mirrored([(0, -56), (12, -54), (36, -72, 1), (34, -40, 4), (14, -14), (0, -14)]), PAINT, light=-0.15)
    d.plate(mirrored([(0, -66), (11, -66), (13, -52), (0, -52)]), STEEL, light=-0.5)
    d.plate(mirrored([(0, 0), (14, 0), (26, 2), (24, 16), (14, 28), (0, 28)]), PAINT, light=-0.1)
    d.plate(mirrored([(0, -56), (14, -56, 4), (18, -10, 20), (17, 32), (0, 32)]), STEEL, light=0.1)
    d.plate(mirrored([(0, 30), (17, 30), (13, 54, 16), (0, 74, 2)]), PAINT, light=0.2)
    for y in (-42, -32):
        d.lamp([(-11, y), (0, y + 6), (11, y), (11, y + 4), (0, y + 10), (-11, y + 4)], PAINT.accent, 1.2)
    d.groove([(-16, 20), (16, 20)], STEEL)
    d.core(0, 2, 6, WARNING)
    d.write("traps/rocket")


def rough(chance, count, radius, x=0, y=0):
    return [(x + px * (k := chance.uniform(0.82, 1)), y + py * k, 4) for px, py in ring(count, radius, chance.uniform(0, 90))]


def meteorite():
    chance, d = random.Random(7), Drawing(132)
    outline = rough(chance, 11, 60)
    d.aura(outline, ROCK.accent, 3, 0.5)
    d.plate(outline, ROCK, 1.6, -0.1)
    d.plate(rough(chance, 7, 30, -10, -14), ROCK, 0.7, 0.12)
    for x, y, r in ((24, -14, 11), (-26, 18, 9), (-14, -22, 7), (12, 34, 6), (34, 14, 4)):
        d.circle(x, y + 1.4, r + 1, ROCK.light, opacity=0.5)
        d.circle(x, y, r, d.linear([ROCK.deep, ROCK.body]))
    for crack in ([(-6, 48), (-4, 26), (8, 12), (4, -2)], [(8, 12), (24, 18), (34, 34)], [(-4, 26), (-14, 8), (-42, 0)]):
        way = smooth(crack, 1, closed=False)
        d.path(way, stroke=WARNING, stroke_width=6, filter=d.blur(2))
        d.path(way, stroke="#FFD070", stroke_width=1.8, stroke_linecap="round")
    d.write("traps/meteorite")


def gem(name, outline, tone, mark):
    """Facets around a table, each lit by how far it faces up and to the left."""
    d = Drawing(116)
    d.aura(outline, tone.body, 4, 0.5)
    d.plate(outline, tone, 1.5, radius=1)
    table = [(p[0] * 0.5, p[1] * 0.5) for p in outline]
    for i in range(len(outline)):
        a, b = outline[i - 1][:2], outline[i][:2]
        facing = -math.sin(math.atan2(a[1] + b[1], a[0] + b[0]) - 0.7)
        d.path(smooth([a, b, table[i], table[i - 1]], 0), tone.light if facing > 0 else tone.deep, opacity=0.15 + abs(facing) * 0.45,
               stroke=tone.light, stroke_width=0.6)
    d.path(smooth(table, 0), tone.deep, opacity=0.75)
    mark(d)
    d.write(f"traps/{name}")


def crystals():
    heart = lambda color: lambda d: d.core(0, 0, 9, color)
    gem("crystal", mirrored([(0, -50), (30, -8), (18, 30), (0, 46)]), Tone("#FFD0C0", "#F03A3A", "#4A0612", "#FFF"), heart("#FFB060"))
    gem("crystal_ring", ring(6, 46), Tone("#FFE8B8", "#F08A1E", "#4A1E04", "#FFF"), heart("#FFE14D"))
    gem("crystal_spiral", ring(4, 50, 0, 24), Tone("#FFD8E8", "#E0305C", "#40062A", "#FFF"), heart("#FF8A3C"))
    gem("oil", mirrored([(0, -50), (16, -22), (36, 8), (28, 36), (0, 47)]), Tone("#B8F0C8", "#33425C", "#080A18", "#FFF"),
        lambda d: d.lamp(mirrored([(0, -15, 1), (10, 5, 8), (0, 16, 9)]), "#B8F23C", 2))
    gem("depower", mirrored([(0, -36), (26, -40), (42, -16), (0, 48)]), Tone("#E6CCFF", "#7A35D9", "#1D0B45", "#FFF"),
        lambda d: d.lamp(mirrored([(0, -14), (5, -14), (5, -2), (13, -2), (0, 15)]), "#FF5A7A", 2))


def star_fall():
    d = Drawing(150)
    d.glow(0, 0, 75, WARNING, 0.9)
    d.plate(ring(8, 60, 0, 30), PAINT, 1.8, -0.2)
    d.plate(ring(8, 28, 22.5), ROCK, 1, -0.4)
    d.core(0, 0, 11, ROCK.accent)
    d.write("traps/starfall")


def emp():
    d = Drawing(116)
    for x, y in ring(6, 1, 30):
        d.plate([(x * r + y * w, y * r - x * w) for r, w in ((24, 9), (46, 4), (46, -4), (24, -9))], STEEL, 1.1)
        d.core(x * 47, y * 47, 3.6, DYNAMO.accent)
    d.plate(ring(6, 36), DYNAMO, 1.5, radius=6)
    d.circle(0, 0, 21, DYNAMO.deep)
    d.band(22, 4, STEEL, 0.7)
    d.lamp([(5, -17), (-10, 3), (-1, 3), (-5, 17), (10, -4), (1, -4)], DYNAMO.accent, 2.5, 0.5)
    d.write("traps/emp")


def laser():
    """Across the beam; it is repeated along it."""
    d = Drawing(64, 32, solid=1)
    half = [(WARNING, 0, 0), (WARNING, 0.55, 0.12), ("#FF6A34", 1, 0.2), ("#FFB070", 1, 0.32), ("#FFFFFF", 1, 0.42)]
    across = d.linear(half + [(color, alpha, 1 - at) for color, alpha, at in reversed(half)], 0, 0, 1, 0)
    d.add(f'<rect x="-32" y="-16" width="64" height="32" fill="{across}"/>')
    d.write("traps/beam")
    d = Drawing(120)  # its emblem in the gallery
    d.path("M-46 50L46 -50", stroke=WARNING, stroke_width=24, filter=d.blur(3), stroke_linecap="round")
    d.path("M-46 50L46 -50", stroke="#FFFFFF", stroke_width=8, filter=d.blur(1.2), stroke_linecap="round")
    d.write("traps/laser")


def warnings():
    d = Drawing(64, 64, solid=1)
    d.add(f'<rect x="-30" y="-32" width="60" height="64" fill="{WARNING}" opacity="0.13"/>')
    for y in (-64, -32, 0):
        d.path(f"M-30 {y}l60 24v12l-60 -24z", WARNING, opacity=0.26)
    d.path("M-29 -32V32M29 -32V32", stroke=WARNING, stroke_width=3.5)
    d.write("traps/warning_lane")

    d = Drawing(256)
    d.circle(0, 0, 126, WARNING, opacity=0.13)
    d.circle(0, 0, 113, "none", stroke=WARNING, stroke_width=22, opacity=0.3, stroke_dasharray="17.75 17.75")
    d.circle(0, 0, 125.5, "none", stroke=WARNING, stroke_width=3.5)
    d.write("traps/warning_zone")

    for name in ("warning_sign", "barrage"):
        d = Drawing(100)
        triangle = smooth([(0, -44), (45, 35), (-45, 35)], 9)
        d.aura(triangle, WARNING, 3, 0.7)
        d.path(triangle, "#2A0618", stroke=WARNING, stroke_width=6)
        for x, top in ((0, -16),) if name == "warning_sign" else ((-13, 0), (0, -16), (13, 0)):
            d.path(smooth([(x - 4.5, top), (x + 4.5, top), (x + 2.5, 13), (x - 2.5, 13)], 2), PALE)
            d.circle(x, 22, 4, PALE)
        d.write(f"traps/{name}")


def blindness():
    """Oil on the canopy, stretched over the screen: thin in the middle."""
    chance, d = random.Random(3), Drawing(180, 320, solid=1)
    d.add(f'<rect x="-90" y="-160" width="180" height="320" fill="{d.radial([("#05060E", 0.7), ("#03040A", 1)], r=0.65)}"/>')
    for _ in range(26):
        x, y = chance.uniform(-90, 90), chance.uniform(-160, 160)
        d.path(smooth(rough(chance, 8, chance.uniform(6, 22), x, y), 9), "#04050B", opacity=0.8, stroke="#1C3A30",
               stroke_width=0.8, filter=d.blur(0.8))
    d.write("traps/blindness")


for draw in (rocket, meteorite, crystals, star_fall, emp, laser, warnings, blindness):
    draw()
