#!/usr/bin/env python3
"""Hazards that bosses and traps share: the meteor, oil bubbles and the oil puddle."""
import math

from pen import Drawing, Tone, smooth

ROCK = Tone("#FFC9A0", "#7A4038", "#220A12", "#FF8A3C")
CRAG = [(-6, -34), (18, -30), (33, -12), (31, 14), (14, 33), (-12, 32), (-32, 14), (-33, -10), (-22, -26)]
CRACKS = "M-4 -30L-8 -12L4 0L24 -8M4 0L0 16L12 29M-8 -12L-26 -4M0 16L-20 20"


def blob(radius, wobble, phase, corners=18):
    turns = [2 * math.pi * i / corners for i in range(corners)]
    reach = [radius * (1 + wobble * math.sin(3 * a + phase) + wobble * 0.6 * math.sin(5 * a + phase * 2)) for a in turns]
    return smooth([(r * math.cos(a), r * math.sin(a)) for r, a in zip(reach, turns)], radius)


def meteors():
    d = Drawing(110)
    d.glow(0, 0, 55, "#FF6A3C", 0.7)
    d.plate(CRAG, ROCK, 2.2, 0, 4)
    d.path(CRACKS, stroke="#FF5A2C", stroke_width=7, filter=d.blur(2))
    d.path(CRACKS, stroke="#FFE0A0", stroke_width=2.4, stroke_linejoin="round")
    d.write("hazards/meteor")

    d = Drawing(110, 220, pivot="0.5 0.5")  # it flies upwards
    for width, length, color, alpha in ((44, 108, "#FF3A2C", 0.75), (34, 84, "#FF8A3C", 0.95), (22, 62, "#FFE0A0", 1)):
        d.path(f"M{-width} 0A{width} {width} 0 0 1 {width} 0Q{width * 0.7} {length * 0.5} 0 {length}Q{-width * 0.7} {length * 0.5} {-width} 0Z",
               d.linear([(color, alpha), (color, alpha, 0.4), (color, 0)]), filter=d.blur(2.5))
    d.path(smooth(CRAG, 4), d.radial(["#FFFFFF", ("#FFE0A0", 1, 0.35), ("#FF6A2C", 1, 0.8), "#B82818"], 0.5, 0.3, 0.7), stroke="#2A0618", stroke_width=3)
    d.path(CRACKS, stroke="#8A1C10", stroke_width=2.2, opacity=0.6)
    d.write("hazards/meteor_burning")


def bubble(name, radius, rim, heart):
    d = Drawing(radius * 3)
    d.glow(0, 0, radius * 1.5, rim, 1)
    d.circle(0, 0, radius, d.radial([heart, ("#1A0624", 1, 0.55), ("#6A1448", 1, 0.85), rim], 0.5, 0.45, 0.55), stroke="#FFD0B8", stroke_width=1.8)
    d.path(f"M{-radius * 0.66} {-radius * 0.2}Q{-radius * 0.55} {-radius * 0.66} {-radius * 0.1} {-radius * 0.72}", stroke="#FFFFFF",
           stroke_width=radius * 0.16, stroke_linecap="round")
    d.path(f"M{radius * 0.7} {radius * 0.2}Q{radius * 0.55} {radius * 0.66} {radius * 0.05} {radius * 0.72}",
           stroke=d.linear(["#6BFFEA", "#C060FF"]), stroke_width=radius * 0.1, stroke_linecap="round", opacity=0.8)
    d.write(f"hazards/{name}")


def puddle():
    d = Drawing(280, scale=1)
    d.aura(blob(112, 0.06, 0), "#C060FF", 9, 1)
    d.path(blob(110, 0.06, 0), d.radial(["#040108", ("#180634", 1, 0.7), "#5A2088"]), stroke="#E0B8FF", stroke_width=5)
    for radius, phase, colors in ((88, 0.6, ["#6BFFEA", "#3A2AC0", "#FF5AC8"]), (62, 1.9, ["#FF5AC8", "#20104A", "#6BFFEA"]), (34, 3.1, ["#FFD24A", "#6B35C9"])):
        d.path(blob(radius, 0.1, phase), stroke=d.linear(colors, 0, 0, 1, 1), stroke_width=6, opacity=0.7, filter=d.blur(1.5))
    d.write("hazards/oil_puddle")

    d = Drawing(40)
    d.circle(0, 0, 17, d.radial(["#0E0420", ("#34104E", 1, 0.75), "#B070FF"]))
    d.circle(-6, -7, 3.5, "#FFFFFF", opacity=0.7)
    d.write("hazards/oil_drop")


if __name__ == "__main__":
    meteors()
    bubble("oil_bubble", 34, "#FF5A7A", "#05010A")
    bubble("oil_strike", 22, "#FF8A3C", "#FFB070")
    puddle()
