#!/usr/bin/env python3
"""The crafting screen: the reactor ring around the result, and a slot's socket."""
from kit import STEEL
from pen import Drawing, Tone, ring, smooth

HULL = Tone("#8FA8F0", "#27327C", "#0A0D2C", "#6FF3FF")


def reactor():
    d = Drawing(420)
    d.glow(0, 0, 208, "#5A3CE0", 0.9)
    d.band(150, 26, HULL, 1.5)
    for radius, width, dashes, alpha in ((186, 2, "3 9", 0.6), (124, 3, "40 25", 0.8), (150, 6, "22 135", 1)):
        d.circle(0, 0, radius, "none", stroke=HULL.accent, stroke_width=width, stroke_dasharray=dashes, opacity=alpha)
    for turn in range(0, 360, 60):
        d.add(f'<g transform="rotate({turn})">')
        d.plate([(-22, -176), (22, -176), (14, -130), (-14, -130)], STEEL, 1.2, -0.35, 4)
        d.lamp([(-4, -167), (4, -167), (3, -140), (-3, -140)], HULL.accent, 4)
        d.add("</g>")
    d.write("crafting/reactor")


def socket():
    d = Drawing(176)
    d.plate(ring(4, 112, 45), HULL, 2, 0, 26)
    d.path(smooth(ring(4, 94, 45), 18), d.linear(["#05061A", "#161C50"]), stroke=HULL.accent, stroke_width=1.5, stroke_opacity=0.6)
    d.path("M-20 0H20M0 -20V20", stroke="#4C6FD8", stroke_width=8, stroke_linecap="round")
    d.write("crafting/socket")


if __name__ == "__main__":
    reactor()
    socket()
