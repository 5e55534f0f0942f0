#!/usr/bin/env python3
"""Particles: white, to be tinted and mostly added."""
import math
import random

from pen import Drawing, mirrored, number, ring, smooth

WHITE = "#FFFFFF"
MENUS = {"glow", "dot", "ring", "spark", "star", "streak"}  # also on the interface's page: a menu needs no battle's


def curve(light, steps=32):
    """Stops that follow a function of the way from 0 to 1, so close that no edge shows."""
    return [(WHITE, max(0, min(1, light(i / steps))), i / steps) for i in range(steps + 1)]


def band(at, inner, outer, top=1.0):
    """A ring of light at `at`: how far it reaches inwards and outwards."""
    return lambda x: top * math.exp(-((x - at) / (inner if x < at else outer)) ** 2)


def write(drawing, name):
    drawing.write(f"fx/{name}")
    if name in MENUS:
        drawing.write(f"ui/fx/{name}")


def disc(name, size, stops, **root):
    d = Drawing(size, **root)
    d.circle(0, 0, size / 2, d.radial(stops))
    write(d, name)


def smoke(name, seed):
    """A puff: many soft balls, lighter above."""
    dice = random.Random(seed)
    d = Drawing(96)
    for i in range(26):
        angle, way = dice.random() * 2 * math.pi, dice.random() ** 0.7 * 24
        x, y, r = way * math.cos(angle), way * math.sin(angle), 10 + dice.random() * 11
        shade = 0.5 + 0.5 * (1 - (y + 24) / 48) * (0.75 + 0.25 * dice.random())
        grey = "#" + f"{round(255 * min(1, shade)):02X}" * 3
        d.glow(x, y, min(r, 46 - way), grey, 0.34)
    write(d, name)


def main():
    disc("glow", 128, curve(lambda x: (1 - x) ** 2.4))
    disc("dot", 32, curve(lambda x: 1 - ((x - 0.5) / 0.5) ** 2 * (3 - 2 * (x - 0.5) / 0.5) if x > 0.5 else 1))
    disc("flash", 128, curve(lambda x: 1 - (1 - (1 - x) ** 2.4) ** 3))
    disc("ring", 128, curve(lambda x: max(band(0.9, 0.035, 0.03)(x), band(0.9, 0.2, 0.045, 0.5)(x)), 60))
    disc("wave", 256, curve(lambda x: max(band(0.95, 0.012, 0.016)(x), band(0.95, 0.3, 0.02, 0.6)(x)), 90))
    for seed, name in enumerate(("smoke", "smoke2")):
        smoke(name, seed + 3)

    d = Drawing(64)  # a spark: a hot point with four rays
    d.glow(0, 0, 20, WHITE, 0.75)
    for turn, length, thick in ((0, 31, 2.2), (90, 31, 2.2), (45, 13, 1.5), (135, 13, 1.5)):
        d.path(ring(2, length, turn, thick), d.radial([(WHITE, 1), (WHITE, 0.8, 0.4), (WHITE, 0)]))
    d.circle(0, 0, 3.6, WHITE)
    write(d, "spark")

    d = Drawing(48)  # a star with long soft arms
    arms = "M0 -23Q1.6 -1.6 23 0Q1.6 1.6 0 23Q-1.6 1.6 -23 0Q-1.6 -1.6 0 -23Z"
    d.path(arms, WHITE, filter=d.blur(2), opacity=0.8)
    d.path(arms, WHITE)
    write(d, "star")

    d = Drawing(24, 96)  # a streak: flies upwards, its tail below
    d.path(mirrored([(0, -46, 2), (7, -32, 8), (3, 10, 8), (0, 46, 1)]), d.linear([(WHITE, 0.9), (WHITE, 0.5, 0.4), (WHITE, 0)]), filter=d.blur(1.6), opacity=0.7)
    d.path(mirrored([(0, -44, 2), (2.6, -34, 4), (1.2, 4, 4), (0, 42, 1)]), d.linear([WHITE, (WHITE, 0.8, 0.35), (WHITE, 0)]))
    write(d, "streak")

    d = Drawing(24)  # a splinter of hull
    points = [(-3, -10, 0), (8, -4, 0), (5, 9, 0), (-7, 5, 0)]
    d.path(points, d.linear([WHITE, "#BFC6D8", "#70788E"]), stroke=WHITE, stroke_width=0.9)
    d.path([(-3, -10, 0), (5, 9, 0), (-7, 5, 0)], "#303850", opacity=0.3)
    write(d, "shard")

    d = Drawing(64, 32, solid=1)  # a beam goes on upwards; it is soft across
    across = [(WHITE, 0, 0), (WHITE, 0.06, 0.12), (WHITE, 0.22, 0.25), (WHITE, 0.6, 0.36), (WHITE, 1, 0.43), (WHITE, 1, 0.57),
              (WHITE, 0.6, 0.64), (WHITE, 0.22, 0.75), (WHITE, 0.06, 0.88), (WHITE, 0, 1)]
    d.add(f'<rect x="-32" y="-16" width="64" height="32" fill="{d.linear(across, 0, 0, 1, 0)}"/>')
    write(d, "beam")

    d = Drawing(32, 72, pivot="0.5 1")  # an engine's flame, hanging from its mouth
    for width, length, blur, alpha in ((22, 66, 3, 0.5), (13, 52, 1.6, 0.8), (6, 34, 0.8, 1)):
        flame = f"M0 {-36 + 3}Q{width / 2} {-30} {width * 0.36:.1f} {-36 + length * 0.35:.1f}Q{width * 0.14:.1f} {-36 + length * 0.75:.1f} 0 {-36 + length}" \
                f"Q{-width * 0.14:.1f} {-36 + length * 0.75:.1f} {-width * 0.36:.1f} {-36 + length * 0.35:.1f}Q{-width / 2} {-30} 0 {-36 + 3}Z"
        d.path(flame, d.linear([(WHITE, 1), (WHITE, 0.75, 0.4), (WHITE, 0)]), filter=d.blur(blur), opacity=alpha)
    write(d, "flame")

    d = Drawing(64)  # the light at a muzzle
    d.glow(0, 0, 31, WHITE, 0.6)
    d.path(ring(7, 26, 12, 7), d.radial([(WHITE, 1), (WHITE, 0.9, 0.35), (WHITE, 0)]), filter=d.blur(0.7))
    write(d, "muzzle")

    dice = random.Random(5)  # lightning goes on upwards
    d = Drawing(48, 96, solid=1)
    for thick, alpha, blur in ((7, 0.5, 3), (2.4, 1, 0.5)):
        dice.seed(5)
        points = [(0, -48)] + [(dice.uniform(-13, 13), -48 + 96 * i / 7) for i in range(1, 7)] + [(0, 48)]
        d.path(smooth([(*p, 0) for p in points], 0, False), stroke=WHITE, stroke_width=thick, opacity=alpha, filter=d.blur(blur))
    write(d, "lightning")


if __name__ == "__main__":
    main()
