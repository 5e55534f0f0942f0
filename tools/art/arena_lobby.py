#!/usr/bin/env python3
"""The arena's lobby: the cards of its modes, the lineup's bays and the radar that looks for an opponent."""
import math
import random

from pen import Drawing, mix, smooth

FOLDER = "arena_lobby/"
OWN, RIVAL, NIGHT = "#2F8CFF", "#FF3D62", "#070A24"


def cut_corners(width, height, cut):
    x, y = width / 2, height / 2
    return smooth([(-x + cut, -y), (x - cut, -y), (x, -y + cut), (x, y - cut), (x - cut, y), (-x + cut, y), (-x, y - cut), (-x, -y + cut)], 5)


def clip_to(d, shape):
    clip = d.define(f'<clipPath id="ID"><path d="{shape}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')


def stars(d, count, chance):
    for _ in range(count):
        d.circle(chance.uniform(-0.5, 0.5) * d.width, chance.uniform(-0.5, 0.5) * d.height, chance.uniform(0.5, 1.5), "#FFFFFF", opacity=round(chance.uniform(0.2, 0.8), 2))


def duel(name, height):
    """Two skies that meet at a bolt."""
    d, chance = Drawing(680, height), random.Random(height)
    shape, top = cut_corners(670, height - 10, 22), height / 2
    bolt = [(top * 0.3, -top), (top * 0.02, -top * 0.2), (top * 0.14, -top * 0.16), (-top * 0.14, top * 0.3), (-top * 0.04, top * 0.33), (-top * 0.3, top)]
    d.aura(shape, "#8A6BFF", 2.5)
    clip_to(d, shape)
    for side, color in ((-1, OWN), (1, RIVAL)):
        d.path(smooth([*bolt, (side * 350, top), (side * 350, -top)], 0), d.linear([mix(color, NIGHT, 0.88), mix(color, NIGHT, 0.42)], side * 340, 0, 0, 0, True))
        d.glow(side * 190, -top * 0.15, 190, color, 0.75)
        for _ in range(height // 14):
            x, y = side * chance.uniform(70, 330), chance.uniform(-top, top)
            d.path([(x, y - 1), (x + side * chance.uniform(40, 130), y), (x, y + 1)], mix(color, "#FFFFFF", 0.6), opacity=round(chance.uniform(0.12, 0.45), 2))
    stars(d, height // 5, chance)
    d.glow(0, -top * 0.15, top * 0.9, "#FFE9C8", 0.6)
    line = smooth(bolt, 0, closed=False)
    d.path(line, stroke="#FFC86A", stroke_width=12, filter=d.blur(7))
    d.path(line, stroke="#FFFFFF", stroke_width=3)
    d.path(shape, d.linear([(NIGHT, 0, 0.55), (NIGHT, 0.85, 1)]))
    d.add("</g>")
    d.path(shape, stroke=d.linear(["#6FF3FF", "#E8D8FF", "#FF7A8C"], 0, 0, 1, 0), stroke_width=3)
    d.write(FOLDER + name)


def bay(place, color):
    """A slot of the lineup. Only its lower part stretches."""
    d = Drawing(220, 330, slice="40 30 40 270")
    shape = cut_corners(212, 322, 20)
    d.aura(shape, color, 2)
    d.path(shape, d.linear([mix(color, NIGHT, 0.6), ("#10153C", 1, 0.8), "#10153C"]))
    clip_to(d, shape)
    d.glow(0, -55, 125, color, 0.7)
    for r, dashes in ((84, "2 7"), (70, "60 28")):
        d.circle(0, -55, r, "none", stroke=mix(color, "#FFFFFF", 0.5), stroke_width=2, stroke_dasharray=dashes, opacity=0.45)
    d.add("</g>")
    d.path(shape, stroke=mix(color, "#FFFFFF", 0.3), stroke_width=2.5)
    d.write(f"{FOLDER}bay{place}")


def radar():
    d = Drawing(520, scale=1)
    d.circle(0, 0, 246, d.radial([("#1B3A8A", 0.7), ("#0B1240", 0.9)]), stroke="#6FF3FF", stroke_width=3)
    for r in (70, 130, 190):
        d.circle(0, 0, r, "none", stroke="#6FF3FF", stroke_width=1.5, opacity=0.3)
    d.circle(0, 0, 234, "none", stroke="#6FF3FF", stroke_width=12, stroke_dasharray="2 18.42", opacity=0.6)
    d.path("M-246 0H246M0 -246V246", stroke="#6FF3FF", stroke_width=1.2, opacity=0.25)
    d.write(FOLDER + "radar")
    d = Drawing(520, scale=1)
    for n in range(1, 61):
        x, y = -244 * math.sin(math.radians(n * 1.4)), -244 * math.cos(math.radians(n * 1.4))
        d.path(f"M0 0V-244A244 244 0 0 0 {x:.1f} {y:.1f}Z", "#6FF3FF", opacity=0.012)
    d.path("M0 0V-244", stroke="#E8FFFF", stroke_width=3)
    d.write(FOLDER + "sweep")


if __name__ == "__main__":
    duel("duel", 380)
    duel("duel_low", 180)
    for place, color in enumerate(("#FFB43C", "#3CC8FF", "#A86BFF")):
        bay(place, color)
    radar()
