#!/usr/bin/env python3
"""The ten planets of the chapters. Each is a lit globe with a surface of its own, and something that marks its outline."""
import math
import random

from pen import Drawing, Tone, mix, ring, smooth
from space import tinted

SIZE, R = 640, 196


def patches(d, color, across, down, seed, edge=5.0, cover=0.5, opacity=1.0, veins=False):
    """Noise over the globe: soft belts, continents with a hard `edge`, or thin veins."""
    alpha = "0 1 0 0 0" if veins else f"{edge} 0 0 0 {0.5 - edge * (1 - cover):.2f}"
    thin = ('<feComponentTransfer><feFuncA type="table" tableValues="0 0 0 0 0 0 0 0 0 0 0.05 0.3 1 0.3 0.05 0 0 0 0 0 0 0 0 0 0"/></feComponentTransfer>'
            if veins else "")
    noise = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" x="0" y="0" width="{2 * R}" height="{2 * R}" color-interpolation-filters="sRGB">'
                     f'<feTurbulence type="fractalNoise" baseFrequency="{across / R:.4f} {down / R:.4f}" numOctaves="{3 if veins else 5}" '
                     f'seed="{seed}"/>{tinted(color, alpha)}{thin}</filter>')
    d.add(f'<g transform="rotate(-18) translate({-R} {-R})"><rect width="{2 * R}" height="{2 * R}" filter="{noise}" opacity="{opacity}"/></g>')


def globe(d, tone, surface):
    d.circle(0, 0, R + 6, tone.accent, filter=d.blur(16), opacity=0.75)
    clip = d.define(f'<clipPath id="ID"><circle r="{R}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    d.circle(0, 0, R, tone.body)
    surface()
    d.circle(0, 0, R, d.radial([("#FFFFFF", 0.4), ("#FFFFFF", 0, 0.3), (tone.deep, 0.25, 0.55), ("#05031A", 0.85, 0.92)], 0.32, 0.26, 0.85))
    d.circle(0, 0, R, d.radial([(tone.accent, 0, 0.72), (tone.accent, 0.55, 0.9), ("#FFFFFF", 0.95, 1)], 0.55, 0.57, 0.59))
    d.add("</g>")
    d.circle(0, 0, R, "none", stroke=tone.accent, stroke_width=2.5, opacity=0.8)


def rings(d, color, turn, front, lanes=((1.26, 8, 0.5), (1.38, 22, 0.9), (1.5, 10, 0.65), (1.57, 3, 0.5))):
    half = d.define(f'<clipPath id="ID"><rect x="-400" y="{0 if front else -400}" width="800" height="400"/></clipPath>')
    d.add(f'<g transform="rotate({turn})"><g clip-path="{half}">')
    for way, width, alpha in lanes:
        fill = d.linear([mix(color, "#FFFFFF", 0.7), color, mix(color, "#140A40", 0.55)], 0, 0, 1, 0)
        d.add(f'<circle r="{R * way:.0f}" transform="scale(1 0.27)" fill="none" stroke="{fill}" stroke-width="{width}" opacity="{alpha}"/>')
    d.add("</g></g>")


def moon(d, x, y, r, tone):
    d.glow(x, y, r * 1.7, tone.accent, 0.5)
    d.circle(x, y, r, d.radial([tone.light, (tone.body, 1, 0.45), "#0C0828"], 0.32, 0.28, 0.85))
    for dx, dy, size in ((-0.35, 0.1, 0.2), (0.2, -0.4, 0.14), (0.25, 0.3, 0.24)):
        d.circle(x + dx * r, y + dy * r, size * r, tone.deep, opacity=0.35)


def around(d, angles, draw):
    """Stands things on the horizon: `draw` makes one at the top of the globe, from a size between 0.6 and 1."""
    dice = random.Random(len(angles))
    for angle in angles:
        d.add(f'<g transform="rotate({angle}) translate(0 {12 - R})">')
        draw(dice.uniform(0.6, 1))
        d.add("</g>")


def rubble(d, tone, front, turn):
    dice = random.Random(5)
    for i in range(46):
        angle, way, size = i * 0.137 + dice.uniform(0, 0.1), R * dice.uniform(1.28, 1.5), dice.uniform(5, 17)
        corners = [(x * dice.uniform(0.7, 1.2), y * dice.uniform(0.7, 1.2)) for x, y in ring(6, size)]
        if (math.sin(angle) > 0) == front:
            d.add(f'<g transform="rotate({turn}) translate({way * math.cos(angle):.0f} {way * math.sin(angle) * 0.34:.0f})">')
            d.plate(corners, tone, 1)
            d.add("</g>")


def belted(d, tone, seed):
    patches(d, tone.light, 0.7, 6, seed, 6, 0.48, 0.85)
    patches(d, tone.deep, 0.9, 7, seed + 5, 6, 0.44, 0.7)


def moberth(d):
    tone = Tone("#F4C8FF", "#8A4FE0", "#2A1260", "#C79BFF")
    rings(d, "#F0A8FF", -18, False)

    def surface():
        belted(d, tone, 3)
        patches(d, "#FF7AD0", 1.2, 4, 21, 7, 0.4, 0.7)
        patches(d, "#FFFFFF", 1, 5, 9, opacity=0.35, veins=True)
    globe(d, tone, surface)
    rings(d, "#F0A8FF", -18, True)
    moon(d, 214, 196, 30, Tone("#F0ECFF", "#8C86C0", "#2A2548", "#A8A0E8"))


def ocean(d):
    tone = Tone("#C8FFF0", "#1590B8", "#0A2F6A", "#7FF0FF")

    def surface():
        patches(d, "#3FE0D8", 2, 2.4, 14, 12, 0.5)
        patches(d, "#F4E8B0", 2, 2.4, 14, 70, 0.445)
        patches(d, "#1F9A5A", 2, 2.4, 14, 70, 0.43)
        patches(d, "#FFFFFF", 1.6, 5, 4, 7, 0.42, 0.9)
    globe(d, tone, surface)
    moon(d, -218, -168, 44, tone)
    moon(d, 236, 150, 24, Tone("#FFFFFF", "#8FB8D8", "#20385A", "#7FF0FF"))


def volcano(d):
    tone = Tone("#FFC890", "#5A2230", "#240A1A", "#FF8A3C")

    def cone(size):
        d.glow(0, -70 * size, 70 * size, "#FFB03C")
        d.plate([(-52 * size, 6), (-14 * size, -62 * size), (14 * size, -62 * size), (52 * size, 6)], tone, 2, -0.2)
        d.lamp([(-14 * size, -62 * size), (0, -104 * size), (14 * size, -62 * size), (3, -30 * size)], "#FFA030", 5)
    around(d, (-52, 8, 66, 150, 232), cone)

    def surface():
        patches(d, "#E0481F", 2, 2, 6, 7, 0.46)
        patches(d, "#FFD24A", 2.4, 2.4, 6, veins=True)
    globe(d, tone, surface)


def ice(d):
    tone = Tone("#FFFFFF", "#8FCBFF", "#2A55B0", "#C8F4FF")

    def shard(size):
        for x, height in ((-24, 60), (24, 48), (0, 110)):
            d.plate([(x * 0.5 - 15, 8), (x - 15, -height * size * 0.7), (x * 1.2, -height * size), (x + 15, -height * size * 0.7), (x * 0.5 + 15, 8)], tone, 2)
    around(d, (-70, -28, 14, 52, 118, 196, 240), shard)
    globe(d, tone, lambda: (patches(d, "#FFFFFF", 2, 3, 31, 14, 0.5), patches(d, "#2A6AD8", 2.6, 2.6, 12, veins=True)))


def desert(d):
    tone = Tone("#FFF0C0", "#E0A04A", "#7A3A1A", "#FFD890")
    rubble(d, Tone("#FFE8C0", "#B07A48", "#40200E", "#FFFFFF"), False, 20)
    globe(d, tone, lambda: (belted(d, tone, 40), patches(d, "#8A3A1A", 2, 9, 2, opacity=0.5, veins=True)))
    rubble(d, Tone("#FFE8C0", "#B07A48", "#40200E", "#FFFFFF"), True, 20)


def fungus(d):
    tone = Tone("#E0FFB0", "#3A9A48", "#0E3A30", "#B8F23C")

    def mushroom(size):
        d.plate([(-13, 8), (-8, -62 * size), (8, -62 * size), (13, 8)], tone, 2, 0.5)
        d.plate(f"M{-54 * size} {-56 * size}Q0 {-150 * size} {54 * size} {-56 * size}Z", Tone("#FFD0F4", "#E04AB8", "#5A0F58", "#FFFFFF"), 2)
        for x, y in ((-22, -70), (2, -86), (24, -68)):
            d.circle(x * size, y * size, 6 * size, "#FFF8D0")
    around(d, (-64, -20, 34, 96, 170, 226), mushroom)
    globe(d, tone, lambda: (patches(d, tone.deep, 3, 3, 17, 20, 0.48), patches(d, "#D8FF5A", 4, 4, 8, 30, 0.36)))


def machine(d):
    tone = Tone("#E8F1FF", "#62729E", "#161C40", "#6FF3FF")

    def tower(size):
        d.plate([(-22, 8), (-16, -50 * size), (-5, -56 * size), (0, -108 * size), (5, -56 * size), (16, -50 * size), (22, 8)], tone, 2)
        d.core(0, -104 * size, 5, "#FF5A7A")
    around(d, range(20, 380, 60), tower)

    def surface():
        patches(d, tone.deep, 3, 3, 5, 90, 0.48, 0.4)
        for share in (0.3, 0.62, 0.87):
            for rx, ry in ((R * share, R), (R * 1.04, R * share)):
                d.add(f'<ellipse rx="{rx:.0f}" ry="{ry:.0f}" fill="none" stroke="#0C1030" stroke-width="7"/>'
                      f'<ellipse rx="{rx:.0f}" ry="{ry:.0f}" fill="none" stroke="#6FF3FF" stroke-width="2" stroke-dasharray="26 14"/>')
        d.circle(0, 0, 56, "#0C1030", stroke=tone.light, stroke_width=6)
        d.core(0, 0, 30, tone.accent)
    globe(d, tone, surface)


def storm(d):
    tone = Tone("#D0E0FF", "#3A4AD0", "#120E58", "#9FB8FF")
    lanes = ((1.3, 5, 0.9), (1.42, 12, 0.9))
    for turn in (-48, 38):
        rings(d, "#FFE45A", turn, False, lanes)

    def surface():
        belted(d, tone, 52)
        patches(d, "#FFF6A0", 1.6, 1.6, 27, veins=True)
        for r in range(64, 8, -14):
            d.add(f'<ellipse cx="-50" cy="-30" rx="{r}" ry="{r * 0.6}" fill="{tone.light if r % 28 == 8 else tone.deep}" opacity="0.6" filter="{d.blur(3)}"/>')
    globe(d, tone, surface)
    for turn in (-48, 38):
        rings(d, "#FFE45A", turn, True, lanes)


def shattered(d):
    tone = Tone("#FFD8E8", "#B04878", "#3A0B3E", "#FF8AB8")
    cracks = [(10, -320), (-20, -120), (36, -50), (-8, 20), (60, 80), (30, 320)]
    d.glow(10, 0, 280, "#FFB060")
    d.core(14, 0, 84, "#FFB03C")
    for side, move in ((-1, "translate(-30 6) rotate(-6)"), (1, "translate(46 -10) rotate(9)")):
        half = d.define(f'<clipPath id="ID"><path d="{smooth(cracks + [(side * 400, 320), (side * 400, -320)], 0)}"/></clipPath>')
        d.add(f'<g transform="{move}"><g clip-path="{half}">')
        globe(d, tone, lambda: (patches(d, tone.deep, 3, 3, 61, 12, 0.47), patches(d, "#FFC070", 2, 2, 44, veins=True)))
        d.add("</g></g>")
    for x, y, size in ((20, -246, 20), (-14, -282, 11), (40, 240, 17), (70, 276, 9)):
        d.plate([(x + a, y + b) for a, b in ring(5, size, x)], tone, 1.5)


def eclipse(d):
    tone = Tone("#8A6AE0", "#120A30", "#05031A", "#FFC86A")
    d.path(smooth(ring(14, 306, 0, 196), 3), d.radial([("#FFFFFF", 1, 0.6), ("#FFB03C", 0.9, 0.72), ("#FF4F8E", 0.1, 1)]), filter=d.blur(3))
    globe(d, tone, lambda: (patches(d, "#5B2FB8", 1.5, 3, 71, 5, 0.45), patches(d, "#C79BFF", 1.4, 2, 19, opacity=0.7, veins=True)))


if __name__ == "__main__":
    for number_, draw in enumerate((moberth, ice, volcano, ocean, desert, fungus, machine, storm, shattered, eclipse), 1):
        drawing = Drawing(SIZE, scale=1 if number_ <= 2 else 0.75)
        draw(drawing)
        drawing.write(f"planets/planet{number_}")
